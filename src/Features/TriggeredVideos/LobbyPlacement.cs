using Modules.Gift.Scripts;
using Nelvora.Core.Signals;
using Nelvora.Engine.Hosting;
using Nelvora.Game.Ads;
using Nelvora.Game.Lobby.Icons;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.CollectedRewards.Runtime;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.Nelvora.Tooltip.Runtime.Signals;

namespace Nelvora.Features.TriggeredVideos;

/// <summary>A badge in the lobby. What it shows flies to the player who has watched the video.</summary>
public sealed class LobbyPlacement(
    IIconService icons, IGenericRewardsDataFlowHandler rewardsFlow, IActionSequencerService actionSequencer, IGameShutdownCancellationTokenProvider shutdown)
    : IRVPlacement, IDisposable
{
    private const string IconID = "icon_rv_data";
    private const float FailedTooltipDurationSeconds = 3;
    private const int ClaimPriority = 920;

    private readonly Listeners _taps = new();
    private GenericRewardsData? _rewards;
    private bool _active;

    public RVPlacementType PlacementType => RVPlacementType.Lobby;
    public Action<RVPlacementType>? AdTriggered { get; set; }

    public void Init(RVPlacementData placementData) => _rewards = placementData.RewardsData;

    public void Show()
    {
        if (_active || _rewards is not { } rewards)
            return;
        _active = true;
        icons.ShowIcon(new AddressableAsset(RVIconView.Address), new RvIconData(IconID, 0, rewards), IconContainerType.LowerMiddle).Forget();
        SignalBus.Get<TriggerRvBadgeShownSignal>().Invoke(new(rewards));
        ListenForTap();
    }

    public void Hide()
    {
        if (!_active)
            return;
        _active = false;
        _taps.End();
        icons.HideIcon(IconID, IconContainerType.LowerMiddle).Forget();
    }

    public void Dispose() => _taps.End();

    public async Task OnAdCompleted(bool success, RewardedAdsError error)
    {
        // The badge may stay: it has to react again.
        if (_active)
            ListenForTap();
        if (success)
        {
            Give(_rewards!.Rewards);
            return;
        }
        SignalBus.Get<TriggerRvAdFailedSignal>().Invoke(new(PlacementType, error));
        try
        {
            await Wait.Seconds(FailedTooltipDurationSeconds, shutdown.Token);
        }
        finally
        {
            SignalBus.Get<CloseTooltipSignal>().Invoke();
        }
    }

    private void Give(List<IGenericRewardData> rewards)
    {
        var payload = InventoryUpdatePayload.CreateInventoryUpdate(InventoryUpdateReason.BonusRewardedVideo, isWithCachedDefaults: false);
        rewardsFlow.QueueRewards(rewards, payload, null);
        actionSequencer.AddAction(SequenceKind.Lobby, new PlayClaimRewardsAnimationFlowAction(rewards, ClaimPriority, payload));
    }

    private void ListenForTap()
    {
        _taps.End();
        _taps.Listen<IconClickedSignal>(OnIconClicked);
    }

    /// <summary>One tap, one video.</summary>
    private void OnIconClicked(string iconId)
    {
        if (iconId != IconID)
            return;
        _taps.End();
        SignalBus.Get<TriggerRvBadgeClickedSignal>().Invoke(new(_rewards!));
        AdTriggered?.Invoke(PlacementType);
    }
}
