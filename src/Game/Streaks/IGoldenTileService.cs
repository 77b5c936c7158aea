using Modules.Gift;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Nelvora.Game.Streaks;

/// <summary>
/// The quest that puts golden tiles on some boards. Tiles from won levels wait in a queue; from there they fill one step after another, and each full
/// step pays a prize. If there is no quest, this service isn't bound.
/// </summary>
public interface IGoldenTileService
{
    void Initialize();

    /// <summary>The quest runs, and this level is one of its.</summary>
    bool CheckShouldShowCurrentLevel();
    bool IsActive();

    /// <summary>Starts or ends a quest that has no calendar.</summary>
    void CheckStarted();

    /// <summary>The next step begins with no tiles. The caller must have taken no more tiles than this step needed.</summary>
    void CompleteCurrentGoldenTileQuestStep();

    /// <summary>-1 while no quest runs.</summary>
    int GetRemainingDurationAsSeconds();
    int GetCurrentGoldenTileQuestStepIndex();
    int GetCurrentStepTargetGoldenTileCount();

    /// <summary>The step's reward as gifts. If the step has a set of rewards, use that instead.</summary>
    RewardData GetCurrentGoldenTileQuestStepGiftData();
    GenericRewardsData? GetCurrentGoldenTileQuestStepGenericRewardsData();

    /// <summary>Adds the tiles that were collected in a level.</summary>
    void AddToGoldenTileQueue(int amount);
    int GetRemainingGoldenTileToCompleteStep();

    /// <summary>Counts and pays the tiles that were still in the queue when the game ended, without an animation.</summary>
    void ClaimGoldenTileForGameStart();

    /// <summary>Counts up to this many tiles of the queue. A negative amount puts tiles back if the step has too many.</summary>
    void GetFromGoldenTileQueue(int amount);
    int GetGoldenTile();
    GoldenTileDataForLevel GetGoldenTileDataForLevel();
    int GetGoldMeltingStep();

    /// <summary>1 if the step is full, otherwise 0.</summary>
    int GetStatus();
    int GetGoldenTileQueue();
    int GetGoldenTileQuestStepsCount();
    int GetTotalCollectedGoldenTileCountInEvent();
    void ResetGoldenTileQueue();

    /// <summary>A quest whose time is up ends only when the lobby has shown what it still had to show.</summary>
    void PreventQuestFinish(bool state);
    void SendGaeEventPointsGrantedStat(int amount);

    /// <summary>The player has just come far enough for it.</summary>
    void TryActivateGoldenTileOnFirstLevelToShow();
    string GenerateEventId();
    OnlineGaeEvent CreateGaeEventStat(string action, string creativeTheme);
    string GenerateConfigurationId();

    /// <summary>The player sees that there is something, and at which level it opens.</summary>
    bool ShouldShowLockedGoldenTile();
    int? GetFirstLevelToShow();

    /// <summary>Returns the items of the level that is about to be played; nothing when it has none.</summary>
    List<GoldenItemInLevel>? GetGoldenItemsDataForLevel();
}

/// <summary>Golden tiles of one size.</summary>
/// <param name="size">From 1; counts only without a rule.</param>
/// <param name="modularSize">A rule that finds the size from the level.</param>
public sealed record GoldenItemInLevel(int size, int amount, string? modularSize);

public enum CountType
{
    None = 0,
    Random = 1,
    Specific = 2,
}

public readonly record struct GoldenTileDataForLevel(CountType CountType, int GoldenTileCount);

/// <summary>The statistics' picture of the quest.</summary>
public sealed class OnlineGaeEvent : OnlineSpecialEvent
{
    public int missionIndex, currentMissionTarget, currentMissionProgress;
}
