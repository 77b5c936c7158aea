using Nelvora.Core.Signals;
using Nelvora.Game.Replication;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.TriggerResolver.Signals;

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

    private TournamentLiveOpData Data => tournament.Data;
    private bool RepeatsLastRound => Data.Settings?.RepeatsLastRound == true;

    private bool IsResultOpen => tournament.GetUserStatus() == LeaderboardUserStatus.Completed && !payer.HasPaidRound(Data);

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
        _signals.Listen<TournamentLeaderboardUpdatedSignal>(OnBoardUpdated, tournament.Id);
        _signals.Listen<TournamentPendingRewardsPeriodSignal>(OnPendingRewardsPeriod, tournament.Id);
        _signals.Listen<TournamentLeaderboardClaimReward>(OnTournamentLeaderboardClaimReward, tournament.Id);
        _signals.Listen<TournamentRoundRewardsClaimedSignal>(OnRoundRewardsClaimed, tournament.Id);
        _signals.Listen<TournamentUserEndRound>(OnRoundRewardsClaimed, tournament.Id);
        _signals.Listen<TournamentUserLostRound>(OnRoundLost, tournament.Id);
        _signals.Listen<TournamentCooldownStartedSignal>(OnCooldownStarted, tournament.Id);
        _signals.Listen<TournamentIconFinishedStatusDisplayedSignal>(OnFinishedStatusDisplayed, tournament.Id);
        // The player may have left the lobby before the prize was shown.
        _signals.Listen<ReturnToLobbySignal>(ShowIfOver);
    }

    public void End()
    {
        _signals.End();
        states.OnRoundRewardsUpdated -= rounds.OnRoundRewardsUpdated;
    }

    /// <summary>
    /// Checks whether the round has ended while the game wasn't running. The backend may have said so before the event could listen, and doesn't
    /// repeat it. Or the game ended after paying the prize, but before the backend heard of that.
    /// </summary>
    /// <param name="isKept">Without a connection, nothing is shown yet: the board is sent again once there is one.</param>
    public void CatchUp(bool isKept)
    {
        if (tournament.GetUserStatus() == LeaderboardUserStatus.Completed && payer.HasPaidRound(Data))
            AskForNextRound();
        else if (!isKept)
            ShowIfOver();
    }

    /// <returns>Returns true if the round is over, and nothing else should be shown.</returns>
    public bool TryShowResult(string source)
    {
        if (!HasRoundEnded)
            return false;
        ShowEndRoundResult(source);
        return true;
    }

    private void ShowEndRoundResult(string source)
    {
        if (source is not (LiveOpConst.BadgeClicked or TournamentLiveOpConst.Pending) && !Data.IsStreakQuest)
            return;
        if (payer.HasPaidRound(Data))
        {
            if (!states.IsLastRound || RepeatsLastRound)
                AskForNextRound();
            if (Data.IsStreakQuest)
                tournament.End();
        }
        else if (!Data.IsRace || Data.IsRushRace)
            // A player with a prize gets the popup for claiming it.
            views.ShowTournamentEndRoundPopup(
                viewDataController.CreateEndPopupViewData(source, source != TournamentLiveOpConst.Pending && payer.PrizeOf(Data) == null));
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
        if (!payer.PayRound(Data))
            return;
        model.MarkWonRound(states.CurrentRoundIndex);
        SignalBus.Get<TournamentAnalyticTriggerSignal>().Invoke(new(tournament.Id, TournamentAnalyticTriggerType.EndPopupClaimButtonClicked, source));
    }

    private void OnBoardUpdated()
    {
        IsWaitAfterClaim = false;
        ShowIfOver();
    }

    /// <summary>
    /// Shows the prize as soon as the player is in the lobby, and again until it is claimed: the next round waits for that. A round without a
    /// prize ends by itself, so that wins count again.
    /// </summary>
    private void ShowIfOver()
    {
        if (Data.IsStreakQuest || Data.IsRushRace || !IsResultOpen)
            return;
        if (payer.PrizeOf(Data) == null)
            OnRoundRewardsClaimed();
        else if (Data.IsRace)
            views.ShowTournamentPopup(TournamentLiveOpConst.Pending);
        else
            ShowEndRoundResult(TournamentLiveOpConst.Pending);
    }

    private void OnRoundRewardsClaimed()
    {
        payer.RememberRound(Data);
        SignalBus.Get<ReplicateStateToBackendSignal>().Invoke();
        var isLast = states.IsLastRound && !RepeatsLastRound;
        AskForNextRound();
        if (isLast)
            tournament.End();
    }

    private void OnPendingRewardsPeriod()
    {
        if (payer.PrizeOf(Data) != null)
            ShowEndRoundResult(TournamentLiveOpConst.Pending);
        else
            tournament.End();
    }

    private void OnRoundLost()
    {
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
        if (model.UserLevelProgressAtEndEvent > 0
            && Data.Leaderboard?.Settings?.levelsToShowBadge is { } levels
            && player.Progress >= model.UserLevelProgressAtEndEvent + levels)
            tournament.End();
    }
}
