/*
 * Turns a gift into the figures that statistics need: a group, a more exact type name and a value
 * in coins. InventoryUpdateRequest.Create gathers them from GiftUtil and packs them with the gift
 * and its payload into a read-only request, which InventoryUpdateCommand then sends.
 */
using Data;
using Data.DataBaseNS;
using Modules.Booster.Scripts;
using Nelvora.Core.StartUp;
using Nelvora.Game.Economy;
using Quillfen.Nelvora.Common.Common;

namespace Modules.Gift.Scripts;

/// <summary>How statistics name a gift, and what it is worth.</summary>
public static class GiftUtil
{
    public static string ConvertGiftDataToAnalyticsTypeString(GiftData gift, out string groupType)
    {
        // Also the fallback for kinds that need no finer name. A NewLimitedPrebooster of type
        // Lightning gives the group "NewLimitedPrebooster" and the type "LimitedTimeLightning".
        groupType = $"{gift.giftType}";
        return gift.giftType switch
        {
            GiftType.Booster => $"{(BoosterType)gift.type}",
            GiftType.LimitlessLife => "UnlimitedLife",
            GiftType.LimitedBooster => $"{(LimitedBoosterType)gift.type}",
            GiftType.NewPrebooster => $"{(PreBoosterKind)gift.type}",
            GiftType.NewLimitedPrebooster => $"LimitedTime{(PreBoosterKind)gift.type}",
            _ => groupType,
        };
    }

    /// <summary>
    /// A life is worth its share of a full refill, rounded down before multiplying: at a refill
    /// price of 1000 and three lives at most, two lives count 333 * 2 = 666. Math.Max keeps a
    /// maximum of zero from dividing by zero. Kinds not listed, timed boosters among them, count as
    /// 0.
    /// </summary>
    public static int GetValueOfGiftInCoin(GiftData gift) => gift.giftType switch
    {
        GiftType.Booster => ServiceLocator.Get<IPriceService>()!.GetBoosterPrice((BoosterType)gift.type) * gift.amount,
        GiftType.Life => ServiceLocator.Get<IPriceService>()!.GetRefillPrice() / Math.Max(LifeSystemData.MaxLifeCount, 1) * gift.amount,
        GiftType.Coin => gift.amount,
        _ => 0,
    };
}

/// <summary>One grant as statistics see it.</summary>
public sealed class InventoryUpdateRequest
{
    private InventoryUpdateRequest(
        GiftData gift, string groupType, string giftTypeString, int amount, InventoryUpdatePayload payload, int valueInCoins) =>
        (GiftData, GroupType, GiftTypeString, Amount, Payload, ValueInCoins) = (gift, groupType, giftTypeString, amount, payload, valueInCoins);

    public string GiftTypeString { get; }
    public GiftData GiftData { get; }
    public string GroupType { get; }
    public int Amount { get; }
    public int ValueInCoins { get; }
    public InventoryUpdatePayload Payload { get; }

    public static InventoryUpdateRequest Create(GiftData gift, InventoryUpdatePayload payload)
    {
        var type = GiftUtil.ConvertGiftDataToAnalyticsTypeString(gift, out var groupType);
        return new InventoryUpdateRequest(gift, groupType, type, gift.amount, payload, GiftUtil.GetValueOfGiftInCoin(gift));
    }

    /// <summary>
    /// For callers that have their own names and figures: these are taken as given, without asking
    /// GiftUtil.
    /// </summary>
    public static InventoryUpdateRequest Create(
        GiftData gift, string groupType, string giftTypeString, int amount, InventoryUpdatePayload payload, int valueInCoins) =>
        new(gift, groupType, giftTypeString, amount, payload, valueInCoins);
}
