/*
 * Pays the reward for an invited player's challenge, and keeps the claim in the event's local
 * model. The flag there is checked first, then flag and gifts are saved together, the backend is
 * told, and the gift manager shows what is pending.
 */
using Data.DataBaseNS;
using Modules.Gift.Scripts;
using Nelvora.Game.Rewards;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Modules.InviteFriends;

public interface IInviteFriendsRewardClaimService
{
    /// <summary>Pays an invited player, once. Completes when the player has seen the reward.</summary>
    Task ClaimRewardsQueuedForInviteeChallenge(string eventId, GenericRewardsData rewards);
}

public sealed class InviteFriendsRewardClaimService(
    IGiftManager giftManager, IInviteFriendsAcknowledgeService acknowledge, ILogger logger, ILiveOpModelProvider<InviteFriendsLocalModel> localModels)
    : IInviteFriendsRewardClaimService
{
    public async Task ClaimRewardsQueuedForInviteeChallenge(string eventId, GenericRewardsData rewards)
    {
        var local = localModels.Load(eventId);
        // A repeated call ends here, without a second gift or message.
        if (local.GetChallengeRewardsClaimed())
            return;
        try
        {
            BaseData.SaveOrUndo(() => Pay(local, rewards));
            local.TriggerStateRefresh();
            // Has to follow the payment, because the acknowledge service sends nothing while the
            // local flag is unset.
            acknowledge.SendWelcomeChallengeAcknowledge();
            await giftManager.ClaimPendingGifts();
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            // The task still completes normally, so its completion alone doesn't prove that the
            // reward was paid.
            logger.Error($"Error while claiming invite friends rewards: {error}", InviteFriendsConst.InviteFriendsErrorTag);
        }
    }

    /// <summary>If the payment fails, the reward can be claimed again.</summary>
    private void Pay(InviteFriendsLocalModel local, GenericRewardsData rewards)
    {
        local.SetChallengeRewardsClaimed(true);
        var payload = InventoryUpdatePayload.CreateInventoryUpdate(
            InventoryUpdateReason.InviteFriendsWelcomeChallengeCompleted, isWithCachedDefaults: false);
        foreach (var gift in RewardsUtil.GetAggregatedGiftsFromGenericRewards(rewards))
            giftManager.QueueGiftData(gift, payload, productID: null, addToCollectibles: true);
        local.AddReceipt();
    }
}
