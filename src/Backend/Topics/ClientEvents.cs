/*
 * Counts reported events by name in memory and passes attempts at levels on to the daily puzzles,
 * or to trips, tracks and tournaments. CountedTopic.Receive gets the name from the subclass
 * through NameOf, which refuses a message without one, and keeps one EventCount for each name.
 * ClientEvents does no more than that, while ClientActions then looks at the attempt and pushes
 * the resulting news to the device.
 */
using System.Collections.Concurrent;
using Nelvora.Backend.Accounts;
using Nelvora.Backend.MissionTracks;
using Nelvora.Backend.Storage;
using Nelvora.Backend.Tournaments;
using Newtonsoft.Json.Linq;

namespace Nelvora.Backend.Topics;

internal sealed record EventCount(string Name, int Count, DateTimeOffset Last);

/// <summary>Counts the events that games report, since the start of this server.</summary>
internal abstract class CountedTopic(TimeProvider clock) : Topic
{
    private const int MostNames = 1000;

    private readonly ConcurrentDictionary<string, EventCount> _counts = [];

    public IEnumerable<EventCount> Counts => _counts.Values;

    public override void Receive(Call call)
    {
        var name = NameOf(call);
        // Names come from devices, so their number is limited, but known names are still counted
        // once it is reached. The record is replaced and not changed, since AddOrUpdate may repeat
        // the update when calls collide.
        if (_counts.Count < MostNames || _counts.ContainsKey(name))
            _counts.AddOrUpdate(name, new EventCount(name, 1, clock.GetUtcNow()), (_, known) => new(name, known.Count + 1, clock.GetUtcNow()));
    }

    protected abstract string NameOf(Call call);
}

internal sealed class ClientEvents(TimeProvider clock) : CountedTopic(clock)
{
    public override string Name => "clientAnalyticsEvents";

    protected override string NameOf(Call call) =>
        (string?)call.Payload["data"]?["event"] ?? throw Refusal.Malformed("\"event\" must name what happened.");
}

/// <summary>Attempts at levels: opened, won, failed, or cut off.</summary>
internal sealed class ClientActions(
    DailyPuzzles puzzles, TournamentDesk tournaments, TrackBook tracks, MissionTrips trips, StateShelf states, TimeProvider clock)
    : CountedTopic(clock)
{
    public const string Answers = "clientActionsResponses";

    public override string Name => "client-actions";

    public override void Receive(Call call)
    {
        // Comes first, so that a message without an action is refused before anything is stored,
        // and daily attempts are counted too.
        base.Receive(call);
        var (action, payload) = (NameOf(call), call.Payload["payload"]);
        if (payload?.SelectToken("features.dailyPuzzleV2") is JObject day)
        {
            // If the player has continued on another device, nothing from this one is saved. The day can still be won there.
            if (action == "winAttempt"
                && !states.IsElsewhere(call.Player, call.Device, day["turn"])
                && puzzles.Win(call.Player, $"{day["id"]}", (int?)day["completedDay"] ?? 0) is { } told)
                call.Push(Answers, told);
            return;
        }
        // Daily levels don't change the player's position.
        var isLevel = (string?)payload?["progression"] is "regular" or "nelvomaster";
        // With a stored level of 8, a win at index 7 is known already; with 7, it is new. Without
        // a "levelIndex", a win counts as new.
        var isNewWin = action == "winAttempt" && !states.KnowsWin(call.Player, payload);
        if (isLevel && (isNewWin || action == "failAttempt") && trips.Play(call, isNewWin) is { } way)
            call.Push(Answers, way);
        // This doesn't ask for isLevel, so tracks also get wins of other progressions.
        if (isNewWin)
        {
            foreach (var news in tracks.Win(call.Player))
                call.Push(Answers, news);
        }
        if (isLevel && action is "winAttempt" or "failAttempt")
        {
            // A win counts at least 1, even if its score is missing, zero or negative, so 0 stands
            // for a failure alone.
            foreach (var (topic, news) in tournaments.Count(
                call.Player, action == "winAttempt" ? Math.Max((int?)payload?.SelectToken("metadata.score") ?? 1, 1) : 0))
                call.Push(topic, news);
        }
    }

    protected override string NameOf(Call call) => (string?)call.Payload["action"] ?? throw Refusal.Malformed("\"action\" must name what happened.");
}
