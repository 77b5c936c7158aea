using Data.DataBaseNS;
using Modules.Gift.Scripts;
using Quillfen.Nelvora.CollectedRewards.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.VanityIsland.Runtime;

/// <summary>Pays for each stage and for the whole island once. If the game ended before a payment, it is made up for later.</summary>
/// <param name="_viewData">The island.</param>
/// <param name="_until">The server's time, in milliseconds, until which its record is kept.</param>
public sealed class VanityIslandPrizes(
    VanityIslandViewData _viewData, long _until, IGenericRewardsDataFlowHandler _rewardsDataFlowHandler,
    IClaimableClientRewardsService _claimedRewards)
{
    public void PayOwed()
    {
        foreach (var (index, section) in _viewData.Sections.Index())
        {
            if (section.Items.Count > 0 && section.IsBuilt)
                Pay($"stage{index + 1}", section.Reward, InventoryUpdateReason.VanityStageCompleted);
        }
        if (_viewData.IsBuilt)
            Pay("island", _viewData.GrandPrizeRewards, InventoryUpdateReason.VanitySeasonCompleted);
    }

    public InventoryUpdatePayload PayloadFor(InventoryUpdateReason reason)
    {
        var payload = InventoryUpdatePayload.CreateInventoryUpdate(reason, isWithCachedDefaults: true);
        payload.AddExtraInfo("event_id", _viewData.Id);
        return payload;
    }

    private void Pay(string part, GenericRewardsData? prize, InventoryUpdateReason reason)
    {
        var id = LiveOpsUtility.GetLiveOpsClientRewardsId(VanityIslandLiveOpRegistry.VanityTypeName, "", _viewData.Id, part);
        if (prize == null || _claimedRewards.IsRewardAlreadyClaimed(id))
            return;
        BaseData.SaveOrUndo(() =>
        {
            _rewardsDataFlowHandler.QueueRewards(prize.Rewards, PayloadFor(reason), id);
            _claimedRewards.AddClaimedReward(id, _until, $"{reason}");
        });
    }
}
