using Data.DataBaseNS;
using FeatureToggles.Runtime;
using Modules.Core.Scripts.Stats;
using Nelvora.Game.Analytics;
using Nelvora.Game.Outside;

namespace Nelvora.Game.Returning;

/// <summary>Asks the player for an opinion of the game. Players who like it are led to the store's review.</summary>
public sealed class ReviewService(OutsideServices outside, IConfigDefaultsService defaults, KVTAnalytics sessions, AppCycleAnalyticsService analytics)
{
    /// <summary>
    /// True after certain levels. With the toggle new_rate_us_flow another system was to ask; this game has none, so then nothing asks.
    /// </summary>
    private bool IsDue => !defaults.GetToggle("new_rate_us_flow") && RateUsConfigData.Instance.model.progressListToShow.Contains(PlayerData.Progress);

    public Task TryShowRateUs() => IsDue ? Presents.Open(RateUsPopUp.ScreenName, new()) : Task.CompletedTask;

    public void OnNoButtonClicked(int rate) => ReportChoice(rate, choice: false);

    public void OnYesButtonClicked(int rate)
    {
        ReportChoice(rate, choice: true);
        outside.Report("reviews", "review flow launched");
    }

    private void ReportChoice(int rate, bool choice)
    {
        var (session, level) = (sessions.UserData.AmountSession, sessions.UserData.PlayCount);
        sessions.LogRateUsChoice(session, level, rate, choice);
        analytics.SendRateUsChoice(session, level, rate, choice);
    }
}
