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
