using Nelvora.Game.Outside.Advertising;
using Newtonsoft.Json;

namespace Nelvora.Game.Ads;

/// <summary>One unit of the network that the configuration offers.</summary>
public sealed class AdUnitConfig
{
    [JsonProperty("value")] public string Value { get; set; } = "";

    /// <summary>Seconds that one try may take.</summary>
    [JsonProperty("timeout")] public int TimeOut { get; set; }

    /// <summary>The lowest is tried first.</summary>
    [JsonProperty("priority")] public int Priority { get; set; }
    [JsonProperty("name")] public string Name { get; set; } = "";
}

public sealed class AdUnitsGroup
{
    [JsonProperty("configurationName")] public string? ConfigurationName { get; set; }
    [JsonProperty("data")] public List<AdUnitConfig>? Data { get; set; }
}

/// <summary>The units that serve when the configuration offers none.</summary>
public sealed record AdConstants
{
    public string MaxAndroidBannerAdUnitID { get; init; } = "00000000000000b0";
    public string MaxAndroidInterstitialADUnitID { get; init; } = "00000000000000a1";
    public string MaxAndroidRewardedADUnitID { get; init; } = "00000000000000a2";
    public string MaxSDKKey { get; init; } = new('0', 86);

    public string GetAdUnitId(AdUnitType unit) => unit switch
    {
        AdUnitType.Banner => MaxAndroidBannerAdUnitID,
        AdUnitType.Interstitial => MaxAndroidInterstitialADUnitID,
        AdUnitType.Rewarded => MaxAndroidRewardedADUnitID,
        _ => throw new ArgumentException("Invalid Ad Unit"),
    };
}
