using Nelvora.Backend.Accounts;
using Nelvora.Backend.Configuration;
using Nelvora.Backend.Friends;
using Nelvora.Backend.MissionTracks;
using Nelvora.Backend.Sockets;
using Nelvora.Backend.Storage;
using Nelvora.Backend.Topics;
using Nelvora.Backend.Tournaments;
using Nelvora.Backend.Watching;
using Newtonsoft.Json.Linq;

namespace Nelvora.Backend.Events;

/// <summary>Knows which player takes part in which event.</summary>
internal sealed partial class EventDesk(
    BackendOptions options, EventCalendar calendar, DailyPuzzles puzzles, TournamentDesk tournaments,
    TrackBook tracks, MissionTrips trips, InviteDesk invitations, PartnerDesk partners, ConfigDesk configuration,
    Database database, StateShelf states, SocketLines lines, ErrorBook errors, TimeProvider clock)
{
    public const string PushTopic = "liveops-service", Active = "ACTIVE";

    private const string Over = "OVER";

    /// <summary>Clocks are often set back a little, which must not open a finished event again.</summary>
    private static readonly TimeSpan ClockCorrection = TimeSpan.FromHours(1);

    private IEnumerable<TimedEvent> Events => calendar.Events.Select(Dress).Concat(puzzles.Months);

    public void Receive(Call call)
    {
        switch (call.Action)
        {
            case "getAllEvents": call.Reply(new JObject { ["events"] = List(call.Player), ["promotions"] = Promotions(call.Player) }); break;
            case "eventsById": call.Push(PushTopic, new JObject { ["events"] = List(call.Player, call.Payload["events"] as JArray ?? []) }); break;
            case "activate": call.Push("liveopsActivation", Activate(call.Player, EventOf(call.Payload))); break;
            // If the player has continued on another device, nothing from this one is saved. The event's prizes can still be claimed there.
            case "endEvent" or "endPromotion" when states.IsElsewhere(call.Player, call.Device, call.Payload["turn"]): break;
            case "endEvent" or "endPromotion" when (string?)call.Payload["promotionId"] is { } promotion: Note(call.Player, promotion, Over); break;
            case "endEvent": call.Push("onEventEnd", End(call.Player, EventOf(call.Payload))); break;
            default: throw Refusal.Malformed("there is no such action.");
        }
    }

    /// <summary>An event that is over, for the player or for all, isn't entered again.</summary>
    public JObject Activate(string player, string id)
    {
        var timed = Find(player, id);
        if (timed != null)
            Note(player, id, Active);
        return new JObject { ["EventId"] = id, ["IsActive"] = timed != null, ["Data"] = timed?.Entrance(player) };
    }

    /// <summary>The events that become visible to a player through these wins.</summary>
    public JArray OpenedBetween(string player, int before, int now) =>
        List(player, [.. OpeningBetween(before, now).SelectMany(RoundsAndNext).Select(static round => round.Id)]);

    /// <summary>The data of an event that runs, in whichever round.</summary>
    public JObject? DataOf(string id) =>
        calendar.Events.SelectMany(static timed => timed.AllRounds).FirstOrDefault(timed => timed.Id == id)?.Data("", Active);

    /// <summary>The running events of a type, the oldest first, since players see that one.</summary>
    public IEnumerable<JObject> DataOfType(string type) =>
        calendar.Events.Where(timed => timed.Type == type).OrderBy(static timed => timed.Start).Select(static timed => timed.Data("", Active));

    /// <summary>All events of a type, even if they aren't running. The data have no dates.</summary>
    public IEnumerable<JObject> EveryOfType(string type) => calendar.EveryOfType(type);

    /// <summary>Changes the calendar for the status page. Players who are online hear of it at once.</summary>
    public void Change(string name, string action)
    {
        switch (action)
        {
            case "begin": Push("liveopsUpdates", calendar.Begin(name)); break;
            case "push": Push("liveopsUpdates", calendar.Running(name)); break;
            case "show":
                PushToAll("liveopShow", new JObject
                {
                    ["EventId"] = calendar.Running(name).Id,
                    ["NotificationType"] = "popup",
                    ["Sequencer"] = "lobby",
                    ["Reason"] = "by_hand",
                });
                break;
            case "end": PushToAll("onEventEnd", new JObject { ["EventId"] = calendar.End(name).Id, ["Success"] = true }); break;
            case "delete": PushToAll("liveopsDeleted", new JObject { ["EventId"] = calendar.End(name).Id }); break;
            default: throw Refusal.Malformed("there is no such action.");
        }
    }

    private void Push(string topic, TimedEvent timed)
    {
        foreach (var player in lines.Open.Select(static line => line.Player).Distinct().ToList())
            lines.Push(player, new Frame(topic, timed.Type == Promotion
                ? new JObject { ["promotions"] = new JArray(PromotionsFor(player).Where(promotion => (string?)promotion["id"] == timed.Id)) }
                : new JObject { ["events"] = List(player, [timed.Id]) }));
    }

    private void PushToAll(string topic, JObject payload)
    {
        foreach (var player in lines.Open.Select(static line => line.Player).Distinct().ToList())
            lines.Push(player, new Frame(topic, payload));
    }

    private TimedEvent Dress(TimedEvent plain) => TreasureDig.Dress(invitations.Dress(tracks.Dress(tournaments.Dress(trips.Dress(plain)))));

    private static string EventOf(JObject payload) => (string?)payload["eventId"] ?? throw Refusal.Malformed("\"eventId\" must name an event.");

    private JObject End(string player, string id)
    {
        var wasThere = Find(player, id) != null;
        if (wasThere)
            Note(player, id, Over);
        return new JObject { ["EventId"] = id, ["Success"] = wasThere };
    }

    private JArray List(string player, JArray? only = null) =>
    [
        .. EventsFor(player)
            .Where(entry => only == null || only.Any(id => (string?)id == entry.Timed.Id))
            .Select(entry => Try(
                entry.Timed,
                () => new() { ["eventId"] = entry.Timed.Id, ["eventType"] = entry.Timed.Type, ["data"] = entry.Timed.Data(player, entry.Status) }))
            .OfType<JObject>(),
    ];

    /// <summary>An event whose file lacks something is left out, and players still get all others.</summary>
    private JObject? Try(TimedEvent timed, Func<JObject> tell)
    {
        try
        {
            return tell();
        }
        catch (Exception e) when (!Database.MayPass(e))
        {
            errors.Note("events", new InvalidDataException($"{timed.Id}: {e.Message}", e));
            return null;
        }
    }

    /// <summary>For each event, the first round that isn't over for this player.</summary>
    private IEnumerable<(TimedEvent Timed, string Status)> EventsFor(string player)
    {
        var (reached, now) = (states.Reached(player), clock.GetUtcNow());
        return Events.Where(timed => timed.Type != Promotion && IsOpenTo(database, player, reached, timed))
            .Select(timed => RoundsAndNext(timed).Select(round => (Timed: round, Status: StatusOf(player, round)))
                .FirstOrDefault(round => round.Status != Over && round.Timed.IsFor(round.Status, now)))
            .Where(static entry => entry.Timed != null)
            .Concat(
                calendar.Paying.Select(timed => (Timed: timed, Status: StatusOf(player, timed)))
                    .Where(static entry => IsStillPaid(entry.Timed, entry.Status))
                    .Select(entry => (Dress(entry.Timed), entry.Status)));
    }

    /// <summary>Whoever has taken part in an event before keeps it, even if it has moved to a higher level or a later day since.</summary>
    public static bool IsOpenTo(Database database, string player, (int Level, int Day) reached, TimedEvent timed) =>
        reached.Level <= timed.ToLevel
        && ((reached.Level >= timed.FromLevel && reached.Day >= timed.FromDay) || HasTakenPart(database, player, $"{timed.File}-*"));

    private static bool HasTakenPart(Database database, string player, string runs) => database.Text($"""
        select id from events where player = {player} and id glob {runs}
        union all select id from promotion_ends where player = {player} and id glob {runs} limit 1
        """) != null;

    private IEnumerable<TimedEvent> OpeningBetween(int before, int now) =>
        calendar.Events.Where(timed => timed.FromLevel > before && timed.FromLevel <= now);

    /// <summary>
    /// Includes the next event, so that a player who finishes this one early already knows it: a game that stays open doesn't ask again.
    /// </summary>
    private IEnumerable<TimedEvent> RoundsAndNext(TimedEvent timed) =>
        calendar.NextAfter(timed) is { } next ? timed.AllRounds.Append(Dress(next)) : timed.AllRounds;

    /// <summary>Some events are entered automatically by every player who gets them.</summary>
    private static bool IsStillPaid(TimedEvent ended, string status) =>
        status == Active || (status != Over && (string?)ended.Template["status"] == Active);

    private TimedEvent? Find(string player, string id) => EventsFor(player).FirstOrDefault(entry => entry.Timed.Id == id).Timed;

    private string StatusOf(string player, TimedEvent timed)
    {
        var now = clock.GetUtcNow();
        var (status, noted) = database.Read(
            $"select status, noted from events where player = {player} and id = {timed.Id}",
            static row => (row.GetString(0), DateTimeOffset.FromUnixTimeMilliseconds(row.GetInt64(1)))).FirstOrDefault();
        if (status != Over || noted < now + ClockCorrection || timed.End < now)
            return status ?? (timed.Start > now ? "FUTURE" : "ELIGIBLE");
        // The clock was ahead when the event seemed to be over.
        Note(player, timed.Id, Active);
        return Active;
    }

    private void Note(string player, string id, string status) => database.Run($"""
        insert into events (player, id, status, noted) values ({player}, {id}, {status}, {clock.GetUtcNow().ToUnixTimeMilliseconds()})
        on conflict do update set status = excluded.status, noted = excluded.noted
        """);
}
