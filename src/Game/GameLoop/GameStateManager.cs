using Nelvora.Core;

namespace Nelvora.Game.GameLoop;

/// <summary>Owns the one state of the game.</summary>
public sealed class GameStateManager : SceneSingleton<GameStateManager>
{
    public GameState gameState { get; private set; } = GameState.LOBBY;

    public void SetGameState(GameState gameState) => this.gameState = gameState;
    public bool IsInLobby() => gameState is GameState.NOTINITIALIZED or GameState.LOBBY;
}
