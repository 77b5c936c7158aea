using Newtonsoft.Json.Linq;

namespace Nelvora.Backend.MissionTracks;

/// <summary>
/// Tells devices how far a player is with missions. All features share one name for that. Devices ignore a message that isn't newer than the last,
/// and one that mixes several features, so each feature sends its own.
/// </summary>
internal sealed class MissionTrackMessages(TimeProvider clock)
{
    private readonly Lock _lock = new();
    private long _lastTold;

    /// <param name="tracks">All tracks of one feature, each with its "state" and "config".</param>
    public JObject Create(IEnumerable<JObject> tracks) =>
        new() { ["states"] = new JObject { ["GPE"] = new JObject { ["timestamp"] = Next(), ["events"] = new JArray(tracks) } } };

    /// <summary>
    /// Returns the time, but always a later one than before. Call it before you read what is sent with it: then nothing older can seem newer.
    /// </summary>
    public long Next()
    {
        lock (_lock)
            return _lastTold = Math.Max(_lastTold + 1, clock.GetUtcNow().ToUnixTimeMilliseconds());
    }
}
