using System.Runtime.CompilerServices;
using Core.Analytics;
using Nelvora.Game.Analytics;
using Quillfen.Nelvora.CollectedRewards.Runtime.Data;

namespace Quillfen.Nelvora.CollectedRewards.Runtime;

/// <summary>Tells who has seen the prizes that he had left behind in an event.</summary>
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

    private void OnUnclaimedPopUpDisplayed(UnclaimedRewardsViewData popup) => Tell("special_event_popup_displayed", popup, "event_ended");
    private void OnUnclaimedPopUpClicked(UnclaimedRewardsViewData popup) => Tell("special_event_popup_clicked", popup, Tapped);
    private void OnUnclaimedPopUpClosed(UnclaimedRewardsViewData popup) => Tell("special_event_popup_closed", popup, Tapped);

    private void Tell(string name, UnclaimedRewardsViewData popup, string source, [CallerMemberName] string handler = "") => Report(name, told => told
        .AddParam("event_id", popup.EventData.EventId).AddParam("type", popup.EventData.EventType).AddParam("sub_type", popup.EventData.EventSubType)
        .AddParam("page_name", "EndPopup").AddParams(popup.EventData.ExtraPayload).AddParam("source", source), handler: handler);
}
