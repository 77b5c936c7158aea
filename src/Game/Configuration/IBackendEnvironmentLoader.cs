namespace Core.BackendEnvironments;

/// <summary>Lets the backend move without a new version of the game: its addresses come from elsewhere, and the last good ones are kept.</summary>
public interface IBackendEnvironmentLoader
{
    bool CacheConfigFileExists();
    Task InitializeRemoteAsync();
    Task InitializeCacheAsync();

    /// <summary>Keeps the addresses that have answered.</summary>
    void SaveFromLocalConfig();
}
