/*
 * Gives single gifts through the static GiftManager and lets queued gifts arrive, either with an
 * animation or silently. It keeps no state itself: queues and animations belong to the classes it
 * calls. The animated path hands over the whole list and only then starts the claim animation,
 * while the silent path goes straight to the queues and signals of each kind of gift.
 */
using Core.Event;
using Data;
using Data.DataBaseNS;
using Modules.Gift.Scripts;
using Modules.Reward.Scripts.DynamicCurrency.Signals;
using Nelvora.Game.Rewards.Collectibles;
using Quillfen.Nelvora.VanityIsland.Runtime;

namespace Nelvora.Game.Rewards;

public sealed class GiftManagerWrapper : IGiftManager
{
    public void ClaimGiftData(GiftData giftData, InventoryUpdatePayload payload, string? productID) =>
        GiftManager.ClaimGiftData(giftData, payload, productID);

    public void QueueGiftData(GiftData giftData, InventoryUpdatePayload payload, string? productID, bool addToCollectibles) =>
        GiftManager.QueueGiftData(giftData, payload, productID, addToCollectibles);

    /// <summary>
    /// The null product marks the gift as one not paid for with money, for the statistics and for
    /// listeners of the signal.
    /// </summary>
    public void ProcessInventoryUpdatePayload(GiftData giftData, InventoryUpdatePayload payload, string? currencyName) =>
        InventoryUpdateCommand.Execute(InventoryUpdateRequest.Create(giftData, payload), productId: null);

    public void ClaimLifeGift(int amount, InventoryUpdatePayload payload)
    {
        // Raised before the report, because the report also collects figures from LifeSystemData.
        LifeSystemData.IncreaseLife(amount);
        ProcessInventoryUpdatePayload(new GiftData(amount, 0, GiftType.Life), payload, currencyName: null);
    }

    /// <summary>
    /// Without a collectible manager there is nothing to wait for, so the task has already ended
    /// with true.
    /// </summary>
    public Task<bool> ClaimPendingGifts() => CollectibleAnimationManager.Instance?.PlayClaimAnimation() ?? Task.FromResult(true);

    public Task ClaimPendingGiftsAsFrameTask() => ClaimPendingGifts();

    public Task<bool> ClaimPendingGifts(List<GiftData> gifts)
    {
        // The gifts must be registered before the call at the end, which plays what has been
        // collected so far.
        if (CollectibleAnimationManager.Instance is { } collectibles)
            gifts.ForEach(gift => collectibles.AddToWillSpawnCollectibles(CollectibleParams.Of(gift, showAmountText: false)));
        else
            gifts.ForEach(GiftManager.QueueGiftAnimation);
        return ClaimPendingGifts();
    }

    public void ClaimPendingGiftsSilently(List<GiftData> gifts)
    {
        foreach (var gift in gifts)
        {
            // Kinds without a case, such as boosters, are passed over without any effect.
            switch (gift.giftType)
            {
                case GiftType.LimitlessLife:
                    EventManager.InvokeHeartArrived();
                    LifeSystemData.GetFromLifeQueue(gift.amount);
                    break;
                case GiftType.Coin:
                    PlayerData.GetFromCoinQueue(gift.amount);
                    EventManager.InvokeCoinArrived();
                    break;
                case GiftType.VanityTokenCurrency:
                    SignalBus.Get<VanityIslandStartTokensCollectionSignal>().Invoke(gift.amount);
                    break;
                // The currency's name exists only in the derived class, so a plain GiftData of
                // this kind matches no case.
                case GiftType.DynamicCurrency when gift is DynamicCurrencyGiftData { currencyName: var currency }:
                    SignalBus.Get<DynamicCurrencyCollectionSignal>().Invoke(new DynamicCurrencyCollectionPayload(currency, gift.amount));
                    break;
            }
        }
    }
}
