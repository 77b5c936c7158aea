using Core.Analytics;

namespace Quillfen.Nelvora.OfflineMode;

/// <summary>Keeps events back that can't be sent, or that must wait behind older ones.</summary>
public sealed class AnalyticsOfflineInterceptor(
    IOfflineService offlineService, IOfflineAnalyticsStorageService storage, OfflineAnalyticsBatchSender batchSender)
{
    public bool ShouldStoreEvent() => offlineService.IsOffline || offlineService.IsEnable && storage.HasStoredEvents && batchSender.IsSending;

    public void InterceptAndRouteEventAsync(IAnalyticsEvent? analyticsEvent)
    {
        if (analyticsEvent != null)
            storage.StoreEventAsync(analyticsEvent).Forget();
    }
}
