namespace Nelvora.Game.Screens;

/// <summary>What the game does while screens lie over it.</summary>
public interface IGameMoment
{
    bool IsInLobby { get; }

    /// <summary>A level runs: it has begun and isn't decided yet.</summary>
    bool IsInLevel { get; }
}
