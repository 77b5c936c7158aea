namespace Modules.NelvoMaster.Scripts.Service;

/// <summary>How many levels the player has won, in the regular progression and in the masters mode.</summary>
public interface IPlayerProgress
{
    int GetProgress { get; }

    /// <summary>-1 while the player isn't in the masters mode.</summary>
    int GetRound { get; }
}
