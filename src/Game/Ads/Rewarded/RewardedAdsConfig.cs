using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Nelvora.Game.Ads;

public static class RewardedAdsConsts
{
    public const string LevelWon = "levelWon", OutOfSpace = "outOfSpace",
        OutOfLives = "outOfLives", OutOfTime = "outOfTime", BombExploded = "bombExploded",
        SaveThePiggyCooldown = "saveThePiggyCooldown", SaveThePiggyHint = "saveThePiggyHint", PreBoosterRv = "preLevel";

    /// <summary>Videos of small games don't count towards the day's common limit.</summary>
    public static bool IsSecondaryLoopPlacement(string name) => name is SaveThePiggyCooldown or SaveThePiggyHint;
}

/// <summary>Section "rewardedAdsV2": where videos are offered, and how many a day.</summary>
public sealed class RewardedAdsConfigData
{
    [JsonProperty("general")] public RewardedAdsDataSettings? RewardedAdsDataSettings { get; set; }

    /// <summary>By the name of the placement. Each placement reads its own settings.</summary>
    [JsonProperty("placementConfig")] public Dictionary<string, JToken>? PlacementsConfigData { get; set; }
}

public sealed class RewardedAdsDataSettings
{
    /// <summary>How long the player waits for a video.</summary>
    public int LoadingTimeInSeconds { get; set; }
    public int GlobalCapLimitPerDay { get; set; }

    /// <summary>The time when the day begins, in milliseconds after midnight.</summary>
    [JsonProperty("adResetTimeUTC")] public long AdResetTimeUtc { get; set; }
    public string? ConfigurationName { get; set; }
}

/// <summary>Section "secondaryRewardedAds": the offers of a small game, in words of their own.</summary>
public sealed class SecondaryRewardedAdsConfigData
{
    [JsonProperty("general")] public SecondaryRewardedAdsGeneralConfig? General { get; set; }
    [JsonProperty("placementConfig")] public Dictionary<string, SecondaryRewardedAdsPlacementConfig>? PlacementConfig { get; set; }
}

public sealed class SecondaryRewardedAdsGeneralConfig
{
    [JsonProperty("loadingTimeInSeconds")] public int LoadingTimeInSeconds { get; set; }
}

public sealed class SecondaryRewardedAdsPlacementConfig
{
    [JsonProperty("resetTimeUTC")] public long ResetTimeUTC { get; set; }
    [JsonProperty("triggerCap")] public int TriggerCap { get; set; }
}

/// <summary>Brings the small game's offers among the others.</summary>
public static class SecondaryRewardedAdsMapper
{
    public static readonly IReadOnlyDictionary<string, string> PlacementNameMapping = new Dictionary<string, string>
    {
        ["skipCooldown"] = RewardedAdsConsts.SaveThePiggyCooldown,
        ["watchHint"] = RewardedAdsConsts.SaveThePiggyHint,
    };

    public static void MergeIntoRewardedAdsConfig(RewardedAdsConfigData? rewardedAdsConfig, SecondaryRewardedAdsConfigData? secondaryConfig)
    {
        if (rewardedAdsConfig == null || secondaryConfig?.PlacementConfig is not { } offers)
            return;
        rewardedAdsConfig.PlacementsConfigData ??= [];
        foreach (var (key, offer) in offers)
        {
            if (PlacementNameMapping.TryGetValue(key, out var name) && CreatePlacementData(name, offer) is { } data)
                rewardedAdsConfig.PlacementsConfigData[name] = JToken.FromObject(data);
        }
        if (secondaryConfig.General is { } general && rewardedAdsConfig.RewardedAdsDataSettings is { } settings)
            settings.LoadingTimeInSeconds = general.LoadingTimeInSeconds;
    }

    /// <summary>Valid from the first level on, without an end. Returns null for a name that doesn't belong to the small game.</summary>
    public static IRewardedAdsPlacementData? CreatePlacementData(string placementName, SecondaryRewardedAdsPlacementConfig config) =>
        placementName switch
        {
            RewardedAdsConsts.SaveThePiggyCooldown =>
                new SaveThePiggyCooldownRewardedAdsPlacementData { MinLevel = 1, CapLimit = config.TriggerCap, ResetTimeUTC = config.ResetTimeUTC },
            RewardedAdsConsts.SaveThePiggyHint =>
                new SaveThePiggyHintRewardedAdsPlacementData { MinLevel = 1, CapLimit = config.TriggerCap, ResetTimeUTC = config.ResetTimeUTC },
            _ => null,
        };
}
