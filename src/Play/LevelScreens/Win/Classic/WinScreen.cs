using Core.Signal;
using Data;
using Data.DataBaseNS;
using Modules.Gift.Scripts;
using Modules.Reward.Scripts.Animations.Service;
using Nelvora.Core.Signals;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Hosting;
using Nelvora.Game.Ads;
using Nelvora.Game.Analytics;
using Nelvora.Game.GameLoop;
using Nelvora.Game.GameLoop.Environment;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Registry;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.Common.Common.BetweenLevels;
using Quillfen.ScenarioEditor;

namespace Nelvora.Game.LevelScreens.Win.Classic;

/// <summary>The older screen after a won level: praise, coins, the level chest, and the ways on.</summary>
[ScreenPlace(State = UIState.SHAREDPLAY)]
public sealed partial class WinScreen : Screen
{
    public const string ScreenName = "WinScreen";

    private IRewardedAdsService? _rewardedAds;
    private IGameProgressUtilService? _gameProgress;
    private IActionSequencerService? _actionSequencer;
    private IBetweenLevelsEventsProvider? _betweenLevelsEvents;
    private ILobbyRewardAnimationService? _lobbyRewards;
    private AppCycleAnalyticsService? _analytics;
    private WinScreenArguments? _won;

    [Inject]
    public void Construct(
        IRewardedAdsService? rewardedAds = null, IGameProgressUtilService? gameProgress = null, IActionSequencerService? actionSequencer = null,
        IBetweenLevelsEventsProvider? betweenLevelsEvents = null, ILobbyRewardAnimationService? lobbyRewards = null, AppCycleAnalyticsService? analytics = null) =>
        (_rewardedAds, _gameProgress, _actionSequencer, _betweenLevelsEvents, _lobbyRewards, _analytics) =
        (rewardedAds, gameProgress, actionSequencer, betweenLevelsEvents, lobbyRewards, analytics);

    public override string GetName() => ScreenName;

    public override void Activate(ScreenArguments? screenArguments)
    {
        if (screenArguments is not WinScreenArguments won)
            return;
        AdsManager.Instance.HideBanner(fromOnLoaded: false);
        base.Activate(won);
        _won = won;
        Prepare(won);
        Tell(9, "win_screen_prepare");
        MusicManager.Instance?.StopGameMusic();
        Present(won).Forget();
    }

    private void OnContinueButtonDown()
    {
        if (_won is not { } won)
            return;
        _analytics?.SendWinScreenButtonClicked("continue_button");
        Tell(16, "win_screen_continue_button");
        won.WinScreenAction = WinScreenFlowController.WinScreenAction.GoToNextLevel;
        var priority = _betweenLevelsEvents?.ShowEvent("ContinueWinScreen") ?? -1;
        _actionSequencer?.AddAction(SequenceKind.Level, new WinScreenContinueAction(priority + 1));
    }

    private void OnHomeButtonDown()
    {
        if (_won is not { } won)
            return;
        _won = null;
        _analytics?.SendWinScreenButtonClicked("next_level");
        Tell(16, "win_screen_home_button");
        _betweenLevelsEvents?.ShowEvent("HomeWinScreen");
        SignalBus.Get<WinScreenReturnToLobbyClickedSignal>().Invoke();
        if (won.WinScreenAction == WinScreenFlowController.WinScreenAction.GoToNextLevel)
            won.WinScreenAction = WinScreenFlowController.WinScreenAction.ReturnToLobby;
        EnvironmentManager.Instance?.ReturnToLobbyFromNormal(won, LevelState.LevelWon);
    }

    private void OnClaimButtonDown()
    {
        Tell(17, "win_screen_claim_button");
        _analytics?.SendWinScreenButtonClicked("claim");
        var coins = TimedRewardedButtonsData.GetRewardAmount(((WinScreenArguments)_screenArguments!).coinReward.GetTotalAmount());
        var payload = InventoryUpdatePayload.CreateInventoryUpdate(InventoryUpdateReason.Rewarded, isWithCachedDefaults: false);
        payload.AddExtraInfoStreaming("multiplier_coeff", TimedRewardedButtonsData.GetRewardMultiplierRatio());
        new LobbyRewardClaimAnimationService(_lobbyRewards).ClaimReward([new GiftData(coins, 0, GiftType.Coin)], payload);
        TimedRewardedButtonsData.OnImpression();
        rewardedClaimButton.Deactivate();
        _coins.AddCurrency(coins).Forget();
    }

    private void OnRewardedAdsShown()
    {
        _analytics?.SendWinScreenButtonClicked("level_won_rewarded_ad");
        rewardedAdsViewController.Deactivate();
        _coins.AddCurrency(rewardedAdsViewController.CoinsAmount).Forget();
    }

    private async Task Present(WinScreenArguments won)
    {
        await _praise.ExecuteCommandsSafe();
        if (won.remainingTilesGold.Amount + won.InLevelCoins is > 0 and var found)
            await _coins.AddCurrency(found);
        await _levelChest.ShowProgressAsync();
        foreach (var widget in _widgets.Where(static widget => widget.Whole.Active))
            await widget.Present();
        if (_rewardedAds?.IsFeatureActive == true)
            rewardedAdsViewController.Activate(won.coinReward.Amount);
        else
            rewardedClaimButton.Activate("CLAIM_X3");
        await _buttonsAppear.ExecuteCommandsSafe();
        Tell(15, "win_screen_buttons");
        _analytics?.SendWinScreenOpened(new(
            won.coinReward.Amount, rewardedAdsViewController.MultiplyCoinsBy, _coins.CurrencyAmount, rewardedAdsViewController.CoinsAmount, "levelWon"));
    }

    private static void Tell(int step, string name) => SignalBus.Get<LevelWinStepSignal>().Invoke(step, name);
}
