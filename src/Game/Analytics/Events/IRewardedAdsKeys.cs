namespace Core.Analytics;

/// <summary>Knows how the player stands with videos.</summary>
public interface IRewardedAdsKeys
{
    /// <summary>The price of the loaded advertisement for one showing, in dollars.</summary>
    double CurrentEcpm { get; }

    /// <summary>Adds that to an event about a place that offers one.</summary>
    IAnalyticsEvent GetAnalyticsPayload(IAnalyticsEvent analyticsEvent, string? placementName);
}
