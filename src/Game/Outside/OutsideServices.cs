using Nelvora.Core.Contracts;
using Nelvora.Core.Foundation;
using Nelvora.Engine.Storage;
using Newtonsoft.Json;
using DeviceClock = Core.DeviceClock;

namespace Nelvora.Game.Outside;

/// <param name="Time">The time by the device's clock.</param>
/// <param name="Values">As JSON; empty when there are none.</param>
public sealed record OutsideCall(DateTime Time, string Service, string What, string Values);

/// <summary>
/// Everything that would leave for a service of somebody else ends here: nothing leaves this machine. The last calls are kept
/// and can be read, also after the game has ended, and each service can be made to fail.
/// </summary>
public sealed class OutsideServices : IMetricsReporter, IErrorReporterService, IService
{
    public const string AppsFlyer = "AppsFlyer", Firebase = "firebase", Facebook = "facebook";
    private const int MostKept = 50;

    private readonly Queue<OutsideCall> _last = [];
    private readonly HashSet<string> _started = [];

    /// <summary>Raised with the name of a service when it has started and can be called.</summary>
    public event Action<string>? Started;

    /// <summary>Calls to these, by service name, throw.</summary>
    public HashSet<string> Failing { get; } = [];

    /// <summary>The latest first.</summary>
    public OutsideCall[] Last
    {
        get
        {
            lock (_last)
                return [.. _last.Reverse()];
        }
    }

    private static string KeptFile => Path.Combine(EngineApplication.PersistentDataPath, "outside.json");

    /// <summary>The calls that the game had saved when it last ended, the latest first.</summary>
    public static OutsideCall[] Kept()
    {
        if (GameHost.Current.Part<GameFolders>().Persistent.Length == 0)
            return [];
        try
        {
            return File.Exists(KeptFile) ? JsonConvert.DeserializeObject<OutsideCall[]>(File.ReadAllText(KeptFile)) ?? [] : [];
        }
        catch (Exception error) when (error is IOException or JsonException)
        {
            return [];
        }
    }

    public Task InitializeAsync()
    {
        GameHost.Current.Quitting += Keep;
        return Task.CompletedTask;
    }

    public Task DeinitializeAsync()
    {
        GameHost.Current.Quitting -= Keep;
        return Task.CompletedTask;
    }

    public bool IsStarted(string service) => _started.Contains(service);

    public void Start(string service)
    {
        Call(service, "starts");
        _started.Add(service);
        Started?.Invoke(service);
    }

    /// <summary>Any thread may call.</summary>
    public void Call(string service, string what, object? values = null)
    {
        if (Failing.Contains(service))
            throw new IOException($"{service} does not answer");
        var told = values != null && JsonConvert.SerializeObject(values) is not "{}" and var text ? text : "";
        lock (_last)
        {
            _last.Enqueue(new OutsideCall(DeviceClock.Now, service, what, told));
            if (_last.Count > MostKept)
                _last.Dequeue();
        }
        Log.Info($"{service}: {what}{(told.Length > 0 ? " " + told : "")}");
    }

    public void Send(string name, params MetricDimension[] dimensions) => Send(name, 1, dimensions);

    public void Send(string name, float value, params MetricDimension[] dimensions) =>
        Report(
            "metrics",
            $"{name} {value}",
            dimensions.Length == 0 ? null : dimensions.ToDictionary(dimension => dimension.Name, dimension => dimension.Value));

    public void ReportError(string message, string tag, Dictionary<string, object?> values) => Report("reports", $"error [{tag}] {message}", values);
    public void ReportWarning(string message, string tag, Dictionary<string, object?> values) =>
        Report("reports", $"warning [{tag}] {message}", values);

    private void Keep()
    {
        try
        {
            AtomicFile.Write(KeptFile, JsonConvert.SerializeObject(Last));
        }
        catch (IOException error)
        {
            Log.Info($"the last calls can't be kept: {error.Message}");
        }
    }

    /// <summary>Reports never fail the code that they report on.</summary>
    public void Report(string service, string what, object? values = null)
    {
        try
        {
            Call(service, what, values);
        }
        catch (Exception error) when (error is IOException or JsonException)
        {
            Log.Info($"{service}: {error.Message}");
        }
    }
}
