/*
 * Hands over what a purchase brought, either right away or in step with the popups of the lobby.
 * The factory reads IsPending and builds one of two strategies, which both pass the rewards to the
 * same flow handler. The immediate one processes them at once and, for a displayed popup, plays
 * them again as packs when its collecting animation signals its end. The pending one queues them,
 * adds their playback to the presentation sequence and then asks for the popup again.
 */
using Modules.Gift.Scripts;
using Nelvora.Core;
using Nelvora.Game.GameLoop;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.CollectedRewards.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.Promotions.Runtime;

/// <param name="IsPending">The popup closes for the show, and comes again.</param>
/// <param name="SequencePromotionImpression">Brings it again.</param>
/// <param name="PresentationSequence">The sequence in which it is shown.</param>
public sealed record RewardClaimStrategyPayload(
    bool IsPending, Action? SequencePromotionImpression = null, IActionSequence? PresentationSequence = null);

/// <summary>Gives what was bought.</summary>
public interface IPromotionRewardClaimStrategy
{
    void ClaimRewards(
        GenericRewardsData? rewardsData, InventoryUpdatePayload inventoryUpdatePayload,
        bool promotionEnded, bool isPopupDisplayed, string? promotionId = null, string? offerId = null);
}

public interface IRewardClaimStrategyFactory
{
    IPromotionRewardClaimStrategy Create(RewardClaimStrategyPayload payload);
}

public sealed class RewardClaimStrategyFactory(IGenericRewardsDataFlowHandler flow, IGameStateManager gameState) : IRewardClaimStrategyFactory
{
    /// <summary>
    /// The callback and the sequence reach only the pending strategy. With IsPending false they are
    /// dropped, even if they are set.
    /// </summary>
    public IPromotionRewardClaimStrategy Create(RewardClaimStrategyPayload payload) => payload.IsPending
        ? new PendingPromotionRewardClaimStrategy(payload.SequencePromotionImpression, payload.PresentationSequence, gameState, flow)
        : new ImmediatePromotionRewardClaimStrategy(flow);
}

/// <summary>Gives the rewards at once. Packs open when the popup has shown the rest.</summary>
public sealed class ImmediatePromotionRewardClaimStrategy(IGenericRewardsDataFlowHandler flow) : IPromotionRewardClaimStrategy
{
    public void ClaimRewards(
        GenericRewardsData? rewardsData, InventoryUpdatePayload inventoryUpdatePayload,
        bool promotionEnded, bool isPopupDisplayed, string? promotionId = null, string? offerId = null)
    {
        // The listener is set up before the rewards are processed, so that a signal raised during
        // that call is heard too. Its key joins both ids: "spring" and "3" give "spring_3", and a
        // null offerId gives "spring_".
        if (!string.IsNullOrEmpty(promotionId) && isPopupDisplayed)
            OpenPacksLater($"{promotionId}_{offerId}", inventoryUpdatePayload);
        if (rewardsData != null)
            flow.ProcessClaimImmediateRewards(rewardsData.Rewards, inventoryUpdatePayload);
    }

    private void OpenPacksLater(string key, InventoryUpdatePayload payload)
    {
        var listeners = new Listeners();
        listeners.Listen<PromotionViewOfferCollectableAnimationFinishSignal>(OnPromotionViewOfferCollectableAnimationFinish, key);

        void OnPromotionViewOfferCollectableAnimationFinish(PromotionRewardClaimInfo info)
        {
            // Ending the listeners first makes this a one-time handler, so a repeated signal
            // doesn't play the packs twice.
            listeners.End();
            flow.PlayRewardsClaim(RewardsUtil.GetImmediatePlayableRewards(info.Rewards, aggregate: true), payload, claimChestSilently: false)
                .Forget();
        }
    }
}

/// <summary>Gives the rewards in the lobby, after the popup has closed and before it opens again.</summary>
public sealed class PendingPromotionRewardClaimStrategy(
    Action? sequencePromotionImpression, IActionSequence? presentationSequence, IGameStateManager gameState, IGenericRewardsDataFlowHandler flow)
    : IPromotionRewardClaimStrategy
{
    public void ClaimRewards(
        GenericRewardsData? rewardsData, InventoryUpdatePayload inventoryUpdatePayload,
        bool promotionEnded, bool isPopupDisplayed, string? promotionId = null, string? offerId = null)
    {
        if (rewardsData is { Rewards: var rewards })
        {
            // Later playback needs a popup on display, the lobby and a sequence to add to. If one
            // of them is missing, the rewards are processed now instead of waiting for a step that
            // wouldn't come.
            if (!isPopupDisplayed || gameState.GameState != GameState.LOBBY || presentationSequence == null)
                flow.ProcessClaimImmediateRewards(rewards, inventoryUpdatePayload);
            else
            {
                // The rewards are queued before the action is added, so they are in the queue when
                // the sequence gets to play them.
                flow.QueueRewards(rewards, inventoryUpdatePayload, clientRewardId: null);
                presentationSequence.AddAction(
                    new RunTaskGameAction(() => flow.PlayRewardsClaim(rewards, inventoryUpdatePayload, claimChestSilently: false), priority: 0));
            }
        }
        // This stands outside the null check: the popup returns even if there were no rewards, but
        // not once the promotion has ended.
        if (!promotionEnded && isPopupDisplayed)
            sequencePromotionImpression?.Invoke();
    }
}
