using Core.QZCore.Analytics.AnalyticsWrapper;
using Logger.Services;
using Nelvora.Core.Contracts;
using Quillfen.Nelvora.OfflineMode;

namespace Core.Analytics;

/// <summary>A receiver of events.</summary>
public interface IAnalyticsWrapper
{
    AnalyticsSdkIdFlags IdFlag { get; }
    void SendEvent(IAnalyticsEvent analyticsEvent);
}

/// <summary>Brings events to those who collect them, in the order in which these are bound.</summary>
public sealed class AnalyticsWrapperSender(
    Lazy<IAnalyticsWrapper[]> wrappers, Lazy<AnalyticsOfflineInterceptor> offlineInterceptor, ICcpaConsentProvider consent)
    : IAnalyticsWrapperSender
{
    /// <summary>True once the player's stored data is loaded. Only then it is added to events.</summary>
    public bool IsLocalDataLoaded { get; set; }

    /// <summary>Events that can't be sent now are stored.</summary>
    public void SendEvent(IAnalyticsEvent analyticsEvent)
    {
        Log.Info($"event {analyticsEvent.Name} for {analyticsEvent.ToSdks}");
        if (offlineInterceptor.Value.ShouldStoreEvent())
            offlineInterceptor.Value.InterceptAndRouteEventAsync(analyticsEvent);
        else
            SendEventImmediate(analyticsEvent);
    }

    /// <summary>
    /// If one receiver fails, the others still get the event, and the reporting code doesn't notice. Events of a player who has
    /// objected stay with the game's own collectors.
    /// </summary>
    public void SendEventImmediate(IAnalyticsEvent analyticsEvent)
    {
        var receivers = consent.IsRefused() ? analyticsEvent.ToSdks & AnalyticsSdkIdFlags.Default : analyticsEvent.ToSdks;
        foreach (var wrapper in wrappers.Value)
        {
            if ((wrapper.IdFlag & receivers) == 0)
                continue;
            try
            {
                wrapper.SendEvent(analyticsEvent);
            }
            catch (Exception error)
            {
                CoreLogger.LogException(error, "Global");
            }
        }
    }
}
