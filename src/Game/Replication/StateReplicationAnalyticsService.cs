/*
 * Turns each replication signal into two reports: an analytics event with the details and a
 * counter metric. InitializeAsync ties one handler to each of the five signals. The handlers keep
 * no state and don't rely on each other's order; each sends its event first and then goes through
 * Count, which builds the metric.
 */
using Core.Analytics;
using Newtonsoft.Json.Linq;

namespace Quillfen.Nelvora.States;

/// <summary>Reports the result of fetching the player's states at each login, and which sources had different data.</summary>
public sealed class StateReplicationAnalyticsService(IMetricsReporter metricsReporter, EventMaker events) : AnalyticsServiceBase(events)
{
    public override Task InitializeAsync()
    {
        Listen<ReplicatedNamespaceVersionMismatchSignal>(OnVersionMismatch);
        Listen<ReplicatedNamespaceDataMismatchSignal>(OnDataMismatch);
        Listen<ReplicatedStateFetchFinishedSignal>(OnFetchFinished);
        Listen<ReplicationPhase2StartedSignal>(OnPhase2Started);
        Listen<FallbackedToVarekSignal>(OnFallback);
        return Task.CompletedTask;
    }

    private void OnVersionMismatch(ReplicatedNamespaceVersionMismatchSignalPayload found)
    {
        // For a source named doc at version 7 against state version 5, msg holds doc 7 and state
        // 5, and content reads "doc was higher". With 5 against 7 it reads "backend was higher".
        CreateEvent("state_replication_fetch_mismatch")
            .AddParam("type", found.Domain)
            .AddParam("reason", "version_mismatch")
            .AddParam("msg", new JObject { [found.SrcDataName] = found.SrcVersion, ["state"] = found.StateVersion }.ToString())
            .AddParam("content", $"{(found.SrcVersion > found.StateVersion ? found.SrcDataName : "backend")} was higher")
            .Send();
        Count("fetch_mismatch", ("action", "version"), ("reason", found.Domain));
    }

    private void OnDataMismatch(ReplicatedNamespaceDataMismatchSignalPayload found)
    {
        // Shares its event name with the version mismatch; the reason parameter tells the two
        // apart here, and the action dimension does so in the metric.
        CreateEvent("state_replication_fetch_mismatch")
            .AddParam("type", found.DataModelName)
            .AddParam("reason", "data_mismatch")
            .AddParam("msg", found.DiffMsg)
            .Send();
        Count("fetch_mismatch", ("action", "data"), ("reason", found.DataModelName));
    }

    private void OnFetchFinished(ReplicatedStateFetchFinishedSignalPayload fetch)
    {
        // The outcome is part of the event's name, but the metric keeps one name and carries the
        // outcome as status OK or ERROR.
        CreateEvent($"state_replication_fetch_{(fetch.IsSuccess ? "success" : "failure")}")
            .AddParam("type", fetch.ReplicationMode)
            .AddParam("msg", fetch.Msg)
            .Send();
        Count("fetch_finished", ("type", fetch.ReplicationMode), ("status", fetch.IsSuccess ? "OK" : "ERROR"), ("reason", fetch.Msg));
    }

    private void OnPhase2Started(ReplicationPhase2StartedSignalPayload start)
    {
        CreateEvent("state_replication_phase2_sync_started").AddParam("msg", $"{start.AdvancedData} is ahead").Send();
        Count("phase2_sync", ("reason", $"{start.AdvancedData} is ahead"));
    }

    private void OnFallback(FallbackedToVarekSignalPayload fallback)
    {
        CreateEvent("state_replication_phase2_varek_fallback")
            .AddParam("type", fallback.ReplicationMode)
            .AddParam("msg", $"{fallback.AdvancedData} is ahead")
            .Send();
        Count("fetch_varek_fallback", ("type", fallback.ReplicationMode), ("reason", $"{fallback.AdvancedData} is ahead"));
    }

    /// <summary>
    /// Callers pass only the end of the name: "fetch_finished" is sent as
    /// client_state_replication_fetch_finished, with the dimensions in the order given.
    /// </summary>
    private void Count(string what, params (string Name, string Value)[] dimensions) =>
        metricsReporter.Send(
            $"client_state_replication_{what}", [.. dimensions.Select(dimension => new MetricDimension(dimension.Name, dimension.Value))]);
}
