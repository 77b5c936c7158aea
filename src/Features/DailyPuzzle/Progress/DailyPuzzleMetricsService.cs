/*
 * Turns signals of the daily puzzle into metrics. InitializeAsync subscribes to them, and nothing
 * is counted before it has run. Activation, its failure and deactivation go to the live op metrics
 * with the event's id; the others pass through Count, which sends them under one name and tells
 * them apart by an action.
 */
using Quillfen.Nelvora.LiveOps.Runtime;

namespace Quillfen.Nelvora.DailyPuzzle.Runtime;

/// <summary>Counts what happens around the daily puzzle.</summary>
public sealed class DailyPuzzleMetricsService(IMetricsReporter metrics, ILiveOpMetricsService liveOpMetrics) : GameService
{
    public const string Name = "client_daily_puzzle";

    public override Task InitializeAsync()
    {
        Listen<DailyPuzzleActivatedSignal>((string id) => liveOpMetrics.OnLiveOpEventActivated(Name, id));
        Listen<DailyPuzzleActivatedFailedSignal>((string id) => liveOpMetrics.OnLiveOpEventActivatedFailed(Name, id, error: null));
        Listen<DailyPuzzleDeactivatedSignal>((string id) => liveOpMetrics.OnLiveOpEventDeactivated(Name, id));
        Listen<DailyPuzzleFaultyDataSignal>((string reason) => Count("faulty_data", new MetricDimension("reason", reason)));
        Listen<DailyPuzzleLevelFlowSignal>((string status) => Count("level_flow", new MetricDimension("status", status)));
        Listen<DailyPuzzleAdWatchedSignal>(() => Count("ad_watched"));
        Listen<DailyPuzzleSkipButtonClickSignal>(() => Count("skip_button_clicked"));
        Listen<OnAmountOfTicketChangedSignal>(OnTicketsChanged);
        Listen<DailyPuzzleMissionCompleteSignal>(() => Count("milestone_completed"));
        Listen<DailyPuzzleMonthCompletedSignal>(() => Count("month_completed"));
        return Task.CompletedTask;
    }

    private void OnTicketsChanged(int tickets)
    {
        // Other amounts are ignored, so only a change that ends at zero counts.
        if (tickets == 0)
            Count("out_of_lives");
    }

    /// <summary>
    /// The action comes first, then any extra dimensions: a missing month is sent as action
    /// faulty_data with reason missing_month.
    /// </summary>
    private void Count(string action, params ReadOnlySpan<MetricDimension> more) => metrics.Send(Name, [new("action", action), .. more]);
}
