using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.AssetManagement.Data;

namespace Quillfen.Nelvora.LiveOps.Runtime;

public enum LiveOpEventState
{
    NotInitialized = 0,
    PendingStart = 1,
    Starting = 2,
    Started = 3,
    Ending = 4,
    Ended = 5,
}

/// <summary>How new data of a running event is applied.</summary>
public enum LiveOpDataUpdateMode
{
    /// <summary>The new data replaces the old.</summary>
    Override = 0,

    /// <summary>The event only hears of it.</summary>
    Additive = 1,
}

/// <summary>An event, as its service drives it. Times are the server's, in milliseconds.</summary>
public interface IScheduledLiveOp
{
    string Id { get; }

    /// <summary>True if the event may start now.</summary>
    bool IsGameStateValid { get; }

    /// <summary>True if the event can't start yet, since only the backend can let the player in.</summary>
    bool WaitsForBackend(bool isOffline);
    long StartTime { get; }

    /// <summary><see cref="LiveOpsUtility.EndlessTimeStamp"/> if it has none.</summary>
    long EndTime { get; }
    LiveOpEventState State { get; }

    /// <param name="id">The event's.</param>
    /// <param name="data">The data as the feature reads them.</param>
    /// <param name="isKept">True when the data come from the device, and not from the backend.</param>
    void Initialize(string id, ILiveOpData data, bool isKept = false);
    void UpdateData(ILiveOpData data, bool isKept = false);
    void Start();
    void Tick();
    void End();
}

/// <summary>An event that the backend must let the player into.</summary>
public interface IActivationScheduledLiveOp
{
    bool Started { get; }
}

/// <summary>
/// The base of every timed event. Its hooks run one after another: set up, started, each frame, ended. The last one is always called, even if an
/// earlier one has failed or was never reached.
/// </summary>
public abstract class ScheduledLiveOp<T>(ILogger logger, IAssetManager assetManager, IMetricsReporter metrics) : IScheduledLiveOp
    where T : class, ILiveOpData
{
    protected const string Tag = "live-ops";

    /// <summary>Completes when no hook is running.</summary>
    private Task _hook = Task.CompletedTask;

    public string Id { get; private set; } = "";
    public LiveOpEventState State { get; set; }
    public virtual bool IsGameStateValid => true;
    public abstract long StartTime { get; }
    public abstract long EndTime { get; }

    /// <summary>The data from the backend, available from the first callback on.</summary>
    protected T Data { get; private set; } = null!;

    /// <summary>
    /// True if the event is as the device has kept it, since there is no connection. The player may have won levels since,
    /// so only the backend knows how it stands.
    /// </summary>
    protected bool IsKept { get; private set; }
    protected IAssetManager AssetManager => assetManager;
    protected IMetricsReporter Metrics => metrics;
    protected ILogger Logger => logger;
    protected virtual LiveOpDataUpdateMode DataUpdateMode => LiveOpDataUpdateMode.Override;

    /// <summary>True if the player can't see the event before the backend has let the player in.</summary>
    protected virtual bool NeedsEntrance => Data.Status is LiveOpConst.Eligible or LiveOpConst.Future;

    /// <summary>News from before the player was let in would take back all that the entrance has brought.</summary>
    private bool IsOutdated(T data) => Data.Status == LiveOpConst.Active && data.Status is LiveOpConst.Eligible or LiveOpConst.Future;

    private bool IsOver => State is LiveOpEventState.Ending or LiveOpEventState.Ended;

    public void Initialize(string id, ILiveOpData data, bool isKept = false) => SetUp(id, data, isKept).Forget();
    public void Start() => Begin().Forget();
    public void End() => Finish().Forget();
    public virtual void Tick() { }

    /// <summary>An event that the device has kept may be over by now, so it also waits for the backend's first list.</summary>
    public bool WaitsForBackend(bool isOffline) => NeedsEntrance && (isOffline || IsKept);

    public void UpdateData(ILiveOpData data, bool isKept = false)
    {
        try
        {
            var taken = (T)data;
            if (IsOutdated(taken))
                return;
            // When any event arrives, all others are registered again with their old data.
            if (!ReferenceEquals(taken, Data))
                IsKept = isKept;
            if (DataUpdateMode == LiveOpDataUpdateMode.Override)
                Data = taken;
            if (State is not (LiveOpEventState.NotInitialized or LiveOpEventState.Ending))
                OnDataUpdated(taken);
            TrackLiveOpState("data_update", "OK");
        }
        catch (Exception error)
        {
            LogError(" couldn't update received data.\n" + Explain(data, error));
            TrackLiveOpState("data_update", "ERROR");
        }
    }

    /// <summary>Prepares the event. Returns false if it can't take place.</summary>
    protected abstract Task<bool> InitializeAsync();
    protected virtual void OnDataUpdated(T liveOpData) { }
    protected abstract Task StartAsync();

    /// <summary>Clears away whatever the other hooks have made, however far they came.</summary>
    protected abstract Task EndAsync();
    protected abstract ILiveOpAssetDownloadHandler? GetAssetDownloadHandler();

    /// <summary>True if the event makes no sense without its pictures.</summary>
    protected abstract bool ShouldWaitForAssetDownload();

    /// <summary>True when the event's time is up. It then starts even without its pictures, just to pay what it owes.</summary>
    protected virtual bool OnlyPays => false;

    private async Task SetUp(string id, ILiveOpData data, bool isKept)
    {
        try
        {
            Id = id;
            Data = (T)data;
            IsKept = isKept;
            if (!ShouldWaitForAssetDownload())
                DownloadInBackground(data).Forget();
            else if (!await TryDownload() && !OnlyPays)
            {
                Fail("initialize");
                return;
            }
            if (IsOver)
                return;
            var isWanted = await Undisturbed(InitializeAsync);
            TrackLiveOpState("initialize", "OK");
            if (!isWanted)
                End();
            else if (!IsOver)
                State = LiveOpEventState.PendingStart;
        }
        catch (Exception error)
        {
            if (error is not OperationCanceledException)
                LogError(" couldn't be initialized.\n" + Explain(data, error));
            Fail("initialize");
        }
    }

    private async Task Begin()
    {
        try
        {
            State = LiveOpEventState.Starting;
            await Undisturbed(async () =>
            {
                await StartAsync();
                return true;
            });
            if (IsOver)
                return;
            State = LiveOpEventState.Started;
            TrackLiveOpState("start", "OK");
        }
        catch (Exception error)
        {
            if (error is not OperationCanceledException)
                LogError($" couldn't start. Ending\nEventId: {Id}\nException: {error}");
            Fail("start");
        }
    }

    private async Task Finish()
    {
        if (IsOver)
            return;
        try
        {
            State = LiveOpEventState.Ending;
            TrackLiveOpState("ending", "OK");
            // Wait for the running hook first: things that are still being set up can't be cleaned up yet.
            await _hook;
            await EndAsync();
            TrackLiveOpState("end", "OK");
        }
        catch (Exception error)
        {
            if (error is not OperationCanceledException)
                LogError($" couldn't end gracefully. might cause some artifacts for the client\nEventId: {Id}\nException: {error}");
            TrackLiveOpState("end", "ERROR");
        }
        finally
        {
            State = LiveOpEventState.Ended;
        }
    }

    private async Task<bool> Undisturbed(Func<Task<bool>> hook)
    {
        var done = new TaskCompletionSource();
        _hook = done.Task;
        try
        {
            return await hook();
        }
        finally
        {
            done.SetResult();
        }
    }

    private async Task<DownloadOperationResult> DownloadRequiredAssets() =>
        GetAssetDownloadHandler() is { } handler ? await handler.Download() : new DownloadOperationResult(IsSuccess: true, Exception: null);

    private async Task<bool> TryDownload()
    {
        var result = await DownloadRequiredAssets();
        if (result is { IsSuccess: false, Exception: { } error })
            LogError(
                $" couldn't be initialized due to required assets not loading properly.\nEventId: {Id}, Assets: {GetAssetDownloadHandler()}, Exception: {error}");
        return result.IsSuccess;
    }

    private async Task DownloadInBackground(ILiveOpData data)
    {
        try
        {
            var result = await DownloadRequiredAssets();
            if (result is { IsSuccess: false, Exception: { } error })
                LogError($" - failed to load required assets.\nEventId: {Id}, Assets: {GetAssetDownloadHandler()}, Exception: {error}");
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            logger.Error("DownloadRequiredAssets method failed.\n" + Explain(data, error), Tag);
        }
    }

    private void Fail(string step)
    {
        TrackLiveOpState(step, "ERROR");
        End();
    }

    private void LogError(string what) => logger.Error(GetType().Name + what, Tag);

    private string Explain(ILiveOpData? data, Exception error) =>
        $"EventId: {Id}, ReceivedDataType: {data?.GetType().Name}, Exception: {error}\n, ReceivedData: {data}";

    private void TrackLiveOpState(string step, string status) =>
        metrics.Send("client_liveop", new MetricDimension("event_id", Id), new("type", typeof(T).Name), new("action", step), new("result", status));
}
