using Core.Analytics;

namespace Quillfen.Nelvora.OfflineMode;

/// <summary>Stores events that can't be sent yet, and those that must wait until older ones have been sent.</summary>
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
