/*
 * Turns level clicks and the stages of a level download into metrics for the reporter. The
 * download methods share one metric name and are told apart by the "type" dimension; no state
 * links a start to its end, so callers must report each stage themselves.
 */
namespace Modules.Level.Scripts.Stats;

/// <summary>Counts what players do with levels before they begin, and how those get here.</summary>
public sealed class LevelMetricsService(IMetricsReporter metricsReporter)
{
    private const string Download = "level_download";

    public void SendLevelClick(bool isLoaded, bool hasJoined) => metricsReporter.Send(
        "level_click",
        new MetricDimension("type", isLoaded ? "loaded" : "notLoaded"),
        new MetricDimension("source", hasJoined ? "nelvomasters" : "regular"));

    public void SendLevelDownloadingStarted(string configurationName) =>
        metricsReporter.Send(Download, new MetricDimension("type", "started"), new MetricDimension("source", configurationName));

    /// <param name="time">In seconds.</param>
    public void SendLevelDownloadingCompleted(float time, string configurationName) =>
        metricsReporter.Send(Download, time, new MetricDimension("type", "finished"), new MetricDimension("source", configurationName));

    /// <summary>
    /// The error text is passed on unchanged as a dimension, so differing messages count as
    /// different reasons.
    /// </summary>
    public void SendLevelDownloadingError(string error, string configurationName) => metricsReporter.Send(
        Download, new MetricDimension("type", "failed"), new MetricDimension("reason", error), new MetricDimension("source", configurationName));
}
