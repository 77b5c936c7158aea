/*
 * Builds its events with an undecorated EventMaker, so each carries only the values added here. A
 * deleted user is reported on a signal, an advertisement's revenue when SendAdImpression is
 * called.
 */
using Nelvora.Game.GameLoop.Restart;

namespace Core.Analytics;

/// <summary>Sends the few events without the usual additional data: when a player leaves, and what an advertisement has earned.</summary>
public sealed class GameAnalyticsService(EventMaker events) : AnalyticsServiceBase(events.WithoutDecoration)
{
    public override Task InitializeAsync()
    {
        Listen<UserDeletedSignal>(SendUserDeleted);
        return Task.CompletedTask;
    }

    public void SendUserDeleted(string userId, string deviceId) => CreateEvent("user_deleted")
        .AddParam("user_id", userId)
        .AddParam("client_device_id", deviceId)
        .AddParam("source", "client")
        .AddParam("reason", "succeeded")
        .Send(flushImmediately: true);

    public void SendAdImpression(float revenue, string currency)
    {
        // One impression makes two events, since the collectors differ in names and keys. The
        // second is a ValueAnalyticsEvent, from which FbAnalyticsWrapper takes value_to_sum;
        // without RegisterEvent its Send would reach nobody.
        CreateEvent("ad_impression", AnalyticsSdkIdFlags.AppsFlyer).AddParam("af_revenue", revenue).AddParam("af_currency", currency).Send();
        RegisterEvent(new ValueAnalyticsEvent("AdImpression", revenue, toSdks: AnalyticsSdkIdFlags.FB)).AddParam("fb_currency", currency).Send();
    }
}
