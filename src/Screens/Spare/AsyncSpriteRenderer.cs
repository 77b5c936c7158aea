/*
 * Loads pictures as AsyncImage does, but with a placeholder made for sprites. When the loader
 * shows that placeholder, it takes over the layer and order of this object's canvas.
 */
using Quillfen.Nelvora.AssetManagement;

namespace UI;

/// <summary>The same for a picture in the 2D world; its placeholder is sorted with it.</summary>
public sealed class AsyncSpriteRenderer : AsyncImage
{
    public new static readonly ResourceAsset DefaultLoaderAsset = new("UI/Loaders/DefaultLoader_SpriteRenderer");

    protected override ResourceAsset LoaderAsset => DefaultLoaderAsset;

    protected override AsyncSpriteLoader CreateLoader()
    {
        var loader = base.CreateLoader();
        // A hidden loader has no placeholder to sort, so the event is left alone.
        if (!_hideLoader)
            loader.Events.OnLoaderShow += SortWithPicture;
        return loader;
    }

    private void SortWithPicture(SceneObject? placeholder)
    {
        if (placeholder == null || SceneObject.Get<Canvas>() is not { } own)
            return;
        var canvas = placeholder.GetOrAdd<Canvas>();
        (canvas.OverrideSorting, canvas.Layer, canvas.Order) = (true, own.Layer, own.Order);
    }
}
