using Nelvora.Engine.Containers;

namespace Quillfen.Nelvora.OfflineMode;

[RootInstaller]
public sealed class OfflineInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<AlwaysOnline>().As<IOfflineService>().Single();
        container.Bind<NoOfflineStorage>().As<IOfflineStorageService>().Single();
    }
}

/// <summary>Play without a connection isn't available: the game counts as connected.</summary>
public sealed class AlwaysOnline : IOfflineService
{
    public bool IsEnable => false;
    public GameplayMode CurrentMode => GameplayMode.Online;
    public bool IsOffline => false;
    public bool IsOnline => true;
    public bool OfflineModeIsReadyToUse => false;

    public void OnLoginFailure()
    {
    }
}

/// <summary>Keeps nothing, and says so.</summary>
public sealed class NoOfflineStorage : IOfflineStorageService
{
    public Task<bool> SaveDataAsync<T>(OfflineStorageType dataType, T data, CancellationToken cancellationToken = default, string? bucketId = null) => Task.FromResult(false);
    public Task<T?> GetDataAsync<T>(OfflineStorageType dataType, CancellationToken cancellationToken = default, string? bucketId = null) => Task.FromResult<T?>(default);
    public Task<bool> DeleteBucketAsync(OfflineStorageType dataType, string bucketId, CancellationToken cancellationToken = default) => Task.FromResult(false);
    public bool IsValidData() => false;
}
