/*
 * Turns the generic popup's signals into analytics events. InitializeAsync sets a listener for
 * each signal, which passes Report an event name and a function that adds the parameters. Nested
 * helpers build these up: AddPopup includes AddPacing and AddTimes, while the icon's event uses
 * only the latter two.
 */
using Core.Analytics;
using Modules.Core.Scripts.Stats;
using Modules.GenericPopup.Runtime;
using Modules.GenericPopup.Runtime.Signals;
using Nelvora.Game.Analytics;
using Newtonsoft.Json;
using Quillfen.Nelvora.LiveOps.Runtime.Data;

namespace Modules.GenericPopup.Analytics;

/// <summary>Tells what players do with the backend's popups.</summary>
public sealed class GenericPopupAnalyticsService(EventMaker events, ILogger logger) : FeatureReporter(events, logger, "generic-popup")
{
    public override Task InitializeAsync()
    {
        Listen<GenericPopupShownSignal>((GenericPopupShownSignal.Payload popup) =>
            Report("generic_popup_opened", stat => AddPage(AddPopup(stat, popup.Data, popup.ViewData))));
        Listen<GenericPopupIconShownSignal>((GenericPopupIconShownSignal.Payload icon) =>
            Report(
                "badge_in",
                stat => AddTimes(
                    AddPacing(stat.AddParam("event_id", icon.ViewData.Id).AddParam("group_type", "generic_popup"), icon.Data),
                    icon.Data,
                    icon.ViewData)));
        Listen<GenericPopupButtonClickedSignal>((GenericPopupButtonClickedSignal.Payload button) => Report("generic_popup_button_clicked",
            stat => AddPage(
                AddPopup(stat, button.Data, button.ViewData).AddParam("clicked_button", button.ClickedButton).AddParam("action", "close"))));
        Listen<GenericPopupClosedByUserSignal>((GenericPopupClosedByUserSignal.Payload popup) =>
            Report("generic_popup_closed", stat => AddPage(AddPopup(stat, popup.Data, popup.ViewData))));
        // No popup of the game has a link.
        Listen<GenericPopupOpenUrlSignal>((GenericPopupOpenUrlSignal.Payload opened) => Report(
            "open_url_button_click", stat => stat.AddParam("url", opened.Url), handler: "OnOpenUrlClicked"));
        return Task.CompletedTask;
    }

    /// <summary>
    /// The texts are sent as a JSON object from key to text. DistinctBy keeps the first text of a
    /// repeated key, since ToDictionary would throw on the second.
    /// </summary>
    private static IAnalyticsEvent AddPopup(IAnalyticsEvent stat, GenericPopupLiveOpData data, GenericPopupViewData view) => AddTimes(
        AddPacing(stat.AddParam("event_id", view.Id), data).AddParam("msg", JsonConvert.SerializeObject(
            view.LocalizationInformationList.DistinctBy(static text => text.Key).ToDictionary(static text => text.Key, static text => text.Text))),
        data, view)
        .AddParam("impression_source", view.ImpressionSource);

    private static IAnalyticsEvent AddPacing(IAnalyticsEvent stat, GenericPopupLiveOpData data) => stat
        .AddParam("configuration_id", data.Name)
        .AddParam("frequency", OfTriggers(data, static trigger => trigger.Frequency))
        .AddParam("capping", OfTriggers(data, static trigger => trigger.Capping))
        .AddParam("first_run", OfTriggers(data, static trigger => trigger.FirstRun))
        .AddParam("event_priority", data.Priority)
        .AddParam("creative", data.Theme?.Id);

    /// <summary>
    /// Without an end date, time_left is null. Otherwise it is in whole minutes with the rest cut
    /// off, so 1 hour, 30 minutes and 45 seconds give 90.
    /// </summary>
    private static IAnalyticsEvent AddTimes(IAnalyticsEvent stat, GenericPopupLiveOpData data, GenericPopupViewData view) => stat
        .AddParam("start_date", data.StartDate)
        .AddParam("end_date", data.EndDate)
        .AddParam("time_left", data.EndDate == null ? null : (int)view.TimeLeft.Value.TotalMinutes);

    /// <summary>
    /// Gives one JSON object with an entry for each trigger, so two triggers with frequencies of 1
    /// and 3 give two entries. The triggers have to differ, as ToDictionary throws on a repeated
    /// key.
    /// </summary>
    private static string OfTriggers(GenericPopupLiveOpData data, Func<LiveOpTriggerData, int> value) =>
        JsonConvert.SerializeObject(data.DisplayTriggers.ToDictionary(static trigger => trigger.Trigger, value));

    /// <summary>
    /// Adds nothing if the name is null or empty, so the event then has no page_name at all. It
    /// doesn't return the event, so it has to be the outermost call.
    /// </summary>
    private static void AddPage(IAnalyticsEvent stat)
    {
        if (AnalyticUtils.GetCurrentScreenAnalyticsName() is { Length: > 0 } page)
            stat.AddParam("page_name", page);
    }
}
