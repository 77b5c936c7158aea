/*
 * Connects the game's asset system to the downloads of remote pictures, with one service for the
 * features' texture files and one for ordinary pictures. The shared base class builds a controller
 * for each config when the service is created, and InitializeAsync then gives each its config.
 * After that, a request finds its controller by the asset's SpriteLocatorId, which has to equal
 * the config's UniqueId. DownloadDependencies only brings the file to the device; showing it goes
 * through the providers that the controllers register.
 */
using Nelvora.Core.Foundation;
using Nelvora.Game.Assets;
using Quillfen.Nelvora.AssetManagement.Config;
using Quillfen.Nelvora.AssetManagement.Data;
using RemoteSprites.Scripts.Runtime;

namespace Quillfen.Nelvora.AssetManagement.Config
{
    /// <summary>A source of texture files. Features bind one for each kind of their pictures.</summary>
    public interface IRemoteSpriteAssetConfig : IRemoteSpriteConfig;

    /// <summary>The pictures of one feature. Each has a texture of its own, and they are stored in a folder of their own.</summary>
    /// <param name="id">Also the folder's name.</param>
    /// <param name="contentType">The name for reports.</param>
    /// <param name="width">The largest width that is needed, in pixels.</param>
    /// <param name="height">The largest height that is needed, in pixels.</param>
    public abstract class FeatureSpriteConfig(string id, string contentType, int width, int height) : RemoteSpriteConfigBase, IRemoteSpriteAssetConfig
    {
        /// <summary>
        /// Links assets to this source and names its cache folder, so two features with one id
        /// would clash in both.
        /// </summary>
        public override string UniqueId => id;
        public override string LocalSpritesDirectoryName => id;
        public override string CachePath => Path.Combine(EngineApplication.PersistentDataPath, id);
        public override string AnalyticsContentType => contentType;
        /// <summary>
        /// RemoteSpriteProvider tests UseSpriteAllocator first, which sends these pictures to the
        /// handler for single textures, past the atlas and the pool.
        /// </summary>
        public override bool UseAtlas => false;
        public override bool UseSpriteAllocator => true;
        public override int AtlasCellWidth => width;
        public override int AtlasCellHeight => height;
    }

    /// <summary>Ordinary pictures at any address. Many of those end alike.</summary>
    public sealed class RemoteTextureConfig : RemoteSpriteConfigBase
    {
        public const string Id = "RemoteTextureConfig";

        public override string UniqueId => Id;
        public override string CachePath => Path.Combine(EngineApplication.PersistentDataPath, "cached_images");
        public override string LocalSpritesDirectoryName => "BuiltinImages";
        public override string AnalyticsContentType => "Texture";
        public override int TextureFormat => 20;
        /// <summary>
        /// Addresses such as a/photo.png and b/photo.png get separate files by this, since the name
        /// comes from a hash of the whole address.
        /// </summary>
        public override bool IncludeAssetPathInCache => true;
    }
}

namespace Quillfen.Nelvora.AssetManagement.RemoteSprites
{
    /// <summary>Downloads the pictures of several sources. A reference names its source.</summary>
    public abstract class RemoteSpritesBaseAssetService<TConfig, TAsset, TController>(
        TConfig[] configs, IRemoteSpriteLogger remoteSpriteLogger, Func<TController> getController) : IRemoteAssetsService, IService
        where TConfig : IRemoteSpriteConfig where TAsset : RemoteSpriteLocation, IAsset where TController : RemotePictureSource
    {
        /// <summary>
        /// Filled during construction, so the host name and provider options that getController
        /// reads are those of that moment. Two configs with the same UniqueId make ToDictionary
        /// throw.
        /// </summary>
        private readonly Dictionary<string, TController> _controllers = configs.ToDictionary(static config => config.UniqueId, _ => getController());

        public Type SupportedType => typeof(TAsset);

        /// <summary>
        /// Must run once, before downloads and loads. Each run adds a locator and providers to the
        /// content system, so a second would register them twice.
        /// </summary>
        public Task InitializeAsync()
        {
            foreach (var config in configs)
                InitializeController(_controllers[config.UniqueId], config, remoteSpriteLogger);
            return Task.CompletedTask;
        }

        public Task DeinitializeAsync() => Task.CompletedTask;

        public async Task<DownloadOperationResult> DownloadDependencies(IAsset asset)
        {
            // An asset of another type, or one whose source is unknown, gives a failed result
            // without an exception.
            if (asset is not TAsset picture || ControllerOf(picture) is not { } controller)
                return new DownloadOperationResult(IsSuccess: false, Exception: null);
            var handle = controller.DownloadSprite(picture);
            // Waiting doesn't throw when the download fails, so the outcome is read from the
            // handle, and only after the wait, because Success and Exception throw before the end.
            await handle.WaitForComplete();
            // An ignored error still gives IsSuccess false, but its exception is left out.
            return new DownloadOperationResult(handle.Success, handle.Exception is { } error && !AssetManager.IsIgnored(error) ? error : null);
        }

        public bool IsCached(IAsset asset) => asset is TAsset picture && ControllerOf(picture)?.IsCached(picture) == true;

        protected abstract void InitializeController(TController controller, TConfig config, IRemoteSpriteLogger logger);

        /// <summary>
        /// Null and empty ids are sorted out first, because a dictionary lookup with a null key
        /// throws.
        /// </summary>
        private TController? ControllerOf(TAsset asset) => asset.SpriteLocatorId is { Length: > 0 } id ? _controllers.GetValueOrDefault(id) : null;
    }

    /// <summary>A picture of one of the features' sources, by its path below the static content.</summary>
    public sealed class RemoteSpriteAsset : RemoteSpriteLocation, IAsset, IEquatable<RemoteSpriteAsset>
    {
        /// <summary>Where the backend would put the address of a picture that ships with the game.</summary>
        private const string Shipped = "@picture/";

        public RemoteSpriteAsset()
        {
        }

        public RemoteSpriteAsset(string? spritePath, string? spriteLocatorId) : base(spritePath, spriteLocatorId, useAbsoluteUrlPath: false)
        {
        }

        /// <param name="address">The address in the content's data.</param>
        /// <param name="source">For those that aren't here yet.</param>
        public static IAsset Of(string address, string source) =>
            address.StartsWith(Shipped, StringComparison.Ordinal)
                ? new ResourceAsset("sprites/" + address[Shipped.Length..])
                : new RemoteSpriteAsset(address, source);

        /// <summary>
        /// Two nulls are equal; if only the left one is null, the result is false.
        /// </summary>
        public static bool operator ==(RemoteSpriteAsset? one, RemoteSpriteAsset? other) => one?.Equals(other) ?? other is null;
        public static bool operator !=(RemoteSpriteAsset? one, RemoteSpriteAsset? other) => !(one == other);

        /// <summary>
        /// Two assets are equal if source and path agree, so separate instances made from the same
        /// data count as one picture.
        /// </summary>
        public bool Equals(RemoteSpriteAsset? other) =>
            other is not null && SpriteLocatorId == other.SpriteLocatorId && GetAbsolutePath("") == other.GetAbsolutePath("");
        public override bool Equals(object? obj) => Equals(obj as RemoteSpriteAsset);
        /// <summary>
        /// Uses the same values as Equals. Path and SpriteLocatorId can be set, so changing them
        /// while the asset is a key in a dictionary makes it unfindable there.
        /// </summary>
        public override int GetHashCode() => HashCode.Combine(SpriteLocatorId, GetAbsolutePath(""));
    }

    /// <summary>
    /// Serves the features' texture files. Configs that don't derive from RemoteSpriteConfigBase
    /// are filtered out and get no controller, so downloads for their ids fail.
    /// </summary>
    public sealed class RemoteSpritesAssetService(
        IRemoteSpriteAssetConfig[] configs, IRemoteSpriteLogger remoteSpriteLogger,
        RemoteContentConfigModel remoteContentConfigModel, IBackendConfiguration backendConfiguration, ContentSystem content)
        : RemoteSpritesBaseAssetService<IRemoteSpriteAssetConfig, RemoteSpriteAsset, RemoteSpriteController>(
            [.. configs.Where(static config => config is RemoteSpriteConfigBase)], remoteSpriteLogger,
            () => new RemoteSpriteController(
                backendConfiguration.StaticContentHostName, remoteContentConfigModel.RemoteContentProviderOptions, content))
    {
        protected override void InitializeController(
            RemoteSpriteController controller, IRemoteSpriteAssetConfig config, IRemoteSpriteLogger logger) =>
            controller.Initialize(config, logger);
    }

    [RootInstaller]
    public sealed class RemoteSpritesInstaller : IInstaller
    {
        public void InstallBindings(Container container) => container.Bind<RemoteSpritesAssetService>().AsInterfaces().Single();
    }
}

namespace Quillfen.Nelvora.AssetManagement.RawTexture
{
    using RemoteSprites;

    /// <summary>An ordinary picture, such as a player's own.</summary>
    public sealed class RemoteRawTextureAsset(string spritePath, string spriteLocatorId, bool useAbsoluteUrlPath)
        : RemoteSpriteLocation(spritePath, spriteLocatorId, useAbsoluteUrlPath), IAsset;

    public sealed class RemoteRawTextureAssetService(
        RemoteTextureConfig[] configs, IRemoteSpriteLogger remoteSpriteLogger,
        RemoteContentConfigModel remoteContentConfigModel, IBackendConfiguration backendConfiguration, ContentSystem content)
        : RemoteSpritesBaseAssetService<RemoteTextureConfig, RemoteRawTextureAsset, RemoteRawTextureController>(
            configs, remoteSpriteLogger,
            () => new RemoteRawTextureController(
                backendConfiguration.StaticContentHostName, remoteContentConfigModel.RemoteContentProviderOptions, content))
    {
        protected override void InitializeController(RemoteRawTextureController controller, RemoteTextureConfig config, IRemoteSpriteLogger logger) =>
            controller.Initialize(config, logger);
    }

    [RootInstaller]
    public sealed class RemoteRawTextureInstaller : IInstaller
    {
        public void InstallBindings(Container container)
        {
            // AsSelf is needed because the service asks for RemoteTextureConfig by its class. As
            // the class lacks IRemoteSpriteAssetConfig, the service for texture files doesn't
            // receive it.
            container.Bind<RemoteTextureConfig>().AsInterfaces().AsSelf().Single();
            container.Bind<RemoteRawTextureAssetService>().AsInterfaces().Single();
        }
    }
}
