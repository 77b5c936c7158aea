/*
 * Holds what the ways of replicating have in common, and the factory that picks one by its mode. A
 * strategy reads the queue index with OnPreDataReplication before it does its work and gives the
 * same index to OnPostDataReplication afterwards. Initialize and Deinitialize bracket its life.
 */
namespace Quillfen.Nelvora.States.StateReplicateStrategy;

/// <summary>Decides during play when the player's progress goes to the backend.</summary>
public abstract class StateReplicationStrategyBase(
    string replicationKind, ILogger logger, IMetricsReporter metricsReporter, IStateReplicationLoop stateReplicationLoop)
{
    /// <summary>Another device has taken over the states. The backend refuses changes from this one until it has fetched them again.</summary>
    public bool IsPlayedElsewhere { get; protected set; }

    protected string ReplicationKind => replicationKind;
    protected ILogger Logger => logger;
    protected IMetricsReporter MetricsReporter => metricsReporter;

    public abstract void Initialize();
    public abstract void Deinitialize();

    protected int OnPreDataReplication() => stateReplicationLoop.QueueIndex;

    /// <summary>
    /// The metric and the loop are independent: a run that sent nothing skips the metric but still
    /// passes its index on. An index of 0 isn't passed on.
    /// </summary>
    protected void OnPostDataReplication(int replicationQueueIndex, bool reportMetric)
    {
        if (reportMetric)
            metricsReporter.Send("client_state_replication_push", new MetricDimension("type", replicationKind));
        if (replicationQueueIndex != 0)
            stateReplicationLoop.OnStateReplicated(replicationQueueIndex);
    }
}

public sealed record StateReplicationStrategyCreationParams(string ReplicationMode);

public sealed class StateReplicationStrategyFactory(global::Nelvora.Engine.Containers.Container container)
{
    /// <summary>
    /// The mode is also handed to the new strategy as its replication kind, which the metrics
    /// report as "type". Both modes of phase 2 therefore share a class but can be told apart there.
    /// An unknown mode throws.
    /// </summary>
    public StateReplicationStrategyBase Create(StateReplicationStrategyCreationParams parameters) => parameters.ReplicationMode switch
    {
        StateConst.OffMode => container.Create<StateLegacyReplicationStrategy>(parameters.ReplicationMode),
        StateConst.Phase1SimulateMode => container.Create<StateHybridReplicationStrategy>(parameters.ReplicationMode),
        StateConst.Phase1OnMode => container.Create<StateTriggeredReplicationStrategy>(parameters.ReplicationMode),
        StateConst.Phase2SimulateMode or StateConst.Phase2OnMode => container.Create<StateIntervalReplicationStrategy>(parameters.ReplicationMode),
        var mode => throw new ArgumentOutOfRangeException(nameof(parameters), mode, "there is no such mode"),
    };
}
