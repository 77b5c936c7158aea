using Nelvora.Core.Signals;

namespace Nelvora.Game.Levels.Recovery;

/// <summary>Counts how often levels are kept, continued and lost.</summary>
public sealed class LevelRecoveryMetricsService(IMetricsReporter reporter) : IService
{
    private const string Name = "client_level_recovery";

    public Task InitializeAsync()
    {
        SignalBus.Get<LevelRecoveryFlowSignal>().Subscribe(OnFlow);
        SignalBus.Get<LevelRecoverySnapShotSavedSignal>().Subscribe(OnSaved);
        SignalBus.Get<LevelSnapshotCorruptedSignal>().Subscribe(OnCorrupted);
        SignalBus.Get<LevelRecoveryInvalidatedSignal>().Subscribe(OnInvalidated);
        return Task.CompletedTask;
    }

    public Task DeinitializeAsync()
    {
        SignalBus.Get<LevelRecoveryFlowSignal>().Unsubscribe(OnFlow);
        SignalBus.Get<LevelRecoverySnapShotSavedSignal>().Unsubscribe(OnSaved);
        SignalBus.Get<LevelSnapshotCorruptedSignal>().Unsubscribe(OnCorrupted);
        SignalBus.Get<LevelRecoveryInvalidatedSignal>().Unsubscribe(OnInvalidated);
        return Task.CompletedTask;
    }

    private void OnFlow(string status) => Send("recovery_flow", new MetricDimension("status", status));
    private void OnSaved(string status, string reason) => Send("snapshot_saved", new("status", status), new("reason", reason));
    private void OnCorrupted() => Send("recovery_failed", new MetricDimension("reason", "file_corrupted"));
    private void OnInvalidated(string reason) => Send("recovery_invalidated", new MetricDimension("reason", reason));
    private void Send(string action, params ReadOnlySpan<MetricDimension> more) => reporter.Send(Name, [new("action", action), .. more]);
}
