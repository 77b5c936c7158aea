namespace Modules.Level.Scripts.Stats;

/// <summary>Counts what players do with levels before they begin.</summary>
public sealed class LevelMetricsService(IMetricsReporter metricsReporter)
{
    public void SendLevelClick(bool isLoaded, bool hasJoined) => metricsReporter.Send(
        "level_click", new MetricDimension("type", isLoaded ? "loaded" : "notLoaded"), new MetricDimension("source", hasJoined ? "nelvomasters" : "regular"));
}
