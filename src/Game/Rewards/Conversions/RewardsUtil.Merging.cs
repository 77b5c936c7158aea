using Data;

namespace Quillfen.Nelvora.Rewards.Runtime;

/// <summary>Combines equal rewards into one. The original list isn't changed, and each kind keeps the place where it first occurred.</summary>
public static partial class RewardsUtil
{
    /// <summary>Adds up equal gifts. Different currencies stay separate even if all other fields are the same.</summary>
    public static List<GiftData> AggregateRewards(List<GiftData> gifts)
    {
        var kept = new List<GiftData>();
        foreach (var gift in gifts)
        {
            if (kept.Find(other => (other.type, other.giftType, CurrencyOf(other)) == (gift.type, gift.giftType, CurrencyOf(gift))) is { } same)
                same.amount = Purse.Add(same.amount, gift.amount);
            else
                kept.Add(CurrencyOf(gift) is { } currency ? new DynamicCurrencyGiftData(gift, currency) : new GiftData(gift));
        }
        return kept;
    }

    /// <summary>Chests stay apart, and stay the same objects.</summary>
    public static List<IGenericRewardData> AggregateRewards(List<IGenericRewardData> rewards)
    {
        var kept = new List<IGenericRewardData>();
        foreach (var reward in rewards)
        {
            if (reward.Type == "chest")
                kept.Add(reward);
            else if (kept.Find(other => other.Type != "chest" && other.Compare(reward)) is { } same)
                same.Amount = Purse.Add(same.Amount, reward.Amount);
            else
                kept.Add(reward.DeepCopy());
        }
        return kept;
    }

    /// <summary>The contents in place of the chests.</summary>
    public static List<IGenericRewardData> GetAggregateRewards(List<IGenericRewardData> rewards) =>
        [.. rewards.SelectMany(static reward => reward is GenericRewardChestData chest ? GetAggregateRewards(chest.RewardItems) : [reward])];

    public static List<IGenericRewardData> GetCollectablesAggregatedRewards(List<IGenericRewardData> rewards) =>
        AggregateRewards(GetAggregateRewards(rewards));

    /// <summary>Combines rewards for a row: equal packs become one, at the place of the first.</summary>
    public static List<IGenericRewardData> AggregateByType(List<IGenericRewardData> rewards)
    {
        var packs = AggregateRewards([.. GetRewardsToAggregate(rewards)]);
        var shown = new List<IGenericRewardData>();
        foreach (var reward in rewards)
        {
            if (reward is not GenericRewardPackData)
                shown.Add(reward);
            else if (packs.Find(reward.Compare) is { } merged)
            {
                shown.Add(merged);
                packs.Remove(merged);
            }
        }
        return shown;
    }

    public static IEnumerable<IGenericRewardData> GetRewardsToAggregate(List<IGenericRewardData> rewards) => rewards.OfType<GenericRewardPackData>();

    private static string? CurrencyOf(GiftData gift) => (gift as DynamicCurrencyGiftData)?.currencyName;
}
