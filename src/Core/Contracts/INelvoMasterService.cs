namespace Nelvora.Game.Masters;

public enum NelvoMasterJoinState { NotDetermined, Joined, NotJoined }

/// <summary>What prices and levels need to know about the masters mode. Not bound in a game without that feature.</summary>
public interface INelvoMasterService
{
    NelvoMasterJoinState GetNelvoMasterJoinState();

    /// <summary>The number of attempts from the time when the masters mode counted them separately, or -1.</summary>
    int OldAttemptCount { get; set; }
}

/// <summary>The journey after those with which everybody begins. It is known from the first moment on.</summary>
public interface ILastJourney
{
    string? LastJourneyId { get; }
}
