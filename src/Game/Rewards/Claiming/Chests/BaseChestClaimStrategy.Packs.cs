using Data.DataBaseNS;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.Rewards.Runtime.Modules.Rewards.Runtime.Signals;

namespace Quillfen.Nelvora.Rewards.Runtime;

/// <summary>The part for packs, whose cards come from the backend.</summary>
public partial class BaseChestClaimStrategy<TChest>
{
    /// <summary>A popup from the album's feature. It gets its cards in the same way as other popups get their rewards.</summary>
    private const string PackPopup = "CardPackPopup";
    private const float PatienceSeconds = 0.5f;

    private readonly ResourceAsset _defaultLoaderAsset = new("UI/Loaders/DefaultLoader_UI");
    private List<GenericRewardCardData> _cardsList = [];
    private string _packUuid = "";

    /// <summary>
    /// Returns false if there are no cards (the player has then seen a message), if the pack waits for the next album, or if it is already open.
    /// </summary>
    private async Task<bool> HandlePackClaim(string pack)
    {
        var cards = _packContentProvider == null ? null : await GetCardsFromPack(_packContentProvider, pack);
        if (_packContentProvider?.KeepsPacks == true)
            return false;
        _packUuid = _packContentProvider?.GetCurrentGenerationUuid() ?? "";
        InventoryUpdatePayload = _packContentProvider?.GetInventoryUpdatePayload(pack);
        if (cards is not { Count: > 0 })
        {
            _logger.Error("Failed to get packs for chest pack", "cards");
            await HandleFailedPackClaim(pack);
            return false;
        }
        if (!_packContentProvider!.IsClosed(pack))
            return false;
        _cardsList = cards;
        BaseData.SaveOrUndo(() =>
        {
            SignalBus.Get<AddCardsToInventorySignal>().Invoke(_packContentProvider.ActiveEventId,
                new AddCardsToInventoryPayload(
                    [.. cards.Select(static card => card.Name ?? "")], pack, _packUuid, InventoryUpdatePayload, IsSilentClaim: false));
            SignalBus.Get<DequeuePackSignal>().Invoke(pack);
        });
        return true;
    }

    /// <summary>Gets the cards of a pack. A sign that the player has to wait is only shown if that takes long.</summary>
    private async Task<List<GenericRewardCardData>?> GetCardsFromPack(IPackContentProvider provider, string pack)
    {
        var cards = provider.GetCardsOrNullAsync(pack);
        using (var patience = new CancellationTokenSource())
        {
            await Task.WhenAny(cards, Wait.Seconds(PatienceSeconds, patience.Token));
            await patience.CancelAsync();
        }
        if (!cards.IsCompleted)
            await _uiContainerService.RunBlockedAction(() => ShowLoaderUntil(cards));
        return await cards;
    }

    private async Task ShowLoaderUntil(Task cards)
    {
        SceneObject? loader = null;
        try
        {
            var options = new LogOptions("BaseChestClaimStrategy", LogEnabled: true, "AssetManagement");
            loader = (await _assetManager.InstantiateAsync(_defaultLoaderAsset, options, _popupService.PopupsContainer)).Result;
            await cards;
        }
        finally
        {
            if (loader != null)
                _assetManager.Release(loader);
        }
    }

    private async Task HandleFailedPackClaim(string pack)
    {
        SignalBus.Get<ClaimQueuedRewardFaildSignal>().Invoke(FailedClaimReward.Pack, pack);
        var isRead = new TaskCompletionSource();
        _rewardsHelpers.OpenFailedPopup(
            () => isRead.TrySetResult(), new() { ["pack_uuid"] = _packUuid, ["pack_id"] = pack, ["reason"] = "open_pack_failed" });
        await isRead.Task;
    }

    private void ReportOpenedPack()
    {
        if (ChestData is not GenericRewardPackData { Name: var pack })
            return;
        var told = new Dictionary<string, object?> { ["pack_uuid"] = _packUuid, ["amount"] = _cardsList.Count };
        told.Merge(InventoryUpdatePayload?.ExtraInfoStreaming ?? []).Merge(InventoryUpdatePayload?.ExtraInfo ?? []);
        SignalBus.Get<TapToClaimClickedSignal>().Invoke(new TapToClaimClickedPayload(pack ?? "", told));
    }
}
