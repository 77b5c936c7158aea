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

    /// <param name="name">Of the event.</param>
    /// <param name="button">What the player has pressed.</param>
    /// <param name="content">What he was told meanwhile.</param>
    protected IAnalyticsEvent Choice(string name, ButtonType button, string content) => CreateEvent(name)
        .AddParam("button_type", $"{button}").AddParam("clicked_button", $"{button}").AddParam("content", content).AddParam("reason", content);

    private void Deliver(IAnalyticsEvent analyticsEvent)
    {
        analyticsEvent.ReadyToSend -= Deliver;
        _sender.SendEvent(analyticsEvent);
    }
}
