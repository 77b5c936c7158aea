/*
 * Turns the backend's event list into registered tournaments, races and quests. Parse picks the
 * entries of the known types, and the overrides tell the base class how to compare, time, register
 * and remove them. Registering hands the event's data to the live-ops service, and an ended event
 * leaves the active list through OnEnded.
 */
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.Liveops.RunTime;
using Quillfen.Nelvora.LiveOps.Runtime.Modules.LiveOps.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime.Modules.LiveOps.Runtime.Signals;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>The tournaments, races and quests that run at present.</summary>
public interface ITournamentCheatsService
{
    List<TournamentResponse> ActiveTournaments { get; }
}

/// <summary>Finds them among the backend's events.</summary>
public sealed class TournamentsLiveOpRegistry(ILiveOpsService liveOps, IJsonSerializer json, IMetricsReporter metrics)
    : PushedLiveOpsRegistry<TournamentResponse>(metrics), ITournamentCheatsService
{
    public const int TournamentPriorityMin = 1101, TournamentPriorityMax = 1110;

    public List<TournamentResponse> ActiveTournaments => ActiveLiveOps;
    protected override int MinPriority => TournamentPriorityMin;
    protected override int MaxPriority => TournamentPriorityMax;

    public override Task InitializeAsync()
    {
        // Listening starts before the base class initializes, so an event that ends meanwhile is
        // still noticed.
        Listen<LiveOpEndedSignal>(OnEnded);
        return base.InitializeAsync();
    }

    /// <summary>Events with unreadable data are left out.</summary>
    public static List<TournamentResponse> Parse(LiveOpsResponse response, IJsonSerializer json) =>
    [
        .. from entry in response.events ?? []
           where entry is { data: not null } && TournamentLiveOpConst.TournamentTypes.Contains(entry.eventType)
           let data = json.ToObject<TournamentLiveOpData>(entry.data!)
           where data != null
           select new TournamentResponse(entry.eventId, entry.eventType, data),
    ];

    protected override List<TournamentResponse> ParseResponse(LiveOpsResponse backendResponse) => Parse(backendResponse, json);
    /// <summary>
    /// Only the id counts, so a response with the same id but changed data equals the one before.
    /// </summary>
    protected override bool AreEquals(TournamentResponse responseA, TournamentResponse responseB) => responseA.EventId == responseB.EventId;
    protected override long GetLiveOpStartTimestamp(TournamentResponse response) => response.Data.StartDate;
    protected override long GetLiveOpEndTimeStamp(TournamentResponse response) => response.Data.EndDate;
    protected override void RemoveEvent(TournamentResponse response) => liveOps.RemoveEvent(response.EventId);

    protected override void RegisterLiveOp(TournamentResponse response, int defaultPriority)
    {
        // A priority that came with the data stays; only null takes the default, before the data
        // is registered.
        response.Data.Priority ??= defaultPriority;
        liveOps.RegisterEvent<TournamentLiveOp>(response.EventId, response.Data);
    }

    /// <summary>
    /// For an id that isn't in the list Find gives null, and Remove then changes nothing.
    /// </summary>
    private void OnEnded(string eventId) => ActiveLiveOps.Remove(ActiveLiveOps.Find(active => active.EventId == eventId)!);
}
