/*
 * Checks the tournament events in two ways. Some tests compute boards directly from the content
 * files with Contest, Cup and Rivals, and need no server answer. The others log a player in, let
 * Enter begin and activate an event, and then drive TournamentDesk by hand: Enroll, Count for each
 * level, StateOf and Claim. Time passes only when a test moves _clock, which the server shares.
 */
using Nelvora.Backend.Events;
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
        // Must come before Start, which copies the clock into the server's options.
        _server.Clock = _clock;
        return _server.Start();
    }

    public async Task DisposeAsync() => await _server.DisposeAsync();

    /// <summary>
    /// The player wins five levels a day and loses one now and then. With more prizes, rounds would be boring; with fewer, discouraging.
    /// </summary>
    [Theory]
    [InlineData("starCup")]
    [InlineData("meadowDash")]
    [InlineData("beanstalk")]
    public void AnOrdinaryPlayerGetsAPrizeInAboutEveryThirdRound(string file)
    {
        const int rounds = 200, winsADay = 5;
        // The fixed seed repeats the same draws on each run. One sequence serves all rounds, so an
        // extra draw in one round changes the ones after it.
        var chance = new Random(5);
        var data = JObject.Parse(File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "content", "events", $"{file}.json")));
        var plan = new ContestPlan((JObject)data["data"]!);
        var contest = Contest.Of((string)data["eventType"]!, plan);
        var prizes = 0;
        for (var round = 0; round < rounds; round++)
        {
            // The step handed to PointsFor starts at 2 and grows with each win. After a loss the
            // next win gets 0, the one after it 1.
            var (now, step) = (Morning.AddDays(round * 2), 2);
            // Goes through the plan's rounds in turn: with three of them, the numbers are 1, 2, 3,
            // 1 and so on.
            var entry = new Entry(1, 1 + round % plan.Rounds.Count, now, 0, null, IsClosed: false);
            Board board;
            for (var level = 0; ; level++)
            {
                var end = contest.EndOf(entry, now.AddDays(9));
                // Rivals are made again for each level from the same name, because the end is
                // worked out from an entry that changes. One place fewer than the board's size
                // leaves room for the player.
                var rivals = Rivals.For($"{file}/{round}", plan.Round(entry.Round).LeaderboardSize - 1, entry.Began, end, []);
                // Five levels a day, 2.5 hours apart. Level 7 is on day 7 / 5 = 1, at 2 * 2.5 = 5
                // hours after nine, so at 14:00 on the second day.
                var time = now.AddDays(level / winsADay).AddHours(level % winsADay * 2.5);
                // The only way out of the loop. Time is held at the end of the round, so the board
                // must report that it is over there, or the loop would not finish.
                if ((board = contest.BoardAt(rivals, entry, time < end ? time : end, end)).IsOver)
                    break;
                if (chance.Next(7) == 0)
                    (entry, step) = (contest.Lose(entry, time), 0);
                // A loss can end the round by itself, and then the win at the same moment must not
                // count.
                if (!contest.BoardAt(rivals, entry, time < end ? time : end, end).IsOver)
                    entry = contest.Win(entry, plan.PointsFor(1 + chance.Next(3), step++), time);
            }
            if (board.Own.IsWinner)
                prizes++;
        }
        // For 200 rounds this allows 50 to 83 prizes, both included.
        Assert.InRange(prizes, rounds / 4, rounds * 5 / 12);
    }

    /// <summary>A player who joins late and wins a lot at once must have somebody to beat.</summary>
    [Fact]
    public void HalfAnHourAfterTheBoardOpensMostOthersHavePoints()
    {
        var plan = new ContestPlan(
            (JObject)JObject.Parse(File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "content", "events", "starCup.json")))["data"]!);
        var (cup, end) = (new Cup(plan), Morning.AddMinutes(40));
        var board = cup.BoardAt(
            Rivals.For("late", plan.Round(1).LeaderboardSize - 1, Morning, end, []),
            new Entry(1, 1, Morning, 500, null, IsClosed: false), Morning.AddMinutes(30), end);
        // Places without a rival are left out. On a board of 20, between 10 and 19 rivals must
        // have points.
        Assert.InRange(board.Places.Count(static place => place.Rival != null && place.Score > 0), board.Places.Count / 2, board.Places.Count - 1);
    }

    [Fact]
    public void NoTwoInARaceHaveTheSameName()
    {
        string[] names = ["Ada", "Ben", "Cem", "Dora", "Emil", "Fritzi"];
        for (var race = 0; race < 50; race++)
            Assert.Distinct(Rivals.For($"{race}", 4, Morning, Morning.AddDays(2), names).Select(static rival => rival.Name));
    }

    [Fact]
    public void NoCompetitorHasThePlayersPicture()
    {
        for (var icon = 0; icon < 12; icon++)
        {
            var (race, quest) =
                (Rivals.For($"{icon}", 4, Morning, Morning.AddDays(2), []), Rivals.For($"{icon}", 99, Morning, Morning.AddDays(2), []));
            Rivals.Dress(race, icon);
            Rivals.Dress(quest, icon);
            // The four in a race must differ from each other and from the player. The 99 in a
            // quest may share pictures, as long as none has the player's.
            Assert.Distinct(race.Select(static rival => rival.IconType).Append(icon));
            Assert.DoesNotContain(quest, rival => rival.IconType == icon);
        }
    }

    [Fact]
    public void TheInvitationPromisesTheFirstPrizesThatArePaid()
    {
        var cup = JObject.Parse(File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "content", "events", "starCup.json")))["data"]!;
        // Compares the first prize of each round as text and in order, so a change to one list
        // must be made in the other, too.
        Assert.Equal(
            cup.SelectTokens("state.LeaderboardStateAndConfig.Data.roundsConfig[*].winsData[0]").Select(static prize => $"{prize}"),
            cup.SelectTokens("Settings.rewards[*].Rewards[0]").Select(static prize => $"{prize}"));
    }

    /// <summary>Messages that the server sends into a broken connection are lost.</summary>
    [Fact]
    public async Task TheStandingsAreSentAgainOverANewConnection()
    {
        var (player, token) = await _server.LogIn();
        using var device = new TestDevice(_server, token);
        _server.Get<TournamentDesk>().Enroll(player, await Enter(device, Quest.Type));
        await Hear(device, TournamentDesk.PushTopic);
        // Nothing is asked of the desk after the cut, so the second Hear ends only if the
        // standings come by themselves.
        device.Cut();
        await device.Connect();
        await Hear(device, TournamentDesk.PushTopic);
    }

    [Fact]
    public async Task APlayerWhoLosesALevelFallsAndMustWaitToClimbAgain()
    {
        var (player, token) = await _server.LogIn();
        using var device = new TestDevice(_server, token);
        var id = await Enter(device, Quest.Type);
        var desk = _server.Get<TournamentDesk>();
        Assert.Equal(("started", 0), Own(desk.Enroll(player, id)));
        desk.Count(player, stars: 2);
        desk.Count(player, stars: 1);
        // Two wins with three stars in all give 2 points: a quest counts levels, not stars. Zero
        // stars mean a lost level, which ends the climb but keeps the score until Claim.
        Assert.Equal(("started", 2), Own(desk.StateOf(player, id)));
        desk.Count(player, stars: 0);
        Assert.Equal(("completed", 2), Own(desk.StateOf(player, id)));
        Assert.Equal(("pre-enroll", 0), Own(desk.Claim(player, id)));
        Assert.Equal(("pre-enroll", 0), Own(desk.Enroll(player, id)));
        // The Enroll before this was refused without an error and left the player at "pre-enroll".
        // Sixteen minutes are enough for the wait to pass.
        _clock.Move(TimeSpan.FromMinutes(16));
        Assert.Equal(("started", 0), Own(desk.Enroll(player, id)));

        (string, int) Own(JObject state) => StandingOf(player, state);
    }

    /// <summary>The player may continue without having seen the result of the last round: if it was lost, it ends.</summary>
    [Fact]
    public async Task WinsAfterACupsRoundCountInTheNextOne()
    {
        var (player, token) = await _server.LogIn();
        using var device = new TestDevice(_server, token);
        var desk = _server.Get<TournamentDesk>();
        var id = await Enter(device, Cup.Type);
        desk.Enroll(player, id);
        desk.Count(player, stars: 3);
        _clock.Move(TimeSpan.FromHours(25));
        // This is the score of a single win. The next round must show exactly twice that, the
        // second win alone; if the first were carried over as well, it would be three times.
        var (status, before) = StandingOf(player, desk.StateOf(player, id));
        Assert.Equal("completed", status);
        desk.Count(player, stars: 3);
        // The second win in a row counts double.
        Assert.Equal(("started", 2 * before), StandingOf(player, desk.Enroll(player, id)));
        _clock.Move(TimeSpan.FromHours(25));
        desk.Claim(player, id);
        // No level was won since the claim, so Enroll gives "before-lb" and not "started".
        Assert.Equal(("before-lb", 0), StandingOf(player, desk.Enroll(player, id)));
    }

    [Theory]
    [InlineData(Cup.Type)]
    [InlineData(Race.Type)]
    [InlineData(Quest.Type)]
    public async Task APlayerWhoHasJustJoinedSeesTheResultWhenTheEventIsEndedByHand(string type)
    {
        var (player, token) = await _server.LogIn();
        using var device = new TestDevice(_server, token);
        var (desk, calendar) = (_server.Get<TournamentDesk>(), _server.Get<EventCalendar>());
        var id = await Enter(device, type);
        desk.Enroll(player, id);
        desk.Count(player, stars: 3);
        _clock.Move(TimeSpan.FromMinutes(30));
        // Taken just before the end and compared as a list, so a changed order fails as well as a
        // changed score.
        var scores = Scores();
        calendar.End(calendar.Events.First(timed => timed.Type == type).File);
        Assert.Contains(desk.BoardsOf(player), board => board.Id == id && board.IsOver);
        // The rivals keep their points, too.
        Assert.Equal(scores, Scores());

        List<int> Scores() => [.. desk.StateOf(player, id)["states"]!.Select(static one => (int)one["Score"]!)];
    }

    private static (string Status, int Score) StandingOf(string player, JObject state)
    {
        // Single fails if the player is missing from the standings or listed twice.
        var own = state["states"]!.Single(user => (string)user["hUserId"]! == TournamentDesk.NameOf(player));
        return ((string)own["Status"]!, (int)own["Score"]!);
    }

    /// <summary>The event begins now, so that no test depends on the day on which it runs.</summary>
    /// <returns>Returns the name of the event.</returns>
    private async Task<string> Enter(TestDevice device, string type)
    {
        // The order matters: the player's level is stored before the event begins, and the
        // activation is confirmed before the caller enrolls.
        await device.Connect();
        await device.Send("requestsAggregator", "putStates", JObject.Parse("""{"states":{"level":{"version":1,"level":60}}}"""));
        await device.Receive();
        var calendar = _server.Get<EventCalendar>();
        var id = calendar.Begin(calendar.Events.First(timed => timed.Type == type).File).Id;
        await device.Send("liveops-service", "activate", new JObject { ["eventId"] = id });
        await Hear(device, "liveopsActivation");
        return id;
    }

    private static async Task Hear(TestDevice device, string topic)
    {
        // Messages with other topics are dropped, so a test can't wait later for one that was
        // passed over here.
        while ((string)(await device.Receive())["topic"]! != topic)
        {
        }
    }
}
