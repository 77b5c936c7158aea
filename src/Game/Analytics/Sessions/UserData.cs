using Data.DataBaseNS;
using Logger.Services;
using Modules.LegalPermissions.Scripts;
using Newtonsoft.Json;

namespace Nelvora.Game.Analytics;

/// <summary>The player's data in statistics. The names are those of the stored record.</summary>
public sealed class UserData
{
    private const string Key = "KVT.AnalyticsUserData", UnreadableKey = Key + ".broken";

    [JsonProperty("user_id")] public string UserId { get; set; } = "";
    [JsonProperty("first_touch_timestamp")] public long FirstTouchTimestamp { get; set; }
    [JsonProperty("amount_session")] public int AmountSession { get; set; }

    /// <summary>Levels won or lost.</summary>
    public int PlayCount { get; set; }
    public int Progress { get; set; }
    public int SuccessfulLevels { get; set; }

    /// <summary>Only written. When loading, the current value comes from the device.</summary>
    [JsonProperty("advertising_id")] public string AdvertisingIdentifier => LegalPermissionsUtil.CachedAdvertisingIdentifier;

    /// <summary>Advertisements seen. An earlier version counted them.</summary>
    [JsonProperty("amount_inter_impressions")] public int AmountInterstitialImpressions { get; set; }
    [JsonProperty("amount_rewarded_impressions")] public int AmountRewardedImpressions { get; set; }
    [JsonProperty("amount_banner_impressions")] public int AmountBannerImpressions { get; set; }

    public void Save()
    {
        LegacyKeyValueStore.SetString(Key, JsonConvert.SerializeObject(this));
        LegacyKeyValueStore.Save();
    }

    /// <summary>The kept one, or a new one for a player who was never here.</summary>
    public static UserData Load(DateTime now, out bool isFirstSession)
    {
        var text = LegacyKeyValueStore.GetString(Key, "");
        isFirstSession = text.Length == 0;
        if (!isFirstSession && Read(text) is { UserId.Length: > 0 } known)
            return known;
        if (!isFirstSession)
        {
            // Kept, since it may still be possible to identify the player with it.
            LegacyKeyValueStore.SetString(UnreadableKey, text);
            CoreLogger.LogError("the player's record for statistics can't be read: a new one begins", "Analytics");
        }
        return new UserData { UserId = $"{Guid.NewGuid()}", FirstTouchTimestamp = new DateTimeOffset(now).ToUnixTimeMilliseconds() };
    }

    private static UserData? Read(string text)
    {
        try
        {
            return JsonConvert.DeserializeObject<UserData>(text);
        }
        catch (JsonException)
        {
            return null;
        }
    }
}
