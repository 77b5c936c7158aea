namespace Nelvora.Core.Contracts;

/// <summary>The order in which a start brings the player's data up to date.</summary>
public enum LocalDataPlace
{
    /// <summary>Before waiting rewards are claimed.</summary>
    OldJourneys,
    Boosters,
    PreBoosters,
    DailyQuests,
    WinStreak,
    LevelChest,
    ContentChests,
    Community,
    StoreSales,
    WeeklyPass,

    /// <summary>After all others except the last.</summary>
    GoldenTilesOfThisStart,
    DailyReward,
}

/// <summary>Has something to bring up to date at each start: the player's data and the configuration are here, and nobody has seen them yet.</summary>
public interface ILocalDataUpdate
{
    LocalDataPlace Place { get; }
    void UpdateLocalData();
}
