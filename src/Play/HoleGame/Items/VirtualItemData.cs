using Nelvora.Engine;

namespace Nelvora.Game.HoleGame.Items;

/// <summary>How much of an item there is.</summary>
public enum ItemVisibility
{
    /// <summary>Only its record.</summary>
    Culled = 0,
    PhysicsOnly = 1,
    ShadowsOnly = 2,
    Visible = 3,
}

/// <summary>All that is known of an item for a whole level, whether it is seen or not.</summary>
public struct VirtualItemData
{
    /// <summary>The item's index in the level's state.</summary>
    public int DataIndex;

    /// <summary>Among the records.</summary>
    public int VirtualIndex;

    /// <summary>The item is being swallowed or was swallowed. This is never undone.</summary>
    public bool IsConsumed;

    /// <summary>A producer has thrown it.</summary>
    public bool IsInFlight;

    /// <summary>Items of one group come to rest together; -1 for none.</summary>
    public int GroupId;

    /// <summary>The group of blockers that holds the item in place; -1 for none.</summary>
    public int BlockerDependencyGroupId;

    /// <summary>The player must swallow its kind.</summary>
    public bool IsGoal;
    public Quaternion Rotation;
    /// <summary>The place of its shadow; nothing if the light comes from below.</summary>
    public Bounds? ShadowBounds;
    public ItemVisibility VisibilityState;

    /// <summary>Inside the picture, not only near it.</summary>
    public bool IsTrulyVisible;
    public float UnFreezeTime;
    public bool UnFreezeOnAwake, IsPhysicsFrozen, IsReadyToFreeze, WasPhysicsActivated;
    public int ShrunkAmount;
    public bool IsOnMovingPlatform, IsOnConveyorBelt, ShouldBeHidden, IsOnCarrier, IsCarrier;
    public int CarrierItemIndex;

    /// <summary>The item is the top of a tower of its kind, and has the look for that.</summary>
    public bool IsCrown;

    /// <summary>The item stands in water, and floats.</summary>
    public bool IsAfloat;

    /// <summary>Where there is no floor it stays all the same.</summary>
    public bool AutoConsumeDisable;

    public readonly bool IsCarried => IsOnMovingPlatform || IsOnConveyorBelt || IsOnCarrier;
}

/// <summary>Where an item is; for one that doesn't move, where it has always been.</summary>
public record struct VirtualReadOnlyTransformData(Vector3 Position, Bounds Bounds);
