/*
 * Adds the worth in coins of boosters to the events for earned and spent items. A fetch of
 * promotions rebuilds the price table through Learn, and the two Decorate methods read it; a kind
 * that no permanent offer contains counts as 0 coins.
 */
using Core.Analytics;
using Data;
using Modules.Gift.Scripts;
using Nelvora.Game.Analytics;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.LiveOps.Runtime.Modules.LiveOps.Runtime.Signals;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.Promotions.Runtime;

/// <summary>The prices in coins of boosters for a level's start, taken from the permanent offers.</summary>
public sealed class PreboosterPrices : GameService, IEconomyReportPart
{
    private readonly Dictionary<PreBoosterKind, int> _prices = [];

    public override Task InitializeAsync()
    {
        Listen<LiveOpsDataFetchedSignal<PromotionsResponse>>(Learn);
        return Task.CompletedTask;
    }

    public void DecorateEarnedEvent(IAnalyticsEvent earned, GiftData gift, InventoryUpdatePayload payload, string? productId)
    {
        if (gift.giftType == GiftType.NewPrebooster)
            earned.AddParam("coins_amount", _prices.GetValueOrDefault((PreBoosterKind)gift.type) * gift.amount);
    }

    public void DecorateSpentEvent(IAnalyticsEvent spent, InventorySpendReason reason)
    {
        // The event must have its "type" before this call. The reason is matched to a kind by its
        // name, and the price of one unit is added.
        if (nameof(InventorySpendType.PreBooster).Equals(spent.AsDictionary()["type"]) && Enum.TryParse<PreBoosterKind>($"{reason}", out var kind))
            spent.AddParam("coins_amount", _prices.GetValueOrDefault(kind));
    }

    private void Learn(PromotionsResponse fetched)
    {
        _prices.Clear();
        // Stores the price of one unit without its fraction: 500 coins for 3 give 166. The filter
        // on the amount prevents a division by zero, and a later offer of the same kind replaces
        // the earlier price.
        foreach (var offer in fetched.PermanentOffers)
            foreach (var gift in offer.BasicRewards.Select(RewardsUtil.CreateGiftDataFromGenericReward)
                .Where(static gift => gift is { giftType: GiftType.NewPrebooster, amount: > 0 }))
                _prices[(PreBoosterKind)gift.type] = offer.Payment.Price / gift.amount;
    }
}
