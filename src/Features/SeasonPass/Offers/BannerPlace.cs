/*
 * Loads a banner asset into a place whose size is fixed beforehand, so the layout needn't wait for
 * it. Loading begins in OnStart; when the asset arrives, its view is handed to the fill callback.
 * The component owns the instance and releases it when destroyed.
 */
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.NelvoPassV2.Data;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.NelvoPassV2.Runtime;

/// <summary>Keeps the place of a banner that the season brings along.</summary>
internal sealed class BannerPlace<TView>(IAssetManager assets, ILogger logger, IAsset banner, Action<TView> fill) : Component where TView : Component
{
    private SceneObject? _made;

    public static SceneObject Of(float width, float height, BannerPlace<TView> place) => Group(width, height).With(place);

    protected override void OnStart() => LoadBannerAsync().Forget();

    protected override void OnDestroy()
    {
        // Null here means that loading failed or is still under way; in the second case
        // LoadBannerAsync releases the instance.
        if (_made != null)
            assets.Release(_made);
    }

    private async Task LoadBannerAsync()
    {
        var made = (await assets.InstantiateAsync(
            banner, new LogOptions(nameof(BannerPlace<>), LogEnabled: true, "NelvoPassV2"), SceneObject)).Result;
        if (made == null)
        {
            logger.Error($"Failed to load banner asset {banner}", NelvoPassLiveOpConst.Tag);
            return;
        }
        _made = made;
        // The place may have gone during the load. OnDestroy has then already run and found
        // nothing, so the release happens here and the view isn't filled.
        if (IsDestroyed)
            assets.Release(made);
        else if (made.Get<TView>() is { } view)
            fill(view);
        else
            logger.Error($"Failed to get {typeof(TView).Name} from the asset {banner}", NelvoPassLiveOpConst.Tag);
    }
}
