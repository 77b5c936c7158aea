/*
 * Runs the win screen from its data to the player's way out. Initialize fills in texts, tiles and
 * layout and subscribes to events; ShowAsync then plays Present, which awaits stars, multiplier,
 * coins, chest, widgets and feature in turn before the buttons come. The way out is either home,
 * which closes the screen at once, or on to the next level, which queues an action and leaves the
 * screen open until that level is initialized. Close sets _isClosed, which the tap handlers and
 * the steps that outlast a wait check before they act.
 */
using Core.Event;
using Modules.Core.Scripts.Stats;
using Modules.Gift.Scripts;
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Core;
using Nelvora.Core.StartUp;
using Nelvora.Game.Ads;
using Nelvora.Game.Analytics;
using Nelvora.Game.GameLoop;
using Nelvora.Game.GameLoop.Environment;
using Nelvora.Game.LevelScreens.Commands;
using Nelvora.Game.Presentation.Localization;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Returning;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.Common.Common.BetweenLevels;
using Quillfen.Nelvora.Promotions.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.ScenarioEditor;
using PlayerData = Data.DataBaseNS.PlayerData;

namespace Nelvora.Game.LevelScreens.Win;

/// <summary>Presents a won level step by step and leads on from it. All prizes are the player's before it opens.</summary>
public sealed partial class WinScreenRevamp : PopupViewBase, IPopupDataInitializable<WinScreenPopupData>
{
    private const string Tag = nameof(WinScreenRevamp);

    /// <summary>
    /// Null until Initialize. The handlers of the continue and home buttons do nothing before that.
    /// </summary>
    private WinScreenPopupData? _data;
    private ILogger _logger = null!;
    private IActionSequencerService _actionSequencerService = null!;
    private IBetweenLevelsEventsProvider _betweenLevelsEventsProvider = null!;
    /// <summary>
    /// Optional: null if no placement was injected, so each use has to allow for that or follow a
    /// check.
    /// </summary>
    private IWinScreenRvPlacement? _winScreenRvPlacement;
    private AppCycleAnalyticsService _analytics = null!;
    private ReviewService _reviews = null!;
    /// <summary>
    /// Cleared by Initialize and set by Close. Work that resumes after a wait must read it again,
    /// as the player may have left meanwhile.
    /// </summary>
    private bool _isClosed;

    [Inject]
    public void Construct(
        ILogger logger, IActionSequencerService actionSequencer, IBetweenLevelsEventsProvider betweenLevelsEvents,
        AppCycleAnalyticsService analytics, IWinScreenRvPlacement? winScreenRvPlacement = null) =>
        (_logger, _actionSequencerService, _betweenLevelsEventsProvider, _winScreenRvPlacement, _analytics) =
        (logger, actionSequencer, betweenLevelsEvents, winScreenRvPlacement, analytics);

    [Inject]
    public void Receive(ReviewService reviews) => _reviews = reviews;

    /// <summary>
    /// Has to run before ShowAsync, which presents the data stored here.
    /// </summary>
    public void Initialize(WinScreenPopupData data)
    {
        _data = data;
        _isClosed = false;
        // A bonus level has a fixed headline, and the words of praise are then ignored.
        if (data.IsBonusLevel)
            headerText.SetLocalization("qv_bl_complete", "Bonus level complete!");
        else
            headerText.SetLocalization(data.CongratsKey, data.CongratsMessage);
        // Members with a round above 0 see that round, members at round 0 see the text for an
        // expired one, and all others see their level number.
        if (data.HasJoinedNelvoMasters && PlayerData.Round > 0)
            _levelText.SetNonLocalizedText(LocalizationUtil.GetLocalizedNelvoMasterLevelText(PlayerData.Round));
        else if (data.HasJoinedNelvoMasters)
            _levelText.SetLocalization(LevelName.ExpiredRound, LevelName.ExpiredRound);
        else
            _levelText.SetLocalization("LEVEL_NUMBER", "Level {0}", PlayerData.Progress);
        // The text is set even if the view is hidden. 34 seconds read as 0:34, and zero or less as
        // time being up.
        timeLeftView.Whole.Active = data.ShowTimeLeft;
        // Only a bonus level can be won when no time is left.
        if (data.TimeLeft <= 0)
            timeLeftView.SetLocalization("Time is up!", "Time’s up!");
        else
            timeLeftView.SetLocalization("TIME_LEFT", "{0} left", $"{TimeSpan.FromSeconds(data.TimeLeft):m\\:ss}");
        currencyController.Initialize(data);
        levelChestController.Initialize(data.LevelChestData);
        // A win without a coin reward counts as 0 here.
        rewardedAdsViewController.Activate(data.WinScreenArguments.coinReward?.Amount ?? 0);
        PrepareTiles(data);
        // Comes after the steps above, because it shares out the space among the prizes, tiles and
        // buttons that are active by now.
        Arrange(data.ShowContinueButton, data.StarsCount);
        (data.ShowContinueButton ? showContinueScenario : hideContinueScenario).ExecuteSafe();
        // Both subscriptions are undone by Unsubscribe. The offer's is made only if the offer is
        // active at this moment.
        EventManager.LevelInitializeEvent += OnLevelInitialize;
        if (_winScreenRvPlacement is { IsActive: true } offer)
            offer.AddShownSuccess += OnRvAdShownSuccess;
    }

    public override async Task ShowAsync()
    {
        await base.ShowAsync();
        try
        {
            // A failure in here must not end ShowAsync, since the check for a usable button comes
            // after it. Cancellation is expected and stays out of the log.
            await Present(_data!);
        }
        catch (OperationCanceledException)
        {
            // The player has left.
        }
        catch (Exception error)
        {
            _logger.Error($"Failed during view animation. Exception {error}", Tag);
        }
        // Reached after success, cancellation and failure alike. It may close the screen itself,
        // so _isClosed is read only afterwards.
        LeaveIfStuck();
        if (!_isClosed)
            _reviews.TryShowRateUs().Forget();
    }

    /// <summary>Among the screens, not above the popups that it opens.</summary>
    public override void SetCanvasOrder(int sortingOrder)
    {
        // The base goes first, so that the layer set below is the last one written.
        base.SetCanvasOrder(sortingOrder);
        if (canvas != null)
            canvas.Layer = SortingLayers.ScreenSpaceUI;
    }

    public override void Close()
    {
        // Set before anything else, so that whatever runs during the closing already finds the
        // screen closed.
        _isClosed = true;
        Unsubscribe();
        base.Close();
    }

    /// <summary>
    /// Covers a screen that is destroyed without having been closed.
    /// </summary>
    protected override void OnDestroy() => Unsubscribe();

    /// <summary>After the very first level, there is nothing to see in the lobby yet.</summary>
    public void OnTapToContinueButtonClick()
    {
        if (_isClosed)
            return;
        // Sent only on this path. The buttons wired straight to OnContinueButtonDown or
        // OnHomeButtonDown do not send it.
        SignalBus.Get<ShowInterstitialAdSignal>().Invoke(InterstitialAdTrigger.LevelWin, SequenceKind.Level);
        if (PlayerData.Progress == 1)
            OnContinueButtonDown();
        else
            OnHomeButtonDown();
    }

    public void OnContinueButtonDown()
    {
        if (_isClosed || _data == null)
            return;
        _analytics.SendWinScreenButtonClicked("continue_button");
        // Returns the priority from which the continue action takes its place: 5 here gives 6
        // below, behind what is shown between the levels.
        var priority = _betweenLevelsEventsProvider.ShowEvent("ContinueWinScreen");
        // Stored in the shared arguments before the action is queued. The screen is not closed
        // here; OnLevelInitialize does that when the next level comes.
        _data.WinScreenArguments.WinScreenAction = WinScreenFlowController.WinScreenAction.GoToNextLevel;
        _actionSequencerService.AddAction(SequenceKind.Level, new WinScreenContinueAction(priority + 1));
    }

    public void OnHomeButtonDown()
    {
        if (_isClosed || _data == null)
            return;
        _analytics.SendWinScreenButtonClicked("next_level");
        _betweenLevelsEventsProvider.ShowEvent("HomeWinScreen");
        WinScreenHome.ReportClick();
        // From here on further taps are turned away by _isClosed. The data stays set, as the lines
        // below still need it.
        Close();
        // Only an earlier choice to go on is turned into a return to the lobby; any other action
        // is kept as it is.
        if (_data.WinScreenArguments.WinScreenAction == WinScreenFlowController.WinScreenAction.GoToNextLevel)
            _data.WinScreenArguments.WinScreenAction = WinScreenFlowController.WinScreenAction.ReturnToLobby;
        EnvironmentManager.Instance?.ReturnToLobbyFromNormal(_data.WinScreenArguments, LevelState.LevelWon);
    }

    /// <summary>The coins are granted already.</summary>
    public void OnRewardedAdsShown()
    {
        _analytics.SendWinScreenButtonClicked("level_won_rewarded_ad");
        rewardedAdsViewController.Deactivate();
        // Not awaited: the number counts up while the player may already leave.
        currencyController.AddCoinsAsync(rewardedAdsViewController.CoinsAmount).Forget();
    }

    /// <summary>The number of coins grows; all other gifts are seen on their way.</summary>
    private void OnRvAdShownSuccess()
    {
        currencyController.AddCoinsAsync(_winScreenRvPlacement!.CoinAmount).Forget();
        var gifts = RewardsUtil.GetOrderedAggregatedGiftsFromGenericRewards(_winScreenRvPlacement.RewardsData!);
        // Numbered after the coins are taken out, so they leave no gap: of coins, a booster and a
        // card pack, the booster starts at once and the pack 0.3 seconds later.
        foreach (var (order, gift) in gifts.Where(static gift => gift.giftType != GiftType.Coin).Index())
            ThrowGift(gift, order).Forget();
    }

    /// <summary>
    /// Settles which tiles are active. Arrange measures by that, and Present later plays only
    /// those.
    /// </summary>
    private void PrepareTiles(WinScreenPopupData data)
    {
        _chest.Whole.Active = !data.HasJoinedNelvoMasters;
        foreach (var widget in _widgets)
            widget.SceneObject.Active = widget.Prepare(data.WinScreenArguments);
        // Missing data gives null, which is not true, so the tile is hidden. An active tile
        // therefore proves that there is data, and Present relies on this.
        _feature.Whole.Active = data.WinScreenFeatureProgressData?.ShouldShowCurrentFeatureProgress == true;
        if (_feature.Whole.Active)
            featureProgressController.Initialize(data.WinScreenFeatureProgressData);
    }

    /// <summary>
    /// Each step is awaited so that the next starts from its result. A step that throws skips all
    /// the later ones, the buttons included.
    /// </summary>
    private async Task Present(WinScreenPopupData data)
    {
        ReportOpened(data);
        MusicManager.Instance?.StopGameMusic();
        MusicManager.Instance?.FollowFanfare();
        await headerAppear.ExecuteCommandsSafe();
        await ShowStars(data.StarsCount);
        await multiplierController.ShowMultiplier(data.Multiplier);
        await CountCoins(data);
        if (_chest.Whole.Active)
            await levelChestController.ShowProgressAsync();
        foreach (var widget in _widgets.Where(static widget => widget.SceneObject.Active))
            await Present(widget);
        if (_feature.Whole.Active)
            await ShowFeature(data.WinScreenFeatureProgressData!);
        // Once the player has left, this ends the presentation before the buttons are brought in;
        // ShowAsync catches the exception.
        Token.ThrowIfCancellationRequested();
        await bottomButtonsAppear.ExecuteCommandsSafe();
        // Not awaited: the page takes taps only after a further 0.7 seconds, while ShowAsync
        // already goes on to look for a usable button.
        _pageLeadsOn.ExecuteSafe();
    }

    /// <summary>Only waits for the animation if this win has unlocked the feature.</summary>
    private async Task ShowFeature(WinScreenFeatureProgressData feature)
    {
        await featureProgressAppear.ExecuteCommandsSafe();
        // Started in both cases. Without an unlock it runs on while the buttons appear.
        var isShown = featureProgressController.ShowProgressAsync();
        if (feature.CurrentFeatureProgressCompleted)
            await isShown;
        else
            isShown.Forget();
    }

    private async Task ShowStars(int stars)
    {
        // Scenarios are stored from one star up, so 3 stars play index 2. Zero plays nothing, and
        // a number above the length is logged and plays nothing either.
        if (stars > _starsScenarios.Length)
            _logger.Error($"Stars count is greater than available stars scenarios, StarsCount: {stars}, Scenarios: {_starsScenarios.Length}", Tag);
        else if (stars > 0)
            await _starsScenarios[stars - 1].ExecuteCommandsSafe();
    }

    /// <summary>The level's own pay stands there from the start, and only its coins are still to come.</summary>
    private async Task CountCoins(WinScreenPopupData data)
    {
        // Coins found in the level count only if the level itself paid some: 25 earned and 12
        // found add 12, while 0 earned and 12 found add nothing.
        var (gold, found) = (data.WinScreenArguments.remainingTilesGold?.Amount ?? 0, data.EarnedCoin > 0 ? data.InLevelEarnedCoin : 0);
        if (gold > 0)
            await currencyController.AddGoalBasedExtraCoins(gold);
        if (found > 0)
            await currencyController.AddCoinsAsync(found);
        // With nothing to add, no count-up runs, so the coins are poured on their own for the
        // amount that already stands there.
        if (gold + found == 0 && currencyController.TotalCoinAmount > 0)
            _pour.ExecuteSafe();
    }

    /// <summary>Adds the prize of a full bar.</summary>
    private Task CountOn(int coins) => _isClosed ? Task.CompletedTask : currencyController.AddCoinsAsync(coins);

    private async Task Present(WinScreenWidget widget)
    {
        // The widget's coins follow its own animation, and the next widget waits for both.
        await widget.Present();
        if (widget.Coins > 0)
            await CountOn(widget.Coins);
    }

    /// <summary>Whatever fails, there must be a button, or the player would be stuck on this screen.</summary>
    private void LeaveIfStuck()
    {
        // ActiveInHierarchy also looks at the parents, so a button inside the hidden button group
        // does not count. One usable control is enough, be it the leave button, the home button or
        // the whole page.
        if (_isClosed || _tapToContinue.Exists(static tap => tap.SceneObject.ActiveInHierarchy && tap.CanInteract))
            return;
        _logger.Error("Tap to continue button is not interactable or not visible", Tag);
        OnTapToContinueButtonClick();
    }

    /// <summary>
    /// Called first in Present, so the amounts are those from before any count-up.
    /// </summary>
    private void ReportOpened(WinScreenPopupData data)
    {
        // An active offer decides the button value, then an enabled rewarded ad, and otherwise the
        // plain button is reported.
        var payload = new WinScreenOpenedAnalyticsPayload(
            data.WinScreenArguments.coinReward?.Amount ?? 0, rewardedAdsViewController.MultiplyCoinsBy, currencyController.TotalCoinAmount,
            rewardedAdsViewController.CoinsAmount, "levelWon")
        {
            ButtonValue = _winScreenRvPlacement?.IsActive == true ? "next_button, triggered_rv_level_won"
                : rewardedAdsViewController.IsRewardedAdEnabled ? "next_button, level_won_rewarded_ad" : "next_button",
        };
        if (data.WinScreenFeatureProgressData is { ShouldShowCurrentFeatureProgress: true } feature)
        {
            payload.CurrentUnlockItemName = feature.CurrentFeatureName;
            payload.CurrentUnlockItemProgress = feature.CurrentFeatureProgress;
            payload.CurrentUnlockItemTarget = feature.CurrentFeatureTarget;
        }
        // Names only the first reward, as name and amount with a colon between; an empty list
        // leaves just the colon.
        if (_winScreenRvPlacement is { IsActive: true, RewardsData: { } rewards })
            payload.ExtraReward = $"{rewards.Rewards.FirstOrDefault()?.Name}:{rewards.Rewards.FirstOrDefault()?.Amount}";
        _analytics.SendWinScreenOpened(payload);
    }

    private void Unsubscribe()
    {
        // May run twice, from Close and from OnDestroy: removing a handler that is no longer there
        // does nothing. The offer is not asked whether it is active, as that may have changed
        // since Initialize.
        EventManager.LevelInitializeEvent -= OnLevelInitialize;
        if (_winScreenRvPlacement != null)
            _winScreenRvPlacement.AddShownSuccess -= OnRvAdShownSuccess;
    }

    private void OnLevelInitialize(LevelEntranceDetails details)
    {
        // Levels entered in any other state leave this screen open.
        if (details.gameState != GameState.NORMALSEQUENCE)
            return;
        // Must be swapped before Close, so that the screen vanishes at once instead of first
        // pausing half a second for the curtain.
        _hideScenario = _leaveAtOnceScenario;
        Close();
    }
}

/// <summary>Leads on to the next level when everything that comes between has been shown.</summary>
public sealed class WinScreenContinueAction(int priority)
    : RunCallbackGameAction(priority, static () => NelvoApplication.RootContainer.Create<ContinueCommand>().Execute());
