using Modules.HoleGame.Runtime.Data;
using Nelvora.Engine.Boards;
using Nelvora.Engine.Drawing;
using Newtonsoft.Json;

namespace Nelvora.Game.HoleGame.Catalogue;

/// <summary>One kind of item: how large a hole it needs, and what it can do.</summary>
public sealed class HoleGameItemConfig
{
    public string? Id;

    /// <summary>True if the other items of its group ride on it.</summary>
    public bool IsCarrier;
    public Sprite? Thumbnail;

    /// <summary>The picture of a single copy, without the mark for things that come in many colours.</summary>
    [JsonIgnore] public Sprite? Single;

    /// <summary>The first size of the hole that can swallow the item.</summary>
    public int MinHoleSize;
    public HoleGameVisualItemConfig VisualItemConfig = new();
    public ItemXpGrantCapability XpGrantCapability = new() { Enabled = true };
    public ItemGoldenTileCapability? GoldenTileCapability;
    public ItemScaleCapability? ScaleCapability;
    public ItemTimeCapability? TimeCapability;
    public ItemExtraXpCapability? extraXpCapability;
    public ItemBlockerCapability? BlockerCapability;
    public ItemGoalCapability? GoalItemCapability;
    public ItemInLevelRewardCapability? InLevelRewardCapability;
    public ItemMovementCapability? MovementCapability;
    public ItemPowerCapability? powerCapability;
    public ItemProducerCapability? ProducerCapability;
    public ItemPhysicsCapability? physicsCapability;

    /// <summary>True if the item ends the level, or plays a trick on the hole that swallows it.</summary>
    [JsonIgnore]
    public bool IsHarmful => BlockerCapability is { Enabled: true, BlockerType: HoleGameBlockerType.Bomb } || powerCapability is { Enabled: true };

    [JsonIgnore] public Sprite? LoadedThumbnail { get => Thumbnail; set => Thumbnail = value; }
    [JsonIgnore] public bool HasLoadedAssets => Thumbnail != null;
}

/// <summary>How an item shows itself and feels the hole.</summary>
public sealed class HoleGameVisualItemConfig
{
    public bool IgnoreOtherItems;
    public bool ShouldIgnoreMagnet;

    /// <summary>Neither the level's shrink factor nor the item's own scale changes how large a hole it needs.</summary>
    public bool ShouldIgnoreSrink;
    public float PullGravitationMultiplier = 1;

    public bool UnfreezeOnAwake;

    /// <summary>A second mesh, by its name on the board.</summary>
    public string? SubMesh;
    public BoardMaterial[]? SubMeshMaterials;

    /// <summary>Stands on the item as long as it is seen.</summary>
    public SceneObject? Effect;
    public string? OnConsumeEffectId;
}
