using Modules.Gift.Scripts;
using Quillfen.Nelvora.MergeGameEngine.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.MergeChainGame.Runtime;

/// <summary>The texts for the rewards of treasures on the board.</summary>
internal static class MergeGameEngineViewUtils
{
    /// <summary>Empty for items that can't be collected. With several rewards, the first one is shown.</summary>
    public static string AmountOn(BoardItemData? item) => RewardsOf(item) is [var first, ..] ? GetText(first) : "";

    /// <summary>Returns a text only if it describes the whole prize.</summary>
    public static string AmountOfOnlyPrize(BoardItemData? item) => RewardsOf(item) is [GenericRewardData only] ? GetText(only) : "";

    public static string GetText(IGenericRewardData reward) => reward switch
    {
        GenericRewardConfigData { Max: > 0 } range when range.Min < range.Max =>
            $"{Short(range, range.Min).TrimStart('x')}-{Short(range, range.Max).TrimStart('x')}",
        GenericRewardData { Amount: not 0 } gift => Short(gift, gift.Amount),
        GenericRewardPackData pack => $"x{pack.Amount}",
        _ => "",
    };

    private static List<IGenericRewardData> RewardsOf(BoardItemData? item) =>
        item?.ResourceCapability is { Enabled: true, Rewards.Rewards: { } rewards } ? rewards : [];

    private static string Short(GenericRewardData reward, int amount)
    {
        var gift = RewardsUtil.CreateGiftDataFromGenericReward(reward);
        return GiftPictures.AmountOf(new(amount, gift.type, gift.giftType));
    }
}
