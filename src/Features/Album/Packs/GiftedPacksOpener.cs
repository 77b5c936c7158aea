using Data.DataBaseNS;
using Modules.CardsLiveOp.Runtime.Data;
using Modules.CardsLiveOp.Runtime.Service;
using Modules.Gift.Scripts;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.CollectedRewards.Runtime;
using Quillfen.Nelvora.OfflineMode;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.CardsInventory.Runtime;

/// <summary>Opens in the lobby what <see cref="GiftedPacks"/> still holds.</summary>
public sealed class GiftedPacksOpener(
    CardsActiveEvent albums, IGenericRewardsDataFlowHandler rewards, IActionSequencerService sequencer, IOfflineService offline) : GameService
{
    public override Task InitializeAsync()
    {
        Listen<CardsUpdateActiveEventSignal>((string _) => OpenLater().Forget());
        Listen<OfflineModeSyncSignal>(OpenInLobby);
        return Task.CompletedTask;
    }

    /// <summary>An album that has just begun opens silently what it finds in its own queue, and introduces itself first.</summary>
    private async Task OpenLater()
    {
        await Wait.NextFrame();
        OpenInLobby();
    }

    private void OpenInLobby()
    {
        if (albums.IsActive && GiftedPacks.Instance.model.packs.Count > 0)
            sequencer.AddPrize(SequenceKind.Lobby, () => new RunTaskGameAction(Open, PlayClaimRewardsAnimationFlowAction.PacksPriority));
    }

    private async Task Open()
    {
        // The backend draws the cards. Packs after the one that completes the album are opened in the next round.
        while (!offline.IsOffline && GiftedPacks.Instance.model.packs is [var gift, ..]
            && albums.ActiveEvent?.ProgressionController is { GivesWay: false, LiveOpData.Config.Packs: { Count: > 0 } known })
        {
            List<IGenericRewardData> pack = [new GenericRewardPackData(NameOf(gift.Stars, known), 1)];
            BaseData.SaveOrUndo(() =>
            {
                GiftedPacks.TakeFirst();
                rewards.QueueRewards(
                    pack, InventoryUpdatePayload.CreateInventoryUpdate(gift.Reason, isWithCachedDefaults: false), clientRewardId: null);
            });
            await rewards.PlayRewardsClaim(pack, payload: null, claimChestSilently: false);
        }
    }

    /// <summary>The nearest, if the season has none of that worth.</summary>
    private static string NameOf(int stars, Dictionary<string, PackConfigData> known) =>
        known.MinBy(pack => Math.Abs(pack.Value.Tooltip - stars)).Key;
}
