/*
 * Registers a callback under a fixed key that lists the ids of started events, and removes it by
 * the same key on deinitialization.
 */
using Newtonsoft.Json.Linq;
using RealtimeNotification.Runtime;

namespace Quillfen.Nelvora.LiveOps.Runtime;

/// <summary>Tells the backend with every message which events the player is in.</summary>
public sealed class LiveOpsActivationEnrichmentService(LiveOpsService liveOps, IWebsocketMessageEnrichmentService enrichment) : IService
{
    private const string EnrichmentKey = "notifications";

    public Task InitializeAsync()
    {
        enrichment.AddEnrichAction(EnrichmentKey, DescribeRunning);
        return Task.CompletedTask;
    }

    public Task DeinitializeAsync()
    {
        enrichment.RemoveEnrichAction(EnrichmentKey);
        return Task.CompletedTask;
    }

    /// <summary>
    /// Reads the events anew on each call, so it needs no new registration when one starts. With
    /// none started, the array is empty but still there.
    /// </summary>
    private JObject DescribeRunning() => new()
    {
        ["activeEventIds"] = new JArray(
            liveOps.LiveOps.Values.Where(static liveOp => liveOp is IActivationScheduledLiveOp { Started: true }).Select(static liveOp => liveOp.Id)),
    };
}
