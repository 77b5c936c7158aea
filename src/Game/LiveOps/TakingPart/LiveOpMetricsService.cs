/*
 * Turns the milestones of events into metrics of a common shape. The public methods choose the
 * type and any further dimensions; Send puts the type and the event's id before them and reports
 * under the event's name.
 */
namespace Quillfen.Nelvora.LiveOps.Runtime;

/// <summary>Counts what all events have in common, each feature under its own name.</summary>
public interface ILiveOpMetricsService
{
    void OnLiveOpEventActivated(string eventName, string eventId);
    void OnLiveOpEventActivatedFailed(string eventName, string eventId, string? error);
    void OnLiveOpEventDeactivated(string eventName, string eventId);
    void OnLiveOpEventFtueShown(string eventName, string eventId);
    void OnLiveOpEventInfoButtonClicked(string eventName, string eventId);
}

public sealed class LiveOpMetricsService(IMetricsReporter metrics) : ILiveOpMetricsService
{
    public void OnLiveOpEventActivated(string eventName, string eventId) =>
        Send(eventName, "event_activated", eventId, new MetricDimension("status", "OK"));

    /// <summary>
    /// Shares its type with a successful activation, so the status tells them apart. A null or
    /// empty error leaves the reason out instead of sending a blank one.
    /// </summary>
    public void OnLiveOpEventActivatedFailed(string eventName, string eventId, string? error)
    {
        var status = new MetricDimension("status", "ERROR");
        if (string.IsNullOrEmpty(error))
            Send(eventName, "event_activated", eventId, status);
        else
            Send(eventName, "event_activated", eventId, status, new MetricDimension("reason", error));
    }

    public void OnLiveOpEventDeactivated(string eventName, string eventId) => Send(eventName, "event_deactivated", eventId);
    public void OnLiveOpEventFtueShown(string eventName, string eventId) => Send(eventName, "popup_ftue_shown", eventId);
    public void OnLiveOpEventInfoButtonClicked(string eventName, string eventId) => Send(eventName, "popup_info_button_clicked", eventId);

    /// <summary>
    /// Deactivating event "7" of "cup" reports under "cup" with type event_deactivated and event_id
    /// 7, and nothing more.
    /// </summary>
    private void Send(string eventName, string type, string eventId, params ReadOnlySpan<MetricDimension> more) =>
        metrics.Send(eventName, [new("type", type), new("event_id", eventId), .. more]);
}
