/*
 * Decides whether a promotion is presented with a theme's remote assets or with those in the game.
 * UpdateAssets takes in the theme and has to run before a strategy has assets to give. The local
 * strategy makes a popup asset from the theme's local path and offers nothing else. The fallback
 * strategy passes the theme to both a remote and a local strategy, chooses between them when a
 * popup is shown, and leaves downloads, sprites, info popup and tutorial to the remote one.
 */
using Modules.UI.DynamicPopupModule.Scripts.Service;
using Nelvora.Game.Lobby.Icons;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime.Data;

namespace Quillfen.Nelvora.Promotions.Runtime;

/// <summary>Where a promotion's popup, icon and pictures come from.</summary>
public interface IPromotionPresentationHandlingStrategy
{
    void UpdateAssets(LiveOpThemeData theme, IRemoteBundlesService remoteBundlesService);

    /// <summary>Whether there is all that it needs to be shown.</summary>
    bool AreAssetsValid();
    /// <summary>
    /// Null if there is nothing to download or, from the remote handler, if a part that it needs is
    /// missing.
    /// </summary>
    ILiveOpAssetDownloadHandler? GetRequiredAssets();

    /// <summary>Returns null for a promotion without an icon.</summary>
    Task<IconView?>? ShowBadge(IIconService iconService, IIconData iconData, IconContainerType side = IconContainerType.LobbyRight);
    Task<TView?> ShowPopup<TView, TData>(IPopupService popupService, TData data) where TView : class;

    /// <summary>Pictures of the theme by name.</summary>
    Dictionary<string, IAsset>? GetSprites();
    IAsset? GetInfoPopupAsset();
    /// <summary>
    /// If this returns false, the handle is only a default value and must not be used.
    /// </summary>
    bool TryGetTutorialAssets(out RemoteBundleHandle handle);
}

/// <summary>Uses only what ships with the game.</summary>
public sealed class LocalPopupOnlyAssetsHandler : IPromotionPresentationHandlingStrategy
{
    private ResourceAsset? _localPopupAsset;

    public void UpdateAssets(LiveOpThemeData theme, IRemoteBundlesService remoteBundlesService)
    {
        // A theme without a local path leaves the asset of an earlier call in place.
        if (!string.IsNullOrEmpty(theme.localPath))
            _localPopupAsset = new ResourceAsset(theme.localPath);
    }

    public bool AreAssetsValid() => _localPopupAsset != null;
    public ILiveOpAssetDownloadHandler? GetRequiredAssets() => null;
    public Task<IconView?>? ShowBadge(IIconService iconService, IIconData iconData, IconContainerType side = IconContainerType.LobbyRight) => null;

    /// <summary>
    /// Null has two meanings: there was no local asset, or the popup was shown but is not a TView.
    /// </summary>
    public async Task<TView?> ShowPopup<TView, TData>(IPopupService popupService, TData data) where TView : class =>
        _localPopupAsset == null ? null : await popupService.ShowAsync(_localPopupAsset, data) as TView;

    public Dictionary<string, IAsset>? GetSprites() => null;
    public IAsset? GetInfoPopupAsset() => null;

    public bool TryGetTutorialAssets(out RemoteBundleHandle handle)
    {
        handle = default!;
        return false;
    }
}

/// <summary>The backend's popup if it is on the device already, otherwise the game's own: a button that sells must never wait.</summary>
public sealed class FallbackPresentationStrategy(
    RemoteAssetsHandler remoteStrategy, LocalPopupOnlyAssetsHandler localStrategy, IAssetManager assetManager, IMetricsReporter metricsReporter)
    : IPromotionPresentationHandlingStrategy
{
    /// <summary>
    /// Both tests are needed: the theme may hold no popup, or hold one that is not cached yet.
    /// Nothing is remembered, so a finished download counts from the next call on.
    /// </summary>
    public bool IsRemoteReady() => remoteStrategy.GetPopupAsset() is { } popup && assetManager.IsCached(popup);

    public void UpdateAssets(LiveOpThemeData theme, IRemoteBundlesService remoteBundlesService)
    {
        remoteStrategy.UpdateAssets(theme, remoteBundlesService);
        localStrategy.UpdateAssets(theme, remoteBundlesService);
    }

    /// <summary>
    /// One of the two is enough, so true does not mean that the remote popup can be shown now.
    /// </summary>
    public bool AreAssetsValid() => remoteStrategy.AreAssetsValid() || localStrategy.AreAssetsValid();
    /// <summary>
    /// The remote assets are handed out for download even while the local popup is in use; that
    /// lets IsRemoteReady become true later.
    /// </summary>
    public ILiveOpAssetDownloadHandler? GetRequiredAssets() => remoteStrategy.GetRequiredAssets();
    public Task<IconView?>? ShowBadge(IIconService iconService, IIconData iconData, IconContainerType side = IconContainerType.LobbyRight) => null;

    public Task<TView?> ShowPopup<TView, TData>(IPopupService popupService, TData data) where TView : class
    {
        if (IsRemoteReady())
            return remoteStrategy.ShowPopup<TView, TData>(popupService, data);
        // Sent on each fallback, even if the local strategy then has no popup and returns null.
        metricsReporter.Send("client_prebooster_promotion_asset_fallback");
        return localStrategy.ShowPopup<TView, TData>(popupService, data);
    }

    public Dictionary<string, IAsset>? GetSprites() => remoteStrategy.GetSprites();
    public IAsset? GetInfoPopupAsset() => remoteStrategy.GetInfoPopupAsset();
    public bool TryGetTutorialAssets(out RemoteBundleHandle handle) => remoteStrategy.TryGetTutorialAssets(out handle);
}
