/*
 * Checks single rules of promotions without starting the whole game. The data tests feed small
 * pieces of JSON or view data straight into the reader, the converter and the locking strategies,
 * and compare short texts or numbers. The two view tests put an Offered into the world of a bare
 * host, claim it and move time on with host.Run, since its scenario advances only while the host
 * runs. Promotion and Told are the helpers that build the input and make rewards comparable.
 */
using Modules.Gift.Scripts;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Presentation.Scenarios;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.Promotions.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Nelvora.Features.Tests.Promotions;

public sealed class PromotionRuleTests
{
    /// <summary>
    /// Tests derive their variants from this text with string.Replace, which returns the text
    /// unchanged if it doesn't find its pattern. Whoever changes the spacing or the order here must
    /// adapt those patterns, or the variants silently become ordinary offers.
    /// </summary>
    private const string Offer = """{"id":"o","gifts":[{"giftItems":[{"amount":3,"type":0,"giftType":4}],"isChest":false,"chestType":""}]}""";

    /// <summary>
    /// In Sequential an open offer before this one locks it, and a taken one doesn't. In Parallel
    /// open neighbours don't matter unless one has IsBlockLinear, or the offer waits for all and
    /// one of them isn't consumed. PickOne stays unlocked even with that flag.
    /// </summary>
    [Theory]
    [InlineData(OfferTypeStrategy.Sequential, "taken open", false, false)]
    [InlineData(OfferTypeStrategy.Sequential, "open", false, true)]
    [InlineData(OfferTypeStrategy.Parallel, "open open", false, false)]
    [InlineData(OfferTypeStrategy.Parallel, "block open", false, true)]
    [InlineData(OfferTypeStrategy.Parallel, "taken open", true, true)]
    [InlineData(OfferTypeStrategy.PickOne, "open open", true, false)]
    public void AnOfferIsLockedByThoseBeforeIt(OfferTypeStrategy kind, string before, bool waitsForAll, bool isLocked)
    {
        var offer = new PromotionLiveOpOffersData { IsBlockedByAllPrevious = waitsForAll };
        // Each word becomes one earlier offer, and "open" simply leaves both flags false. For the
        // Sequential case "taken open" the second entry is dropped below, so the strategy sees a
        // single taken offer.
        List<PromotionOfferViewData> previous = [.. before.Split(' ').Select(static state =>
            new PromotionOfferViewData { IsConsumed = state == "taken", IsBlockLinear = state == "block" })];
        // "taken open" is about the third offer. Only the last one counts there.
        if (kind == OfferTypeStrategy.Sequential && previous.Count == 2)
            previous.RemoveAt(1);
        Assert.Equal(isLocked, new OffersHandlingStrategyFactory().Create(kind).IsOfferLocked(offer, previous));
    }

    [Fact]
    public void OneThatCantBeReadTakesNothingElseWithIt()
    {
        var good = Promotion("good", Offer);
        // Here the chest type is null instead of an empty text, while the entry "empty" further
        // down has no config at all. A readable promotion stands behind both, which shows that
        // reading goes on after a failure and keeps the order.
        var bad = Promotion("bad", Offer.Replace("\"chestType\":\"\"", "\"chestType\":null"));
        Assert.Equal(
            ["good", "last"],
            PromotionsResponse.Read([good, bad, new JObject { ["id"] = "empty" }, Promotion("last", Offer)]).Promotions!
                .Select(static promotion => promotion.Id));
    }

    [Fact]
    public void NullStandsForTheUsualValue()
    {
        // The null is put in front of the id, so the key is present without a value. That is a
        // different case from a missing key. Both nulls must end as usable objects: a list with 0
        // triggers and a payment with price 0.
        var promotion = Promotion("null", Offer.Replace("{\"id\"", "{\"payment\":null,\"id\""));
        promotion["config"]!["displayTriggers"] = null;
        var read = Assert.Single(PromotionsResponse.Read([promotion]).Promotions!).Data;
        Assert.Equal((0, 0), (read.DisplayTriggers.Count, read.Offers[0].Payment.Price));
    }

    /// <summary>
    /// The same two gifts are read twice. Without a chest only the first becomes a reward, "Coin
    /// 3"; with one, both go into a single chest reward, and "RED" is read as Red.
    /// </summary>
    [Theory]
    [InlineData(
        """[{"giftItems":[{"amount":3,"type":0,"giftType":4},{"amount":9,"type":0,"giftType":4}],"isChest":false,"chestType":""}]""",
        "Coin 3")]
    [InlineData(
        """[{"giftItems":[{"amount":3,"type":0,"giftType":4},{"amount":9,"type":0,"giftType":4}],"isChest":true,"chestType":"RED"}]""",
        "Red: Coin 3, Coin 9")]
    public void GiftsBecomeRewardsAndGiftsAgain(string gifts, string rewards)
    {
        var read = JsonConvert.DeserializeObject<GenericRewardsData>(gifts, new PromotionOfferRewardsJsonConverter())!;
        Assert.Equal(rewards, string.Join("; ", read.Rewards.Select(Told)));
        // The rewards are written and read once more with the same converter. The told texts are
        // compared instead of the JSON, so the written form may differ as long as it means the
        // same.
        var again = JsonConvert.DeserializeObject<GenericRewardsData>(
            JsonConvert.SerializeObject(read, new PromotionOfferRewardsJsonConverter()), new PromotionOfferRewardsJsonConverter())!;
        Assert.Equal(rewards, string.Join("; ", again.Rewards.Select(Told)));
    }

    [Fact]
    public void TheLastSetOfARepeatedOfferComesAgain()
    {
        var offer = JsonConvert.DeserializeObject<PromotionLiveOpOffersData>(
            """{"rewardsV2PerLimitBuy":[[{"type":"basic","subType":4,"amount":1}],[{"type":"basic","subType":4,"amount":2}]]}""")!;
        // Purchases are counted from 1. With two sets, purchases 1 and 2 get their own, and the
        // third gets the second set again: 1, 2, 2.
        Assert.Equal([1, 2, 2], Enumerable.Range(1, 3).Select(purchase => offer.RewardsOf(purchase)!.Rewards[0].Amount));
    }

    /// <summary>Otherwise it could never be claimed, and its popup would never close.</summary>
    [Fact]
    public void AHiddenOfferContinuesWhenItIsShownAgain()
    {
        using var host = FeatureTests.NewHost();
        var (offer, isClaimed) = (new Offered(), false);
        host.World.Add(new SceneObject("offer", new RectTransform()).With(offer));
        offer.SetData(new PromotionOfferViewData());
        offer.InitializeView();
        // The offer is hidden and shown once before the claim, so the claim depends on the view
        // having gone on with its states after it became active again.
        offer.SceneObject.Active = false;
        offer.SceneObject.Active = true;
        // The task isn't awaited, because it can finish only while the host runs, which happens in
        // the next step.
        offer.OnOfferClaimed(_ => isClaimed = true).Forget();
        host.Run(0.2f);
        Assert.True(isClaimed);
    }

    /// <summary>The popup can't be closed before the show is over.</summary>
    [Fact]
    public void TheShowOfAnOfferThatIsHiddenMeanwhileIsOver()
    {
        using var host = FeatureTests.NewHost();
        var (offer, shows) = (new Offered(secondsToShow: 1), 0);
        host.World.Add(new SceneObject("offer", new RectTransform()).With(offer));
        offer.SetData(new PromotionOfferViewData());
        offer.InitializeView();
        host.Run(0.2f);
        // A counter instead of a flag also catches a callback that comes twice. After 0.2 of 1
        // second it must still be 0. Hiding the offer then has to end the show, and two more
        // seconds leave time for a second call.
        offer.OnOfferClaimed(_ => shows++).Forget();
        host.Run(0.2f);
        Assert.Equal(0, shows);
        offer.SceneObject.Active = false;
        host.Run(2);
        Assert.Equal(1, shows);
    }

    /// <summary>
    /// A chest tells its items by calling this method again. Any other reward is cast to
    /// GenericRewardData, so a new kind of reward throws here until it gets a case of its own.
    /// </summary>
    private static string Told(IGenericRewardData reward) => reward is LegacyChestRewardData chest
        ? $"{chest.ChestType}: {string.Join(", ", chest.Items.Select(Told))}" : $"{(GiftType)((GenericRewardData)reward).SubType} {reward.Amount}";

    /// <summary>
    /// The id also names the theme. The offer is parsed here, so a variant must still be valid
    /// JSON, or the test fails before the reader sees it.
    /// </summary>
    private static JObject Promotion(string id, string offer) => new()
    {
        ["id"] = id,
        ["type"] = "fixed_offers",
        ["config"] = new JObject { ["theme"] = new JObject { ["id"] = id }, ["offers"] = new JArray(JObject.Parse(offer)) },
    };

    /// <summary>
    /// A view whose scenarios are built in code instead of coming from a prefab. The claimed state
    /// pauses first and then calls OnClaimAnimationFinished, so secondsToShow decides how long a
    /// claim takes while the view is visible.
    /// </summary>
    private sealed class Offered : PromotionOfferView
    {
        public Offered(float secondsToShow = 0)
        {
            _stateToScenario.Add(new(PromotionOfferViewState.IdleUnlocked, []));
            _stateToScenario.Add(new(PromotionOfferViewState.Claimed, [Steps.Pause(secondsToShow), Steps.Call(OnClaimAnimationFinished)]));
        }
    }
}
