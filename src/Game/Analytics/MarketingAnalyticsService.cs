/*
 * Reports a few milestones of the player to advertising services, which are chosen for each event
 * by flags. Plain milestones go through Send to AppsFlyer alone, while a login and one particular
 * level reach further services. The decorator given to the base class adds the level, so the
 * methods don't add it themselves.
 */
using Core.Analytics;
using Core.QZCore.Analytics.AnalyticsWrapper;
using Data.DataBaseNS;

namespace Modules.Core.Scripts.Stats;

/// <summary>Reports to the advertising services which new players stay. These reports only include the player's level.</summary>
public sealed class MarketingAnalyticsService(EventMaker events) : AnalyticsServiceBase(events.With(new MarketingAnalyticsEventDecorator()))
{
    private const AnalyticsSdkIdFlags WithFacebook = AnalyticsSdkIdFlags.AppsFlyer | AnalyticsSdkIdFlags.FB;

    /// <summary>Players who reach this level are valuable, so the advertising service is told to look for similar ones.</summary>
    private const int LevelForFacebook = 85;

    public void SendLoginToExistingUser() =>
        CreateEvent("login_to_existing_user", WithFacebook | AnalyticsSdkIdFlags.Firebase).Send(flushImmediately: true);
    public void SendConsentToEula() => Send("consent_to_eula");
    public void SendFTUEComplete() => Send("ftue_complete");
    public void SendLevelComplete(int level) => CreateEvent($"level_{level}_complete", GetSDKForLevelComplete(level)).Send();
    public void SendDailyPuzzleStarted() => Send("daily_puzzle");
    public void SendDailyPuzzleWin() => Send("daily_puzzle_win");
    public void SendLifeFinished() => Send("LifeFinished");

    public void SendAdImpression(float revenue, string adFormat) =>
        CreateEvent("ad_watched_complete", AnalyticsSdkIdFlags.AppsFlyer).AddParam("value", revenue).AddParam("ad_format", adFormat).Send();

    /// <summary>
    /// Compares for equality, not for a minimum: level 85 goes to AppsFlyer and Facebook, but 84
    /// and 86 go to AppsFlyer alone.
    /// </summary>
    private static AnalyticsSdkIdFlags GetSDKForLevelComplete(int level) => level == LevelForFacebook ? WithFacebook : AnalyticsSdkIdFlags.AppsFlyer;

    private void Send(string name) => CreateEvent(name, AnalyticsSdkIdFlags.AppsFlyer).Send();

    private sealed class MarketingAnalyticsEventDecorator : IAnalyticsEventDecorator
    {
        /// <summary>
        /// The reported level is one above the stored progress: a progress of 84 is sent as 85.
        /// </summary>
        public void DecorateEvent(IAnalyticsEvent analyticsEvent) => analyticsEvent.AddParam("level", PlayerData.Progress + 1);
    }
}
