/*
 * Turns the popup's signals into reports of one metric. InitializeAsync subscribes to them, and
 * each handler passes its values to Send, which builds the dimensions. Signals raised before
 * InitializeAsync has run are not counted.
 */
using Modules.GenericPopup.Runtime;
using Modules.GenericPopup.Runtime.Signals;

namespace Quillfen.Nelvora.GenericPopup.Runtime.Modules.GenericPopup.Runtime.Services;

/// <summary>Counts what becomes of the backend's popups.</summary>
public sealed class GenericPopupMetricsService(IMetricsReporter metricsReporter) : GameService
{
    private const string MetricName = "client_generic_popup", Closed = "popup_closed";

    public override Task InitializeAsync()
    {
        // The popup's id goes out as the reason, and what opened the popup as the source.
        Listen<GenericPopupShownSignal>(
            (GenericPopupShownSignal.Payload shown) => Send("popup_impression", shown.ViewData.Id, shown.ViewData.ImpressionSource ?? ""));
        Listen<GenericPopupIconShownSignal>((GenericPopupIconShownSignal.Payload shown) => Send("icon_shown", shown.ViewData.Id));
        // A tap on the cross counts as "popup_closed", and so does the closing that follows.
        Listen<GenericPopupButtonClickedSignal>((GenericPopupButtonClickedSignal.Payload clicked) =>
            Send(clicked.ClickedButton == GenericPopupButtonClickedSignal.Cross ? Closed : "button_clicked", clicked.ViewData.Id));
        // No popup of the game has a link.
        Listen<GenericPopupOpenUrlSignal>((GenericPopupOpenUrlSignal.Payload opened) => Send("open_url", source: opened.Url));
        Listen<GenericPopupTriggeredSignal>((GenericPopupViewData popup) => Send("triggered", popup.Id, popup.ImpressionSource ?? ""));
        // Counts closings by the player and by the event's end alike, as the reason is ignored.
        Listen<GenericPopupClosedSignal>((Reason _, string id) => Send(Closed, id));
        return Task.CompletedTask;
    }

    /// <summary>
    /// A null value leaves its dimension out, while an empty text is still sent. So "icon_shown"
    /// has only action and reason, but "triggered" has a source even if none is known.
    /// </summary>
    private void Send(string action, string? reason = null, string? source = null)
    {
        List<MetricDimension> dimensions = [new("action", action)];
        if (reason != null)
            dimensions.Add(new("reason", reason));
        if (source != null)
            dimensions.Add(new("source", source));
        metricsReporter.Send(MetricName, [.. dimensions]);
    }
}
