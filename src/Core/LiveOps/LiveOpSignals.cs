using Nelvora.Core.Signals;
using Quillfen.Nelvora.Liveops.RunTime;

namespace Quillfen.Nelvora.LiveOps.Runtime.Modules.LiveOps.Runtime.Signals;

/// <summary>A whole list has come: <see cref="LiveOpsResponse"/> for events, or the offers.</summary>
public sealed class LiveOpsDataFetchedSignal<TResponse> : Signal<TResponse> where TResponse : class;

/// <summary>The backend has sent the state of some events.</summary>
public sealed class OnLiveOpsStateDataUpdatedSignal<TResponse> : Signal<TResponse?> where TResponse : class;

/// <summary>Requests a new list of events.</summary>
public sealed class UpdateLiveOpsSignal : Signal;

/// <summary>Asks how things stand in the events of these ids.</summary>
public sealed class GetLiveOpsStateDataSignal : Signal<List<string>>;

/// <summary>The player's part in this event is over, and the backend knows it, or will later: it doesn't begin again in this run.</summary>
public sealed class EndLiveOpSentSignal : Signal<string>;

public sealed class LiveOpEndedSignal : Signal<string>;

/// <summary>Cancels everything of this event that still waits for its turn.</summary>
public sealed class LiveOpAbortSignal : IdentitySignal<string>;

/// <summary>The kind of one more event is known.</summary>
public sealed class LiveOpsTypeInfoRegisteredSignal : Signal;

public sealed record LiveOpsActivationReceivedPayload(string EventId, string ActivationDataJson);

/// <summary>The game itself has no listener for it.</summary>
public sealed class LiveOpsActivationReceivedSignal : Signal<LiveOpsActivationReceivedPayload>;
