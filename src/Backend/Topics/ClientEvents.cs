using System.Collections.Concurrent;
using Nelvora.Backend.Accounts;

namespace Nelvora.Backend.Topics;

internal sealed record EventCount(string Name, int Count, DateTimeOffset Last);

/// <summary>What the game tells about what players do, counted since this server's start.</summary>
internal sealed class ClientEvents(TimeProvider clock) : Topic
{
    private const int MostNames = 1000;

    private readonly ConcurrentDictionary<string, EventCount> _counts = [];

    public override string Name => "clientAnalyticsEvents";
    public IEnumerable<EventCount> Counts => _counts.Values.OrderByDescending(count => count.Last);

    public override void Receive(Call call)
    {
        var name = (string?)call.Payload["data"]?["event"] ?? throw Refusal.Malformed("\"event\" must name what happened.");
        if (_counts.Count < MostNames || _counts.ContainsKey(name))
            _counts.AddOrUpdate(name, new EventCount(name, 1, clock.GetUtcNow()), (_, known) => new(name, known.Count + 1, clock.GetUtcNow()));
    }
}
