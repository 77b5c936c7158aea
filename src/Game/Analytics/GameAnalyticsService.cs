using Nelvora.Game.Outside;

namespace Nelvora.Game.Analytics;

/// <summary>Tells those who brought the player what the player brings.</summary>
public sealed class GameAnalyticsService(OutsideServices outside)
{
    public void SendAdImpression(float revenue, string currency)
    {
        outside.Report("marketing", "ad_impression", new { af_revenue = revenue, af_currency = currency });
        outside.Report("facebook", "AdImpression", new { value = revenue, fb_currency = currency });
    }
}
