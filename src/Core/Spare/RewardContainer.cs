using Data;

namespace Quillfen.Nelvora.Rewards.Runtime;

/// <summary>What one place of a row shows: a gift, or a chest with gifts.</summary>
public sealed class RewardContainer(List<GiftData> items, bool isChest, ChestType chestType)
{
    public List<GiftData> Items => items;
    public bool IsChest => isChest;
    public ChestType ChestType => chestType;

    public static RewardContainer CreateSingleReward(GiftData gift) => new([gift], isChest: false, ChestType.None);
    public static List<RewardContainer> CreateRewardsList(List<GiftData> gifts) => [.. gifts.Select(CreateSingleReward)];
    public static RewardContainer CreateChestReward(List<GiftData> gifts, ChestType chestType) => new(gifts, isChest: true, chestType);
}
