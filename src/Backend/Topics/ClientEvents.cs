using System.Collections.Concurrent;
using Nelvora.Backend.Accounts;
using Nelvora.Backend.MissionTracks;
using Newtonsoft.Json.Linq;

namespace Nelvora.Backend.Topics;

internal sealed record EventCount(string Name, int Count, DateTimeOffset Last);

/// <summary>What the game tells about what players do, counted since this server's start.</summary>
internal abstract class CountedTopic(TimeProvider clock) : Topic
{
    private const int MostNames = 1000;

    private readonly ConcurrentDictionary<string, EventCount> _counts = [];

    public IEnumerable<EventCount> Counts => _counts.Values;

    public override void Receive(Call call)
    {
        var name = NameOf(call);
        if (_counts.Count < MostNames || _counts.ContainsKey(name))
            _counts.AddOrUpdate(name, new EventCount(name, 1, clock.GetUtcNow()), (_, known) => new(name, known.Count + 1, clock.GetUtcNow()));
    }

    protected abstract string NameOf(Call call);
}

internal sealed class ClientEvents(TimeProvider clock) : CountedTopic(clock)
{
    public override string Name => "clientAnalyticsEvents";

    protected override string NameOf(Call call) => (string?)call.Payload["data"]?["event"] ?? throw Refusal.Malformed("\"event\" must name what happened.");
}

/// <summary>Attempts at levels: opened, won, failed, or cut off.</summary>
internal sealed class ClientActions(DailyPuzzles puzzles, MissionTrips trips, TimeProvider clock) : CountedTopic(clock)
{
    private const string Answers = "clientActionsResponses";

    public override string Name => "client-actions";

    public override void Receive(Call call)
    {
        base.Receive(call);
        var action = NameOf(call);
        if (action == "winAttempt" && call.Payload.SelectToken("payload.features.dailyPuzzleV2") is JObject won
            && puzzles.Win(call.Player, $"{won["id"]}", (int?)won["completedDay"] ?? 0) is { } told)
            call.Push(Answers, told);
        // Puzzles have a track of their own.
        if (action is "winAttempt" or "failAttempt" && (string?)call.Payload.SelectToken("payload.progression") != "dailypuzzle" && trips.Play(call.Player, action == "winAttempt") is { } way)
            call.Push(Answers, way);
    }

    protected override string NameOf(Call call) => (string?)call.Payload["action"] ?? throw Refusal.Malformed("\"action\" must name what happened.");
}
