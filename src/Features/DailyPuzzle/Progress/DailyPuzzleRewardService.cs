using Data.DataBaseNS;
using Modules.Gift.Scripts;
using Quillfen.Nelvora.CollectedRewards.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.DailyPuzzle.Runtime;

public interface IDailyPuzzleRewardService
{
    /// <summary>Gives the reward at once, unless the player has had it already. Its animation comes later.</summary>
    void QueueMissionCompleted(DailyPuzzleLiveOpData data, Mission mission);

    /// <summary>Shows the last prize that wasn't shown yet.</summary>
    Task PlayClaimAnimation();
}

/// <summary>Pays for milestones, each once.</summary>
public sealed class DailyPuzzleRewardService(IGenericRewardsDataFlowHandler rewards, IClaimableClientRewardsService claimed)
    : IDailyPuzzleRewardService
{
    private Mission? _queuedCompletedMission;

    public void QueueMissionCompleted(DailyPuzzleLiveOpData data, Mission mission)
    {
        var id = LiveOpsUtility.GetLiveOpsClientRewardsId(data.State!.EventType, LiveOpConst.LiveOp, data.State.EventId, $"{mission.MissionIndex}");
        if (mission.Rewards is not { } prize || claimed.IsRewardAlreadyClaimed(id))
            return;
        var payload = InventoryUpdatePayload.CreateInventoryUpdate(InventoryUpdateReason.DailyQuestMissionComplete, isWithCachedDefaults: false);
        payload.AddExtraInfoStreaming("game_state", "DAILYQUEST");
        BaseData.SaveOrUndo(() =>
        {
            rewards.QueueRewards(prize.Rewards, payload, id);
            claimed.AddClaimedReward(id, data.EndDate, data.State.EventType ?? "");
        });
        _queuedCompletedMission = mission;
    }

    public async Task PlayClaimAnimation()
    {
        if (_queuedCompletedMission is not { Rewards: { } prize } shown)
            return;
        await rewards.PlayRewardsClaim(prize.Rewards, payload: null, claimChestSilently: true);
        // Another one may have arrived since then, and waits for its turn.
        if (_queuedCompletedMission == shown)
            _queuedCompletedMission = null;
    }
}
