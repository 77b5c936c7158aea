/*
 * Runs the popup that stands between a lost level and giving it up. Activate starts the content
 * flow, the banner and the listeners; a tap then passes through OnButtonClicked to the controller,
 * which reports it and, for the ways out, shows the next loss. After the last loss, the tapped
 * button runs TryAgain, Restart or GoHome. OnExitButtonDown closes without moving the flow, and
 * both ways of deactivating end in Leave, which undoes what Activate started.
 */
using Modules.NelvoMaster.Scripts.Stats;
using Nelvora.Core;
using Nelvora.Game.Analytics;
using Nelvora.Game.GameLoop;
using Nelvora.Game.LevelScreens.Commands;
using Nelvora.Game.LevelScreens.Offers;
using Nelvora.Game.LevelScreens.PreLevel;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Registry;
using Nelvora.Game.Streaks;
using Quillfen.Nelvora.LevelContinuePause.Runtime;
using UI.PopUpNs;

namespace Nelvora.Game.LevelScreens.Fail;

/// <param name="gameState">Decides what there is to lose.</param>
public sealed class FailScreenArguments(GameState gameState) : ScreenArguments
{
    public GameState GameState => gameState;
}

/// <summary>
/// Tells a player who gives a lost level up what that costs, before it is done. Only used if <c>are_you_sure_new_logic</c> is false.
/// </summary>
[ScreenPlace(State = UIState.SHAREDPLAY)]
public sealed partial class FailScreen : PopUp, IClosedByBackKey
{
    public const string ScreenName = "FailScreen";

    private readonly Listeners _signals = new();
    private ShowPreLevelPopupCommand _showPreLevelPopup = null!;
    private FailScreenStatSender _reports = null!;
    private LiveEventAnalyticsService _eventAnalytics = null!;
    private IWinStreakService? _winStreak;
    private IGameStateManager _game = null!;

    [Inject]
    public void Construct(
        ShowPreLevelPopupCommand showPreLevelPopup, FailScreenStatSender reports, LiveEventAnalyticsService eventAnalytics, IGameStateManager game,
        IWinStreakService? winStreak = null) =>
        (_showPreLevelPopup, _reports, _eventAnalytics, _winStreak, _game) = (showPreLevelPopup, reports, eventAnalytics, winStreak, game);

    /// <summary>The loss that the player is being shown, for reports.</summary>
    private string Content => failScreenContentFlowController.GetCurrentContentFlowName();

    /// <summary>
    /// Read anew at each use, so it follows the game and can differ from the state in the arguments
    /// with which the screen was opened.
    /// </summary>
    private GameState State => _game.GameState;

    public override string GetName() => ScreenName;

    public override void Activate(ScreenArguments? screenArguments)
    {
        base.Activate(screenArguments);
        MusicManager.Instance?.StopGameMusic();
        Array.ForEach(_buttons, static button => button.Activate());
        _coins.Activate();
        // Comes before the banner and the win streak report, since both use Content, which has no
        // name for this opening until the first loss is chosen.
        failScreenContentFlowController.PrepareContentFlow((screenArguments as FailScreenArguments)?.GameState ?? State);
        // The bundle is looked up when the signal arrives, not now: the banner is opened only
        // further down.
        _signals.Listen<FailScreenNelvoPassPromotionImpressionSignal>(() => _reports.SendNelvoPassPromotionImpression(_banner.BundleData));
        _signals.Listen<FailScreenNelvoPassPromotionClickedSignal>(
            (ButtonType button) => _reports.SendNelvoPassPromotionClicked(button, _banner.BundleData));
        _banner.Open(
            offer => _reports.SendNewFailPopupImpressionStat(Content, offer),
            offer => _reports.SendFailPopupPromotionBannerClickedStat(Content, offer));
        _signals.Listen<LevelReviveSignal>(Close);
        SignalBus.Get<GivingUpQuestionedSignal>().Invoke();
        _eventAnalytics.LevelWinStreakSendAreYouSureStat(Content);
    }

    public override void Deactivate(CloseScreenArguments closeScreenArguments)
    {
        base.Deactivate(closeScreenArguments);
        Leave();
    }

    public override void DeactivateNow(CloseScreenArguments closeScreenArguments)
    {
        base.DeactivateNow(closeScreenArguments);
        Leave();
    }

    /// <summary>Leads back to the offer to play on. Nothing is given up.</summary>
    public void OnExitButtonDown()
    {
        _reports.SendButtonClickedOnNewRetryFlow(NewRetryFlowButtonType.OutSideOfPopUp);
        Close();
    }

    private void OnButtonClicked(BaseFailScreenContentFlowButton button)
    {
        // Playing on and undoing are reported but leave the current loss in place. For the others,
        // this call may already run the button's action, so with the last loss on display TryAgain
        // has closed the screen before the code below is reached.
        failScreenContentFlowController.OnButtonClicked(
            button, OnContentFlowStatAction, movesOn: button.GetButtonType() is not (ButtonType.PLAYON or ButtonType.UNDO));
        // Each tap on one of these three counts, also one that only moves on to the next loss.
        // HOME and RESTART give null and send nothing here; the controller has reported them
        // already.
        if (button.GetButtonType() switch
        {
            ButtonType.CLOSE => NewRetryFlowButtonType.CloseButton,
            ButtonType.PLAYON => NewRetryFlowButtonType.PlayOnButton,
            ButtonType.UNDO => NewRetryFlowButtonType.UndoButton,
            _ => (NewRetryFlowButtonType?)null,
        } is { } retry)
            _reports.SendButtonClickedOnNewRetryFlow(retry);
        if (button.GetButtonType() == ButtonType.PLAYON)
            SignalBus.Get<PlayOnChosenSignal>().Invoke();
    }

    private void OnContentFlowStatAction(ButtonType button, string content) =>
        _reports.SendFailScreenButtonChosenStat(button, content, _banner.BundleData);

    /// <summary>
    /// Listeners are added at each Activate, so without this a second opening would answer each
    /// signal twice.
    /// </summary>
    private void Leave()
    {
        _signals.End();
        _banner.Clear();
    }

    private void TryAgain()
    {
        // Kept before closing and quitting, so that the streak check and the next popup work with
        // the state in which the level was lost, whatever the game reports afterwards.
        var state = State;
        Close();
        // A loss in another state, such as DAILYQUEST, leaves the win streak as it is.
        if (state == GameState.NORMALSEQUENCE)
            _winStreak?.ResetWinStreak();
        new QuitLevelCommand().Execute();
        // Not awaited: the tap's handling goes on while the popup is being opened.
        _showPreLevelPopup.ExecuteAsync(state, ButtonLocation.FailScreenRestartButton, isFromContinue: false, state).Forget();
    }

    /// <summary>The level's popup opens over the question.</summary>
    private void Restart() => new RestartCommand(ButtonLocation.FailScreenRestartButton, State).Execute();

    private static void GoHome()
    {
        new QuitLevelCommand().Execute();
        new ReturnToLobbyCommand(ButtonLocation.FailScreenHomeButton, LevelState.LevelCancelled).Execute();
    }
}
