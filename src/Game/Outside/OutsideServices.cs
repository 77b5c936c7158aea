using Nelvora.Core.Contracts;
using Nelvora.Engine.Hosting;
using Newtonsoft.Json;

namespace Nelvora.Game.Outside;

/// <summary>
/// Everything that would leave for a service of somebody else: reports, counts, statistics. This version has no such
/// service; each call is written to the log, where it can be read, and can be made to fail.
/// </summary>
public sealed class OutsideServices : IMetricsReporter, IErrorReporterService
{
    /// <summary>Calls to these, by service name, throw.</summary>
    public HashSet<string> Failing { get; } = [];

    public void Call(string service, string what, object? values = null)
    {
        if (Failing.Contains(service))
            throw new IOException($"{service} does not answer");
        Log.Info($"{service}: {what}{(values == null ? "" : " " + JsonConvert.SerializeObject(values))}");
    }

    public void Send(string name, params MetricDimension[] dimensions) => Send(name, 1, dimensions);

    public void Send(string name, float value, params MetricDimension[] dimensions) =>
        Report("metrics", $"{name} {value}", dimensions.Length == 0 ? null : dimensions.ToDictionary(dimension => dimension.Name, dimension => dimension.Value));

    public void ReportError(string message, string tag, Dictionary<string, object?> values) => Report("reports", $"error [{tag}] {message}", values);
    public void ReportWarning(string message, string tag, Dictionary<string, object?> values) => Report("reports", $"warning [{tag}] {message}", values);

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
