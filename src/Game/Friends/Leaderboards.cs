using Nelvora.Core.Signals;
using Nelvora.Engine.Containers;

namespace Nelvora.Game.Friends;

/// <summary>The tables in which a player can look for himself.</summary>
public enum LeaderboardToggleType { Global = 0, Country = 1, Friends = 2 }

/// <summary>One row of a table.</summary>
public interface IBaseLeaderBoardParticipantModel
{
    /// <summary>From 1 on.</summary>
    int Rank { get; set; }
    int TotalScore { get; set; }
    string Name { get; set; }
    int IconType { get; set; }
    bool IsPlayer { get; set; }
    int FrameIndex { get; set; }

    /// <summary>Empty while the icon is shown.</summary>
    string SocialAvatarUrl { get; set; }
}

/// <summary>A table that the game ranks by itself.</summary>
public interface ILeaderboardImplementation
{
    string Key { get; }
    IReadOnlyList<IBaseLeaderBoardParticipantModel> GetLeaderboard();
}

public interface ILeaderboardService
{
    /// <summary>Nothing when nobody keeps a table of that name.</summary>
    IReadOnlyList<IBaseLeaderBoardParticipantModel>? GetLeaderboardPlayers(string leaderboardName);
    IBaseLeaderBoardParticipantModel? TryGetPlayerInLeaderboard(string leaderboardName);
}

/// <summary>Finds each table by its name; the last one of a name counts.</summary>
public sealed class LeaderboardService : ILeaderboardService
{
    private readonly Dictionary<string, ILeaderboardImplementation> _tables = [];

    public LeaderboardService(ILeaderboardImplementation[] implementations)
    {
        foreach (var table in implementations.Where(static table => table.Key.Length > 0))
            _tables[table.Key] = table;
    }

    public IReadOnlyList<IBaseLeaderBoardParticipantModel>? GetLeaderboardPlayers(string leaderboardName) => _tables.GetValueOrDefault(leaderboardName)?.GetLeaderboard();

    public IBaseLeaderBoardParticipantModel? TryGetPlayerInLeaderboard(string leaderboardName) =>
        GetLeaderboardPlayers(leaderboardName)?.FirstOrDefault(static row => row.IsPlayer);
}

/// <summary>What was shown of a table; -1 for what isn't known.</summary>
public sealed class LeaderboardImpressionPayload(LeaderboardToggleType leaderboardToggleType, string source)
{
    public LeaderboardToggleType LeaderboardToggleType { get; } = leaderboardToggleType;

    /// <summary>What has opened it.</summary>
    public string Source { get; } = source;
    public int Friends { get; set; } = -1;
    public int Rank { get; set; } = -1;
}

/// <summary>With the part that was tapped.</summary>
public sealed class LeaderboardPopupClickSignal : Signal<string>;
public sealed class SendFeatureInfoPopupImpressionSignal : Signal<LeaderboardToggleType>;
public sealed class LeaderboardImpressionSignal : Signal<LeaderboardImpressionPayload>;

/// <summary>With the number of friends of whom too little is known.</summary>
public sealed class LeaderboardFriendMissingDataSignal : Signal<int>;
public sealed class FriendsLeaderboardUpdatedSignal : Signal;

[RootInstaller]
public sealed class LeaderboardServiceInstaller : IInstaller
{
    public void InstallBindings(Container container) => container.Bind<LeaderboardService>().AsInterfaces().AsSelf().Single();
}
