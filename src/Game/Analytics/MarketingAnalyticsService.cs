using Nelvora.Game.Outside;

namespace Nelvora.Game.Analytics;

/// <summary>Tells the service that brings new players what they come to.</summary>
public sealed class MarketingAnalyticsService(OutsideServices outside)
{
    public void SendAdImpression(float revenue, string adFormat) => outside.Report("marketing", "ad_watched_complete", new { value = revenue, ad_format = adFormat });
    public void SendLifeFinished() => outside.Report("marketing", "LifeFinished");
    public void SendLoginToExistingUser() => outside.Report("marketing", "login_to_existing_user");
    public void SendConsentToEula() => outside.Report("marketing", "consent_to_eula", new { value = 1 });
}
