using Data;
using Modules.Gift.Scripts;

namespace Quillfen.Nelvora.Rewards.Runtime;

/// <summary>From rewards, as they are promised and shown, to gifts, as they are applied.</summary>
public static partial class RewardsUtil
{
    /// <summary>Everything in the set, chests opened, with equal gifts as one.</summary>
    public static List<GiftData> GetAggregatedGiftsFromGenericRewards(GenericRewardsData set)
    {
        var gifts = set.Rewards.OfType<GenericRewardData>().Select(CreateGiftDataFromGenericReward).ToList();
        foreach (var chest in GetChestsRewards(set.Rewards))
            GetGiftsFromChest(chest, gifts);
        // A pack of the set itself counts once, whatever its amount.
        gifts.AddRange(GetPackRewards(set.Rewards).Select(static _ => new GiftData(1, 0, GiftType.Pack)));
        return AggregateRewards(gifts);
    }

    public static GiftData CreateGiftDataFromGenericReward(GenericRewardData reward) => reward.Type == GenericRewardData.Dynamic
        ? new DynamicCurrencyGiftData(reward.Amount, reward.RewardType, GiftType.DynamicCurrency, reward.Name ?? "")
        : new GiftData(reward.Amount, reward.RewardType, (GiftType)reward.SubType);

    /// <summary>Adds to the list, in the order of the chest.</summary>
    public static List<GiftData> GetGiftsFromChest(GenericRewardChestData chest, List<GiftData>? gifts = null)
    {
        gifts ??= [];
        foreach (var item in chest.RewardItems)
        {
            if (item is GenericRewardChestData inner)
                GetGiftsFromChest(inner, gifts);
            else if (item is GenericRewardPackData)
                gifts.Add(new GiftData(item.Amount, 0, GiftType.Pack));
            else
                gifts.Add(CreateGiftDataFromGenericReward((GenericRewardData)item));
        }
        return gifts;
    }

    /// <summary>Equal kinds as one; the gifts that come in stay as they are.</summary>
    public static List<GiftData> AggregateRewards(List<GiftData> gifts)
    {
        var kept = new List<GiftData>();
        foreach (var gift in gifts)
        {
            if (kept.Find(other => other.type == gift.type && other.giftType == gift.giftType) is { } same)
                same.amount += gift.amount;
            else
                kept.Add(gift is DynamicCurrencyGiftData dynamic ? new DynamicCurrencyGiftData(gift, dynamic.currencyName) : new GiftData(gift));
        }
        return kept;
    }

    /// <summary>The contents in place of the chests.</summary>
    public static List<IGenericRewardData> GetAggregateRewards(List<IGenericRewardData> rewards) =>
        [.. rewards.SelectMany(static reward => reward is GenericRewardChestData chest ? GetAggregateRewards(chest.RewardItems) : [reward])];

    public static List<IGenericRewardData> GetCollectablesAggregatedRewards(List<IGenericRewardData> rewards)
    {
        var kept = new List<IGenericRewardData>();
        foreach (var reward in GetAggregateRewards(rewards))
        {
            if (kept.Find(other => other.Compare(reward)) is { } same)
                same.Amount += reward.Amount;
            else
                kept.Add(reward.DeepCopy());
        }
        return kept;
    }

    public static List<GenericRewardPackData> GetPackRewards(List<IGenericRewardData> rewards) => [.. rewards.OfType<GenericRewardPackData>()];
    public static List<GenericRewardChestData> GetChestsRewards(List<IGenericRewardData> rewards) => [.. rewards.OfType<GenericRewardChestData>()];

    /// <summary>What is opened before the player's eyes: the packs.</summary>
    public static List<IGenericRewardData> GetImmediatePlayableRewards(List<IGenericRewardData> rewards, bool aggregate) =>
        [.. GetPackRewards(aggregate ? GetCollectablesAggregatedRewards(rewards) : rewards)];
}
