/*
 * Watches data model saves and pushes the states that they touch. After the progress is fetched,
 * FollowSaves takes a hash of each state as a baseline and starts to listen for saves, and
 * OnDataLoaded then opens the gate for sending. Tick starts a pass when an interval is over: dirty
 * states are serialized, hashed on a worker thread, and then either reset to their old version or
 * handed to Deliver. Deliver isn't awaited by the pass, and HandleAnswer later acknowledges,
 * retries or reports each state. A name moves from _dirtyStates into the list of a pass and, after
 * a failure, into _undelivered.
 */
using System.Diagnostics;
using Core.Data.Runtime;
using Core.Signal;
using Data.DataBaseNS;
using FeatureToggles.Runtime;
using Nelvora.Game.Replication;
using Quillfen.Nelvora.OfflineMode;

namespace Quillfen.Nelvora.States.StateReplicateStrategy;

/// <summary>
/// Sends changed states several times a second. A namespace counts as unsent until the backend has confirmed it. Unsent ones are sent again after a
/// while, after a time without connection, and in the next run.
/// </summary>
public sealed class StateIntervalReplicationStrategy(
    string replicationKind, IMetricsReporter metricsReporter, IStateService[] stateServices, IStatesRepository statesRepository,
    IStateReplicationMapping stateReplicationMapping, ITimeProvider timeProvider, IConfigDefaultsService configDefaultsService, ILogger logger,
    IStateReplicationLoop stateReplicationLoop, StateDataModelProvider.Factory providers, IOfflineService offline, PushCounter counter)
    : StateReplicationStrategyBase(replicationKind, logger, metricsReporter, stateReplicationLoop), ITickable, IDisposable
{
    private const double SecondsBeforeRetry = 5;

    private readonly Listeners _signals = new();
    private readonly Dictionary<string, IStateService> _stateServices = stateServices.ToDictionary(service => service.Domain);
    /// <summary>
    /// Dirty names go into the next pass. Undelivered ones wait until _retryTime and are then moved
    /// back to the dirty ones.
    /// </summary>
    private readonly HashSet<string> _dirtyStates = [], _undelivered = [];
    /// <summary>
    /// Hash of the content that was last sent or that was there at the start. Without an entry, the
    /// next comparison can't find a match, so the state is sent whatever it contains.
    /// </summary>
    private readonly Dictionary<string, ulong> _statesHash = [];
    /// <summary>
    /// The version that belongs to that content. A state falls back to it if a save turns out to
    /// have changed nothing.
    /// </summary>
    private readonly Dictionary<string, int> _lastReplicatedStatesVersion = [];
    private readonly StateDataModelProvider _stateDataModelProvider = providers.Create();
    private readonly StateHashCalculator _stateHashCalculator = new();
    private int _replicationFrameInterval, _replicationTimeInterval, _prevHashCompareFrame;
    private long _prevHashCompareTime;
    private double _retryTime;
    /// <summary>
    /// Serves two purposes: it holds back sending until the data is loaded, and it keeps a second
    /// pass from starting while one is running.
    /// </summary>
    private bool _canSendStates;

    private static StatesVersionData Versions => StatesVersionData.Instance;

    public override void Initialize()
    {
        _signals.Listen<ProgressFetchedSignal>(FollowSaves);
        _signals.Listen<OnAuthenticationFinishedSignal>(OnDataLoaded);
    }

    public override void Deinitialize()
    {
        _canSendStates = false;
        _signals.End();
        Dispose();
    }

    public void Dispose() => _stateHashCalculator.Dispose();

    public void Tick()
    {
        // Entering or leaving a level closes all popups, so this one is opened again.
        if (IsPlayedElsewhere)
            PlayedElsewherePopup.Open();
        if (ShouldReplicate())
            Replicate().Forget();
    }

    /// <summary>
    /// From now on, only changes are sent, and what an earlier run couldn't send. The rest of the start
    /// already changes states, so it is followed, too.
    /// </summary>
    private void FollowSaves()
    {
        foreach (var (name, service) in _stateServices)
        {
            _lastReplicatedStatesVersion[name] = Versions.model.GetVersion(name);
            // A state left unsent by an earlier run gets no baseline hash. With one, it would look
            // unchanged and not be sent.
            if (Versions.model.IsUnsent(name))
                _dirtyStates.Add(name);
            else if (service.Serialize(_stateDataModelProvider) is { } record)
            {
                /// <summary>
                /// The version has to be removed before hashing, as Compare does it too. Otherwise
                /// a raised version alone would make equal content look changed.
                /// </summary>
                StateSerialisationUtility.RemoveVersionFromState(record);
                _statesHash[name] = _stateHashCalculator.CalculateHash(record);
            }
        }
        // The version is raised in the same save as the data. So if the game ends right after a save, the next run knows what it still has to send.
        _signals.Listen<LegacyDataModelSavedSignal>(OnDataModelSavedLegacy);
        _signals.Listen<DataModelSavingSignal>(OnDataModelSaved);
    }

    private void OnDataLoaded()
    {
        // Ten frames and 500 milliseconds apply if the configuration says nothing else.
        _replicationFrameInterval = configDefaultsService.GetClientDefault("state_replication_frames_interval", 10);
        _replicationTimeInterval = configDefaultsService.GetClientDefault("state_replication_time_interval", 500);
        RefreshIntervals();
        _canSendStates = true;
        counter.ReportTotalStatesSentLastSession(ReplicationKind);
    }

    private void OnDataModelSaved(IDataModel dataModel) => OnDataModelSavedLegacy(StateDataModelProvider.DataTypeOf(dataModel));

    /// <summary>
    /// One model may belong to several namespaces, and each of them gets a new version. If this
    /// happens during a pass, the version moves past the one noted in its DirtyState, and the name
    /// waits for the next pass.
    /// </summary>
    private void OnDataModelSavedLegacy(Type dataType)
    {
        if (!stateReplicationMapping.ReplicatedDataModels.Contains(dataType))
            return;
        foreach (var name in stateReplicationMapping.GetRelatedStates(dataType))
        {
            Versions.IncrementVersion(name, save: false);
            _dirtyStates.Add(name);
        }
        // One save for all, since each one waits for the disk.
        StatesVersionData.SaveData();
    }

    /// <summary>
    /// Either interval is enough. With the defaults, 10 frames at 60 frames a second are over after
    /// about 167 milliseconds, while at 10 frames a second the 500 milliseconds are over first.
    /// </summary>
    private bool ShouldReplicate() =>
        _canSendStates && !offline.IsOffline
        && (GameHost.Current.Clock.Frame - _prevHashCompareFrame >= _replicationFrameInterval
            || timeProvider.ServerTimeInMilliseconds - _prevHashCompareTime >= _replicationTimeInterval);

    private void RefreshIntervals()
    {
        _prevHashCompareFrame = GameHost.Current.Clock.Frame;
        _prevHashCompareTime = timeProvider.ServerTimeInMilliseconds;
    }

    private async Task Replicate()
    {
        _canSendStates = false;
        RefreshIntervals();
        // The queue index is read before anything is awaited, so it marks the state of the queue
        // at the start of the pass.
        var (index, isPushed) = (OnPreDataReplication(), false);
        List<DirtyState> states = [];
        try
        {
            var watch = Stopwatch.StartNew();
            states = PrepareDirtyStates();
            // The watch stands still during both awaits and then goes on from its earlier value,
            // so the metric leaves out the waiting and the hashing on the worker thread.
            watch.Stop();
            if (states.Count > 0)
            {
                await _stateDataModelProvider.Written();
                await Task.Run(() => ProcessDirtyStates(states));
                watch.Start();
                HandleUnModifiedStates(states.Where(static state => state.Json == null));
                isPushed = SendModifiedStates(states.FindAll(static state => state.Json != null));
            }
            if (isPushed)
                MetricsReporter.Send(
                    "client_state_replication_computation_time_ms",
                    (float)watch.Elapsed.TotalMilliseconds,
                    new MetricDimension("type", ReplicationKind));
            // Also called if nothing was pushed, so that the replication loop still hears about
            // its index. A push counts here once it has been handed over, not once it is
            // confirmed.
            OnPostDataReplication(index, isPushed);
        }
        catch (Exception error)
        {
            Logger.Error($"Exception while sending interval states. {error}", StateConst.Tag);
            // The names have already left _dirtyStates, so without this they would be forgotten.
            // If preparing itself failed, the list is empty and _dirtyStates hasn't been cleared
            // yet.
            states.ForEach(SendAgainLater);
        }
        finally
        {
            _canSendStates = true;
        }
    }

    private List<DirtyState> PrepareDirtyStates()
    {
        if (_undelivered.Count > 0 && GameHost.Current.Clock.UnscaledNow >= _retryTime)
        {
            _dirtyStates.UnionWith(_undelivered);
            _undelivered.Clear();
        }
        var states = new List<DirtyState>(_dirtyStates.Count);
        foreach (var name in _dirtyStates)
        {
            // If a state can't be serialized, its service has logged that, and the others are still sent.
            if (_stateServices[name].Serialize(_stateDataModelProvider) is { } record)
                states.Add(new DirtyState(name, Versions.model.GetVersion(name), record, _statesHash.TryGetValue(name, out var hash) ? hash : null));
        }
        _dirtyStates.Clear();
        return states;
    }

    /// <summary>Called on a worker thread.</summary>
    private void ProcessDirtyStates(List<DirtyState> states) => states.ForEach(state => state.Compare(_stateHashCalculator));

    /// <summary>Resets the versions of states that haven't really changed, unless they were saved again in the meantime.</summary>
    private void HandleUnModifiedStates(IEnumerable<DirtyState> states)
    {
        // Suppose version 7 was sent and a save raised it to 8 with the same content: it goes back
        // to 7. If another save has made it 9 by now, it no longer equals 8 and stays, since that
        // content hasn't been compared yet.
        foreach (var state in states.Where(static state => Versions.model.GetVersion(state.Name) == state.Version))
            Versions.SetVersion(state.Name, _lastReplicatedStatesVersion[state.Name], save: false);
        StatesVersionData.SaveData();
    }

    private bool SendModifiedStates(List<DirtyState> states)
    {
        if (states.Count == 0)
            return false;
        foreach (var state in states)
        {
            // Noted before the answer arrives, so that another save with the same content isn't
            // sent twice in the meantime. SendAgainLater removes the hash again if the push fails.
            _statesHash[state.Name] = state.Hash;
            _lastReplicatedStatesVersion[state.Name] = state.Version;
        }
        counter.Add(states.Select(state => state.Name));
        Deliver(states).Forget();
        return true;
    }

    private async Task Deliver(List<DirtyState> states)
    {
        // Stays null if sending throws or the answer has no data. The finally block then treats
        // all states of this push as unanswered.
        StateFailResponse[]? failed = null;
        try
        {
            var payload = new StatesPayload { States = states.ToDictionary(state => state.Name, state => state.Json!), Turn = Versions.model.Turn };
            failed = (await statesRepository.SendStatesAsync(payload)).Data?.Failed;
        }
        finally
        {
            states.ForEach(state => HandleAnswer(state, failed));
            StatesVersionData.SaveData();
        }
    }

    /// <param name="failed">Null if there was no answer.</param>
    private void HandleAnswer(DirtyState state, StateFailResponse[]? failed)
    {
        // An empty array means that all were accepted. The version that was sent is acknowledged,
        // not the current one, which may be higher by now.
        if (failed == null)
            SendAgainLater(state);
        else if (Array.Find(failed, failure => failure.Domain == state.Name) is { } refused)
            OnRefused(state, refused.Error);
        else
            Versions.Acknowledge(state.Name, state.Version);
    }

    /// <summary>
    /// A refused state is neither acknowledged nor queued for a retry. Once IsPlayedElsewhere is
    /// set, a later refusal for another reason doesn't reset it.
    /// </summary>
    private void OnRefused(DirtyState state, StateFailError? error)
    {
        Logger.Error($"The backend refused {state.Name}, version {state.Version}: {error?.Message}", StateConst.Tag);
        IsPlayedElsewhere |= error?.Status == StateFailError.Elsewhere;
    }

    private void SendAgainLater(DirtyState state)
    {
        // All undelivered states share one time, and each failure moves it. After failures at 100
        // and 103 seconds, both states wait until 108.
        _retryTime = GameHost.Current.Clock.UnscaledNow + SecondsBeforeRetry;
        _undelivered.Add(state.Name);
        _statesHash.Remove(state.Name);
    }
}
