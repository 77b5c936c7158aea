using Core.Analytics;

namespace Core.QZCore.Analytics.AnalyticsWrapper;

public interface IAnalyticsWrapperSender
{
    void SendEvent(IAnalyticsEvent analyticsEvent);
}

/// <summary>Tells with each event what is always worth knowing.</summary>
public interface IAnalyticsEventDecorator
{
    void DecorateEvent(IAnalyticsEvent analyticsEvent);
}
