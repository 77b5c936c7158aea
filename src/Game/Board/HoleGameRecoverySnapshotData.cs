using MessagePack;
using Modules.Booster.Scripts;
using Modules.HoleGame.SharedData;
using Nelvora.Game.HoleGame.Catalogue;

namespace Modules.HoleGame.Runtime.Recovery.Data;

/// <summary>A running level as it is kept for the next start of the game.</summary>
[MessagePackObject]
public sealed class LevelRecoverySnapshot
{
    [Key(0)] public HoleGameRecoverySnapshotData? HoleGameRecoverySnapshotData;

    /// <summary>The data of other parts of the game, by their names.</summary>
    [Key(2)] public Dictionary<string, string>? GameState;
    [Key(3)] public int Progress;
    [Key(4)] public bool IsInEgt;
    [Key(5)] public int SnapshotVersion;

    /// <summary>How much experience each size of the hole takes in this level.</summary>
    [Key(6)] public int[]? TreatedXpValues;
}

[MessagePackObject]
public sealed class HoleGameRecoverySnapshotData
{
    [Key(0)] public HoleGameRecoveryLevelLayout? HoleGameLayout;

    // With the seconds that each has left.
    [Key(1)] public Dictionary<BoosterType, float>? ActiveBoosters;
    [Key(2)] public Dictionary<int, float>? ActivePreBoosters;
    [Key(3)] public string? AssetPath;
    [Key(4)] public int LevelId;

    /// <summary>The level was lost when it was kept.</summary>
    [Key(5)] public int? LoseReason;
    [Key(6)] public Dictionary<string, List<HoleGameRecoveryRewardsMapItem>>? InLevelRewardsMap;
    [Key(7)] public bool WinStreakPreboostersCreated;
    [Key(8)] public Dictionary<int, Dictionary<string, object?>>? DlbAnalyticsCache;
    [Key(9)] public Dictionary<HoleGameItemPowerType, float>? ActivePowers;
    [Key(10)] public Dictionary<int, float>? ActiveProducers;
}

[MessagePackObject]
public sealed class HoleGameRecoveryLevelLayout
{
    [Key(0)] public List<HoleGameRecoveryLevelLayoutElement>? Elements;
    [Key(1)] public HoleGamePlayerRecoveryData? PlayerRecoveryData;
    [Key(2)] public HoleGameRecoveryBlockersData? GoalBlockersRecoveryData;
    [Key(3)] public HoleGameMovingPlatformRecoveryData? MovingPlatformRecoveryData;
    [Key(4)] public HoleGameCarrierRecoveryData? CarrierRecoveryData;
}

[MessagePackObject]
public sealed class HoleGamePlayerRecoveryData
{
    [Key(0)] public int PlayerLevel;
    [Key(1)] public float PlayerXp;
    [Key(2)] public Vector3 SpawnPosition;
}

/// <summary>By group; groups of different kinds may share a number.</summary>
[MessagePackObject]
public sealed class HoleGameRecoveryBlockersData
{
    [Key(0)] public Dictionary<int, List<HoleGameRecoveryBlockersGroupData>>? GoalBlockersData;
}

[MessagePackObject]
public sealed class HoleGameRecoveryBlockersGroupData
{
    [Key(0)] public int BlockerType;
    [Key(1)] public int GoalProgress;
    [Key(2)] public int BlockerGroupId;
    [Key(3)] public int BlockerGoalAmount;
    [Key(4)] public string? BlockerGoalType;
    [Key(5)] public bool AnimationShown;
}
