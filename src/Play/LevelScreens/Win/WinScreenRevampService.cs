/*
 * Pays out the chests a win has filled, picks the screen that presents the win, and decides
 * whether the player may go straight on to another level. TakeChests runs first and stores its
 * results in the WinScreenArguments. Show then opens either a named screen with those arguments or
 * a popup with data gathered from them, and falls back to the lobby if neither opens. The
 * arguments are the state both steps share: a level chest already stored there is reused, not
 * claimed again. The installer at the end binds the services to their interfaces.
 */
using Data;
using Data.DataBaseNS;
using FeatureToggles.Runtime;
using Levels;
using Modules.Gift.Scripts;
using Modules.HoleGame.Runtime.Controllers;
using Modules.NelvoMaster.Scripts.Service;
using Modules.Reward.Scripts.Animations.Service;
using Modules.SuperBooster;
using Modules.UI.DynamicPopupModule.Scripts.Service;
using Nelvora.Core;
using Nelvora.Engine.Views;
using Nelvora.Game.GameLoop;
using Nelvora.Game.GameLoop.Environment;
using Nelvora.Game.HoleGame.Boosters;
using Nelvora.Game.LiveOps;
using Nelvora.Game.Masters;
using Nelvora.Game.Rewards.ContentChests;
using Nelvora.Game.Screens;
using Nelvora.Game.Streaks;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.AssetManagement.Data;

namespace Nelvora.Game.LevelScreens.Win;

/// <summary>Gathers what a won level has brought, and shows it.</summary>
public sealed class WinScreenRevampService(
    IPopupService popupService, IGameProgressUtilService gameProgress, ILogger logger, INelvoMasterProgressService masters,
    IHoleGameStarsController stars, IPlayerProgress playerProgress, ILevelRecoveryModeStateProvider recovery, ILevelChestService levelChest,
    IWinScreenFeatureProgressService featureProgress, IConfigDefaultsService toggles, ILobbyRewardAnimationService lobbyRewards,
    Action<WinScreenArguments>? goHome = null) : IWinScreenRevampService
{
    private const string MastersScreen = "NelvoMasterWinScreen";

    /// <summary>
    /// Also true without current membership while the recovery snapshot comes from an expired
    /// event. Only the popup data uses this wider test; the choice of screen and the chest rule ask
    /// masters.HasJoined() alone.
    /// </summary>
    public bool HasJoinedNelvoMasters => masters.HasJoined() || recovery.IsSnapshotFromExpiredEgt;

    /// <summary>The older screens are only for levels that ask for none. Rounds have one of their own, if a feature brings it.</summary>
    private string? NamedScreen(IAsset? overrideScreen) =>
        overrideScreen != null || toggles.GetToggleWithDefaultValueTrue("new_level_complete_screen_510") ? null
        : masters.HasJoined() && Templates.Has(MastersScreen) ? MastersScreen
        : Classic.WinScreen.ScreenName;

    /// <summary>
    /// Pass the same overrideScreen here and to Show, because both derive the screen from it. The
    /// content chest is claimed only if that choice is the classic screen.
    /// </summary>
    public void TakeChests(WinScreenArguments winScreenArguments, IAsset? overrideScreen)
    {
        // Gather calls HandleLevelChest itself only while this is null. Without the stored result,
        // it would read the progress after the claim.
        winScreenArguments.LevelChest = HandleLevelChest();
        if (NamedScreen(overrideScreen) == Classic.WinScreen.ScreenName)
            winScreenArguments.ContentChest = HandleContentChest(winScreenArguments.isOffSeason);
    }

    public void Show(WinScreenArguments winScreenArguments, IAsset? overrideScreen) => ShowAsync(winScreenArguments, overrideScreen).Forget();

    /// <summary>Opens the win screen. If that fails, the player goes to the lobby, since a finished level has no other way out.</summary>
    private async Task ShowAsync(WinScreenArguments arguments, IAsset? overrideScreen)
    {
        try
        {
            // With an override or the toggle on, the name is null and the popup below is used. The
            // popup also steps in when there is no screen manager.
            if (NamedScreen(overrideScreen) is { } name && UIContainer.Instance?.screenManager is { } screens)
            {
                screens.OpenScreen(name, arguments);
                return;
            }
            // A null result counts as a failure and falls through to the lobby, just as a logged
            // exception does. A cancellation isn't caught, so it skips the lobby.
            if (await popupService.ShowAsync(overrideScreen ?? new ResourceAsset("WinScreenRevamp"), Gather(arguments)) != null)
                return;
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            logger.Error($"Unable to show WinScreenRevamp, ERROR {error}", "WinScreenV2");
        }
        SignalBus.Get<WinScreenReturnToLobbyClickedSignal>().Invoke();
        (goHome ?? GoHome)(arguments);
    }

    private static void GoHome(WinScreenArguments arguments) => EnvironmentManager.Instance?.ReturnToLobbyFromNormal(arguments, LevelState.LevelWon);

    private WinScreenPopupData Gather(WinScreenArguments arguments)
    {
        var (message, key) = WinPraise.Choose();
        // Both must hold: the win's action leads to the next level, and nothing in the lobby comes
        // first.
        var canGoOn = arguments.WinScreenAction == WinScreenFlowController.WinScreenAction.GoToNextLevel && gameProgress.ShouldShowContinueButton();
        return new WinScreenPopupData(
            message, key, arguments.coinReward?.Amount ?? 0, arguments.InLevelCoins,
            arguments.InLevelPacks, arguments.CollectedGoldenTileCount, canGoOn, stars.RemainingTime, HasJoinedNelvoMasters, arguments.IsBonusLevel,
            arguments.LevelChest ?? HandleLevelChest(), arguments, stars.CurrentStarsAmount,
            playerProgress.GetProgress > 1, featureProgress.GetWinScreenFeatureProgressData());
    }

    /// <summary>Claiming a chest starts the next one, so the data for the win screen is collected first.</summary>
    private WinScreenLevelChestData HandleLevelChest()
    {
        var progress = levelChest.GetCurrentProgressRatio();
        // Rounds don't fill it: one that was full when they began would pay again and again.
        if (progress.Current < progress.Target || masters.HasJoined())
            return new WinScreenLevelChestData(progress, levelChest.GetPromisedGifts());
        // Read before ClaimedLevelChest moves on to the next chest. Null gifts are claimed as an
        // empty list, and the chest still counts as claimed.
        var gifts = levelChest.GetGiftData();
        // If this fails, the win screen tries it again.
        BaseData.SaveOrUndo(() =>
        {
            // Paying and marking share one SaveOrUndo, so that a chest isn't paid without being
            // marked, or marked without being paid.
            Claim(gifts ?? [], InventoryUpdateReason.LevelChest);
            levelChest.ClaimedLevelChest();
        });
        // The progress is from before the claim: a chest at 10 of 10 still appears full, not as
        // the next one at its start.
        return new WinScreenLevelChestData(progress, gifts);
    }

    private WinScreenLevelChestData HandleContentChest(bool isOffSeason)
    {
        var progress = ContentChestData.GetCompleteRatio(isOffSeason);
        // At 3 of 5 only the progress is returned, without gifts; at 5 of 5 the gifts are claimed
        // and returned.
        if (progress.Current < progress.Target)
            return new WinScreenLevelChestData(progress);
        var gifts = ContentChestData.GetPreviousBlockStepGiftData(isOffSeason);
        Claim(gifts, InventoryUpdateReason.ContentChest);
        return new WinScreenLevelChestData(progress, gifts);
    }

    private void Claim(List<GiftData> gifts, InventoryUpdateReason reason) =>
        new LobbyRewardClaimAnimationService(lobbyRewards).ClaimReward(
            gifts, InventoryUpdatePayload.CreateInventoryUpdate(reason, isWithCachedDefaults: true));
}

public interface IGameProgressUtilService
{
    /// <summary>True if the player may go straight on to the next level.</summary>
    bool ShouldShowContinueButton();
}

/// <summary>Decides whether the player may go on. That isn't so when something in the lobby should be seen first.</summary>
public sealed class GameProgressUtilService(
    LevelService levelService, INelvoMasterProgressService masters, ISuperBoosterService superBooster,
    IWaitingPurchase? purchase = null) : IGameProgressUtilService
{
    /// <summary>
    /// Each condition can veto. Without a purchase service, nothing counts as waiting. The level
    /// checks come last and need both a next level and valid boards for it.
    /// </summary>
    public bool ShouldShowContinueButton() =>
        !WillChameleonActivationPopupShown() && !IsSuperBoosterUnlockedLevelReached() && purchase?.IsWaiting != true
        && levelService.HasLevelsForNextAttempt(GameState.NORMALSEQUENCE, masters)
        && levelService.AreBoardsValidForNextAttempt(GameState.NORMALSEQUENCE, masters).valid;

    /// <summary>
    /// A missing handler gives null, which counts as false and so doesn't hold the player back.
    /// </summary>
    public bool WillChameleonActivationPopupShown() =>
        superBooster.IsFeatureActiveAndUnlocked()
        && superBooster.GetHandlerByName(SuperBoosterConsts.SuperChameleon)?.CanActivateSuperBooster() == true;

    /// <summary>
    /// Asks only whether the feature is active, not whether it is unlocked as the check above does.
    /// </summary>
    public bool IsSuperBoosterUnlockedLevelReached() =>
        superBooster.IsFeatureActive()
        && superBooster.GetHandlerByName(SuperBoosterConsts.SuperChameleon)?.IsSuperBoosterUnlockedLevelReached() == true;
}

[RootInstaller]
public sealed class WinScreenRevampInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<WinScreenFeatureProgressService>().AsInterfaces().Single();
        container.Bind<WinScreenRevampService>().AsInterfaces().Single();
        container.Bind<GameProgressUtilService>().AsInterfaces().Single();
    }
}
