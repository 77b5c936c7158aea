/*
 * Holds the latest accepted leaderboard of one event and derives the player's round, rank, score
 * and goal from it. Boards arrive through UpdateData, which filters out foreign, old and
 * incomplete ones; Take then stores the rest and raises signals in a fixed order. Initialize sets
 * the ids and starts listening, and End stops it. Goals and the number of rounds come from the
 * round config controller, so that has to be filled for TargetPoint and IsLastRound to be right.
 */
using Nelvora.Game.Lobby.Icons;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.OfflineMode;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>Knows the standings of the player's round, and signals changes.</summary>
public interface ITournamentStatesProvider
{
    /// <summary>Stops listening.</summary>
    void End();

    event Action<int, TournamentRoundRewardsData>? OnRoundRewardsUpdated;
    string? EventId { get; }
    LeaderboardUserStateData? CurrentUserLeaderboardStateData { get; }
    string? CurrentUserLeaderboardId { get; }

    /// <summary>The player's round, or the one that the player can join.</summary>
    int CurrentRoundIndex { get; }
    int PlayedRounds { get; }
    int CurrentRank { get; }
    long CurrentScore { get; }
    int TargetPoint { get; }
    bool IsEndRound { get; }
    bool IsInCooldown { get; }
    bool IsLastRound { get; }

    /// <summary>The backend was asked for the next round, and hasn't answered yet.</summary>
    bool EndRoundInProgress { get; set; }
    bool IsBadgeIndicationShowing { get; }
    void Initialize(string eventId, string? leaderboardUserId, string eventType);
    void UpdateData(ILiveOpsData? data);
    void UpdateLeaderboardUserId(string id);
    LeaderboardStateData? GetLeaderboardStateData();
    LeaderboardUserStateData? GetUserLeaderboardUserStateData(string? id);
}

public sealed class TournamentStatesProvider(ITimeProvider time, ILiveOpsSubject subject, ILogger logger, ITournamentRoundConfigController rounds)
    : ITournamentStatesProvider, ILiveOpsObserver
{
    private readonly Listeners _signals = new();
    private string _eventType = "";
    private LeaderboardStateData? _state;
    /// <summary>
    /// Status from the last accepted board. NotifyOfTransition compares it with the new one to find
    /// out what happened in between.
    /// </summary>
    private LeaderboardUserStatus _lastStatus;

    public event Action<int, TournamentRoundRewardsData>? OnRoundRewardsUpdated;

    public Action<LeaderboardStateData>? OnStateUpdated { get; set; }
    public string? EventId { get; private set; }
    public string? CurrentUserLeaderboardId { get; private set; }
    public LeaderboardUserStateData? CurrentUserLeaderboardStateData { get; private set; }
    public bool EndRoundInProgress { get; set; }
    public bool IsBadgeIndicationShowing { get; private set; }

    /// <summary>
    /// The next round wins when there is one: Round 2 with NextRound 3 gives 3, and NextRound 0
    /// gives 2. Without a standing the result is 0.
    /// </summary>
    public int CurrentRoundIndex => CurrentUserLeaderboardStateData is not { } user ? 0 : user.NextRound != 0 ? user.NextRound : user.Round;
    public int PlayedRounds => CurrentUserLeaderboardStateData?.PlayedRounds ?? 0;
    public int CurrentRank => CurrentUserLeaderboardStateData?.Rank ?? 0;
    public long CurrentScore => CurrentUserLeaderboardStateData?.Score ?? 0;
    public int TargetPoint => rounds.GetRoundConfig(CurrentRoundIndex)?.TargetPoint ?? 0;
    public bool IsEndRound => CurrentUserLeaderboardStateData?.IsFinal == true;
    /// <summary>
    /// Only streak quests have this state. Without a standing the comparison with null is false, so
    /// there is no cooldown.
    /// </summary>
    public bool IsInCooldown =>
        _eventType == TournamentLiveOpConst.StreakQuest && time.ServerTimeInMilliseconds < CurrentUserLeaderboardStateData?.CooldownExpireTime;

    /// <summary>
    /// For tournaments and streak quests, a player waiting to enroll counts as one round further.
    /// Round 4 with NextRound 5 is the last in PreEnroll, as 5 &gt;= 5, but not once Started. A
    /// race is at its last round only when that round is completed and its number reaches the count
    /// of configured rounds.
    /// </summary>
    public bool IsLastRound => CurrentUserLeaderboardStateData is { } user && _eventType switch
    {
        TournamentLiveOpConst.Tournament or TournamentLiveOpConst.StreakQuest =>
            user.Round + (user.Status == LeaderboardUserStatus.PreEnroll ? 1 : 0) >= user.NextRound,
        TournamentLiveOpConst.Race => user.Round >= rounds.GetAllRoundsConfig().Count && user.Status == LeaderboardUserStatus.Completed,
        _ => false,
    };

    /// <summary>
    /// The ids are set before registering, because UpdateData compares each board with them. Each
    /// call needs a matching End, or the observer and the listeners stay.
    /// </summary>
    public void Initialize(string eventId, string? leaderboardUserId, string eventType)
    {
        EventId = eventId;
        CurrentUserLeaderboardId = leaderboardUserId;
        _eventType = eventType;
        subject.RegisterObserver(this);
        _signals.Listen<IconUpdateExclamationMarkSignal>(OnExclamationMark);
        // A request may have been lost with the last connection.
        _signals.Listen<WebSocketConnectedSignal>(() => { EndRoundInProgress = false; });
    }

    public void UpdateLeaderboardUserId(string id) => CurrentUserLeaderboardId = id;
    public LeaderboardStateData? GetLeaderboardStateData() => _state;

    public LeaderboardUserStateData? GetUserLeaderboardUserStateData(string? id)
    {
        if (string.IsNullOrEmpty(id) && !string.IsNullOrEmpty(CurrentUserLeaderboardId))
        {
            Complain("The leaderboard user Id cannot be null or empty");
            return null;
        }
        return _state?.UsersStates?.Find(user => user.LeaderboardUserId == id);
    }

    public void UpdateData(ILiveOpsData? data)
    {
        // Takes only a newer board of this event. With version 7 stored, 7 and below are dropped
        // and 8 is accepted; the first board has nothing to be compared with and passes.
        if (data is not LeaderboardStateData state || state.EventId != EventId || _state?.Version >= state.Version)
            return;
        // False sorts before true, so the player's row comes first. The sort is stable, so the
        // others keep their order.
        if (_eventType == TournamentLiveOpConst.StreakQuest && state.UsersStates is { } users)
            state.UsersStates = [.. users.OrderBy(user => user.LeaderboardUserId != CurrentUserLeaderboardId)];
        // A board without users, or without the player, is reported and dropped. The stored state
        // and its version stay, so a complete board can still follow.
        if (state.UsersStates is not { Count: > 0 })
            Complain("Leaderboard state must be contain at least one user");
        else if (state.UsersStates.Find(user => user.LeaderboardUserId == CurrentUserLeaderboardId) is { } own)
            Take(state, own);
        else
            Complain("Leaderboard state must be contain the state of the user");
    }

    public void End()
    {
        subject.RemoveObserver(this);
        _signals.End();
    }

    private void OnExclamationMark(string id, bool isShown)
    {
        // The signal carries an event id, and marks for other events are ignored.
        if (id == EventId)
            IsBadgeIndicationShowing = isShown;
    }

    private void Take(LeaderboardStateData state, LeaderboardUserStateData own)
    {
        // The old standing and status are kept aside before they are overwritten, since the score
        // and transition checks below need them.
        var (id, before, statusBefore) = (EventId!, CurrentUserLeaderboardStateData, _lastStatus);
        // Raised before anything is stored, so a listener that reads this provider still finds the
        // previous standing.
        SignalBus.Get<TournamentOnStatusArrivedSignal>().Invoke(new(id, _eventType, own.Status));
        CurrentUserLeaderboardStateData = own;
        // At this point the player's own state is new, but GetLeaderboardStateData still returns
        // the old board. Listeners get the new one as an argument.
        SignalBus.Get<TournamentPushReceivedSignal>().Invoke(state.EventId, new(own, state));
        _state = state;
        _lastStatus = own.Status;
        // If the player has gone on elsewhere, the backend answers that nothing has changed. Asking at once again would never end.
        if (own.Status != LeaderboardUserStatus.Completed)
            EndRoundInProgress = false;
        // The round index is read after the player's state was replaced, so the rewards go to the
        // round the new board speaks of.
        if (state.RoundRewards != null)
            OnRoundRewardsUpdated?.Invoke(CurrentRoundIndex, state.RoundRewards);
        OnStateUpdated?.Invoke(state);
        SignalBus.Get<TournamentLeaderboardUpdatedSignal>().Invoke(id);
        SignalBus.Get<CrocBoardBackgroundStatusSignal>().Invoke(
            id, _eventType == TournamentLiveOpConst.StreakQuest && own.Status == LeaderboardUserStatus.Started);
        // Comes after the state is stored, so listeners to a transition can read the new standings
        // here.
        NotifyOfTransition(id, statusBefore, state, own);
        // The first board has no earlier score and therefore raises no change.
        if (before != null && before.Score != own.Score)
            SignalBus.Get<TournamentUserScoreChanged>().Invoke(id);
        // Raised for each accepted board that arrives while the cooldown runs, so listeners have
        // to cope with repeats.
        if (time.ServerTimeInMilliseconds < own.CooldownExpireTime)
            SignalBus.Get<TournamentCooldownStartedSignal>().Invoke(id);
    }

    private static void NotifyOfTransition(string id, LeaderboardUserStatus before, LeaderboardStateData state, LeaderboardUserStateData own)
    {
        // Only these four changes are signalled. Any other pair, including an unchanged status,
        // passes silently. A player who goes from PreEnroll straight to Started gets the
        // force-joined signal, not the enrolled and threshold ones.
        switch (before, own.Status)
        {
            case (LeaderboardUserStatus.BeforeLb, LeaderboardUserStatus.Started):
                SignalBus.Get<TournamentUserPassedThresholdSignal>().Invoke(id);
                break;
            case (LeaderboardUserStatus.PreEnroll, LeaderboardUserStatus.BeforeLb):
                SignalBus.Get<UserEnrolledToTournamentRoundSignal>().Invoke(id);
                break;
            case (LeaderboardUserStatus.PreEnroll, LeaderboardUserStatus.Started):
                SignalBus.Get<TournamentForceJoinedSignal>().Invoke(id, state);
                break;
            case (LeaderboardUserStatus.Completed, LeaderboardUserStatus.PreEnroll): SignalBus.Get<TournamentResetEndRoundSignal>().Invoke(id); break;
        }
    }

    private void Complain(string what) => logger.Error(what, TournamentLiveOpConst.Tag);
}
