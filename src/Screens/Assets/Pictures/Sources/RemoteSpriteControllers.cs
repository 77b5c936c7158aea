/*
 * Sets up a source of pictures: a download service, a locator that turns its assets into
 * addresses, and the providers that load them. The two controllers differ in the providers they
 * pass to the shared Initialize. Locator and providers carry the config's UniqueId, which ties an
 * asset to its source. Initialize must run before DownloadSprite or IsCached, because it gives the
 * download service its folder.
 */
using Nelvora.Game.Assets;
using RemoteContent;
using RemoteSprites.Scripts.Runtime.Download;
using RemoteSprites.Scripts.Runtime.Textures;
using RemoteSprites.Scripts.Runtime.Textures.VersionHandlers;

namespace RemoteSprites.Scripts.Runtime;

/// <summary>Makes the pictures of one source loadable.</summary>
public abstract class RemotePictureSource(string remoteContentUrl, RemoteContentProviderOptions providerOptions, ContentSystem content)
{
    protected RemoteSpriteDownloadService Downloads { get; } = new();

    /// <summary>Has the file on the device and shows nothing.</summary>
    public OperationHandle DownloadSprite(RemoteSpriteLocation location, int priority = 0) =>
        Downloads.DownloadResource(location.GetAbsolutePath(remoteContentUrl), skipDownloadQueue: false, priority).ToRawHandle();

    public bool IsCached(RemoteSpriteLocation location) => Downloads.IsCached(location.GetAbsolutePath(remoteContentUrl));

    protected void Initialize(IRemoteSpriteConfig config, IRemoteSpriteLogger? logger, params ReadOnlySpan<IContentProvider> providers)
    {
        // Configured before the locator is added, so a picture can't be found before its download
        // service knows the folder.
        Downloads.Initialize(providerOptions, logger, config.CachePath, config.TempFileSuffix, config.IncludeAssetPathInCache);
        content.Locators.Add(new RemoteSpriteLocator(remoteContentUrl, config.UniqueId));
        content.Providers.AddRange(providers);
    }
}

/// <summary>Loads texture files.</summary>
public sealed class RemoteSpriteController(string remoteContentUrl, RemoteContentProviderOptions providerOptions, ContentSystem content)
    : RemotePictureSource(remoteContentUrl, providerOptions, content)
{
    /// <param name="config">The source.</param>
    /// <param name="logger">Hears of each download.</param>
    /// <param name="additionalHandlers">For other versions of the files.</param>
    public void Initialize(IRemoteSpriteConfig config, IRemoteSpriteLogger? logger, params ReadOnlySpan<TextureVersionHandler> additionalHandlers)
    {
        var versions = TextureVersionProvider.WithAll(additionalHandlers);
        // Both providers have the same id and are told apart by CanProvide: one takes Sprite, the
        // other RenderPicture. They share Downloads, so a sprite and a texture of one address use
        // one file.
        Initialize(config, logger, new RemoteSpriteProvider(config, Downloads, versions), new RemoteTextureProvider(config, Downloads, versions));
    }
}

/// <summary>Loads ordinary pictures.</summary>
public sealed class RemoteRawTextureController(string remoteContentUrl, RemoteContentProviderOptions providerOptions, ContentSystem content)
    : RemotePictureSource(remoteContentUrl, providerOptions, content)
{
    /// <summary>
    /// The third argument leads the call to the base method; with config and logger alone it would
    /// call itself without end.
    /// </summary>
    public void Initialize(IRemoteSpriteConfig config, IRemoteSpriteLogger? logger) =>
        Initialize(config, logger, new RemoteRawTextureProvider(config, Downloads));
}
