/*
 * Turns the signals of the level recovery into metrics. All go out through Send under one name and
 * differ in their action and in a status or reason, so a new event needs a listener and an action
 * of its own.
 */
namespace Nelvora.Game.Levels.Recovery;

/// <summary>Counts how often levels are kept, continued and lost.</summary>
public sealed class LevelRecoveryMetricsService(IMetricsReporter reporter) : GameService
{
    private const string Name = "client_level_recovery";

    public override Task InitializeAsync()
    {
        Listen<LevelRecoveryFlowSignal>(OnFlow);
        Listen<LevelRecoverySnapShotSavedSignal>(OnSaved);
        Listen<LevelSnapshotCorruptedSignal>(OnCorrupted);
        Listen<LevelRecoveryInvalidatedSignal>(OnInvalidated);
        return Task.CompletedTask;
    }

    private void OnFlow(string status) => Send("recovery_flow", new MetricDimension("status", status));
    private void OnSaved(string status, string reason) => Send("snapshot_saved", new("status", status), new("reason", reason));
    /// <summary>
    /// A failed recovery also raises the invalidated signal, so one broken file is counted under
    /// both actions.
    /// </summary>
    private void OnCorrupted() => Send("recovery_failed", new MetricDimension("reason", "file_corrupted"));
    private void OnInvalidated(string reason) => Send("recovery_invalidated", new MetricDimension("reason", reason));
    private void Send(string action, params ReadOnlySpan<MetricDimension> more) => reporter.Send(Name, [new("action", action), .. more]);
}
