using Nelvora.Backend.Tournaments;
using Newtonsoft.Json.Linq;

namespace Nelvora.Backend.Tests;

public sealed class TournamentTests : IAsyncLifetime
{
    private static readonly DateTimeOffset Morning = new(2026, 3, 2, 9, 0, 0, TimeSpan.Zero);

    private readonly TestServer _server = new();
    private readonly MovableClock _clock = new();

    public Task InitializeAsync()
    {
        _server.Clock = _clock;
        return _server.Start();
    }

    public async Task DisposeAsync() => await _server.DisposeAsync();

    /// <summary>Who wins five levels a day and loses one now and then. Otherwise nobody would want another round, or nobody would need one.</summary>
    [Theory]
    [InlineData("starCup")]
    [InlineData("meadowDash")]
    [InlineData("beanstalk")]
    public void AnOrdinaryPlayerGetsAPrizeInAboutEveryThirdRound(string file)
    {
        const int rounds = 200, winsADay = 5;
        var chance = new Random(5);
        var data = JObject.Parse(File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "content", "events", $"{file}.json")));
        var plan = new ContestPlan((JObject)data["data"]!);
        var contest = Contest.Of((string)data["eventType"]!, plan);
        var prizes = 0;
        for (var round = 0; round < rounds; round++)
        {
            var (now, step) = (Morning.AddDays(round * 2), 2);
            var entry = new Entry(1, 1 + round % plan.Rounds.Count, now, 0, null, IsClosed: false);
            Board board;
            for (var level = 0; ; level++)
            {
                var end = contest.EndOf(entry, now.AddDays(9));
                var rivals = Rivals.For($"{file}/{round}", plan.Round(entry.Round).LeaderboardSize - 1, entry.Began, end, []);
                var time = now.AddDays(level / winsADay).AddHours(level % winsADay * 2.5);
                if ((board = contest.Stand(rivals, entry, time < end ? time : end, end)).IsOver)
                    break;
                if (chance.Next(7) == 0)
                    (entry, step) = (contest.Lose(entry, time), 0);
                if (!contest.Stand(rivals, entry, time < end ? time : end, end).IsOver)
                    entry = contest.Win(entry, plan.PointsFor(1 + chance.Next(3), step++), time);
            }
            if (board.Own.IsWinner)
                prizes++;
        }
        Assert.InRange(prizes, rounds / 4, rounds * 5 / 12);
    }
}
