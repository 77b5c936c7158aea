/*
 * Loads a sprite, reports it through Events and owns it until Unload releases it. Each load has
 * its own token in _loading, and a load whose token was replaced or cleared may no longer show
 * anything. A placeholder appears if the load is slow or brings no sprite. Results that arrive too
 * late go straight back to the asset manager.
 */
using Nelvora.Engine.Drawing;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.AssetManagement.Utilities;

namespace UI;

/// <summary>Loads one picture at a time; a newer wish ends the older one.</summary>
public sealed class AsyncSpriteLoader
{
    private static readonly LogOptions Options = new("AsyncSpriteLoader", LogEnabled: true, AssetManagerConstants.ErrorTag);

    private readonly IAssetManager? _assetManager;
    private readonly ILogger? _logger;
    private readonly AsyncSpriteLoaderParams _params;
    private readonly SpritePlaceholder _placeholder;
    /// <summary>
    /// The token of the current load, compared by reference; null if none is running.
    /// </summary>
    private object? _loading;
    /// <summary>
    /// Set when a load starts, not when it arrives, and cleared if it fails.
    /// </summary>
    private IAsset? _loadedAsset;
    private Sprite? _loadedSprite;
    private float _alpha = 1;

    public AsyncSpriteLoader(IAssetManager? assetManager, ILogger? logger, AsyncSpriteLoaderParams parameters)
    {
        _assetManager = assetManager;
        _logger = logger;
        _params = parameters;
        _placeholder = new SpritePlaceholder(assetManager, parameters, Events, Options);
    }

    public AsyncSpriteEvents Events { get; } = new();

    /// <summary>While a picture is on its way it counts from its arrival on.</summary>
    public float Alpha
    {
        get => _alpha;
        set
        {
            _alpha = value;
            if (_loading == null)
                Events.InvokeAlphaChanged(value);
        }
    }

    /// <summary>Loads and shows a picture. Completes when it is visible, or isn't needed any more. After an error, the placeholder stays.</summary>
    public async Task Load(IAsset? asset)
    {
        if (asset == null)
        {
            Unload();
            return;
        }
        // Also true while this asset is still on its way, so a repeated request returns at once
        // and doesn't restart the load.
        if (asset.Equals(_loadedAsset))
            return;
        Unload();
        // Must follow Unload, which clears the token.
        var mine = _loading = new object();
        _loadedAsset = asset;
        if (_params.HideOnReload)
            Events.InvokeAlphaChanged(0);
        try
        {
            await LoadAndShow(asset, mine);
        }
        catch (OperationCanceledException)
        {
        }
        catch (Exception error)
        {
            Forget(mine);
            _logger?.Error($"Error loading {asset} in object {_params.Identifier}, {error}", AssetManagerConstants.ErrorTag);
        }
        finally
        {
            // A newer load may have put its own token here, which must stay.
            if (_loading == mine)
                _loading = null;
        }
    }

    public void Unload()
    {
        // Makes a load that is still waiting outdated; it finds out when it resumes.
        _loading = null;
        _placeholder.Hide();
        _loadedAsset = null;
        if (_loadedSprite is not { } sprite)
            return;
        _loadedSprite = null;
        _assetManager?.Release(sprite);
        Events.InvokeSpriteChanged(null);
    }

    /// <summary>If another picture was asked for meanwhile, this one is dropped when it arrives.</summary>
    private async Task LoadAndShow(IAsset asset, object mine)
    {
        var manager = _assetManager ?? throw new InvalidOperationException("there is no asset manager");
        var loading = manager.LoadAssetAsync<Sprite>(asset, Options);
        // The load is already running, so waiting for the threshold doesn't delay it.
        var isPlaceholderAsked = _params.LoaderAsset != null && await IsSlow(loading, mine);
        if (isPlaceholderAsked)
            _placeholder.Show(asset).Forget();
        var result = await loading;
        if (result is { IsSuccessful: true, Result: { } sprite } && _loading == mine)
        {
            _loadedSprite = sprite;
            Events.InvokeSpriteChanged(sprite);
            // Alpha only stores its value during a load, so the latest one is sent here.
            Events.InvokeAlphaChanged(_alpha);
            _placeholder.Hide();
            return;
        }
        // Reached without a sprite or with an outdated load. An outdated one gives back its
        // result; a current one shows the placeholder, unless that was already asked for.
        Forget(mine);
        if (_loading != mine)
            manager.Release(result.Result);
        else if (!isPlaceholderAsked)
            _placeholder.Show(asset).Forget();
    }

    /// <summary>What this load was for can be requested again, unless something else is on its way.</summary>
    private void Forget(object load)
    {
        if (_loading == load)
            _loadedAsset = null;
    }

    private async Task<bool> IsSlow(Task loading, object mine)
    {
        var end = GameHost.Current.Clock.Now + _params.LoaderAppearThreshold;
        // With a threshold of 0.2 seconds, a picture that takes 0.1 never brings up the
        // placeholder.
        await Wait.Until(() => loading.IsCompleted || GameHost.Current.Clock.Now >= end);
        await Wait.NextFrame(CancellationToken.None);
        // Checked again, as the load may have finished or been replaced during the wait.
        return !loading.IsCompleted && _loading == mine;
    }
}
