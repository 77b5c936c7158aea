/*
 * Loads a list of sprites at the same time and holds on to them, so that they can be shown without
 * waiting. Release hands them all back to the asset manager, and may also be called while Warmup
 * is still loading.
 */
using Nelvora.Engine.Drawing;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.AssetManagement.Utilities;

namespace Quillfen.Nelvora.Common;

/// <summary>Has pictures ready before they are shown, until it is released.</summary>
public sealed class AssetWarmup(IAssetManager assetManager, ILogger logger)
{
    private readonly List<Sprite?> _loadedSprite = [];
    /// <summary>
    /// Tells a Warmup that is still waiting whether Release was called meanwhile.
    /// </summary>
    private bool _isWanted;

    public async Task Warmup(List<IAsset?>? assets)
    {
        _isWanted = true;
        if (assets == null)
        {
            logger.Error("Assets list is null", "AssetWarmup");
            return;
        }
        var loads = new List<Task<LoadResult<Sprite>>>();
        foreach (var asset in assets)
        {
            if (asset == null)
                logger.Error("Assets list contains null assets", "AssetWarmup");
            else
                loads.Add(
                    assetManager.LoadAssetAsync<Sprite>(asset, new LogOptions("AssetWarmup", LogEnabled: true, AssetManagerConstants.ErrorTag)));
        }
        foreach (var result in await Task.WhenAll(loads))
            _loadedSprite.Add(result.Result);
        // Release found none of these sprites in the list if it ran during the wait, so they are
        // given back now.
        if (!_isWanted)
            Release();
    }

    public void Release()
    {
        _isWanted = false;
        foreach (var sprite in _loadedSprite)
            assetManager.Release(sprite);
        _loadedSprite.Clear();
    }
}
