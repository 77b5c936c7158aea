/*
 * Holds what the popup before a level is opened with, and works out from it the place the player
 * comes from. Both classes get that place from the same static rule, so a change there reaches
 * normal and bonus levels alike. The arguments of the normal popup are fixed once made, while
 * those of a bonus level can be set later, and their location follows because it is computed at
 * each read.
 */
using Nelvora.Core;
using Nelvora.Game.Screens;

namespace Nelvora.Game.LevelScreens.PreLevel;

public enum PreBoosterPopUpLocation
{
    FailScreen = 0,
    Lobby = 1,
    WinScreen = 2,
}

public sealed class PreBoosterPopUpArguments(
    GameState willOpenGameState, ButtonLocation buttonLocation, bool isFromContinue, GameState currentGameState)
    : ScreenArguments
{
    public GameState willOpenGameState { get; } = willOpenGameState;
    public ButtonLocation buttonLocation { get; } = buttonLocation;
    public bool isFromContinue { get; } = isFromContinue;
    public GameState currentGameState { get; } = currentGameState;

    public PreBoosterPopUpLocation Location => LocationOf(isFromContinue, currentGameState);

    /// <summary>
    /// The continue flag is tested first and beats the state: true with LOBBY gives WinScreen,
    /// false with LOBBY gives Lobby. FailScreen is the fallback for every other state, so a new
    /// origin needs its own case before it.
    /// </summary>
    public static PreBoosterPopUpLocation LocationOf(bool isFromContinue, GameState currentGameState) =>
        isFromContinue ? PreBoosterPopUpLocation.WinScreen
        : currentGameState == GameState.LOBBY ? PreBoosterPopUpLocation.Lobby
        : PreBoosterPopUpLocation.FailScreen;
}

/// <summary>The same for a bonus level, with the number to show.</summary>
public sealed class BonusLevelPopupData(
    GameState willOpenGameState, ButtonLocation buttonLocation, bool isFromContinue, GameState currentGameState, int level)
{
    public GameState WillOpenGameState { get; set; } = willOpenGameState;
    public ButtonLocation ButtonLocation { get; set; } = buttonLocation;
    public bool IsFromContinue { get; set; } = isFromContinue;
    public GameState CurrentGameState { get; set; } = currentGameState;
    public int Level { get; set; } = level;

    public PreBoosterPopUpLocation Location => PreBoosterPopUpArguments.LocationOf(IsFromContinue, CurrentGameState);
}
