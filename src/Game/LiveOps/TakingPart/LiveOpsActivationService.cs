using FeatureToggles.Runtime;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.Liveops.Migration;
using Quillfen.Nelvora.LiveOps.Runtime.Modules.LiveOps.Runtime.Signals;
using Quillfen.Nelvora.OfflineMode;
using Quillfen.Nelvora.States;
using RealtimeNotification.Runtime;
using RealtimeNotification.Runtime.Channel;
using RealtimeNotification.Runtime.Signals;
using RealtimeNotification.Runtime.WebsocketRequests;

namespace Quillfen.Nelvora.LiveOps.Runtime;

/// <summary>Tells the backend that the player enters an event, and that the player's part in it is over.</summary>
public interface ILiveOpsActivationService
{
    /// <summary>Returns the event's data from the backend's answer.</summary>
    /// <param name="timeout">In seconds.</param>
    Task<WebsocketRequestResult<T>> ActivateLiveOps<T>(string id, string? parentId, float timeout);

    /// <summary>From now on the event doesn't begin again.</summary>
    /// <param name="completed">Whether the player did all there was to do.</param>
    void DeactivateLiveOps(string id, string? parentId, bool completed);

    /// <summary>Lets the device keep what an activation has brought.</summary>
    void UpdateCachedLiveOpDataAfterActivation<T>(string eventId, string eventType, T data) where T : ILiveOpData;
}

/// <param name="Data">As the caller of the activation reads it.</param>
public sealed record LiveOpsActivationData(string? EventId, bool IsActive, JToken? Data);
public sealed record LiveOpsDeactivationData(string? EventId, bool Success);
public sealed record LiveOpsDeletionData(string? EventId);

public sealed class LiveOpsActivationService(
    IWebsocketRequestService requests, IWebSocketChannelService channels, IConfigDefaultsService configDefaults, IOfflineService offline,
    IWebSocketEvents lineEvents, UnsentEnds unsentEnds, IStateReplicationLoop replicationLoop, IJsonSerializer json, ILogger logger,
    IStateReplicator states)
    : GameService, ILiveOpsActivationService
{
    public const string EventsTopicName = "events", ACTIVATION_TOPIC = "liveops-service",
        ACTIVATE_ACTION = "activate", DEACTIVATE_ACTION = "endEvent";
    public const string LIVEOPS_ACTIVATED_TOPIC = "liveopsActivation",
        DEACTIVATE_ACTIVATED_TOPIC = "onEventEnd",
        LIVEOPS_DELETED_TOPIC = "liveopsDeleted";
    private const string Tag = "live-ops";

    /// <summary>A second tap on "Join" during a slow connection waits for the same answer.</summary>
    private readonly List<(string Id, JObject Question, TaskCompletionSource<LiveOpsActivationData> Answer)> _waiting = [];

    private string Topic => configDefaults.GetClientDefault("use-adapter-service-communication", false) ? EventsTopicName : ACTIVATION_TOPIC;

    public override Task InitializeAsync()
    {
        channels.Subscribe<LiveOpsActivationData>(LIVEOPS_ACTIVATED_TOPIC, OnActivated);
        channels.Subscribe<LiveOpsDeactivationData>(DEACTIVATE_ACTIVATED_TOPIC, OnEnded);
        channels.Subscribe<LiveOpsDeletionData>(LIVEOPS_DELETED_TOPIC, OnDeleted);
        lineEvents.OnOpen += JoinAgain;
        Listen<OfflineModeSyncSignal>(JoinAgain);
        Listen<OfflineModeSyncSignal>(SendEndsOnceSaved);
        Listen<WebSocketConnectedSignal>(SendEndsOnceSaved);
        Listen<AllAcknowledgedSignal>(unsentEnds.Forget);
        Listen<WebSocketResetSessionSignal>((string _) => unsentEnds.KeepForNextStart());
        Listen<ProgressFetchedSignal>(KeepOutOfEnded);
        return Task.CompletedTask;
    }

    public override Task DeinitializeAsync()
    {
        lineEvents.OnOpen -= JoinAgain;
        channels.Unsubscribe<LiveOpsActivationData>(LIVEOPS_ACTIVATED_TOPIC, OnActivated);
        channels.Unsubscribe<LiveOpsDeactivationData>(DEACTIVATE_ACTIVATED_TOPIC, OnEnded);
        channels.Unsubscribe<LiveOpsDeletionData>(LIVEOPS_DELETED_TOPIC, OnDeleted);
        return base.DeinitializeAsync();
    }

    public async Task<WebsocketRequestResult<T>> ActivateLiveOps<T>(string id, string? parentId, float timeout)
    {
        var (question, answer) = (WithParent(new JObject { ["eventId"] = id }, parentId), new TaskCompletionSource<LiveOpsActivationData>());
        _waiting.Add((id, question, answer));
        using var patience = new CancellationTokenSource();
        try
        {
            requests.Send(Topic, ACTIVATE_ACTION, question);
            await Task.WhenAny(answer.Task, Wait.OutsideSeconds(timeout, patience.Token));
        }
        finally
        {
            _waiting.Remove((id, question, answer));
            await patience.CancelAsync();
        }
        if (answer.Task.IsCompleted)
            return await answer.Task is { IsActive: true, Data: var data } ? Read<T>(data) : Failure<T>("unable to activate", "unable_to_activate");
        AskAnew("update_liveops_on_activation_fail");
        return Failure<T>("timeout", "timeout");
    }

    public void DeactivateLiveOps(string id, string? parentId, bool completed)
    {
        var end = WithParent(new JObject { ["eventId"] = id, ["isCompleted"] = completed }, parentId);
        // Another device's states may have replaced these before the message arrives, together with the event's
        // prizes. The turn lets the backend notice that.
        if (states.Turn is { } turn)
            end["turn"] = turn;
        SignalBus.Get<EndLiveOpSentSignal>().Invoke(id);
        // Stored with the event's prizes, so that a sudden end keeps both or neither. Receiving it twice does no harm.
        unsentEnds.Add(end);
        SendEndsOnceSaved();
    }

    public void UpdateCachedLiveOpDataAfterActivation<T>(string eventId, string eventType, T data) where T : ILiveOpData
    {
        if (offline.IsOffline)
            return;
        try
        {
            SignalBus.Get<UpdateLiveOpCacheAfterActivationSignal>().Invoke(new UpdateLiveOpCacheAfterActivationPayload(eventId, eventType, data));
        }
        catch (Exception error)
        {
            logger.Error($"Failed to signal cache update for event {eventId}: {error.Message}", Tag);
        }
    }

    private static JObject WithParent(JObject payload, string? parentId)
    {
        if (!string.IsNullOrEmpty(parentId))
            payload["parentEventId"] = parentId;
        return payload;
    }

    private static WebsocketRequestResult<T> Failure<T>(string error, string shortError) => new(isSuccess: false, default, error, shortError);

    private WebsocketRequestResult<T> Read<T>(JToken? data)
    {
        var text = (data ?? JValue.CreateNull()).ToString(Formatting.Indented);
        return json.Deserialize<T>(text) is { } value
            ? new WebsocketRequestResult<T>(isSuccess: true, value, error: null, shortError: null)
            : Failure<T>("Failed to deserialize json, Json " + text, "deserialization_failed");
    }

    private void OnActivated(LiveOpsActivationData? activation)
    {
        if (activation?.EventId is not { Length: > 0 } id)
        {
            logger.Error("A activationData was received without ID", Tag);
            return;
        }
        // FindAll makes a copy, which is needed because each caller removes itself from the list when it gets the answer.
        foreach (var (_, _, answer) in _waiting.FindAll(waiting => waiting.Id == id))
            answer.TrySetResult(activation);
        if (activation.Data is { Type: not JTokenType.Null } data)
            SignalBus.Get<LiveOpsActivationReceivedSignal>().Invoke(new LiveOpsActivationReceivedPayload(id, data.ToString(Formatting.Indented)));
    }

    private void OnEnded(LiveOpsDeactivationData? _) => AskAnew("update_liveops_on_deactivate");
    private void OnDeleted(LiveOpsDeletionData? _) => AskAnew("update_liveops_on_delete");

    private void AskAnew(string toggle)
    {
        if (configDefaults.GetToggleWithDefaultValueTrue(toggle))
            SignalBus.Get<UpdateLiveOpsSignal>().Invoke();
    }

    private void JoinAgain() => RepeatQuestions().Forget();

    /// <summary>The backend's answer is lost if the connection breaks before it arrives. Joining an event twice does no harm.</summary>
    private async Task RepeatQuestions()
    {
        // Let the connection send the messages first that have waited for it.
        await Wait.NextFrame();
        foreach (var (_, question, _) in _waiting)
            requests.Send(Topic, ACTIVATE_ACTION, question);
    }

    private void KeepOutOfEnded()
    {
        foreach (var id in unsentEnds.IdsAt(states.Turn))
            SignalBus.Get<EndLiveOpSentSignal>().Invoke(id);
    }

    private void SendEndsOnceSaved() => replicationLoop.QueueOnceSaved(SendUnsent);

    private void SendUnsent()
    {
        if (offline.IsOffline)
            return;
        foreach (var end in unsentEnds.Take())
            requests.Send(Topic, DEACTIVATE_ACTION, end);
    }
}
