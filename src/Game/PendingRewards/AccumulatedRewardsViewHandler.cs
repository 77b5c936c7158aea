/*
 * Shows held rewards in a popup and claims them after it has closed. Both public overloads lead
 * into one async flow, which takes the rewards to claim apart from the payload to show: for a
 * single reward they are the same, for a list the shown one is a merged view. The flow logs
 * exceptions instead of passing them on, and raises OnCompleteFlow at its end. Claims run one
 * after the other, before the state is replicated and pending gifts are claimed.
 */
using Data.DataBaseNS;
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Modules.UI.DynamicPopupModule.Scripts.Service;
using Nelvora.Game.Replication;
using Nelvora.Game.Rewards;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.PendingRewards.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.CollectedRewards.Runtime;

/// <summary>Shows rewards that the backend holds in a popup. When it closes the player has them.</summary>
public interface IAccumulatedRewardsViewHandler
{
    /// <summary>Raised in any case, even if there was nothing to show.</summary>
    event Action? OnCompleteFlow;
    /// <summary>
    /// Returns without waiting for the popup, so OnCompleteFlow is the sign that it has ended. A
    /// null payload is logged as an error and raises the event before this call returns.
    /// </summary>
    void StartAccumulatedRewardsPopupFlow(GenericRewardsPayloadData? rewardsPayloadData, string popupName);

    /// <summary>Shows all rewards in one popup.</summary>
    Task StartAccumulatedRewardsPopupFlow(List<GenericRewardsPayloadData>? rewardsPayloadData, string popupName);
}

public sealed class AccumulatedRewardsViewHandler(
    IGiftManager _giftManager, IPopupService _popupService, ILogger _logger, IAccumulatedRewardsService _accumulatedRewardsService,
    IGenericRewardsDataFlowHandler _genericRewardsDataFlowHandler) : IAccumulatedRewardsViewHandler
{
    private const string Tag = "accumulated-rewards-popup", RewardsError = "Something went wrong, rewards payload is null or empty";

    public event Action? OnCompleteFlow;

    public void StartAccumulatedRewardsPopupFlow(GenericRewardsPayloadData? rewardsPayloadData, string popupName) =>
        ProcessAccumulatedRewardsPopupAsync(rewardsPayloadData == null ? [] : [rewardsPayloadData], rewardsPayloadData, popupName).Forget();

    /// <summary>
    /// Two rewards with 2 and 3 items are shown as one payload of 5 items with the RewardData of
    /// the first, while both go on separately to be claimed. A null or empty list gives no payload
    /// to show, which is logged.
    /// </summary>
    public Task StartAccumulatedRewardsPopupFlow(List<GenericRewardsPayloadData>? rewardsPayloadData, string popupName) =>
        ProcessAccumulatedRewardsPopupAsync(rewardsPayloadData ?? [], GetUnionRewards(rewardsPayloadData), popupName);

    /// <summary>Only used to display them. Each one is claimed separately.</summary>
    private static GenericRewardsPayloadData? GetUnionRewards(List<GenericRewardsPayloadData>? rewards) =>
        rewards is not [var first, ..] ? null : new()
        {
            RewardData = first.RewardData,
            GenericRewardsData = [.. rewards.SelectMany(static reward => reward.GenericRewardsData)],
        };

    private async Task ProcessAccumulatedRewardsPopupAsync(
        List<GenericRewardsPayloadData> rewards, GenericRewardsPayloadData? shown, string popupName)
    {
        try
        {
            // The pattern fails for a null payload, a null item list and an empty one, so none of
            // these opens a popup.
            if (shown is not { GenericRewardsData.Count: > 0 })
                _logger.Error(RewardsError, Tag);
            else if (await _popupService.ShowAsync(new ResourceAsset("Popups/" + popupName), shown) is AccumulatedRewardsPopupView popup)
            {
                await popup.UntilClosed();
                await OnPopupClose(rewards);
            }
            else
                _logger.Error("Something went wrong, the accumulated rewards popup didn't open", Tag);
        }
        catch (Exception error)
        {
            _logger.Error($"Rewards that the backend holds can't be shown: {error}", Tag);
        }
        finally
        {
            // The game action that shows rewards singly waits for this event with the UI blocked,
            // so it has to come after failures too.
            OnCompleteFlow?.Invoke();
        }
    }

    private async Task OnPopupClose(List<GenericRewardsPayloadData> rewards)
    {
        foreach (var reward in rewards)
            await Claim(reward);
        // Raised after the loop, so that listeners find the claims already made.
        SignalBus.Get<ReplicateStateToBackendSignal>().Invoke();
        await _giftManager.ClaimPendingGiftsAsFrameTask();
    }

    private Task Claim(GenericRewardsPayloadData reward)
    {
        // The reward was claimed in another popup or on another device.
        if (_accumulatedRewardsService.GetPendingRewardByRewardId(reward.RewardId) == null)
            return Task.CompletedTask;
        var payload = reward.CreateInventoryRewards();
        // The reward's own source goes along; "mass-comp" stands in when RewardData or its source
        // is null.
        payload.AddExtraInfoStreaming("source", reward.RewardData?.RewardsSource ?? MassComp.Runtime.MassCompRewardsViewOnAppLoaded.Source);
        // The callback below only starts the showing. Its task is carried out through this
        // variable, so that OnPopupClose waits for it after the save and not within it.
        var show = Task.CompletedTask;
        // Giving and acknowledging share one call, so that they are saved as a unit. Apart, a
        // failure between them could leave a reward given but still pending.
        BaseData.SaveOrUndo(() =>
        {
            show = _genericRewardsDataFlowHandler.ClaimAccumulatedRewards(reward, payload);
            // The backend forgets it then: only what was given.
            _accumulatedRewardsService.AcknowledgeReward(reward);
        });
        return show;
    }
}
