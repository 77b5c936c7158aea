namespace Nelvora.Core.Contracts;

/// <summary>The order in which a start brings the player's data up to date.</summary>
public enum LocalDataPlace
{
    /// <summary>Comes before waiting rewards are claimed.</summary>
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

    /// <summary>Comes after all others except the last.</summary>
    GoldenTilesOfThisStart,
    DailyReward,
}

/// <summary>Updates data at each start, when the player's data and the configuration are there, but before anything is displayed.</summary>
public interface ILocalDataUpdate
{
    LocalDataPlace Place { get; }
    void UpdateLocalData();
}
