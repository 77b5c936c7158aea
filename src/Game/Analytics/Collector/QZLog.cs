using Logger.Services;
using Nelvora.Engine.Devices;
using Newtonsoft.Json;
using Quillfen.Logs;

namespace Core.Analytics;

/// <summary>Keeps reports until the game's own service has taken them, also over the program's end.</summary>
public sealed class QZLog : IService, ITickable, ILateTickable
{
    private const string LocalDataStorageKey = "quillfenAnalytics", Tag = "Analytics";
    private const double DispatchIntervalSeconds = 30;

    private readonly ReportList _reports = new();
    private readonly PersistenceStorageWrapper _localDataStorage = new();
    private LogReporter? _logReporter;
    private string _deviceInfoString = "{}";
    private double _reportTime = DispatchIntervalSeconds;
    private bool _flushRequested, _dispatchInProgress, _shouldSave, _isInitializationCompleted;
    private Task _storing = Task.CompletedTask, _writing = Task.CompletedTask;

    private static double Now => GameHost.Current.Clock.UnscaledNow;
    private bool ShouldDropAnalyticsEvents => _reports.Count >= QZLogConfig.AnalyticsKeepCountLimit;

    public int Count => _reports.Count;

    /// <summary>Sets the reporter that sends the reports. Until then, they are only stored.</summary>
    public void SetReporter(LogReporter reporter) => _logReporter = reporter;

    public async Task InitializeAsync()
    {
        await LoadReportsDataFromStorage();
        UpdateDeviceInfo();
        _isInitializationCompleted = true;
        GameHost.Current.Quitting += SaveLast;
    }

    public Task DeinitializeAsync()
    {
        GameHost.Current.Quitting -= SaveLast;
        SaveLast();
        return Task.CompletedTask;
    }

    /// <summary>When the queue is full, new reports are dropped, since the older ones show how it came to this.</summary>
    public void Track(string eventName, string json)
    {
        if (ShouldDropAnalyticsEvents)
            return;
        _reports.Add($"{Guid.NewGuid()}", new ReportItem(json, eventName));
        StoreReports();
    }

    /// <summary>They are written after this frame, or after the saving that is going on.</summary>
    public void StoreReports() => _shouldSave = true;

    /// <summary>Sends at once if nothing is being sent; otherwise right after that.</summary>
    public void Flush(bool flushImmediately = false)
    {
        if (flushImmediately && _reports.Count > 0 && !_dispatchInProgress)
            Dispatch();
        else
            _flushRequested = true;
    }

    public void Tick()
    {
        if (_reports.Count == 0 || _dispatchInProgress || !_flushRequested && Now <= _reportTime)
            return;
        _flushRequested = false;
        Dispatch();
    }

    public void LateTick()
    {
        if (_shouldSave && _isInitializationCompleted && _storing.IsCompleted)
            _storing = StoreReportsToDisk();
    }

    private void Dispatch()
    {
        _reportTime = Now + DispatchIntervalSeconds;
        DispatchReports().Forget();
    }

    /// <summary>The last call also sends what the others couldn't, and what was reported in the meantime.</summary>
    private async Task DispatchReports()
    {
        _dispatchInProgress = true;
        try
        {
            await DispatchReportsInternal(_reports.Secure);
            await DispatchReportsInternal(_reports.Insecure);
            await DispatchReportsInternal(_reports.Legacy);
        }
        finally
        {
            _dispatchInProgress = false;
        }
    }

    private async Task DispatchReportsInternal(IReadOnlyDictionary<string, ReportItem> part)
    {
        try
        {
            var sent = part.Take(QZLogConfig.AnalyticsSendCountLimit).ToList();
            if (sent.Count == 0 || _logReporter is not { } reporter)
                return;
            var body = await Task.Run(() => ReportBody.GetReportsBytes([.. sent.Select(static report => report.Value)], _deviceInfoString));
            if (await reporter.ReportLog(body!) is not { Length: > 0 } answer)
                return;
            foreach (var (id, _) in JsonConvert.DeserializeObject<DispatchResponce>(answer) == null ? [] : sent)
                _reports.Remove(id);
            StoreReports();
        }
        catch (JsonException error)
        {
            // Something else has answered, such as the login page of a public network.
            QZDebugLog.Log($"the answer is no acknowledgement: {error.Message}");
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            ReportErrorInternal("Exception thrown while dispatching reports!", error);
        }
    }

    /// <summary>Unreadable statistics must never keep the game from starting.</summary>
    private async Task LoadReportsDataFromStorage()
    {
        try
        {
            _reports.UnionReportList(await Task.Run(() => ReportList.FromJsonString(_localDataStorage.GetValue(LocalDataStorageKey, ""))));
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            ReportErrorInternal("Failed to get report list from jSON", error);
        }
        try
        {
            // If the program ended between writing and renaming the file, the complete new version still has its temporary name.
            _reports.UnionReportList(await Task.Run(() => ReportList.FromJsonString(_localDataStorage.GetLeftOver(LocalDataStorageKey))));
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            // The file was only half written. Its previous version was read above.
        }
    }

    /// <summary>The reports themselves don't change, so only the list is copied here.</summary>
    private async Task StoreReportsToDisk()
    {
        _shouldSave = false;
        var reports = _reports.All;
        try
        {
            await (_writing = Task.Run(() => _localDataStorage.SetValue(LocalDataStorageKey, ReportList.ToJsonString(reports), save: true)));
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            ReportErrorInternal("Failed to store reports to disk", error);
        }
    }

    /// <summary>Writes at once: no later frame comes that could do it. An older list that is still being written mustn't take its place.</summary>
    private void SaveLast()
    {
        Task.WaitAny(_writing);
        if (!_shouldSave || !_isInitializationCompleted)
            return;
        _shouldSave = false;
        _localDataStorage.SetValue(LocalDataStorageKey, ReportList.ToJsonString(_reports.All), save: true);
    }

    private void UpdateDeviceInfo()
    {
        var host = GameHost.Current;
        _deviceInfoString = JsonConvert.SerializeObject(QZDeviceInfo.Of(host.Part<DeviceServices>(), host.Window?.Size ?? default));
    }

    private static void ReportErrorInternal(
        string description, Exception error, [System.Runtime.CompilerServices.CallerMemberName] string functionName = "") =>
        CoreLogger.LogError($"QZLog => {functionName}, Error : {description}, Meta data: {error}", Tag);
}
