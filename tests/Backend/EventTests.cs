/*
 * Plays through the events of the backend, from the calendar and the offers to treasure digs,
 * albums, missions and weekly events. A TestServer runs on a Calendar that stands still until a
 * test sets Passed, so weeks go by at once. Tests talk to it as a TestDevice, whose messages have
 * to be read in the order they arrive, or call its services directly. Many expected levels, days
 * and ids come from the content files, so a changed plan can call for a changed test. Tests that
 * need events of their own build a folder with ContentWithoutEvents and Write and start a second
 * server on it.
 */
using System.Net;
using Nelvora.Backend.Configuration;
using Nelvora.Backend.Content;
using Nelvora.Backend.Events;
using Nelvora.Backend.Storage;
using Nelvora.Backend.Tournaments;
using Nelvora.Backend.Watching;
using Newtonsoft.Json.Linq;

namespace Nelvora.Backend.Tests;

public sealed class EventTests : IAsyncLifetime
{
    private readonly TestServer _server = new();
    private readonly Calendar _calendar = new();
    /// <summary>
    /// Raised by WinsOn at each call, so that a later state has a higher version even if the level
    /// in it is the same.
    /// </summary>
    private int _version;

    public Task InitializeAsync()
    {
        // Set before the start, so that whatever the server does while starting already goes by
        // the test's time. xUnit makes a new instance for each test case, so no test inherits a
        // moved clock.
        _server.Clock = _calendar;
        return _server.Start();
    }

    public async Task DisposeAsync() => await _server.DisposeAsync();

    /// <summary>The player would pay coins to get fewer coins.</summary>
    [Fact]
    public void OffersThatCostCoinsContainNone()
    {
        var offers = ((string[])["events", "promotions"])
            .SelectMany(static folder => Directory.GetFiles(Path.Combine(new BackendOptions().ContentFolder, folder), "*.json"))
            .SelectMany(static file => JObject.Parse(File.ReadAllText(file)).SelectTokens("$..offers[?(@.payment.currency == 'Coins')]")).ToList();
        // Guards the check below, which would pass on an empty list, for example after a key in
        // the files was renamed.
        Assert.NotEmpty(offers);
        Assert.All(offers, static offer => Assert.Empty(offer.SelectTokens("$..[?(@.giftType == 'Coin')]")));
    }

    [Fact]
    public async Task AnEventIsEnteredAndLeftOnceAndComesAgain()
    {
        using var device = await TestDevice.Online(_server, (await _server.LogIn()).Token);
        var timed = await Newcomers();
        Assert.Equal("ELIGIBLE", (string)timed["data"]!["status"]!);
        // The event must have begun already, at the latest at this very moment.
        Assert.InRange((long)timed["data"]!["startDate"]!, 1, _calendar.GetUtcNow().ToUnixTimeMilliseconds());

        var id = (string)timed["eventId"]!;
        Assert.Equal(("liveopsActivation", "ACTIVE"), await SendAndRead("activate", "Data.status"));
        Assert.Equal("ACTIVE", (string)(await Newcomers())["data"]!["status"]!);
        Assert.Equal(("onEventEnd", "True"), await SendAndRead("endEvent", "Success"));
        // Once ended, the same id can't be entered again. The answer says so with IsActive instead
        // of failing.
        Assert.Equal(("liveopsActivation", "False"), await SendAndRead("activate", "IsActive"));
        var next = await Newcomers();
        Assert.Equal("FUTURE", (string)next["data"]!["status"]!);

        // The event announced as FUTURE has to keep its id until it is due, so the id is compared
        // again eight days later.
        _calendar.Passed = TimeSpan.FromDays(8);
        Assert.NotEqual(id, (string)next["eventId"]!);
        Assert.Equal(next["eventId"], (await Newcomers())["eventId"]);

        // Finds the entry by the start of its id, since the number behind it changes from run to
        // run. Two such entries would throw, so each call also checks that the old and the new run
        // aren't listed together.
        async Task<JObject> Newcomers()
        {
            await device.Send("events", "getAllEvents", new JObject(), Guid.NewGuid().ToString());
            var events = (await device.Receive())["payload"]!["events"]!.Cast<JObject>();
            return events.SingleOrDefault(entry => ((string)entry["eventId"]!).StartsWith("newcomers", StringComparison.Ordinal)) ?? [];
        }

        // The text told is a path into the payload. A truth value comes back as True or False and
        // a missing one as empty text, which is why the expectations are strings.
        async Task<(string Topic, string Told)> SendAndRead(string action, string told)
        {
            await device.Send("liveops-service", action, new JObject { ["eventId"] = id });
            var answer = await device.Receive();
            return ((string)answer["topic"]!, $"{answer["payload"]!.SelectToken(told)}");
        }
    }

    [Theory]
    [InlineData("treasureCove", 40)]
    [InlineData("starCup", 2)]
    [InlineData("mergeGarden", 7)]
    public async Task AnEventThatAClockAheadHasEndedGoesOn(string name, int daysAhead)
    {
        var (player, token) = await _server.LogIn();
        using var device = await TestDevice.Online(_server, token);
        // Stored directly and not sent, so the level is there before the next line activates the
        // event.
        _server.Get<StateShelf>().Put(player, "level", 1, new JObject { ["level"] = 60 }, mayRepeat: false);
        var (events, running) = (_server.Get<EventDesk>(), _server.Get<EventCalendar>().Running(name));
        events.Activate(player, running.Id);
        // Only now does the clock jump ahead: the event was entered in time and is ended at a date
        // far beyond it.
        _calendar.Passed += TimeSpan.FromDays(daysAhead);
        await device.Send("liveops-service", "endEvent", new JObject { ["eventId"] = running.Id });
        // Other messages may arrive first and are passed over. Reading up to this one also makes
        // sure that the server has dealt with the end.
        while ((string?)(await device.Receive())["topic"] != "onEventEnd") { }
        Assert.False((bool)events.Activate(player, running.Id)["IsActive"]!);
        // Back at the true time, the end must no longer count: the same id is listed as ACTIVE
        // although it was refused a moment ago.
        _calendar.Passed -= TimeSpan.FromDays(daysAhead);
        var now = events.OpenedBetween(player, 0, 60).Single(entry => (string)entry["eventId"]! == running.Id);
        Assert.Equal("ACTIVE", (string?)((JObject)now["data"]!).GetValue("status", StringComparison.OrdinalIgnoreCase));
    }

    /// <summary>A game that stays open doesn't ask again when the next event begins, so it must be told before.</summary>
    [Theory]
    [InlineData("starCup", 1, true)]
    [InlineData("treasureDig", 1, true)]
    [InlineData("starCup", 44, false)]
    [InlineData("treasureDig", 139, false)]
    [InlineData("mergeGarden", 43, false)]
    public async Task PlayersWhoHaveFinishedAnEventOrComeTooLateAreToldOfTheNextOne(string name, int hours, bool isDone)
    {
        using var device = await TestDevice.Online(_server, (await _server.LogIn()).Token);
        // Moved before the running event is looked up, so that running is the one of that hour. In
        // the rows with false, the player comes so late in it that the next one is expected
        // without any activation.
        _calendar.Passed = TimeSpan.FromHours(hours);
        var running = _server.Get<EventCalendar>().Running(name);
        await device.Send("requestsAggregator", "putStates", JObject.Parse("""{"states":{"level":{"version":1,"level":60}}}"""));
        // Read even if the event is still to be finished. Otherwise the call of Events below would
        // return this older list.
        var told = await Events();
        if (isDone)
        {
            foreach (var action in (string[])["activate", "endEvent"])
                await device.Send("liveops-service", action, new JObject { ["eventId"] = running.Id });
            await device.Send("events", "getAllEvents", new JObject(), "all");
            told = await Events();
        }
        // Exactly one entry may carry the name, so the running event must be gone from the list
        // once the next one is told.
        var next = (JObject)Assert.Single(told, entry => ((string)entry["eventId"]!).StartsWith(name, StringComparison.Ordinal))["data"]!;
        var start = _server.Get<EventCalendar>().NextAfter(running)!.Start;
        Assert.Equal(("FUTURE", start.ToUnixTimeMilliseconds()), ((string)Value("status")!, (long)Value("startDate")!));

        JToken Value(string key) => next.GetValue(key, StringComparison.OrdinalIgnoreCase)!;

        // Returns the first list of events that arrives and drops messages without one, such as
        // the answers to activate and endEvent.
        async Task<JToken> Events()
        {
            while (true)
            {
                if ((await device.Receive()).SelectToken("payload.events") is { } events)
                    return events;
            }
        }
    }

    /// <summary>Devices can report progress only for events that the backend still lists.</summary>
    [Theory]
    [InlineData("treasureDig")]
    [InlineData("mergeGarden")]
    public async Task AnEventIsSentToItsPlayersUntilItsLastMinute(string name)
    {
        var (player, _) = await _server.LogIn();
        var (events, running) = (_server.Get<EventDesk>(), _server.Get<EventCalendar>().Running(name));
        _server.Get<StateShelf>().Put(player, "level", 1, new JObject { ["level"] = 60 }, mayRepeat: false);
        Assert.Equal("ELIGIBLE", Status());
        events.Activate(player, running.Id);
        // Moves the clock to one minute before the end. With three days left, for example, it
        // passes two days, 23 hours and 59 minutes.
        _calendar.Passed += running.End - _calendar.GetUtcNow() - TimeSpan.FromMinutes(1);
        Assert.Equal("ACTIVE", Status());

        // Null if the event isn't listed at all, so the comparison fails for a missing event as
        // well as for a wrong status.
        string? Status() =>
            (string?)events.OpenedBetween(player, 0, 40).SingleOrDefault(entry => (string)entry["eventId"]! == running.Id)?["data"]!["status"];
    }

    [Fact]
    public async Task EachDigHidesItsTreasuresElsewhere_OneBesideTheOther()
    {
        var (player, _) = await _server.LogIn();
        var (events, calendar, digs) = (_server.Get<EventDesk>(), _server.Get<EventCalendar>(), new HashSet<string>());
        _server.Get<StateShelf>().Put(player, "level", 1, new JObject { ["level"] = 60 }, mayRepeat: false);
        const int weeks = 50;
        // One step is a week, so each round meets another dig. After it, the set must hold as many
        // layouts as there were weeks, which means that no two were alike.
        for (var week = 0; week < weeks; week++, _calendar.Passed += TimeSpan.FromDays(7))
        {
            var game = Dig();
            // Asking again within the same week must give the same walls, or a player's treasures
            // would move between two visits.
            Assert.Equal(game.ToString(), Dig().ToString());
            digs.Add(string.Join(' ', game["stages"]!.Select(static wall => wall["itemsLocation"]!.ToString())));
            foreach (var wall in game["stages"]!)
            {
                // Turns each treasure into the tiles it covers. Its place comes from the wall, its
                // size from the kind with the same id under items.
                var treasures = wall["itemsLocation"]!
                    .Select(thing => TilesOver(thing, game["items"]!.Single(kind => (string)kind["id"]! == (string)thing["id"]!)).ToList())
                    .ToList();
                var tiles = treasures.SelectMany(static treasure => treasure).ToList();
                // A tile that appears twice would mean that two treasures overlap.
                Assert.Distinct(tiles);
                Assert.All(tiles, tile => Assert.True(tile.X < (int)wall["boardWidth"]! && tile.Y < (int)wall["boardHeight"]!));
                // Each treasure needs at least one tile with a neighbour that belongs to another
                // treasure, so none may lie alone.
                Assert.All(treasures, treasure => Assert.Contains(treasure, tile => tiles.Except(treasure).Any(other => Touch(tile, other))));
            }
        }
        Assert.Equal(weeks, digs.Count);

        JToken Dig() => events.Activate(player, calendar.Running("treasureDig").Id)["Data"]!["config"]!["miniGameConfig"]!;

        // Tiles touch if they share an edge: (2, 3) and (2, 4) differ by 1 in sum. For (2, 3) and
        // (3, 4) the sum is 2, so corners don't count.
        static bool Touch((int X, int Y) one, (int X, int Y) other) => Math.Abs(one.X - other.X) + Math.Abs(one.Y - other.Y) == 1;

        // A thing at x 1 and y 0 that is two wide and one high covers (1, 0) and (2, 0).
        static IEnumerable<(int X, int Y)> TilesOver(JToken thing, JToken kind) =>
            from x in Enumerable.Range((int)thing["x"]!, (int)kind["width"]!)
            from y in Enumerable.Range((int)thing["y"]!, (int)kind["height"]!)
            select (x, y);
    }

    /// <summary>On four tiles in a row, a treasure in the middle leaves no room for the other.</summary>
    [Fact]
    public void ATightWallStillHidesAllItsTreasures_AndOneWithoutRoomIsNamed()
    {
        // Two ducks of two by two fill the wall of four by two only at x 0 and x 2. Twenty weeks
        // are tried because the layout changes with the event's id.
        Assert.All(Enumerable.Range(0, 20), static week => Assert.Equal([0, 2], Dig(week, width: 4).Order()));
        // Three columns hold one duck but not the second. The error has to name the wall, so that
        // whoever wrote the file finds it.
        Assert.Contains("stages[0]", Assert.Throws<InvalidDataException>(static () => Dig(0, width: 3)).Message);

        // Builds the smallest event that TreasureDig accepts and returns the x of each treasure.
        // Between weeks only the id differs.
        static IEnumerable<int> Dig(int week, int width)
        {
            var wall =
                new JObject { ["boardWidth"] = width, ["boardHeight"] = 2, ["itemsLocation"] = JArray.Parse("""[{"id":"duck"},{"id":"duck"}]""") };
            var game = new JObject { ["items"] = JArray.Parse("""[{"id":"duck","width":2,"height":2}]"""), ["stages"] = new JArray(wall) };
            var file = new JObject { ["eventSubType"] = "gem_hunt", ["config"] = new JObject { ["miniGameConfig"] = game } };
            var dig = TreasureDig.Dress(new($"dig-{week}", "mini_game", default, default, file));
            return dig.Data("", EventDesk.Active).SelectTokens("$..itemsLocation[*].x").Select(static x => (int)x).ToList();
        }
    }

    /// <summary>After a broken connection, the messages may come in any order, or the one about the win may be lost.</summary>
    [Theory]
    [InlineData("word", "states")]
    [InlineData("states", "word")]
    [InlineData("states")]
    public async Task AWonLevelCountsOnceForEachTrack(params string[] order)
    {
        var (player, token) = await _server.LogIn();
        using var device = await TestDevice.Online(_server, token);
        await PutLevel(1, 50);
        var calendar = _server.Get<EventCalendar>();
        var (pass, trip) = (calendar.Running("treasureCove"), calendar.Begin("balloonTrip"));
        foreach (var id in (string[])[pass.Id, trip.Id])
        {
            // The level was sent over the socket and may not have been stored yet, so activation
            // is tried until it is accepted.
            while (!(bool)_server.Get<EventDesk>().Activate(player, id)["IsActive"]!)
                await Task.Delay(10);
        }
        // Reports the win of level 50 in the given order. The word names the level that was won,
        // while the states carry the next one, 51; both mean the same win.
        foreach (var part in order)
        {
            if (part == "states")
                await PutLevel(2, 51);
            else
                await device.Send(
                    "client-actions",
                    "clientAction",
                    JObject.Parse("""{"action":"winAttempt","payload":{"progression":"regular","levelIndex":50}}"""));
        }
        // A second win, told only by word. It shows that counting goes on correctly after the
        // doubled or lost message.
        await device.Send(
            "client-actions",
            "clientAction",
            JObject.Parse("""{"action":"winAttempt","payload":{"progression":"regular","levelIndex":51}}"""));
        await device.Send("events", "getAllEvents", new JObject(), "all");
        JToken? events = null;
        // Waits for the full answer, whose payload holds two properties, the events and the
        // promotions. Lists in other messages would show an earlier count.
        while (events is not { Parent.Parent: JObject { Count: 2 } })
            events = (await device.Receive()).SelectToken("payload.events");
        // Two levels were won. The pass gives 100 points for each and the trip 1, so counting the
        // first win twice would give 300 and 3.
        Assert.Equal((200, 2), (PointsIn(pass), PointsIn(trip)));

        int PointsIn(TimedEvent track) => (int)events.Single(entry => (string)entry["eventId"]! == track.Id)["data"]!["state"]!["currentAmount"]!;
        Task PutLevel(int version, int level) =>
            device.Send("requestsAggregator", "putStates", JObject.FromObject(new { states = new { level = new { version, level } } }));
    }

    /// <summary>
    /// Level 10 is the last one that still counts as new, so the two rows stand on either side of
    /// the limit.
    /// </summary>
    [Theory]
    [InlineData(10, true)]
    [InlineData(11, false)]
    public async Task OnlyNewPlayersAreWelcomed(int level, bool isNew)
    {
        using var device = await TestDevice.Online(_server, (await _server.LogIn()).Token);
        await device.Send("requestsAggregator", "putStates", JObject.FromObject(new { states = new { level = new { version = 1, level } } }));
        await device.Send("events", "getAllEvents", new JObject(), "all");
        JToken? events = null;
        // Messages about other features that open with these levels come first.
        while (events is not { Parent.Parent: JObject { Count: 2 } })
            events = (await device.Receive()).SelectToken("payload.events");
        Assert.Equal(isNew, events.Any(static entry => ((string)entry["eventId"]!).StartsWith("newcomers", StringComparison.Ordinal)));
    }

    [Fact]
    public async Task TheSecondRowOfStagesWaitsForItsLevel()
    {
        using var device = await TestDevice.Online(_server, (await _server.LogIn()).Token);
        var topics = new List<string>();
        // Asked before the player may have it. The wish must be remembered, since the test doesn't
        // ask again at level 27.
        await Ask("secondaryProgression");
        await Reach(26);
        // Serves as a marker: once its answer has come, whatever the server sent before it has
        // been read, and the absence of the other topic can be checked.
        await Ask("end");
        await HearUntil("end");
        // These events open with earlier levels.
        Assert.Contains("liveopsUpdates", topics);
        Assert.DoesNotContain("secondaryProgression", topics);
        await Reach(27);
        await HearUntil("secondaryProgression");

        Task Ask(string topic) => device.Send("minigame", "getAdditionalConfig", new JObject { ["topic"] = topic });
        // The level is also used as the version, so a higher level is a newer state.
        Task Reach(int level) =>
            device.Send("requestsAggregator", "putStates", JObject.FromObject(new { states = new { level = new { version = level, level } } }));

        // Adds what it hears to the shared list, the awaited topic included, so the list covers
        // the whole talk so far.
        async Task HearUntil(string topic)
        {
            do
                topics.Add((string)(await device.Receive())["topic"]!);
            while (topics[^1] != topic);
        }
    }

    /// <summary>It once came at level 12.</summary>
    [Fact]
    public async Task WhoeverKnowsTheSecondRowOfStagesKeepsIt()
    {
        using var device = await TestDevice.Online(_server, (await _server.LogIn()).Token);
        // The state of a stage in this game is the sign that the player has met it before. Level
        // 12 alone would be too low, as the test above gets it at 27 and not at 26.
        var games = new { version = 1, events = new { secondary_save_the_piggy = new { stageIndex = 0 } } };
        await device.Send(
            "requestsAggregator",
            "putStates",
            JObject.FromObject(new { states = new { level = new { version = 1, level = 12 }, miniGame = games } }));
        await device.Send("minigame", "getAdditionalConfig", new JObject { ["topic"] = "secondaryProgression" });
        while ((string?)(await device.Receive())["topic"] != "secondaryProgression") { }
    }

    [Fact]
    public async Task WhoeverTakesPartKeepsAnEventThatMovesToAHigherLevel()
    {
        var content = ContentWithoutEvents();
        await using (var server = new TestServer { Content = content })
        {
            Plan(fromLevel: 0);
            await server.Start();
            // Only the player is asked about before the restart. IsOpenTo enters the event as it
            // asks, so asking for the newcomer here would make both of them participants.
            var (player, newcomer) = ((await server.LogIn()).Player, (await server.LogIn()).Player);
            var id = server.Get<EventCalendar>().Running("game").Id;
            Assert.True(IsOpenTo(player));
            Assert.Single(Offers(player));
            await server.Stop();
            // Written while the server is stopped, so that the higher level is read at the next
            // start. The id found before stays in use.
            Plan(fromLevel: 20);
            await server.Start();
            Assert.Equal((true, false), (IsOpenTo(player), IsOpenTo(newcomer)));
            // Offers follow the same rule: one that was shown to the player stays, and the
            // newcomer at level 1 is below the new limit of 20.
            Assert.Equal((1, 0), (Offers(player).Count, Offers(newcomer).Count));

            bool IsOpenTo(string who) => (bool)server.Get<EventDesk>().Activate(who, id)["IsActive"]!;
            JArray Offers(string who) => server.Get<EventDesk>().PromotionsAfterWin(who, before: 0, now: 1);
        }
        Directory.Delete(content, recursive: true);

        // Writes both files anew under the same names, so the second call replaces the first plan.
        void Plan(int fromLevel)
        {
            Write(content, "game", "picnic", "{}", fromLevel);
            Write(content, "tasks", "promotion", """{ "offers": [{ "mission": {} }] }""", fromLevel);
        }
    }

    [Fact]
    public async Task AnOfferComesWithTheLevelThatOpensIt()
    {
        var (player, _) = await _server.LogIn();
        // The offer opens at level 29. It must come with the step from 28 to 29 only, neither a
        // level early nor again at the next win.
        Assert.DoesNotContain("islandTokens", After(27, 28));
        Assert.Contains("islandTokens", After(28, 29));
        Assert.DoesNotContain("islandTokens", After(29, 30));

        IEnumerable<string> After(int before, int now)
        {
            // The new level is stored first, as the desk is asked about a win that has already
            // happened. The part of the id before the hyphen is the name of the offer.
            _server.Get<StateShelf>().Put(player, "level", now, JObject.FromObject(new { level = now }), mayRepeat: false);
            return _server.Get<EventDesk>()
                .PromotionsAfterWin(player, before, now)
                .Select(static promotion => ((string)promotion["id"]!).Split('-')[0]);
        }
    }

    /// <summary>Whoever wins many levels a day meets new things one by one, and whoever brings many levels has met them long ago.</summary>
    [Fact]
    public async Task WhatHasADayWaitsForIt_ButNotIfThePlayerHasPlayedBefore()
    {
        var (quick, former) = ((await _server.LogIn()).Player, (await _server.LogIn()).Player);
        // Quick is seen at level 1 first and then climbs to 30 on the same day. Former is already
        // at 30 when first seen, which marks someone who has played before.
        Reach(quick, 1);
        Reach(quick, 30);
        Reach(former, 30);
        Assert.Equal(((false, false), (true, true)), (Meets(quick), Meets(former)));
        // The level stays at 30, so only the ten days can have opened both features to the quick
        // player.
        _calendar.Passed = TimeSpan.FromDays(10);
        Assert.Equal((true, true), Meets(quick));

        void Reach(string player, int level) =>
            _server.Get<StateShelf>().Put(player, "level", level, JObject.FromObject(new { level }), mayRepeat: false);
        (bool Garden, bool Piggies) Meets(string player) => (
            _server.Get<EventDesk>().OpenedBetween(player, 0, 30).Any(static entry => (string)entry["eventType"]! == "merge_game"),
            _server.Get<AdditionalAnswers>().Find("secondaryProgression", player) != null);
    }

    [Fact]
    public async Task AnAlbumWaitsForItsLevelAndBeginsAnewWhenItIsFull()
    {
        using var device = await TestDevice.Online(_server, (await _server.LogIn()).Token);
        Assert.Null(await Album());
        // Two steps, so that the second one crosses the level at which the album opens while the
        // device is online.
        foreach (var level in (int[])[13, 14])
            await device.Send("requestsAggregator", "putStates", JObject.FromObject(new { states = new { level = new { version = level, level } } }));
        JToken? told;
        // The album must come by itself, without being asked for. Messages about other things are
        // skipped.
        do
            told = (await device.Receive()).SelectToken("payload.events[?(@.eventType == 'seasonal_album')]");
        while (told == null);
        var first = (string)told["eventId"]!;
        Assert.Equal((first, 1), ((string)(await Album())!["eventId"]!, (int)(await Album())!["data"]!["subEventIndex"]!));

        await device.Send("liveops-service", "activate", new JObject { ["eventId"] = first });
        // Takes the answer to activate off the line, as Album reads the very next message as its
        // own answer. The same goes for the one after endEvent.
        await device.Receive();
        await device.Send("liveops-service", "endEvent", new JObject { ["eventId"] = first });
        await device.Receive();
        // Ending the first album makes the second one available at once, without any time passing.
        Assert.Equal(2, (int)(await Album())!["data"]!["subEventIndex"]!);

        async Task<JObject?> Album()
        {
            await device.Send("events", "getAllEvents", new JObject(), Guid.NewGuid().ToString());
            return (await device.Receive())["payload"]!["events"]!
                .Cast<JObject>()
                .SingleOrDefault(static entry => (string)entry["eventType"]! == "seasonal_album");
        }
    }

    /// <summary>Players hear of the event before it begins, and are paid after it ends. Levels won at those times don't count.</summary>
    [Fact]
    public async Task OnlyLevelsWonDuringAnEventCountForItsMissions()
    {
        using var device = await TestDevice.Online(_server, (await _server.LogIn()).Token);
        // By day 11 the player has gone from 48 to 51, but the event hasn't begun, so the count is
        // 0. From 51 to 53 on day 13 gives 2. The three levels up to day 18 add nothing, and on
        // day 46 no progress is listed any more.
        Assert.Equal(0, await WinsOn(device, day: 0, level: 48));
        Assert.Equal(0, await WinsOn(device, day: 11, level: 51));
        Assert.Equal(2, await WinsOn(device, day: 13, level: 53));
        Assert.Equal(2, await WinsOn(device, day: 18, level: 56));
        Assert.Null(await WinsOn(device, day: 46, level: 57));
    }

    /// <summary>The rounds start again when new levels are released.</summary>
    [Fact]
    public async Task MastersRoundsCountForMissionsToo()
    {
        using var device = await TestDevice.Online(_server, (await _server.LogIn()).Token);
        // The level stays at 60 and the rounds go from 3 to 5, which counts as 2 wins. Falling
        // back to -1 must not take any away, and the step to level 61 then adds 1.
        Assert.Equal(0, await WinsOn(device, day: 11, level: 60, round: 3));
        Assert.Equal(2, await WinsOn(device, day: 13, level: 60, round: 5));
        Assert.Equal(2, await WinsOn(device, day: 14, level: 60, round: -1));
        Assert.Equal(3, await WinsOn(device, day: 14, level: 61, round: -1));
    }

    /// <summary>
    /// Sets the day, reports a level and returns the progress that the server then shows for one
    /// mission. Null means that the promotion or its mission isn't in the answer.
    /// </summary>
    private async Task<int?> WinsOn(TestDevice device, int day, int level, int round = -1)
    {
        _calendar.Passed = TimeSpan.FromDays(day);
        await device.Send(
            "requestsAggregator",
            "putStates",
            JObject.FromObject(new { states = new { level = new { version = ++_version, level, egtLevel = round } } }));
        await device.Send("events", "getAllEvents", new JObject(), Guid.NewGuid().ToString());
        JToken? promotions = null;
        // Passes over messages until the full answer, known by the two properties of its payload,
        // which was made after the new level arrived.
        while (promotions is not { Parent.Parent: JObject { Count: 2 } })
            promotions = (await device.Receive()).SelectToken("payload.promotions");
        // The id names one particular run, so the count can't come from an earlier or later one.
        return (int?)promotions.SingleOrDefault(static promotion => (string)promotion["id"]! == "daysOfAdventure-833")
            ?.SelectToken("config.offers[1].mission.progress");
    }

    /// <summary>The last missing card comes together with another one, which has as many stars as the pack promises.</summary>
    [Fact]
    public async Task TheLastPlainCardOfAnAlbumIsInAPackThatPromisesANewOne()
    {
        using var device = await TestDevice.Online(_server, (await _server.LogIn()).Token);
        var album = await AlbumOf(device);
        var stars = StarsIn(album);
        var cards = stars.Keys.OrderBy(card => stars[card]).ToList();
        // The player owns all cards except the first, which is among those with the fewest stars.
        var gold = (await DrawPacks(device, album, cards.Skip(1)))["gold"];
        var promised = album["data"]!["config"]!["packs"]!["gold"]!;
        Assert.Equal((int)promised["size"]!, gold.Count);
        Assert.Contains(cards[0], gold);
        // If the missing card has one star and the pack promises four, for example, the missing
        // card can't keep that promise, so another one in the pack has to.
        Assert.Contains(gold, card => stars[card] >= (int)promised["tooltip"]!);
    }

    [Fact]
    public async Task WhoeverHasFewCardsGetsOneRepeatInAPackAtMost()
    {
        using var device = await TestDevice.Online(_server, (await _server.LogIn()).Token);
        var album = await AlbumOf(device);
        // Plain cards are drawn most often.
        var stars = StarsIn(album);
        // One card less than half of them, rounded down: 49 of 100, starting with those that have
        // the fewest stars.
        var owned = stars.Keys.OrderBy(card => stars[card]).Take(stars.Count / 2 - 1).ToList();
        // One lucky draw proves little, so all kinds of packs are drawn twenty times with the same
        // owned cards.
        for (var i = 0; i < 20; i++)
            Assert.All((await DrawPacks(device, album, owned)).Values, pack => Assert.InRange(pack.Intersect(owned).Count(), 0, 1));
    }

    /// <summary>
    /// Brings the player to level 15, where the album is open, and returns its entry from whichever
    /// message carries it first, be it a push or the answer.
    /// </summary>
    private static async Task<JToken> AlbumOf(TestDevice device)
    {
        await device.Send("requestsAggregator", "putStates", JObject.Parse("""{"states":{"level":{"version":1,"level":15}}}"""));
        await device.Send("events", "getAllEvents", new JObject(), "all");
        JToken? album = null;
        while (album == null)
            album = (await device.Receive())["payload"]!
                .SelectToken("events")
                ?.FirstOrDefault(static entry => (string)entry["eventType"]! == "seasonal_album");
        return album;
    }

    /// <summary>
    /// Maps card ids to their stars over all sets. An id that appears in two sets would throw here.
    /// </summary>
    private static Dictionary<string, int> StarsIn(JToken album) =>
        album["data"]!["config"]!["sets"]!
            .SelectMany(static set => set["cards"]!)
            .ToDictionary(static card => (string)card["id"]!, static card => (int)card["rarity"]!);

    /// <returns>The cards of each kind of pack.</returns>
    private static async Task<Dictionary<string, List<string>>> DrawPacks(TestDevice device, JToken album, IEnumerable<string> owned)
    {
        // The device tells which cards it has, each with an amount of 1, so a test can choose any
        // collection without playing for it.
        var (id, collected) =
            ((string)album["eventId"]!, new JObject(owned.Select(static card => new JProperty(card, new JObject { ["amount"] = 1 }))));
        await device.Send(
            "cards-generation-service",
            "generate",
            new JObject { ["albums"] = new JObject { [id] = new JObject { ["oldCardSequence"] = 0, ["collectedCards"] = collected } } });
        JObject drawn;
        // The request isn't the only source of messages, so others are dropped until the cards
        // come.
        do
            drawn = await device.Receive();
        while ((string)drawn["topic"]! != "generatedCards");
        return ((JObject)drawn["payload"]!["albums"]![id]!["packs"]!).Properties()
            .ToDictionary(static pack => pack.Name, static pack => pack.Value["cards"]!.Select(static card => (string)card["cardId"]!).ToList());
    }

    /// <summary>After an error, the device would begin a new session and forget its unsent messages.</summary>
    [Fact]
    public async Task AnAlbumThatEndsWhileItsLastPackIsOpenedHasNoMoreCards()
    {
        using var device = await TestDevice.Online(_server, (await _server.LogIn()).Token);
        var album = (string)_server.Get<EventDesk>().DataOfType("seasonal_album").Single()["eventId"]!;
        // Far enough to put the album's end behind the player, while the id above is still the old
        // one.
        _calendar.Passed += TimeSpan.FromDays(56);
        await device.Send("cards-generation-service", "generate", new JObject { ["albums"] = new JObject { [album] = new JObject() } });
        var answer = await device.Receive();
        // The albums must be present and empty. If they were missing altogether, the count would
        // be null and not 0.
        Assert.Equal(("generatedCards", 0), ((string)answer["topic"]!, answer["payload"]!["albums"]?.Count()));
    }

    [Fact]
    public void OneOfEachWeeklyEventAlwaysRuns()
    {
        var weekly = _server.Get<WeeklyEvents>();
        // Goes through a whole week hour by hour, 168 steps, so that each change from one event to
        // the next is met.
        for (var hour = 0; hour < 7 * 24; hour++)
        {
            _calendar.Passed = TimeSpan.FromHours(hour);
            var now = _calendar.GetUtcNow().ToUnixTimeMilliseconds();
            Assert.All(weekly.ConfigFor(begun: null).Properties(), kind =>
            {
                // The start belongs to the event and the end doesn't. At the moment of a change
                // only the new event counts, so a gap or an overlap would both be found.
                Assert.Single(kind.Value, timed => (long)timed["startDate"]! <= now && now < (long)timed["endDate"]!);
                // Devices take the first future event of the list as the next one.
                Assert.Equal(kind.Value.Select(Start).Order(), kind.Value.Select(Start));
            });
        }

        static long Start(JToken timed) => (long)timed["startDate"]!;
    }

    [Fact]
    public void PrizesOfWeeklyEventsCanBeChangedLikeOtherConfiguration()
    {
        // The same path is used for the change, behind the prefix weekly, and for reading the
        // result. The new prize has to show without a restart.
        const string prize = "improvedGae[0].goldenTileQuest.goldenTileQuestSteps[0].rewardsV2[0].amount";
        _server.Get<ConfigDesk>().Change($"weekly.{prize}", 45);
        Assert.Equal(45, (int)_server.Get<WeeklyEvents>().ConfigFor(begun: null).SelectToken(prize)!);
    }

    /// <summary>
    /// Compares the number of files with the number of entries, so a file that the calendar drops
    /// makes the test fail.
    /// </summary>
    [Fact]
    public void NoEventOfTheGameIsLeftOut() =>
        Assert.Equal(Directory.GetFiles(Path.Combine(new BackendOptions().ContentFolder, "events")).Length, _server.Get<EventCalendar>().All.Count());

    [Theory]
    [InlineData("picnic", """{ "prizes": [null] }""")]
    [InlineData("picnic", """{ "url": "@picture/notThere" }""")]
    [InlineData("picnic", """{ "settings": { "rewardExpirationDays": "some" } }""")]
    [InlineData("race", """{ "state": {}, "Settings": {} }""")]
    [InlineData("generic_progress", """{ "config": { "extension": { "maxLife": 3 } } }""")]
    [InlineData("promotion", """{ "type": "invite_partner" }""")]
    public async Task ABadEventTakesNoOtherFromThePlayers(string type, string data)
    {
        var content = ContentWithoutEvents();
        // Each row spoils one file in another way. The two written after it are sound and must
        // reach the player as if the bad one weren't there.
        Write(content, "bad", type, data);
        Write(content, "good", "picnic", "{}");
        Write(content, "offer", "promotion", """{ "offers": [{ "mission": {} }] }""");
        await using (var server = new TestServer { Content = content })
        {
            await server.Start();
            var player = (await server.LogIn()).Player;
            var events = server.Get<EventDesk>();
            // The step from -1 to 0 covers the events that open at level 0, which is the default
            // in Write.
            Assert.Equal("good", ((string)Assert.Single(events.OpenedBetween(player, -1, 0))["eventId"]!).Split('-')[0]);
            Assert.Equal("offer", ((string)Assert.Single(events.PromotionsAfterWin(player, before: 0, now: 1))["id"]!).Split('-')[0]);
            Assert.Empty(server.Get<TournamentDesk>().Count(player, stars: 3));
            // Events, promotions and tournaments have all been asked for by now, yet the error may
            // be in the book only once, and it has to name the file.
            Assert.Contains("bad", (string)Assert.Single(server.Get<ErrorBook>().All)["message"]!);
        }
        Directory.Delete(content, recursive: true);
    }

    /// <summary>
    /// Links the folders that a server also needs and leaves out the events, so a test sees only
    /// those it writes. The caller deletes the folder; that removes the links and not what they
    /// point to.
    /// </summary>
    private static string ContentWithoutEvents()
    {
        var content = Directory.CreateTempSubdirectory("content").FullName;
        foreach (var folder in (string[])["configuration", "levels"])
            Directory.CreateSymbolicLink(Path.Combine(content, folder), Path.GetFullPath(Path.Combine(new BackendOptions().ContentFolder, folder)));
        return content;
    }

    /// <summary>
    /// Each event lasts as long as the time between two starts, seven days, so one run follows the
    /// other without a gap. The data goes in as raw JSON, which lets a test write faulty values.
    /// </summary>
    private static void Write(string content, string name, string type, string data, int fromLevel = 0) => File.WriteAllText(
        Path.Combine(Directory.CreateDirectory(Path.Combine(content, "events")).FullName, $"{name}.json"),
        $$"""{ "eventType": "{{type}}", "every": "7.00:00:00", "lasts": "7.00:00:00", "fromLevel": {{fromLevel}}, "data": {{data}} }""");

    /// <summary>
    /// Whoever comes back after a break should find events that can still be played. What is only sold for another event doesn't count.
    /// </summary>
    [Fact]
    public void AtMostThreeEventsEndOnTheSameDay()
    {
        for (var day = 0; day < 56; day++)
        {
            _calendar.Passed = TimeSpan.FromDays(day);
            // An event without a groupType is counted, as null is neither of the two names. Those
            // that haven't begun are left out.
            var running = _server.Get<EventCalendar>().Events.Where(
                timed => timed.Type != "genericPopup" && (string?)timed.Template["groupType"] is not ("mini_games" or "vanity")
                    && timed.Start <= _calendar.GetUtcNow());
            // Counts the running events that end within the next 24 hours, and checks this for 56
            // days in a row.
            Assert.InRange(running.Count(timed => timed.End <= _calendar.GetUtcNow().AddDays(1)), 0, 3);
        }
    }

    /// <summary>Players would think that the cards of their album were lost.</summary>
    [Fact]
    public void AnAlbumIsNeverFollowedByItself()
    {
        var (calendar, last) = (_server.Get<EventCalendar>(), "");
        // Looks at days 0, 56 and so on up to 336, seven albums in all. Only neighbours are
        // compared, so an album may return after another one.
        for (var day = 0; day < 365; day += 56)
        {
            _calendar.Passed = TimeSpan.FromDays(day);
            // Events holds just one album at a time, while All lists the next one too, which
            // begins at the very moment this one ends.
            var album = Assert.Single(calendar.Events, static timed => timed.Type == "seasonal_album");
            Assert.True(album.File != last && album.Start <= _calendar.GetUtcNow());
            // The page shows when the other album begins.
            Assert.Equal(
                [album.End, album.Start],
                calendar.All.Where(static entry => entry.Type == "seasonal_album").Select(static entry => entry.Event!.Start).OrderDescending());
            last = album.File;
        }
    }

    /// <summary>Players who are online hear of it. Afterwards, the calendar continues as planned.</summary>
    [Fact]
    public async Task AnEventBeginsAndEndsByHand()
    {
        using var device = await TestDevice.Online(_server, (await _server.LogIn()).Token);
        _calendar.Passed = TimeSpan.FromHours(1);
        // Ending the run by hand moves the calendar on to the one planned next, 2501, although its
        // time hasn't come.
        Assert.Equal(("onEventEnd", "newcomers-2500"), await Do("end", "EventId"));
        Assert.Equal("newcomers-2501", Newcomers());
        // The event begun by hand has an id of its own, which the push and the calendar must agree
        // on.
        var (topic, begun) = await Do("begin", "events[0].eventId");
        Assert.Equal(("liveopsUpdates", begun), (topic, Newcomers()));
        _calendar.Passed = TimeSpan.FromHours(2);
        Assert.Equal(("liveopsDeleted", begun), await Do("delete", "EventId"));
        // With the extra event deleted, the planned run 2501 is back in its place, so the action
        // by hand hasn't used it up.
        Assert.Equal("newcomers-2501", Newcomers());

        string Newcomers() => _server.Get<EventCalendar>().All.Single(static entry => entry.Name == "newcomers").Event!.Id;

        // Posts the action as the page would and takes the next message as its result. A second
        // push for the same action would be read by the following call and fail it.
        async Task<(string Topic, string Told)> Do(string action, string told)
        {
            var (status, _) = await _server.Ask(
                HttpMethod.Post, "events", null, new JObject { ["name"] = "newcomers", ["action"] = action }.ToString());
            Assert.Equal(HttpStatusCode.OK, status);
            var push = await device.Receive();
            return ((string)push["topic"]!, $"{push["payload"]!.SelectToken(told)}");
        }
    }
}
