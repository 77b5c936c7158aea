using System.Security.Cryptography;
using System.Text;
using Data;
using Modules.Gift.Scripts;

namespace Quillfen.Nelvora.Rewards.Runtime;

/// <summary>Turns rewards, as they are promised and shown, into gifts, as they are applied, and back.</summary>
public static partial class RewardsUtil
{
    public static GenericRewardData CreateGenericRewardFromGiftData(GiftData gift) => gift.giftType == GiftType.DynamicCurrency
        ? new GenericRewardData(GenericRewardData.Dynamic, ((DynamicCurrencyGiftData)gift).currencyName, gift.type, (int)gift.giftType, gift.amount)
        : new GenericRewardData(GenericRewardData.Basic, gift.type, (int)gift.giftType, gift.amount);

    public static List<GenericRewardData> CreateGenericRewardsListFromGiftsList(List<GiftData> gifts) =>
        [.. gifts.Select(CreateGenericRewardFromGiftData)];

    public static GiftData CreateGiftDataFromGenericReward(GenericRewardData reward) => reward.Type == GenericRewardData.Dynamic
        ? new DynamicCurrencyGiftData(reward.Amount, reward.RewardType, GiftType.DynamicCurrency, reward.Name ?? "")
        : new GiftData(reward.Amount, reward.RewardType, (GiftType)reward.SubType);

    public static List<GiftData> CreateGiftDataListFromGenericRewardsList(List<GenericRewardData> genericRewards) =>
        [.. genericRewards.Select(CreateGiftDataFromGenericReward)];

    public static GiftData GetGiftFromPack(GenericRewardPackData pack) => new(pack.Amount, 0, GiftType.Pack);

    /// <summary>Each pack in the list counts once, whatever its amount.</summary>
    public static List<GiftData> CreateGiftsFromPacks(List<GenericRewardPackData> packs) =>
        [.. packs.Select(static _ => new GiftData(1, 0, GiftType.Pack))];

    /// <summary>Adds to the list, in the order of the chest.</summary>
    public static List<GiftData> GetGiftsFromChest(GenericRewardChestData chest, List<GiftData>? gifts = null)
    {
        gifts ??= [];
        foreach (var item in chest.RewardItems)
        {
            if (item is GenericRewardChestData inner)
                GetGiftsFromChest(inner, gifts);
            else if (item is GenericRewardPackData pack)
                gifts.Add(GetGiftFromPack(pack));
            else if (item is GenericRewardCardData)
                gifts.Add(new GiftData(item.Amount, 0, GiftType.Card));
            else
                gifts.Add(CreateGiftDataFromGenericReward((GenericRewardData)item));
        }
        return gifts;
    }

    /// <summary>Everything in the set, chests opened: first the older chests, then basic rewards, chests and packs.</summary>
    public static List<GiftData> GetAggregatedGiftsFromGenericRewards(GenericRewardsData set) =>
        AggregateRewards([.. GetNonAggregatedGiftsFromGenericRewards(set), .. CreateGiftsFromPacks(GetPackRewards(set.Rewards))]);

    /// <summary>The same in the order of the set.</summary>
    public static List<GiftData> GetOrderedAggregatedGiftsFromGenericRewards(GenericRewardsData set) =>
        AggregateRewards(
            [.. set.Rewards.SelectMany(static reward => reward is GenericRewardPackData pack ? CreateGiftsFromPacks([pack]) : GiftsOf(reward))]);

    /// <summary>Without packs.</summary>
    public static List<GiftData> GetNonAggregatedGiftsFromGenericRewards(GenericRewardsData set) =>
        [.. set.Rewards.OrderBy(static reward => reward switch { LegacyChestRewardData => 0, GenericRewardData => 1, _ => 2 }).SelectMany(GiftsOf)];

    public static List<GenericRewardPackData> GetPackRewards(List<IGenericRewardData> rewards) => [.. rewards.OfType<GenericRewardPackData>()];
    public static List<GenericRewardChestData> GetChestsRewards(List<IGenericRewardData> rewards) => [.. rewards.OfType<GenericRewardChestData>()];

    /// <summary>The rewards that are opened in front of the player: the packs.</summary>
    public static List<IGenericRewardData> GetImmediatePlayableRewards(List<IGenericRewardData> rewards, bool aggregate) =>
        [.. GetPackRewards(aggregate ? GetAggregateRewards(rewards) : rewards)];

    public static List<IGenericRewardData> ExtractGenericRewardData(IEnumerable<GenericRewardsData?> sets) =>
        [.. sets.SelectMany(static set => set?.Rewards ?? [])];

    /// <summary>Without cards and currencies, which the backend doesn't hold this way.</summary>
    public static List<IGenericRewardData> GetGenericRewardsFromCollectedRewards(List<ICollectedGenericRewardData> collected) =>
        [
            .. collected.Where(static reward => reward is GenericRewardPackData or GenericRewardData or CollectedGenericRewardChestData)
                .Cast<IGenericRewardData>(),
        ];

    public static int GetCoinsAmount(GenericRewardsData? set) =>
        set?.Rewards is { Count: > 0 }
            ? GetAggregatedGiftsFromGenericRewards(set).Find(static gift => gift.giftType == GiftType.Coin)?.amount ?? 0
            : 0;

    /// <summary>
    /// Copies a set, so that changes don't reach the original. The contents of chests are still shared, and a basic reward loses its name.
    /// </summary>
    public static GenericRewardsData DeepCopy(GenericRewardsData set) =>
        new([.. set.Rewards.Select(static reward => (IGenericRewardData)(reward switch
        {
            GenericRewardConfigData config => Copy(config),
            GenericRewardData basic => new GenericRewardData(basic.Type, basic.RewardType, basic.SubType, basic.Amount),
            GenericRewardChestData chest => new GenericRewardChestData(chest.Type, chest.Name, chest.RewardItems),
            LegacyChestRewardData chest => new LegacyChestRewardData(chest.Items, chest.ChestType),
            _ => throw new NotSupportedException("Unsupported reward tried to Deep copy!"),
        }))]);

    /// <summary>The same rewards always have the same id.</summary>
    public static string GetRewardId(string text) => Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(text)));

    private static List<GiftData> GiftsOf(IGenericRewardData? reward) => reward switch
    {
        LegacyChestRewardData chest => CreateGiftDataListFromGenericRewardsList(chest.Items),
        GenericRewardData basic => [CreateGiftDataFromGenericReward(basic)],
        GenericRewardChestData chest => GetGiftsFromChest(chest),
        _ => [],
    };

    private static GenericRewardConfigData Copy(GenericRewardConfigData reward) =>
        new(reward.Type, reward.Name, reward.RewardType, reward.SubType, reward.Amount, reward.Min, reward.Max);
}
