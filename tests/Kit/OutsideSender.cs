/*
 * Stands in for the sender and its helpers, so that analytics code can run against recorded or
 * given outside services alone. Events go straight to OutsideServices under "analytics",
 * undecorated and with no name blacklisted.
 */
using Core;
using Core.Analytics;
using Core.QZCore.Analytics.AnalyticsWrapper;
using Nelvora.Core.Contracts;
using Nelvora.Game.Analytics;
using Nelvora.Game.Outside;

namespace Nelvora.Tests;

/// <summary>Sends events directly to the collectors, for tests without the whole pipeline. Nobody has objected to anything.</summary>
public sealed class OutsideSender(OutsideServices? outside = null)
    : IAnalyticsWrapperSender, IAnalyticsEventDecorator, IAnalyticsFlushImmediate, IFirebaseBlacklistService, IConversionService, ICcpaConsentProvider
{
    /// <summary>
    /// Sessions begun from one sender share this, so a test can follow events across several
    /// sessions.
    /// </summary>
    private readonly OutsideServices _outside = outside ?? new();

    public EventMaker Events => new(this, this, this);
    public bool FlushImmediately => false;

    /// <summary>A new session begins.</summary>
    public KVTAnalytics BeginSession() => new(new DefaultTimeProvider(), _outside, this, this, this);

    public void SendEvent(IAnalyticsEvent analyticsEvent) => _outside.Call("analytics", analyticsEvent.Name, analyticsEvent.AsDictionary());
    public void DecorateEvent(IAnalyticsEvent analyticsEvent) { }
    public bool IsIncludedInBlacklist(string eventName) => false;
    public void OnLevel(LevelStatus status) { }
    public void OnInAppPurchase(double revenue, string currency) { }
    /// <summary>
    /// The callback is never invoked, so whatever a caller does with the converted amount doesn't
    /// happen here.
    /// </summary>
    public void ConvertCurrency(string currency, double revenue, Action<double> callback) { }
    public bool CcpaOptedIn() => true;
    public bool CcpaEligible() => false;
}
