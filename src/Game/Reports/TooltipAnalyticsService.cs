using Core.Analytics;
using Core.Signal;
using Data;
using Nelvora.Game.Analytics;
using Newtonsoft.Json;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.Nelvora.Tooltip.Runtime.Signals;

namespace Nelvora.Game.Reports;

/// <summary>Tells what players wanted to know more about.</summary>
public sealed class TooltipAnalyticsService(EventMaker events, ILogger logger) : FeatureReporter(events, logger, "tooltips")
{
    public override Task InitializeAsync()
    {
        Listen<TooltipOpenEventSignal>((TooltipAnalyticData data, IReadOnlyList<GiftData> gifts) => Tell(data, [.. gifts]));
        Listen<ShowTooltipSignal>((ShowTooltipSignalPayload shown) => Tell(shown.TooltipAnalyticData,
            shown.TooltipData is RewardsTooltipData chest ? RewardsUtil.GetAggregatedGiftsFromGenericRewards(new GenericRewardsData(chest.Rewards)) : null));
        return Task.CompletedTask;
    }

    private void Tell(TooltipAnalyticData data, List<GiftData>? gifts)
    {
        if (!data.IsValid)
            return;
        Report("tooltip_opened", told =>
        {
            var sums = RewardsUtil.GetCalculatedRewards(gifts);
            var items = JsonConvert.SerializeObject(sums);
            told.AddParam("source", data.EventName).AddParam("event_id", data.EventId).AddParam("step", data.Step).AddParam("reward_items", items)
                .AddParam("reward_id", RewardsUtil.GetRewardId(data.EventId + items)).AddParam("reward_chest", data.RewardChest);
            foreach (var (key, value) in data.ExtraAnalytics ?? [])
                told.AddParam(key, value);
            told.AddRewards(sums);
        });
    }
}
