using MessagePack;
using Newtonsoft.Json;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.MergeGameEngine.Runtime;

/// <summary>The initial state of a cell, and the item on it.</summary>
public sealed record BoardCellData
{
    public CellType Type { get; init; }
    public string? ItemId { get; init; }
}

/// <summary>A step of a chain. Merging follows the order of the list, and boosts use <see cref="Index"/>.</summary>
public sealed record ChainItemData
{
    public int Index { get; init; }
    public string? ItemId { get; init; }
}

[MessagePackObject]
public sealed record ProduceItemData
{
    [Key(0)] public string? ItemId { get; init; }
}

[MessagePackObject]
public sealed record SpawnItemData
{
    [Key(0)] public string? ItemId { get; init; }

    /// <summary>The number of these items that are still in stock.</summary>
    [Key(1), JsonProperty("numItemsInCycle")] public int NumItemsInCycles { get; set; }
}

/// <summary>An item of the catalogue. It can do everything for which it has data that are switched on.</summary>
public sealed record BoardItemData
{
    [JsonProperty("idCapability")] public ItemIdCapability? ItemIdCapability { get; init; }
    public NameCapability? NameCapability { get; init; }
    public AssetCapability? AssetCapability { get; init; }
    public LocalizationCapability? LocalizationCapability { get; init; }
    public RemoveCapability? RemoveCapability { get; init; }
    public MergeCapability? MergeCapability { get; init; }

    /// <summary>Without effect: an item's lock decides whether it can be dragged.</summary>
    public InteractionConstraintCapability? InteractionConstraintCapability { get; init; }
    public ResourceCapability? ResourceCapability { get; init; }

    /// <summary>Without effect: every item with rewards can be collected.</summary>
    public CollectableCapability? CollectableCapability { get; init; }
    public SpawnCapability? SpawnCapability { get; init; }
    public ProduceCapability? ProduceCapability { get; init; }
}

public abstract record BaseCapability { public bool Enabled { get; init; } }

public sealed record ItemIdCapability : BaseCapability { public string? Id { get; init; } }
public sealed record NameCapability : BaseCapability { public string? Name { get; init; } }
public sealed record AssetCapability : BaseCapability { public string? AssetKey { get; init; } }
public sealed record LocalizationCapability : BaseCapability { public string? LocalizationKey { get; init; } }
public sealed record RemoveCapability : BaseCapability { public bool IsRemovable { get; init; } }
public sealed record InteractionConstraintCapability : BaseCapability { public bool DisableDragging { get; init; } }
public sealed record CollectableCapability : BaseCapability { public bool IsCollectable { get; init; } }

public sealed record MergeCapability : BaseCapability
{
    public MergeType MergeType { get; init; }
    public string? SpecificMergeItem { get; init; }
}

public sealed record ResourceCapability : BaseCapability
{
    /// <summary>The rewards for collecting the item.</summary>
    [JsonConverter(typeof(GenericRewardsJsonConverter))] public GenericRewardsData? Rewards { get; init; }
}

public sealed record SpawnCapability : BaseCapability
{
    public List<SpawnItemData> Items { get; init; } = [];
    public SpawnerType Type { get; init; }
}

public sealed record ProduceCapability : BaseCapability { public List<ProduceItemData> Items { get; init; } = []; }
