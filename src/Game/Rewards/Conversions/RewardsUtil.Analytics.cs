/*
 * Turns lists of gifts into sums per kind and writes them into the parameters of analytics events.
 * GetCalculatedRewards builds an AllRewards record, and AddAllRewardParams copies part of it into
 * a dictionary under "reward_" keys. AddRewardsAnalytics does both for a GenericRewardsData, and
 * adds the name of a chest and a JSON text with the details. The record is also serialized as it
 * is, so renaming a property changes the JSON key in the reports.
 */
using Data;
using Modules.Gift.Scripts;
using Newtonsoft.Json;

namespace Quillfen.Nelvora.Rewards.Runtime;

public static partial class RewardsUtil
{
    /// <summary>How much of everything a list of gifts holds. The names and their order are those of the reports.</summary>
    public sealed record AllRewards
    {
        public int SuperUndo { get; init; }
        public int Undo { get; init; }
        public int Coins { get; init; }
        public int Shuffle { get; init; }
        public int Magnet { get; init; }
        /// <summary>
        /// Summed without conversion, unlike the Limited values, because these gifts already hold
        /// seconds.
        /// </summary>
        public int UnlimitedLife { get; init; }
        public int Life { get; init; }
        public int MultiplierByTwo { get; init; }
        public int Lotus { get; init; }
        /// <summary>
        /// The Limited values are in seconds, while their gifts count minutes: gifts of 10 and 5
        /// minutes give 15 * 60 = 900.
        /// </summary>
        public int LimitedSuperUndo { get; init; }
        public int LimitedShuffle { get; init; }
        public int LimitedUndo { get; init; }
        public int LimitedMagnet { get; init; }
        public int PlanePrebooster { get; init; }
        public int SpringPrebooster { get; init; }
        public int ExtraSlotPrebooster { get; init; }
        public int LimitedPlanePrebooster { get; init; }
        public int LimitedSpringPrebooster { get; init; }
        public int LimitedExtraSlotPrebooster { get; init; }
        public int VanityTokens { get; init; }
        public int Hammers { get; init; }
        public int Card { get; init; }
        public int Pack { get; init; }
        /// <summary>
        /// Null rather than empty if there are no such gifts, so that filtering out default values
        /// also drops this entry from the JSON.
        /// </summary>
        public Dictionary<string, int>? DynamicCurrencies { get; init; }
    }

    /// <summary>
    /// A null list counts as an empty one and gives sums of 0. A gift whose kind or type matches no
    /// line here is left out of the result.
    /// </summary>
    public static AllRewards GetCalculatedRewards(List<GiftData>? gifts)
    {
        gifts ??= [];
        return new AllRewards
        {
            SuperUndo = Sum(GiftType.Booster, 0),
            Undo = Sum(GiftType.Booster, 2),
            Coins = Sum(GiftType.Coin),
            Shuffle = Sum(GiftType.Booster, 1),
            Magnet = Sum(GiftType.Booster, 4),
            UnlimitedLife = Sum(GiftType.LimitlessLife),
            Life = Sum(GiftType.Life),
            MultiplierByTwo = Sum(GiftType.MultiplierBy2),
            LimitedSuperUndo = Seconds(GiftType.LimitedBooster, 0),
            LimitedShuffle = Seconds(GiftType.LimitedBooster, 1),
            LimitedUndo = Seconds(GiftType.LimitedBooster, 2),
            LimitedMagnet = Seconds(GiftType.LimitedBooster, 4),
            PlanePrebooster = Sum(GiftType.NewPrebooster, 1),
            SpringPrebooster = Sum(GiftType.NewPrebooster, 2),
            ExtraSlotPrebooster = Sum(GiftType.NewPrebooster, 3),
            LimitedPlanePrebooster = Seconds(GiftType.NewLimitedPrebooster, 1),
            LimitedSpringPrebooster = Seconds(GiftType.NewLimitedPrebooster, 2),
            LimitedExtraSlotPrebooster = Seconds(GiftType.NewLimitedPrebooster, 3),
            VanityTokens = Sum(GiftType.VanityTokenCurrency),
            Hammers = Sum(GiftType.Hammer),
            Card = Sum(GiftType.Card),
            Pack = Sum(GiftType.Pack),
            DynamicCurrencies = CurrenciesOf(gifts),
        };

        // Without a kind, gifts of any type number are counted. With boosters of type 0 and
        // amounts 2 and 3, and one of type 1 and amount 4, SuperUndo is 5 and Shuffle is 4. Sum
        // throws if a total overflows an int.
        int Sum(GiftType giftType, int? kind = null) =>
            gifts.Where(gift => gift.giftType == giftType && (kind == null || gift.type == kind)).Sum(static gift => gift.amount);
        int Seconds(GiftType giftType, int kind) => ConvertMinuteBasedRewardsToSeconds(Sum(giftType, kind));
    }

    public static int ConvertMinuteBasedRewardsToSeconds(int amount) => amount * 60;

    /// <summary>
    /// Add throws on a key that is already there, so a dictionary can take rewards only once. Sums
    /// of 0 are written too. Boosters, cards and packs get no key of their own here and appear only
    /// in the serialized record.
    /// </summary>
    public static void AddAllRewardParams(Dictionary<string, object?> eventParams, AllRewards allRewards)
    {
        eventParams.Add("reward_coins", allRewards.Coins);
        eventParams.Add("reward_unlimited_life", allRewards.UnlimitedLife);
        eventParams.Add("reward_lotus", allRewards.Lotus);
        eventParams.Add("reward_multiplier_2", allRewards.MultiplierByTwo);
        eventParams.Add("reward_life", allRewards.Life);
        eventParams.Add("reward_vanity_token", allRewards.VanityTokens);
        eventParams.Add("reward_hammer", allRewards.Hammers);
        // The currency's name becomes part of the key, so it must not repeat one of the fixed
        // names above, such as "coins".
        foreach (var (currency, amount) in allRewards.DynamicCurrencies ?? [])
            eventParams.Add("reward_" + currency, amount);
    }

    public static void AddAllRewardParams(Dictionary<string, object?> eventParams, List<GiftData> gifts) =>
        AddAllRewardParams(eventParams, GetCalculatedRewards(gifts));

    /// <summary>Adds everything that reports contain about a set of rewards.</summary>
    /// <param name="dictionary">Must not contain rewards yet, except for a chest.</param>
    /// <param name="rewards">Without any, nothing is added.</param>
    /// <param name="allRewards">The sums, in place of the rewards one by one.</param>
    /// <param name="filterZeroRewards">Leaves out sums of nothing.</param>
    public static void AddRewardsAnalytics(
        Dictionary<string, object?>? dictionary, GenericRewardsData? rewards, bool allRewards, bool filterZeroRewards)
    {
        // Everything is checked before the first write, so the dictionary is either left untouched
        // or gets the whole set.
        if (dictionary == null || rewards?.Rewards is not { Count: > 0 } || GetAggregatedGiftsFromGenericRewards(rewards) is not { Count: > 0 } gifts)
            return;
        // Only the first chest is named, and TryAdd keeps a chest that the caller has already
        // entered.
        if (GetChestsRewards(rewards.Rewards) is [var chest, ..])
            dictionary.TryAdd("reward_chest", chest.Name);
        var sums = GetCalculatedRewards(gifts);
        AddAllRewardParams(dictionary, sums);
        // Ignore leaves out zeros and nulls, but only from the JSON of the sums. The single
        // "reward_" entries keep their zeros, and the list of separate rewards is serialized
        // without these settings.
        var settings =
            new JsonSerializerSettings { DefaultValueHandling = filterZeroRewards ? DefaultValueHandling.Ignore : DefaultValueHandling.Include };
        dictionary["reward_items"] = allRewards ? JsonConvert.SerializeObject(sums, settings) : JsonConvert.SerializeObject(rewards);
    }

    private static Dictionary<string, int>? CurrenciesOf(List<GiftData> gifts)
    {
        // A gift must have both the class and the gift type of a named currency to count. Amounts
        // with the same name are added up: 5 and 7 of one currency become a single entry of 12.
        var currencies = gifts.OfType<DynamicCurrencyGiftData>().Where(static gift => gift.giftType == GiftType.DynamicCurrency)
            .GroupBy(static gift => gift.currencyName).ToDictionary(static group => group.Key, static group => group.Sum(static gift => gift.amount));
        return currencies.Count == 0 ? null : currencies;
    }
}
