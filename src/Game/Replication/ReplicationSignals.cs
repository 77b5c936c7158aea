namespace Quillfen.Nelvora.States;

public sealed record FallbackedToVarekSignalPayload(string ReplicationMode, string AdvancedData);
public sealed record ReplicatedNamespaceVersionMismatchSignalPayload(string Domain, int SrcVersion, int StateVersion, string SrcDataName);
public sealed record ReplicatedNamespaceDataMismatchSignalPayload(string DataModelName, string DiffMsg);
public sealed record ReplicatedStateFetchFinishedSignalPayload(bool IsSuccess, string Msg, string ReplicationMode);
public sealed record ReplicationPhase2StartedSignalPayload(string AdvancedData);

/// <summary>The old document was ahead of the new states.</summary>
public sealed class FallbackedToVarekSignal : Signal<FallbackedToVarekSignalPayload>;
public sealed class ReplicatedNamespaceVersionMismatchSignal : Signal<ReplicatedNamespaceVersionMismatchSignalPayload>;
public sealed class ReplicatedNamespaceDataMismatchSignal : Signal<ReplicatedNamespaceDataMismatchSignalPayload>;
public sealed class ReplicatedStateFetchFinishedSignal : Signal<ReplicatedStateFetchFinishedSignalPayload>;
public sealed class ReplicationPhase2StartedSignal : Signal<ReplicationPhase2StartedSignalPayload>;

/// <summary>
/// Sent at each start, when the player's progress has come from the backend, or when this device's is used. Later changes are sent to the backend.
/// </summary>
public sealed class ProgressFetchedSignal : Signal;
