/*
 * Chooses what an event shows to the player. Taps and triggers arrive as signals and lead to
 * ShowTournamentPopupByPlayerState. It shows the loader while the backend owes an answer, then
 * lets roundEnd show a finished round, and otherwise leaves the choice to ShowByStatus, which goes
 * by event type and player status. Joining, the end of a round and the badge have their own
 * objects, whose waiting flags are read here. Start subscribes, and End removes the subscriptions
 * and a streak quest's registrations.
 */
using FeatureToggles.Runtime;
using Quillfen.Nelvora.Common.Common.Signal;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime.Modules.LiveOps.Runtime.Signals;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>Decides which popup of an event answers a tap, a trigger or a turn of the round.</summary>
public sealed class TournamentFlowController(
    RunningTournament tournament, TournamentBadge badge, TournamentJoining joining, TournamentRoundEnd roundEnd,
    TournamentLiveOpViewController views, ITournamentViewDataController viewDataController,
    ITournamentRoundRequestsController requests, ITournamentStatesProvider states, TournamentLiveOpModel model,
    TournamentCommonDataModel common, QuestAmongLevels amongLevels, IConfigDefaultsService configDefaults)
{
    private const string BackendTriggersToggle = "client_tournament_backend_triggers";

    private readonly Listeners _signals = new();
    private bool _isPreLevelActive;

    private TournamentLiveOpData Data => tournament.Data;
    /// <summary>
    /// While this is true the player's status may be out of date, so no popup is chosen by it.
    /// </summary>
    private bool IsWaitForStateUpdate => joining.IsWaitForEnroll || roundEnd.IsWaitAfterClaim;

    public void Start()
    {
        Subscribe();
        if (model.HasFirstAppearance && tournament.GetUserStatus() != LeaderboardUserStatus.PreEnroll && !Data.IsStreakQuest)
            ShowTournamentPopupByPlayerState(TournamentLiveOpConst.FirstAppearance);
        // Runs after HasFirstAppearance was read, and also when the popup above was held back.
        model.MarkFirstAppearance();
        if (!Data.IsStreakQuest)
            return;
        // Sets the background from the present status, without waiting for a signal about it.
        OnLevelBackground(tournament.GetUserStatus() == LeaderboardUserStatus.Started);
        // Passes a function instead of the data, so that each later check reads what Data holds at
        // that time. Only the priority is read at once.
        amongLevels.Begin(() => Data, ShowLeaderboard);
        badge.Refresh();
    }

    public void End()
    {
        _signals.End();
        if (Data.IsStreakQuest)
            amongLevels.End();
    }

    public void InvokeTrigger(string triggerName)
    {
        // While the pre-level popup is visible, triggers are dropped and not kept for later.
        // ContinueWinScreen is the exception.
        if (!_isPreLevelActive || triggerName == LiveOpConst.ContinueWinScreen)
            ShowTournamentPopupByPlayerState(triggerName);
    }

    private void ShowTournamentPopupByPlayerState(string source)
    {
        // A clock that has run out isn't enough to show a result, since the backend must first
        // move the event on. With 0.4 seconds left, an Active event gets the loader, while one
        // with PendingRewards goes on to roundEnd.
        if (IsWaitForStateUpdate
            || (tournament.IsEventTimerDisplayFinished && Data.Status is not (LiveOpConst.CompensationPeriod or LiveOpConst.PendingRewards)))
        {
            views.ShowLoader();
            // Only a tap repeats the request. Automatic triggers would otherwise send one each
            // time they fire.
            if (source == LiveOpConst.BadgeClicked)
                AskAgain();
        }
        else if (!roundEnd.TryShowResult(source))
            ShowByStatus(tournament.CurrentUserState?.Status ?? LeaderboardUserStatus.None, source);
    }

    /// <summary>Sends the request again, since the answer may have been lost with the connection.</summary>
    private void AskAgain()
    {
        // If neither answer is awaited, only the finished clock can have led here, so the event's
        // state is fetched instead.
        if (joining.IsWaitForEnroll)
            requests.QueueEnrollRequest();
        else if (roundEnd.IsWaitAfterClaim)
            requests.SendEndRoundRequest();
        else
            requests.SendGetLastEventState();
    }

    private void ShowByStatus(LeaderboardUserStatus status, string source)
    {
        // Pairs without a case show nothing, such as a completed tournament or a race in BeforeLb.
        switch (Data.EventType, status)
        {
            case (TournamentLiveOpConst.Tournament, LeaderboardUserStatus.PreEnroll): joining.OpenPublicUIInfo(source); break;
            case (TournamentLiveOpConst.Tournament, LeaderboardUserStatus.BeforeLb): views.ShowJoin(source); break;
            case (TournamentLiveOpConst.Race or TournamentLiveOpConst.StreakQuest, LeaderboardUserStatus.PreEnroll):
                // OpenPublicUIInfo reacts only to a tap, so an automatic source opens no popup for
                // a player who may not join yet.
                if (joining.MayJoin)
                    views.ShowJoin(source);
                else
                    joining.OpenPublicUIInfo(source);
                break;
            case (TournamentLiveOpConst.Race, LeaderboardUserStatus.Completed):
            case (TournamentLiveOpConst.Tournament or TournamentLiveOpConst.Race or TournamentLiveOpConst.StreakQuest, LeaderboardUserStatus.Started):
                views.ShowTournamentPopup(source);
                break;
            case (TournamentLiveOpConst.StreakQuest, LeaderboardUserStatus.Completed): ShowCompletedQuest(source); break;
        }
    }

    private void ShowCompletedQuest(string source)
    {
        // The end popup waits until the full score has been seen on the leaderboard. With a target
        // of 15 and a last seen score of 14, a winner gets the tournament popup first, and the end
        // popup once 15 was seen. Anyone else is offered to join.
        if (model.LastLeaderboardSeenScore == states.TargetPoint)
            views.ShowTournamentEndRoundPopup(viewDataController.CreateEndPopupViewData(source, shouldShowXButton: false));
        else if (tournament.CurrentUserState?.IsWinner == true)
            views.ShowTournamentPopup(source);
        else
            views.ShowJoin(source);
    }

    private void ShowLeaderboard(string source)
    {
        if (tournament.HasBoard)
            views.ShowTournamentPopup(source);
    }

    private void OnBadgeClicked()
    {
        SignalBus.Get<TournamentAnalyticTriggerSignal>().Invoke(new(tournament.Id, TournamentAnalyticTriggerType.BadgeClicked, ""));
        ShowTournamentPopupByPlayerState(LiveOpConst.BadgeClicked);
    }

    private void OnPushedShow(PushedLiveOpShowPayload show)
    {
        // With the toggle on, a pushed show obeys the same pre-level rule as other triggers.
        if (configDefaults.GetToggle(BackendTriggersToggle))
            InvokeTrigger(show.Reason ?? "");
    }

    private void OnUserEnrolled()
    {
        views.HideLoader();
        badge.Refresh();
        // Goes straight to ShowByStatus, so neither a waiting flag nor the clock can bring back
        // the loader that was just hidden.
        ShowByStatus(tournament.GetUserStatus(), TournamentLiveOpConst.Enroll);
        joining.ResetRound();
    }

    private void OnFtue(TournamentFtueTriggerPayload trigger)
    {
        // Marked before the view opens, which isn't awaited, so the mark doesn't depend on how the
        // view ends.
        common.MarkFtue(Data.EventType, Data.EventSubType);
        views.ShowFtue(trigger.Source).Forget();
    }

    private void OnLevelBackground(bool isClimbing) => amongLevels.Dress(Data, isClimbing);

    private void Subscribe()
    {
        _signals.Listen<TournamentBadgeClickedSignal>(OnBadgeClicked, tournament.Id);
        _signals.Listen<TournamentInfoButtonClickedSignal>(() => views.ShowInfo(LiveOpConst.InfoClicked).Forget(), tournament.Id);
        _signals.Listen<TournamentShowLeaderboardSignal>(
            (TournamentShowLeaderboardSignalPayload asked) => ShowLeaderboard(asked.Source), tournament.Id);
        _signals.Listen<TournamentInvokePopupSignal>(InvokeTrigger, tournament.Id);
        _signals.Listen<TournamentFtueTriggerSignal>(OnFtue, tournament.Id);
        _signals.Listen<PushedLiveOpShowDataFetchedSignal>(OnPushedShow, tournament.Id);
        _signals.Listen<UserEnrolledToTournamentRoundSignal>(OnUserEnrolled, tournament.Id);
        _signals.Listen<CrocBoardBackgroundStatusSignal>(OnLevelBackground, tournament.Id);
        // Listens without an event id. The value only holds back InvokeTrigger, so a tap on the
        // badge still works.
        _signals.Listen<PreLevelVisibilityStatusChangedSignal>((bool isActive) => { _isPreLevelActive = isActive; });
    }
}
