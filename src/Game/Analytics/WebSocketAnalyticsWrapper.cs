/*
 * Filters analytics events by a configured list of names and sends the matching ones as JSON-ready
 * payloads over the websocket. SendEvent queues everything until the authentication signal
 * arrives; the handler then reads the list and passes the queue through SendEvent again, in order
 * of arrival. Message builds the body at the moment of sending.
 */
using Core.Signal;
using Data.DataBaseNS;
using FeatureToggles.Runtime;
using Nelvora.Core.Foundation;
using Nelvora.Core.Signals;
using Newtonsoft.Json;
using Quillfen.Nelvora.Login;
using RealtimeNotification.Runtime.WebsocketRequests;

namespace Core.Analytics;

public sealed record PayloadData(
    [property: JsonProperty("event")] string Event, [property: JsonProperty("user_id")] string UserId, [property: JsonProperty("msg")] Dictionary<string, object> Msg);

public sealed record WebSocketPayload([property: JsonProperty("type")] string Type, [property: JsonProperty("data")] PayloadData Data);

/// <summary>Tells the game's own backend of the events that it wants to hear. Those from before the login wait for it.</summary>
public sealed class WebSocketAnalyticsWrapper(
    IWebsocketRequestService requests, IConfigDefaultsService configDefaults, IUserInfo user, ILoginService login, ITimeProvider time) : GameService
{
    private readonly Queue<IAnalyticsEvent> _waiting = [];
    /// <summary>
    /// Null means that the login hasn't finished, and that is what makes SendEvent queue.
    /// </summary>
    private HashSet<string>? _whitelist;

    public override Task InitializeAsync()
    {
        Listen<OnAuthenticationFinishedSignal>(OnAuthenticationFinished);
        return Task.CompletedTask;
    }

    public void SendEvent(IAnalyticsEvent analyticsEvent)
    {
        if (_whitelist == null)
            _waiting.Enqueue(analyticsEvent);
        else if (_whitelist.Contains(analyticsEvent.Name))
            requests.Send("clientAnalyticsEvents", "send", new WebSocketPayload("clientAnalyticsEvent", new(analyticsEvent.Name, user.UserId, Message(analyticsEvent))));
    }

    private void OnAuthenticationFinished()
    {
        SignalBus.Get<OnAuthenticationFinishedSignal>().Unsubscribe(OnAuthenticationFinished);
        // Has to be set before the queue is emptied: with null, SendEvent would put each event
        // back and the loop would never end. Names must match exactly, as spaces around the commas
        // aren't trimmed.
        _whitelist = [.. configDefaults.GetClientDefault("websocket_analytics_whitelist", "").Split(',')];
        while (_waiting.TryDequeue(out var analyticsEvent))
            SendEvent(analyticsEvent);
    }

    /// <summary>With what every event tells. A kept one has its own time already.</summary>
    private Dictionary<string, object> Message(IAnalyticsEvent analyticsEvent)
    {
        // Copied into a new dictionary, with null values turned into empty text. Below, plain
        // assignments overwrite what the event brought along, while TryAdd lets the event's own
        // value stand.
        var message = analyticsEvent.AsDictionary().ToDictionary(entry => entry.Key, entry => entry.Value ?? "");
        message["app_name"] = GameConfiguration.AppName;
        message.TryAdd("client_time", new DateTimeOffset(time.UtcNow).ToUnixTimeMilliseconds());
        message["written_by"] = "client";
        message["app_version"] = EngineApplication.Version;
        if (login.ProfileInformation is { Id.Length: > 0 } profile)
        {
            message["profile"] = profile.Id;
            message.TryAdd("profile_version", profile.Version);
        }
        if (PlayerData.InitialProfile is { Length: > 0 } initialProfile)
            message["initial_profile"] = initialProfile;
        return message;
    }
}
