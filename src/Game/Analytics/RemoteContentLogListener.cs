using Core;
using RemoteContent;
using RemoteSprites.Scripts.Runtime;

namespace Nelvora.Game.Analytics;

/// <summary>Reports each attempt to fetch content that doesn't ship with the game: how long it took, how much came, and why it failed.</summary>
public sealed class RemoteContentLogListener(IMetricsReporter metrics, AppCycleAnalyticsService analytics) : IRemoteContentLogger, IRemoteSpriteLogger
{
    private const string Bundle = "bundle", Sprite = "sprite";

    public void OnBundleDownloadStart(string url, string bundleName, long sizeInBytes, int retryCount, bool isLoadedFromCache)
    {
        TrackStarted(bundleName, Bundle, isLoadedFromCache);
        if (!isLoadedFromCache)
            analytics.SendBundleDownloadStarted(bundleName, Bundle);
    }

    public void OnBundleDownloadFinished(
        string url, string bundleName, long sizeInBytes, int retryCount, DateTime startTime, float startTimeInSeconds, bool isLoadedFromCache)
    {
        var seconds = (float)(DeviceClock.Now - startTime).TotalSeconds;
        TrackFinished(bundleName, Bundle, true, seconds, (int)sizeInBytes, isLoadedFromCache);
        if (!isLoadedFromCache)
            analytics.SendBundleDownloadCompleted(bundleName, Bundle, seconds, (int)sizeInBytes);
    }

    public void OnBundleDownloadFailed(
        string url, string bundleName, long sizeInBytes, long bytesDownloaded, int retryCount, DateTime startTime, float startTimeInSeconds,
        string errorMessage, bool isLoadedFromCache)
    {
        TrackFinished(bundleName, Bundle, false, (float)(DeviceClock.Now - startTime).TotalSeconds, 0, isLoadedFromCache);
        analytics.SendBundleDownloadFailed(bundleName, errorMessage, isLoadedFromCache);
    }

    public void OnBundleLoadStarted(string url, string bundleName, long sizeInBytes) { }
    public void OnBundleLoadFinished(string url, string bundleName, long sizeInBytes) { }
    public void OnBundleLoadFailed(string url, string bundleName, long sizeInBytes, string errorMessage) { }

    public void DownloadStarted(string url, string contentName, int retryCount, string flowId)
    {
        TrackStarted(contentName, Sprite, false);
        analytics.SendBundleDownloadStarted(contentName, Sprite);
    }

    /// <summary>The metric counts milliseconds here, and seconds for bundles.</summary>
    public void DownloadFinished(
        string url, string contentName, ulong sizeInBytes, int retryCount, DateTime startTime, float startTimeInSeconds, string errorMessage, string flowId)
    {
        var (time, isSuccess) = (DeviceClock.Now - startTime, errorMessage.Length == 0);
        TrackFinished(contentName, Sprite, isSuccess, (float)time.TotalMilliseconds, isSuccess ? (int)sizeInBytes : 0, false);
        if (isSuccess)
            analytics.SendBundleDownloadCompleted(contentName, Sprite, (float)time.TotalSeconds, (int)sizeInBytes);
        else
            analytics.SendBundleDownloadFailed(contentName, errorMessage, false);
    }

    private void TrackStarted(string name, string type, bool isLoadedFromCache) =>
        metrics.Send("client_content_download_started", 1, new("source", name), new("type", type), new("cached", $"{isLoadedFromCache}"));

    private void TrackFinished(string name, string type, bool status, float duration, int length, bool isLoadedFromCache)
    {
        MetricDimension[] dimensions = [new("source", name), new("type", type), new("status", $"{status}"), new("cached", $"{isLoadedFromCache}")];
        metrics.Send("client_content_download_duration", duration, dimensions);
        metrics.Send("client_content_download_size", length, dimensions);
    }
}
