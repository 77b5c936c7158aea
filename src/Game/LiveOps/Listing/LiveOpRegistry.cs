using Quillfen.Nelvora.Liveops.RunTime;
using Quillfen.Nelvora.LiveOps.Runtime.Data;

namespace Quillfen.Nelvora.LiveOps.Runtime.Modules.LiveOps.Runtime;

/// <summary>What nearly every event says of itself.</summary>
public interface ITimedLiveOpData : ILiveOpData
{
    /// <summary>Both in the server's milliseconds.</summary>
    long StartDate { get; }
    long EndDate { get; }

    /// <summary>Absent unless the backend wants a certain one; then it is filled in.</summary>
    int? Priority { get; set; }
}

/// <summary>The registry for a feature whose events all have one type and are run by one class. Events with unreadable data are left out.</summary>
/// <typeparam name="TLiveOp">Runs an event.</typeparam>
/// <typeparam name="TData">Its data.</typeparam>
public abstract class LiveOpRegistry<TLiveOp, TData>(string eventType, ILiveOpsService liveOps, IJsonSerializer json, IMetricsReporter metrics)
    : PushedLiveOpsRegistry<LiveOpData<TData>>(metrics) where TLiveOp : class, IScheduledLiveOp where TData : class, ITimedLiveOpData
{
    protected override List<LiveOpData<TData>> ParseResponse(LiveOpsResponse backendResponse) =>
    [
        .. from entry in backendResponse.events ?? []
           where entry is { data: not null } && entry.eventType == eventType
           let data = json.ToObject<TData>(entry.data!)
           where data != null
           select new LiveOpData<TData>(entry.eventId, entry.eventType, data),
    ];

    protected override bool AreEquals(LiveOpData<TData> responseA, LiveOpData<TData> responseB) => responseA.Id == responseB.Id;
    protected override long GetLiveOpStartTimestamp(LiveOpData<TData> response) => response.Data.StartDate;
    protected override long GetLiveOpEndTimeStamp(LiveOpData<TData> response) => response.Data.EndDate;
    protected override void RemoveEvent(LiveOpData<TData> response) => liveOps.RemoveEvent(response.Id);

    protected override void RegisterLiveOp(LiveOpData<TData> response, int defaultPriority)
    {
        response.Data.Priority ??= defaultPriority;
        liveOps.RegisterEvent<TLiveOp>(response.Id, response.Data);
    }
}
