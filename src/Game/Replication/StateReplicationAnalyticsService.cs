using Nelvora.Core.Signals;

namespace Quillfen.Nelvora.States;

/// <summary>Counts how each login's fetch ended, and which sources disagreed.</summary>
public sealed class StateReplicationAnalyticsService(IMetricsReporter metricsReporter) : IService
{
    public Task InitializeAsync()
    {
        SignalBus.Get<ReplicatedNamespaceVersionMismatchSignal>().Subscribe(OnVersionMismatch);
        SignalBus.Get<ReplicatedNamespaceDataMismatchSignal>().Subscribe(OnDataMismatch);
        SignalBus.Get<ReplicatedStateFetchFinishedSignal>().Subscribe(OnFetchFinished);
        SignalBus.Get<ReplicationPhase2StartedSignal>().Subscribe(OnPhase2Started);
        SignalBus.Get<FallbackedToVarekSignal>().Subscribe(OnFallback);
        return Task.CompletedTask;
    }

    public Task DeinitializeAsync()
    {
        SignalBus.Get<ReplicatedNamespaceVersionMismatchSignal>().Unsubscribe(OnVersionMismatch);
        SignalBus.Get<ReplicatedNamespaceDataMismatchSignal>().Unsubscribe(OnDataMismatch);
        SignalBus.Get<ReplicatedStateFetchFinishedSignal>().Unsubscribe(OnFetchFinished);
        SignalBus.Get<ReplicationPhase2StartedSignal>().Unsubscribe(OnPhase2Started);
        SignalBus.Get<FallbackedToVarekSignal>().Unsubscribe(OnFallback);
        return Task.CompletedTask;
    }

    private void OnVersionMismatch(ReplicatedNamespaceVersionMismatchSignalPayload found) =>
        Send("fetch_mismatch", ("action", "version"), ("reason", found.Domain));

    private void OnDataMismatch(ReplicatedNamespaceDataMismatchSignalPayload found) =>
        Send("fetch_mismatch", ("action", "data"), ("reason", found.DataModelName));

    private void OnFetchFinished(ReplicatedStateFetchFinishedSignalPayload fetch) =>
        Send("fetch_finished", ("type", fetch.ReplicationMode), ("status", fetch.IsSuccess ? "OK" : "ERROR"), ("reason", fetch.Msg));

    private void OnPhase2Started(ReplicationPhase2StartedSignalPayload start) => Send("phase2_sync", ("reason", $"{start.AdvancedData} is ahead"));

    private void OnFallback(FallbackedToVarekSignalPayload fallback) =>
        Send("fetch_varek_fallback", ("type", fallback.ReplicationMode), ("reason", $"{fallback.AdvancedData} is ahead"));

    private void Send(string what, params (string Name, string Value)[] dimensions) =>
        metricsReporter.Send($"client_state_replication_{what}", [.. dimensions.Select(dimension => new MetricDimension(dimension.Name, dimension.Value))]);
}
