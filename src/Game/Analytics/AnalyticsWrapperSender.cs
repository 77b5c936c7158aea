/*
 * Routes each event either to the offline interceptor, which may keep it, or straight to the
 * collectors chosen by its flags.
 */
using Nelvora.Core.StartUp;
using Nelvora.Game.Outside;
using Quillfen.Logs;
using Quillfen.Nelvora.OfflineMode;

namespace Core.Analytics;

public interface IAnalyticsWrapperSender
{
    void SendEvent(IAnalyticsEvent analyticsEvent);
}

/// <summary>Brings events to those who collect them.</summary>
public sealed class AnalyticsWrapperSender(OutsideServices outside) : IAnalyticsWrapperSender
{
    /// <summary>What can't be sent now is kept.</summary>
    public void SendEvent(IAnalyticsEvent analyticsEvent)
    {
        // Without an interceptor the event is sent at once. The interceptor's work isn't awaited,
        // so this can return before it is done.
        if (ServiceLocator.Get<AnalyticsOfflineInterceptor>() is { } interceptor && interceptor.ShouldStoreEvent())
            interceptor.InterceptAndRouteEventAsync(analyticsEvent);
        else
            SendEventImmediate(analyticsEvent);
    }

    public void SendEventImmediate(IAnalyticsEvent analyticsEvent)
    {
        // The switch and the blacklist apply to this collector only. An event with both flags goes
        // to both, and a blacklisted one still reaches the web socket.
        if ((analyticsEvent.ToSdks & AnalyticsSdkIdFlags.QuillfenAnalytics) != 0 && QZLogConfig.UseQZLog && !QZLogConfig.IsIncludedInBlacklist(analyticsEvent.Name))
            outside.Call("analytics", analyticsEvent.Name, analyticsEvent.AsDictionary());
        if ((analyticsEvent.ToSdks & AnalyticsSdkIdFlags.WebSocketAnalytics) != 0)
            ServiceLocator.Get<WebSocketAnalyticsWrapper>()?.SendEvent(analyticsEvent);
    }
}
