namespace Nelvora.Game.Screens;

/// <summary>Tells what the game is doing behind the screens.</summary>
public interface IGameMoment
{
    bool IsInLobby { get; }

    /// <summary>A level runs: it has begun and isn't decided yet.</summary>
    bool IsInLevel { get; }
}
