/*
 * Turns the displayed, clicked and closed signals of the unclaimed rewards popup into analytics
 * events. InitializeAsync has to run first, as it registers the handlers. Each handler chooses an
 * event name and a source, and ReportPopup adds the ended event's ids and extra payload.
 */
using System.Runtime.CompilerServices;
using Core.Analytics;
using Nelvora.Game.Analytics;
using Quillfen.Nelvora.CollectedRewards.Runtime.Data;

namespace Quillfen.Nelvora.CollectedRewards.Runtime;

/// <summary>Reports players who have seen the unclaimed prizes of an event.</summary>
public sealed class UnclaimedRewardsAnalyticsService(EventMaker events, ILogger logger) : FeatureReporter(events, logger, "generic-rewards")
{
    private const string Tapped = "TapToContinueClicked";

    public override Task InitializeAsync()
    {
        Listen<UnclaimedRewardsPopUpDisplayedSignal>(OnUnclaimedPopUpDisplayed);
        Listen<UnclaimedRewardsPopUpClickedSignal>(OnUnclaimedPopUpClicked);
        Listen<UnclaimedRewardsPopUpClosedSignal>(OnUnclaimedPopUpClosed);
        return Task.CompletedTask;
    }

    /// <summary>
    /// Clicked and closed share one source, so only the event name tells them apart.
    /// </summary>
    private void OnUnclaimedPopUpDisplayed(UnclaimedRewardsViewData popup) => ReportPopup("special_event_popup_displayed", popup, "event_ended");
    private void OnUnclaimedPopUpClicked(UnclaimedRewardsViewData popup) => ReportPopup("special_event_popup_clicked", popup, Tapped);
    private void OnUnclaimedPopUpClosed(UnclaimedRewardsViewData popup) => ReportPopup("special_event_popup_closed", popup, Tapped);

    /// <summary>
    /// The compiler fills handler with the calling method's name, such as OnUnclaimedPopUpClosed,
    /// so Report learns the real handler and not this helper. Callers should leave it out.
    /// </summary>
    private void ReportPopup(string name, UnclaimedRewardsViewData popup, string source, [CallerMemberName] string handler = "") => Report(
        name, stat => AddCommonUnclaimedPopupParams(stat, popup.EventData).AddParam("source", source), handler: handler);

    private static IAnalyticsEvent AddCommonUnclaimedPopupParams(IAnalyticsEvent stat, UnclaimedRewardsEventData data) => stat
        .AddParam("event_id", data.EventId).AddParam("type", data.EventType).AddParam("sub_type", data.EventSubType)
        .AddParam("page_name", "EndPopup").AddParams(data.ExtraPayload);
}
