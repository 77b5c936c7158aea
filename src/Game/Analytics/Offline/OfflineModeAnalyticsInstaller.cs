using Core.Analytics;
using Nelvora.Engine.Containers;

namespace Quillfen.Nelvora.OfflineMode;

/// <summary>Events that wait for the connection, and those who take them when it is there.</summary>
[RootInstaller]
public sealed class OfflineModeAnalyticsInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<WebSocketAnalyticsWrapper>().AsInterfaces().AsSelf().Single();
        container.Bind<AnalyticsWrapperSender>().AsInterfaces().AsSelf().Single();
        container.Bind<OfflineAnalyticsStorageService>().AsInterfaces().AsSelf().Single();
        container.Bind<OfflineAnalyticsBatchSender>().AsInterfaces().AsSelf().Single();
        container.Bind<AnalyticsOfflineInterceptor>().AsSelf().Single();
    }
}
