/*
 * Runs a backend for each test case and checks that rewards and gift cards reach a player's
 * devices, stay listed until they are acknowledged, and are refused if malformed. Send posts gifts
 * over HTTP; a TestDevice then reads what the server pushes, or asks through Ask. Ask takes the
 * next message that isn't about the connection for its answer, so a test must first receive the
 * pushes it has caused. Where no message tells that the server is done, the tests poll its desks
 * instead.
 */
using System.Net;
using Nelvora.Backend.Events;
using Nelvora.Backend.Friends;
using Nelvora.Backend.Rewards;
using Newtonsoft.Json.Linq;

namespace Nelvora.Backend.Tests;

public sealed class RewardTests : IAsyncLifetime
{
    private readonly TestServer _server = new();

    public Task InitializeAsync() => _server.Start();
    public async Task DisposeAsync() => await _server.DisposeAsync();

    [Fact]
    public async Task ARewardIsSentUntilThePlayerHasIt()
    {
        var (player, token) = await _server.LogIn();
        using var device = await TestDevice.Online(_server, token);
        const string Chest =
            """{"type":"chest","name":"red","gifts":[{"type":"basic","rewardType":0,"subType":4,"amount":5},{"type":"pack","name":"gold"}]}""";
        Assert.Equal(HttpStatusCode.OK, await Send(player, Chest));
        var first = (await device.Receive())["payload"]!["states"]!["rewardsV2"]!;
        // One posted chest comes back as two rewards: its content first, then the chest, whose
        // gifts refer to the content by contentRewardId. Only the chest is acknowledged below, so
        // the content must stay listed.
        var (content, chest) = (first["rewards"]![0]!, first["rewards"]![1]!);
        Assert.Equal((string?)content["id"], (string?)chest["gifts"]![0]!["contentRewardId"]);

        Assert.True((bool)(await Ask("acknowledgeRewards", new JObject { ["ids"] = new JArray(chest["id"]!) }))["success"]!);
        var second = (await Ask("getRewards", []))["states"]!["rewardsV2"]!;
        Assert.Equal(content["id"], Assert.Single(second["rewards"]!)["id"]);
        Assert.True((long)second["timestamp"]! > (long)first["timestamp"]!);

        Task<JToken> Ask(string action, JObject payload) => RewardTests.Ask(device, "reward-service", action, payload);
    }

    [Fact]
    public async Task ALevelsRewardsAreSentAgainIfTheConnectionBreaks()
    {
        var (player, token) = await _server.LogIn();
        using var device = await TestDevice.Online(_server, token);
        await device.Send("requestsAggregator", "putStates", JObject.Parse("""{"states":{"level":{"version":1,"level":60}}}"""));
        var events = _server.Get<EventDesk>();
        events.Change("balloonTrip", "begin");
        // putStates was sent without a request id, so no reply tells when the level is stored. The
        // loop therefore asks every 10 ms until the event becomes active for the player.
        while (!(bool)events.Activate(player, (string)events.DataOfType("generic_progress").Single()["eventId"]!)["IsActive"]!)
            await Task.Delay(10);
        for (var level = 0; level < 2; level++)
            await device.Send("client-actions", "clientAction", JObject.Parse("""{"action":"winAttempt","payload":{"progression":"regular"}}"""));
        // The rewards must exist before the line is cut, but the device hasn't read them.
        while (!_server.Get<RewardDesk>().MessageFor(player)["states"]!["rewardsV2"]!["rewards"]!.Any())
            await Task.Delay(10);
        device.Cut();

        await device.Connect();
        var topics = new List<string>();
        // Nothing was read after the three messages above were sent, so Connect has repeated them
        // all. Once their acknowledgement is read, the rewards must have come, too.
        while (!device.HasAllAcknowledged)
            topics.Add((string)(await device.ReceiveAny())["topic"]!);
        Assert.Contains("reward-service", topics);
    }

    /// <summary>Changes that depend on the claimed reward are refused, too.</summary>
    [Fact]
    public async Task RewardsClaimedOnAnOutdatedDeviceCanBeClaimedAgain()
    {
        var (player, token) = await _server.LogIn(socialName: "Anna");
        using var phone = await TestDevice.Online(_server, token);
        using var tablet = await TestDevice.Online(_server, (await _server.LogIn(socialName: "Anna")).Token);
        await Ask(phone, "requestsAggregator", "getStates", []);
        // The tablet fetches the states last, which makes the phone the outdated device. Swapping
        // these two lines would swap the results expected below.
        await Ask(tablet, "requestsAggregator", "getStates", []);
        await Send(player, """{"type":"pack","name":"gold"}""");
        _server.Get<GiftDesk>().SendToAll();
        var reward = (await phone.Receive())["payload"]!["states"]!["rewardsV2"]!["rewards"]![0]!["id"]!;
        var card = (await phone.Receive())["payload"]!["gifts"]![0]!["gift"]!["id"]!;
        // The tablet gets the same two pushes as the phone, reward and card. Left unread, they
        // would be taken for answers.
        await tablet.Receive();
        await tablet.Receive();

        // The phone's claims must leave one reward and one card; the same claims from the tablet
        // then take both.
        Assert.Equal((1, 1), await LeftAfterTakingAllOn(phone));
        Assert.Equal((0, 0), await LeftAfterTakingAllOn(tablet));

        async Task<(int Rewards, int Cards)> LeftAfterTakingAllOn(TestDevice device)
        {
            // This has no request id and so no answer. The answer to the next request shows that
            // this was handled, too, since messages are done in order.
            await device.Send("gifts-service", "ack", new JObject { ["AppliedGifts"] = new JArray(new JObject { ["Id"] = card }) });
            await Ask(device, "reward-service", "acknowledgeRewards", new JObject { ["ids"] = new JArray(reward) });
            return (
                _server.Get<RewardDesk>().MessageFor(player)["states"]!["rewardsV2"]!["rewards"]!.Count(),
                _server.Get<GiftDesk>().WaitingFor(player)?["gifts"]!.Count() ?? 0);
        }
    }

    /// <summary>The player's device would refuse all gifts because of one.</summary>
    [Theory]
    [InlineData("""{"type":"basic","subType":4,"amount":5}""")]
    [InlineData("""{"type":"basic","rewardType":0,"subType":4,"amount":-5}""")]
    [InlineData("""{"type":"chest","name":"red","gifts":[]}""")]
    [InlineData("""{"type":"house"}""")]
    public async Task GiftsThatDevicesCantReadAreNotSent(string gift)
    {
        var (player, _) = await _server.LogIn();
        Assert.Equal(HttpStatusCode.BadRequest, await Send(player, gift));
        // Here the gift is well formed, so the refusal must be due to the unknown player.
        Assert.Equal(HttpStatusCode.BadRequest, await Send("nobody", """{"type":"pack","name":"gold"}"""));
    }

    private static async Task<JToken> Ask(TestDevice device, string topic, string action, JObject payload)
    {
        // A new id each time makes this a request of its own; one with a known id would be
        // answered without being done again.
        await device.Send(topic, action, payload, Guid.NewGuid().ToString());
        return (await device.Receive())["payload"]!;
    }

    /// <summary>
    /// The gift is pasted in as raw JSON, so that a test can post a malformed one.
    /// </summary>
    private async Task<HttpStatusCode> Send(string player, string gift) =>
        (await _server.Ask(HttpMethod.Post, "rewards", null, $$"""{"player":"{{player}}","gifts":[{{gift}}]}""")).Status;
}
