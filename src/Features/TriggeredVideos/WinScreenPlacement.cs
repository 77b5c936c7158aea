/*
 * Holds the win screen's offer as state to be read, and settles the result of its video. Init
 * stores the rewards, Show and Hide switch IsActive, and TriggerAd passes the player's wish on
 * through AdTriggered. OnAdCompleted then gives the rewards or sends a failure signal. Init must
 * have run before a success arrives, because the stored rewards are used without a null check.
 */
using Modules.Gift.Scripts;
using Modules.Reward.Scripts.Animations.Service;
using Modules.Reward.Scripts.Coin;
using Nelvora.Game.Ads;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.CollectedRewards.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Nelvora.Features.TriggeredVideos;

/// <summary>The won screen shows it in place of its usual video. Prizes are given at once and fly in the lobby.</summary>
public sealed class WinScreenPlacement(
    IGenericRewardsDataFlowHandler rewardsFlow, IActionSequencerService actionSequencer, ILobbyRewardAnimationService lobbyRewards)
    : IRVPlacement, IWinScreenRvPlacement
{
    public event Action? OnHidden;
    public event Action? AddShownSuccess;

    public RVPlacementType PlacementType => RVPlacementType.WinScreen;
    public Action<RVPlacementType>? AdTriggered { get; set; }
    public bool IsActive { get; private set; }
    public int CoinAmount { get; private set; }
    public GenericRewardsData? RewardsData { get; private set; }

    public void Init(RVPlacementData placementData)
    {
        RewardsData = placementData.RewardsData;
        CoinAmount = RewardsUtil.GetCoinsAmount(RewardsData);
    }

    public void Show() => IsActive = true;

    public void Hide()
    {
        // Set before the event, so that handlers already read false. The event is raised on each
        // call, even if the offer was hidden before.
        IsActive = false;
        OnHidden?.Invoke();
    }

    public void TriggerAd() => AdTriggered?.Invoke(PlacementType);

    public Task OnAdCompleted(bool success, RewardedAdsError error)
    {
        if (success)
            Give(RewardsData!.Rewards);
        else
            SignalBus.Get<TriggerRvAdFailedSignal>().Invoke(new(PlacementType, error));
        return Task.CompletedTask;
    }

    private void Give(List<IGenericRewardData> rewards)
    {
        // Listeners hear of the success before the rewards are queued.
        AddShownSuccess?.Invoke();
        rewardsFlow.QueueRewards(
            rewards,
            InventoryUpdatePayload.CreateInventoryUpdate(InventoryUpdateReason.BonusRewardedVideo, isWithCachedDefaults: false),
            clientRewardId: null);
        // Packs get a claim animation of their own in the action sequence. With none among the
        // rewards, nothing is queued there.
        if (RewardsUtil.GetPackRewards(rewards) is { Count: > 0 } packs)
            PlayClaimRewardsAnimationFlowAction.Queue(actionSequencer, [.. packs], PlayClaimRewardsAnimationFlowAction.PacksPriority, null);
        // The coins are the player's already: in the lobby they only fly.
        if (CoinAmount > 0)
            lobbyRewards.LobbyRewardQueue.AddToQueueOnlyAnimation(new CoinReward(CoinAmount));
    }
}
