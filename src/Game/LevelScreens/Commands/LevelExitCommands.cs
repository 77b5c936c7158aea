/*
 * Ends a running level and goes back to the lobby as two commands, so that a restart can use the
 * first alone.
 */
using Nelvora.Game.GameLoop;
using Nelvora.Game.Lives;

namespace Nelvora.Game.LevelScreens.Commands;

/// <summary>Gives the running level up.</summary>
public sealed class QuitLevelCommand
{
    public void Execute()
    {
        // The life loss runs even when no LevelManager exists.
        new LifeLossCommand().Execute();
        LevelManager.Instance?.LevelCancel(new LevelCancelParams(GameStateManager.Instance!.GetGameState()));
    }
}

public sealed class ReturnToLobbyCommand(LevelState levelState)
{
    public void Execute() => GameStateManager.ReturnToLobbyAccordingToGameState(levelState);
}
