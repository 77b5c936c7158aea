/*
 * Turns claimed gifts into saved data and lobby flights. Both public methods go through
 * QueueGiftAnimations, which passes each gift to GiftManager and queues a flight for coins;
 * ClaimChest then adds a chest if there is a stage to show it.
 */
using Data;
using Data.DataBaseNS;
using Modules.Gift.Scripts;
using Modules.Reward.Scripts.Coin;
using Modules.UI.Chest.Scripts;
using Nelvora.Game.Rewards.Collectibles;

namespace Modules.Reward.Scripts.Animations.Service;

/// <summary>Gives gifts at once and lets them fly later in the lobby: coins together with those earned elsewhere, all others by themselves.</summary>
public sealed class LobbyRewardClaimAnimationService(ILobbyRewardAnimationService lobby)
{
    public void ClaimReward(List<GiftData> giftDataList, InventoryUpdatePayload payload) => QueueGiftAnimations(giftDataList, payload);

    public void ClaimChest(List<GiftData> giftDataList, int chestType, InventoryUpdatePayload payload)
    {
        QueueGiftAnimations(giftDataList, payload);
        // Coins are left out because their flight is already queued by the call above.
        CollectibleAnimationManager.Instance?.collectibleChestManager.AddToChestQueue(
            [.. giftDataList.Where(static gift => gift.giftType != GiftType.Coin)], (ChestType)chestType, shouldCollectableAnimPlay: false);
    }

    private void QueueGiftAnimations(List<GiftData> gifts, InventoryUpdatePayload payload) => BaseData.SaveTogether(() =>
    {
        foreach (var gift in gifts)
        {
            var isCoin = gift.giftType == GiftType.Coin;
            // For 50 coins and one booster, the lobby queue gets a single CoinReward of 50, while
            // GiftManager gets both gifts, with addToCollectibles true only for the booster.
            if (isCoin)
                lobby.LobbyRewardQueue.AddToQueueOnlyAnimation(new CoinReward(gift.amount));
            GiftManager.QueueGiftData(gift, payload, addToCollectibles: !isCoin);
        }
    });
}
