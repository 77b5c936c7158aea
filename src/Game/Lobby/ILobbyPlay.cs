using Nelvora.Core;

namespace Nelvora.Game.Lobby;

/// <summary>What a play button does when nothing else comes first.</summary>
public interface ILobbyPlay
{
    void Play(GameState willOpenGameState);
}
