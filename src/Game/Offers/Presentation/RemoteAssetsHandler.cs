/*
 * Finds a theme's assets by name and serves them as popup, badge, info popup, tutorial and
 * sprites. UpdateAssets fills the fields, and the flags of the handler type say which parts are
 * looked up and needed. AreAssetsValid checks the needed parts, and GetRequiredAssets relies on it
 * before it sorts the assets into required and optional ones. The show methods and getters read
 * the same fields, so UpdateAssets has to come first.
 */
using Modules.UI.DynamicPopupModule.Scripts.Service;
using Nelvora.Game.Lobby.Icons;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.AssetManagement.RemoteSprites;
using Quillfen.Nelvora.AssetManagement.Utilities;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime.Data;
using RemoteSprites.Scripts.Runtime;

namespace Quillfen.Nelvora.Promotions.Runtime;

/// <summary>The parts that a theme must have.</summary>
[Flags]
public enum RemoteAssetsHandlerType
{
    None = 0,
    /// <summary>
    /// Each part has a bit of its own, so they combine: Popup and Badge give 2 + 4 = 6, in which
    /// HasFlag finds both. A new part needs the next free power of two.
    /// </summary>
    Popup = 2,
    Badge = 4,
    Sprites = 8,
    InfoPopup = 16,
    Ftue = 32,
}

/// <summary>Shows what a theme's bundles hold: "popup", "icon", "info", "ftue" and pictures.</summary>
public sealed class RemoteAssetsHandler(
    string _id, RemoteAssetsHandlerType _handlerType, IAssetManager _assetManager, ILogger _logger, IRemoteSpriteConfig? _remoteSpriteConfig = null,
    bool _isSpritesRequired = false) : IPromotionPresentationHandlingStrategy
{
    public const string TutorialAsset = "ftue";

    private const string Tag = "PromotionLiveOp";

    private IAsset? _popupAsset, _iconAsset, _infoAsset;
    private RemoteBundleHandle? _tutorialAsset;
    private Dictionary<string, IAsset>? _sprites;

    public bool IsHandlerPopup => _handlerType.HasFlag(RemoteAssetsHandlerType.Popup);
    public bool IsHandlerBadge => _handlerType.HasFlag(RemoteAssetsHandlerType.Badge);
    public bool IsHandlerSprites => _handlerType.HasFlag(RemoteAssetsHandlerType.Sprites);
    public bool IsHandlerInfoPopup => _handlerType.HasFlag(RemoteAssetsHandlerType.InfoPopup);

    public void UpdateAssets(LiveOpThemeData theme, IRemoteBundlesService remoteBundlesService)
    {
        // Info and tutorial are looked up whatever the flags say, and before the early returns
        // below, so a missing popup or icon does not cost them.
        _infoAsset = Find(LiveOpConst.Info);
        if (Named(TutorialAsset) is { } tutorial)
            _tutorialAsset = remoteBundlesService.Register(tutorial.Url);
        // The field is set to null before the return, which makes AreAssetsValid false. Icon and
        // sprites are then not updated and keep their earlier values.
        if (IsHandlerPopup && (_popupAsset = Find(LiveOpConst.Popup)) == null)
            return;
        if (IsHandlerBadge && (_iconAsset = Find(LiveOpConst.Icon)) == null)
            return;
        if (IsHandlerSprites)
            UpdateSprites(theme);

        LiveOpThemeAssetData? Named(string name) => theme.ClientAssets?.Find(asset => asset.Name == name);
        // Registers the asset's bundle and asks it for the asset of the same name. Null if the
        // theme has no asset list or no entry with that name.
        IAsset? Find(string name) => Named(name) is { } asset ? remoteBundlesService.Register(asset.Url).GetAsset(name) : null;
    }

    /// <summary>
    /// A part counts only if its flag is set: with Popup and Sprites, a missing icon does no harm.
    /// An empty sprite dictionary passes, since only null counts as missing.
    /// </summary>
    public bool AreAssetsValid() =>
        !(IsHandlerPopup && _popupAsset == null) && !(IsHandlerBadge && _iconAsset == null) && !(IsHandlerSprites && _sprites == null);

    public ILiveOpAssetDownloadHandler? GetRequiredAssets()
    {
        // The "!" marks below depend on this check: past it, each flagged popup, icon and sprite
        // dictionary is not null.
        if (!AreAssetsValid())
            return null;
        List<IAsset> required = [], optional = [];
        if (IsHandlerPopup)
            required.Add(_popupAsset!);
        if (IsHandlerBadge)
            required.Add(_iconAsset!);
        if (IsHandlerSprites)
            (_isSpritesRequired ? required : optional).AddRange(_sprites!.Values);
        // AreAssetsValid does not look at the info popup, so its asset may be null here even with
        // the flag set.
        if (IsHandlerInfoPopup && _infoAsset != null)
            optional.Add(_infoAsset);
        return new RequiredAndOptionalAssetDownloadHandler(_id, _assetManager, required, optional, _logger);
    }

    public Task<IconView?>? ShowBadge(IIconService iconService, IIconData iconData, IconContainerType side = IconContainerType.LobbyRight) =>
        IsHandlerBadge ? iconService.ShowIcon(_iconAsset, iconData, side) : Task.FromResult<IconView?>(null);

    public async Task<TView?> ShowPopup<TView, TData>(IPopupService popupService, TData data) where TView : class =>
        IsHandlerPopup && _popupAsset != null ? await popupService.ShowAsync(_popupAsset, data) as TView : null;

    public Dictionary<string, IAsset>? GetSprites() => _sprites;
    public IAsset? GetPopupAsset() => _popupAsset;
    public IAsset? GetInfoPopupAsset() => _infoAsset;

    public bool TryGetTutorialAssets(out RemoteBundleHandle handle)
    {
        // Gives a default handle if no tutorial was registered; only the returned bool tells the
        // two cases apart.
        handle = _tutorialAsset.GetValueOrDefault();
        return _tutorialAsset != null;
    }

    private void UpdateSprites(LiveOpThemeData theme)
    {
        if (_remoteSpriteConfig == null)
        {
            // The sprites stay as they were. If they were never filled, a handler with the Sprites
            // flag remains invalid.
            _logger.Error("UpdateSpriteAssets: Remote sprite config is not set", Tag);
            return;
        }
        // A new dictionary drops the pictures of an earlier theme. It stays empty, not null, for a
        // theme without pictures. If two share a name, TryAdd keeps the first, where Add would
        // throw.
        _sprites = [];
        foreach (var picture in theme.ClientAssets?.Where(
            static asset => RemoteContentUtilities.GetRemoteAssetType(asset.Url) == RemoteAssetType.Sprite)
            ?? [])
            _sprites.TryAdd(picture.Name, new RemoteSpriteAsset(picture.Url, _remoteSpriteConfig.UniqueId));
    }
}
