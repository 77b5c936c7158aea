/*
 * Keeps one download handler per event id, and each handler collects the looks of its event in the
 * order in which they arrive. OnAssetUpdate and GetAssetDownloadHandler both add new addresses to
 * the handler, but only the first also starts the download. TryGetMainPopupAsset asks the handler
 * for the newest look that is cached, so an older one can still be shown while a newer one is
 * loading.
 */
using System.Diagnostics.CodeAnalysis;
using Modules.InviteFriends.View;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime.Data;

namespace Modules.InviteFriends;

/// <summary>Brings the events' popups to the device, and knows which are there.</summary>
public interface IInviteFriendsAssetService
{
    bool TryGetMainPopupAsset(string eventId, [NotNullWhen(true)] out IAsset? asset);
    bool TryGetWelcomeChallengePopupAsset([NotNullWhen(true)] out IAsset? asset);
    void OnAssetUpdate(string eventId, List<LiveOpThemeAssetData> themeData);
    ILiveOpAssetDownloadHandler GetAssetDownloadHandler(string eventId, List<LiveOpThemeAssetData> themeData);
}

public sealed class InviteFriendsAssetService(IAssetManager assetManager, IRemoteBundlesService bundles, ILogger logger) : IInviteFriendsAssetService
{
    private readonly Dictionary<string, InviteFriendsAssetDownloadHandler> _downloadHandlersByEventId = [];

    public bool TryGetMainPopupAsset(string eventId, [NotNullWhen(true)] out IAsset? asset)
    {
        // Null if the event has no handler yet, and also if none of its looks is cached.
        asset = _downloadHandlersByEventId.GetValueOrDefault(eventId)?.TryGetAsset();
        return asset != null;
    }

    /// <summary>Ships with the game.</summary>
    public bool TryGetWelcomeChallengePopupAsset([NotNullWhen(true)] out IAsset? asset)
    {
        asset = new ResourceAsset(InviteFriendsWelcomeChallengePopup.Address);
        return true;
    }

    /// <summary>
    /// Nobody waits for this download. If it fails, the next call tries again, since Download goes
    /// through the whole list.
    /// </summary>
    public void OnAssetUpdate(string eventId, List<LiveOpThemeAssetData> themeData) =>
        GetAssetDownloadHandler(eventId, themeData).Download().Forget();

    public ILiveOpAssetDownloadHandler GetAssetDownloadHandler(string eventId, List<LiveOpThemeAssetData> themeData)
    {
        if (!_downloadHandlersByEventId.TryGetValue(eventId, out var handler))
            _downloadHandlersByEventId.Add(eventId, handler = new InviteFriendsAssetDownloadHandler(eventId, assetManager, bundles, logger));
        // An existing handler keeps its earlier looks, and new ones go behind them. Without theme
        // data nothing is added.
        foreach (var item in themeData)
            handler.TryUpdateAssets(item.Url);
        return handler;
    }
}

/// <summary>Downloads an event's look. If the event gets a new one while it runs, the latest look on the device is used.</summary>
public sealed class InviteFriendsAssetDownloadHandler(string eventId, IAssetManager assetManager, IRemoteBundlesService bundles, ILogger logger)
    : ILiveOpAssetDownloadHandler
{
    private const string _mainPopupAssetKey = "main";

    private static readonly LogOptions Options = new(nameof(InviteFriendsAssetDownloadHandler), LogEnabled: true, "AssetManagement");

    /// <summary>
    /// Oldest first, which TryGetAsset relies on. Entries stay in the list after their download.
    /// </summary>
    private readonly List<RemoteAsset> _inProgressAssets = [];

    public void TryUpdateAssets(string url)
    {
        var main = bundles.Register(url).GetAsset(_mainPopupAssetKey);
        // A known address keeps its place: after A, B and A again, the list is A, B, and B still
        // counts as the latest.
        if (!_inProgressAssets.Exists(known => known.BundleKey == url))
            _inProgressAssets.Add(main);
    }

    /// <summary>
    /// Searches from the end, and returns null if nothing is cached.
    /// </summary>
    public IAsset? TryGetAsset() => _inProgressAssets.FindLast(assetManager.IsCached);

    public async Task<DownloadOperationResult> Download()
    {
        try
        {
            // A copy of the list, since new assets may be added during the download.
            foreach (var asset in _inProgressAssets.ToArray())
            {
                // Cached looks are skipped. The first failure ends the loop, so the looks after it
                // aren't tried in this call.
                if (!assetManager.IsCached(asset) && !(await assetManager.DownloadDependencies(asset, Options)).IsSuccess)
                    return new DownloadOperationResult(IsSuccess: false, Exception: null);
            }
            return new DownloadOperationResult(IsSuccess: true, Exception: null);
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            // Cancellation passes through to the caller, while other exceptions become a failed
            // result.
            logger.Error(
                $"{nameof(InviteFriendsAssetDownloadHandler)} couldn't be initialized due to an exception downloading required assets.\n"
                + $"EventId: {eventId}, Assets: {string.Join(',', _inProgressAssets)}\nException: {error}", "live-ops");
            return new DownloadOperationResult(IsSuccess: false, Exception: null);
        }
    }
}
