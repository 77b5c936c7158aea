namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>A running event: the latest data from the backend, and the player's position in it.</summary>
public sealed class RunningTournament(
    string id, TournamentLiveOpData data, TournamentLiveOpViewData view, ITournamentStatesProvider states, ITimeProvider time)
{
    public string Id => id;
    public TournamentLiveOpData Data { get; set; } = data;
    public TournamentLiveOpViewData View => view;

    public LeaderboardUserStateData? CurrentUserState => states.GetUserLeaderboardUserStateData(Data.Leaderboard?.LeaderboardUserId);

    /// <summary>Also works before the first board has arrived.</summary>
    public LeaderboardUserStatus GetUserStatus() =>
        (states.CurrentUserLeaderboardStateData
            ?? Data.Leaderboard?.LeaderboardState?.UsersStates?.Find(user => user.LeaderboardUserId == Data.Leaderboard.LeaderboardUserId))?.Status
        ?? LeaderboardUserStatus.None;

    public bool HasBoard => GetUserStatus() is LeaderboardUserStatus.Started or LeaderboardUserStatus.Completed;

    /// <summary>True if the visible clock shows zero.</summary>
    public bool IsEventTimerDisplayFinished => View.TimeLeft.Value.TotalSeconds < 1;

    /// <summary>True if its result isn't shown any more, either.</summary>
    public bool ExpirationHoursIsPassed => Data.EndOfShow < time.ServerTimeInMilliseconds;

    public void End() => SignalBus.Get<TournamentEndEventSignal>().Invoke(Id);
}
