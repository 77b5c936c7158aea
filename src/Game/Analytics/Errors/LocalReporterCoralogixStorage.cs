/*
 * Holds error reports in memory and mirrors them to one JSON file, so that they outlive the run
 * until RemoveById takes them out. Add and RemoveById write at once if no pause is running; during
 * a pause they change only the list, and Tick writes when it is over. LoadReports belongs before
 * the first Add, whose write replaces the file.
 */
using FeatureToggles.Runtime;
using Nelvora.Core.Foundation;
using Nelvora.Engine.Storage;
using Newtonsoft.Json;

namespace Nelvora.Game.Analytics.Errors;

/// <summary>
/// Errors that haven't been sent yet. Only the latest are kept, and they are written to the disk in batches. Any thread may report one.
/// </summary>
public sealed class LocalReporterCoralogixStorage(IConfigDefaultsService configDefaultsService)
{
    private readonly string _pathToReports = Path.Combine(EngineApplication.PersistentDataPath, "Reports", "Coralogix", "CoralogixReports.json");
    private readonly List<CoralogixReportItem> _reportItems = [];
    /// <summary>
    /// _gate guards the list, the time and the flag; _writing admits one writer to the file.
    /// OverwriteReports takes _gate inside _writing, so taking them the other way round could block
    /// two threads for good.
    /// </summary>
    private readonly Lock _gate = new(), _writing = new();
    private float _time;
    private bool _isThrottling;

    public IReadOnlyList<CoralogixReportItem> GetAllReports
    {
        get
        {
            lock (_gate)
                return [.. _reportItems];
        }
    }

    private int GetItemsLimit => configDefaultsService.GetClientDefault("coralogix_items_limit", 25);
    private int TimeInterval => configDefaultsService.GetClientDefault("coralogix_time_interval", 5);

    public void LoadReports()
    {
        try
        {
            if (!File.Exists(_pathToReports))
                return;
            var kept = JsonConvert.DeserializeObject<List<CoralogixReportItem?>>(File.ReadAllText(_pathToReports)) ?? [];
            // Items from the file are older, so they go in front. With a limit of 25 and 3 in
            // memory, the newest 22 are taken; a count of zero or less takes none.
            lock (_gate)
                _reportItems.InsertRange(
                    0,
                    kept.OfType<CoralogixReportItem>().Where(static item => item.LogEntries != null).TakeLast(GetItemsLimit - _reportItems.Count));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or JsonException)
        {
            File.Delete(_pathToReports);
            Log.Error($"the kept error reports can't be read: {error.Message}");
        }
    }

    public void Add(CoralogixReportItem item)
    {
        lock (_gate)
        {
            // The first check keeps RemoveAt away from an empty list when the limit is 0.
            if (_reportItems.Count > 0 && _reportItems.Count >= GetItemsLimit)
                _reportItems.RemoveAt(0);
            _reportItems.Add(item);
        }
        SaveWithThrottling();
    }

    public void RemoveById(IReadOnlyCollection<Guid> ids)
    {
        lock (_gate)
            _reportItems.RemoveAll(item => ids.Contains(item.Id));
        SaveWithThrottling();
    }

    /// <summary>Writes all reports since the last time together.</summary>
    public void Tick(float seconds)
    {
        lock (_gate)
        {
            // Time adds up only during a pause. With an interval of 5 and ticks of 1 second, the
            // fifth tick still returns (5 <= 5) and the sixth writes.
            if (!_isThrottling || (_time += seconds) <= TimeInterval)
                return;
            _time = 0;
            _isThrottling = false;
        }
        OverwriteReports();
    }

    public void OverwriteReports()
    {
        try
        {
            // The list is copied inside this lock, so a slower thread can't put an older copy over
            // a newer one.
            lock (_writing)
                AtomicFile.Write(_pathToReports, JsonConvert.SerializeObject(GetAllReports));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // Only a warning: an error would be reported, and so be written here again.
            Log.Warning($"the error reports can't be kept: {error.Message}");
        }
    }

    private void SaveWithThrottling()
    {
        lock (_gate)
        {
            if (_isThrottling)
                return;
            _isThrottling = true;
        }
        OverwriteReports();
    }
}
