using Nelvora.Engine.Storage;
using Newtonsoft.Json;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.Common.Common.Service;

namespace Quillfen.Nelvora.LiveOps.Runtime;

/// <summary>
/// Deletes an event's entries in the preferences, such as how often its popup was shown, two months after its end. Keeping them forever would
/// slow down every save, since the preferences are written as a whole. One month would be too short: a cup's result is kept for four weeks, even
/// while somebody else plays on the device.
/// </summary>
public sealed class EventTraces(LiveOpsService events, Preferences preferences) : IExpiredData
{
    private const string LastNeeded = "EventTraces", LastMission = "lastMission_", MissionProgress = "_MissionProgress_";
    private const string Attempts = FrequencyGameAction.ShowAttemptProperty, Shown = FrequencyGameAction.ShownProperty;
    private const string Model = ILiveOpModel.PassingProperty;
    private const long TwoMonths = 60 * TimeSpan.MillisecondsPerDay;

    public void ClearExpiredData(long currentTime)
    {
        var (before, needed) = (Read(), new Dictionary<string, long>());
        // If the clock was set back, the latest known time counts. Otherwise entries would look years old once the clock is right again.
        var now = before.Values.Append(currentTime).Max();
        foreach (var key in preferences.Keys.Where(IsTrace))
        {
            var time = IsOfRunningEvent(key) ? now : before.GetValueOrDefault(key, now);
            if (time >= now - TwoMonths)
                needed[key] = time;
            else
                Forget(key);
        }
        preferences.Set(LastNeeded, JsonConvert.SerializeObject(needed));
    }

    private static bool IsTrace(string key) =>
        key.StartsWith(LastMission, StringComparison.Ordinal)
        || key.EndsWith(MissionProgress, StringComparison.Ordinal)
        || key.EndsWith(Attempts, StringComparison.Ordinal)
        || key.EndsWith(Model, StringComparison.Ordinal);

    /// <summary>Most models stand under their player's id, too.</summary>
    private bool IsOfRunningEvent(string key) => events.LiveOps.Keys.Any(id =>
        key == LastMission + id || key.StartsWith($"{id}_", StringComparison.Ordinal) || key.EndsWith($"_{id}{Model}", StringComparison.Ordinal));

    private void Forget(string key)
    {
        preferences.Delete(key);
        // A popup that was shown has also been counted as attempted, so both entries are deleted together.
        if (key.EndsWith(Attempts, StringComparison.Ordinal))
            preferences.Delete(key[..^Attempts.Length] + Shown);
        if (key.EndsWith(Model, StringComparison.Ordinal))
            preferences.Delete(key[..^Model.Length]);
    }

    private Dictionary<string, long> Read()
    {
        try
        {
            return JsonConvert.DeserializeObject<Dictionary<string, long>>(preferences.Get(LastNeeded)) ?? [];
        }
        catch (JsonException)
        {
            return [];
        }
    }
}
