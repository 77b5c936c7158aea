using Core.Signal;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.Common.Common.Signal;
using Quillfen.Nelvora.Configuration;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.Liveops.RunTime;
using Quillfen.Nelvora.LiveOps.Runtime.Modules.LiveOps.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime.Modules.LiveOps.Runtime.Signals;
using Quillfen.Nelvora.Login;
using Quillfen.Nelvora.OfflineMode;
using RealtimeNotification.Runtime;
using RealtimeNotification.Runtime.Channel;
using RealtimeNotification.Runtime.WebsocketRequests;

namespace Quillfen.Nelvora.Liveops.Migration;

/// <summary>Everything timed that the backend has for the player; also what the device keeps of it.</summary>
public sealed class AllEventsResponse
{
    public List<LiveOpResponse>? events;

    /// <summary>Unparsed: each entry is read separately, so that a broken one doesn't affect the others.</summary>
    public JArray? promotions;
}

public sealed record UpdateLiveOpCacheAfterActivationPayload(string EventId, string EventType, ILiveOpData Data);

/// <summary>The backend has accepted the player in an event, and sent more data about it.</summary>
public sealed class UpdateLiveOpCacheAfterActivationSignal : Signal<UpdateLiveOpCacheAfterActivationPayload>;

public interface ILiveOpsDataFetcherService
{
    /// <summary>Asks for the whole list. Nothing happens before the login.</summary>
    Task UpdateLiveOpsAsync();

    /// <summary>Reads the list that the device keeps.</summary>
    Task<LiveOpResponse?> GetCachedEventAsync(string eventId);

    /// <summary>Puts single events into the list that the device keeps, if it keeps one.</summary>
    Task UpdateCachedEventsAsync(List<LiveOpResponse> updatedEvents);
}

/// <summary>Reads the backend's offers, and passes them on to the features that sell them.</summary>
public interface IPromotionList
{
    void Announce(JArray promotions);
}

/// <summary>Brings the list of events to those who run them. Without a connection it is the one that came last.</summary>
public sealed class LiveOpsDataFetcherService(
    IWebsocketRequestService requests, ILogger logger, ILoginService login, IPromotionList promotions, IWebSocketChannelService channels,
    IOfflineService offline, IOfflineStorageService offlineStorage, IWebSocketEvents line, ILiveOpRegistry[] registries)
    : GameService, ILiveOpsDataFetcherService
{
    private const string EventsTopicName = "events", GetAllEvents = "getAllEvents", EventsById = "eventsById", StatesTopic = "liveops-service";
    private const string Tag = "live-ops";
    private const double FirstWaitSeconds = 0.01, LongestWaitSeconds = 1;

    /// <summary>
    /// The events as they are stored, or will be once writing has finished. The object is replaced, never changed,
    /// since other code may still be reading it.
    /// </summary>
    private AllEventsResponse? _kept;

    private bool _hasAsked;

    public override Task InitializeAsync()
    {
        line.OnOpen += OnOpen;
        Listen<OnAuthenticationFinishedSignal>(Begin);
        Listen<UpdateProfileConfigurationsSignal>(Update);
        Listen<UpdateLiveOpsSignal>(Update);
        Listen<GetLiveOpsStateDataSignal>(AskForStates);
        Listen<UpdateLiveOpCacheAfterActivationSignal>(KeepActivated);
        channels.Subscribe<LiveOpsResponse>(StatesTopic, OnStates);
        return Task.CompletedTask;
    }

    public override Task DeinitializeAsync()
    {
        line.OnOpen -= OnOpen;
        channels.Unsubscribe<LiveOpsResponse>(StatesTopic, OnStates);
        return base.DeinitializeAsync();
    }

    public async Task UpdateLiveOpsAsync()
    {
        if (!login.IsLoggedIn)
            return;
        try
        {
            if (await (offline.IsOffline ? Kept() : Fetch()) is not { } all)
                return;
            if (all.events != null)
                SignalBus.Get<LiveOpsDataFetchedSignal<LiveOpsResponse>>().Invoke(new LiveOpsResponse { events = all.events });
            if (all.promotions != null)
                promotions.Announce(all.promotions);
            await UntilRegistered();
            SignalBus.Get<AllEventsUpdatedSignal>().Invoke();
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            logger.Error($"Unexpected error while processing all events: {error}", Tag);
        }
    }

    public async Task<LiveOpResponse?> GetCachedEventAsync(string eventId) => (await Kept())?.events?.Find(one => one.eventId == eventId);

    public async Task UpdateCachedEventsAsync(List<LiveOpResponse> updatedEvents)
    {
        try
        {
            if (await Kept() is not { events: { } known } kept)
                return;
            var events = known.ToList();
            foreach (var updated in updatedEvents)
            {
                var place = events.FindIndex(one => one.eventId == updated.eventId);
                if (place < 0)
                    events.Add(updated);
                else
                    events[place] = updated;
            }
            await Keep(new AllEventsResponse { events = events, promotions = kept.promotions });
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            logger.Error($"Error updating cached events: {error}", Tag);
        }
    }

    private void Update() => UpdateLiveOpsAsync().Forget();

    private void Begin()
    {
        _hasAsked = true;
        Update();
    }

    private void OnOpen() => CatchUp().Forget();

    /// <summary>
    /// Messages that the backend sends by itself, such as the start of an event, are lost while the connection is down. So the game
    /// asks for all events after each reconnection.
    /// </summary>
    private async Task CatchUp()
    {
        // Let the connection send the messages first that have waited for it.
        await Wait.NextFrame();
        if (_hasAsked && !offline.IsOffline)
            Update();
    }

    private async Task<AllEventsResponse?> Fetch()
    {
        var answer = await requests.Request<AllEventsResponse>(EventsTopicName, GetAllEvents, new JObject(), timeout: 5, retryCount: 3);
        if (answer is not { IsSuccess: true, Data: { } all })
            return null;
        Keep(all).Forget();
        return all;
    }

    private async Task<AllEventsResponse?> Kept()
    {
        if (_kept == null)
        {
            var stored = await offlineStorage.GetDataAsync<AllEventsResponse>(OfflineStorageType.AllEvents);
            // Another caller may have loaded the events in the meantime.
            _kept ??= stored;
        }
        return _kept;
    }

    private Task Keep(AllEventsResponse all)
    {
        _kept = all;
        return offlineStorage.SaveDataAsync(OfflineStorageType.AllEvents, all);
    }

    private async Task UntilRegistered()
    {
        using var enough = new CancellationTokenSource();
        await Wait.RealSeconds(FirstWaitSeconds, enough.Token);
        await Task.WhenAny(
            Wait.RealSeconds(LongestWaitSeconds, enough.Token),
            Wait.Until(() => Array.TrueForAll(registries, static registry => !registry.DuringRegistration), enough.Token));
        await enough.CancelAsync();
    }

    private void AskForStates(List<string> events) => requests.Send(EventsTopicName, EventsById, new { events });

    private void OnStates(LiveOpsResponse? states)
    {
        SignalBus.Get<OnLiveOpsStateDataUpdatedSignal<LiveOpsResponse>>().Invoke(states);
        if (states?.events is { } events)
            UpdateCachedEventsAsync(events).Forget();
    }

    private void KeepActivated(UpdateLiveOpCacheAfterActivationPayload activated)
    {
        try
        {
            var entry =
                new LiveOpResponse { eventId = activated.EventId, eventType = activated.EventType, data = JObject.FromObject(activated.Data) };
            UpdateCachedEventsAsync([entry]).Forget();
        }
        catch (Exception error)
        {
            logger.Error($"Failed to update cached LiveOp data after activation for event {activated.EventId}: {error}", Tag);
        }
    }
}
