using Nelvora.Core;

namespace Core.MetricsNS;

/// <summary>The figures of the game's own course.</summary>
public sealed class GameMetricsTrackService(IMetricsReporter metrics)
{
    public void TrackClientLoadingStartedMetric() => metrics.Send("client_loading_started", 1);

    /// <param name="duration">In seconds, without the time in the background.</param>
    public void TrackClientLoadingFinishedMetric(float duration) => metrics.Send("client_loading_finished_duration", duration);

    /// <param name="duration">In milliseconds.</param>
    /// <param name="sdkName">The name of the service that was started.</param>
    public void TrackSdkInitializedTime(float duration, string sdkName) =>
        metrics.Send("client_initialized_sdk_time", duration, new MetricDimension("type", sdkName));

    /// <param name="status">"start" or "win".</param>
    /// <param name="gameState">The kind of the level.</param>
    /// <param name="tilesReduced">How much easier the level was made.</param>
    public void TrackClientLevelMetric(string status, GameState? gameState, int tilesReduced) =>
        metrics.Send("client_level_count", tilesReduced, new("type", status), new("source", $"{gameState}"));

    /// <param name="duration">In seconds for bundles, in milliseconds for sprites.</param>
    /// <param name="length">In bytes, or 0 if it has failed.</param>
    public void TrackContentDownloadFinished(string name, string type, bool status, float duration, int length, bool cached)
    {
        MetricDimension[] dimensions = [new("source", name), new("type", type), new("status", $"{status}"), new("cached", $"{cached}")];
        metrics.Send("client_content_download_duration", duration, dimensions);
        metrics.Send("client_content_download_size", length, dimensions);
    }

    public void TrackContentDownloadStarted(string name, string type, bool cached) =>
        metrics.Send("client_content_download_started", 1, new("source", name), new("type", type), new("cached", $"{cached}"));

    public void TrackInAppPurchaseSuccess(string productId, float dollarEquivalent) =>
        TrackInAppPurchase(productId, dollarEquivalent, "OK", reason: null);
    public void TrackInAppPurchaseFailed(string productId, float dollarEquivalent, string failReason) =>
        TrackInAppPurchase(productId, dollarEquivalent, "ERROR", failReason);

    public void TrackAssetLoadingMsgDisplayed(string source) =>
        metrics.Send("client_asset_loading_msg_displayed", 1, new MetricDimension("source", source));

    public void TrackDynamicSkuRestoreFlow(string sku, bool result, string source) =>
        metrics.Send("client_dynamic_sku_restore_finished", 1, new("status", result ? "OK" : "ERROR"), new("type", sku), new("source", source));

    private void TrackInAppPurchase(string productId, float dollarEquivalent, string status, string? reason) => metrics.Send(
        "client_purchase_completed", productId.Length > 0 ? dollarEquivalent : 0, new("product_id", productId),
        new("status", status), new("reason", reason), new("type", "hard_purchase"));
}
