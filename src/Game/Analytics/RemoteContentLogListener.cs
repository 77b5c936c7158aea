/*
 * Passes the download callbacks of bundles and sprites on to two receivers: the metrics service,
 * which hears of each start and end, and the app cycle analytics, which isn't told when a bundle
 * that comes from the cache starts or finishes. No state is kept between callbacks; a duration
 * comes from the start time that the caller hands back at the end. Bundles have separate callbacks
 * for success and failure, while sprites have one for both.
 */
using Core;
using Core.MetricsNS;
using DefaultNamespace;
using Modules.Core.Scripts.Stats;
using RemoteContent;
using RemoteSprites.Scripts.Runtime;

namespace Nelvora.Game.Analytics;

/// <summary>Reports each attempt to fetch content that doesn't ship with the game: how long it took, how much came, and why it failed.</summary>
public sealed class RemoteContentLogListener(GameMetricsTrackService metrics, AppCycleAnalyticsService analytics)
    : IRemoteContentLogger, IRemoteSpriteLogger
{
    private const string Bundle = "bundle", Sprite = "sprite";

    public void OnBundleDownloadStart(string url, string bundleName, long sizeInBytes, int retryCount, bool isLoadedFromCache)
    {
        metrics.TrackContentDownloadStarted(bundleName, Bundle, isLoadedFromCache);
        // A cached bundle costs no download, so only the metric counts it, marked as cached.
        if (!isLoadedFromCache)
            analytics.SendBundleDownloadStarted(bundleName, Bundle);
    }

    public void OnBundleDownloadFinished(
        string url, string bundleName, long sizeInBytes, int retryCount, DateTime startTime, float startTimeInSeconds, bool isLoadedFromCache)
    {
        var seconds = (float)DeviceClock.Now.Since(startTime).TotalSeconds;
        metrics.TrackContentDownloadFinished(bundleName, Bundle, status: true, seconds, (int)sizeInBytes, isLoadedFromCache);
        if (!isLoadedFromCache)
            analytics.SendBundleDownloadCompleted(bundleName, Bundle, seconds, (int)sizeInBytes);
    }

    public void OnBundleDownloadFailed(
        string url, string bundleName, long sizeInBytes, long bytesDownloaded, int retryCount, DateTime startTime, float startTimeInSeconds,
        string errorMessage, bool isLoadedFromCache)
    {
        // A failed download counts 0 bytes, whatever had arrived by then.
        metrics.TrackContentDownloadFinished(
            bundleName, Bundle, status: false, (float)DeviceClock.Now.Since(startTime).TotalSeconds, 0, isLoadedFromCache);
        // Unlike start and finish, a failure is sent for cached bundles too, so it can appear in
        // the analytics without a start before it.
        analytics.SendBundleDownloadFailed(bundleName, errorMessage, isLoadedFromCache);
    }

    /// <summary>
    /// The step after the download isn't reported; these are empty.
    /// </summary>
    public void OnBundleLoadStarted(string url, string bundleName, long sizeInBytes) { }
    public void OnBundleLoadFinished(string url, string bundleName, long sizeInBytes) { }
    public void OnBundleLoadFailed(string url, string bundleName, long sizeInBytes, string errorMessage) { }

    public void DownloadStarted(string url, string contentName, int retryCount, string flowId)
    {
        metrics.TrackContentDownloadStarted(contentName, Sprite, cached: false);
        analytics.SendBundleDownloadStarted(contentName, Sprite);
    }

    /// <summary>The metric counts milliseconds here, and seconds for bundles.</summary>
    public void DownloadFinished(
        string url, string contentName, ulong sizeInBytes, int retryCount,
        DateTime startTime, float startTimeInSeconds, string errorMessage, string flowId)
    {
        // An empty error message is what marks success here.
        var (time, isSuccess) = (DeviceClock.Now.Since(startTime), errorMessage.Length == 0);
        // A sprite that takes 1.5 seconds gives 1500 to this metric, but 1.5 to the analytics
        // event below.
        metrics.TrackContentDownloadFinished(
            contentName, Sprite, isSuccess, (float)time.TotalMilliseconds, isSuccess ? (int)sizeInBytes : 0, cached: false);
        if (isSuccess)
            analytics.SendBundleDownloadCompleted(contentName, Sprite, (float)time.TotalSeconds, (int)sizeInBytes);
        else
            analytics.SendBundleDownloadFailed(contentName, errorMessage, isLoadedFromCache: false);
    }
}
