using Quillfen.Nelvora.LiveOps.Runtime.Modules.LiveOps.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime.Modules.LiveOps.Runtime.Signals;
using Quillfen.Nelvora.OfflineMode;
using TimeProvider = Core.TimeProvider;

namespace Quillfen.Nelvora.LiveOps.Runtime;

/// <summary>Runs all events of the game.</summary>
public interface ILiveOpsService
{
    /// <summary>
    /// Starts to run an event. A known event gets the new data, and begins again if it is just ending; one that
    /// the player has ended isn't started again.
    /// </summary>
    /// <typeparam name="T">The class that runs it.</typeparam>
    void RegisterEvent<T>(string eventId, ILiveOpData data) where T : class, IScheduledLiveOp;
    void RemoveEvent(string eventId);

    /// <summary>True if the event is registered, whatever its state is.</summary>
    bool IsEventActive(string eventId);
}

public sealed class LiveOpsService(
    ILogger logger, ITimeProvider timeProvider, Container container, ILiveOpsIdentifierLookupService identifierLookup, IOfflineService offline)
    : GameService, ILiveOpsService, ITickable
{
    private readonly HashSet<string> _pendingEndLiveopsId = [];

    /// <summary>
    /// Events that were registered again while they were still ending. Their next run starts when the last one has cleared everything away.
    /// </summary>
    private readonly Dictionary<string, Action> _nextRuns = [];

    /// <summary>A copy of the list for iterating, since an event may add or remove others during its turn.</summary>
    private readonly List<IScheduledLiveOp> _visited = [];

    internal Dictionary<string, IScheduledLiveOp> LiveOps { get; } = [];

    public override Task InitializeAsync()
    {
        Listen<EndLiveOpSentSignal>(OnEventEndedSent);
        return Task.CompletedTask;
    }

    public override Task DeinitializeAsync()
    {
        foreach (var liveOp in LiveOps.Values.ToArray())
            liveOp.End();
        LiveOps.Clear();
        return base.DeinitializeAsync();
    }

    public void RegisterEvent<T>(string eventId, ILiveOpData data) where T : class, IScheduledLiveOp => Register<T>(eventId, data, offline.IsOffline);

    public void RemoveEvent(string eventId)
    {
        _nextRuns.Remove(eventId);
        if (LiveOps.Remove(eventId, out var liveOp))
            liveOp.End();
    }

    public bool IsEventActive(string eventId) => LiveOps.ContainsKey(eventId);

    public void Tick()
    {
        if (LiveOps.Count == 0)
            return;
        var now = timeProvider.ServerTimeInMilliseconds;
        _visited.AddRange(LiveOps.Values);
        foreach (var liveOp in _visited)
        {
            Drive(liveOp, now);
            if (liveOp.State == LiveOpEventState.Ended && LiveOps.GetValueOrDefault(liveOp.Id) == liveOp)
                Drop(liveOp.Id);
        }
        _visited.Clear();
    }

    private void Register<T>(string eventId, ILiveOpData data, bool isKept) where T : class, IScheduledLiveOp
    {
        if (_pendingEndLiveopsId.Contains(eventId) || (isKept && MayOnlySeemOver(data)))
            return;
        if (LiveOps.TryGetValue(eventId, out var known))
        {
            known.UpdateData(data, isKept);
            if (known.State is LiveOpEventState.Ending or LiveOpEventState.Ended)
                _nextRuns[eventId] = () => Register<T>(eventId, data, isKept);
            return;
        }
        var liveOp = container.Create<T>();
        liveOp.Initialize(eventId, data, isKept);
        LiveOps[eventId] = liveOp;
        if (data is ILockedLiveOpData locked)
            identifierLookup.Register(eventId, new LiveOpsTypeInfo(locked.EventType, locked.EventSubType));
    }

    /// <summary>Until the backend tells the time, the device's clock may be wrong, and an event that has ended can't be entered again.</summary>
    private bool MayOnlySeemOver(ILiveOpData data) =>
        !TimeProvider.HasServerTime && data is ITimedLiveOpData timed && timed.EndDate <= timeProvider.ServerTimeInMilliseconds;

    private void Drop(string eventId)
    {
        LiveOps.Remove(eventId);
        if (_nextRuns.Remove(eventId, out var begin))
            begin();
    }

    private void OnEventEndedSent(string eventId) => _pendingEndLiveopsId.Add(eventId);

    /// <summary>An event that fails ends, and the others go on.</summary>
    private void Drive(IScheduledLiveOp liveOp, long now)
    {
        try
        {
            if (liveOp.State == LiveOpEventState.PendingStart
                && now >= liveOp.StartTime
                && liveOp.IsGameStateValid
                && !liveOp.WaitsForBackend(offline.IsOffline))
            {
                liveOp.Start();
                return;
            }
            if (liveOp.State == LiveOpEventState.Started)
                liveOp.Tick();
            if (liveOp.State == LiveOpEventState.Started && liveOp.EndTime != LiveOpsUtility.EndlessTimeStamp && now >= liveOp.EndTime)
                liveOp.End();
        }
        catch (Exception error)
        {
            logger.Error($"{liveOp.GetType().Name} failed. Ending\nEventId: {liveOp.Id}\nException: {error}", "live-ops");
            liveOp.End();
        }
    }
}
