/*
 * Turns three signals about the bars of events into one metric, whose action tells them apart.
 * InitializeAsync subscribes the handlers; each picks its action and any extra dimensions, and
 * Send adds those that describe the event. The installer binds a single instance under its
 * interfaces and its own type.
 */
namespace Nelvora.Game.Milestones;

/// <summary>Counts how far players come on the bars of events.</summary>
public sealed class ProgressBarMetricsService(IMetricsReporter _metricsReporter) : GameService
{
    private const string MetricName = "client_progress_bar";
    private const string Action = "action", EventId = "event_id", EventType = "event_type",
        EventSubType = "event_sub_type", Type = "type", Status = "status";

    public override Task InitializeAsync()
    {
        Listen<ProgressBarProgressMetricSignal>(OnProgress);
        Listen<ProgressBarReachMilestoneMetricSignal>(OnReachMilestone);
        Listen<ProgressBarMilestoneClaimedMetricSignal>(OnMilestoneClaimed);
        return Task.CompletedTask;
    }

    private void OnProgress(ProgressBarProgressMetricPayload news) => Send("progress", news.EventData);

    /// <summary>
    /// Both extra values are sent as text: index 2 with a true flag gives type "2" and status
    /// "True".
    /// </summary>
    private void OnReachMilestone(ProgressBarReachMilestoneMetricPayload news) =>
        Send("reach_milestone", news.EventData, new(Type, $"{news.MilestoneIndex}"), new(Status, $"{news.IsManualClaim}"));

    private void OnMilestoneClaimed(ProgressBarMilestoneClaimedMetricPayload news) =>
        Send("claim", news.EventData, new(Type, $"{news.MilestoneIndex}"), new(Status, $"{news.IsManualClaim}"));

    /// <summary>
    /// Extra dimensions follow the four common ones, so progress is sent with four and the other
    /// two actions with six.
    /// </summary>
    private void Send(string action, ProgressBarEventData owner, params ReadOnlySpan<MetricDimension> more) => _metricsReporter.Send(MetricName,
    [
        new(Action, action), new(EventId, owner.EventId), new(EventType, owner.EventType), new(EventSubType, owner.EventSubType), .. more,
    ]);
}

[RootInstaller]
public sealed class ProgressBarInstaller : IInstaller
{
    public void InstallBindings(Container container) => container.Bind<ProgressBarMetricsService>().AsInterfaces().AsSelf().Single();
}
