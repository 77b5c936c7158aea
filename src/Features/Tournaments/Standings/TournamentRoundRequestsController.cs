using Nelvora.Game.Replication;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.LiveOps.Runtime.Modules.LiveOps.Runtime.Signals;
using Quillfen.Nelvora.OfflineMode;
using Quillfen.Nelvora.States;
using RealtimeNotification.Runtime.WebsocketRequests;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>Asks the backend to move the player between rounds. The answer to each is how the round then stands.</summary>
public interface ITournamentRoundRequestsController
{
    void End();
    void Initialize(string eventId, string requestTopic);

    /// <summary>Joins the next round, as soon as the backend knows all that the player has.</summary>
    void QueueEnrollRequest();

    /// <summary>Tells the backend that the player has finished a round. Without a connection, this is sent as soon as there is one.</summary>
    void SendEndRoundRequest();
    void SendGetLastEventState();
}

public sealed class TournamentRoundRequestsController(IWebsocketRequestService requests, IStateReplicationLoop replication, IOfflineService offline)
    : ITournamentRoundRequestsController
{
    private const string EnrollAction = "enroll", EventIdKey = "eventId";

    private readonly Listeners _signals = new();
    private string _eventId = "", _topic = "";

    /// <summary>The request that was made without a connection.</summary>
    private string? _unsent;

    public void Initialize(string eventId, string requestTopic)
    {
        _eventId = eventId;
        _topic = requestTopic;
        _signals.Listen<OfflineModeSyncSignal>(SendUnsent);
        _signals.Listen<WebSocketConnectedSignal>(SendUnsent);
    }

    public void QueueEnrollRequest()
    {
        replication.QueuePostStateReplication(() => Send(EnrollAction));
        SignalBus.Get<ReplicateStateToBackendSignal>().Invoke();
    }

    public void SendEndRoundRequest() => replication.QueueOnceSaved(() => Send(TournamentLiveOpConst.Claim));
    public void SendGetLastEventState() => SignalBus.Get<GetLiveOpsStateDataSignal>().Invoke([_eventId]);
    public void End() => _signals.End();

    private void SendUnsent()
    {
        if (_unsent is { } action)
            Send(action);
    }

    private void Send(string action)
    {
        _unsent = offline.IsOffline ? action : null;
        if (offline.IsOffline)
            return;
        if (action == EnrollAction)
            SignalBus.Get<TournamentEnrollSentSignal>().Invoke(_eventId);
        else
            SignalBus.Get<TournamentClaimSentSignal>().Invoke(_eventId);
        requests.SendWithExtraData(_topic, action, new JObject(), new() { [EventIdKey] = _eventId });
    }
}
