/*
 * Tests the status page and the requests behind it. The browser tests operate the page as a person
 * would, wait for its messages, and then compare with what the server's desks hold. The others
 * post values directly, or ask the search itself, since the server has to refuse bad values no
 * matter where they come from. Each test case has its own server and browser, so a changed price
 * or a started event doesn't reach the next one.
 */
using System.Net;
using Nelvora.Backend.Configuration;
using Nelvora.Backend.Events;
using Nelvora.Backend.Rewards;
using Newtonsoft.Json.Linq;

namespace Nelvora.Backend.Tests;

public sealed class StatusPageTests : IAsyncLifetime
{
    /// <summary>
    /// Serves both as the search text for Setting and as the path in posted bodies. It has to be a
    /// constant, since attributes use it.
    /// </summary>
    private const string Price = "LevelBasedEconomyDataModel.stepContinuePrice[0].cost";

    private readonly TestServer _server = new();
    private readonly Browser _browser = new();

    public Task InitializeAsync() => _server.Start();

    public async Task DisposeAsync()
    {
        // The browser goes first, while the server that its page talks to is still there.
        await _browser.DisposeAsync();
        await _server.DisposeAsync();
    }

    [BrowserFact]
    public async Task ARewardGoesToWhomItIsFor()
    {
        var (anna, _) = await _server.LogIn(socialName: "Anna");
        await _browser.Open(_server.Address);
        await _browser.Read(anna);
        await _browser.Go("How much");
        // Too much, less than nothing, and nothing: none of them may add a gift to the present.
        // The text is selected afterwards, so that the next amount replaces it.
        foreach (var wrong in new[] { "2000000000", "-50", "0" })
        {
            await _browser.Write(wrong);
            await _browser.Enter();
            Assert.Equal("0", await _browser.Ask("document.querySelector('#present').children.length"));
            await _browser.Ask("document.activeElement.select()");
        }
        await _browser.Write("100");
        await _browser.Enter();
        await _browser.Go("What", isBack: true);
        await _browser.Choose("Card pack, gold");
        await _browser.Go("Add");
        await _browser.Enter();
        await _browser.Go("To");
        await _browser.Choose("Anna");
        // These two log in after Anna was chosen, and one has a name that begins with hers. The
        // page has to show Berta before the present is sent, so the choice must have survived the
        // longer list.
        var (other, _) = await _server.LogIn(socialName: "Annabel");
        var (third, _) = await _server.LogIn(socialName: "Berta");
        await _browser.Read(third);
        await _browser.Go("Send");
        await _browser.Enter();
        await _browser.Read("Sent to ");
        // The present holds two gifts, 100 of a currency and the gold pack. Both must be Anna's,
        // and nobody else may have got anything.
        Assert.Equal(2, _server.Get<RewardDesk>().MessageFor(anna).SelectTokens("states.rewardsV2.rewards[*].gifts[*]").Count());
        Assert.All([other, third], player => Assert.Empty(_server.Get<RewardDesk>().MessageFor(player).SelectTokens("states.rewardsV2.rewards[*]")));
    }

    [BrowserFact]
    public async Task AWrongValueLeavesThePriceAsItWas()
    {
        await _browser.Open(_server.Address);
        await _browser.Read("Meadow dash");
        await _browser.Go("Find");
        await _browser.Write("play on");
        // The search is by words, but the result also shows the setting's path, which tells that
        // the list is there.
        await _browser.Read(Price);
        await _browser.Go("Play on: price in coins after a bomb, the first time");
        await _browser.Write("175");
        // Leaving the field is what saves the value; there is no button for it.
        await _browser.Leave();
        await _browser.Read("is 175 now.");
        foreach (var wrong in new[] { "", "-50" })
        {
            // Clears the last message. Otherwise the second round could read the first one's "it
            // stays 175." and pass without a check.
            await _browser.Ask("document.querySelector('#changed').textContent = ''");
            await _browser.Go("Play on: price in coins after a bomb, the first time", isBack: true);
            await _browser.Erase();
            await _browser.Write(wrong);
            await _browser.Leave();
            await _browser.Read("it stays 175.");
            // Asks the server, too, since the page could show the old value though a wrong one was
            // stored.
            Assert.Equal(175, (int)Setting["value"]!);
        }
        await _browser.Go("Back to 150");
        await _browser.Enter();
        await _browser.Read("is 150 now.");
        // Compares with the shipped value rather than with 150, so it also holds that going back
        // restores exactly what was shipped.
        Assert.Equal(Setting["shipped"], Setting["value"]);
    }

    [BrowserFact]
    public async Task ActionsThatCantBeUndoneAskFirst()
    {
        // The event has to be running, or there would be nothing to end.
        _server.Get<EventCalendar>().Begin("meadowDash");
        await _browser.Open(_server.Address);
        await _browser.Read("Meadow dash");
        await _browser.Go("Find, by kind or name");
        await _browser.Write("race");
        await _browser.Go("End… Race: Meadow dash");
        await _browser.Enter();
        await _browser.Read("now, for all players?");
        await _browser.Go("Cancel");
        await _browser.Enter();
        // After Cancel, the race must still offer to end it: so far, nothing has happened.
        await _browser.Go("Delete… Race: Meadow dash");
        await _browser.Go("End… Race: Meadow dash", isBack: true);
        await _browser.Enter();
        await _browser.Read("now, for all players?");
        // Without the dots, this is the button that confirms. Only now may the event end.
        await _browser.Go("End");
        await _browser.Enter();
        await _browser.Read("Meadow dash has ended. It begins again by itself in ");
        await _browser.Go("Begin Race: Meadow dash");
        await _browser.Enter();
        await _browser.Read("Meadow dash has begun.");
        // Letting time pass affects all players, so this has to warn first, too. The test leaves
        // the question unanswered.
        await _browser.Go("Let 1 week pass");
        await _browser.Enter();
        await _browser.Read("players lose the events");
        // Anything that sticks out at the side would make this more than 390.
        Assert.Equal("390", await _browser.Ask("document.documentElement.scrollWidth"));
    }

    /// <summary>Other programs can send such values, too, not only the page.</summary>
    [Theory]
    [InlineData("rewards", """{"player":"*","gifts":[{"type":"basic","rewardType":0,"subType":4,"amount":2000000000}]}""")]
    [InlineData("rewards", """{"player":"*","gifts":[{"type":"pack","name":"golden"}]}""")]
    [InlineData(
        "rewards",
        """{"player":"*","gifts":[{"type":"chest","name":"red","gifts":[{"type":"dynamic","name":"shells","rewardType":0,"subType":19,"amount":1}]}]}""")]
    [InlineData("configuration-values", $$"""{"path":"{{Price}}","value":-50}""")]
    [InlineData("configuration-values", $$"""{"path":"{{Price}}","value":3000000000}""")]
    [InlineData("configuration-values", $$"""{"path":"{{Price}}","value":NaN}""")]
    [InlineData("configuration-values", $$"""{"path":"{{Price}}","value":""}""")]
    [InlineData("configuration-values", """{"path":"holeGameplayGameSettings.Mechanics.HoleLevelsConfig[0].Zoom","value":0}""")]
    [InlineData("configuration-values", """{"path":"contentPacks[0].sticker","value":"@picture/aple"}""")]
    [InlineData("configuration-values", """{"path":"gameplayDefaults.lightning_default_price","value":"-50"}""")]
    [InlineData("configuration-values", """{"path":"gameplayDefaults.lightning_default_price","value":""}""")]
    [InlineData("configuration-values", """{"path":"gameplayDefaults.state_migration_mode","value":"off"}""")]
    [InlineData("configuration-values", """{"path":"client.age_verification_configuration.min_age_allowed","value":16.5}""")]
    public async Task ValuesThatTheGameCantUseAreRefused(string path, string body)
    {
        // The star in a body is replaced by a player who exists, so a refusal is due to the gift
        // and not to the player. Bodies without a star stay as they are.
        var (player, _) = await _server.LogIn();
        Assert.Equal(HttpStatusCode.BadRequest, (await _server.Ask(HttpMethod.Post, path, null, body.Replace("*", player))).Status);
        // Some cases aim at this very price: a refused value must not have been stored before the
        // refusal.
        Assert.Equal(150, (int)Setting["value"]!);
    }

    /// <summary>Most levels are lost because time runs out, so the price for more time comes first.</summary>
    [Theory]
    [InlineData("play on")]
    [InlineData("price of playing on")]
    [InlineData("continue")]
    public void ThePriceForPlayingOnIsFoundByEachOfItsNames(string text)
    {
        // Keeps the order of the search results and only drops prices for later attempts. So the
        // first two show what the search ranks highest: more time has to come before bombs.
        var found = _server.Get<ConfigDesk>()
            .Search(text)["values"]!
            .Select(static value => (string?)value["words"])
            .Where(static words => words!.EndsWith("the first time", StringComparison.Ordinal));
        Assert.Equal(
            ["More time: price in coins to play on when the time is up, the first time", "Play on: price in coins after a bomb, the first time"],
            found.Take(2));
    }

    /// <summary>
    /// Searches anew with each use, so it shows the current value. It fails unless exactly one
    /// setting matches the path.
    /// </summary>
    private JToken Setting => _server.Get<ConfigDesk>().Search(Price)["values"]!.Single();
}
