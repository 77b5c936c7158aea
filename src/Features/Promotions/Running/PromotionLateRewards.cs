/*
 * Works out which earned rewards are still unclaimed after a promotion has ended, and asks for
 * them to be shown. PromotionLiveOp checks MayGrow, calls Offer at most once, and then polls
 * AreSettled until it may end. The unclaimed set is found on first use and cached in between.
 */
using Modules.Gift.Scripts;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.CollectedRewards.Runtime;
using Quillfen.Nelvora.CollectedRewards.Runtime.Data;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.Promotions.Runtime;

/// <summary>Gives the player, once, the rewards that were earned but not claimed when a promotion ended.</summary>
public sealed class PromotionLateRewards(
    PromotionOffers offers, IClaimableClientRewardsService claimable,
    IPromotionPurchaseService purchases, UnclaimedRewardsDataProvider unclaimedRewardsDataProvider)
{
    private PromotionUnclaimedRewardsData? _unclaimed;

    private PromotionUnclaimedRewardsData Unclaimed => _unclaimed ??= offers.FindUnclaimedRewards();
    /// <summary>
    /// Offer sends this id and AreSettled asks about the same one, so both must keep deriving it in
    /// the same way.
    /// </summary>
    private string PromotionEventRewardsId => LiveOpsUtility.GetLiveOpsClientRewardsId(offers.Data.Type, offers.Data.SubType, offers.View.Id);

    public bool WereOffered { get; private set; }
    public bool AreNone => Unclaimed.Rewards.Count == 0;

    /// <summary>A purchase that the store hasn't delivered yet may still reach a milestone.</summary>
    public bool MayGrow => purchases.IsOnItsWay(offers.View.Id);
    /// <summary>
    /// With nothing unclaimed, only a purchase still on its way holds things up. Otherwise the
    /// rewards must have been claimed under their id.
    /// </summary>
    public bool AreSettled => AreNone ? !MayGrow : claimable.IsRewardAlreadyClaimed(PromotionEventRewardsId);

    /// <summary>
    /// A delivery can add rewards, so the cached set is dropped and found again on the next read.
    /// Once the set has been offered it stays fixed, so AreSettled judges what was really shown.
    /// </summary>
    public void OnDelivered()
    {
        if (!WereOffered)
            _unclaimed = null;
    }

    /// <param name="until">By the server's clock, in milliseconds.</param>
    public void Offer(long until)
    {
        WereOffered = true;
        var (data, name) = (offers.Data, offers.View.DynamicLocalizationList?.Find(static text => text.Key == "title")?.Value);
        // Keys for the event type come first, then keys made from the promotion's title. Without
        // either, words is null.
        var words = unclaimedRewardsDataProvider.GetEventKeys(data.Type) ?? (name == null ? null : UnclaimedRewardsDataProvider.KeysOf(name));
        var extra = new Dictionary<string, object?>
        {
            ["reward_missions"] = Unclaimed.UnclaimedMissionsIds,
            ["reward_milestones"] = Unclaimed.UnclaimedMilestonesIds,
        };
        SignalBus.Get<ShowUnclaimedRewardsSignal>().Invoke(new(
            new(offers.View.Id, data.Type, data.SubType, until, words, extra), InventoryUpdateReason.AchievementUnclaimedRewards,
            PromotionEventRewardsId, [.. Unclaimed.Rewards.Select(static set => new UnclaimedRewardsDataModel(set, analyticsPayload: null))],
            SequenceKind.Lobby, ExtraInfo: null, OnComplete: null, OnRewardsQueued: null));
    }
}
