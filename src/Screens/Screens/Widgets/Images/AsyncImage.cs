/*
 * Connects an AsyncSpriteLoader to the Image on the same object. The loader is created at the
 * first use and does the loading, while its events set the sprite and the alpha here. When the
 * object ends, the loader is unloaded and disconnected. Subclasses can change how the sprite is
 * set, which placeholder is used and how the loader is made.
 */
using Nelvora.Core.StartUp;
using Nelvora.Engine.Drawing;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.AssetManagement.Data;

namespace UI;

/// <summary>Shows a picture that may have to be downloaded first on its object's <see cref="Image"/>.</summary>
public class AsyncImage : GameView
{
    public static readonly ResourceAsset DefaultLoaderAsset = new("UI/Loaders/DefaultLoader_UI");

    public bool _hideLoader, _hideOnInit = true, _hideOnReload = true;
    public ResourceAsset _loaderOverrideAsset = new();
    public float _loaderAppearThresholdInSeconds = 0.2f;

    private AsyncSpriteLoader? _asyncSpriteLoader;

    /// <summary>
    /// The public settings are read when the loader is created, so later changes to them don't
    /// reach it.
    /// </summary>
    public AsyncSpriteLoader AsyncSpriteLoader => _asyncSpriteLoader ??= CreateLoader();
    public AsyncSpriteEvents AsyncSpriteEvents => AsyncSpriteLoader.Events;
    public bool Initialized => _asyncSpriteLoader != null;

    protected virtual ResourceAsset LoaderAsset => DefaultLoaderAsset;

    public void Load(IAsset? asset) => LoadAsync(asset).Forget();

    /// <summary>
    /// Without a loader there is nothing to unload, so null doesn't create one.
    /// </summary>
    public Task LoadAsync(IAsset? asset) =>
        IsDestroyed || (asset == null && !Initialized) ? Task.CompletedTask : AsyncSpriteLoader.Load(asset);

    public void Unload() => Load(null);

    protected override void OnWake()
    {
        // If a load was requested before waking, the loader already controls the alpha.
        if (_hideOnInit && !Initialized)
            SetAlpha(0);
    }

    protected virtual void SetSprite(Sprite? sprite) => Picture.Sprite = sprite;
    protected void SetAlpha(float alpha) => Picture.Tint = Picture.Tint with { A = alpha };

    protected virtual AsyncSpriteLoader CreateLoader()
    {
        var loader = new AsyncSpriteLoader(ServiceLocator.Get<IAssetManager>(), ServiceLocator.Get<ILogger>(), new AsyncSpriteLoaderParams(
            Name, _hideLoader, _hideOnReload, SceneObject,
            _loaderOverrideAsset.ResourcesPath.Length > 0 ? _loaderOverrideAsset : LoaderAsset, _loaderAppearThresholdInSeconds));
        loader.Events.OnAlphaChanged += SetAlpha;
        loader.Events.OnSpriteChanged += SetSprite;
        // Runs even if the object was never active.
        AtEnd(() => End(loader));
        return loader;
    }

    private void End(AsyncSpriteLoader loader)
    {
        // Unloads while the handlers are still attached, so that the Image lets go of the released
        // sprite.
        loader.Unload();
        loader.Events.OnAlphaChanged -= SetAlpha;
        loader.Events.OnSpriteChanged -= SetSprite;
    }

    private Image Picture => SceneObject.GetOrAdd<Image>();
}
