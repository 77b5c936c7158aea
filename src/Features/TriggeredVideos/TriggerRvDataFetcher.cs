/*
 * Asks over the websocket for the video offers once the loading panel is gone, and passes the
 * first answer that has data on as a TriggerRvDataFetched signal. Each change to a mode other than
 * offline repeats the request while no such answer has come. Two flags hold the state: _listens
 * keeps the subscription single, and _received ends the repeated requests and the handling of
 * answers.
 */
using Core.Signal;
using Newtonsoft.Json;
using Quillfen.Nelvora.OfflineMode;
using RealtimeNotification.Runtime.Channel;
using RealtimeNotification.Runtime.WebsocketRequests;

namespace Nelvora.Features.TriggeredVideos;

public sealed record RvPayload([property: JsonProperty("data")] RVConfiguration? Data);

/// <summary>Asks the backend for the offers of this run, again and again until they come.</summary>
public sealed class TriggerRvDataFetcher(IWebsocketRequestService requests, IWebSocketChannelService channels) : GameService
{
    private const string ResponseTopic = "triggersRv", RequestAction = "getAdditionalConfig";

    private bool _received, _listens;

    public override Task InitializeAsync()
    {
        Listen<OfflineModeChangedSignal>(OnOfflineStateChanged);
        Listen<LoadingPanelDisableSignal>(OnLoaded);
        return Task.CompletedTask;
    }

    public override Task DeinitializeAsync()
    {
        channels.Unsubscribe<RvPayload>(ResponseTopic, OnRvConfigurationReceived);
        return base.DeinitializeAsync();
    }

    private void OnLoaded()
    {
        if (_listens)
            return;
        _listens = true;
        // Subscribed before the request goes out, so that a quick answer already finds its
        // handler.
        channels.Subscribe<RvPayload>(ResponseTopic, OnRvConfigurationReceived);
        Request();
    }

    private void OnOfflineStateChanged(GameplayMode mode)
    {
        if (mode != GameplayMode.Offline && !_received)
            Request();
    }

    private void Request() => requests.Send(
        "minigame",
        RequestAction,
        new { eventId = ResponseTopic, eventType = ResponseTopic, ttl = 0, chapterId = "c1", topic = ResponseTopic });

    private void OnRvConfigurationReceived(RvPayload payload)
    {
        // An answer without data leaves _received false, so the next return online asks again.
        // After one with data, later answers are dropped and the signal isn't sent twice.
        if (_received || payload.Data is not { } configuration)
            return;
        _received = true;
        SignalBus.Get<TriggerRvDataFetched>().Invoke(configuration);
    }
}
