using RealtimeNotification.Runtime.Channel;
using RealtimeNotification.Runtime.Configuration;
using RealtimeNotification.Runtime.Connection;
using RealtimeNotification.Runtime.DeliveryGuarantee;
using RealtimeNotification.Runtime.Metrics;
using RealtimeNotification.Runtime.OfflineBuffer;
using RealtimeNotification.Runtime.Tracking;
using RealtimeNotification.Runtime.WebsocketRequests;

namespace RealtimeNotification.Runtime;

/// <summary>The live line to the backend. The order is that in which the services start.</summary>
[RootInstaller]
public sealed class WebSocketInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<WebSocketQueueWrapper>().As<IWebSocketWrapper>().Single();
        container.Bind<WebsocketMessageEnrichmentService>().AsInterfaces().Single();
        container.Bind<WebSocketConfiguration>().AsInterfaces().Single();
        container.Bind<WebSocketService>().AsInterfaces().Single();
        container.Bind<WebSocketChannelService>().AsInterfaces().Single();
        container.Bind<WebSocketConnectionService>().AsInterfaces().Single();
        container.Bind<WebSocketDeliveryGuaranteeService>().AsInterfaces().Single();
        container.Bind<WebsocketRequestService>().AsInterfaces().Single();
        container.Bind<WebSocketMetricsService>().AsInterfaces().Single();
        container.Bind<WebSocketErrorHandling>().AsInterfaces().Single();
        container.Bind<WebSocketSessionValidatorService>().AsInterfaces().Single();
        container.Bind<OfflineBufferProvider>().AsInterfaces().Single();
        container.Bind<OfflineBufferSaveLoad>().AsInterfaces().Single();
        container.Bind<OfflineBufferStateHandler>().AsInterfaces().Single();
        container.Bind<BufferStorageManager>().AsInterfaces().AsSelf().Single();
    }
}
