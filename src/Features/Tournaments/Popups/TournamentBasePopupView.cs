/*
 * Carries what the leaderboard popups share: the data, the timer, the board's controller, the
 * buttons and the reports. Initialize must come first, since signals and reports take the event's
 * id from Data; ShowLeaderboard then hands over to the controller that a subclass has set.
 * MultiplierProgress plays a multiplier for any popup and keeps its failures from the caller.
 */
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Game.Screens.Widgets;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.GenericProgress.Runtime;
using Quillfen.Nelvora.Promotions.Runtime;
using Quillfen.Nelvora.Tooltip.Runtime.Signals;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>The base of the popups with a board.</summary>
public abstract class TournamentBasePopupView : PopupViewBase, IPopupDataInitializable<TournamentLeaderboardViewData>
{
    /// <summary>
    /// Set by the first CloseAsync; later calls see it and skip the base close.
    /// </summary>
    private bool _popupClosed;

    /// <summary>Raised when the animation has ended.</summary>
    public event Action? OnViewScenarioFinish;

    protected TimerView? timer { get; init; }
    protected TournamentLeaderboardViewData Data { get; private set; } = new();
    protected TournamentLeaderboardController? _tournamentLeaderboardController { get; set; }
    protected ILogger Logger { get; private set; } = null!;

    /// <summary>The tutorial points new players at this button.</summary>
    protected SceneObject InfoButton(float size)
    {
        var button = IconButton("info", OnInfoButtonDown, Blue, size);
        // The button is registered under the id by which TournamentInfoComponent looks it up each
        // frame, to lay its lesson over it.
        return button.SceneObject.Add(new TutorialObject(TournamentInfoComponent.Lesson, button)).SceneObject;
    }

    /// <summary>The way in which the popup was closed, for reports.</summary>
    protected string CloseSource { get; set; } = "";

    [Inject]
    public void Inject(ILogger logger) => Logger = logger;

    public virtual void Initialize(TournamentLeaderboardViewData data)
    {
        Data = data;
        timer?.BindTimer(data.ViewData.TimeLeft);
    }

    public virtual void ShowProgress(GenericProgressViewData viewData) { }

    public async Task ShowLeaderboard(
        TournamentViewData? tournamentViewData, string tournamentId, TournamentLiveOpModel tournamentLiveOpModel,
        TournamentLeaderboardViewData tournamentLeaderboardViewData)
    {
        // Without a controller no board appears, so neither of the shown signals goes out.
        if (_tournamentLeaderboardController == null)
            return;
        await _tournamentLeaderboardController.ShowLeaderboard(
            tournamentViewData, tournamentId, tournamentLiveOpModel, tournamentLeaderboardViewData);
        // The signals wait until the controller's task has completed; if it throws, they aren't
        // sent.
        SignalBus.Get<TournamentLeaderboardPopupShownSignal>().Invoke(tournamentId);
        SignalBus.Get<TournamentShownSignal>().Invoke(tournamentId, TournamentLiveOp.ViewType);
    }

    public void OnXButtonDown()
    {
        ReportTrigger(TournamentAnalyticTriggerType.LeaderboardXButtonClicked, Data.Source);
        // This must be set before Close, because CloseAsync reads it for its report. If nothing
        // sets it, the report carries an empty source.
        CloseSource = "x_clicked";
        Close();
    }

    public void OnInfoButtonDown()
    {
        SignalBus.Get<TournamentInfoButtonClickedSignal>().Invoke(Data.ViewData.Id);
        SignalBus.Get<TournamentOnInfoButtonClickedSignal>().Invoke(Data.ViewData.Id);
        ReportTrigger(TournamentAnalyticTriggerType.LeaderboardInfoButtonClicked, Data.Source);
    }

    public void InvokeViewScenarioFinish() => OnViewScenarioFinish?.Invoke();
    public override void Close() => CloseAsync().Forget();

    public override async Task CloseAsync()
    {
        SignalBus.Get<CloseTooltipSignal>().Invoke();
        // The flag is read and set before the await, so a call that comes while the popup is still
        // closing doesn't start the base close again.
        var isFirst = !_popupClosed;
        _popupClosed = true;
        ReportTrigger(TournamentAnalyticTriggerType.LeaderboardPopupClosed, CloseSource);
        if (isFirst)
            await base.CloseAsync();
    }

    protected override void OnDestroy()
    {
        // A popup that is destroyed without CloseAsync would otherwise leave its tooltip open.
        SignalBus.Get<CloseTooltipSignal>().Invoke();
        timer?.UnBindTimer();
        _tournamentLeaderboardController = null;
    }

    protected void ReportTrigger(TournamentAnalyticTriggerType type, string source) =>
        SignalBus.Get<TournamentAnalyticTriggerSignal>().Invoke(new(Data.ViewData.Id, type, source));
}

/// <summary>Plays a multiplier on whichever popup has one. A popup without it goes on as it is.</summary>
public static class MultiplierProgress
{
    /// <param name="where">A name for the log.</param>
    public static async Task Show(
        GenericProgressViewController? controller, GenericProgressViewData? data,
        string id, string where, ILogger? logger, CancellationToken token)
    {
        if (controller == null || data == null)
        {
            // The message tells which of the two was missing: "viewData : False" means that there
            // was no data.
            logger?.Error(
                $"Failed to show progress in {where} popup, ID : {id}, viewData : {data != null},viewController {controller != null} ",
                TournamentLiveOpConst.Tag);
            return;
        }
        try
        {
            // Cancelling the token ends the wait quietly, and other exceptions are caught as well,
            // so callers can drop the task with Forget.
            controller.Init();
            await controller.ShowProgress(data.ProgressSteps, token);
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            logger?.Error($"Failed to ShowProgress in popup, ID : {id}, Error : {error}", TournamentLiveOpConst.Tag);
        }
        catch (OperationCanceledException)
        {
            // The popup has closed.
        }
    }
}
