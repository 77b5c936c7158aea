/*
 * Turns signals about milestone bars into analytics events. InitializeAsync subscribes one handler
 * to each of three signals, and nothing is reported before it has run. Progress and completion
 * share ReportBar because their payloads have the same type, while earned points have an event
 * with parameters of their own.
 */
using Core.Analytics;
using Nelvora.Game.Analytics;
using Newtonsoft.Json;

namespace Nelvora.Game.Milestones;

/// <summary>Reports the player's progress on bars with prizes.</summary>
public sealed class MilestoneProgressBarAnalyticsService(EventMaker events, ILogger logger) : FeatureReporter(events, logger, "milestones")
{
    public override Task InitializeAsync()
    {
        Listen<MilestoneProgressBarProgressAnalyticSignal>(OnProgress);
        Listen<MilestoneProgressBarMilestoneCompletedAnalyticSignal>(OnMilestoneCompleted);
        Listen<AccumulatedPointsReceivedAnalyticsSignal>(OnAccumulatedPointsReceived);
        // Subscribing needs no waiting, so the task is already completed.
        return Task.CompletedTask;
    }

    private void OnProgress(MilestoneAnalyticsData bar) => ReportBar("liveop_progress_bar", bar);
    private void OnMilestoneCompleted(MilestoneAnalyticsData bar) => ReportBar("liveop_progress_bar_completed", bar);

    /// <summary>
    /// Rewards and unclaimed milestones are sent as JSON text, each in a single parameter. The
    /// extra payload of the bar is added after the fixed ones.
    /// </summary>
    private void ReportBar(string name, MilestoneAnalyticsData bar) => Report(name, stat => stat
        .AddParam("index", bar.MilestoneData.Index)
        .AddParam("reward_items", JsonConvert.SerializeObject(bar.MilestoneData.Rewards))
        .AddParam("unclaimed_mission_items", JsonConvert.SerializeObject(bar.UnclaimedMilestones))
        .AddParams(bar.ExtraPayload));

    /// <summary>
    /// Status and type are constants here, and the event's subtype is sent twice, as sub_type and
    /// as source.
    /// </summary>
    private void OnAccumulatedPointsReceived(AccumulatedPointsReceivedAnalyticsPayload points) => Report("earned", stat => stat
        .AddParam("reason", points.EventData.EventType).AddParam("amount", points.AccumulatedPoints).AddParam("event_id", points.EventData.EventId)
        .AddParam("status", 1).AddParam("type", "accumulated_points")
        .AddParam("sub_type", points.EventData.EventSubType).AddParam("source", points.EventData.EventSubType).AddParam("step", points.SourceId));
}

[RootInstaller]
public sealed class MilestoneProgressBarInstaller : IInstaller
{
    public void InstallBindings(Container container) => container.Bind<MilestoneProgressBarAnalyticsService>().AsInterfaces().Single();
}
