/*
 * Fills the popup for the level about to be played and starts that level through a command.
 * Activate stores the arguments, switches the contents, fits the panel to them and then reports
 * the opening. The handlers for play, close and refresh read the stored arguments later, and each
 * of them copes with null. Both ways of closing end in DeactivateModules, which undoes what an
 * opening has started. The services have to be injected before the first Activate, which uses them
 * without a check.
 */
using Core.Signal;
using Data.DataBaseNS;
using FeatureToggles.Runtime;
using Levels;
using Levels.Difficulty;
using Levels.Signals;
using Modules.Level.Scripts.Service;
using Modules.Level.Scripts.Stats;
using Nelvora.Core;
using Nelvora.Game.Ads;
using Nelvora.Game.GameLoop;
using Nelvora.Game.GameLoop.Restart;
using Nelvora.Game.LevelScreens.Commands;
using Nelvora.Game.Lobby.Tutorials.Flows;
using Nelvora.Game.Masters;
using Nelvora.Game.Screens;
using Nelvora.Game.Streaks;
using Quillfen.Nelvora.Common.Common.Signal;
using Quillfen.Nelvora.DailyPuzzle.Runtime;
using Quillfen.Nelvora.Promotions.Runtime;
using Quillfen.Nelvora.TriggerResolver.Signals;
using Quillfen.ScenarioEditor;
using UI.PopUpNs;

namespace Nelvora.Game.LevelScreens.PreLevel;

/// <summary>Stands between "play" and the level: shows what the level is like, and what the player may take along.</summary>
public sealed partial class PreBoosterPopUp : PopUp
{
    public const string ScreenName = "PreBoosterPopUp";

    /// <summary>
    /// Seconds for which "Play" ignores taps after the player has asked for more of a booster, since such a tap isn't meant to start the level.
    /// </summary>
    private const double AfterPurchaseIcon = 0.5;

    private EnsureLevelExistsHandler _ensureLevelExistsHandler = null!;
    private ILevelProgressService _levelProgressService = null!;
    private PromotionPopupOrderController _popupOrder = null!;
    private IConfigDefaultsService _configDefaultsService = null!;
    private ILogger _logger = null!;
    private PreLevelTutorials _tutorials = null!;
    private ILevelDifficultyService _levelDifficultyService = null!;
    private INelvoMasterProgressService _masters = null!;
    private ILevelAttemptNumberService _attempts = null!;
    /// <summary>
    /// Stays null when no such service is injected; the streak card then hides itself.
    /// </summary>
    private ILevelWinStreakService? _presents;
    private IAdsManager _ads = null!;
    private LevelDifficultyStatSender? _levelDifficultyStatSender;
    private PreBoosterPopUpArguments? preBoosterPopUpArguments;
    /// <summary>
    /// The smallest double makes the last tap on an icon lie endlessly far back, so "Play" works
    /// before there has been one. Starting from 0 would block it during the first half second of
    /// the clock.
    /// </summary>
    private double _preboosterIconClickedTime = double.MinValue;

    [Inject]
    public void Construct(
        EnsureLevelExistsHandler ensureLevelExists, ILevelProgressService levelProgress, PromotionPopupOrderController popupOrder,
        IConfigDefaultsService configDefaults, ILogger logger, ILevelDifficultyService levelDifficulty, LevelAnalyticsService levels)
    {
        _ensureLevelExistsHandler = ensureLevelExists;
        _levelProgressService = levelProgress;
        _popupOrder = popupOrder;
        _configDefaultsService = configDefaults;
        _logger = logger;
        _levelDifficultyService = levelDifficulty;
        _levelDifficultyStatSender = new(levelDifficulty, levels);
    }

    [Inject]
    public void Receive(
        PreLevelTutorials tutorials, INelvoMasterProgressService masters,
        ILevelAttemptNumberService attempts, IAdsManager ads, ILevelWinStreakService? presents = null) =>
        (_tutorials, _masters, _attempts, _ads, _presents) = (tutorials, masters, attempts, ads, presents);

    public ScreenArguments? LastScreenArguments => lastScreenArguments;

    /// <summary>
    /// The signal holds the chosen day, so the arguments don't have to carry it.
    /// </summary>
    private static DateTime SelectedDay => SignalBus.Get<OnDailyDateTimeChangedSignal>().SelectedDay;
    private static ScreenManager? Screens => UIContainer.Instance?.screenManager;

    public override string GetName() => ScreenName;

    public override void Activate(ScreenArguments? screenArguments)
    {
        // DeactivateModules sends the matching false, so listeners hear of both the opening and
        // the closing.
        SignalBus.Get<PreLevelVisibilityStatusChangedSignal>().Invoke(true);
        ListenWhileOpen<RefreshPlayButtonUISignal>(ActivateRewardMultiplierIfExists);
        ListenWhileOpen<UpdatePlayButtonUISignal>(ActivateRewardMultiplierIfExists);
        // The popup can't be opened without these arguments: another type fails in this cast, and
        // null fails at the first read of Location.
        var arguments = preBoosterPopUpArguments = (PreBoosterPopUpArguments)screenArguments!;
        base.Activate(screenArguments);
        // The lost board is gone by now, and the won level's buttons would shine through.
        _sky.Active = arguments.Location != PreBoosterPopUpLocation.Lobby;
        // Asked once, so that the level's name, the buttons, the contents and the super booster
        // banner agree within one opening.
        var hasJoined = _masters.HasJoined();
        var hasOffer = ShowLevel(arguments, hasJoined);
        ShowContents(arguments, hasJoined);
        _ads.HideBanner();
        // A daily level is left out of the difficulty statistics while the toggle is on; with the
        // toggle off it is sent like the others.
        if (arguments.willOpenGameState != GameState.DAILYQUEST || !_configDefaultsService.GetToggle("new_daily_puzzle"))
            _levelDifficultyStatSender?.SendPreBoosterPopUpOpened(hasOffer);
        // Has to precede FitHeight, which asks the boosters whether there are any and drops their
        // row if not.
        _preboostersController.OnActivate(arguments.willOpenGameState);
        _goals.ShowNextLevel(arguments.willOpenGameState);
        // A daily level has no super booster, so the banner of the level before it disappears.
        _superBoosterBannerView.Whole.Active = arguments.willOpenGameState == GameState.NORMALSEQUENCE
            && _superBoosterBannerView.Initialize(_levelDifficultyService.GetLevelDifficultyForProgress(), hasJoined);
        // The streak card, the boosters and the super booster banner have been switched by now. A
        // row switched later would not be counted in the panel's height.
        FitHeight();
        SignalBus.Get<PreBoosterPopUpOpenedSignal>().Invoke(arguments.willOpenGameState);
        ReportImpression(arguments.willOpenGameState);
        _popupOrder.TryAddPopupToList(this);
        // The prizes belong to the facts, which FitHeight places but doesn't count, so they may
        // still change after it. ShowPrizes follows because it reads whether the tokens are
        // active.
        _vanityTokens.UpdateVanityTokensDescription(arguments.willOpenGameState, PlayerData.Progress);
        ShowPrizes();
        // DeactivateModules clears the race banner again, so a daily level opened after another
        // one doesn't inherit it.
        if (arguments.willOpenGameState != GameState.DAILYQUEST)
        {
            _bottomBanner.Open();
            _tutorials.Queue();
        }
    }

    public override void Deactivate(CloseScreenArguments closeScreenArguments)
    {
        base.Deactivate(closeScreenArguments);
        DeactivateModules();
    }

    /// <summary>
    /// The popup can be closed in two ways, and each has to call DeactivateModules itself, or the
    /// visibility signal and the modules would stay on.
    /// </summary>
    public override void DeactivateNow(CloseScreenArguments closeScreenArguments)
    {
        base.DeactivateNow(closeScreenArguments);
        DeactivateModules();
    }

    public void OnPlayButtonDown()
    {
        // The check for the level comes last because it can open the error popup, so only a tap
        // that has passed the other checks may cause that. If an icon was tapped at 10.0, a tap on
        // "Play" at 10.5 is still ignored, and one at 10.6 counts.
        if (preBoosterPopUpArguments is not { } arguments || UIContainer.Instance?.IsStoreActive() == true
            || GameHost.Current.Clock.UnscaledNow - _preboosterIconClickedTime <= AfterPurchaseIcon
            || !_ensureLevelExistsHandler.EnsureLevelExist(arguments.willOpenGameState, ShowMissingLevelError))
            return;
        // The command closes this popup. It stays visible until the curtain has closed, or the lobby would flash up.
        StaysUntilCovered = arguments.Location == PreBoosterPopUpLocation.Lobby;
        // Exactly one of the two flags is set: from the lobby the popup waits for the curtain, and
        // from the fail or win screen it fades into the board.
        FadesIntoBoard = !StaysUntilCovered;
        try
        {
            new PreBoosterPlayOrRestartOrContinueCommand(
                arguments.Location, arguments.willOpenGameState, arguments.buttonLocation, arguments.isFromContinue).Execute();
        }
        finally
        {
            // The flags are meant for the closing that happens inside Execute. They are reset even
            // if the command throws, so a later closing with the X doesn't inherit them.
            StaysUntilCovered = FadesIntoBoard = false;
        }
    }

    /// <summary>Closes the popup. After a lost level, it leads to the lobby, since there is nothing else to go back to.</summary>
    public void OnCloseButtonDown()
    {
        if (preBoosterPopUpArguments is { Location: PreBoosterPopUpLocation.FailScreen } arguments)
            new ReturnToLobbyCommand(arguments.buttonLocation, LevelState.LevelFailed).Execute();
        else
            Close();
        SignalBus.Get<DailyPuzzleRetryScreenClickSignal>().Invoke(new(DailyPuzzleViewClickType.X));
    }

    public void OnBackgroundButtonDown()
    {
        // After a lost level a tap beside the panel does nothing, so that the player leaves for
        // the lobby only by the close button.
        if (preBoosterPopUpArguments is not { Location: PreBoosterPopUpLocation.FailScreen })
            Close();
    }

    protected override void OnEnable()
    {
        Listen<PreboosterPurchaseIconClicked>(OnPreboosterPurchaseIconClicked);
        Listen<EnterLevelCurtainShownSignal>(GoWhenCovered);
    }

    /// <summary>
    /// EnsureLevelExist receives this as its callback. The error popup in turn gets a command that
    /// restarts the game.
    /// </summary>
    internal static void ShowMissingLevelError() => Screens?.OpenScreen(
        "GeneralErrorPopUp",
        new GenericErrorPopUpArguments(new RestartGameCommand("missing_levels").Execute, SomethingWentWrongPopUpType.PlayButton));

    /// <returns>Whether a video is offered.</returns>
    private bool ShowLevel(PreBoosterPopUpArguments arguments, bool hasJoined)
    {
        var (state, location) = (arguments.willOpenGameState, arguments.Location);
        // Read once, so that the button, the title and the time limit speak of the same day.
        var day = SelectedDay;
        preBoosterPopUpLabelController.Activate(state);
        popUpHeaderController.Activate(state);
        // There is no video for a daily level, since nothing is taken along into it, and it costs a ticket.
        var hasOffer = state == GameState.NORMALSEQUENCE && _preBoosterRVViewController.IsRewardedAdEnabled;
        (hasOffer ? _showPlayAndRVScenario : _showPlayScenario).ExecuteSafe();
        (hasOffer ? _rvPlayView : preBoosterPlayView).Activate(location, hasJoined, state, day);
        // These are the same four values that OnPlayButtonDown passes to its command.
        if (hasOffer)
            _preBoosterRVViewController.Activate(location, state, arguments.buttonLocation, arguments.isFromContinue);
        preBoosterLevelView.Activate(state, day, hasJoined, arguments.currentGameState);
        calendarViewController.Activate(location, state);
        var seconds = state == GameState.DAILYQUEST
            ? _levelProgressService.GetDailyQuestModel(day, out _).levelModel?.duration
            : _levelProgressService.GetCurrentLevelProperty().duration;
        // A day without a level model has no duration, and the time then reads 0:00.
        ShowSeconds(seconds ?? 0);
        return hasOffer;
    }

    private void ShowContents(PreBoosterPopUpArguments arguments, bool hasJoined)
    {
        // The attempt number serves as the count of retries: 0 gives 3 crowns, 1 gives 2, and any
        // other number gives 1. With the multiplier off the model is the default one, with no
        // crowns.
        var crowns = CrownContentModelView.GetCrownContentViewModel(
            GameSettingsData.IsCrownMultiplierActive, _attempts.GetLevelAttemptNumber());
        preBoosterPopUpContentController.Activate(_presents, hasJoined, crowns, arguments);
    }

    private void ReportImpression(GameState willOpenGameState)
    {
        // An error in gathering or sending the report is logged and goes no further, since
        // Activate still has to show the prizes, the race banner and the tutorials after it.
        try
        {
            SignalBus.Get<PreLevelPopupImpressionSignal>().Invoke(willOpenGameState, _bottomBanner.GetRacePreLevelAnalytics());
        }
        catch (Exception error)
        {
            _logger.Error($"Error during sending PreLevelPopupImpressionSignal {error}", ScreenName);
        }
    }

    private void ActivateRewardMultiplierIfExists()
    {
        if (preBoosterPopUpArguments is not { } arguments)
            return;
        // The label controller holds the view of the coins, so the plate around them is judged
        // again afterwards. The rows stay as they are, and the panel needs no new height.
        preBoosterPopUpLabelController.Activate(arguments.willOpenGameState);
        ShowPrizes();
    }

    /// <summary>
    /// Taken from the same unscaled clock that OnPlayButtonDown compares it with; two different
    /// clocks would make the half second meaningless.
    /// </summary>
    private void OnPreboosterPurchaseIconClicked() => _preboosterIconClickedTime = GameHost.Current.Clock.UnscaledNow;

    private void DeactivateModules()
    {
        SignalBus.Get<PreLevelVisibilityStatusChangedSignal>().Invoke(false);
        _preboostersController.OnDeactivate();
        _preBoosterRVViewController.Deactivate();
        _bottomBanner.ClearPreLevelBottomContainer();
    }
}
