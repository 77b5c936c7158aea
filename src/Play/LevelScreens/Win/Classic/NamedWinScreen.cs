/*
 * Runs a win screen from its opening to the way out, while a subclass supplies the coin counter
 * and the animations. Activate stores the win in _won, sets up the buttons, calls the subclass's
 * Prepare and starts PresentAll without waiting for it. PresentAll awaits Present, makes one offer
 * of more coins, awaits ShowButtons and then reports the opened screen. The buttons lead to the
 * next level through the action sequencer, or to the lobby through EnvironmentManager.
 */
using Core.Signal;
using Data;
using Data.DataBaseNS;
using Modules.Core.Scripts.Stats;
using Modules.Gift.Scripts;
using Modules.Reward.Scripts.Animations.Service;
using Nelvora.Game.Ads;
using Nelvora.Game.GameLoop;
using Nelvora.Game.GameLoop.Environment;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Returning;
using Nelvora.Game.Screens;
using Nelvora.Game.Streaks;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.Common.Common.BetweenLevels;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.LevelScreens.Win.Classic;

/// <summary>A win screen that is opened by its name: it offers more coins for a video, and leads on or home.</summary>
public abstract class NamedWinScreen : Screen
{
    protected readonly SceneObject Buttons;

    /// <summary>Animals that cheer behind the button, unless tiles need the space.</summary>
    protected readonly SceneObject Crowd = Group(
        0, 0,
        Standing(ArmInArm("bear", "panda", 370, 0.4f), 20, -690),
        Standing(Lifting("fox", "trophy", 340, 0.1f), -385, -745),
        Standing(Jumping("bunny", 345, 0.8f), 374, -745))
            .At(0, 0);

    /// <summary>The longest win streak, below the tile of the present one.</summary>
    protected readonly LocalizedText Record = Label("", Number.At(50), 880);

    private readonly SceneObject _continueButton, _leaveButton, _homeButton;
    private readonly LevelWonRewardedAdsViewController _rewardedAdsViewController;
    private readonly WinScreenClaimButtonWithRewarded _rewardedClaimButton;
    private IRewardedAdsService _rewardedAds = null!;
    private IGameProgressUtilService _gameProgress = null!;
    private IActionSequencerService _actionSequencerService = null!;
    private IBetweenLevelsEventsProvider _betweenLevelsEventsProvider = null!;
    private IWinScreenRvPlacement? _winScreenRvPlacement;
    private ILobbyRewardAnimationService _lobbyRewards = null!;
    private AppCycleAnalyticsService _analytics = null!;
    private IAdsManager _ads = null!;
    private ReviewService _reviews = null!;
    private IWinStreakService? _streak;
    /// <summary>
    /// The win on show. It is null before the first Activate and after the way home is taken, and
    /// both ways on do nothing while it is null.
    /// </summary>
    private WinScreenArguments? _won;

    protected NamedWinScreen()
    {
        _rewardedAdsViewController = new(OnRewardedAdsShown);
        _rewardedClaimButton = new(OnClaimButtonDown);
        // Continue and leave have the same place, look and words, but different handlers.
        // PrepareWaysOn shows exactly one of them.
        Buttons = Group(PopupWidth, 390,
            _continueButton = Button("Continue", OnContinueButtonDown, Green, 700, 196).Top(0),
            _leaveButton = Button("Continue", OnHomeButtonDown, Green, 700, 196).Top(0),
            Row(36, _homeButton = IconButton("home", OnHomeButtonDown, Blue, 140), _rewardedAdsViewController, _rewardedClaimButton).Bottom(10))
                .Bottom(80);
    }

    /// <summary>
    /// The counter that Activate, the widgets and both offers change. It has to exist by the time
    /// Activate runs.
    /// </summary>
    protected abstract CurrencyController Coins { get; }

    /// <summary>
    /// The last two services are optional and may stay null, so their uses check for that.
    /// </summary>
    [Inject]
    public void Construct(
        IRewardedAdsService rewardedAds, IGameProgressUtilService gameProgress, IActionSequencerService actionSequencer,
        IBetweenLevelsEventsProvider betweenLevelsEvents, ILobbyRewardAnimationService lobbyRewards, AppCycleAnalyticsService analytics,
        IAdsManager ads, IWinScreenRvPlacement? winScreenRvPlacement = null, IWinStreakService? streak = null) =>
        (_rewardedAds, _gameProgress, _actionSequencerService, _betweenLevelsEventsProvider,
            _lobbyRewards, _analytics, _winScreenRvPlacement, _ads, _streak) =
        (rewardedAds, gameProgress, actionSequencer, betweenLevelsEvents, lobbyRewards, analytics, winScreenRvPlacement, ads, streak);

    [Inject]
    public void Receive(ReviewService reviews) => _reviews = reviews;

    /// <summary>
    /// Arguments of another type, or null, leave the screen as it was, and nothing is presented.
    /// </summary>
    public override void Activate(ScreenArguments? screenArguments)
    {
        if (screenArguments is not WinScreenArguments won)
            return;
        _ads.HideBanner();
        base.Activate(won);
        _won = won;
        // Starts with the multiplied total. A subclass that wants to show the multiplying sets a
        // lower number in Prepare, which runs later, as WinScreen does.
        Coins.Initialize(won.coinReward.GetTotalAmount());
        PrepareWaysOn(won);
        Prepare(won);
        Record.Off();
        // The comparison with true also covers a missing streak service, so the record then stays
        // off.
        if (_streak?.IsActive == true)
            Record.ShowRecord(_streak, Record.Whole);
        ReportStep(9, "win_screen_prepare");
        MusicManager.Instance?.StopGameMusic();
        MusicManager.Instance?.FollowFanfare();
        PresentAll(won).Forget();
    }

    /// <summary>
    /// Fills in the win before anything moves. It runs after the ways on are chosen and before
    /// Present.
    /// </summary>
    protected abstract void Prepare(WinScreenArguments won);

    /// <summary>Everything before the buttons.</summary>
    protected abstract Task Present(WinScreenArguments won);

    /// <summary>
    /// Awaited before the opening is reported, so the report waits for the end of this animation.
    /// </summary>
    protected abstract Task ShowButtons();

    /// <summary>
    /// Goes through the active widgets in order and waits for each one's coins to reach the counter
    /// before the next begins. The filter is lazy, so a widget's Active is read only when its turn
    /// comes.
    /// </summary>
    protected async Task Present(IEnumerable<WinScreenWidget> widgets)
    {
        foreach (var widget in widgets.Where(static widget => widget.SceneObject.Active))
        {
            await widget.Present();
            if (widget.Coins > 0)
                await Coins.AddCurrency(widget.Coins);
        }
    }

    /// <summary>
    /// The player can go on directly only if the win leads to the next level and the progress
    /// service allows it; then continue and home are shown. In all other cases the leave button
    /// stands alone. Both offers stay off until PresentAll has finished the prizes.
    /// </summary>
    private void PrepareWaysOn(WinScreenArguments won)
    {
        _continueButton.Active = _homeButton.Active =
            won.WinScreenAction == WinScreenFlowController.WinScreenAction.GoToNextLevel && _gameProgress.ShouldShowContinueButton();
        _leaveButton.Active = !_continueButton.Active;
        _rewardedAdsViewController.Deactivate();
        _rewardedClaimButton.Deactivate();
    }

    /// <summary>The game may restart in the meantime.</summary>
    private async Task PresentAll(WinScreenArguments won)
    {
        await Present(won);
        // Stops here if the screen was cancelled during the animation, so that no offer or button
        // is touched afterwards. The check after ShowButtons does the same for the reports.
        Token.ThrowIfCancellationRequested();
        // One offer for each win: the video if its feature is active, otherwise the claim button.
        // The callback of either takes the offer away and raises the counter.
        if (_rewardedAds.IsFeatureActive)
            _rewardedAdsViewController.Activate(won.coinReward.Amount);
        else
            _rewardedClaimButton.Activate("CLAIM_X3");
        await ShowButtons();
        Token.ThrowIfCancellationRequested();
        ReportStep(15, "win_screen_buttons");
        _reviews.TryShowRateUs().Forget();
        // Lists the prizes as name and amount, for example "a:2,b:1" for two of them. It is null
        // if the placement is missing, inactive or without RewardsData.
        var offer = _winScreenRvPlacement is { IsActive: true, RewardsData: { } prizes }
            ? string.Join(',', prizes.Rewards.Select(static prize => $"{prize.Name}:{prize.Amount}"))
            : null;
        _analytics.SendWinScreenOpened(
            new(
                won.coinReward.Amount, _rewardedAdsViewController.MultiplyCoinsBy,
                Coins.CurrencyAmount, _rewardedAdsViewController.CoinsAmount, "levelWon")
            {
                ButtonValue = offer,
                ExtraReward = offer,
            });
    }

    private void OnContinueButtonDown()
    {
        if (_won is not { } won)
            return;
        _analytics.SendWinScreenButtonClicked("continue_button");
        // The continue action gets the number after the one ShowEvent returns, so 4 gives 5 and
        // the action has a priority of its own beside the events.
        var priority = _betweenLevelsEventsProvider.ShowEvent("ContinueWinScreen");
        ReportStep(16, "win_screen_continue_button");
        won.WinScreenAction = WinScreenFlowController.WinScreenAction.GoToNextLevel;
        _actionSequencerService.AddAction(SequenceKind.Level, new WinScreenContinueAction(priority + 1));
    }

    /// <summary>
    /// Serves both the home button and the leave button, so both send the same analytics name and
    /// step.
    /// </summary>
    private void OnHomeButtonDown()
    {
        if (_won is not { } won)
            return;
        // Cleared first, so that a second press, or a press on continue, does nothing while the
        // lobby opens.
        _won = null;
        _analytics.SendWinScreenButtonClicked("next_level");
        _betweenLevelsEventsProvider.ShowEvent("HomeWinScreen");
        ReportStep(16, "win_screen_home_button");
        WinScreenHome.ReportClick();
        // Only a win that would have led to the next level is redirected; another action is passed
        // on unchanged.
        if (won.WinScreenAction == WinScreenFlowController.WinScreenAction.GoToNextLevel)
            won.WinScreenAction = WinScreenFlowController.WinScreenAction.ReturnToLobby;
        EnvironmentManager.Instance?.ReturnToLobbyFromNormal(won, LevelState.LevelWon);
    }

    /// <summary>
    /// Works out the coins from the multiplied total, hands them over as a gift with the multiplier
    /// in its payload, and raises the counter by the same number without waiting for it. The button
    /// goes away, so the offer is taken once.
    /// </summary>
    private void OnClaimButtonDown()
    {
        _analytics.SendWinScreenButtonClicked("claim");
        ReportStep(17, "win_screen_claim_button");
        var coins = TimedRewardedButtonsData.GetRewardAmount(((WinScreenArguments)_screenArguments!).coinReward.GetTotalAmount());
        var payload = InventoryUpdatePayload.CreateInventoryUpdate(InventoryUpdateReason.Rewarded, isWithCachedDefaults: false);
        payload.AddExtraInfoStreaming("multiplier_coeff", TimedRewardedButtonsData.GetRewardMultiplierRatio());
        new LobbyRewardClaimAnimationService(_lobbyRewards).ClaimReward([new GiftData(coins, 0, GiftType.Coin)], payload);
        TimedRewardedButtonsData.OnImpression();
        _rewardedClaimButton.Deactivate();
        Coins.AddCurrency(coins).Forget();
    }

    /// <summary>
    /// The amount is read after Deactivate, so Deactivate has to leave CoinsAmount as it is.
    /// </summary>
    private void OnRewardedAdsShown()
    {
        _analytics.SendWinScreenButtonClicked("level_won_rewarded_ad");
        _rewardedAdsViewController.Deactivate();
        Coins.AddCurrency(_rewardedAdsViewController.CoinsAmount).Forget();
    }

    /// <summary>Reports a step of the win under its number and name.</summary>
    protected static void ReportStep(int step, string name) => SignalBus.Get<LevelWinStepSignal>().Invoke(step, name);
}
