/*
 * Turns the feature's signals into metrics. InitializeAsync registers one handler per signal, so
 * nothing is reported before it has run. Five handlers pass the event id to the live-op metrics
 * service under one shared name. The accumulation handler goes straight to the metrics reporter
 * instead, with the points as the value and the event id as a dimension.
 */
using Quillfen.Nelvora.GenericProgress.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime;

namespace Quillfen.Nelvora.GenericProgressLiveOp.Runtime;

/// <summary>Counts how tracks fare.</summary>
public sealed class GenericProgressMetricsService(IMetricsReporter metrics, ILiveOpMetricsService liveOps) : GameService
{
    private const string Name = "generic_progress";

    public override Task InitializeAsync()
    {
        Listen<GenericProgressActivatedSignal>((string id) => liveOps.OnLiveOpEventActivated(Name, id));
        Listen<GenericProgressActivatedFailedSignal>(
            (GenericProgressActivatedFailedPayload failed) => liveOps.OnLiveOpEventActivatedFailed(Name, failed.EventId, failed.Error));
        Listen<GenericProgressDeactivatedSignal>((string id) => liveOps.OnLiveOpEventDeactivated(Name, id));
        Listen<GenericProgressFtueShownSignal>((string id) => liveOps.OnLiveOpEventFtueShown(Name, id));
        Listen<GenericProgressInfoButtonClickedSignal>((string id) => liveOps.OnLiveOpEventInfoButtonClicked(Name, id));
        Listen<GenericProgressAccumulationShownSignal>(
            (string id, int points) => metrics.Send(Name, points, new MetricDimension("type", "accumulation_shown"), new("event_id", id)));
        return Task.CompletedTask;
    }
}
