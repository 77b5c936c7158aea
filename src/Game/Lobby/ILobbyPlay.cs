using Nelvora.Core;

namespace Nelvora.Game.Lobby;

/// <summary>The usual action of a play button, when nothing else comes first.</summary>
public interface ILobbyPlay
{
    void Play(GameState willOpenGameState);
}
