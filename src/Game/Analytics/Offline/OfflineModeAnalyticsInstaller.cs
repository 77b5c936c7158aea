/*
 * Fills the container for analytics in two steps: the first installer binds the event maker and
 * the collectors, the second what stores events offline and sends them later. Nothing is created
 * or called here; the code only declares bindings. A class bound with AsSelf besides AsInterfaces
 * can also be asked for by its own type.
 */
using Core.Analytics;
using Core.QZCore.Analytics.AnalyticsWrapper;

namespace Quillfen.Nelvora.OfflineMode;

/// <summary>Events, and those who collect them: each gets an event before the next.</summary>
[RootInstaller]
public sealed class EventsInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<EventMaker>().Single();
        container.Bind<AnalyticsWrapperUtil>().Single();
        container.Bind<AnalyticsFlushImmediate>().AsInterfaces().Single();
        container.Bind<QZLog>().AsInterfaces().AsSelf().Single();
        container.Bind<QuillfenAnalyticsWrapper>().AsInterfaces().AsSelf().Single();
        container.Bind<WebSocketAnalyticsWrapper>().AsInterfaces().AsSelf().Single();
        container.Bind<AppsFlyerAnalyticsWrapper>().AsInterfaces().AsSelf().Single();
        // Bound by its interfaces alone, so users such as KVTAnalytics must ask for
        // IFirebaseBlacklistService.
        container.Bind<FirebaseBlacklistService>().AsInterfaces().Single();
        container.Bind<FirebaseAnalyticsWrapper>().AsInterfaces().AsSelf().Single();
        container.Bind<FbAnalyticsWrapper>().AsInterfaces().AsSelf().Single();
    }
}

/// <summary>Events that wait for the connection, and those who take them when it is there.</summary>
[RootInstaller]
public sealed class OfflineModeAnalyticsInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<AnalyticsWrapperSender>().AsInterfaces().AsSelf().Single();
        container.Bind<OfflineAnalyticsStorageService>().AsInterfaces().AsSelf().Single();
        container.Bind<OfflineAnalyticsBatchSender>().AsInterfaces().AsSelf().Single();
        // Bound by its own type alone, so asking for an interface doesn't find it.
        container.Bind<AnalyticsOfflineInterceptor>().AsSelf().Single();
    }
}
