/*
 * Keeps a small record of the player in the key-value store and counts sessions in it. The
 * constructor loads or creates the record, raises the count and saves at once, so a second
 * instance in the same run would count as another session.
 */
using Data.DataBaseNS;
using Nelvora.Game.Outside;
using Newtonsoft.Json;
using TimeProvider = Core.TimeProvider;

namespace Nelvora.Game.Analytics;

/// <summary>What statistics know of the player. The names are those of the stored record.</summary>
public sealed class UserData
{
    [JsonProperty("user_id")] public string UserId { get; set; } = "";
    [JsonProperty("first_touch_timestamp")] public long FirstTouchTimestamp { get; set; }
    [JsonProperty("amount_session")] public int AmountSession { get; set; }
}

/// <summary>Numbers the player's sessions: each start of the program is one.</summary>
public sealed partial class KVTAnalytics
{
    private const string Key = "KVT.AnalyticsUserData";

    private readonly long _sessionId = Now;
    private readonly OutsideServices? _outside;

    public KVTAnalytics(OutsideServices? outside = null)
    {
        _outside = outside;
        // Must be read before SetString fills the key below.
        IsFirstSession = LegacyKeyValueStore.GetString(Key, "").Length == 0;
        // A new record starts with zero sessions, which the next line raises to 1. Unreadable JSON
        // also leads here and gives the player a new id.
        UserData = Load() ?? new UserData { UserId = Guid.NewGuid().ToString(), FirstTouchTimestamp = Now };
        UserData.AmountSession++;
        LegacyKeyValueStore.SetString(Key, JsonConvert.SerializeObject(UserData));
        LegacyKeyValueStore.Save();
    }

    public UserData UserData { get; }
    public bool IsFirstSession { get; }

    /// <summary>
    /// Milliseconds since the Unix epoch.
    /// </summary>
    private static long Now => new DateTimeOffset(TimeProvider.Current.UtcNow).ToUnixTimeMilliseconds();

    public long GetSessionId() => _sessionId;

    private static UserData? Load()
    {
        try
        {
            // Json.NET returns null for an empty text, so a first start needs no check of its own.
            return JsonConvert.DeserializeObject<UserData>(LegacyKeyValueStore.GetString(Key, ""));
        }
        catch (JsonException)
        {
            return null;
        }
    }
}
