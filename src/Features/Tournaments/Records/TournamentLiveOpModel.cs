/*
 * Keeps, for one event, the ranks, scores, rounds and winners that the player was last shown, and
 * in a second model the tutorials already shown for each kind of event. Writers of
 * TournamentLiveOpModel go through Keep, which changes the shared Data object and then calls Save.
 * Entries per round are stored under a text key made from the round and the played rounds, so a
 * getter finds a value only with the same pair that its writer used. TournamentCommonDataModel
 * builds its keys from event type and subtype instead, so a tutorial seen in one event also counts
 * for the next event of that kind.
 */
using Quillfen.Nelvora.GenericProgress.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime;

namespace Quillfen.Nelvora.Tournament.Runtime;

public sealed class TournamentLiveOpModelData : LiveOpModelData
{
    public bool HasShownFtue, IsFallingAlreadySeen;
    /// <summary>
    /// Starts as true, unlike the other flags, so the mark counts as enabled until
    /// UpdateBadgeRedIndicator stores false.
    /// </summary>
    public bool IsBadgeRedIndicatorEnable = true;
    public int LastSeenRank, LastBadgeRank, LastSeenRound, LevelAtEndEvent;
    public long LastSeenScore, LastLeaderboardLastSeenScore;
    /// <summary>
    /// Keys have a third part, the user: round 2, played rounds 5 and user "u7" give "2_5_u7". The
    /// other dictionaries stop at "2_5".
    /// </summary>
    public Dictionary<string, long> UsersLastSeenScore = [];
    public Dictionary<string, string> LastSeenWinnerId = [];
    public Dictionary<string, int> LastSeenWinnerRank = [];
    public Dictionary<string, bool> HasSeenWinner = [], HasSeenWinnerIdle = [];
    public List<string> LeaderboardAnimationFtueSeen = [];
    /// <summary>
    /// Holds bare round numbers without the played rounds. As a set, it keeps one entry when a
    /// round is marked twice.
    /// </summary>
    public HashSet<int> WonRounds = [];
    public GenericProgressStateData? LastSeenStreakState;
}

/// <summary>Remembers what the player has seen of one event, so that only news is animated.</summary>
public sealed class TournamentLiveOpModel(ILogger logger) : LiveOpModel<TournamentLiveOpModelData>(logger)
{
    public int LastSeenRank => Data.LastSeenRank;

    /// <summary>The rank on the lobby's icon. The board stores its own.</summary>
    public int LastBadgeRank => Data.LastBadgeRank;
    public int LastSeenRound => Data.LastSeenRound;
    public long LastSeenScore => Data.LastSeenScore;

    /// <summary>Steps of a streak quest.</summary>
    public long LastLeaderboardSeenScore => Data.LastLeaderboardLastSeenScore;
    public GenericProgressStateData? LastSeenStreakState => Data.LastSeenStreakState;
    public int UserLevelProgressAtEndEvent => Data.LevelAtEndEvent;
    public bool IsBadgeRedIndicatorEnable => Data.IsBadgeRedIndicatorEnable;
    public bool IsFallingAlreadySeen => Data.IsFallingAlreadySeen;

    public void MarkFtue(bool shown) => Keep(data => data.HasShownFtue = shown);
    public void UpdateLastSeenRank(int rank) => Keep(data => data.LastSeenRank = rank);
    public void UpdateLastBadgeRank(int rank) => Keep(data => data.LastBadgeRank = rank);
    public void UpdateLastSeenRound(int round) => Keep(data => data.LastSeenRound = round);
    public void UpdateLastSeenScore(long score) => Keep(data => data.LastSeenScore = score);
    /// <summary>
    /// Touches only the player's own score. The leaderboard's last seen score and the scores per
    /// user keep their values.
    /// </summary>
    public void ResetLastSeenScore() => UpdateLastSeenScore(0);
    public void UpdateLeaderboardLastSeenScore(long score) => Keep(data => data.LastLeaderboardLastSeenScore = score);
    public void UpdateLastSeenStreakState(GenericProgressStateData? state) => Keep(data => data.LastSeenStreakState = state);
    public void UpdateLevelAtEndEvent(int level) => Keep(data => data.LevelAtEndEvent = level);
    public void UpdateBadgeRedIndicator(bool active) => Keep(data => data.IsBadgeRedIndicatorEnable = active);
    public void MarkFallingStepSeen(bool seen) => Keep(data => data.IsFallingAlreadySeen = seen);

    public bool HasWonRound(int round) => Data.WonRounds.Contains(round);
    public void MarkWonRound(int round) => Keep(data => data.WonRounds.Add(round));

    /// <summary>
    /// A pair without an entry reads as false, so a round that was never recorded counts as not
    /// seen.
    /// </summary>
    public bool GetHasSeenWinner(int round, int playedRounds) => Data.HasSeenWinner.GetValueOrDefault(RoundKey(round, playedRounds));
    public void UpdateHasSeenWinner(int round, int playedRounds, bool seen) => Keep(data => data.HasSeenWinner[RoundKey(round, playedRounds)] = seen);
    public bool GetHasSeenWinnerIdle(int round, int playedRounds) => Data.HasSeenWinnerIdle.GetValueOrDefault(RoundKey(round, playedRounds));
    public void UpdateHasSeenWinnerIdle(int round, int playedRounds, bool seen) =>
        Keep(data => data.HasSeenWinnerIdle[RoundKey(round, playedRounds)] = seen);
    /// <summary>
    /// Gives empty text instead of null when no winner was recorded, so callers can compare ids
    /// directly.
    /// </summary>
    public string GetLastSeenWinnerId(int round, int playedRounds) => Data.LastSeenWinnerId.GetValueOrDefault(RoundKey(round, playedRounds), "");
    public void UpdateLastSeenWinnerId(int round, int playedRounds, string id) =>
        Keep(data => data.LastSeenWinnerId[RoundKey(round, playedRounds)] = id);
    /// <summary>
    /// A round without a recorded winner rank reads as 1, not as the 0 that an int would default
    /// to.
    /// </summary>
    public int GetLastSeenWinnerRank(int round, int playedRounds) => Data.LastSeenWinnerRank.GetValueOrDefault(RoundKey(round, playedRounds), 1);
    public void UpdateLastSeenWinnerRank(int round, int playedRounds, int rank) =>
        Keep(data => data.LastSeenWinnerRank[RoundKey(round, playedRounds)] = rank);
    public bool IsRoundLeaderboardFtueShowed(int round, int playedRounds) =>
        Data.LeaderboardAnimationFtueSeen.Contains(RoundKey(round, playedRounds));
    public void UpdateRoundLeaderboardFtue(int round, int playedRounds) =>
        Keep(data => data.LeaderboardAnimationFtueSeen.Add(RoundKey(round, playedRounds)));

    /// <summary>Returns -1 for a player who is seen for the first time.</summary>
    public long GetUserLastSeenScore(string userId, int round, int playedRounds) =>
        Data.UsersLastSeenScore.GetValueOrDefault($"{RoundKey(round, playedRounds)}_{userId}", -1);
    public void UpdateUsersLastSeenScore(string userId, long score, int round, int playedRounds) =>
        Keep(data => data.UsersLastSeenScore[$"{RoundKey(round, playedRounds)}_{userId}"] = score);

    /// <summary>
    /// The underscore keeps pairs apart: (1, 12) gives "1_12" and (11, 2) gives "11_2", where plain
    /// joining would give "112" for both. Stored entries are found by this exact text, so a changed
    /// format would no longer match them.
    /// </summary>
    private static string RoundKey(int round, int playedRounds) => $"{round}_{playedRounds}";

    /// <summary>
    /// Changes the data first and saves after, so that the save includes the change. If the change
    /// throws, Save is not reached.
    /// </summary>
    private void Keep(Action<TournamentLiveOpModelData> change)
    {
        change(Data);
        Save();
    }
}

public sealed class TournamentCommonData : LiveOpModelData
{
    /// <summary>
    /// Null is allowed and means that nothing was shown: ShouldShowFtue compares the lookup with
    /// true, and a null result is not true.
    /// </summary>
    public List<string>? ShownFtueKeys = [];
}

/// <summary>The tutorials and news that the player has seen, for each kind of event.</summary>
public sealed class TournamentCommonDataModel(ILogger logger) : LiveOpModel<TournamentCommonData>(logger)
{
    protected override bool IsPassing => false;

    /// <summary>A streak quest explains itself in the lobby.</summary>
    public bool ShouldShowFtue(string? eventType, string? eventSubType) =>
        eventType != TournamentLiveOpConst.StreakQuest && Data.ShownFtueKeys?.Contains(KeyOf(eventType, eventSubType)) != true;

    public void MarkFtue(string? eventType, string? eventSubType)
    {
        Data.ShownFtueKeys?.Add(KeyOf(eventType, eventSubType));
        Save();
    }

    /// <summary>
    /// Assigns a new list instead of clearing the old one, which also works when the list is null.
    /// Afterwards each kind except the streak quest is due for its tutorial again.
    /// </summary>
    public void ResetFtue()
    {
        Data.ShownFtueKeys = [];
        Save();
    }

    /// <summary>
    /// A null part turns into empty text, so a null subtype and an empty one share a key: type "a"
    /// without a subtype gives "a_".
    /// </summary>
    private static string KeyOf(string? type, string? subType) => $"{type}_{subType}";
}
