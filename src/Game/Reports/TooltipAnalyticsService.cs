/*
 * Turns two tooltip signals into the one event "tooltip_opened". TooltipOpenEventSignal brings its
 * gifts with it, while for ShowTooltipSignal OnShown works them out and lets the economy parts add
 * details. Both paths end in ReportOpened, which drops invalid data and writes the keys.
 * InitializeAsync has to run first, since it sets up the listening.
 */
using Core.Analytics;
using Core.Signal;
using Data;
using Nelvora.Game.Analytics;
using Newtonsoft.Json;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.Nelvora.Tooltip.Runtime.Signals;

namespace Nelvora.Game.Reports;

/// <summary>Reports which tooltips the player has opened.</summary>
public sealed class TooltipAnalyticsService(EventMaker events, ILogger logger, Lazy<IEconomyReportPart[]> parts)
    : FeatureReporter(events, logger, "tooltips")
{
    public override Task InitializeAsync()
    {
        // The gifts are copied into a new list, because ReportOpened takes a List.
        Listen<TooltipOpenEventSignal>((TooltipAnalyticData data, IReadOnlyList<GiftData> gifts) => ReportOpened(data, [.. gifts]));
        Listen<ShowTooltipSignal>(OnShown);
        return Task.CompletedTask;
    }

    private void OnShown(ShowTooltipSignalPayload shown)
    {
        // Collected afresh for each tooltip. The parts are created at the first one shown, not
        // with this service, as they come through Lazy.
        var more = new Dictionary<string, object?>();
        foreach (var part in parts.Value)
            part.DescribeTooltip(more, shown.TooltipData);
        // Tooltips other than a reward pack are reported even if no part adds anything. A chest's
        // rewards are summed up as gifts; other kinds pass null.
        if (shown.TooltipData is not RewardInfoTooltipData<GenericRewardPackData>)
            ReportOpened(
                shown.TooltipAnalyticData,
                shown.TooltipData is RewardsTooltipData chest
                    ? RewardsUtil.GetAggregatedGiftsFromGenericRewards(new GenericRewardsData(chest.Rewards))
                    : null,
                more);
        // For an unknown pack, nothing is shown, either.
        else if (more.Count > 0)
            ReportOpened(shown.TooltipAnalyticData with { RewardChest = null, IsValid = true }, gifts: null, more);
    }

    /// <summary>
    /// The two optional arguments may be null: gifts when the tooltip has none to list, more when
    /// the signal came with its gifts already.
    /// </summary>
    private void ReportOpened(TooltipAnalyticData data, List<GiftData>? gifts, Dictionary<string, object?>? more = null)
    {
        if (!data.IsValid)
            return;
        Report("tooltip_opened", stat =>
        {
            // The same sums serve three keys: as JSON in "reward_items", joined to the event id as
            // the source of "reward_id", and in AddRewards. Changing how they are serialized also
            // changes the ids.
            var sums = RewardsUtil.GetCalculatedRewards(gifts);
            var items = JsonConvert.SerializeObject(sums);
            stat.AddParam("source", data.EventName).AddParam("event_id", data.EventId).AddParam("step", data.Step).AddParam("reward_items", items)
                .AddParam("reward_id", RewardsUtil.GetRewardId(data.EventId + items)).AddParam("reward_chest", data.RewardChest);
            foreach (var (key, value) in data.ExtraAnalytics ?? [])
                stat.AddParam(key, value);
            stat.AddParams(more).AddRewards(sums);
        });
    }
}
