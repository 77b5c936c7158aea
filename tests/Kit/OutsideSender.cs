using Core.Analytics;
using Core.QZCore.Analytics.AnalyticsWrapper;
using Nelvora.Game.Outside;

namespace Nelvora.Tests;

/// <summary>Sends events directly to the collectors, for tests without the whole pipeline.</summary>
public sealed class OutsideSender(OutsideServices outside) : IAnalyticsWrapperSender
{
    public void SendEvent(IAnalyticsEvent analyticsEvent) => outside.Call("analytics", analyticsEvent.Name, analyticsEvent.AsDictionary());
}
