/*
 * Holds the records handed to the tournament popups and to the badge's points animation. The popup
 * records extend one base that carries the source, the player's status and the event's data. Most
 * are plain values fixed at creation, but the leaderboard record also has logic: it turns board
 * rows into entry models and settles who leads or trails before anybody has scored. Those two
 * ranking rules exclude each other by event subtype, and both change the objects passed to them.
 */
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.GenericProgress.Runtime;
using Quillfen.Nelvora.PlayerUIPublicInfo.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>The data that every popup of an event gets.</summary>
public record TournamentPopupBaseViewData
{
    /// <summary>The source that opened the popup.</summary>
    public string Source { get; init; } = "";
    /// <summary>
    /// None when the board has no state for the player.
    /// </summary>
    public LeaderboardUserStatus UserCurrentStatus { get; init; }
    public TournamentLiveOpViewData ViewData { get; init; } = new();
    public string? EventType { get; init; }
    public string? EventSubType { get; init; }
    public TournamentLiveOpModel? TournamentLiveOpModel { get; init; }
    /// <summary>
    /// Stays null unless the builder of the popup sets it, and also when the event has no
    /// multiplier progress.
    /// </summary>
    public GenericProgressViewData? GenericProgressViewData { get; init; }
}

public sealed record TournamentJoinPopupViewData : TournamentPopupBaseViewData
{
    public List<TournamentRoundConfigData> Rounds { get; init; } = [];
    public LeaderboardUserStateData? CurrentPlayerStateData { get; init; }
    public int GrandPrizeDisplay { get; init; }
    public int CurrentRound { get; init; }
    /// <summary>
    /// The goal of the round on offer, or 0 when that round has no config.
    /// </summary>
    public int TargetPoint { get; init; }

    /// <summary>Whether the event's icon can be seen.</summary>
    public bool IsOnLobby { get; init; }
    public bool IsForceJoin { get; init; }
    public IAsset? PreLeaderboardFtueAsset { get; init; }
    public List<SettingsRoundRewards>? RoundRewards { get; init; }
    public GenericRewardsData? ActivationRewards { get; init; }
    public int FixedDurationMinutes { get; init; }
}

public sealed record TournamentEndRoundPopupViewData : TournamentPopupBaseViewData
{
    /// <summary>
    /// 0 means that no standing of the player is known, as real places start at 1.
    /// </summary>
    public int UserRank { get; init; }
    public long UserScore { get; init; }
    public int UserCurrentRound { get; init; }
    public int UserAvatarId { get; init; }
    public string? UserHashId { get; init; }
    public string SocialAvatarUrl { get; init; } = "";

    /// <summary>The number of ranks with a reward.</summary>
    public int AmountOfUsersInTopPlayers { get; init; }
    public int UserFrameIndex { get; init; }
    /// <summary>
    /// What the player's rank earns in the round. Null when there is no rank, no config for the
    /// round, or neither a reward for the rank nor a compensation.
    /// </summary>
    public GenericRewardsData? RoundRewards { get; init; }
    public TooltipAnalyticData TooltipAnalyticData { get; init; }
    public LeaderboardStateData? LeaderboardState { get; init; }
    public TournamentLiveOpData? TournamentLiveOpData { get; init; }
    public bool ShouldShowXButton { get; init; }
}

public sealed record TournamentInfoPopUpViewData : TournamentPopupBaseViewData
{
    public bool ShouldShowFtue { get; init; }
    /// <summary>
    /// First reward amount for rank 1 in the explained round, or the display amount from the
    /// settings when that round gives none.
    /// </summary>
    public int InfoGrandPrizeAmount { get; init; }
    public int LeaderboardSize { get; init; }
    public int TargetGoal { get; init; }
    public ClientPayTable? ClientPayTable { get; init; }
}

/// <summary>
/// Serves both as the popup's data and as the standing that others read. The two board properties
/// can be replaced after creation, while values such as CurrentRank and PlayerScore keep what they
/// were when the record was made.
/// </summary>
public sealed record TournamentLeaderboardViewData : TournamentPopupBaseViewData, ITournamentStanding
{
    public TournamentViewData? TournamentViewData { get; init; }

    // While a streak quest is shown, it takes over newer ones of these two.
    public LeaderboardStateData? LeaderboardStateData { get; set; }
    public LeaderboardUserStateData? LeaderboardUserStateData { get; set; }
    public TooltipAnalyticData TooltipAnalyticData { get; init; }
    public bool ShouldShowFtue { get; init; }
    public int CurrentRank { get; init; }
    public int TargetPoint { get; init; }
    /// <summary>
    /// One winner unless the round's config says otherwise.
    /// </summary>
    public int Winners { get; init; } = 1;
    public int CurrentRound { get; init; }
    public int PlayedRounds { get; init; }
    public long PlayerScore { get; init; }
    public bool ShouldShowXButton { get; init; }
    /// <summary>
    /// Rows are matched against this id to find the player, so a wrong id leaves the board without
    /// a highlighted player and switches the ranking rules off.
    /// </summary>
    public string? CurrentLeaderboardUserId { get; init; }
    public bool ShouldUpdateLeaderboardWhileOpen { get; init; }
    public bool PreLevelLeaderboardToggle { get; init; }
    /// <summary>
    /// True only for a record built without a value; the view data controller sets it from the
    /// event's settings.
    /// </summary>
    public bool ForceJoinToggle { get; init; } = true;
    public bool PreLevelStartToggle { get; init; }
    public bool ShouldShowTapToContinue { get; init; }
    public int GrandPrize { get; init; }
    public IAsset? LeaderboardFtueAsset { get; init; }
    public GenericRewardsData? ActivationRewards { get; init; }
    public int FixedDurationMinutes { get; init; }

    public LeaderboardUserStatus CurrentUserStatus => UserCurrentStatus;

    /// <summary>A round may end before anybody is at the goal.</summary>
    public bool HasNoWinner => CurrentUserStatus == LeaderboardUserStatus.Completed
        && LeaderboardStateData?.UsersStates?.TrueForAll(user => user.Score < TargetPoint) == true;
    /// <summary>
    /// The inherited property may be null, but readers of the interface expect text, so null
    /// becomes an empty string here.
    /// </summary>
    string ITournamentStanding.EventSubType => EventSubType ?? "";

    /// <param name="leaderboardEntryData">The board.</param>
    /// <param name="playerUIInfoData">The name and picture that the player has chosen, if there are any.</param>
    public List<LeaderboardEntryModel> CreateLeaderboardEntryModels(LeaderboardEntryData leaderboardEntryData, PlayerUIInfoData? playerUIInfoData)
    {
        // A board without users gives an empty list of entries.
        var users = leaderboardEntryData.GetUserStates() ?? [];
        // Has to run before the conversion, because the models copy the ranks, look up rewards by
        // them and keep the list's order.
        AdjustRankingForRushRaceWithAllZeros(users);
        return users.ConvertAll(user =>
        {
            var isPlayer = user.LeaderboardUserId == CurrentLeaderboardUserId;
            // Stays null for everybody else, so the fallbacks below take the board's values. For
            // the player, the chosen name and picture win over the board's, which may be older.
            var own = isPlayer ? playerUIInfoData : null;
            return new LeaderboardEntryModel
            {
                hUserId = user.LeaderboardUserId ?? "",
                name = own?.NickName ?? user.NickName,
                rank = user.Rank,
                isPlayer = isPlayer,
                accumulationPoints = user.Score,
                winners = Winners,
                iconId = own?.IconID ?? user.ProfilePicture,
                frameIndex = own?.AvatarFrameIndex ?? user.FrameIndex,
                SocialAvatarUrl = own?.SocialAvatarUrl ?? user.AvatarUrl,
                rewardsData = leaderboardEntryData.GetRoundRewardsForRank(user.Rank),
                targetPoint = TargetPoint,
                ShouldShowTargetPoint = EventSubType != TournamentLiveOpConst.RushRace,
                userState = user.Status,
            };
        });
    }

    /// <summary>As long as nobody has scored, the player is behind the others. This doesn't apply to a rush race.</summary>
    public void PutPlayerLastBeforeTheFirstPoint(List<LeaderboardEntryModel> runners, int lastRank)
    {
        // Does nothing if somebody has a point, in a rush race, or if the player isn't among the
        // runners.
        if (!ShouldPlayerBeLast(runners) || runners.Find(static entry => entry.isPlayer) is not { } player)
            return;
        // Swaps ranks so that none is used twice. With the player at 2 and lastRank 5, the runner
        // at 5 gets 2 and the player gets 5. The other runner has to be changed first, while the
        // player's old rank is still there. The list's order stays as it was.
        if (runners.Find(entry => entry != player && entry.rank == lastRank) is { } last)
            last.rank = player.rank;
        player.rank = lastRank;
    }

    private bool ShouldPlayerBeLast(List<LeaderboardEntryModel> runners) =>
        EventSubType != TournamentLiveOpConst.RushRace && !runners.Exists(static entry => entry.accumulationPoints > 0);

    /// <summary>Before anybody has scored, the player leads.</summary>
    public void AdjustRankingForRushRaceWithAllZeros(List<LeaderboardUserStateData> entries)
    {
        // Applies only to a started rush race where all scores are 0 and the player has a row. The
        // first score other than 0 brings back the backend's ranks.
        if (EventSubType != TournamentLiveOpConst.RushRace
            || CurrentUserStatus != LeaderboardUserStatus.Started
            || entries.Exists(static user => user.Score != 0)
            || entries.Find(user => user.LeaderboardUserId == CurrentLeaderboardUserId) is not { } own)
            return;
        // The leader takes the player's rank before the player takes 1. A player at rank 4 sends
        // the leader to 4. If the player already leads, no other row is found and the ranks stay.
        if (entries.Find(user => user != own && user.Rank == 1) is { } first)
            first.Rank = own.Rank;
        own.Rank = 1;
        // The swap changed ranks but not positions, so the rows are put in rank order again, in
        // the caller's own list.
        entries.Sort(static (one, other) => one.Rank.CompareTo(other.Rank));
    }
}

public sealed record TournamentBadgeAccumulationViewData
{
    public TournamentLiveOpViewData TournamentLiveOpViewData { get; init; } = new();
    /// <summary>
    /// Points gained since the badge last showed the score, not the player's total.
    /// </summary>
    public long totalAccumulatedPoints { get; init; }
    /// <summary>
    /// Live progress if there is any, otherwise the state that was last seen on this device.
    /// </summary>
    public GenericProgressStateData? currentStreakState { get; init; }
    public required TournamentLiveOpModel tournamentLiveOpModel { get; init; }
    public GenericProgressViewData? genericProgressViewData { get; init; }
    public string? EventType { get; init; }
    public string? EventSubType { get; init; }
}
