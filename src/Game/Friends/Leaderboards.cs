/*
 * Makes ranked leaderboards on the device and serves them by name. LeaderboardService picks the
 * implementation whose Key matches; FriendsLeaderboardService provides "friends". That service
 * keeps unsorted rows, which Rebuild replaces whenever UpdateFriendsLeaderboardSignal brings a
 * list of friends. GetLeaderboard then refreshes the player's row, sorts and numbers the rows on
 * each call, so scores and ranks are settled at reading time.
 */
using Modules.HoleGame.Runtime.Balance;
using Modules.LiveEvent.Scripts;

namespace Nelvora.Game.Friends;

/// <summary>A row of a leaderboard.</summary>
public interface IBaseLeaderBoardParticipantModel
{
    /// <summary>
    /// Stays 0 on a new friends row until GetLeaderboard numbers the rows from 1.
    /// </summary>
    int Rank { get; set; }
    int TotalScore { get; set; }
    string? Name { get; set; }
    int IconType { get; set; }
    bool IsPlayer { get; set; }
    int FrameIndex { get; set; }
    string? SocialAvatarUrl { get; set; }
}

public sealed class FriendsLeaderBoardParticipantModel : IBaseLeaderBoardParticipantModel
{
    public List<string>? RelationType { get; set; }
    public string? HashedUserId { get; set; }
    public string? SocialAvatarUrl { get; set; }
    public int Rank { get; set; }
    public int TotalScore { get; set; }
    public string? Name { get; set; }
    public int IconType { get; set; }
    public bool IsPlayer { get; set; }
    public int FrameIndex { get; set; }
}

/// <summary>The tabs of a leaderboard's screen.</summary>
public enum LeaderboardToggleType
{
    Global = 0,
    Country = 1,
    Friends = 2,
}

public sealed class LeaderboardImpressionPayload(LeaderboardToggleType toggleType, string source)
{
    public LeaderboardToggleType LeaderboardToggleType => toggleType;

    /// <summary>What has opened the tab.</summary>
    public string Source => source;

    /// <summary>-1 until it is known.</summary>
    public int Friends { get; set; } = -1;
    /// <summary>
    /// Starts at -1 as well, which can't be mistaken for a place, since places count from 1.
    /// </summary>
    public int Rank { get; set; } = -1;
}

/// <summary>What was tapped: "facebook_login" or "invite_friends".</summary>
public sealed class LeaderboardPopupClickSignal : Signal<string>;
public sealed class SendFeatureInfoPopupImpressionSignal : Signal<LeaderboardToggleType>;
public sealed class LeaderboardImpressionSignal : Signal<LeaderboardImpressionPayload>;

/// <summary>How many friends can't be shown.</summary>
public sealed class LeaderboardFriendMissingDataSignal : Signal<int>;
/// <summary>
/// Raised after the rows were replaced, so a listener that reads the leaderboard at once gets the
/// new ones.
/// </summary>
public sealed class FriendsLeaderboardUpdatedSignal : Signal;

/// <summary>A leaderboard that the device itself makes.</summary>
public interface ILeaderboardImplementation
{
    /// <summary>
    /// Compared exactly, including case, with the name that LeaderboardService is asked for.
    /// </summary>
    string Key { get; }

    /// <summary>The best first.</summary>
    List<IBaseLeaderBoardParticipantModel> GetLeaderboard();
}

public interface ILeaderboardService
{
    /// <summary>Null if there is no such leaderboard.</summary>
    IReadOnlyList<IBaseLeaderBoardParticipantModel>? GetLeaderboardPlayers(string leaderboardName);
    /// <summary>
    /// Null has two causes: there is no such leaderboard, or none of its rows is marked as the
    /// player's.
    /// </summary>
    IBaseLeaderBoardParticipantModel? TryGetPlayerInLeaderboard(string leaderboardName);
}

public sealed class LeaderboardService(ILeaderboardImplementation[] implementations) : ILeaderboardService
{
    /// <summary>
    /// If several implementations share a Key, the last in the array wins. Each call asks the
    /// implementation for its rows again; nothing is cached here.
    /// </summary>
    public IReadOnlyList<IBaseLeaderBoardParticipantModel>? GetLeaderboardPlayers(string leaderboardName) =>
        leaderboardName.Length == 0 ? null : Array.FindLast(implementations, board => board.Key == leaderboardName)?.GetLeaderboard();

    /// <summary>
    /// Goes through the complete leaderboard even for one row, because the rank is only known once
    /// all rows are sorted.
    /// </summary>
    public IBaseLeaderBoardParticipantModel? TryGetPlayerInLeaderboard(string leaderboardName) =>
        GetLeaderboardPlayers(leaderboardName)?.FirstOrDefault(static row => row.IsPlayer);
}

/// <summary>The player among friends, by their stars.</summary>
public sealed class FriendsLeaderboardService(IPlayerCredentialsService credentials, IHoleGameDataModel stars)
    : GameService, ILeaderboardImplementation
{
    /// <summary>
    /// Holds a player's row from the start, so that GetLeaderboard finds one even before the first
    /// Rebuild.
    /// </summary>
    private List<IBaseLeaderBoardParticipantModel> _rows = [new FriendsLeaderBoardParticipantModel { RelationType = ["INNER"], IsPlayer = true }];

    public string Key => "friends";

    public override Task InitializeAsync()
    {
        Listen<UpdateFriendsLeaderboardSignal>(Rebuild);
        return Task.CompletedTask;
    }

    /// <summary>
    /// The list is new on each call, but its rows are the shared objects of _rows: a later call
    /// also changes the ranks seen in lists handed out earlier.
    /// </summary>
    public List<IBaseLeaderBoardParticipantModel> GetLeaderboard()
    {
        // Must come before the sorting, since the player's current score decides the place, and
        // Rebuild leaves that score at 0.
        Refresh(_rows.Find(static row => row.IsPlayer)!);
        // The sort is stable, so equal scores keep the order of _rows, where Rebuild puts the
        // player's new row last. Ties still get different ranks: scores 30, 20 and 20 become 1, 2
        // and 3.
        List<IBaseLeaderBoardParticipantModel> ranked = [.. _rows.OrderByDescending(static row => row.TotalScore)];
        foreach (var (place, row) in ranked.Index())
            row.Rank = place + 1;
        return ranked;
    }

    /// <summary>Friends without any data are removed from the common list, since the player can do nothing with them.</summary>
    private void Rebuild(List<FriendDataModel> friends)
    {
        // Has to run before RowOf, which reads Profile without a check. The signal is only sent
        // when at least one friend was removed, and carries that number.
        if (friends.RemoveAll(static friend => friend.Profile == null) is > 0 and var missing)
            SignalBus.Get<LeaderboardFriendMissingDataSignal>().Invoke(missing);
        _rows =
        [
            .. friends.Select(RowOf),
            new FriendsLeaderBoardParticipantModel { RelationType = ["INNER"], Name = credentials.GetPlayerName(), IsPlayer = true },
        ];
        SignalBus.Get<FriendsLeaderboardUpdatedSignal>().Invoke();
    }

    /// <summary>
    /// Expects FriendUserData and Profile to be set. Rank isn't filled here, as it depends on the
    /// other rows.
    /// </summary>
    private static FriendsLeaderBoardParticipantModel RowOf(FriendDataModel friend) => new()
    {
        RelationType = friend.FriendUserData!.RelationType,
        HashedUserId = friend.HashedUserId,
        IsPlayer = friend.IsPlayer,
        TotalScore = friend.Profile!.TotalScore,
        FrameIndex = friend.Profile.FrameIndex,
        Name = friend.Profile.NickName,
        IconType = friend.Profile.UserInternalAvatar,
        SocialAvatarUrl = friend.Profile.SocialAvatarUrl,
    };

    /// <summary>
    /// Writes into the existing row, so a changed name, picture or score shows at the next
    /// GetLeaderboard without a Rebuild.
    /// </summary>
    private void Refresh(IBaseLeaderBoardParticipantModel player)
    {
        player.TotalScore = stars.TotalStarsAmount;
        player.Name = credentials.GetPlayerName();
        player.IconType = credentials.GetPlayerIconId();
        player.FrameIndex = credentials.GetPlayerFrameIndex();
        player.SocialAvatarUrl = credentials.GetSocialAvatarUrlToShow();
    }
}
