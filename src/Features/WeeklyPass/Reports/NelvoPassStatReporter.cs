/*
 * Turns the signals of the weekly pass into analytics events. InitializeAsync connects each signal
 * to its handler, and the handlers read the controller when a signal arrives, so the numbers are
 * those of that moment and not of the time of subscribing. News about the pass can go out in two
 * forms: as a count, whose StatSender receives this reporter and with it AddStat, and as an event
 * with the common parameters. Seen parts and week changes take their parameters from the
 * controller's special event stat instead.
 */
using Analytics.GameStats.UserStats;
using Core.Analytics;
using Modules.NelvoPass.Scripts.Logic;
using Nelvora.Features.WeeklyPass.Reports;
using Nelvora.Game.Analytics;

namespace Modules.NelvoPass.Scripts.Stats;

/// <summary>Tells how far players come with the pass, and where they buy it. Only used if <c>NelvoPassConfigData.enabled</c> is true.</summary>
public sealed class NelvoPassStatReporter(EventMaker events, ILogger logger, NelvoPassController pass, ITimeProvider time)
    : SpecialEventReporter(events, logger, "NelvoPass", time), IStatReporter
{
    public override Task InitializeAsync()
    {
        Listen<PassNewsSignal>((PassNews news) => ReportNews(news));
        Listen<PassSeenSignal>((PassSeen seen) => Seen(seen.Name, pass.CreateOnlineSpecialEventStat(seen.Action, "defaultTheme"), seen.Page));
        // Beginning and joining are separate events: a week can run without the player having
        // joined it.
        Listen<PassWeekBegunSignal>(() => Report("special_event_activated", stat => AddWeek(stat, "activate").AddParam("action", "activate")));
        Listen<PassWeekJoinedSignal>(() => Report("special_event_joined", stat => AddWeek(stat, "join")));
        return Task.CompletedTask;
    }

    /// <summary>Adds the statistics that are kept since the beginning of the pass.</summary>
    public void AddStat(Dictionary<string, object> parameters)
    {
        var (week, progress) = (pass.Week, pass.Progress);
        parameters["totalCollectCupCount"] = week.GetTotalCollectedCupCount();
        // Read the index together with the type, because it starts again in the bank: at 10 cups
        // for each bank step, 25 cups there give index 2 with 5 cups collected.
        parameters["stepIndex"] = progress.StepIndex;
        parameters["stepType"] = $"{progress.MainStepProgressType}";
        parameters["isPurchased"] = week.isPurchased;
        parameters["isPremiumPassFeatureEnable"] = pass.Premium.IsPremiumPassEnable;
        // While the feature is off, the key for the purchase is left out here. The common
        // parameters of news send "False" in that case.
        if (pass.Premium.IsPremiumPassEnable)
            parameters["isPremiumPassPurchased"] = pass.Premium.IsPremiumPassPurchased;
    }

    private IAnalyticsEvent AddWeek(IAnalyticsEvent stat, string action) =>
        AddGenericParamsForLiveOpEvents(stat, pass.CreateOnlineSpecialEventStat(action, "defaultTheme"));

    private void ReportNews(PassNews news)
    {
        // Passes for tickets were added to the game later, so these statistics don't include them.
        if (!news.Name.StartsWith("free_pass", StringComparison.Ordinal))
            Try(news.Name, () => CountOf(news).Send());
        // Runs for the ticket passes too; only the count above skips them.
        Report(news.Name, stat => stat.AddParams(GetCommonNelvoPassParams()).AddParamIfNotNull("open_reason", news.Reason?.ToString()));
    }

    private StatSender CountOf(PassNews news)
    {
        var count = new StatSender(news.Name, this);
        // Tests for null and not for zero, so the reason with value 0, the activate button, is
        // still added.
        return news.Reason is { } reason ? count.AddExtraStat("openReason", $"{reason}") : count;
    }

    private Dictionary<string, object?> GetCommonNelvoPassParams()
    {
        // Flags and the step type are sent as text here, such as "True", while AddStat keeps its
        // flags as booleans. Reports that compare both have to allow for that.
        var progress = pass.Progress;
        return new()
        {
            ["total_collect_cup_count"] = pass.Week.GetTotalCollectedCupCount(),
            ["step_index"] = progress.StepIndex,
            ["current_step_target"] = progress.NeededCups,
            ["current_step_progress"] = progress.CollectedCups,
            ["step_type"] = $"{progress.MainStepProgressType}",
            ["is_purchased"] = $"{pass.Week.isPurchased}",
            ["is_premium_pass_feature_enable"] = $"{pass.Premium.IsPremiumPassEnable}",
            ["is_premium_pass_purchased"] = $"{pass.Premium is { IsPremiumPassEnable: true, IsPremiumPassPurchased: true }}",
        };
    }
}
