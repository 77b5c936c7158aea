using Core.Analytics;

namespace Nelvora.Game.Analytics;

/// <summary>
/// Tells what players do with a feature: derive yours beside it, listen to its signals in InitializeAsync, and report each under
/// its name. A report that fails is missing, and the feature goes on.
/// </summary>
public abstract class FeatureReporter(EventMaker events, ILogger logger, string tag) : AnalyticsServiceBase(events)
{
    /// <param name="name">The event's name.</param>
    /// <param name="fill">Adds the event's values.</param>
    /// <param name="flushImmediately">Whether the event is sent at once instead of with others.</param>
    /// <param name="handler">The name that the log gives for an error, instead of the event's.</param>
    /// <param name="logTag">The tag in the log, if it isn't the reporter's own.</param>
    protected void Report(
        string name, Action<IAnalyticsEvent>? fill = null, bool flushImmediately = false, string? handler = null, string? logTag = null) =>
        Try(handler ?? name, () =>
        {
            var analyticsEvent = CreateEvent(name);
            fill?.Invoke(analyticsEvent);
            analyticsEvent.Send(flushImmediately);
        }, logTag);

    /// <param name="what">What is reported; the log names it when it fails.</param>
    /// <param name="report">Makes and sends it.</param>
    /// <param name="logTag">Needed only where it isn't the reporter's own.</param>
    protected void Try(string what, Action report, string? logTag = null)
    {
        try
        {
            report();
        }
        catch (Exception error)
        {
            LogError($"Error reporting {what}. {error}", logTag);
        }
    }

    protected void LogError(string message, string? logTag = null) => logger.Error(message, logTag ?? tag);
}
