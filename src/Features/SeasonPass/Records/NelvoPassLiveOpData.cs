using Newtonsoft.Json;
using Quillfen.Nelvora.LiveOps.Runtime.Data;
using Quillfen.Nelvora.LiveOps.Runtime.Modules.LiveOps.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.NelvoPassV2.Data;

/// <summary>A pass from the backend: the "data" of content/events/treasureCove.json. All views of one pass share the same object.</summary>
public sealed class NelvoPassLiveOpData : ITimedLiveOpData
{
    public string EventId { get; set; } = "";

    /// <summary>The id of the season. Perks for the whole season are saved under it.</summary>
    public string ParentEventId { get; set; } = "";
    public int SubEventIndex { get; set; }
    public long StartDate { get; set; }
    public long EndDate { get; set; }
    public int? Priority { get; set; }
    public string EventType { get; set; } = "";
    public string EventSubType { get; set; } = "";
    public string Status { get; set; } = "";
    public NelvoPassLiveOpState State { get; set; } = new();
    public NelvoPassLiveOpConfig Config { get; set; } = new();
    public NelvoPassLiveOpSettings Settings { get; set; } = new();
    public List<LiveOpTriggerData>? DisplayTriggers { get; set; }
    public LiveOpThemeData? Theme { get; set; }
    public LiveOpThemeData? NextSubEventTheme { get; set; }
    public NelvoPassAnalytics? Analytics { get; set; }
}

/// <summary>How far the player is. Points are counted from the event's first day, over all missions.</summary>
public sealed class NelvoPassLiveOpState
{
    public string EventId { get; set; } = "";

    /// <summary>The mission that the next points are for.</summary>
    public int MissionIndex { get; set; }
    public int BonusVaultFirstMissionIndex { get; set; }
    public int CurrentAmount { get; set; }
    public string EventType { get; set; } = "";
    public NelvoPassMetaData? MetaData { get; set; }
}

public sealed class NelvoPassMetaData
{
    public long LastTimeUpdate { get; set; }
}

public sealed class NelvoPassLiveOpConfig
{
    public List<NelvoPassMission> Missions { get; set; } = [];
}

/// <summary>One step of the track. The first one is reached from the beginning.</summary>
public sealed class NelvoPassMission
{
    public bool IsCheckpoint { get; set; }
    public int MissionIndex { get; set; }
    public int StartPoint { get; set; }
    public int TargetPoint { get; set; }

    /// <summary>True if the mission fills the vault at the end of the track.</summary>
    public bool IsBonusVault { get; set; }

    /// <summary>Coins for the vault.</summary>
    [JsonProperty("vaultPoints")] public int BonusVaultPoints { get; set; }

    /// <summary>For players who have bought the pass.</summary>
    [JsonConverter(typeof(GenericRewardsJsonConverter))] public GenericRewardsData? PaidRewards { get; set; }
    [JsonConverter(typeof(GenericRewardsJsonConverter))] public GenericRewardsData? FreeRewards { get; set; }
}

public sealed class NelvoPassLiveOpSettings
{
    public string PassOfferSKU { get; set; } = "";

    /// <summary>The kind of reward in the vault.</summary>
    public string RewardType { get; set; } = "";
    public int VaultMaxSize { get; set; }
    public int VaultCoinsEachInterval { get; set; }

    /// <summary>The number of days after the end in which rewards can be claimed.</summary>
    public int RewardsExpirationDays { get; set; }
    [JsonProperty("bonusVaultFirstMissionIndex")] public int VaultFirstMissionIndex { get; set; }

    /// <summary>The vault can be had before it is full.</summary>
    public bool AllowPartialVaultCollection { get; set; }

    /// <summary>The perks that a buyer has for the whole season, by the names that <see cref="Perks.Runtime.PerksService"/> knows.</summary>
    public List<string> Perks { get; set; } = [];
}

public sealed class NelvoPassAnalytics
{
    [JsonProperty("configuration_name")] public string? ConfigName { get; set; }
    public NelvoPassActions? Actions { get; set; }
}

public sealed class NelvoPassActions
{
    [JsonProperty("attempt_win")] public NelvoPassAction? Action { get; set; }
}

public sealed class NelvoPassAction
{
    public int Points { get; set; }
}
