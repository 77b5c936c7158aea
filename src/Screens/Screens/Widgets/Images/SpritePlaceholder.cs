/*
 * Instantiates the loader asset under the content while a picture is awaited, and releases it
 * again in Hide. Both methods share the token of the running load and the finished instance. Hide
 * can run while Show awaits, so it clears the token to tell Show that its result is no longer
 * wanted.
 */
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.AssetManagement.Data;

namespace UI;

/// <summary>The rotating sign that is shown while a picture is slow or missing.</summary>
internal sealed class SpritePlaceholder(
    IAssetManager? assetManager, AsyncSpriteLoaderParams parameters, AsyncSpriteEvents events, LogOptions options)
{
    private object? _making;
    private SceneObject? _loaderInstance;

    public async Task Show(IAsset awaited)
    {
        // With HideLoader set nothing is instantiated; listeners only get the events.
        if (parameters.HideLoader)
        {
            events.InvokeLoaderShow(_loaderInstance);
            return;
        }
        if (assetManager == null || parameters.LoaderAsset == null || _making != null)
            return;
        var mine = _making = new object();
        var result = await assetManager.InstantiateAsync(parameters.LoaderAsset, options, parameters.Content);
        // Hide, perhaps followed by another Show, has replaced the token. The late instance never
        // reaches _loaderInstance, so it must be released here.
        if (_making != mine)
        {
            assetManager.Release(result.Result);
            events.InvokeLoaderHide();
            return;
        }
        _making = null;
        if (result.Result is not { } loader)
            return;
        loader.Transform.LocalPosition = Vector3.Zero;
        loader.Transform.LocalRotation = Quaternion.Identity;
        loader.Transform.LocalScale = Vector3.One;
        _loaderInstance = loader;
        events.InvokeLoaderShow(loader);
        SignalBus.Get<AsyncSpriteLoaderImpressionSignal>().Invoke(new AsyncSpriteLoaderImpressionPayload(parameters.Content, $"{awaited}"));
    }

    public void Hide()
    {
        if (!parameters.HideLoader)
        {
            _making = null;
            assetManager?.Release(_loaderInstance);
            _loaderInstance = null;
        }
        events.InvokeLoaderHide();
    }
}
