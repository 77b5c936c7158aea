/*
 * Sends a count for each turn in the life of a pass: activation, purchase, claimed rewards and
 * completion. All go out under one metric name, so the action dimension is what tells them apart.
 * InitializeAsync ties each signal to a handler, which turns its payload straight into dimensions
 * and keeps no state.
 */
namespace Quillfen.Nelvora.NelvoPassV2.Runtime;

/// <summary>Counts how passes fare.</summary>
public sealed class NelvoPassMetricsService(IMetricsReporter metrics, INelvoPassEventsManager events) : GameService
{
    private const string MetricName = "client_nelvo_pass", Action = "action";

    public override Task InitializeAsync()
    {
        Listen<NelvoPassActivationSucceededSignal>(OnActivated);
        Listen<NelvoPassActivationFailedSignal>(OnActivationFailed);
        Listen<NelvoPassPurchaseSuccessfulMetricSignal>(OnPurchased);
        Listen<NelvoPassRewardClaimedMetricSignal>(OnRewardClaimed);
        Listen<NelvoPassCompletedMetricSignal>(OnCompleted);
        return Task.CompletedTask;
    }

    private void OnActivated(NelvoPassActivationSucceededData activated) => metrics.Send(
        MetricName, new MetricDimension(Action, "event_activated"), new("status", "OK"),
        new("type", activated.Data.EventType), new("eventId", activated.EventId));

    /// <summary>
    /// Shares its action with OnActivated, so that successes and failures can be compared by
    /// status. An error without text is sent as an empty reason.
    /// </summary>
    private void OnActivationFailed(NelvoPassActivationFailedData failed) => metrics.Send(
        MetricName, new MetricDimension(Action, "event_activated"), new("status", "Error"),
        new("type", failed.EventType), new("eventId", failed.EventId), new("reason", failed.Error ?? ""));

    private void OnPurchased(string eventId)
    {
        // Sent before the lookup, so the purchase is counted even if the pass is no longer found.
        // Only the perks depend on it: three perks send the value 3.
        metrics.Send(MetricName, new MetricDimension(Action, "pass_purchased"));
        if (events.GetLiveOpDataForEventId(eventId) is { } pass)
            metrics.Send(MetricName, pass.Settings.Perks.Count, new MetricDimension(Action, "claim_perk"));
    }

    /// <summary>
    /// The value is the number of rewards claimed, not the number of claims. The switch has no
    /// default arm, so a new claim type needs one here, or it throws at run time. final_claim is
    /// sent as "True" or "False", unlike the yes and no of OnCompleted.
    /// </summary>
    private void OnRewardClaimed(NelvoPassRewardClaimedPayloadMetricData claim) => metrics.Send(
        MetricName, claim.RewardTypeClaimedCount, new MetricDimension(Action, "claim_reward"), new("type", claim.RewardType switch
        {
            NelvoPassRewardClaimType.Free => "free",
            NelvoPassRewardClaimType.Paid => "paid",
            NelvoPassRewardClaimType.Vault => "bonus",
        }), new("final_claim", $"{claim.isFinalClaim}"));

    private void OnCompleted(bool isTimeExpired) =>
        metrics.Send(MetricName, new MetricDimension(Action, "pass_completed"), new("timeExpired", isTimeExpired ? "yes" : "no"));
}
