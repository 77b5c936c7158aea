/*
 * Credits unclaimed rewards to the player and then plays their claim, as one step of an action
 * sequence. Run goes through TryGive, which queues the rewards and records the claim within one
 * BaseData.SaveOrUndo call, and plays only if that succeeded. TryGive can also be called without
 * Run, and IsGiven makes a later call skip the giving. An action created with IsGiven set
 * therefore only plays.
 */
using Data.DataBaseNS;
using Modules.Gift.Scripts;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.CollectedRewards.Runtime;

/// <summary>Gives what was left behind, and shows it on its way.</summary>
public sealed class QueueAndPlayUnclaimedRewardsFlowAction(
    List<UnclaimedRewardsDataModel> _unclaimedRewardsData, string _rewardId, long _rewardTtl,
    InventoryUpdatePayload _inventoryUpdatePayload, Action? _onRewardsQueuedAction)
    : GameAction(0)
{
    /// <summary>
    /// Used only for playing. What is given comes from _unclaimedRewardsData in GiveAll, so the two
    /// must describe the same rewards.
    /// </summary>
    private readonly List<IGenericRewardData> _rewards = RewardsUtil.ExtractGenericRewardData(
        _unclaimedRewardsData.Select(static entry => entry?.GenericRewardsData));
    private IGenericRewardsDataFlowHandler _rewardsDataFlowHandler = null!;
    private IClaimableClientRewardsService _claimableClientRewardsService = null!;

    /// <summary>The player has the rewards, and perhaps hasn't seen them yet.</summary>
    public bool IsGiven { get; set; }

    [Inject]
    public void Construct(IClaimableClientRewardsService claimableClientRewardsData, IGenericRewardsDataFlowHandler rewardsDataFlowHandler) =>
        (_claimableClientRewardsService, _rewardsDataFlowHandler) = (claimableClientRewardsData, rewardsDataFlowHandler);

    public override void Run() => GiveAndPlay().Forget();

    /// <summary>Gives the rewards once, no matter how often it is called. If it fails, the event tries again in the next run.</summary>
    public bool TryGive()
    {
        if (IsGiven)
            return true;
        try
        {
            // IsGiven is set only after this returns. On an exception it stays false, so nothing
            // is played and another call starts over.
            BaseData.SaveOrUndo(GiveAll);
            IsGiven = true;
        }
        catch (Exception error)
        {
            Complain(error);
        }
        return IsGiven;
    }

    private async Task GiveAndPlay()
    {
        try
        {
            if (TryGive())
                await _rewardsDataFlowHandler.PlayRewardsClaim(_rewards, _inventoryUpdatePayload, claimChestSilently: false);
        }
        catch (Exception error)
        {
            Complain(error);
        }
        finally
        {
            Complete();
        }
    }

    private void Complain(Exception error) =>
        Logger?.Error($"Error occurred while executing {nameof(QueueAndPlayUnclaimedRewardsFlowAction)}: {error}", "generic-rewards");

    private void GiveAll()
    {
        foreach (var entry in _unclaimedRewardsData)
        {
            // An entry without rewards is skipped together with its analytics.
            if (entry?.GenericRewardsData is not { Rewards: var rewards })
                continue;
            // One payload serves all entries and the playing afterwards, so what an entry adds is
            // still there for the next.
            foreach (var (key, value) in entry.AnalyticsPayload)
                _inventoryUpdatePayload.AddExtraInfoStreaming(key, value);
            _rewardsDataFlowHandler.QueueRewards(rewards, _inventoryUpdatePayload, _rewardId);
        }
        // Comes before the claim is recorded: if the callback throws, AddClaimedReward isn't
        // reached.
        _onRewardsQueuedAction?.Invoke();
        _claimableClientRewardsService.AddClaimedReward(_rewardId, _rewardTtl, "unclaimed_rewards");
    }
}
