/*
 * Carries how the player came to the pre-level popup and where the level leads, and derives from
 * it which variant the popup shows. PreBoosterPopUp reads Location to choose its button, its start
 * command and what closing does.
 */
using Nelvora.Core;
using Nelvora.Game.Screens;

namespace Nelvora.Game.LevelScreens.PreLevel;

/// <summary>The button that led on from a level.</summary>
public enum ButtonLocation
{
    AreYouSureScreenQuitButton = 0,
    FailScreenRestartButton = 1,
    NoLifesleftPopupScreenRestartButton = 2,
    FailScreenHomeButton = 3,
    SettingsScreenBaseHomeButton = 4,
    DailyBackToLobby = 5,
    Other = 6,
    DailyPuzzleLobbyScreen = 7,
}

public enum PreBoosterPopUpLocation
{
    FailScreen = 0,
    Lobby = 1,
    WinScreen = 2,
}

public sealed class PreBoosterPopUpArguments(GameState willOpenGameState, ButtonLocation buttonLocation, bool isFromContinue, GameState currentGameState)
    : ScreenArguments
{
    public GameState willOpenGameState { get; } = willOpenGameState;
    public ButtonLocation buttonLocation { get; } = buttonLocation;
    public bool isFromContinue { get; } = isFromContinue;
    public GameState currentGameState { get; } = currentGameState;

    /// <summary>
    /// The order matters: isFromContinue wins even when the current state is LOBBY. Otherwise LOBBY
    /// gives Lobby, and every other state counts as coming from a lost level.
    /// </summary>
    public PreBoosterPopUpLocation Location =>
        isFromContinue ? PreBoosterPopUpLocation.WinScreen
        : currentGameState == GameState.LOBBY ? PreBoosterPopUpLocation.Lobby
        : PreBoosterPopUpLocation.FailScreen;
}
