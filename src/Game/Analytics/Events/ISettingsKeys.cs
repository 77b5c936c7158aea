namespace Core.Analytics;

/// <summary>Additional values for reports about the settings.</summary>
public interface ISettingsKeys
{
    /// <summary>Adds the player's accounts at social networks.</summary>
    void AddSocialData(IAnalyticsEvent stat);

    void AddLevelClock(IAnalyticsEvent stat);
}
