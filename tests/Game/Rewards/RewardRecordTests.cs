/*
 * Fixes the JSON format of rewards and the ways in which a set becomes gifts, analytics and
 * entries of a row. Configured sets go through GenericRewardsJsonConverter in both directions, and
 * rewards held by the backend are read with CollectedGenericRewardsJsonConverter, which also links
 * a chest to its content. The tests of RewardsUtil check the totals and that the source rewards
 * keep their amounts.
 */
using Data;
using Modules.Gift.Scripts;
using Newtonsoft.Json;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Nelvora.Game.Tests.Rewards;

public sealed class RewardRecordTests
{
    /// <summary>
    /// Nests a chest in a chest and has a basic reward, a pack and a dynamic currency too. Its
    /// fields stand in the order in which they are written, since the texts are compared without
    /// their whitespace but otherwise exactly.
    /// </summary>
    private const string Chest = """
        {"type":"chest","name":"big","giftItems":[
          {"type":"basic","name":null,"rewardType":0,"subType":4,"min":25,"max":25,"amount":25},
          {"type":"chest","name":"small","giftItems":[{"type":"pack","name":"gold","amount":2}]},
          {"type":"dynamic","name":"gems","rewardType":0,"subType":19,"min":3,"max":3,"amount":3}]}
        """;

    /// <summary>All configuration files write rewards in this format.</summary>
    [Theory]
    [InlineData("null", null)]
    [InlineData("[]", null)]
    [InlineData("7", null)]
    [InlineData("[" + Chest + "]", "[" + Chest + "]")]
    [InlineData(
        """[{"amount":3,"type":1,"giftType":0}]""",
        """[{"type":"basic","name":null,"rewardType":1,"subType":0,"min":3,"max":3,"amount":3}]""")]
    [InlineData("""[{"type":"chest","name":"empty","giftItems":null}]""", """[{"type":"chest","name":"empty","giftItems":null}]""")]
    public void ASetIsReadAndWrittenBack(string text, string? written)
    {
        // In a reward with "giftType", the "type" is a number: type 1 with giftType 0 is written
        // as rewardType 1 and subType 0, and the amount of 3 also fills min and max.
        var offer = JsonConvert.DeserializeObject<Offer>($$"""{"Rewards":{{text}},"After":5}""")!;
        // After stands behind the rewards in the text, so a converter that reads too little or too
        // far loses this 5 or fails.
        Assert.Equal(5, offer.After);
        // Both {"Rewards": and ,"After":5} have 11 characters, so the slice leaves the value of
        // Rewards alone. An empty array and a plain 7 both end as null.
        Assert.Equal(written?.Replace("\n", "").Replace(" ", "") ?? "null", JsonConvert.SerializeObject(offer)[11..^11].Replace(" ", ""));
    }

    /// <summary>A chest that the backend has and its content are two rewards, which may come in any order.</summary>
    [Theory]
    [InlineData("chest", "content")]
    [InlineData("content", "chest")]
    public void TheContentOfABackendsChestKnowsItsChest(string first, string second)
    {
        // The link goes from the chest's contentRewardId to the content's id. If the content comes
        // first, its parent can't be set until the chest has been read.
        var rewards = ReadHeld(Held(first), Held(second));
        Assert.Equal(("chest", null), (
            rewards.Find(static reward => reward.RewardId == "content")!.ParentRewardId,
            rewards.Find(static reward => reward.RewardId == "chest")!.ParentRewardId));
        // The pack's amount is 9 in the text but 1 after reading, unlike in a configured set,
        // where a pack keeps its amount.
        Assert.Equal(
            1,
            Assert.IsType<GenericRewardPackData>(rewards.Find(static reward => reward.RewardId == "content")!.GenericRewardsData[1]).Amount);

        static string Held(string id) => id == "chest"
            ? """{"id":"chest","gifts":[{"type":"chest","name":"red","amount":1,"contentRewardId":"content"}],"source":{"type":"event"}}"""
            : """{"id":"content","gifts":[{"type":"basic","name":null,"rewardType":0,"subType":4,"amount":5},{"type":"pack","name":"gold","amount":9}],"source":{"type":"event"}}""";
    }

    /// <summary>
    /// The reader's exception must come through the deserializer unwrapped and with exactly this
    /// text, so a changed message needs a change here.
    /// </summary>
    [Theory]
    [InlineData("""{"id":"a","gifts":[]}""", "The 'source' field is missing or null")]
    [InlineData("""{"id":"a","gifts":[{"type":"chest","name":"red"}],"source":{}}""", "The 'contentRewardId' field is missing or null")]
    [InlineData("""{"id":"a","gifts":[{"type":"basic","rewardType":0,"subType":4}],"source":{}}""", "The 'amount' field is missing or null")]
    public void ABrokenRewardIsRefused(string reward, string message) =>
        Assert.Equal(message, Assert.Throws<InvalidOperationException>(() => ReadHeld(reward)).Message);

    [Fact]
    public void ASetBecomesGifts_AndTwoCurrenciesStayTwo()
    {
        // Coins are added through both levels of chests: 100 + 50 + 25 = 175. Gems give 3 + 1 = 4,
        // and the 4 shells stay apart because the currency's name counts. The two gold packs of 2
        // become one gift of 2, not 4.
        var set = new GenericRewardsData(
        [
            GenericRewardConfigData.CreateBasic(100, null), Currency("gems", 3), Currency("shells", 4),
            new GenericRewardPackData("gold", 2), new GenericRewardPackData("gold", 2),
            new GenericRewardChestData("chest", "big",
            [
                GenericRewardConfigData.CreateBasic(50, null),
                new GenericRewardChestData("chest", "small", [GenericRewardConfigData.CreateBasic(25, null), Currency("gems", 1)]),
            ]),
        ]);
        var gifts = RewardsUtil.GetAggregatedGiftsFromGenericRewards(set);
        Assert.Equal(
            [(GiftType.Coin, 175, null), (GiftType.DynamicCurrency, 4, "gems"), (GiftType.DynamicCurrency, 4, "shells"), (GiftType.Pack, 2, null)],
            gifts.Select(static gift => (gift.giftType, gift.amount, (gift as DynamicCurrencyGiftData)?.currencyName)));
        // The totals must not be added up in the set's own first reward, which still has to be
        // given as 100.
        Assert.Equal(100, set.Rewards[0].Amount);

        Dictionary<string, object?> told = [];
        RewardsUtil.AddRewardsAnalytics(told, set, allRewards: true, filterZeroRewards: true);
        Assert.Equal("""{"Coins":175,"Pack":2,"DynamicCurrencies":{"gems":4,"shells":4}}""", told["reward_items"]);
        // Coins and gems also have entries of their own, and the chest's entry names the outer
        // chest, not the small one inside it.
        Assert.Equal((175, 4, "big"), (told["reward_coins"], told["reward_gems"], told["reward_chest"]));
    }

    [Fact]
    public void ARowShowsEqualPacksWhereTheFirstStands()
    {
        List<IGenericRewardData> rewards =
            [
                new GenericRewardPackData("a", 1), GenericRewardConfigData.CreateBasic(5, null),
                new GenericRewardPackData("a", 2), new GenericRewardPackData("b", 1),
            ];
        // The packs "a" give 1 + 2 = 3 and stand before the coins. The sum needs an object of its
        // own, as the first reward must still have 1 afterwards.
        Assert.Equal([("a", 3), (null, 5), ("b", 1)], RewardsUtil.AggregateByType(rewards).Select(static reward => (reward.Name, reward.Amount)));
        Assert.Equal(1, rewards[0].Amount);
    }

    private static GenericRewardData Currency(string name, int amount) =>
        new(GenericRewardData.Dynamic, name, 0, (int)GiftType.DynamicCurrency, amount);

    /// <summary>
    /// Keeps the order of its arguments in the array, which is how the tests choose what is read
    /// first.
    /// </summary>
    private static List<GenericRewardsPayloadData> ReadHeld(params string[] rewards) =>
        JsonConvert.DeserializeObject<List<GenericRewardsPayloadData>>($"[{string.Join(',', rewards)}]", new CollectedGenericRewardsJsonConverter())!;

    /// <summary>
    /// The order of the properties matters: the slice in ASetIsReadAndWrittenBack expects Rewards
    /// first and After last.
    /// </summary>
    private sealed class Offer
    {
        [JsonConverter(typeof(GenericRewardsJsonConverter))] public GenericRewardsData? Rewards { get; set; }
        public int After { get; set; }
    }
}
