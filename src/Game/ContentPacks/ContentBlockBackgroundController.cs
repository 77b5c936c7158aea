/*
 * Instantiates the background for the player's place in the content and swaps it for the one
 * before. LoadBackgroundView shares a running load through _loading; Load picks the name, tries
 * the masters' scenery or, through MakeOf, the pack's own, and falls back to the default one.
 * _current and _currentName change only once a new view is there, so a failed load leaves the old
 * one in place. After a swap, PreloadNext downloads the next pack's bundle without being awaited.
 */
using FeatureToggles.Runtime;
using Levels;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.AssetManagement.Data;

namespace Nelvora.Game.ContentPacks;

/// <summary>Loads the scenery of the player's pack, keeps it while the player is there, and prepares the next one.</summary>
public sealed class ContentBlockBackgroundController(
    IAssetManager assets, IRemoteBundlesService bundles, IContentBlockService blocks,
    IContentPacksDataController packs, IConfigDefaultsService toggles)
    : IContentBlockBackgroundController
{
    private const string DefaultBackgroundEntry = "DefaultBackground", HoleMasterBackgroundEntry = "HoleMasterBackground";
    private const string BundledEntry = "Background";

    /// <summary>Where the backend would put the address of a bundle: without one, the same scenery ships with the game.</summary>
    private const string ShippedBundle = "@bundle/";

    private static readonly LogOptions Options = new(nameof(ContentBlockBackgroundController), LogEnabled: true, "AssetManagement");

    private ContentBlockBackgroundView? _current;
    private string? _currentName, _preloaded;
    private Task<ContentBlockBackgroundView>? _loading;

    public IContentBlockRTLAnimationView? RTLAnimationView => _current.Alive() ? _current : null;

    private bool IsRemote => toggles.GetToggle("content_pack_ota");

    /// <summary>If it is already loading, all callers get the same result.</summary>
    public async Task<ContentBlockBackgroundView> LoadBackgroundView(CancellationToken cancellation)
    {
        if (_loading != null)
            return await _loading;
        try
        {
            return await (_loading = Load());
        }
        finally
        {
            // Cleared after a failure as well, so the next call starts a new load instead of
            // awaiting the failed one.
            _loading = null;
        }
    }

    private async Task<ContentBlockBackgroundView> Load()
    {
        // The masters' rounds have no pack: with null, the view gets no Levels and nothing is
        // preloaded.
        var (name, pack) = blocks.IsAlreadyEnteredEGT
            ? (ContentBlocksModel.HoleMasterText, null)
            : (blocks.CurrentBlock?.name ?? "", blocks.CurrentBlock);
        if (_current.Alive() && _currentName == name)
            return _current;
        var (old, isMasters) = (_current, name == ContentBlocksModel.HoleMasterText);
        var view = isMasters ? await Make(new AddressableAsset(HoleMasterBackgroundEntry)) : await MakeOf(pack?.BackgroundAssetRef);
        if (view == null)
        {
            // Also raised while content_pack_ota is off, since MakeOf then returns null without
            // trying to load.
            if (!isMasters)
                SignalBus.Get<BackgroundFallbackSignal>().Invoke();
            view = await Make(new AddressableAsset(DefaultBackgroundEntry)) ?? throw new InvalidOperationException(isMasters
                ? $"Failed to load HoleMaster or default background. Asset keys: {HoleMasterBackgroundEntry}, {DefaultBackgroundEntry}"
                : $"Failed to load default background. Asset key: {DefaultBackgroundEntry}");
        }
        _current = view;
        _currentName = name;
        view.ContentName = name;
        if (pack != null)
            view.Levels = (pack.fromLevel, After(pack)?.fromLevel ?? 0);
        // Released only now that its successor exists, so the player isn't left without scenery
        // while loading, or if loading throws.
        if (old.Alive())
            assets.Release(old.SceneObject);
        PreloadNext(pack).Forget();
        return view;
    }

    /// <summary>Null if the pack has no scenery of its own, or if that can't be downloaded.</summary>
    private async Task<ContentBlockBackgroundView?> MakeOf(string? reference) =>
        !IsRemote || string.IsNullOrEmpty(reference) ? null
        : IsShipped(reference) ? await Make(new AddressableAsset(NameOf(reference) + BundledEntry))
        : await Make(bundles.Register(reference).GetAsset(BundledEntry));

    private async Task<ContentBlockBackgroundView?> Make(IAsset asset) =>
        (await assets.InstantiateAsync(asset, Options)).Result?.Get<ContentBlockBackgroundView>();

    private async Task PreloadNext(CollectionScreenContentPackData? pack)
    {
        if (!IsRemote || blocks.IsEndOfContent || pack == null)
            return;
        if (After(pack)?.BackgroundAssetRef is not { Length: > 0 } reference || reference == _preloaded || IsShipped(reference))
            return;
        // Noted before the await, so that another call with the same reference during the download
        // doesn't begin a second one.
        _preloaded = reference;
        await assets.DownloadDependencies(bundles.Register(reference).GetAsset(BundledEntry), Options);
    }

    /// <summary>
    /// Null for the last block, and also for a pack that isn't in the list, because SkipWhile then
    /// runs to the end.
    /// </summary>
    private CollectionScreenContentPackData? After(CollectionScreenContentPackData pack) =>
        packs.AvailableBlocks.SkipWhile(block => block.name != pack.name).Skip(1).FirstOrDefault();

    private static bool IsShipped(string reference) => reference.StartsWith(ShippedBundle, StringComparison.Ordinal);

    /// <summary>A packed bundle's name ends with a digest of what is in it.</summary>
    public static string NameOf(string? reference) => Path.GetFileName(reference ?? "").Split('-')[0];
}
