using Core.Analytics;
using Nelvora.Core.Signals;
using Nelvora.Core.StartUp;
using Nelvora.Game.Outside;

namespace Nelvora.Game.Analytics;

/// <summary>For services that tell what players do.</summary>
public abstract class AnalyticsServiceBase : GameService
{
    private readonly EventMaker _events;

    protected AnalyticsServiceBase(EventMaker events) => _events = events;

    /// <summary>For those that don't take an <see cref="EventMaker"/> yet.</summary>
    protected AnalyticsServiceBase(OutsideServices outside) : this(NelvoApplication.RootContext?.Container.TryResolve<EventMaker>() ?? new EventMaker(new OutsideSender(outside)))
    {
    }

    protected IAnalyticsEvent CreateEvent(string name, AnalyticsSdkIdFlags toSdks = AnalyticsSdkIdFlags.Default) => _events.CreateEvent(name, toSdks);
    protected T RegisterEvent<T>(T analyticsEvent) where T : IAnalyticsEvent => _events.RegisterEvent(analyticsEvent);

    /// <param name="name">Of the event.</param>
    /// <param name="button">What the player has pressed.</param>
    /// <param name="content">What he was told meanwhile.</param>
    protected IAnalyticsEvent Choice(string name, ButtonType button, string content) => CreateEvent(name)
        .AddParam("button_type", $"{button}").AddParam("clicked_button", $"{button}").AddParam("content", content).AddParam("reason", content);
}
