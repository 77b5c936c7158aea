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
        Listen<UnclaimedRewardsPopUpDisplayedSignal>((UnclaimedRewardsViewData popup) => Tell("special_event_popup_displayed", popup, "event_ended"));
        Listen<UnclaimedRewardsPopUpClickedSignal>((UnclaimedRewardsViewData popup) => Tell("special_event_popup_clicked", popup, Tapped));
        Listen<UnclaimedRewardsPopUpClosedSignal>((UnclaimedRewardsViewData popup) => Tell("special_event_popup_closed", popup, Tapped));
        return Task.CompletedTask;
    }

    private void Tell(string name, UnclaimedRewardsViewData popup, string source) => Report(name, told => told
        .AddParam("event_id", popup.EventData.EventId).AddParam("type", popup.EventData.EventType).AddParam("sub_type", popup.EventData.EventSubType)
        .AddParam("page_name", "EndPopup").AddParams(popup.EventData.ExtraPayload).AddParam("source", source));
}
