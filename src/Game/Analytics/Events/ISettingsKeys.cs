namespace Core.Analytics;

/// <summary>What reports of the settings tell besides.</summary>
public interface ISettingsKeys
{
    /// <summary>Who the player is to others.</summary>
    void AddSocialData(IAnalyticsEvent told);

    void AddLevelClock(IAnalyticsEvent told);
}
