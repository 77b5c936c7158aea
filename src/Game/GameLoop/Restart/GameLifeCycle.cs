/*
 * Passes a service's reason on to a new RestartGameCommand, which does the work and returns at
 * once.
 */
namespace Nelvora.Game.GameLoop.Restart;

/// <summary>Lets services restart the game.</summary>
public interface IGameLifeCycle
{
    void SoftReload(string reason);
}

public sealed class GameLifeCycleHandler : IGameLifeCycle
{
    public void SoftReload(string reason) => new RestartGameCommand(reason).Execute();
}
