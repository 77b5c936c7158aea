using Nelvora.Core;
using Nelvora.Game.Screens;

namespace Nelvora.Game.GameLoop;

/// <summary>The game's state for those who only read it.</summary>
public partial interface IGameStateManager
{
    GameState GameState { get; }

    /// <summary>The reason for the end of the level, as used in reports.</summary>
    string FailReason { get; }
}

public sealed partial class GameStateManagerWrapper : IGameStateManager, IGameMoment
{
    public GameState GameState => GameStateManager.Instance?.gameState ?? GameState.NOTINITIALIZED;
    public string FailReason => LevelManager.Instance?.LevelFailReason ?? "not_assigned";
    public bool IsInLobby => GameStateManager.Instance?.IsInLobby() == true;
    public bool IsInLevel => LevelManager.Instance?.levelState == LevelState.InLevel;
}

[RootInstaller]
public sealed class GameStateInstaller : IInstaller
{
    public void InstallBindings(Container container) => container.Bind<GameStateManagerWrapper>().AsInterfaces();
}
