/*
 * Carries a player from a finished round to the next one, or out of the event. TryShowResult or
 * the pending-rewards signal opens the result, the claim signal makes the payer pay, and the
 * claimed signal stores the paid round, replicates the state and asks the backend for the next
 * round. IsWaitAfterClaim holds back further requests until a leaderboard update arrives. Start
 * attaches the handlers and End detaches them; CatchUp comes after Start, for a prize that was
 * paid in an earlier session.
 */
using Nelvora.Game.Replication;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.LiveOps.Runtime;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>
/// Ends a round for the player: shows the result, pays the prize, and asks for the next round. After the last
/// round, the event is over for the player.
/// </summary>
public sealed class TournamentRoundEnd(
    RunningTournament tournament, TournamentBadge badge, TournamentPayer payer, TournamentLiveOpViewController views,
    ITournamentViewDataController viewDataController, ITournamentRoundRequestsController requests, ITournamentStatesProvider states,
    ITournamentRoundConfigController rounds, TournamentLiveOpModel model, ITimeProvider time, IPlayerState player)
{
    private readonly Listeners _signals = new();

    /// <summary>The backend was asked for the next round, and hasn't answered yet.</summary>
    public bool IsWaitAfterClaim { get; private set; }

    /// <summary>
    /// Read anew on each use, because TournamentLiveOp replaces tournament.Data when an update
    /// comes in.
    /// </summary>
    private TournamentLiveOpData Data => tournament.Data;
    private bool RepeatsLastRound => Data.Settings?.RepeatsLastRound == true;

    /// <summary>
    /// A cup also ends by its standings, a race only with the compensation period, and a streak
    /// quest when a completed user's score equals the target. A target of 0 doesn't count, or a
    /// score of 0 would win.
    /// </summary>
    private bool HasRoundEnded => Data.EventType switch
    {
        TournamentLiveOpConst.Tournament => Data.IsEventInCompensationPeriod || states.IsEndRound,
        TournamentLiveOpConst.Race => Data.IsEventInCompensationPeriod,
        TournamentLiveOpConst.StreakQuest => tournament.CurrentUserState is { Status: LeaderboardUserStatus.Completed } user
            && states.TargetPoint > 0
            && user.Score == states.TargetPoint,
        _ => false,
    };

    public void Start()
    {
        states.OnRoundRewardsUpdated += rounds.OnRoundRewardsUpdated;
        _signals.Listen<TournamentLeaderboardUpdatedSignal>(() => { IsWaitAfterClaim = false; }, tournament.Id);
        _signals.Listen<TournamentPendingRewardsPeriodSignal>(OnPendingRewardsPeriod, tournament.Id);
        _signals.Listen<TournamentLeaderboardClaimReward>(OnTournamentLeaderboardClaimReward, tournament.Id);
        _signals.Listen<TournamentRoundRewardsClaimedSignal>(OnRoundRewardsClaimed, tournament.Id);
        _signals.Listen<TournamentUserEndRound>(OnRoundRewardsClaimed, tournament.Id);
        _signals.Listen<TournamentUserLostRound>(OnRoundLost, tournament.Id);
        _signals.Listen<TournamentCooldownStartedSignal>(OnCooldownStarted, tournament.Id);
        _signals.Listen<TournamentIconFinishedStatusDisplayedSignal>(OnFinishedStatusDisplayed, tournament.Id);
    }

    public void End()
    {
        _signals.End();
        states.OnRoundRewardsUpdated -= rounds.OnRoundRewardsUpdated;
    }

    /// <summary>The game may have ended after paying the prize, but before the backend heard of that.</summary>
    public void CatchUp()
    {
        if (tournament.GetUserStatus() == LeaderboardUserStatus.Completed && payer.HasPaidRound(Data))
            AskForNextRound();
    }

    /// <returns>Returns true if the round is over, and nothing else should be shown.</returns>
    public bool TryShowResult(string source)
    {
        if (!HasRoundEnded)
            return false;
        ShowEndRoundResult(source);
        // True even if ShowEndRoundResult opened nothing for this source, so the caller still
        // holds back other popups.
        return true;
    }

    private void ShowEndRoundResult(string source)
    {
        // Cups and races show their result only after a tap on the badge or for a pending prize; a
        // streak quest shows it from any source.
        if (source is not (LiveOpConst.BadgeClicked or TournamentLiveOpConst.Pending) && !Data.IsStreakQuest)
            return;
        // Paid rounds move on without a popup. Unpaid ones get the end popup, except an ordinary
        // race, which opens the tournament popup and only in the pending or compensation status.
        if (payer.HasPaidRound(Data))
        {
            if (!states.IsLastRound || RepeatsLastRound)
                AskForNextRound();
            if (Data.IsStreakQuest)
                tournament.End();
        }
        else if (!Data.IsRace || Data.IsRushRace)
            views.ShowTournamentEndRoundPopup(
                viewDataController.CreateEndPopupViewData(source, shouldShowXButton: !tournament.ExpirationHoursIsPassed));
        else if (Data.Status is LiveOpConst.PendingRewards or LiveOpConst.CompensationPeriod)
            views.ShowTournamentPopup(source);
    }

    private void AskForNextRound()
    {
        if (IsWaitAfterClaim)
            return;
        requests.SendEndRoundRequest();
        IsWaitAfterClaim = true;
    }

    private void OnTournamentLeaderboardClaimReward(string source)
    {
        if (payer.HasPaidRound(Data))
            return;
        views.BadgeResetStatus();
        if (!payer.PayRound(Data, tournament.View.Priority))
            return;
        model.MarkWonRound(states.CurrentRoundIndex);
        SignalBus.Get<TournamentAnalyticTriggerSignal>().Invoke(new(tournament.Id, TournamentAnalyticTriggerType.EndPopupClaimButtonClicked, source));
    }

    private void OnRoundRewardsClaimed()
    {
        payer.RememberRound(Data);
        SignalBus.Get<ReplicateStateToBackendSignal>().Invoke();
        // Read before the request goes out, so the decision rests on the round just paid. A last
        // round that repeats counts as not last.
        var isLast = states.IsLastRound && !RepeatsLastRound;
        AskForNextRound();
        if (isLast)
            tournament.End();
    }

    /// <summary>Is repeated every second, so a prize that the player has left behind in the lobby waits there again.</summary>
    private void OnPendingRewardsPeriod()
    {
        if (payer.PrizeOf(Data) != null)
            ShowEndRoundResult(TournamentLiveOpConst.Pending);
        else
            tournament.End();
    }

    private void OnRoundLost()
    {
        // UpdateTimeLeft raises the lost signal every second once the cooldown is over, so this
        // flag keeps it to one request.
        if (states.EndRoundInProgress)
            return;
        states.EndRoundInProgress = true;
        requests.SendEndRoundRequest();
    }

    private void OnCooldownStarted()
    {
        var end = states.CurrentUserLeaderboardStateData?.CooldownExpireTime ?? 0;
        var (now, settings) = (time.ServerTimeInMilliseconds, Data.Settings ?? new());
        tournament.View.CooldownTimeLeft.Value = TimeSpan.FromMilliseconds(end - now);
        // Ends the event if the cooldown leaves no time to play: with the scheduler's end at 10:00
        // and 30 blocked minutes, a cooldown until 9:30 ends it, one until 9:29 doesn't.
        if (settings.SchedulerEndDate < now
            || end >= settings.SchedulerEndDate - (long)TimeSpan.FromMinutes(settings.BlockLastMinutes).TotalMilliseconds)
        {
            tournament.End();
            return;
        }
        badge.ShowRedDot(false);
        badge.Refresh();
    }

    /// <summary>A lost round doesn't end the event: levels only count again after this.</summary>
    private void OnFinishedStatusDisplayed()
    {
        // With 120 stored and 5 levels to wait, the event ends once progress reaches 125. A stored
        // 0 means that no level was recorded, so nothing ends.
        if (model.UserLevelProgressAtEndEvent > 0
            && Data.Leaderboard?.Settings?.levelsToShowBadge is { } levels
            && player.Progress >= model.UserLevelProgressAtEndEvent + levels)
            tournament.End();
    }
}
