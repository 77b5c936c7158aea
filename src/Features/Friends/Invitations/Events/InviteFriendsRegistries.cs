/*
 * Turns the backend's list into registered events. ParseResponse copies the id and type of each
 * entry into its data, and RegisterLiveOp hands that data to the live ops service. The permanent
 * registry also remembers progress that arrives by signal and puts it in place of the list's own,
 * so that an older list can't undo it. The bonus registry only chooses its types.
 */
using Quillfen.Nelvora.Liveops.RunTime;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime.Data;
using Quillfen.Nelvora.LiveOps.Runtime.Modules.LiveOps.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime.Modules.LiveOps.Runtime.Signals;

namespace Modules.InviteFriends;

/// <summary>Finds invitation events of one kind in the backend's list.</summary>
public abstract class InvitationRegistry<TLiveOp, TData>(string eventType, ILiveOpsService liveOps, IJsonSerializer json, IMetricsReporter metrics)
    : LiveOpRegistry<TLiveOp, TData>(eventType, liveOps, json, metrics) where TLiveOp : class, IScheduledLiveOp where TData : InvitationEventData
{
    private readonly ILiveOpsService _liveOps = liveOps;

    protected override int MinPriority => 10;
    protected override int MaxPriority => 40;

    protected override List<LiveOpData<TData>> ParseResponse(LiveOpsResponse backendResponse)
    {
        var events = base.ParseResponse(backendResponse);
        foreach (var entry in events)
        {
            // The running event only gets the data, not the entry, and needs both values later:
            // the id for its assets, the type for the cache after activation.
            entry.Data.EventId = entry.Id;
            entry.Data.EventType = entry.Type;
        }
        return events;
    }

    /// <summary>Only the backend sets their priority.</summary>
    protected override void RegisterLiveOp(LiveOpData<TData> response, int defaultPriority) =>
        _liveOps.RegisterEvent<TLiveOp>(response.Id, response.Data);
}

public sealed class PermanentInviteFriendsLiveOpRegistry(ILiveOpsService liveOps, IJsonSerializer json, IMetricsReporter metrics)
    : InvitationRegistry<PermanentInviteFriendsLiveOp, PermanentInviteFriendsLiveOpData>(
        InviteFriendsConst.PermanentInviteFriendsEventType, liveOps, json, metrics)
{
    /// <summary>
    /// The progress that the backend has sent since the last list of events. It is newer than the list, which may still be loading.
    /// </summary>
    private InviteFriendsInfo? _news;

    public override Task InitializeAsync()
    {
        // Both listeners are in place before the base class initializes, so nothing that arrives
        // during that step is missed.
        Listen<LiveOpsDataFetchedSignal<LiveOpsResponse>>(Forget);
        Listen<InviteFriendsServerStateDataUpdateSignal>(Remember);
        return base.InitializeAsync();
    }

    protected override void RegisterLiveOp(LiveOpData<PermanentInviteFriendsLiveOpData> response, int defaultPriority)
    {
        // Without newer progress, the list's own is kept. The news isn't cleared here, so
        // registering again before the next fetch uses it as well.
        response.Data.InviteFriendsInfo = _news ?? response.Data.InviteFriendsInfo;
        base.RegisterLiveOp(response, defaultPriority);
    }

    private void Remember(InviteFriendsServerStateData state) => _news = state.InviteFriendsInfo;
    private void Forget(LiveOpsResponse? _) => _news = null;
}

public sealed class InviteFriendsBonusLiveOpRegistry(ILiveOpsService liveOps, IJsonSerializer json, IMetricsReporter metrics)
    : InvitationRegistry<InviteFriendsBonusLiveOp, InviteFriendsLiveOpData>(InviteFriendsConst.LiveOpInviteFriendsEventType, liveOps, json, metrics);
