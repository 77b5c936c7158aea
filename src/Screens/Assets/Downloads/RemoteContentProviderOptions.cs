namespace RemoteContent;

/// <summary>How downloads are tried.</summary>
/// <param name="Timeout">Seconds of one attempt; 0 sets no limit.</param>
/// <param name="RetryCount">Attempts after the first.</param>
/// <param name="RedirectLimit">0 leaves the usual one.</param>
/// <param name="CacheContent">Whether bundles are kept on the device.</param>
public sealed record RemoteContentProviderOptions(int Timeout, int RetryCount, int RedirectLimit, bool CacheContent);

/// <summary>Hears of each attempt to download a bundle, and of each that is opened.</summary>
public interface IRemoteContentLogger
{
    void OnBundleDownloadStart(string url, string bundleName, long sizeInBytes, int retryCount, bool isLoadedFromCache);

    void OnBundleDownloadFinished(
        string url, string bundleName, long sizeInBytes, int retryCount, DateTime startTime, float startTimeInSeconds, bool isLoadedFromCache);

    void OnBundleDownloadFailed(
        string url, string bundleName, long sizeInBytes, long bytesDownloaded, int retryCount, DateTime startTime, float startTimeInSeconds,
        string errorMessage, bool isLoadedFromCache);

    void OnBundleLoadStarted(string url, string bundleName, long sizeInBytes);
    void OnBundleLoadFinished(string url, string bundleName, long sizeInBytes);
    void OnBundleLoadFailed(string url, string bundleName, long sizeInBytes, string errorMessage);
}
