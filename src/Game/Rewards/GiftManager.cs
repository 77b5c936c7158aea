/*
 * Exchanges gifts for others of the same worth: boosters that are still locked become coins, and
 * the coins of a list become one gift. The list conversion sends each gift through the single one,
 * which checks the lock first and asks for a price only if it must. Converting builds a new list,
 * whereas uniting changes the list it is given. Convert before uniting if the coins from boosters
 * are to join the rest.
 */
using Core.EconomyNS;
using Data;
using Data.DataBaseNS;
using Modules.Booster.Scripts;

namespace Modules.Gift.Scripts;

/// <summary>Calculates the value of gifts.</summary>
public static partial class GiftManager
{
    private static readonly LinearPriceCalculator Prices = new();

    /// <summary>Unites all coins in one gift, which comes first.</summary>
    public static List<GiftData> UniteCoinsGiftDataList(List<GiftData> gifts)
    {
        var coins = gifts.Where(gift => gift.giftType == GiftType.Coin).Sum(gift => gift.amount);
        if (coins <= 0)
            return gifts;
        // Works on the caller's own list: coins of 50 and 30 around a booster leave 80 coins, then
        // the booster.
        gifts.RemoveAll(gift => gift.giftType == GiftType.Coin);
        gifts.Insert(0, new GiftData(coins, 0, GiftType.Coin));
        return gifts;
    }

    public static GiftData ConvertGiftDataToCoinGiftData(GiftData gift) => gift.giftType == GiftType.Booster
        ? new GiftData(Prices.GetBoosterPrice((BoosterType)gift.type) * gift.amount, 0, GiftType.Coin)
        : gift;

    /// <summary>A booster that the player doesn't know yet would be of no use.</summary>
    public static GiftData ConvertGiftDataToLockedBoosterGiftData(GiftData gift)
    {
        // With the lock configuration off, no booster counts as locked. Magnet and type numbers
        // not named here are never exchanged.
        var isLocked = LockedBoosterConfigData.Instance.model.isEnabled && gift.giftType == GiftType.Booster && (BoosterType)gift.type switch
        {
            BoosterType.Compass => !LockedBoosterConfigData.IsSuperUndoOpen(),
            BoosterType.SizeIncrease => !LockedBoosterConfigData.IsUndoOpen(),
            BoosterType.TimeFreeze => !LockedBoosterConfigData.IsShuffleOpen(),
            BoosterType.Magnet or _ => false,
        };
        return isLocked ? ConvertGiftDataToCoinGiftData(gift) : gift;
    }

    public static List<GiftData> ConvertGiftDataToLockedBoosterGiftDatas(List<GiftData> gifts) =>
        [.. gifts.Select(ConvertGiftDataToLockedBoosterGiftData)];
}
