using RealtimeNotification.Runtime.Signals;

namespace Modules.Core.Scripts.Stats;

/// <summary>The steps of the live line, for those who look for a fault in it.</summary>
public sealed partial class AppCycleAnalyticsService
{
    public override Task InitializeAsync()
    {
        Listen<WebsocketVerboseLogAnalyticSignal>(OnWebsocketVerboseLogAnalytic);
        return Task.CompletedTask;
    }

    private void OnWebsocketVerboseLogAnalytic(WebsocketVerboseLogAnalyticPayload step) =>
        CreateEvent("websocket_verbose_log").AddParam("reason", step.Topic).AddParam("msg", step.Data).Send();
}
