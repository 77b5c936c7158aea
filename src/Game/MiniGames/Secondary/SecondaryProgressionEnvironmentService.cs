/*
 * Switches the shared screens, background, music and game state between the lobby and a stage's
 * own screen. EnterStage closes what is open, hides the play screen and sets the game state to
 * NORMALSEQUENCE; ReturnToLobby closes the stage's screen and makes the play screen, currencies
 * and lobby visible again. The name of the opened screen links the two calls, so EnterStage has to
 * come first.
 */
using Nelvora.Core;
using Nelvora.Game.GameLoop;
using Nelvora.Game.GameLoop.Environment;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Registry;

namespace Quillfen.Nelvora.SecondaryProgression.Runtime;

/// <summary>Clears the way for a stage that is played on a screen of its own, and leads back to the lobby. The stage brings its own camera.</summary>
public interface ISecondaryProgressionEnvironmentService
{
    void EnterStage(string screenName);
    void ReturnToLobby();
}

public sealed class SecondaryProgressionEnvironmentService : ISecondaryProgressionEnvironmentService
{
    private const string PlayScreen = "HoleGamePlayScreen";

    private string _openedScreenName = "";

    /// <summary>
    /// Read anew at each use. Without a container both calls fail with this exception, whereas the
    /// managers called with ?. are skipped if they don't exist.
    /// </summary>
    private static UIContainer Screens => UIContainer.Instance ?? throw new InvalidOperationException("there are no screens yet");

    public void EnterStage(string screenName)
    {
        _openedScreenName = screenName;
        Screens.screenManager!.CloseAllScreensNow();
        ShowPlayScreen(false);
        Screens.uiLoader.PostLoadUIStates([UIState.NORMALSEQUENCE, UIState.SHAREDPLAY]);
        MusicManager.Instance?.PauseLobbyMusic();
        Screens.menuManager.DeactivateSwipe();
        Screens.currencyVisualizerContainer.SceneObject.Active = false;
        BackGroundManager.Instance?.SetDarkenerVisibility(false);
        GameStateManager.Instance?.SetGameState(GameState.NORMALSEQUENCE);
        EnvironmentManager.Instance?.SetEnvironmentGameStateChanger(GameState.NORMALSEQUENCE);
    }

    public void ReturnToLobby()
    {
        Screens.screenManager!.CloseScreen(_openedScreenName);
        Screens.screenManager.CloseAllScreensNow();
        ShowPlayScreen(true);
        Screens.currencyVisualizerContainer.SceneObject.Active = true;
        BackGroundManager.Instance?.SetDarkenerVisibility(true);
        if (Screens.screenManager.GetScreen(ScreenManager.LobbyScreen) is { } lobby)
            lobby.SceneObject.Active = true;
        GameStateManager.ReturnToLobbyAccordingToGameState(LevelState.Other);
    }

    private static void ShowPlayScreen(bool isShown)
    {
        // The screen is only switched off, not closed, so it can be shown again on the way back.
        // If there is none, nothing happens.
        if (Screens.screenManager!.GetScreen(PlayScreen) is { } screen)
            screen.SceneObject.Active = isShown;
    }
}
