/*
 * Finds the island's assets in the bundles of its theme and uses them to show its badge, popups
 * and passages. GetAssetDownloadHandler has to come first: it stores the config, view data and
 * token and fills the asset fields that the other methods read without checking. After that,
 * entering, leaving and the store are queued with the sequencer, the badge and the completion
 * popup are shown directly, and the end popup is only created for the caller to queue.
 */
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Modules.UI.DynamicPopupModule.Scripts.Service;
using Nelvora.Game.Lobby.Icons;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.LiveOps.Runtime;

namespace Quillfen.Nelvora.VanityIsland.Runtime;

/// <summary>The look of an island comes in the bundles of its theme: its screens, its badge, and each thing on it.</summary>
public sealed class VanityIslandAssetsController(
    IAssetManager _assetManager, IRemoteBundlesService _remoteBundles, ILogger _logger,
    IIconService _icons, IPopupService _popups, IActionSequencerService _sequencer)
{
    private const string General = "general", Popups = "popups", Icon = "icon";

    /// <summary>
    /// By item name. An item that is configured twice, or found again by a later call, replaces the
    /// earlier entry.
    /// </summary>
    private readonly Dictionary<string, IAsset> _islandItemAssets = [];
    private VanityIslandLiveOpConfig _config = null!;
    private VanityIslandViewData _viewData = null!;
    private CancellationToken _cancellationToken;
    private IAsset _islandPopupAsset = null!, _endedPopupAsset = null!, _winPopupAsset = null!,
        _transitionPopupAsset = null!, _storePopupAsset = null!, _badgeAsset = null!;

    public ILiveOpAssetDownloadHandler GetAssetDownloadHandler(
        string id, VanityIslandLiveOpConfig config, VanityIslandViewData viewData, CancellationToken cancellationToken)
    {
        _config = config;
        _viewData = viewData;
        _cancellationToken = cancellationToken;
        // Fails before a handler exists if any bundle is missing, even one for a single item. The
        // handler itself treats the items as optional and the six screens and badge as required.
        if (!UpdateAssets())
            throw new InvalidOperationException($"Vanity assets are not valid, some of the configured assets are missing {id}");
        return new RequiredAndOptionalAssetDownloadHandler(
            id, _assetManager, [_islandPopupAsset, _endedPopupAsset, _winPopupAsset, _storePopupAsset, _badgeAsset, _transitionPopupAsset],
            [.. _islandItemAssets.Values], _logger);
    }

    /// <summary>
    /// Throws for a name that is not among the products of the store.
    /// </summary>
    public IAsset GetIslandItemAsset(string itemName) => _islandItemAssets[itemName];

    public async Task ShowBadge()
    {
        // An event without its badge couldn't be reached from the lobby, so a missing icon counts
        // as a failed start.
        if (await _icons.ShowIcon(_badgeAsset, _viewData, IconContainerType.LobbyLeft) == null)
            throw new InvalidOperationException($"Failed to start {_viewData.Id} as the lobby badge failed to load");
    }

    /// <summary>
    /// The container has to be the one that ShowBadge used.
    /// </summary>
    public Task HideBadge() => _icons.HideIcon(_viewData.Id, IconContainerType.LobbyLeft);

    /// <param name="source">What has brought the player there.</param>
    /// <param name="stayedOutside">Called if the island couldn't be shown, or the player has gone elsewhere.</param>
    public void EnterVanity(string source, Action stayedOutside)
    {
        var way = new VanityIslandEnterVanityAction(
            source, _islandPopupAsset, _transitionPopupAsset, _viewData, _cancellationToken, _viewData.Priority, stayedOutside);
        // The player may leave the lobby before its turn comes.
        way.Cancelled += _ => stayedOutside();
        // Queued with the lobby's steps, since the player is still there. The action itself
        // switches the sequencer to the island's steps.
        _sequencer.AddAction(SequenceKind.Lobby, way);
    }

    /// <summary>
    /// Queued with the island's steps, which are the ones that run once the player has entered.
    /// </summary>
    public void ExitVanity() =>
        _sequencer.AddAction(
            SequenceKind.Vanity,
            new VanityIslandExitVanityAction(_transitionPopupAsset, _viewData, _cancellationToken, _viewData.Priority));

    /// <param name="lastItemClicked">The thing that was built last.</param>
    /// <param name="end">Cancelled when there is nothing more to sell: a store that is still waiting to open is then dropped.</param>
    public void ShowStore(string? lastItemClicked, CancellationToken end) =>
        _sequencer.AddAction(SequenceKind.Vanity, new VanityIslandShowPopupAction(
            _storePopupAsset,
            string.IsNullOrEmpty(lastItemClicked) ? _viewData : new VanityIslandPurchasedViewData(_viewData, lastItemClicked),
            end, priority: 0));

    public async Task ShowCompletionPopupAndWaitForClose()
    {
        // Waits only for a popup that was shown and is still open. If it is null or closed, or the
        // event was cancelled while it loaded, the caller goes on at once.
        if (await _popups.ShowAsync(_winPopupAsset, _viewData, _cancellationToken) is { IsClosed: false } popup
            && !_cancellationToken.IsCancellationRequested)
            await popup.UntilClosed();
    }

    public GameAction CreateShowEndPopup() => new VanityIslandShowPopupAction(_endedPopupAsset, _viewData, _cancellationToken, _viewData.Priority);

    private bool UpdateAssets()
    {
        // The three fixed bundles are checked before any field is set. The check stops at the
        // first one missing, so the bundles after it are not registered.
        if (BundleOf(Icon) is not { } icon || BundleOf(General) is not { } general || BundleOf(Popups) is not { } popups)
            return false;
        _islandPopupAsset = general.GetAsset("island");
        _storePopupAsset = general.GetAsset("store");
        _badgeAsset = icon.GetAsset(Icon);
        _endedPopupAsset = popups.GetAsset("ended");
        _winPopupAsset = popups.GetAsset("win");
        _transitionPopupAsset = popups.GetAsset("transition");
        // A config without a store or products is valid and simply adds no items.
        foreach (var product in _config.Store?.Products ?? [])
        {
            if (BundleOf(product.ItemName) is not { } bundle)
                return false;
            // An item's name serves three times: for its bundle, for the asset inside and as the
            // key here.
            _islandItemAssets[product.ItemName] = bundle.GetAsset(product.ItemName);
        }
        return true;
    }

    /// <summary>
    /// Null if there is no theme, no asset of exactly this name, or no address for it. An entry
    /// "popups" with an empty address therefore counts as missing, and GetAssetDownloadHandler
    /// throws.
    /// </summary>
    private RemoteBundleHandle? BundleOf(string name) =>
        _config.Theme?.ClientAssets?.Find(asset => asset.Name == name) is { Url: { Length: > 0 } url } ? _remoteBundles.Register(url) : null;
}
