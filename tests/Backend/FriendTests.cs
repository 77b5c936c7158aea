/*
 * Checks how cards travel between befriended players and what the friend list shows, against a
 * server that is started anew for every test. A test logs players in, joins them through
 * FriendBook.Invite, and then either talks over a device's connection or calls GiftDesk,
 * FriendBook and the other services directly. Card builds the message to send, and Ask sends a
 * request and gathers the gifts pushed before its answer. Time comes from one shared Calendar, so
 * moving its Passed lets cards age or the album change without waiting.
 */
using System.Net;
using Nelvora.Backend.Accounts;
using Nelvora.Backend.Events;
using Nelvora.Backend.Friends;
using Nelvora.Backend.Leaderboards;
using Nelvora.Backend.Storage;
using Newtonsoft.Json.Linq;

namespace Nelvora.Backend.Tests;

public sealed class FriendTests : IAsyncLifetime
{
    /// <summary>
    /// The name that requests are sent to. Frames coming back with cards carry the topic "gifts"
    /// instead, so the two strings are not interchangeable.
    /// </summary>
    private const string Gifts = "gifts-service";

    /// <summary>
    /// xUnit creates a new instance of the class for every test case, so players, friends and cards
    /// of one test are not seen by another.
    /// </summary>
    private readonly TestServer _server = new();

    /// <summary>On these days, the album has the cards "guitar" and "wish".</summary>
    private readonly Calendar _calendar = new() { Passed = TimeSpan.FromDays(56) };

    public Task InitializeAsync()
    {
        // The clock is set before the start, so that the server runs on the test's day from the
        // beginning. It is the same object that tests change later, which is how the server
        // notices a new value of Passed.
        _server.Clock = _calendar;
        return _server.Start();
    }

    public async Task DisposeAsync() => await _server.DisposeAsync();

    /// <summary>
    /// Follows one card through its whole way: sent, delivered, delivered again after a lost
    /// connection, and dropped only when the receiver confirms it by id.
    /// </summary>
    [Fact]
    public async Task ACardIsKeptUntilTheFriendHasReceivedIt()
    {
        var (anna, ben) = (await _server.LogIn(), await _server.LogIn());
        Assert.True(_server.Get<FriendBook>().Invite(anna.Player, ben.Player));
        using var fromAnna = await Online(anna.Token);
        Assert.Empty(await Ask(fromAnna, "send", Card(ben.Player, "a", "guitar")));
        // The same id again, as from a device that repeats a message. The amount of 1 in the
        // single gift below shows that the repetition isn't counted.
        Assert.Empty(await Ask(fromAnna, "send", Card(ben.Player, "a", "guitar")));
        Assert.Equal(LeaderboardDesk.HashOf(anna.Player), _server.Get<FriendBook>().FirstOf(ben.Player));

        using var toBen = await Online(ben.Token);
        // Connecting is enough to have the waiting card pushed. This frame must be taken here, or
        // Ask would add it to the gifts of "getAll" and find two.
        Assert.Equal("gifts", (string?)(await toBen.Receive())["topic"]);
        var gift = Assert.Single(await Ask(toBen, "getAll", []));
        Assert.Equal(
            (LeaderboardDesk.HashOf(anna.Player), "guitar", 1),
            ((string?)gift["fromUser"], (string?)gift["gift"]!["name"], (int)gift["gift"]!["amount"]!));

        // The connection breaks. What happens meanwhile must arrive as soon as it is back.
        toBen.Cut();
        await Ask(fromAnna, "send", Card(ben.Player, "b", "wish"));
        await toBen.Connect();
        // "guitar" comes again because it was received but never confirmed, and it stands before
        // "wish" because it was sent first.
        Assert.Equal(["guitar", "wish"], (await toBen.Receive())["payload"]!["gifts"]!.Select(static gift => (string)gift["gift"]!["name"]!));
        // The confirmation names the id that the server delivered. Only that card goes, so "wish"
        // is still waiting afterwards.
        await Ask(toBen, "ack", new JObject { ["AppliedGifts"] = new JArray(new JObject { ["Id"] = gift["gift"]!["id"] }) });
        Assert.Equal("wish", (string?)Assert.Single(await Ask(toBen, "getAll", []))["gift"]!["name"]);
    }

    [Fact]
    public async Task FriendsSeeANewNameAndNewStarsAtOnce()
    {
        var (anna, ben) = (await _server.LogIn(), await _server.LogIn());
        _server.Get<FriendBook>().Invite(anna.Player, ben.Player);
        using var toAnna = await Online(anna.Token);
        using var fromBen = await Online(ben.Token);
        // Anna asks for nothing in this test. Ben's new state alone must cause a frame on her
        // connection.
        await fromBen.Send("requestsAggregator", "putStates", JObject.Parse("""{"states":{"userInfo":{"version":1,"nickName":"Ben"}}}"""));
        Assert.Equal("Ben", (string?)await BenAsSeen("nickName"));
        await fromBen.Send("requestsAggregator", "putStates", JObject.Parse("""{"states":{"level":{"version":1,"level":1,"totalScore":3}}}"""));
        Assert.Equal(3, (int?)await BenAsSeen("totalScore"));

        // Takes exactly one frame and expects the friend list in it. Any other message pushed to
        // Anna in between would make this fail.
        async Task<JToken?> BenAsSeen(string what) => (await toAnna.Receive())["payload"]!["friends"]!.Single()["data"]!["user"]![what];
    }

    /// <summary>No device ever confirms such a card. It is kept for a month, in case the clock was only wrong.</summary>
    [Fact]
    public async Task ACardThatNobodyCanUseAnyMoreIsForgottenAMonthLater()
    {
        var (anna, ben) = (await _server.LogIn(), await _server.LogIn());
        _server.Get<FriendBook>().Invite(anna.Player, ben.Player);
        var (desk, card, sent) = (_server.Get<GiftDesk>(), Card(ben.Player, "a", "guitar"), _calendar.Passed);
        // The time is absolute, in Unix milliseconds. The card can be used for one hour after the
        // moment kept in "sent".
        card["gifts"]![0]!["ttl"] = _calendar.GetUtcNow().AddHours(1).ToUnixTimeMilliseconds();
        desk.Send(anna.Player, card);
        _calendar.Passed = sent + TimeSpan.FromDays(20);
        Assert.Null(desk.WaitingFor(ben.Player));
        // Turning the clock back shows that the card was only held back on day 20, not deleted: it
        // is offered again.
        _calendar.Passed = sent;
        Assert.Single(desk.WaitingFor(ben.Player)!["gifts"]!);
        _calendar.Passed = sent + TimeSpan.FromDays(31);
        Assert.Null(desk.WaitingFor(ben.Player));
        // WaitingFor returns null for a hidden card as well, as on day 20. Only the empty table
        // proves that the card is gone after 31 days.
        Assert.Null(_server.Get<Database>().Text($"select id from gifts"));
    }

    /// <summary>The other device has an older state of the player's cards. So the card would arrive twice, or never.</summary>
    [Fact]
    public async Task NoCardGoesOrComesWhereThePlayerIsNoMore()
    {
        var (anna, ben) = (await _server.LogIn(), await _server.LogIn());
        _server.Get<FriendBook>().Invite(anna.Player, ben.Player);
        using var fromAnna = await Online(anna.Token);
        await Ask(fromAnna, "send", Card(ben.Player, "a", "guitar"));
        using var toBen = await Online(ben.Token);
        var gift = Assert.Single(_server.Get<GiftDesk>().WaitingFor(ben.Player)!["gifts"]!)["gift"]!;
        // From here on, the states of both players belong to "another", while the two connections
        // opened before stay open.
        foreach (var player in new[] { anna.Player, ben.Player })
            _server.Get<StateShelf>().HandTo(player, "another");
        await Ask(fromAnna, "send", Card(ben.Player, "b", "wish"));
        await Ask(toBen, "ack", new JObject { ["AppliedGifts"] = new JArray(new JObject { ["Id"] = gift["id"] }) });
        // One check covers both messages. Had the second card been accepted, two would wait; had
        // the confirmation counted, none would.
        Assert.Equal("guitar", (string?)Assert.Single(_server.Get<GiftDesk>().WaitingFor(ben.Player)!["gifts"]!)["gift"]!["name"]);
    }

    /// <summary>
    /// The card waits for the friend, or the message waits for a connection. If it were refused, all other
    /// messages of the device would be refused with it.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task ACardOfTheLastAlbumBecomesOneOfTheNext(bool isLetterLate)
    {
        var (anna, ben) = (await _server.LogIn(), await _server.LogIn());
        _server.Get<FriendBook>().Invite(anna.Player, ben.Player);
        if (!isLetterLate)
            Send();
        // Moves from day 56 to day 84, where another album is running. In the first case the card
        // is already stored by then, in the second it is sent only afterwards.
        _calendar.Passed += TimeSpan.FromDays(28);
        var cards = _server.Get<EventDesk>().DataOfType("seasonal_album").Single().ToString();
        using var toBen = await Online(ben.Token);
        if (isLetterLate)
            Send();
        // The name only has to occur in the text of the current album, so the test doesn't depend
        // on which card replaces "guitar". A single Receive serves both cases, as the card is
        // pushed on connecting or on sending.
        Assert.Contains((string)(await toBen.Receive())["payload"]!["gifts"]![0]!["gift"]!["name"]!, cards, StringComparison.Ordinal);

        void Send() => _server.Get<GiftDesk>().Send(anna.Player, Card(ben.Player, "a", "guitar"));
    }

    [Fact]
    public async Task ForgedMessagesCantReachAnotherPlayersData()
    {
        var (anna, ben, eve) = (await _server.LogIn(), await _server.LogIn(), await _server.LogIn());
        var friends = _server.Get<FriendBook>();
        // Anna is a friend of both, but Ben and Eve aren't friends of each other. The first
        // refused card below relies on that.
        friends.Invite(anna.Player, ben.Player);
        friends.Invite(anna.Player, eve.Player);
        using var fromAnna = await Online(anna.Token);
        await Ask(fromAnna, "send", Card(ben.Player, "a", "guitar"));
        var waiting = Assert.Single(_server.Get<GiftDesk>().WaitingFor(ben.Player)!["gifts"]!);

        using var fromEve = await Online(eve.Token);
        Assert.Empty(await Ask(fromEve, "getAll", []));
        // Eve confirms a gift that is waiting for Ben. The last line of the test checks that it is
        // still there.
        await Ask(fromEve, "ack", new JObject { ["AppliedGifts"] = new JArray(new JObject { ["Id"] = waiting["gift"]!["id"] }) });
        JObject[] refused =
        [
            Card(ben.Player, "b", "wish"),                                        // Not her friend.
            Card(eve.Player, "b", "wish"),
            Card(anna.Player, "b", "wish", source: "mass_comp"),                  // The operator's name.
            Card(anna.Player, "b", "wish", amount: -1),
            Card(anna.Player, "b", "noSuchCard"),
        ];
        foreach (var letter in refused)
        {
            // Each letter gets its own connection, so the error that arrives can't stem from an
            // earlier one. Ask is of no use here, since it returns gifts only and not the topic of
            // a frame.
            using var again = await Online(eve.Token);
            await again.Send(Gifts, "send", letter);
            Assert.Equal("backend-errors", (string)(await again.Receive())["topic"]!);
        }
        // Must come before Eve's valid card below, which does wait for Anna.
        Assert.Null(_server.Get<GiftDesk>().WaitingFor(anna.Player));

        // A card from Eve can't take the id of Ben's gift. Otherwise he would take his own gift for claimed.
        await Ask(fromEve, "send", Card(anna.Player, (string)waiting["gift"]!["id"]!, "wish"));
        Assert.NotEqual((string?)waiting["gift"]!["id"], (string?)_server.Get<GiftDesk>().WaitingFor(anna.Player)!["gifts"]![0]!["gift"]!["id"]);
        Assert.Single(_server.Get<GiftDesk>().WaitingFor(ben.Player)!["gifts"]!);
    }

    /// <summary>Without this, one broken friend would hide the whole list from the others.</summary>
    [Fact]
    public async Task AFriendWhoseStatesMakeNoSenseHasNoNameAndNoStars()
    {
        var (anna, eve) = (await _server.LogIn(), await _server.LogIn());
        _server.Get<FriendBook>().Invite(anna.Player, eve.Player);
        using var fromEve = await Online(eve.Token);
        // The score is larger than an int can hold (2147483647), and the name is an object instead
        // of a text. The list must still contain Eve, with "" and 0 in their place.
        await fromEve.Send("requestsAggregator", "putStates", JObject.Parse("""
            { "states": {
                "level": { "version": 1, "level": 3, "totalScore": 99999999999 },
                "userInfo": { "version": 1, "nickName": {}, "profilePicture": "none", "frameIndex": [], "shouldUseSocialAvatar": "perhaps", "avatarUrl": 7 }
            } }
            """), "put");
        // Waits for the server's reply, so that the list isn't read before the states have been
        // handled.
        await fromEve.Receive();
        var user = Assert.Single(_server.Get<FriendBook>().ListFor(anna.Player)["friends"]!)["data"]!["user"]!;
        Assert.Equal(("", 0), ((string?)user["nickName"], (int)user["totalScore"]!));
    }

    [Fact]
    public async Task EverybodyIsInvitedOnceAndFriendsRememberWhoHasGone()
    {
        var (anna, ben, eve) = (await _server.LogIn(), await _server.LogIn(), await _server.LogIn());
        var friends = _server.Get<FriendBook>();
        // In order: nobody can invite themselves; the first invitation counts; repeating it
        // doesn't; Ben can't be invited by Eve as well; and he can't invite the one who invited
        // him. Anna herself may invite several, as other tests do.
        Assert.Equal([false, true, false, false, false], [
            friends.Invite(anna.Player, anna.Player), friends.Invite(anna.Player, ben.Player),
            friends.Invite(anna.Player, ben.Player), friends.Invite(eve.Player, ben.Player),
            friends.Invite(ben.Player, anna.Player)]);
        Assert.Equal(LeaderboardDesk.HashOf(anna.Player), (string?)friends.ListFor(ben.Player)["friends"]!.Last()["userId"]);

        Assert.Equal(HttpStatusCode.OK, (await _server.Ask(HttpMethod.Delete, $"cheats-api/users/{ben.Player}/user", ben.Token)).Status);
        // Of keeps an entry for the deleted friend, with the hash but without the player, whereas
        // ListFor leaves him out.
        var gone = Assert.Single(friends.Of(anna.Player));
        Assert.Equal((LeaderboardDesk.HashOf(ben.Player), null, true), (gone.Id, gone.Player, gone.HasGone));
        Assert.DoesNotContain(friends.ListFor(anna.Player)["friends"]!, friend => (string?)friend["userId"] == gone.Id);
    }

    [Fact]
    public async Task APartnersPrizesCanBeClaimedAfterTheirAccountIsDeleted()
    {
        var (anna, ben) = (await _server.LogIn(), await _server.LogIn());
        _server.Get<StateShelf>().Put(anna.Player, "level", 1, new JObject { ["level"] = 60 }, mayRepeat: false);
        _server.Get<FriendBook>().Invite(anna.Player, ben.Player);
        using var toAnna = await Online(anna.Token);
        _server.Get<AccountBook>().Remove(ben.Player);
        // The order doesn't matter.
        JObject[] news = [await toAnna.Receive(), await toAnna.Receive()];
        Assert.Contains(news, static told => (string?)told["topic"] == FriendBook.Topic);
        // The frame that isn't the friend list holds the promotions. Ben's group is still among
        // the offers under his hash, but with the type "removedGroup".
        var place = news.Single(static told => (string?)told["topic"] != FriendBook.Topic)["payload"]!["promotions"]!
            .Single()["config"]!["offersGroups"]!
            .Last()!;
        Assert.Equal((LeaderboardDesk.HashOf(ben.Player), "removedGroup"), ((string?)place["id"], (string?)place["type"]));
    }

    /// <summary>The device may not know of the deletion yet when it sends the card.</summary>
    [Fact]
    public async Task ACardForAFriendWhoHasDeletedHisAccountComesBackOnce()
    {
        var (anna, ben) = (await _server.LogIn(), await _server.LogIn());
        _server.Get<FriendBook>().Invite(anna.Player, ben.Player);
        using var fromAnna = await Online(anna.Token);
        _server.Get<AccountBook>().Remove(ben.Player);
        // The card returns to Anna before the answer to her own request, under the operator's
        // source and with its full amount. The news of Ben's deletion may arrive first, but Ask
        // passes over other topics.
        var gift = Assert.Single(await Ask(fromAnna, "send", Card(ben.Player, "a", "guitar", amount: 2)));
        Assert.Equal(("mass_comp", "guitar", 2), ((string?)gift["source"], (string?)gift["gift"]!["name"], (int)gift["gift"]!["amount"]!));
        // The id "a" has been dealt with, so a repeated message doesn't give her the card a second
        // time.
        Assert.Empty(await Ask(fromAnna, "send", Card(ben.Player, "a", "guitar", amount: 2)));
    }

    /// <summary>Devices accept cards only from friends and from the operator.</summary>
    [Fact]
    public async Task ACardFromAFriendWhoHasDeletedHisAccountIsTheOperatorsNow()
    {
        var (anna, ben) = (await _server.LogIn(), await _server.LogIn());
        _server.Get<FriendBook>().Invite(anna.Player, ben.Player);
        using var fromAnna = await Online(anna.Token);
        await Ask(fromAnna, "send", Card(ben.Player, "a", "guitar"));
        _server.Get<AccountBook>().Remove(anna.Player);
        var gift = Assert.Single(_server.Get<GiftDesk>().WaitingFor(ben.Player)!["gifts"]!);
        // The waiting card survives the deletion of its sender, but the source changes and
        // "fromUser" no longer has a value.
        Assert.Equal(("mass_comp", null, "guitar"), ((string?)gift["source"], (string?)gift["fromUser"], (string?)gift["gift"]!["name"]));
    }

    [Fact]
    public async Task ThePageSendsACardToEverybodyAndLetsFriendsJoin()
    {
        var (anna, ben) = (await _server.LogIn(), await _server.LogIn());
        Assert.Equal(HttpStatusCode.OK, await Press("sendToAll"));
        var gifts = new[] { anna, ben }.Select(player => Assert.Single(_server.Get<GiftDesk>().WaitingFor(player.Player)!["gifts"]!)).ToList();
        // Both players get the very same gift, including its id, because the whole texts are
        // compared.
        Assert.Equal(("mass_comp", gifts[0].ToString()), ((string?)gifts[0]["source"], gifts[1].ToString()));
        for (var i = 0; i < 6; i++)
            Assert.Equal(HttpStatusCode.OK, await Press("join"));
        // Six friends can join this way, and the seventh attempt is refused.
        Assert.Equal(HttpStatusCode.BadRequest, await Press("join"));
        // Counted by id, so several entries for one friend would not be taken for several friends.
        Assert.Equal(6, _server.Get<FriendBook>().Of(anna.Player).DistinctBy(static friend => friend.Id).Count());

        async Task<HttpStatusCode> Press(string action) =>
            (await _server.Ask(HttpMethod.Post, "friends", null, new JObject { ["player"] = anna.Player, ["action"] = action }.ToString())).Status;
    }

    /// <summary>
    /// Takes the player as the server knows them and writes the hash, which is how players are
    /// named in messages. The card has no "ttl"; a test that needs one adds it.
    /// </summary>
    private static JObject Card(string to, string id, string name, string source = "cards", int amount = 1) => new()
    {
        ["targetUserId"] = LeaderboardDesk.HashOf(to),
        ["source"] = source,
        ["gifts"] = new JArray(new JObject { ["id"] = id, ["type"] = "card", ["name"] = name, ["amount"] = amount }),
    };

    private Task<TestDevice> Online(string token) => TestDevice.Online(_server, token);

    /// <summary>Returns the gifts that arrive before the answer.</summary>
    private static async Task<List<JToken>> Ask(TestDevice device, string action, JObject payload)
    {
        // A new id for every request, so that the loop can't stop at the answer to another one.
        var (gifts, request) = (new List<JToken>(), Guid.NewGuid().ToString());
        await device.Send(Gifts, action, payload, request);
        // Reads until the answer comes and drops frames of other topics, so a test that wants to
        // see such a frame must receive it before calling this. Once it returns, the request has
        // been answered and the server's services can be examined directly.
        while (await device.Receive() is var frame && (string?)frame["id"] != request)
        {
            if ((string?)frame["topic"] == "gifts")
                gifts.AddRange(frame["payload"]!["gifts"]!);
        }
        return gifts;
    }
}
