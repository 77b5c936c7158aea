using Core.QZCore.Analytics.AnalyticsWrapper;
using Logger.Services;

namespace Core.Analytics;

/// <summary>Creates analytics events. Each already has the player's data, and knows the service that sends it.</summary>
public sealed class EventMaker(IAnalyticsWrapperSender sender, IAnalyticsEventDecorator decorator, IAnalyticsFlushImmediate flush)
{
    private const string Tag = "Analytics";

    /// <summary>For the few events that are sent without additional data.</summary>
    public EventMaker WithoutDecoration => With(new NoDecoration());

    /// <summary>For reports with less data about the player, or more.</summary>
    public EventMaker With(IAnalyticsEventDecorator other) => new(sender, other, flush);

    public IAnalyticsEvent CreateEvent(string name, AnalyticsSdkIdFlags toSdks = AnalyticsSdkIdFlags.Default) =>
        RegisterEvent(new AnalyticsEvent(name, flush.FlushImmediately, toSdks));

    /// <summary>Used for an event that was created elsewhere. It can be sent again afterwards.</summary>
    public T RegisterEvent<T>(T analyticsEvent) where T : IAnalyticsEvent
    {
        analyticsEvent.ReadyToSend += Deliver;
        try
        {
            decorator.DecorateEvent(analyticsEvent);
        }
        catch (Exception error)
        {
            CoreLogger.LogError($"Failed to decorate event, event: {analyticsEvent.Name} Error: {error}", Tag);
        }
        return analyticsEvent;
    }

    private void Deliver(IAnalyticsEvent analyticsEvent)
    {
        analyticsEvent.ReadyToSend -= Deliver;
        sender.SendEvent(analyticsEvent);
    }

    private sealed class NoDecoration : IAnalyticsEventDecorator
    {
        public void DecorateEvent(IAnalyticsEvent analyticsEvent) { }
    }
}
