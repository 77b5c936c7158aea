using Modules.ContentBlocks.Runtime;
using Modules.HoleGame.Runtime.Data;

namespace Nelvora.Game.HoleGame.Catalogue;

/// <summary>Something that an item can do.</summary>
public abstract class ItemBaseCapability
{
    public bool Enabled;
}

public sealed class ItemXpGrantCapability : ItemBaseCapability
{
    public XpGrantClass XpGrantClass;
    public bool applyExtraXpBonus = true;
}

public sealed class ItemGoldenTileCapability : ItemBaseCapability;

/// <summary>A larger copy needs a larger hole.</summary>
public sealed class ItemScaleCapability : ItemBaseCapability;

public sealed class ItemTimeCapability : ItemBaseCapability
{
    /// <summary>Seconds for the level's clock.</summary>
    public int TimeIncrease;
}

public sealed class ItemExtraXpCapability : ItemBaseCapability
{
    /// <summary>In seconds.</summary>
    public int Duration;
    public int XpPluspier;
}

public sealed class ItemBlockerCapability : ItemBaseCapability
{
    public HoleGameBlockerType BlockerType;
}

/// <summary>Kept with the item; no rule reads it.</summary>
public sealed class ItemGoalCapability
{
    public bool Enabled;
}

public sealed class ItemInLevelRewardCapability : ItemBaseCapability
{
    /// <summary>If the hole can't grow large enough for the item, the next smaller one replaces it.</summary>
    public bool Replaceable;
    public string? ReplaceWithId;

    /// <summary>Rewards of one group are counted together on the screen.</summary>
    public string? GoalGroupId;
    public int DefaultCoinsAmount;
}

public sealed class ItemMovementCapability : ItemBaseCapability
{
    public DynamicItemsRules? Rules;
}

public sealed class ItemPowerCapability : ItemBaseCapability
{
    public HoleGameItemPowerType PowerType;
}

/// <summary>Set on the producer itself. The flags say whether others may throw it.</summary>
public sealed class ItemProducerCapability : ItemBaseCapability
{
    public bool CanBeProduced;
    public bool IsGrenade;
}

public sealed class ItemPhysicsCapability : ItemBaseCapability
{
    public RigidbodyFreezeAxes _freezeAxes;
    private int? _cachedConstraints;

    /// <summary>Returns flags for the body: 2, 4 and 8 lock the movement along x, y and z, and 16, 32 and 64 the rotation.</summary>
    public int GetRigidbodyConstraints() => Enabled ? _cachedConstraints ??= ((int)_freezeAxes & 63) << 1 : 0;
}
