namespace Levels;

/// <summary>Has the latest data from the backend about the player's levels.</summary>
public interface ILevelStateService
{
    /// <summary>Asks for the balancing of one level, where the game's own lists are played.</summary>
    Task RequestsLevelStateData(string url, LevelStatePayload payload);

    /// <summary>Loads the stored data of an earlier run, for playing without a connection.</summary>
    Task LoadCachedLevelStateDataAsync();
    DynamicLevelBalancingData? GetDlbData();
    bool DlbEnable { get; }
    bool SeedSelectionEnabled { get; }

    /// <summary>The backend chooses each player's levels.</summary>
    bool SegmentedLevelsEnabled { get; }
    LevelStateData? LevelStateData { get; }

    /// <summary>How many levels of each kind are kept for play without a connection.</summary>
    (int Regular, int Masters) CalculateOfflineLevelDistribution(int currentProgress);
    int CalculateSecondaryLevelCount();
    string? GetCurrentLevelConfigurationName();
}
