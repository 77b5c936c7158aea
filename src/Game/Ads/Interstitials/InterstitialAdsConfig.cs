/*
 * Holds the remote settings for interstitials as they are read from JSON: whether they are on, the
 * pauses between them, and the moments that may trigger one. InterstitialAdsService asks
 * HasTrigger and GetFrequency, which both look up the entry through Find. DefaultIntValueConverter
 * lets a number that can't be read fall back to a default instead of failing the whole section.
 */
using Nelvora.Core.Texts;
using Newtonsoft.Json;

namespace Nelvora.Game.Ads;

public interface IInterstitialAdsConfig
{
    bool Enabled { get; }
    string? ConfigurationName { get; }
    InterstitialAdsSettings? Settings { get; }
    List<InterstitialAdsDisplayTrigger>? Triggers { get; }

    /// <summary>Every how many times the trigger shows an advertisement; 0 means each time.</summary>
    int GetFrequency(InterstitialAdTrigger trigger);
    bool HasTrigger(InterstitialAdTrigger trigger);
}

/// <summary>Section "interstitialAds".</summary>
public sealed class InterstitialAdsConfig : IInterstitialAdsConfig
{
    [JsonProperty("enabled")] public bool Enabled { get; set; }
    [JsonProperty("configurationName")] public string? ConfigurationName { get; set; }
    [JsonProperty("settings")] public InterstitialAdsSettings? Settings { get; set; }
    [JsonProperty("triggers")] public List<InterstitialAdsDisplayTrigger>? Triggers { get; set; }

    /// <summary>
    /// A trigger without an entry also gives 0, the same as one that shows each time. Ask
    /// HasTrigger first to tell them apart.
    /// </summary>
    public int GetFrequency(InterstitialAdTrigger trigger) => Find(trigger)?.Frequency ?? 0;
    public bool HasTrigger(InterstitialAdTrigger trigger) => Find(trigger) != null;

    private InterstitialAdsDisplayTrigger? Find(InterstitialAdTrigger trigger)
    {
        // Entries hold the trigger as text, so the enum value is turned into its text and compared
        // exactly, including upper and lower case. If a trigger is listed twice, the first entry
        // counts.
        var name = trigger.GetEnumMemberValue();
        return Triggers?.Find(entry => entry.Trigger == name);
    }
}

/// <summary>Pauses are in minutes; 0 stands for none.</summary>
public sealed class InterstitialAdsSettings
{
    /// <summary>
    /// Fractions are allowed: 0.5 is a pause of 30 seconds.
    /// </summary>
    [JsonProperty("cooldown_last_interstitial_ad_min")] public float CooldownLastInterstitialAdMin { get; set; }
    [JsonProperty("cooldown_last_purchase_min")] public float CooldownLastPurchaseMin { get; set; }
    [JsonProperty("cooldown_last_rewarded_ad_min")] public float CooldownLastRewardedAdMin { get; set; }
    [JsonProperty("interstitial_ads_unlock_level")] public int InterstitialAdsUnlockLevel { get; set; }
    [JsonProperty("interstitial_ads_transition_screen_enabled")] public bool TransitionScreenEnabled { get; set; }

    /// <summary>Seconds that one is awaited.</summary>
    [JsonProperty("interstitial_ads_timeout_sec"), JsonConverter(typeof(DefaultIntValueConverter), 3)] public int Timeout { get; set; }
}

public sealed class InterstitialAdsDisplayTrigger
{
    [JsonProperty("trigger")] public string? Trigger { get; set; }
    [JsonProperty("frequency")] public int Frequency { get; set; }
}

/// <summary>Reads numbers, also in quotes. Anything else gives the default.</summary>
public sealed class DefaultIntValueConverter(int defaultValue) : JsonConverter<int>
{
    /// <summary>
    /// With a default of 3, both 5 and "5" give 5, while 2.5, "soon" and null give 3. A whole
    /// number arrives from the reader as a long, which is why the first case asks for that type.
    /// </summary>
    public override int ReadJson(
        JsonReader reader, Type objectType, int existingValue, bool hasExistingValue, Newtonsoft.Json.JsonSerializer serializer) =>
        reader.Value switch
        {
            long number when reader.TokenType == JsonToken.Integer => (int)number,
            string text when int.TryParse(text, out var number) => number,
            _ => defaultValue,
        };

    public override void WriteJson(JsonWriter writer, int value, Newtonsoft.Json.JsonSerializer serializer) => writer.WriteValue(value);
}
