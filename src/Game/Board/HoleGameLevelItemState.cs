namespace Modules.HoleGame.Runtime.Data;

/// <summary>One item of the running level. Copies share its lists.</summary>
public sealed record HoleGameLevelItemState
{
    public int Index;
    public string Id;
    public Vector3 SpawnPosition, SpawnRotation;
    public float SpawnScale;

    /// <summary>Swallowed or removed.</summary>
    public bool Consumed;
    public bool IsGrouped;
    public int GroupId, BlockerDependencyGroupId;

    /// <summary>Stands at a free place that is found when it comes.</summary>
    public bool ShouldRandomizePosition;

    /// <summary>The item isn't in the level file, or has another place there, so restoring a level must use the stored data alone.</summary>
    public bool DiffersFromLevelFile;
    public bool ActivatePhysicsOnAwake;
    public int ShrunkAmount;

    /// <summary>What a wave on its way will make of <see cref="ShrunkAmount"/>. It is saved, since the player has already paid for it.</summary>
    public int DueShrunkAmount;
    public bool IsInLevelReward, ShouldRandomizeAroundPlayer, IsDlbTreatment;

    /// <summary>The step with which a moving item continues.</summary>
    public int CurrentMovementStep;
    public float StepProgress;
    public bool Hidden, IsDynamicItem, IsOnCarrier, IsOnMovingPlatform;
    public Vector3 CarrierRelativeOffset;
    public List<string>? ProducedItemIds;
    public bool IsInFlight;

    /// <summary>The id of the element in the level file.</summary>
    public string? LayoutId;

    /// <summary>The place in the level file, wherever the item has been pushed since. Null for items that came otherwise.</summary>
    public Vector3? LayoutPosition;

    /// <summary>The reward that is shown on it.</summary>
    public object? RewardToolTipData;

    public HoleGameLevelItemState(
        string id, Vector3 spawnPosition, Vector3 spawnRotation, float spawnScale, bool isGrouped, int groupId, int blockerDependencyGroupId,
        int shrunkAmount, bool shouldRandomizePosition)
    {
        Id = id;
        SpawnPosition = spawnPosition;
        SpawnRotation = spawnRotation;
        SpawnScale = spawnScale;
        IsGrouped = isGrouped;
        GroupId = groupId;
        BlockerDependencyGroupId = blockerDependencyGroupId;
        ShrunkAmount = shrunkAmount;
        ShouldRandomizePosition = shouldRandomizePosition;
        DiffersFromLevelFile = shouldRandomizePosition;
    }
}
