using Data.DataBaseNS;
using Modules.Gift.Scripts;
using Modules.UI.DynamicPopupModule.Scripts.Service;
using Nelvora.Game.Lobby.Icons;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.CollectedRewards.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime.Data;
using Quillfen.Nelvora.LiveOps.Runtime.Modules.LiveOps.Runtime.Signals;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Nelvora.Game.LiveOps;

/// <summary>Where an event meets the player: its icon and its popup in the lobby, and its prize.</summary>
public interface IEventStage
{
    /// <summary>Finds an asset in the event's bundles by a name such as "popup", or else the one that ships with the game.</summary>
    IAsset Find(LiveOpThemeData? theme, string name, string builtIn);

    /// <summary>The icon shows as soon as there is a lobby.</summary>
    /// <returns>Completes when it is seen; nothing if it can't be shown, or was taken away before.</returns>
    Task<IconView?> ShowIcon(EventIconData icon, IAsset look, IconContainerType place = IconContainerType.LobbyRight);

    /// <summary>Shows the popup as soon as the lobby shows nothing else.</summary>
    /// <param name="eventId">If this event ends first, the popup doesn't open.</param>
    /// <param name="priority">Its place among other popups: the lowest comes first.</param>
    /// <param name="popup">The popup to show.</param>
    /// <param name="data">The popup's data.</param>
    /// <param name="opened">Called when the player sees it. That may be never: the player may leave the lobby first, or lose the connection.</param>
    void ShowPopup<T>(string eventId, int priority, IAsset popup, T data, Action opened);

    /// <summary>Removes everything that the event shows or has queued.</summary>
    /// <param name="place">Where the event's icon stands.</param>
    void Clear(string eventId, IconContainerType place = IconContainerType.LobbyRight);

    /// <summary>Whether the player has had this prize.</summary>
    bool HasPaid(string rewardId);

    /// <summary>
    /// Gives the prize to the player at once, and shows it in the lobby. It is paid only once, whatever fails. Other changes in the same <see
    /// cref="BaseData.SaveTogether"/> are saved together with it.
    /// </summary>
    /// <param name="rewardId">See <see cref="Quillfen.Nelvora.LiveOps.Runtime.LiveOpsUtility.GetLiveOpsClientRewardsId"/>.</param>
    /// <param name="until">The time on the server's clock, in milliseconds, after which it can't be requested again.</param>
    void Pay(string rewardId, GenericRewardsData prize, long until, InventoryUpdatePayload payload);
}

public sealed class EventStage(
    IIconService icons, IPopupService popups, IRemoteBundlesService bundles, IActionSequencerService sequencer,
    IGenericRewardsDataFlowHandler rewards, IClaimableClientRewardsService claimed)
    : IEventStage
{
    public IAsset Find(LiveOpThemeData? theme, string name, string builtIn) =>
        theme?.ClientAssets?.Find(asset => asset.Name == name) is { Url: { Length: > 0 } url }
            ? bundles.Register(url).GetAsset(name)
            : new AddressableAsset(builtIn);

    public Task<IconView?> ShowIcon(EventIconData icon, IAsset look, IconContainerType place) => icons.ShowIcon(look, icon, place);

    public void ShowPopup<T>(string eventId, int priority, IAsset popup, T data, Action opened) =>
        sequencer.AddAction(SequenceKind.Lobby, new EventPopupAction(eventId, priority, async () =>
        {
            var view = await popups.ShowAsync(popup, data);
            if (view != null)
                opened();
            return view;
        }));

    public void Clear(string eventId, IconContainerType place)
    {
        SignalBus.Get<LiveOpAbortSignal>().Invoke(eventId);
        icons.HideIcon(eventId, place).Forget();
    }

    public bool HasPaid(string rewardId) => claimed.IsRewardAlreadyClaimed(rewardId);

    public void Pay(string rewardId, GenericRewardsData prize, long until, InventoryUpdatePayload payload)
    {
        if (HasPaid(rewardId))
            return;
        BaseData.SaveOrUndo(() =>
        {
            rewards.QueueRewards(prize.Rewards, payload, rewardId);
            claimed.AddClaimedReward(rewardId, until, $"{payload.Reason}");
        });
        PlayClaimRewardsAnimationFlowAction.Queue(sequencer, prize.Rewards, PlayClaimRewardsAnimationFlowAction.AtOnce, payload);
    }
}

[RootInstaller]
public sealed class EventStageInstaller : IInstaller
{
    public void InstallBindings(Container container) => container.Bind<EventStage>().AsInterfaces().Single();
}
