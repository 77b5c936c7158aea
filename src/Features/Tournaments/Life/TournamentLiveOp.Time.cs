using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.Liveops.RunTime;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>3. Its time passes.</summary>
public sealed partial class TournamentLiveOp
{
    private const int MillisecondsBetweenRequests = 10_000;

    private bool HasRewardsTtlTimeOver => time.ServerTimeInMilliseconds >= Data.RewardsTtl;
    private bool IsEventEnded => time.ServerTimeInMilliseconds >= Data.EndDate;
    private bool InBlockLastMinutesPeriod =>
        !IsEventEnded && time.ServerTimeInMilliseconds >= Data.EndDate - (long)TimeSpan.FromMinutes(Settings.BlockLastMinutes).TotalMilliseconds;
    private bool ExpirationHoursIsPassed => Data.EndOfShow < time.ServerTimeInMilliseconds;

    private bool IsBadgeShouldBeActive => !ExpirationHoursIsPassed && (MayHaveResult || !(IsEventEnded || InBlockLastMinutesPeriod));

    /// <summary>False for a player who hasn't joined, and for one who hasn't reached the top of a streak quest.</summary>
    private bool MayHaveResult =>
        _states.CurrentUserLeaderboardStateData?.Status != LeaderboardUserStatus.PreEnroll
        && (!Data.IsStreakQuest || _states.CurrentUserLeaderboardStateData?.IsWinner == true);

    /// <summary>The time at which the visible clock ends: that of a cup's round, if it ends before the event.</summary>
    private long EndOfCount => _states.CurrentUserLeaderboardStateData?.Status switch
    {
        LeaderboardUserStatus.PreEnroll when Data.IsStreakQuest => Settings.SchedulerEndDate,
        LeaderboardUserStatus.Started
            when Data.EventType == TournamentLiveOpConst.Tournament
                && _states.GetLeaderboardStateData()?.StartTime is { } start
                && _rounds.GetRoundConfig(_states.CurrentRoundIndex) is { FixedDurationMinutes: > 0 and var minutes } =>
            Math.Min(Data.EndDate, start + (long)TimeSpan.FromMinutes(minutes).TotalMilliseconds),
        _ => Data.EndDate,
    };

    /// <summary>Updates everything once a second, since no value here changes more often than the clock that shows it.</summary>
    public override void Tick()
    {
        var second = time.ServerTimeInMilliseconds / 1000;
        if (second == _secondShown)
            return;
        _secondShown = second;
        UpdateTimeLeft();
    }

    /// <returns>Whether it goes on.</returns>
    private bool UpdateTimeLeft()
    {
        if (Data.Settings is not { } settings)
            return false;
        // Only the backend knows the result.
        if (IsKept && IsEventEnded)
            return true;
        var (now, own, isStreak) = (time.ServerTimeInMilliseconds, _states.CurrentUserLeaderboardStateData, Data.IsStreakQuest);
        var mayJoin = own?.Status == LeaderboardUserStatus.PreEnroll;
        var hasLost = isStreak && own?.IsLoser == true;
        if (isStreak && (hasLost || mayJoin) && now >= settings.SchedulerEndDate)
            return Finish();
        if (hasLost && now >= own!.CooldownExpireTime)
            SignalBus.Get<TournamentUserLostRound>().Invoke(Id);
        if (HasRewardsTtlTimeOver || HasNothingToWaitFor(own))
            return Finish();
        if (IsEventEnded && !isStreak && now >= _nextRequest && (_nextRequest == 0 || !Data.IsEventInCompensationPeriod))
            AskForLastState(now);
        if (HasResult || (isStreak && own is { IsWinner: true, IsFinal: true, Status: LeaderboardUserStatus.Completed }))
        {
            SignalBus.Get<TournamentPendingRewardsPeriodSignal>().Invoke(Id);
            return !_isEventFinished;
        }
        if (_viewData == null)
            return true;
        _viewData.TimeLeft.Value = TimeSpan.FromMilliseconds(EndOfCount - now);
        _viewData.CooldownTimeLeft.Value = TimeSpan.FromMilliseconds(Math.Max(0, (own?.CooldownExpireTime ?? 0) - now));
        return true;
    }

    /// <summary>True for a player who can't join any more, who hasn't reached the top in time, or whose last race wasn't won.</summary>
    private bool HasNothingToWaitFor(LeaderboardUserStateData? own) =>
        (own?.Status == LeaderboardUserStatus.PreEnroll && (IsEventEnded || (InBlockLastMinutesPeriod && own.Round == 0)))
        || (IsEventEnded && Data.IsStreakQuest && own is { Status: LeaderboardUserStatus.Completed, IsWinner: false })
        || (IsEventEnded && Data is { IsEventInCompensationPeriod: true, IsRace: true, IsRushRace: false } && own is { IsWinner: false });

    /// <summary>
    /// Whether the time to look at the result is over, so that a prize that is left opens by itself. The others may have played on while the game
    /// slept, so the backend must confirm the result first.
    /// </summary>
    private bool HasResult => ExpirationHoursIsPassed && (Data.IsStreakQuest || Data.Status != LiveOpConst.Active);

    private bool Finish()
    {
        EndTournament();
        return false;
    }

    /// <summary>
    /// Asks again and again until the result is known, since question or answer may get lost with the
    /// connection. Until then, no tap leads to the prize.
    /// </summary>
    private void AskForLastState(long now)
    {
        if (_model is not { } model)
            return;
        if (model.UserLevelProgressAtEndEvent == 0)
            model.UpdateLevelAtEndEvent(player.Progress);
        if (_nextRequest == 0)
            _views.CloseInfoPopUp();
        _nextRequest = now + MillisecondsBetweenRequests;
        _requests.SendGetLastEventState();
    }

    protected override void OnDataUpdated(TournamentLiveOpData liveOpData)
    {
        TakeLooks();
        if (State != LiveOpEventState.Started || _viewData == null)
            return;
        _viewDataController!.Initialize(liveOpData, _viewData);
        _tournament!.Data = liveOpData;
        _reports!.UpdateData(liveOpData);
        _multipliers.Update(liveOpData);
        if (liveOpData.Leaderboard is { } board)
            _states.UpdateData(board.LeaderboardState);
        SignalBus.Get<TournamentLiveOpDataChangedSignal>().Invoke(Id, liveOpData);
        UpdateTimeLeft();
    }

    private void OnGetStateDataFromLiveOp(LiveOpsResponse? response)
    {
        try
        {
            if (response == null || TournamentsLiveOpRegistry.Parse(response, json).Find(one => one.EventId == Id) is not { } told)
                return;
            told.Data.Priority ??= Data.Priority;
            UpdateData(told.Data);
            if (_viewData != null && (Data.IsEventInCompensationPeriod || _states.IsEndRound))
                _viewData.IsEndRound = true;
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            Complain($"Can't take the state of event {Id}: {error}");
        }
    }
}
