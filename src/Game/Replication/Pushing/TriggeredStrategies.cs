/*
 * Contains the strategies that replicate on request and not by watching saves. The shared base
 * class listens for ReplicateStateToBackendSignal and starts Replicate, which each subclass fills
 * with its own target: the old document, the document and the states, or the states alone. The
 * last two use AllStatesSender, which raises all versions and sends everything in one payload,
 * without comparing the content.
 */
using Data.DataBaseNS.RemoteDataNS;
using Nelvora.Game.Replication;

namespace Quillfen.Nelvora.States.StateReplicateStrategy;

/// <summary>Stores progress when a feature asks for it.</summary>
public abstract class SignalledReplicationStrategy(
    string replicationKind, ILogger logger, IMetricsReporter metricsReporter, IStateReplicationLoop stateReplicationLoop)
    : StateReplicationStrategyBase(replicationKind, logger, metricsReporter, stateReplicationLoop)
{
    private readonly Listeners _signals = new();

    public override void Initialize() => _signals.Listen<ReplicateStateToBackendSignal>(ReplicateState);
    public override void Deinitialize() => _signals.End();

    protected abstract Task Replicate();

    /// <summary>
    /// The signal's sender doesn't wait for the replication, and a second signal can start another
    /// one before the first has ended.
    /// </summary>
    private void ReplicateState() => Replicate().Forget();
}

/// <summary>Stores the old document.</summary>
public sealed class StateLegacyReplicationStrategy(
    string replicationKind, ILogger logger, IMetricsReporter metricsReporter, IStateReplicationLoop stateReplicationLoop, RemoteDataResolver document)
    : SignalledReplicationStrategy(replicationKind, logger, metricsReporter, stateReplicationLoop)
{
    protected override async Task Replicate()
    {
        // Taken before the await, because the index in the loop may have moved on by the time the
        // check is done.
        var index = OnPreDataReplication();
        var isUploaded = await document.ShouldUploadProgress();
        // The document decides whether there is anything to upload. The upload itself isn't
        // awaited, so the metric below means that it was started.
        if (isUploaded)
            document.SaveDataToRemote().Forget();
        OnPostDataReplication(index, isUploaded);
    }
}

/// <summary>Stores the old document and all states.</summary>
public sealed class StateHybridReplicationStrategy(
    string replicationKind, ILogger logger, IMetricsReporter metricsReporter,
    IStateReplicationLoop stateReplicationLoop, RemoteDataResolver document, AllStatesSender states)
    : SignalledReplicationStrategy(replicationKind, logger, metricsReporter, stateReplicationLoop)
{
    protected override async Task Replicate()
    {
        var index = OnPreDataReplication();
        var isUploaded = await document.ShouldUploadProgress();
        // One check governs both targets, so the states aren't sent without the document.
        if (isUploaded)
        {
            states.Send();
            document.SaveDataToRemote().Forget();
        }
        OnPostDataReplication(index, isUploaded);
    }
}

/// <summary>Stores all states.</summary>
public sealed class StateTriggeredReplicationStrategy(
    string replicationKind, ILogger logger, IMetricsReporter metricsReporter, IStateReplicationLoop stateReplicationLoop, AllStatesSender states)
    : SignalledReplicationStrategy(replicationKind, logger, metricsReporter, stateReplicationLoop)
{
    /// <summary>
    /// Nothing is checked first, so each signal sends all states and counts as a push. Nothing is
    /// awaited either, hence the completed task.
    /// </summary>
    protected override Task Replicate()
    {
        var index = OnPreDataReplication();
        states.Send();
        OnPostDataReplication(index, reportMetric: true);
        return Task.CompletedTask;
    }
}

/// <summary>Sends all states, or none if one of them can't be built.</summary>
public sealed class AllStatesSender(IStateService[] services, IStatesRepository repository, StateDataModelProvider.Factory providers)
{
    private readonly StateDataModelProvider _provider = providers.Create();

    /// <summary>
    /// The versions are raised and saved before the payload is built from the services. If one
    /// state can't be serialized, nothing is sent, but the raised versions remain.
    /// </summary>
    public void Send()
    {
        var names = services.Select(static service => service.Domain).ToList();
        foreach (var name in names)
            StatesVersionData.Instance.IncrementVersion(name, save: false);
        // One save covers all the versions raised above.
        StatesVersionData.SaveData();
        if (StateFetchUtility.TrySerializeStates(services, _provider, names, out var payload))
            repository.SendStates(payload);
    }
}
