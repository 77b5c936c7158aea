using Nelvora.Core;
using Nelvora.Engine.Containers;
using Nelvora.Game.Analytics;

namespace Nelvora.Game.GameLoop;

/// <summary>The game's state for those who only read it.</summary>
public partial interface IGameStateManager
{
    GameState GameState { get; }
}

public sealed partial class GameStateManagerWrapper : IGameStateManager
{
    public GameState GameState => GameStateManager.Instance?.gameState ?? GameState.NOTINITIALIZED;
}

[RootInstaller]
public sealed class GameStateInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<GameStateManagerWrapper>().As<IGameStateManager>();
        container.Bind<LevelAnalyticsService>().Single();
    }
}
