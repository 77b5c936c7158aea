/*
 * Loads remote pictures for the content system. The locator turns an asset of its source into a
 * single location whose path is the full address. A provider's Load has that address downloaded,
 * then makes a sprite, a bare texture or pixels from the file. Sprites can take three routes,
 * chosen by the config's flags, and Release has to take the same one, so the flags must not change
 * in between.
 */
using Nelvora.Engine.Drawing;
using Nelvora.Game.Assets;
using RemoteSprites.Scripts.Runtime.Atlas;
using RemoteSprites.Scripts.Runtime.Download;
using RemoteSprites.Scripts.Runtime.Textures;
using Sprites;

namespace RemoteSprites.Scripts.Runtime;

/// <summary>Finds the pictures of one source.</summary>
public sealed class RemoteSpriteLocator(string staticUrlPrefix, string locatorName) : IContentLocator
{
    public string LocatorId => locatorName;

    public bool Locate(object key, Type type, out IReadOnlyList<ContentLocation> locations)
    {
        // A key of another type or another source gives no path, so the result is false with an
        // empty list.
        var path = key is RemoteSpriteLocation location && location.SpriteLocatorId == locatorName ? location.GetAbsolutePath(staticUrlPrefix) : null;
        locations = path == null ? [] : [new ContentLocation(path, path, locatorName, type)];
        return path != null;
    }
}

/// <summary>Shows texture files: each in a texture to itself, in a cell of an atlas, or in one of a few textures that are used again.</summary>
public sealed class RemoteSpriteProvider(
    IRemoteSpriteConfig config, RemoteSpriteDownloadService downloads, TextureVersionProvider textureVersionProvider)
    : IContentProvider
{
    private readonly RemoteSpriteHandler _remoteSpriteHandler = new();
    private readonly RemoteSpriteAtlasCollection _atlasCollection = new(downloads, textureVersionProvider, config);
    /// <summary>
    /// Lends the textures for the atlas and reuse routes; the route with one texture per picture
    /// passes it by.
    /// </summary>
    private readonly TextureAllocatorPool _allocatorPool = new(
        textureVersionProvider, config.AtlasCellWidth, config.AtlasCellHeight, config.TextureFormat, config.AtlasSupportMaxSpriteAllocators);

    public string ProviderId => config.UniqueId;
    public bool CanProvide(Type type) => type == typeof(Sprite);
    public void Provide(ProvideHandle handle) => handle.CompleteWith(Load(handle.Path)).Forget();

    public void Release(ContentLocation location, object? asset)
    {
        if (asset is not Sprite sprite)
            return;
        // The tests stand in the same order as in Load. With both flags set, the first wins in
        // both places, so the sprite goes back to where it came from.
        if (config.UseSpriteAllocator)
            _remoteSpriteHandler.Release(sprite);
        else if (config.UseAtlas)
            _atlasCollection.Release(sprite);
        else
            _allocatorPool.ReturnToPool(sprite);
    }

    private async Task<object?> Load(string path)
    {
        var file = await downloads.DownloadResource(path, skipDownloadQueue: false, priority: 0).GetResult();
        if (config.UseSpriteAllocator)
            return await _remoteSpriteHandler.LoadSprite(file).GetResult();
        // Borrowed only after the download has ended, so a slow download doesn't hold one of the
        // pool's textures.
        var allocator = await _allocatorPool.GetAllocator(config.UniqueId).GetResult();
        var isShown = false;
        try
        {
            var texture = await allocator.LoadTexture(file).GetResult();
            // The wait for the atlas lies inside the try, so the borrowed texture stays taken
            // until the atlas is done with it, then goes back to the pool.
            if (config.UseAtlas)
                return await _atlasCollection.Atlas(texture).GetResult();
            // The texture itself is now on show, so it stays out of the pool until Release returns
            // it with the sprite.
            isShown = true;
            return _allocatorPool.Show(allocator);
        }
        finally
        {
            // Reached too when loading or atlasing fails, so a broken file doesn't use up the
            // pool.
            if (!isShown)
                _allocatorPool.ReturnToPool(allocator);
        }
    }
}

/// <summary>The same files as bare textures.</summary>
public sealed class RemoteTextureProvider(
    IRemoteSpriteConfig config, RemoteSpriteDownloadService downloads, TextureVersionProvider textureVersionProvider)
    : IContentProvider
{
    private readonly RemoteTextureHandler _remoteTextureHandler = new(textureVersionProvider, config.TextureFormat);

    public string ProviderId => config.UniqueId;
    public bool CanProvide(Type type) => type == typeof(RenderPicture);
    public void Provide(ProvideHandle handle) => handle.CompleteWith(Load(handle.Path)).Forget();
    public void Release(ContentLocation location, object? asset) => (asset as RenderPicture)?.Dispose();

    private async Task<object?> Load(string path) =>
        await _remoteTextureHandler.LoadTexture(await downloads.DownloadResource(path, skipDownloadQueue: false, priority: 0).GetResult())
            .GetResult();
}

/// <summary>Shows ordinary pictures, such as those that other services keep of their members.</summary>
public sealed class RemoteRawTextureProvider(IRemoteSpriteConfig config, RemoteSpriteDownloadService downloads) : IContentProvider
{
    public string ProviderId => config.UniqueId;
    public void Provide(ProvideHandle handle) => handle.CompleteWith(Load(handle.Path)).Forget();

    private async Task<object?> Load(string path)
    {
        var file = await downloads.DownloadResource(path, skipDownloadQueue: false, priority: 0).GetResult();
        // Reading and decoding run on a pool thread, so a large picture doesn't hold up the
        // caller.
        return await Task.Run(() => PictureFile.ReadPixels(Path.GetFileName(file), File.ReadAllBytes(file)));
    }
}
