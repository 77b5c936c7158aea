/*
 * Plays invitations through real connections: devices link themselves with an inviter's token and
 * report their levels, and the tests read the outcome from InviteDesk or from the news sent to the
 * inviter. Ask underlies the device helpers and waits for the reply to its own request, so a step
 * is answered before the next begins. An invited friend first counts as pending and becomes a
 * point when the inviter acknowledges it. xUnit gives each test its own instance and so its own
 * server.
 */
using System.Net;
using Nelvora.Backend.Friends;
using Nelvora.Backend.Leaderboards;
using Newtonsoft.Json.Linq;

namespace Nelvora.Backend.Tests;

public sealed class InviteTests : IAsyncLifetime
{
    /// <summary>
    /// The server names this level in its answer to a link. Reported levels are given relative to
    /// it, as a player with 9 finished levels is playing the tenth.
    /// </summary>
    private const int Goal = 10;

    private readonly TestServer _server = new();

    public Task InitializeAsync() => _server.Start();
    public async Task DisposeAsync() => await _server.DisposeAsync();

    [Fact]
    public async Task AnInvitedPlayerCountsOnceAfterReachingTheLevel()
    {
        var (anna, ben) = (await _server.LogIn(), await _server.LogIn());
        using var fromBen = await Online(ben.Token);
        Assert.Equal(Goal, await Link(fromBen, TokenOf(anna.Player)));
        // Repeating a link gives the same answer, but must not make Ben count twice.
        Assert.Equal(Goal, await Link(fromBen, TokenOf(anna.Player)));
        // The level that is being played counts, as players see it.
        await ReachLevel(fromBen, Goal - 2, version: 1);
        // Ben has reported 8 and is playing level 9, one short of the goal.
        Assert.Equal((0, 0), PointsOf(anna.Player));

        using var toAnna = await Online(anna.Token);
        await ReachLevel(fromBen, Goal - 1, version: 2);
        var told = await News(toAnna);
        var friend = LeaderboardDesk.HashOf(ben.Player);
        Assert.Equal(friend, (string?)Assert.Single(told["progress"]!["pendingInvitees"]!));
        Assert.Equal(2, told["missions"]!.Count());
        // Acknowledged twice, with 5 claimed points and an unknown friend. Anna still ends with
        // one point, so neither the claim, the stranger nor the repetition adds any.
        for (var i = 0; i < 2; i++)
            await Send(toAnna, "acknowledge", new JObject { ["pendingPoints"] = 5, ["pendingInvitees"] = new JArray(friend, "nobody") });
        await ReachLevel(fromBen, Goal + 5, version: 3);
        Assert.Equal((1, 0), PointsOf(anna.Player));
    }

    [Fact]
    public async Task TheInviterHearsAtOnceOfAFacebookSignIn()
    {
        // The phone is registered separately because it is used twice: for Ben's login and for the
        // Facebook sign-in, which thus concerns his account.
        var (anna, phone) = (await _server.LogIn(), await _server.Register());
        var ben = await _server.LogIn(phone);
        using var fromBen = await Online(ben.Token);
        await Link(fromBen, TokenOf(anna.Player));
        await ReachLevel(fromBen, Goal, version: 1);
        using var toAnna = await Online(anna.Token);
        await _server.Ask(
            HttpMethod.Post, "api/v1/users/login/facebook", phone,
            new JObject { ["token"] = "test:Ben", ["source"] = "settings" }.ToString());
        var told = await News(toAnna);
        Assert.Equal([LeaderboardDesk.HashOf(ben.Player)], told["progress"]!["pendingFbConnections"]!.Values<string>());
    }

    [Fact]
    public async Task OnlyInvitedNewPlayersCount()
    {
        var (anna, ben, eve) = (await _server.LogIn(), await _server.LogIn(), await _server.LogIn());
        using var fromAnna = await Online(anna.Token);
        using var fromBen = await Online(ben.Token);
        using var fromEve = await Online(eve.Token);
        // Eve reaches the goal before she tries to link, so she is no longer a new player and is
        // refused below.
        await ReachLevel(fromEve, Goal, version: 1);
        // Refused in turn are Anna's own token, a player who isn't new, an unknown token and,
        // after Ben's valid link, a second inviter for him.
        Assert.Null(await Link(fromAnna, TokenOf(anna.Player)));
        Assert.Null(await Link(fromEve, TokenOf(anna.Player)));
        Assert.Null(await Link(fromBen, "guessed"));
        Assert.NotNull(await Link(fromBen, TokenOf(anna.Player)));
        Assert.Null(await Link(fromBen, TokenOf(eve.Player)));
        Assert.Empty(_server.Get<FriendBook>().Of(eve.Player));

        // Eve hears nothing of another player's friend. The gift is for the invited player.
        await ReachLevel(fromBen, Goal, version: 1);
        await Send(fromEve, "acknowledge", new JObject { ["pendingInvitees"] = new JArray(LeaderboardDesk.HashOf(ben.Player)) });
        // Ben's point is still pending for Anna, so Eve's acknowledgement has not used it up.
        Assert.Equal((0, 1), PointsOf(anna.Player));
        // Ben keeps it when Anna deletes her account.
        _server.Get<FriendBook>().Leave(anna.Player);
        // Eve, whose link was refused, has no challenge, while Ben still has his.
        Assert.Equal((null, true), (
            _server.Get<InviteDesk>().TrackOf(eve.Player)!["inviteeChallenge"],
            _server.Get<InviteDesk>().TrackOf(ben.Player)!["inviteeChallenge"] != null));
    }

    [Fact]
    public async Task TheLinkLeadsToAPageThatSaysHowToCome()
    {
        var anna = await _server.LogIn();
        var link = new Uri((string)_server.Get<InviteDesk>().TrackOf(anna.Player)!["inviteUrl"]!);
        Assert.DoesNotContain(anna.Player, $"{link}");
        // The path starts with a slash, which is cut off because Ask is given paths without one.
        Assert.Equal(HttpStatusCode.OK, (await _server.Ask(HttpMethod.Get, link.AbsolutePath[1..])).Status);
        Assert.Equal(HttpStatusCode.NotFound, (await _server.Ask(HttpMethod.Get, "invite/guessed")).Status);
    }

    /// <summary>
    /// The token is the last part of the link: one that ends in "/invite/abc" gives "abc".
    /// </summary>
    private string TokenOf(string player) => ((string)_server.Get<InviteDesk>().TrackOf(player)!["inviteUrl"]!).Split('/')[^1];

    private (int Points, int Pending) PointsOf(string player)
    {
        var progress = _server.Get<InviteDesk>().TrackOf(player)!["progress"]!;
        return ((int)progress["points"]!, (int)progress["pendingPoints"]!);
    }

    /// <summary>
    /// A refusal has no GoalLevel, and the cast turns the missing value into null.
    /// </summary>
    private static async Task<int?> Link(TestDevice device, string token) =>
        (int?)(await Ask(device, "invite-service", "linkInvitee", new JObject { ["inviteToken"] = token }))!["GoalLevel"];

    /// <summary>
    /// The tests raise the version with each report of the same player.
    /// </summary>
    private static Task ReachLevel(TestDevice device, int level, int version) => Ask(
        device, "requestsAggregator", "putStates",
        new JObject { ["states"] = new JObject { ["level"] = new JObject { ["version"] = version, ["level"] = level } } });

    private static Task Send(TestDevice device, string action, JObject payload) => Ask(device, "invite-service", action, payload);

    /// <summary>
    /// Skips frames until one carries the id of this request. Skipped frames are gone, so news that
    /// arrives before the reply can't be read by News afterwards.
    /// </summary>
    private static async Task<JToken?> Ask(TestDevice device, string topic, string action, JObject payload)
    {
        var request = Guid.NewGuid().ToString();
        await device.Send(topic, action, payload, request);
        while (true)
        {
            var frame = await device.Receive();
            if ((string?)frame["id"] == request)
                return frame["payload"];
        }
    }

    /// <summary>Only messages about invitations: on a slow machine, others may come before.</summary>
    private static async Task<JToken> News(TestDevice device)
    {
        while (true)
        {
            // SelectToken gives null when a part of the path is missing, so other messages are
            // passed over.
            if ((await device.Receive()).SelectToken("payload.states.inviteFriend.Invite") is { } news)
                return news;
        }
    }

    private Task<TestDevice> Online(string token) => TestDevice.Online(_server, token);
}
