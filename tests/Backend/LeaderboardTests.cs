/*
 * Lets 24 months pass on a calendar and counts how many of the first twenty are missing from the
 * whole list a month later.
 */
using Nelvora.Backend.Leaderboards;

namespace Nelvora.Backend.Tests;

public sealed class LeaderboardTests
{
    /// <summary>If leaders vanish, players rise without having won anything, and notice it.</summary>
    [Fact]
    public async Task AtMostOneOfTheFirstTwentyVanishesInAnAverageMonth()
    {
        const int months = 24, first = 20;
        var calendar = new Calendar();
        await using var server = new TestServer { Clock = calendar };
        await server.Start();
        var vanished = 0;
        for (var month = 0; month < months; month++)
        {
            var before = Ids().Take(first).ToList();
            calendar.Passed += TimeSpan.FromDays(30);
            // Ids isn't cut to twenty here, so falling to place 21 isn't vanishing.
            vanished += before.Except(Ids()).Count();
        }
        // The lower bound fails a board that never changes.
        Assert.InRange(vanished, 1, months);

        List<string> Ids() =>
            [.. server.Get<LeaderboardDesk>().For("somebody", "DE")["Global"]!["Users"]!.Select(static user => (string)user["userId"]!)];
    }
}
