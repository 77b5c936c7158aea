namespace Nelvora.Game.Masters;

public enum NelvoMasterJoinState { NotDetermined, Joined, NotJoined }

/// <summary>What prices and levels ask of the masters' journeys. A game without that feature has nobody to answer.</summary>
public interface INelvoMasterService
{
    NelvoMasterJoinState GetNelvoMasterJoinState();

    /// <summary>Attempts were once counted apart for the masters: what is left of that count, or -1.</summary>
    int OldAttemptCount { get; set; }
}
