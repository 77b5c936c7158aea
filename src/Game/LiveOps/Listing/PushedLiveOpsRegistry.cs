using Quillfen.Nelvora.Liveops.RunTime;

namespace Quillfen.Nelvora.LiveOps.Runtime.Modules.LiveOps.Runtime;

/// <summary>Also accepts single events that the backend sends while the game runs.</summary>
public abstract class PushedLiveOpsRegistry<T>(IMetricsReporter metrics) : BaseLiveOpRegistry<T, LiveOpsResponse>(metrics) where T : class
{
    protected override void OnPushedLiveOpsEvent(LiveOpsResponse? response)
    {
        if (response?.events is not { } events || ParseResponse(response) is not { Count: > 0 } liveOps)
            return;
        // This metric also counts events of other kinds.
        foreach (var pushed in events)
            SendPushedLiveOpsMetrics(pushed.eventId);
        ActiveLiveOps.RemoveAll(active => liveOps.Exists(response => AreEquals(response, active)));
        ActiveLiveOps.AddRange(liveOps);
        SortAndRegister();
    }
}
