/*
 * Carries to the chest screen the gifts, the kind of chest and what to do afterwards. One
 * constructor takes the gifts as they are; the other makes them from a ChestReward through GiftOf
 * and calls the first, so both fill the same fields.
 */
using Data;
using Modules.Gift.Scripts;
using Modules.Reward.Scripts;
using Modules.Reward.Scripts.Chest;
using Nelvora.Game.Screens;

namespace Modules.UI.Chest.Scripts;

public sealed class ChestClaimScreenArguments : ScreenArguments
{
    public readonly List<GiftData> giftDatas;
    public readonly ChestType chestType;
    /// <summary>
    /// Null unless the arguments were made from a ChestReward.
    /// </summary>
    public readonly ChestReward? chestReward;
    public readonly bool autoPlayCollectedCurrencies;

    /// <summary>The gifts fly to their places when the screen has gone.</summary>
    public readonly bool shouldCollectableAnimPlay;

    public ChestClaimScreenArguments(
        List<GiftData> giftDatas, Action? onCompleteAction, ChestType chestType, bool autoPlayCollectedCurrencies, bool shouldCollectableAnimPlay)
        : base(onCompleteAction) =>
        (this.giftDatas, this.chestType, this.autoPlayCollectedCurrencies, this.shouldCollectableAnimPlay) =
        (giftDatas, chestType, autoPlayCollectedCurrencies, shouldCollectableAnimPlay);

    /// <summary>
    /// OfType drops the nulls that GiftOf returns, so three rewards of which one has no match give
    /// two gifts, and none that match give an empty list. The chestReward field still holds the
    /// reward with all three. For boosters the second number of the gift is the kind; for coins and
    /// lives it is 0.
    /// </summary>
    public ChestClaimScreenArguments(
        ChestReward chestReward, Action? onCompleteAction, bool autoPlayCollectedCurrencies, bool shouldCollectableAnimPlay)
        : this(
            [.. chestReward.RewardList.Select(GiftOf).OfType<GiftData>()], onCompleteAction,
            chestReward.ChestType, autoPlayCollectedCurrencies, shouldCollectableAnimPlay) =>
        this.chestReward = chestReward;

    /// <summary>Rewards without a matching gift type aren't shown.</summary>
    private static GiftData? GiftOf(IReward reward) => reward switch
    {
        IAmountReward { } amount when amount.GetRewardType() == RewardType.Coin => new GiftData(amount.GetTotalAmount(), 0, GiftType.Coin),
        ITimeBasedReward { } time when time.GetRewardType() == RewardType.LimitlessLife =>
            new GiftData(time.GetTotalSeconds(), 0, GiftType.LimitlessLife),
        Modules.Reward.Scripts.Booster.BoosterAmountReward { } booster =>
            new GiftData(booster.GetTotalAmount(), (int)booster.Booster, GiftType.Booster),
        _ => null,
    };
}
