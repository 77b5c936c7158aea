/*
 * Sends whitelisted events as JSON payloads over the websocket. The first finished login fills the
 * whitelist and then opens the base class's queue, so events from before the login are also
 * checked against the list and get the user id known at sending time.
 */
using Core.Signal;
using FeatureToggles.Runtime;
using Newtonsoft.Json;
using Quillfen.Nelvora.Login;
using RealtimeNotification.Runtime.WebsocketRequests;

namespace Core.Analytics;

/// <summary>
/// The JsonProperty names are what goes over the wire, so the C# names can change without changing
/// the message.
/// </summary>
public sealed record PayloadData(
    [property: JsonProperty("event")] string Event, [property: JsonProperty("user_id")] string UserId,
    [property: JsonProperty("msg")] Dictionary<string, object?> Msg);

public sealed record WebSocketPayload([property: JsonProperty("type")] string Type, [property: JsonProperty("data")] PayloadData Data);

/// <summary>Sends events to the game's own backend, which says which ones it wants. Events from before the login wait for it.</summary>
public sealed class WebSocketAnalyticsWrapper(
    IWebsocketRequestService requests, IConfigDefaultsService configDefaults, IUserInfo user, AnalyticsWrapperUtil util) : AnalyticsWrapperBase
{
    private HashSet<string> _whiteListAnalytics = [];

    public override AnalyticsSdkIdFlags IdFlag => AnalyticsSdkIdFlags.WebSocketAnalytics;

    public override Task InitializeAsync()
    {
        Listen<OnAuthenticationFinishedSignal>(OnAuthenticationFinished);
        return Task.CompletedTask;
    }

    protected override void DoSendEvent(IAnalyticsEvent analyticsEvent)
    {
        // With an empty whitelist nothing is sent; events that aren't listed are dropped, not
        // kept.
        if (analyticsEvent.Name.Length == 0 || !_whiteListAnalytics.Contains(analyticsEvent.Name))
            return;
        // AnalyticsEvent returns its own dictionary here, not a copy, so the added defaults and
        // emptied nulls stay in the event.
        var map = analyticsEvent.AsDictionary();
        util.AddDefaultParams(map, clientIndex: null);
        AnalyticsWrapperUtil.NullsCleaner(map);
        // A stored event may belong to the device's previous player.
        var player = map.GetValueOrDefault("user_id") is string { Length: > 0 } known ? known : user.UserId;
        requests.Send("clientAnalyticsEvents", "send", new WebSocketPayload("clientAnalyticsEvent", new(analyticsEvent.Name, player, map)));
    }

    /// <summary>Only the first one counts.</summary>
    private void OnAuthenticationFinished()
    {
        if (Initialized)
            return;
        // The list must be filled before Initialize, which sends the queue through DoSendEvent;
        // the other way round, the waiting events would all be dropped.
        if (configDefaults.GetClientDefault("websocket_analytics_whitelist", "") is { Length: > 0 } names)
            _whiteListAnalytics = [.. names.Split(',')];
        Initialize();
    }
}
