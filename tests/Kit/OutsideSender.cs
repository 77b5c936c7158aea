using Core.Analytics;
using Core.QZCore.Analytics.AnalyticsWrapper;
using Nelvora.Game.Outside;

namespace Nelvora.Tests;

/// <summary>Gives events straight to the collectors, for whoever has no pipeline around him.</summary>
public sealed class OutsideSender(OutsideServices outside) : IAnalyticsWrapperSender
{
    public void SendEvent(IAnalyticsEvent analyticsEvent) => outside.Call("analytics", analyticsEvent.Name, analyticsEvent.AsDictionary());
}
