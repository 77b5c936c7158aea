using Nelvora.Core.Signals;
using Nelvora.Engine.Containers;

namespace Nelvora.Game.Friends;

/// <summary>A row of a leaderboard.</summary>
public interface IBaseLeaderBoardParticipantModel
{
    int Rank { get; set; }
    int TotalScore { get; set; }
    string? Name { get; set; }
    int IconType { get; set; }
    bool IsPlayer { get; set; }
    int FrameIndex { get; set; }
    string? SocialAvatarUrl { get; set; }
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
    public int Rank { get; set; } = -1;
}

/// <summary>What was tapped: "facebook_login" or "invite_friends".</summary>
public sealed class LeaderboardPopupClickSignal : Signal<string>;
public sealed class SendFeatureInfoPopupImpressionSignal : Signal<LeaderboardToggleType>;
public sealed class LeaderboardImpressionSignal : Signal<LeaderboardImpressionPayload>;

/// <summary>So many friends can't be shown.</summary>
public sealed class LeaderboardFriendMissingDataSignal : Signal<int>;
public sealed class FriendsLeaderboardUpdatedSignal : Signal;

/// <summary>A leaderboard that the device itself makes.</summary>
public interface ILeaderboardImplementation
{
    string Key { get; }

    /// <summary>The best first.</summary>
    List<IBaseLeaderBoardParticipantModel> GetLeaderboard();
}

public interface ILeaderboardService
{
    /// <summary>Nothing if there is no such leaderboard.</summary>
    IReadOnlyList<IBaseLeaderBoardParticipantModel>? GetLeaderboardPlayers(string leaderboardName);
    IBaseLeaderBoardParticipantModel? TryGetPlayerInLeaderboard(string leaderboardName);
}

public sealed class LeaderboardService(ILeaderboardImplementation[] implementations) : ILeaderboardService
{
    public IReadOnlyList<IBaseLeaderBoardParticipantModel>? GetLeaderboardPlayers(string leaderboardName) =>
        leaderboardName.Length == 0 ? null : Array.FindLast(implementations, board => board.Key == leaderboardName)?.GetLeaderboard();

    public IBaseLeaderBoardParticipantModel? TryGetPlayerInLeaderboard(string leaderboardName) =>
        GetLeaderboardPlayers(leaderboardName)?.FirstOrDefault(static row => row.IsPlayer);
}

[RootInstaller]
public sealed class LeaderboardServiceInstaller : IInstaller
{
    public void InstallBindings(Container container) => container.Bind<LeaderboardService>().AsInterfaces().AsSelf().Single();
}
