namespace Nelvora.Game.Replication;

/// <summary>The player's state is to be stored at the backend now.</summary>
public sealed class ReplicateStateToBackendSignal : Signal;
