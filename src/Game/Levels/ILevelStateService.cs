namespace Levels;

/// <summary>Holds what the backend has told last about the player's levels.</summary>
public interface ILevelStateService
{
    /// <summary>Offline: what was told in an earlier run.</summary>
    Task LoadCachedLevelStateDataAsync();
    bool DlbEnable { get; }
    bool SeedSelectionEnabled { get; }

    /// <summary>The backend chooses each player's levels.</summary>
    bool SegmentedLevelsEnabled { get; }
    LevelStateData? LevelStateData { get; }
    (int Regular, int Masters) CalculateOfflineLevelDistribution(int currentProgress);
    int CalculateSecondaryLevelCount();
    string? GetCurrentLevelConfigurationName();
}
