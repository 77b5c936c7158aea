using Newtonsoft.Json;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime.Data;
using Quillfen.Nelvora.LiveOps.Runtime.Modules.LiveOps.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.VanityIsland.Runtime;

/// <summary>The backend's description of an island.</summary>
public sealed class VanityIslandLiveOpConfig : ITimedLiveOpData, ILockedLiveOpData
{
    public string? Status { get; set; }
    public long StartDate { get; init; }
    public long EndDate { get; init; }
    public int? Priority { get; set; }
    [JsonProperty("ftue")] public bool ShowFtue { get; init; }
    public VanityIslandSettingsConfig? Settings { get; init; }
    public LiveOpThemeData? Theme { get; init; }
    public VanityIslandStoreConfig? Store { get; set; }

    /// <summary>Beginning with the lowest level.</summary>
    public VanityIslandTokensPerLevelConfig[]? TokensPerLevel { get; init; }

    /// <summary>Goes along with every report.</summary>
    public Dictionary<string, object>? Analytics { get; set; }
    public string? EventType { get; init; }
    public string? EventSubType { get; init; }
}

/// <summary>The things that can be built, and the rewards for them.</summary>
public sealed class VanityIslandStoreConfig
{
    public VanityIslandProductConfig[] Products { get; init; } = [];

    /// <summary>The rewards, one for each stage.</summary>
    [JsonProperty(ItemConverterType = typeof(GenericRewardsJsonConverter))] public List<GenericRewardsData>? StageRewards { get; set; }

    /// <summary>For the whole island.</summary>
    [JsonConverter(typeof(GenericRewardsJsonConverter))] public GenericRewardsData? GrandPrize { get; set; }
}

/// <param name="ItemName">Also the name of its look in the theme.</param>
/// <param name="Stage">The stage, from 1.</param>
/// <param name="Index">The place within the stage.</param>
/// <param name="Price">In the island's tokens.</param>
public sealed record VanityIslandProductConfig(string ItemName, int Stage, int Index, int Price);

/// <summary>The tokens for a won level, by its difficulty.</summary>
/// <param name="MinLevel">The first level with these amounts.</param>
public sealed record VanityIslandTokensPerLevelConfig(int MinLevel, int RegularLevel, int HardLevel, int SuperHardLevel);

/// <param name="InitialTokens">The tokens with which everybody begins.</param>
public sealed record VanityIslandSettingsConfig(long InitialTokens);
