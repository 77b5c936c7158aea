/*
 * Opens a chest and then, one by one, the chests and packs that came out of it.
 * InitializeClaimChestFlow starts OpenAll and doesn't wait for it. OpenAll calls Open for the
 * first chest and for those that ProcessClaimChests finds, until none is left or one can't be
 * opened, and then raises OnCompleteFlow. Open notes the chest and its layer, and
 * StartClaimProcess claims a pack, shows the popup and waits until it closes. Subclasses override
 * these steps and queue what they find with OpenLater. Inject must come first, as the services are
 * null before it.
 */
using Modules.Gift.Scripts;
using Modules.Rewards.Helpers;
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Modules.UI.DynamicPopupModule.Scripts.Service;
using Nelvora.Engine.Views;
using Nelvora.Game.Rewards;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.CollectedRewards.Runtime;
using Quillfen.Nelvora.UI.Runtime;

namespace Quillfen.Nelvora.Rewards.Runtime;

/// <summary>
/// Shows a chest's popup, lets fly what was in it, and goes on with the chests and packs that it held. As it stands, it opens packs.
/// </summary>
public partial class BaseChestClaimStrategy<TChest> : IChestClaimStrategy where TChest : class, IGenericRewardData
{
    /// <summary>Chests and packs that came out of others and are still closed, by how deep they lay.</summary>
    protected readonly Dictionary<int, Queue<IGenericRewardData>> SortedGenericChests = [];

    protected readonly List<GenericRewardData> BasicRewards = [];
    protected InventoryUpdatePayload? InventoryUpdatePayload;
    /// <summary>
    /// The layer of the chest in hand. OpenLater files finds under it and ProcessClaimChests begins
    /// its search there, so both must see the same value.
    /// </summary>
    protected int IndexLayer;
    protected bool _claimChestSilently;

    private ILogger _logger = null!;
    private IGenericRewardAssetsService _genericRewardAssets = null!;
    private IAssetManager _assetManager = null!;
    private IPopupService _popupService = null!;
    private IChestClaimStrategyFactory _chestClaimStrategyFactory = null!;
    private IRewardsHelpers _rewardsHelpers = null!;
    private IUIContainerService _uiContainerService = null!;
    /// <summary>
    /// May be null; a pack then has no cards and its claim fails with a message to the player.
    /// </summary>
    private IPackContentProvider? _packContentProvider;

    /// <summary>
    /// Subscribe before starting the flow: if the first chest is null or of the wrong type, this is
    /// raised before InitializeClaimChestFlow returns.
    /// </summary>
    public event Action? OnCompleteFlow;

    protected IGiftManager GiftManager { get; private set; } = null!;
    protected TChest ChestData { get; private set; } = null!;

    /// <summary>The rewards that the popup shows.</summary>
    protected GenericRewardsData RewardItems { get; set; } = new([]);

    [Inject]
    public void Inject(
        IGenericRewardAssetsService genericRewardAssets, IChestClaimStrategyFactory chestClaimStrategyFactory,
        ILogger logger, IRewardsHelpers rewardsHelpers, IAssetManager assetManager, IGiftManager giftManager,
        IPackContentProvider? packContentProvider, IPopupService popupService, IUIContainerService uiContainerService)
    {
        _genericRewardAssets = genericRewardAssets;
        _chestClaimStrategyFactory = chestClaimStrategyFactory;
        _logger = logger;
        _rewardsHelpers = rewardsHelpers;
        _assetManager = assetManager;
        GiftManager = giftManager;
        _packContentProvider = packContentProvider;
        _popupService = popupService;
        _uiContainerService = uiContainerService;
    }

    public void InitializeClaimChestFlow(IGenericRewardData? chest, int indexLayer, bool claimChestSilently) =>
        OpenAll(chest, indexLayer, claimChestSilently).Forget();

    protected virtual void PreClaimHook() { }

    /// <summary>False when it can't be opened.</summary>
    protected virtual async Task<bool> StartClaimProcess()
    {
        // Comes before the popup, because HandlePackClaim fills _cardsList, from which
        // InitializeContentRewards takes what is shown. False ends the loop in OpenAll.
        if (ChestData is GenericRewardPackData pack && !await HandlePackClaim(pack.Name ?? ""))
            return false;
        InitializeContentRewards();
        if (await ShowPopup() is not { } popup)
        {
            _logger.Error("Something went wrong, the claim chest popup didn't open", "chest-claim-popup");
            return false;
        }
        // The next chest waits for both the closing and OnPopupClose, so that popups don't
        // overlap.
        await popup.UntilClosed();
        await OnPopupClose(popup);
        return true;
    }

    protected virtual void InitializeContentRewards() => RewardItems = new GenericRewardsData([.. _cardsList]);

    /// <summary>
    /// Reports the pack, and does nothing for other chests. An override that opens packs has to
    /// call the base to keep the report.
    /// </summary>
    protected virtual Task OnPopupClose(IPopupView popup)
    {
        ReportOpenedPack();
        return Task.CompletedTask;
    }

    protected void OpenLater(IGenericRewardData chest)
    {
        if (!SortedGenericChests.TryGetValue(IndexLayer, out var waiting))
            SortedGenericChests[IndexLayer] = waiting = new Queue<IGenericRewardData>();
        // One pack entry can stand for several: an Amount of 3 is queued three times, and 0 still
        // once. Other chests are queued once, whatever their Amount.
        for (var i = chest is GenericRewardPackData ? Math.Max(chest.Amount, 1) : 1; i > 0; i--)
            waiting.Enqueue(chest);
    }

    /// <summary>
    /// Awaiting this waits for the gifts only if they are shown; the silent way returns a finished
    /// task.
    /// </summary>
    protected Task ClaimGifts(bool claimSilently)
    {
        var gifts = RewardsUtil.CreateGiftDataListFromGenericRewardsList(BasicRewards);
        if (!claimSilently)
            return GiftManager.ClaimPendingGifts(gifts);
        GiftManager.ClaimPendingGiftsSilently(gifts);
        return Task.CompletedTask;
    }

    /// <summary>Whatever goes wrong, the end must be signalled, since everything else waits for it.</summary>
    private async Task OpenAll(IGenericRewardData? chest, int layer, bool silently)
    {
        try
        {
            var isOpen = await Open(chest, layer, silently);
            // The pattern doesn't match null, so the loop ends when nothing waits any more. Only
            // the first chest can be claimed silently; those from inside it are not.
            while (isOpen && ProcessClaimChests() is var (next, depth))
                isOpen = await Open(next, depth, silently: false);
        }
        catch (Exception error)
        {
            _logger.Error($"The chest {chest?.Name} can't be opened: {error}", "chest-claim-popup");
        }
        finally
        {
            // If the flow broke off, chests may still be waiting here. They are dropped before the
            // end is signalled, so a listener can start a new flow with an empty store.
            SortedGenericChests.Clear();
            OnCompleteFlow?.Invoke();
        }
    }

    private async Task<bool> Open(IGenericRewardData? chest, int layer, bool silently)
    {
        // A strategy for other chests hands a pack to the one made for packs. ChestData and
        // IndexLayer stay as they were, so the search goes on from the last chest of its own, and
        // true keeps the loop running.
        if (chest is GenericRewardPackData and not TChest)
        {
            await _chestClaimStrategyFactory.Create("pack").Claim(chest, layer);
            return true;
        }
        if (chest is not TChest own)
        {
            _logger.Error($"Cannot initialize claim chest, chest of type {typeof(TChest).FullName} is null");
            return false;
        }
        ChestData = own;
        IndexLayer = layer;
        _claimChestSilently = silently;
        PreClaimHook();
        return await StartClaimProcess();
    }

    /// <summary>First what lay in the last chest, then what still waits around it.</summary>
    private (IGenericRewardData Chest, int Layer)? ProcessClaimChests()
    {
        // Say chests A and B are filed under 0. A opens as layer 1, so its finds are filed under 1
        // and come next; then the search steps down to 0 and B opens as layer 0. Emptied layers
        // are removed on the way, which ends the loop, provided that no queue lies above
        // IndexLayer.
        for (var layer = IndexLayer; SortedGenericChests.Count > 0; layer--)
        {
            if (SortedGenericChests.GetValueOrDefault(layer)?.TryDequeue(out var next) == true)
                return (next, layer == IndexLayer ? layer + 1 : layer);
            SortedGenericChests.Remove(layer);
        }
        return null;
    }

    /// <summary>A chest with pictures of its own shows them only if they are here already.</summary>
    private async Task<IPopupView?> ShowPopup()
    {
        var own = _genericRewardAssets.GetAsset(ChestData.Name, "opening");
        // After the chest's own popup comes the pack popup, if its template exists, and then the
        // fallback.
        var asset = own != null && _assetManager.IsCached(own) ? own
            : ChestData is GenericRewardPackData && Templates.Has(PackPopup) ? new AddressableAsset(PackPopup)
            : _genericRewardAssets.GetFallbackClaimAsset();
        RewardItems.ChestName = ChestData.Name;
        IPopupView? popup = null;
        // The popup is handed out through the captured variable, so it can be read only after this
        // wait. If it is still null, StartClaimProcess logs an error and returns false.
        await _uiContainerService.RunBlockedAction(async () => popup = await _popupService.ShowAsync(asset, RewardItems));
        return popup;
    }
}
