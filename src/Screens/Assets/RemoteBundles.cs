using Quillfen.Nelvora.AssetManagement.Data;

namespace Quillfen.Nelvora.AssetManagement;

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
