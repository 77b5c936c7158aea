/*
 * Describes small sections of the game configuration as plain classes that Newtonsoft.Json fills
 * by the names in JsonProperty. Those marked IGroupOfKeys hold values that can also travel as
 * single keys, which LocalConfigAsset.AddGroup writes out member by member; the others are taken
 * as a whole. A number or switch missing from the JSON stays 0 or false, and a missing text or
 * collection stays null, so readers can't tell an absent number from a real zero.
 */
using Configuration;
using Modules.Booster.Scripts;
using Modules.InLevelTutorialFlow;
using Modules.LevelChest.Scripts.ImprovedLevelChest.Data;
using Newtonsoft.Json;

namespace Core.NewInitializationFlow;

/// <summary>
/// The ad unit ids are separate for Android and iOS, three formats each, and share one SDK key.
/// Each stays null if the section lacks it.
/// </summary>
public sealed class RootFieldsAdsMigrationSettings : IGroupOfKeys
{
    [JsonProperty("max_android_banner_ad_unit_id")] public string? MaxAndroidBannerAdUnitId { get; set; }
    [JsonProperty("max_android_interstitial_ad_unit_id")] public string? MaxAndroidInterstitialAdUnitId { get; set; }
    [JsonProperty("max_android_rewarded_ad_unit_id")] public string? MaxAndroidRewardedAdUnitId { get; set; }
    [JsonProperty("max_ios_banner_ad_unit_id")] public string? MaxIosBannerAdUnitId { get; set; }
    [JsonProperty("max_ios_interstitial_ad_unit_id")] public string? MaxIosInterstitialAdUnitId { get; set; }
    [JsonProperty("max_ios_rewarded_ad_unit_id")] public string? MaxIosRewardedAdUnitId { get; set; }
    [JsonProperty("max_sdk_key")] public string? MaxSdkKey { get; set; }
}

public sealed class RootFieldsAdsInterstitial : IGroupOfKeys
{
    [JsonProperty("FirstInterLevel")] public int FirstInterLevel { get; set; }
    [JsonProperty("InterLevelInterval")] public int InterLevelInterval { get; set; }
    /// <summary>
    /// RootLevelObjects has no counterpart for this one, unlike for the two above.
    /// </summary>
    [JsonProperty("kvt_interstitial_interval_seconds")] public int KvtInterstitialIntervalSeconds { get; set; }
}

public sealed class RootFieldsBoostersInLevel : IGroupOfKeys
{
    [JsonProperty("IsSuperUndo")] public bool IsSuperUndo { get; set; }
}

public sealed class RootFieldsEventsNelvoMasters : IGroupOfKeys
{
    [JsonProperty("IsCrownMultiplierActive")] public bool IsCrownMultiplierActive { get; set; }
}

public sealed class RootFieldsFeatureTogglesCalendaricGae : IGroupOfKeys
{
    [JsonProperty("CalendricGoldenTileEnabled")] public bool CalendricGoldenTileEnabled { get; set; }
}

public sealed class RootFieldsFeatureTogglesNewStoreSale : IGroupOfKeys
{
    /// <summary>
    /// The two names differ in the case of one letter: JsonProperty is the name inside the section,
    /// with a small s in sale, and RemoteKey is the one used as a single key, which
    /// LiveOpsFeatureFlagConfigData names too. Both have to keep their spelling.
    /// </summary>
    [RemoteKey("StoreSaleConfigEnabled"), JsonProperty("StoresaleConfigEnabled")] public bool StoresaleConfigEnabled { get; set; }
}

public sealed class RootFieldsFeatureTogglesNoAds : IGroupOfKeys
{
    [JsonProperty("NoAdsOffer")] public bool NoAdsOffer { get; set; }
}

public sealed class RootFieldsForceUpdate : IGroupOfKeys
{
    [JsonProperty("ForceUpdate")] public bool ForceUpdate { get; set; }
}

public sealed class RootFieldsDailyPuzzle : IGroupOfKeys
{
    [JsonProperty("DailyQuestUnlockAfter")] public int DailyQuestUnlockAfter { get; set; }
}

public sealed class RootFieldsFeatureTogglesImprovedCalendricGae
{
    /// <summary>
    /// UpdateAdminOnlyRuntimeDataCommand copies this to the live event flags when the section is
    /// present; without the section the earlier kind stays.
    /// </summary>
    [JsonProperty("gaeKind")] public GaeKind GaeKind { get; set; }
}

public sealed class RootFieldsLives : IGroupOfKeys
{
    [JsonProperty("FirstLimitlessLifeDurationAsSeconds")] public int FirstLimitlessLifeDurationAsSeconds { get; set; }
    [JsonProperty("IsLife")] public bool IsLife { get; set; }
    [JsonProperty("LifeRefillDurationInSeconds")] public int LifeRefillDurationInSeconds { get; set; }
    [AdminOnly, JsonProperty("LimitlessLifeDuration")] public int LimitlessLifeDuration { get; set; }
    [JsonProperty("MaxLifeCount")] public int MaxLifeCount { get; set; }
}

public sealed class RootFieldsBlueHearts
{
    [JsonProperty("IsBlueHeart")] public bool IsBlueHeart { get; set; }
    /// <summary>
    /// The JSON name has Life in it and the property doesn't; the JSON name is the one that counts
    /// for reading.
    /// </summary>
    [JsonProperty("BlueHeartLifeRefillDurationInSeconds")] public int BlueHeartRefillDurationInSeconds { get; set; }
    [JsonProperty("MaxBlueHeartCount")] public int MaxBlueHeartCount { get; set; }
}

public sealed class RootFieldsRateUs : IGroupOfKeys
{
    /// <summary>Not used: the levels are in RateUsConfigData. But the game doesn't start without it.</summary>
    [JsonProperty("rate_us_show_level")] public int RateUsShowLevel { get; set; }
}

public sealed class RootFieldsSettingsCenter : IGroupOfKeys
{
    [JsonProperty("CleanGameDataAvailable")] public bool CleanGameDataAvailable { get; set; }
    [AdminOnly, JsonProperty("zendesk_support")] public bool ZendeskSupport { get; set; }
}

public sealed class RootFieldsBoardBehavior : IGroupOfKeys
{
    [JsonProperty("OrderGeneratorOption")] public OrderGeneratorOption OrderGeneratorOption { get; set; }
}

public sealed class RootFieldsLevelsProgressionSettings : IGroupOfKeys
{
    [JsonProperty("EnableSecondFullRandomLevels")] public bool EnableSecondFullRandomLevels { get; set; }
    /// <summary>
    /// RootFieldsBoardBehavior has a member with the same JSON name. Both are groups, so if both
    /// yield the same key, a shipped configuration may fill only one of them, or the Add in
    /// LocalConfigAsset.AddGroup throws.
    /// </summary>
    [JsonProperty("OrderGeneratorOption")] public OrderGeneratorOption OrderGeneratorOption { get; set; }
}

public sealed class RootFieldsStoreSaleConfig : IGroupOfKeys
{
    /// <summary>
    /// Counted in hours, while the next value is in days.
    /// </summary>
    [JsonProperty("SaleDurationAsHours")] public int SaleDurationAsHours { get; set; }
    [JsonProperty("SaleStartsNDaysLater")] public int SaleStartsNDaysLater { get; set; }
}

/// <summary>The chests that fill with won levels.</summary>
public sealed class RootFieldsImprovedLevelChestConfig
{
    [JsonProperty("loopingLastChestCount")] public int LoopingLastChestCount { get; set; }
    [JsonProperty("levelChestRewards")] public List<LevelChestReward>? LevelChestRewards { get; set; }
}

public sealed class RootFieldsTutorials
{
    /// <summary>
    /// The converter is given for the dictionary as a whole and names both its key and value type,
    /// so they must change together with the property's type.
    /// </summary>
    [JsonProperty("boosterTutorials"), JsonConverter(typeof(DictionaryEnumKeyJsonConverter<BoosterType, BoosterTutorialData>))]
    public Dictionary<BoosterType, BoosterTutorialData>? BoosterTutorialDataByType { get; set; }
    [JsonProperty("ftueTutorials")] public Dictionary<string, InLevelTutorialData>? InLevelTutorialDataByFeatureToggleName { get; set; }
}
