using Newtonsoft.Json;
using Quillfen.Nelvora.AssetManagement.Data;

namespace Nelvora.Game.HoleGame.Catalogue
{
    /// <summary>A content pack: where its bundle lies, and which items and floors are in it.</summary>
    public sealed class HoleAssetThemeConfig
    {
        [JsonProperty("andRef")]
        private string? _androidAssetUrl;

        [JsonProperty("items")]
        public List<ItemsData>? ItemWrappers { get; set; }

        [JsonIgnore]
        public string? AssetUrl { get => _androidAssetUrl; init => _androidAssetUrl = value; }
    }

    /// <summary>The content packs that the backend offers, by name.</summary>
    public interface IHoleAssetConfigurationResolver
    {
        Dictionary<string, HoleAssetThemeConfig>? ItemsConfiguration();
    }

    /// <summary>The backend offers none.</summary>
    public sealed class NoContentPacks : IHoleAssetConfigurationResolver
    {
        public Dictionary<string, HoleAssetThemeConfig>? ItemsConfiguration() => null;
    }
}

namespace Quillfen.Nelvora.AssetManagement
{
    /// <summary>Makes bundles known that lie outside of the game.</summary>
    public interface IRemoteBundlesService : IRemoteAssetsService
    {
        RemoteBundleHandle Register(string bundleUrl, string[]? additionalDependencies = null);
        RemoteBundleHandle Register(string bundleKey, string bundleUrl, string[]? additionalDependencies = null);
    }

    /// <summary>No bundle can be fetched: whoever asks for one gets a failure, and takes what ships with the game.</summary>
    public sealed class NoRemoteBundles : IRemoteBundlesService
    {
        public Type SupportedType => typeof(RemoteContent.RemoteAsset);
        public RemoteBundleHandle Register(string bundleUrl, string[]? additionalDependencies = null) => new(bundleUrl);
        public RemoteBundleHandle Register(string bundleKey, string bundleUrl, string[]? additionalDependencies = null) => new(bundleKey);
        public bool IsCached(IAsset asset) => false;

        public Task<DownloadOperationResult> DownloadDependencies(IAsset asset) =>
            Task.FromResult(new DownloadOperationResult(false, new NotSupportedException($"{asset} can't be fetched: remote bundles are not available")));
    }
}
