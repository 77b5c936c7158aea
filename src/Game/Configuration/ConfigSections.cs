/*
 * Holds the shapes that sections of the game configuration take when Newtonsoft.Json reads them;
 * there is no logic here. Where a property carries a JsonProperty name, that name is the contract
 * with the JSON and the C# name is free to change. A key missing from the JSON leaves the property
 * as constructed: null for texts, lists and nested objects, and 0 or false for nearly all plain
 * numbers and switches.
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Converters;
using Newtonsoft.Json.Linq;

namespace Core.NewInitializationFlow;

/// <summary>Which kind of quest for golden tiles there is.</summary>
public enum GaeKind
{
    /// <summary>
    /// The numbers matter: without a converter Newtonsoft.Json writes an enum as its number, so
    /// renumbering changes the meaning of existing values.
    /// </summary>
    Disabled = 0,
    UserTriggeredGae = 1,
    CalendricGae = 2,
    ImprovedCalendricGae = 3,
}

/// <summary>Which kind of prizes there is for wins in a row. "Lucky start" doesn't depend on it.</summary>
public enum WinStreakKind
{
    None = 0,
    Default = 1,
    /// <summary>
    /// The value 2 has no name here, so numbering the members consecutively would change what 3
    /// means.
    /// </summary>
    Calendric = 3,
}

/// <summary>
/// Written as the member's name, such as "LuckyRandom", so here it is renaming a member that breaks
/// existing JSON.
/// </summary>
[JsonConverter(typeof(StringEnumConverter))]
public enum OrderGeneratorOption
{
    FullRandom = 0,
    LuckyRandom = 1,
    Algorithm = 2,
}

/// <summary>The limit is a number as text.</summary>
public sealed class CardsTradingConfig
{
    /// <summary>
    /// Being text, it can be null or not a number, so whoever uses it has to parse it.
    /// </summary>
    [JsonProperty("limit")] public string? Limit { get; set; }
    [JsonProperty("resetsAtUtc")] public string? ResetsAtUtc { get; set; }
    [JsonProperty("groupLink")] public string? GroupLink { get; set; }
    [JsonProperty("enabled")] public bool Enabled { get; set; }
}

public sealed class ClientFiles
{
    [JsonProperty("profanity")] public ClientFilesData? ProfanityData { get; set; }
}

public sealed class ClientFilesData
{
    [JsonProperty("url")] public string? Url { get; set; }
}

/// <summary>Times are in minutes unless the name says otherwise. Missing settings leave the tickets' present values unchanged.</summary>
public sealed class DailyPuzzleSettings
{
    /// <summary>
    /// A plain int can't show that its key was missing: absent and 0 both read as 0.
    /// </summary>
    [JsonProperty("dailyQuestUnlockLevel")] public int DailyQuestUnlockLevel { get; set; }
    [JsonProperty("totalNumberOfDpLives")] public int TotalNumberOfDpLives { get; set; }
    [JsonProperty("timeToRefill")] public int TimeToRefill { get; set; }
    [JsonProperty("moreTimeCost")] public int MoreTimeCost { get; set; }
    [JsonProperty("playOnCost")] public int PlayOnCost { get; set; }
    [JsonProperty("maxCostForSkippingCooldown")] public int MaxCostForSkippingCooldown { get; set; }
    [JsonProperty("minCostForSkippingCooldown")] public int MinCostForSkippingCooldown { get; set; }
    [JsonProperty("intervals")] public int Intervals { get; set; }
    [JsonProperty("intervalReduction")] public int IntervalReduction { get; set; }
    [JsonProperty("isSkipInCoinsEnabled")] public bool IsSkipInCoinsEnabled { get; set; }
    /// <summary>
    /// Null means that the key was absent, so 0 stays usable as a real setting. The same goes for
    /// the other nullable settings below.
    /// </summary>
    [JsonProperty("adCooldownReduction")] public int? AdCooldownReduction { get; set; }
    [JsonProperty("adsResetTime")] public int? AdsResetTime { get; set; }
    [JsonProperty("adsCapping")] public int? AdsCapping { get; set; }
    [JsonProperty("isReduceInAdsEnabled")] public bool? IsReduceInAdsEnabled { get; set; }
    [JsonProperty("isRandomSeed")] public bool? IsRandomSeedInDailyPuzzle { get; set; }
    [JsonProperty("vorlandaModeZoom")] public string? VorlandaModeZoom { get; set; }
    /// <summary>
    /// Without a JsonProperty the property's own name is the JSON key, so renaming this one or the
    /// next changes what is read.
    /// </summary>
    public int OnLevelFailAddXSeconds { get; set; }
    /// <summary>
    /// Stays 5 when the key is missing, unlike its neighbours; an explicit 0 gives 0.
    /// </summary>
    public int MissClickReduceXSeconds { get; set; } = 5;
}

public sealed class LotusCorrectionEnabled : IGroupOfKeys
{
    /// <summary>
    /// The key repeats the class name: {"LotusCorrectionEnabled": true} sets Enabled to true.
    /// </summary>
    [JsonProperty("LotusCorrectionEnabled")] public bool Enabled { get; set; }
}

public sealed class NelvoMasterRemovalRoomCompleteEnabled : IGroupOfKeys
{
    [JsonProperty("NelvoMasterRemovalRoomCompleteEnabled")] public bool Enabled { get; set; }
}

public sealed class BadgeConfigDataModel
{
    [JsonProperty("Version")] public string? Version { get; set; }
    [JsonProperty("badgeConfigs")] public List<BadgeConfig>? BadgeConfigs { get; set; }
    [JsonProperty("enabled")] public bool Enabled { get; set; }
    [JsonProperty("goldsByRank")] public List<int>? GoldsByRank { get; set; }
}

public sealed class BadgeConfig
{
    [JsonProperty("badgeType")] public string? BadgeType { get; set; }
    [JsonProperty("enabled")] public bool Enabled { get; set; }
    [JsonProperty("segments")] public List<int>? Segments { get; set; }
}

public sealed class PreBoosterPlacement
{
    [JsonProperty("min_layer")] public int MinLayer { get; set; }
    [JsonProperty("max_layer")] public int MaxLayer { get; set; }
}

/// <summary>What is bought with money.</summary>
public sealed class HardCurrencyProductsConfig
{
    [JsonProperty("realCurrencyProducts")] public Dictionary<string, HardCurrencyProductConfig>? RealCurrencyProducts { get; set; }
}

public sealed class HardCurrencyProductConfig
{
    [JsonProperty("configuration_id")] public string? ConfigurationId { get; set; }
    [JsonProperty("description")] public string? Description { get; set; }
    /// <summary>
    /// A float holds most decimal prices only approximately: 4.99 becomes about 4.9899998.
    /// </summary>
    [JsonProperty("price")] public float Price { get; set; }
    [JsonProperty("sku")] public string? SKU { get; set; }
}

public sealed class BoosterTutorialData
{
    [JsonProperty("localization_key")] public string? LocalizationKey { get; set; }
    [JsonProperty("split_index")] public int SplitIndex { get; set; }
    [JsonProperty("trigger_tile_count")] public int TriggerTileCount { get; set; }
    /// <summary>
    /// The values have to be whole numbers; a nested object under one of these keys makes the
    /// reading fail.
    /// </summary>
    [JsonProperty("additional_parameters")] public Dictionary<string, int>? AdditionalParameters { get; set; }
}

/// <summary>Free-form settings of one booster, which only the code for its effect understands.</summary>
public sealed class GenericBoosterConfig
{
    /// <summary>
    /// JToken keeps whatever JSON a key holds, so a number and a nested object can stand side by
    /// side. The reader converts a value to the type it expects, for example with ToObject.
    /// </summary>
    [JsonProperty("metadata")] public Dictionary<string, JToken>? Metadata { get; set; }
}

/// <summary>The same for what is taken along into a level.</summary>
public sealed class GenericPreBoosterConfig
{
    [JsonProperty("metadata")] public Dictionary<string, JToken>? Metadata { get; set; }
}
