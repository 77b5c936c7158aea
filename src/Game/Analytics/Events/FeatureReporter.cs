using Core.Analytics;

namespace Nelvora.Game.Analytics;

/// <summary>
/// Tells what players do with a feature: derive yours beside it, listen to its signals in InitializeAsync, and report each under
/// its name. A report that fails is missing, and the feature goes on.
/// </summary>
public abstract class FeatureReporter(EventMaker events, ILogger logger, string tag) : AnalyticsServiceBase(events)
{
    /// <param name="what">For the log; without it, the name.</param>
    protected void Report(string name, Action<IAnalyticsEvent>? fill = null, bool flushImmediately = false, string? what = null) => Try(what ?? name, () =>
    {
        var analyticsEvent = CreateEvent(name);
        fill?.Invoke(analyticsEvent);
        analyticsEvent.Send(flushImmediately);
    });

    /// <param name="what">For the log.</param>
    /// <param name="report">Makes and sends it.</param>
    protected void Try(string what, Action report)
    {
        try
        {
            report();
        }
        catch (Exception error)
        {
            logger.Error($"Error reporting {what}. {error}", tag);
        }
    }
}
