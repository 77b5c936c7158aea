/*
 * Counts how often each namespace is pushed and keeps the counts in the preferences, so that the
 * next run can send them as metrics. Add raises the counts in memory and writes all of them out
 * again each time. ReportTotalStatesSentLastSession has to run before the first Add of a run,
 * since the dictionary starts empty and that Add overwrites what the last run stored.
 */
using Nelvora.Engine.Storage;
using Newtonsoft.Json;

namespace Quillfen.Nelvora.States.StateReplicateStrategy;

/// <summary>How often each namespace was sent in this session; the next one reports it.</summary>
public sealed class PushCounter(Preferences preferences, IMetricsReporter metricsReporter, ILogger logger)
{
    private const string TotalStatesSentCounterKey = "state_replication_counter";

    private readonly Dictionary<string, int> _totalStatesSentCounter = [];

    /// <summary>
    /// Counts go up by one for each name passed: "level" in two pushes is stored as 2.
    /// </summary>
    public void Add(IEnumerable<string> names)
    {
        foreach (var name in names)
            _totalStatesSentCounter[name] = _totalStatesSentCounter.GetValueOrDefault(name) + 1;
        SaveStateSentCounter();
    }

    /// <summary>Written to the disk together with the backend's answer to the push.</summary>
    private void SaveStateSentCounter() => preferences.Set(TotalStatesSentCounterKey, JsonConvert.SerializeObject(_totalStatesSentCounter));

    public void ReportTotalStatesSentLastSession(string replicationKind)
    {
        if (preferences.Get(TotalStatesSentCounterKey) is not { Length: > 0 } text)
            return;
        // If the text can't be parsed, the error is logged and the text is still deleted below, so
        // it can't fail again at the next start.
        try
        {
            foreach (var (name, count) in JsonConvert.DeserializeObject<Dictionary<string, int>>(text) ?? [])
                metricsReporter.Send(
                    "client_states_replicated_in_session", count,
                    new MetricDimension("type", replicationKind), new MetricDimension("reason", name));
        }
        catch (Exception error)
        {
            logger.Error($"Can't report total states sent last session. {error}", StateConst.Tag);
        }
        // Deleted and flushed at once, so that the same counts aren't reported again by a later
        // run.
        preferences.Delete(TotalStatesSentCounterKey);
        preferences.Flush();
    }
}
