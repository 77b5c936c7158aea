/*
 * Sorts, merges and converts sets of rewards for views and analytics. Merging goes by kind:
 * rewards by type, subtype and currency, packs by name and type. Both merges build new objects for
 * their results.
 */
using Data;
using Modules.Gift.Scripts;

namespace Quillfen.Nelvora.Rewards.Runtime;

public static partial class RewardsUtil
{
    /// <summary>
    /// Stores the number as text, and replaces an earlier entry under that key.
    /// </summary>
    public static void SetCoinsRewardParam(Dictionary<string, object?> eventParams, int storeCoins) => eventParams["reward_coins"] = $"{storeCoins}";

    public static DynamicCurrencyGiftData GetDynamicGiftData(GenericDynamicCurrencyReward dynamicReward) =>
        new(dynamicReward.Amount, 0, GiftType.DynamicCurrency, dynamicReward.Name ?? "");

    /// <summary>Without packs, in the order of the set.</summary>
    public static List<GiftData> GetOrderedNonAggregatedGiftsFromGenericRewards(GenericRewardsData set) => [.. set.Rewards.SelectMany(GiftsOf)];

    public static List<GenericDynamicCurrencyReward> GetDynamicCurrencyRewards(List<IGenericRewardData> rewards) =>
        [.. rewards.OfType<GenericDynamicCurrencyReward>()];

    /// <summary>
    /// Coins 5, crown 1, coins 3 become coins 8, crown 1: each kind keeps the place where it first
    /// appeared.
    /// </summary>
    public static List<GenericRewardData> AggregateRewards(List<GenericRewardData> rewards)
    {
        var kept = new List<GenericRewardData>();
        foreach (var reward in rewards)
        {
            // Adds to an entry in kept, which is a copy made below, so the amounts in the caller's
            // list stay as they were.
            if (kept.Find(
                other => (other.RewardType, other.SubType, CurrencyOf(other)) == (reward.RewardType, reward.SubType, CurrencyOf(reward))) is { } same)
                same.Amount = Purse.Add(same.Amount, reward.Amount);
            else
                kept.Add(reward is GenericRewardConfigData config ? Copy(config) : (GenericRewardData)reward.DeepCopy());
        }
        return kept;
    }

    /// <summary>
    /// A missing list gives an empty one.
    /// </summary>
    public static List<GenericRewardPackData> AggregatePacks(List<GenericRewardPackData>? packs) =>
        [
            .. (packs ?? []).GroupBy(static pack => (pack.Name, pack.Type))
                .Select(static group => new GenericRewardPackData(group.Key.Type, group.Key.Name, group.Sum(static pack => pack.Amount))),
        ];

    /// <summary>
    /// Dynamic currencies share a type, so their names keep them apart. For other rewards the name
    /// plays no part in merging.
    /// </summary>
    private static string? CurrencyOf(GenericRewardData reward) => reward.Type == GenericRewardData.Dynamic ? reward.Name : null;
}
