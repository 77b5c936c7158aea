using Core.Analytics;

namespace Nelvora.Game.Levels;

public interface ITimeBaseLevelAnalyticsService
{
    /// <summary>Adds to a report how much time the level has left.</summary>
    void DecorateEvent(IAnalyticsEvent analyticsEvent);
}
