using Nelvora.Game.Analytics;

namespace Core.Analytics;

/// <summary>The base of services that report players' actions.</summary>
public abstract class AnalyticsServiceBase(EventMaker events) : GameService
{
    protected IAnalyticsEvent CreateEvent(string name, AnalyticsSdkIdFlags toSdks = AnalyticsSdkIdFlags.Default) => events.CreateEvent(name, toSdks);
    protected T RegisterEvent<T>(T analyticsEvent) where T : IAnalyticsEvent => events.RegisterEvent(analyticsEvent);

    /// <param name="name">The event's name.</param>
    /// <param name="button">The button that the player has pressed.</param>
    /// <param name="content">What the screen said at that moment.</param>
    protected IAnalyticsEvent Choice(string name, ButtonType button, string content) => CreateEvent(name)
        .AddParam("button_type", $"{button}").AddParam("clicked_button", $"{button}").AddParam("content", content).AddParam("reason", content);
}
