/*
 * Shows the popups and icon animations of live events as actions that last until their view is
 * done. A popup action runs its own Show inside ShowAndNotify, which calls the closing callback
 * however Show ends. Show gets its data, opens the view through Open, checks that it may still be
 * shown, and waits until it closes. An interruption sets a flag and closes what is open; Open
 * reads the flag after loading, as the popup may arrive too late. The icon's action awaits its
 * animations in the same way, while the lobby tutorial step is completed by signals.
 */
using Core.Signal;
using FeatureToggles.Runtime;
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Modules.UI.DynamicPopupModule.Scripts.Service;
using Nelvora.Game.Lobby.Tutorials;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.GenericProgress.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.Tutorial;
using UI.ScreenNS;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>Shows one of an event's popups in its turn, and goes on when it has closed.</summary>
public abstract class TournamentPopupAction(string eventId, int priority) : LiveOpGameAction(eventId, priority)
{
    /// <summary>
    /// Set once and not reset, so an interrupted action opens nothing more that stays open.
    /// </summary>
    private bool _isInterrupted;

    /// <summary>The next popup of this kind may come.</summary>
    public Action? OnClosePopUpCallback { get; set; }
    protected IPopupService Popups { get; private set; } = null!;
    protected TutorialsDataModel Tutorials { get; private set; } = null!;
    protected IConfigDefaultsService ConfigDefaults { get; private set; } = null!;

    /// <summary>
    /// Has to be called before the action runs. Until then the three properties hold null, despite
    /// their types.
    /// </summary>
    [Inject]
    public void Construct(IPopupService popups, TutorialsDataModel tutorials, IConfigDefaultsService configDefaults) =>
        (Popups, Tutorials, ConfigDefaults) = (popups, tutorials, configDefaults);

    public override void Run() => RunToTheEnd(ShowAndNotify);

    /// <summary>
    /// Closing alone isn't enough: while a popup is still loading, its field is null and
    /// ClosePopups can't reach it. The flag makes Open close it on arrival, so it is set first.
    /// </summary>
    public override void OnInterrupted()
    {
        _isInterrupted = true;
        ClosePopups();
    }

    /// <summary>
    /// The task must last until the popup has closed, because the action and its callback wait for
    /// it.
    /// </summary>
    protected abstract Task Show();
    /// <summary>
    /// May be called before anything has opened, so an implementation has to accept a missing
    /// popup.
    /// </summary>
    protected abstract void ClosePopups();

    /// <summary>
    /// Opens a popup. Returns null if the asset isn't one of this type, or if it is too late for it. A quick player may already
    /// have closed the popup when this returns.
    /// </summary>
    /// <param name="asset">The popup.</param>
    /// <param name="data">The popup's data.</param>
    /// <param name="complaint">The message for the log if it can't be opened.</param>
    /// <param name="leadsToPrize">Whether it leads to a prize, which the player gets even if the popup can't open.</param>
    protected async Task<T?> Open<T, TData>(IAsset? asset, TData data, string? complaint = null, bool leadsToPrize = false)
        where T : class, IPopupView
    {
        // A missing asset is treated like a popup that couldn't be opened.
        var view = asset == null ? null : await Popups.ShowAsync(asset, data);
        // Without a popup there is nothing the player could collect the prize from, so the claim
        // is raised here, followed by the signal that the rewards have been claimed. An
        // interrupted action doesn't do this.
        if (view == null && leadsToPrize && !_isInterrupted)
        {
            SignalBus.Get<TournamentLeaderboardClaimReward>().Invoke(EventId, TournamentLiveOpConst.Pending);
            SignalBus.Get<TournamentRoundRewardsClaimedSignal>().Invoke(EventId);
        }
        // A popup that is already closed is returned even after an interruption, so the caller can
        // tell it from one that never opened. One that is still open then is closed below, without
        // an error in the log.
        if (view is T shown && (shown.IsClosed || !_isInterrupted))
            return shown;
        view?.Close();
        if (!_isInterrupted)
            Logger?.Error(complaint ?? $"Can't open popup, {asset}", TournamentLiveOpConst.Tag);
        return null;
    }

    /// <summary>
    /// Starts a streak quest lesson if there is an asset, the toggle is on and this part isn't
    /// marked as done for the event's subtype. Callers may pass null to say that no lesson fits.
    /// The mark is only read here.
    /// </summary>
    protected void ShowLesson(TournamentPopupBaseViewData data, string part, IAsset? lesson)
    {
        if (lesson != null
            && data.EventType == TournamentLiveOpConst.StreakQuest
            && ConfigDefaults.GetToggle(TournamentLiveOpConst.StreakQuestFtueToggleKey)
            && !Tutorials.GetMetaData(data.EventSubType ?? "", part, false))
            SignalBus.Get<TriggerStreakQuestTutorialCanvasSignal>().Invoke(lesson);
    }

    /// <summary>
    /// The callback also runs when Show returns early or throws. Otherwise a popup that failed to
    /// open would hold back the next one of its kind. An exception still goes on to the caller.
    /// </summary>
    private async Task ShowAndNotify()
    {
        try
        {
            await Show();
        }
        finally
        {
            OnClosePopUpCallback?.Invoke();
        }
    }
}

/// <summary>The board; after the last step of a streak quest also what it has brought.</summary>
public sealed class ShowLeaderboardPopupAction(
    int priority, string eventId, string eventType, string source, IAsset leaderboardPopupAsset,
    ITournamentViewDataController tournamentViewDataController, IAsset? endRoundPopupAsset)
    : TournamentPopupAction(eventId, priority), IBadgeAndPopupActionHandler
{
    /// <summary>
    /// Both stay null until their popup has opened. The end popup opens while the board is still
    /// there, so both can be open at once.
    /// </summary>
    private TournamentBasePopupView? _popupView;
    private TournamentEndRoundPopup? _endRoundPopupView;
    private bool _isDisposed;

    public HandlerKind HandlerKind => HandlerKind.Popup;
    public string EventName => EventId;
    /// <summary>
    /// The board by itself always counts as news; the frequency action below narrows that down.
    /// </summary>
    public bool HasNewVisualUpdate() => true;

    /// <summary>
    /// A tournament's board is shown only while it runs, but those of races and streak quests also
    /// after the player has completed them. An unknown or missing type gives false.
    /// </summary>
    public static bool CanShowLeaderboardForEventType(string? type, LeaderboardUserStatus status) => type switch
    {
        TournamentLiveOpConst.Tournament => status == LeaderboardUserStatus.Started,
        TournamentLiveOpConst.Race or TournamentLiveOpConst.StreakQuest => status is LeaderboardUserStatus.Started or LeaderboardUserStatus.Completed,
        _ => false,
    };

    /// <summary>Between two levels of a streak quest the player sees it to its end.</summary>
    public override void Cancel()
    {
        // Both conditions must hold for the cancel to be ignored: a race opened from Restart is
        // cancelled as usual, and so is a streak quest opened from elsewhere.
        if (source is not (LiveOpConst.AreYouSure or LiveOpConst.Restart) || eventType != TournamentLiveOpConst.StreakQuest)
            base.Cancel();
    }

    /// <summary>
    /// The flag ends the wait of an open tournament board, which then closes.
    /// </summary>
    public override void Dispose()
    {
        base.Dispose();
        _isDisposed = true;
    }

    protected override void ClosePopups()
    {
        _endRoundPopupView?.Close();
        _popupView?.Close();
    }

    protected override async Task Show()
    {
        var shown = tournamentViewDataController.CreateLeaderboardPopupViewData(source);
        // Decided before the popup opens, because it also settles whether a failed opening should
        // still bring the prize: only for a pending board whose status allows it.
        var isAllowed = CanShowLeaderboardForEventType(eventType, shown.UserCurrentStatus);
        _popupView = await Open<TournamentBasePopupView, TournamentLeaderboardViewData>(
            leaderboardPopupAsset, shown, leadsToPrize: isAllowed && source == TournamentLiveOpConst.Pending);
        if (_popupView == null)
            return;
        // The board may have changed while others were shown.
        if (!isAllowed)
        {
            _popupView.Close();
            return;
        }
        // Only a board that has opened and is allowed counts as seen. This comes before the check
        // for closing, so a board that the player closed at once is marked and reported too.
        shown.TournamentLiveOpModel!.MarkFirstAppearance();
        SignalBus.Get<TournamentAnalyticTriggerSignal>().Invoke(new(EventId, TournamentAnalyticTriggerType.LeaderboardPopupAppeared, shown.Source));
        if (_popupView.IsClosed)
            return;
        ShowLesson(shown, TournamentLiveOpConst.StreakQuestFtueSecondPart, shown.LeaderboardFtueAsset);
        if (shown.GenericProgressViewData != null)
            _popupView.ShowProgress(shown.GenericProgressViewData);
        await ShowLeaderboardAsync(_popupView, shown);
    }

    /// <summary>
    /// Fills the board, waits for the end that suits the event type, and closes the board if the
    /// player hasn't.
    /// </summary>
    private async Task ShowLeaderboardAsync(TournamentBasePopupView view, TournamentLeaderboardViewData shown)
    {
        // The handler and the closing task are set up before the board starts, so that an early
        // end isn't missed. TrySetResult tolerates the event being raised more than once.
        var finished = new TaskCompletionSource();
        view.OnViewScenarioFinish += () => finished.TrySetResult();
        var closed = view.UntilClosed();
        // Not awaited, because the waits below decide when the board is done.
        view.ShowLeaderboard(shown.TournamentViewData, EventId, shown.TournamentLiveOpModel!, shown).Forget();
        if (shown.ShouldShowFtue)
            SignalBus.Get<TournamentFtueTriggerSignal>().Invoke(EventId, new(LiveOpConst.Ftue));
        switch (eventType)
        {
            case TournamentLiveOpConst.Tournament:
                // The board ends with the round, with the disposal of this action or when the
                // player closes it. The condition also checks the closing task, so that it stops
                // being polled after the player has left.
                await Task.WhenAny(closed, Wait.Until(() => shown.ViewData.IsEndRound || _isDisposed || closed.IsCompleted));
                break;
            case TournamentLiveOpConst.StreakQuest:
                await Task.WhenAny(closed, finished.Task);
                // The prize follows only if the board is still open and the player stands on the
                // last step, for example 7 points with a target of 7.
                if (!closed.IsCompleted && shown.TargetPoint == shown.PlayerScore)
                    await ShowEndRoundAsync();
                break;
            default:
                await closed;
                break;
        }
        // After a prize the board is still open behind it, and is closed only now.
        if (!view.IsClosed)
            await view.CloseAsync();
    }

    /// <summary>
    /// Lies over the board and returns when it has closed. If it can't open, for instance without
    /// an asset, Open raises the claim for the prize instead.
    /// </summary>
    private async Task ShowEndRoundAsync()
    {
        var shown = tournamentViewDataController.CreateEndPopupViewData(source, shouldShowXButton: true);
        _endRoundPopupView = await Open<TournamentEndRoundPopup, TournamentEndRoundPopupViewData>(endRoundPopupAsset, shown, leadsToPrize: true);
        // The pattern fails both for a popup that didn't open and for one that has already closed.
        if (_endRoundPopupView is not { IsClosed: false })
            return;
        _endRoundPopupView.Display(shown.Source);
        await _endRoundPopupView.UntilClosed();
    }
}

/// <summary>The same, only on chosen occasions.</summary>
public sealed class ShowLeaderboardPopupFrequencyAction(
    string id, ShowLeaderboardPopupAction action, int frequency, int firstRun, int capping, int priority)
    : FrequencyGameAction(id, action, frequency, firstRun, capping, priority), IBadgeAndPopupActionHandler
{
    public override bool RequiresOnlineConnection => true;
    public HandlerKind HandlerKind => action.HandlerKind;
    public string EventName => action.EventName;

    /// <summary>
    /// The inner action always answers true, so the result depends on ShouldBlockFlow.
    /// </summary>
    public bool HasNewVisualUpdate() => ShouldBlockFlow && action.HasNewVisualUpdate();
}

/// <summary>Invites the player.</summary>
public sealed class TournamentShowJoinPopupAction(
    int priority, string eventId, string source, IAsset joinPopupAsset,
    ITournamentViewDataController tournamentViewDataController, List<LeaderboardUserStatus> allowedStatusToShow)
    : TournamentPopupAction(eventId, priority)
{
    private TournamentJoinComponent? _joinPopUp;

    protected override void ClosePopups() => _joinPopUp?.Close();

    protected override async Task Show()
    {
        var shown = tournamentViewDataController.CreateTournamentJoinPopupViewData(source);
        _joinPopUp = await Open<TournamentJoinComponent, TournamentJoinPopupViewData>(
            joinPopupAsset, shown, $"Can't open join popup, {joinPopupAsset}, {EventId}");
        if (_joinPopUp == null)
            return;
        // With a status that isn't in the list the popup is closed again, and is neither marked as
        // seen nor reported.
        if (!allowedStatusToShow.Contains(shown.UserCurrentStatus))
        {
            _joinPopUp.Close();
            return;
        }
        // A player who has already agreed or closed the popup needs no lesson. For a status other
        // than PreEnroll the asset is null, which makes ShowLesson do nothing.
        if (_joinPopUp is { HasAgreed: false, IsClosed: false })
            ShowLesson(
                shown,
                TournamentLiveOpConst.StreakQuestFtueFirstPart,
                shown.UserCurrentStatus == LeaderboardUserStatus.PreEnroll ? shown.PreLeaderboardFtueAsset : null);
        shown.TournamentLiveOpModel?.MarkFirstAppearance();
        SignalBus.Get<TournamentAnalyticTriggerSignal>().Invoke(new(EventId, TournamentAnalyticTriggerType.JoinPopupAppeared, shown.Source));
        // Stops the check for the round's end once the popup has closed; otherwise it would go on
        // until the round is over.
        using var enough = new CancellationTokenSource();
        await Task.WhenAny(_joinPopUp.UntilClosed(), Wait.Until(() => shown.ViewData.IsEndRound, enough.Token));
        await enough.CancelAsync();
        // Still open here means that the round has ended first, so the invitation is withdrawn.
        if (!_joinPopUp.IsClosed)
            await _joinPopUp.CloseAsync();
    }
}

/// <summary>How a round has ended, and what it brings.</summary>
public sealed class ShowEndRoundPopupAction(
    int priority, string eventId, IAsset endRoundPopupAsset, TournamentEndRoundPopupViewData tournamentEndRoundPopupViewData)
    : TournamentPopupAction(eventId, priority)
{
    private TournamentEndRoundPopup? _endRoundPopupView;

    protected override void ClosePopups() => _endRoundPopupView?.Close();

    /// <summary>
    /// The data was made before this action and isn't built again here. If the popup can't open,
    /// Open raises the claim for the prize. One that is already closed is neither marked as seen
    /// nor displayed.
    /// </summary>
    protected override async Task Show()
    {
        _endRoundPopupView = await Open<TournamentEndRoundPopup, TournamentEndRoundPopupViewData>(
            endRoundPopupAsset, tournamentEndRoundPopupViewData, leadsToPrize: true);
        if (_endRoundPopupView is not { IsClosed: false })
            return;
        tournamentEndRoundPopupViewData.TournamentLiveOpModel?.MarkFirstAppearance();
        _endRoundPopupView.Display(tournamentEndRoundPopupViewData.Source);
        await _endRoundPopupView.UntilClosed();
    }
}

/// <summary>Points come together on the icon.</summary>
public sealed class TournamentBadgeAccumulationPointsViewAction(
    TournamentIconView tournamentBadge, string eventId, int priority, ITournamentViewDataController tournamentViewDataController)
    : LiveOpGameAction(eventId, priority), IBadgeAndPopupActionHandler
{
    public Action? OnAccumulationFinishedCallback { get; set; }
    public HandlerKind HandlerKind => HandlerKind.Badge;
    public string EventName => EventId;

    /// <summary>
    /// Builds fresh data for the question. Show builds it again when its turn comes, so the answer
    /// may have changed by then.
    /// </summary>
    public bool HasNewVisualUpdate() => HasNews(tournamentViewDataController.CreateTournamentBadgeAccumulationViewData());

    public override void Run() => RunToTheEnd(Show);

    /// <summary>
    /// Streak quests and the EGT subtype count as news even with 0 points. Others need points, a
    /// round that is still running and an icon that can show the progress.
    /// </summary>
    private bool HasNews(TournamentBadgeAccumulationViewData shown) =>
        shown.EventType == TournamentLiveOpConst.StreakQuest
        || shown.EventSubType == TournamentLiveOpConst.EGT
        || (shown.totalAccumulatedPoints != 0
            && !shown.TournamentLiveOpViewData.IsEndRound
            && tournamentBadge.CanShowProgress(shown.genericProgressViewData, shown));

    private async Task Show()
    {
        try
        {
            var shown = tournamentViewDataController.CreateTournamentBadgeAccumulationViewData();
            // The icon may have disappeared while the action waited for its turn.
            if (HasNews(shown) && !tournamentBadge.IsDestroyed)
            {
                // The points arrive first, and the progress bar moves only when they have.
                await tournamentBadge.HandlePointsAccumulation(shown.totalAccumulatedPoints);
                if (shown.genericProgressViewData != null)
                    await tournamentBadge.ShowProgress(shown.genericProgressViewData, shown);
            }
            // Both steps below are also taken when nothing was animated, so the progress counts as
            // shown and the streak state as seen. An exception above skips them, but not the
            // callback.
            SignalBus.Get<GenericProgressShownSignal>().Invoke(EventId, TournamentLiveOp.Multiplier);
            shown.tournamentLiveOpModel.UpdateLastSeenStreakState(shown.currentStreakState);
        }
        finally
        {
            OnAccumulationFinishedCallback?.Invoke();
        }
    }
}

/// <summary>Points to the icon of a new streak quest. Meanwhile the lobby's pages stand still.</summary>
public sealed class StreakQuestLobbyTutorialStepAction : LiveOpGameAction
{
    private readonly Listeners _signals = new();
    private readonly IAsset? _ftueStepAsset;

    /// <summary>
    /// Listens from its creation on, not only from Run. The completed step goes straight to
    /// OnStepCompleted, while the other two signals pass through OnTutorialClosed, which checks the
    /// event and whether the action is running.
    /// </summary>
    public StreakQuestLobbyTutorialStepAction(IAsset? ftueAsset, int priority, string eventId) : base(eventId, priority)
    {
        _ftueStepAsset = ftueAsset;
        _signals.Listen<CrocFirstStepTutorialCompletedSignal>(OnStepCompleted);
        // The popup may close without a tap, as when its icon disappears. The lobby must not wait forever.
        _signals.Listen<LobbyTutorialCompletedSignal>(OnTutorialClosed);
        // This handler takes no argument, so the event's id is supplied here.
        _signals.Listen<AbortTutorialSignal>(() => OnTutorialClosed(eventId), eventId);
    }

    public override void Run()
    {
        // Without an asset no signal would ever complete the step, so it is cancelled before the
        // lobby is locked.
        if (_ftueStepAsset == null)
        {
            Cancel();
            return;
        }
        base.Run();
        SignalBus.Get<TriggerStreakQuestTutorialCanvasSignal>().Invoke(_ftueStepAsset);
        // Locks the swiping between pages. OnStepCompleted is what unlocks it, so each way out of
        // a running step has to lead there.
        SignalBus.Get<UpdateSwipeMenuEnableStatusSignal>().Invoke(false);
    }

    private void OnTutorialClosed(string id)
    {
        // The signal may concern the tutorial of another event, or arrive before this step has
        // begun.
        if (id == EventId && IsRunning)
            OnStepCompleted();
    }

    /// <summary>The event is over, so the step can't be completed any more.</summary>
    public override void OnInterrupted() => OnStepCompleted();

    /// <summary>
    /// The common end for a tap, a closed or aborted tutorial and an interruption. Listening stops
    /// first, so that a further signal can't complete the step twice; then the lobby is unlocked
    /// and the action ends.
    /// </summary>
    public void OnStepCompleted()
    {
        _signals.End();
        SignalBus.Get<UpdateSwipeMenuEnableStatusSignal>().Invoke(true);
        Complete();
    }
}
