/*
 * Runs the video offer in the lobby. Init stores the data, Show puts up the badge and listens for
 * a tap, and Hide undoes both. A tap stops the listening and raises AdTriggered; OnAdCompleted
 * listens again if the badge is still up, then queues the reward or announces the failure. _active
 * tells whether the badge is shown, and _taps holds at most one listener.
 */
using Modules.Gift.Scripts;
using Nelvora.Game.Ads;
using Nelvora.Game.Lobby.Icons;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.CollectedRewards.Runtime;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.Nelvora.Tooltip.Runtime.Signals;

namespace Nelvora.Features.TriggeredVideos;

/// <param name="Asset">Makes the badge.</param>
/// <param name="Capping">The limit per day.</param>
public sealed record RVLobbyData(GenericRewardsData RewardsData, IAsset Asset, int Capping) : RVPlacementData(RewardsData);

/// <summary>Offers a video through a badge in the lobby. After the video, the reward flies from the badge to the player.</summary>
public sealed class LobbyPlacement(
    IIconService icons, IGenericRewardsDataFlowHandler rewardsFlow, IActionSequencerService actionSequencer,
    ILogger logger, IGameShutdownCancellationTokenProvider shutdown)
    : IRVPlacement, IDisposable
{
    /// <summary>
    /// Shows and hides the badge and also picks its taps out of those of other icons, so all three
    /// uses must agree.
    /// </summary>
    private const string IconID = "icon_rv_data";
    private const float FailedTooltipDurationSeconds = 3;

    private readonly Listeners _taps = new();
    private RVLobbyData? _lobbyData;
    private bool _active;

    public RVPlacementType PlacementType => RVPlacementType.Lobby;
    public Action<RVPlacementType>? AdTriggered { get; set; }

    public void Init(RVPlacementData placementData)
    {
        if (placementData is RVLobbyData lobbyData)
            _lobbyData = lobbyData;
        else
            logger.Error("RVLobbyData is not a valid RV LobbyData", RVConsts.ErrorTag);
    }

    public void Show()
    {
        // Without a valid Init the data is null, the pattern fails and nothing is shown. New data
        // given while the badge is up reaches it only after Hide and Show.
        if (_active || _lobbyData is not var (rewards, badge, _))
            return;
        _active = true;
        icons.ShowIcon(badge, new RvIconData(IconID, 0, rewards), IconContainerType.LowerMiddle).Forget();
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

    /// <summary>
    /// The result may come after Hide. The reward is given all the same, but taps stay off.
    /// </summary>
    public async Task OnAdCompleted(bool success, RewardedAdsError error)
    {
        // The badge may stay: it has to react again.
        if (_active)
            ListenForTap();
        if (success)
        {
            Give(_lobbyData!.RewardsData.Rewards);
            return;
        }
        SignalBus.Get<TriggerRvAdFailedSignal>().Invoke(new(PlacementType, error));
        try
        {
            // The failure tooltip stays for 3 seconds. The finally block closes it even if
            // shutdown cancels the wait.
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
        // The same payload goes to the reward queue and to the animation, so both describe one
        // inventory update.
        rewardsFlow.QueueRewards(rewards, payload, clientRewardId: null);
        PlayClaimRewardsAnimationFlowAction.Queue(actionSequencer, rewards, PlayClaimRewardsAnimationFlowAction.PacksPriority, payload);
    }

    private void ListenForTap()
    {
        // Ends the old listener first. If the badge was hidden and shown again during a video, one
        // is already there, and a second would make one tap ask for two videos.
        _taps.End();
        _taps.Listen<IconClickedSignal>(OnIconClicked);
    }

    /// <summary>Each tap plays one video.</summary>
    private void OnIconClicked(string iconId)
    {
        if (iconId != IconID)
            return;
        // Stops listening before AdTriggered is raised. In the other order, a handler that
        // completes the ad at once would have its new listener removed here, and the badge would
        // no longer react.
        _taps.End();
        SignalBus.Get<TriggerRvBadgeClickedSignal>().Invoke(new(_lobbyData!.RewardsData));
        AdTriggered?.Invoke(PlacementType);
    }
}
