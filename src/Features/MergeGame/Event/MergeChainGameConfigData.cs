using System.Runtime.Serialization;
using Newtonsoft.Json;
using Quillfen.Nelvora.MergeGameEngine.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.MergeChainGame.Runtime;

/// <summary>The "miniGameConfig" of the event: the items of the board, its start, and the wishes.</summary>
public sealed record MergeChainGameConfigData
{
    /// <summary>Without effect: the boost sets the cost of a tap.</summary>
    public int CostPerTap { get; init; }

    /// <summary>Without effect: the player claims rewards by hand.</summary>
    public bool IsOrderAutoClaimed { get; init; }

    /// <summary>Without effect: items stay after a wish is granted.</summary>
    public bool IsItemRemovedWhenOrderCompleted { get; init; }
    public int MinEnergyAmountForBadge { get; init; }
    public List<BoardItemData> Items { get; init; } = [];
    public List<List<BoardCellData>> Board { get; init; } = [];
    public Dictionary<string, List<ChainItemData>> Chains { get; init; } = [];
    [JsonProperty("orders")] public OrdersData OrdersData { get; init; } = new();
    [JsonProperty("powerBoost")] public PowerBoostConfig? PowerBoostConfig { get; init; } = new();
}

public sealed record OrdersData
{
    public List<OrderData> Orders { get; init; } = [];

    /// <summary>Without effect.</summary>
    public List<string>? Next { get; init; }
}

/// <summary>A wish: it comes true when its item is made.</summary>
public sealed record OrderData
{
    public string OrderId { get; init; } = "";

    /// <summary>What the metrics call its reward.</summary>
    public string? Type { get; init; }

    /// <summary>The wishes that must be fulfilled before this one.</summary>
    public List<string> BlockedBy { get; init => field = value ?? []; } = [];
    public List<string> Items { get; init; } = [];
    [JsonConverter(typeof(GenericRewardsJsonConverter))] public GenericRewardsData? Rewards { get; init; }

    [JsonIgnore] public string Item => Items[0];
    [JsonIgnore] public bool IsMilestone => Rewards?.Rewards is { Count: > 0 };
}

/// <summary>The settings of the boost, with which a tap costs more energy and brings a better item.</summary>
public sealed record PowerBoostConfig
{
    [JsonProperty("powerBoostEnabled")] public bool Enabled { get; init; }

    /// <summary>Null only if the event says nothing about boosts.</summary>
    [JsonProperty] public List<MultiplierConfig> Multipliers { get; private set; } = null!;

    [OnDeserialized] internal void OnRead(StreamingContext _) => Multipliers ??= [new()];
}

public sealed record MultiplierConfig
{
    public int Multiplier { get; init; } = 1;

    /// <summary>The level in the main chain of the item that unlocks the boost.</summary>
    public int UnlockLevel { get; init; }
    public string? ItemId { get; init; }
}

/// <summary>The player's saved state in the event.</summary>
public sealed record MergeChainGameStateData
{
    [JsonProperty("shapshot")] public string? Shapshot { get; set; }

    /// <summary>The items that the player has had on the board.</summary>
    [JsonProperty("analytics_reported_for_items")] public List<string> AnalyticsReportedForItems { get; init; } = [];
    [JsonProperty("orders_balance")] public OrdersBalanceData OrdersBalance { get; init; } = new();
    [JsonProperty("multiplier_balance")] public MultiplierBalanceData MultiplierBalance { get; init; } = new();
}

public sealed record OrdersBalanceData
{
    [JsonProperty("completed_orders")] public List<string> CompletedOrders { get; init; } = [];
    [JsonProperty("claimed_orders")] public List<string> ClaimedOrders { get; init; } = [];

    /// <summary>The rewards that each wish has paid. An empty list is read as null.</summary>
    [JsonProperty("claimed_rewards"), JsonConverter(typeof(GenericRewardsJsonConverter))]
    public List<GenericRewardsData> ClaimedRewards { get; init => field = value ?? []; } = [];
}

public sealed record MultiplierBalanceData
{
    [JsonProperty("selected_multiplier")] public int SelectedMultiplier { get; set; } = MergeChainLiveOpConst.Multiplier.DefaultMultiplier;
    [JsonProperty("unlocked_multiplier")] public int UnlockedMultiplier { get; set; } = MergeChainLiveOpConst.Multiplier.DefaultMultiplier;
}
