using Core.Analytics;
using Nelvora.Core.Signals;
using Nelvora.Game.Outside;

namespace Nelvora.Game.Analytics;

/// <summary>For services that tell what players do.</summary>
public abstract class AnalyticsServiceBase(OutsideServices outside) : GameService
{
    private readonly AnalyticsWrapperSender _sender = new(outside);

    protected IAnalyticsEvent CreateEvent(string name, AnalyticsSdkIdFlags toSdks = AnalyticsSdkIdFlags.Default)
    {
        var analyticsEvent = new AnalyticsEvent(name, toSdks: toSdks);
        analyticsEvent.ReadyToSend += Deliver;
        return analyticsEvent;
    }

    private void Deliver(IAnalyticsEvent analyticsEvent)
    {
        analyticsEvent.ReadyToSend -= Deliver;
        _sender.SendEvent(analyticsEvent);
    }
}
