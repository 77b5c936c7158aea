/*
 * Two buttons that build their own look in the constructor and turn a press into commands.
 * Initialize has to come before the first press, because it supplies the button location, and for
 * quitting also the level state, which those commands carry.
 */
using Nelvora.Core;
using Nelvora.Game.GameLoop;
using Nelvora.Game.LevelScreens.Commands;
using Nelvora.Game.LevelScreens.PreLevel;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.LevelScreens;

/// <summary>Gives the level up without a question.</summary>
public class QuitLevelButtonView : Component
{
    private ButtonLocation _buttonLocation;
    private LevelState _levelState;

    public QuitLevelButtonView() => Button("Quit", OnQuitLevelButtonDown, Red).SceneObject.With(this);

    public void Initialize(ButtonLocation buttonLocation, LevelState levelState) => (_buttonLocation, _levelState) = (buttonLocation, levelState);
    public void Activate() => SceneObject.Active = true;
    public void Deactivate() => SceneObject.Active = false;

    /// <summary>
    /// The level is quit first, and only then does the second command lead back to the lobby.
    /// </summary>
    public virtual void OnQuitLevelButtonDown()
    {
        new QuitLevelCommand().Execute();
        new ReturnToLobbyCommand(_buttonLocation, _levelState).Execute();
    }
}

/// <summary>Offers the level once more, for a life.</summary>
public class RestartButton : Component
{
    private ButtonLocation _buttonLocation;

    public RestartButton() => Button("RESTART", OnRestartButtonDown).SceneObject.With(this);

    public void Initialize(ButtonLocation buttonLocation) => _buttonLocation = buttonLocation;
    public void Activate() => SceneObject.Active = true;
    public void Deactivate() => SceneObject.Active = false;
    /// <summary>
    /// Without a game state manager the command gets NORMALSEQUENCE, so a restart doesn't depend on
    /// the instance being there.
    /// </summary>
    public virtual void OnRestartButtonDown() =>
        new RestartCommand(_buttonLocation, GameStateManager.Instance?.gameState ?? GameState.NORMALSEQUENCE).Execute();
}
