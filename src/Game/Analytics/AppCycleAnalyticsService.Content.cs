/*
 * Reports the start, the success and the failure of a content download, one event for each call.
 * Nothing is remembered between the calls, so the caller measures the duration and the size.
 */
namespace Modules.Core.Scripts.Stats;

/// <summary>Content that doesn't ship with the game: a "bundle" or a "sprite".</summary>
public sealed partial class AppCycleAnalyticsService
{
    public void SendBundleDownloadStarted(string source, string contentType) =>
        CreateEvent("bundle_download_start").AddParam("source", source).AddParam("type", contentType).Send();

    public void SendBundleDownloadCompleted(string source, string contentType, float duration, int size) => CreateEvent("bundle_download_completed")
        .AddParam("source", source)
        .AddParam("type", contentType)
        .AddParam("download_time", duration)
        .AddParam("size", size)
        .Send();

    /// <summary>
    /// The flag goes out as "configuration_origin": true gives "cache", false gives "remote".
    /// </summary>
    public void SendBundleDownloadFailed(string source, string reason, bool isLoadedFromCache) => CreateEvent("bundle_download_failed")
        .AddParam("source", source)
        .AddParam("reason", reason)
        .AddParam("configuration_origin", isLoadedFromCache ? "cache" : "remote")
        .Send();
}
