using Nelvora.Core.Signals;
using RealtimeNotification.Runtime.Signals;

namespace Nelvora.Game.Analytics;

/// <summary>The steps of the live line, for those who look for a fault in it.</summary>
public sealed partial class AppCycleAnalyticsService : IService
{
    public Task InitializeAsync()
    {
        SignalBus.Get<WebsocketVerboseLogAnalyticSignal>().Subscribe(SendSocketStep);
        return Task.CompletedTask;
    }

    public Task DeinitializeAsync()
    {
        SignalBus.Get<WebsocketVerboseLogAnalyticSignal>().Unsubscribe(SendSocketStep);
        return Task.CompletedTask;
    }

    private void SendSocketStep(WebsocketVerboseLogAnalyticPayload step) =>
        CreateEvent("websocket_verbose_log").AddParam("reason", step.Topic).AddParam("msg", step.Data).Send();
}
