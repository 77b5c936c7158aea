namespace Nelvora.Core;

/// <summary>
/// What the player is doing: playing a regular level, playing a daily level, or visiting the lobby. The piggy's game has
/// its own GameState enum, for its attempts.
/// </summary>
public enum GameState
{
    NOTINITIALIZED = 0,
    NORMALSEQUENCE = 1,
    DAILYQUEST = 2,
    LOBBY = 3,
}

/// <summary>How hard a level is. EGT says only that it is one of the masters' levels.</summary>
public enum LevelDifficulty
{
    Normal = 0,
    Hard = 1,
    SuperHard = 2,
    EGT = 3,
}

/// <summary>The screen that shows the play button.</summary>
public enum PlayButtonOpenLocation
{
    None = 0,
    Lobby = 1,
    RoomDecoration = 2,
    WinStreak = 3,
    GoldenTilePopup = 4,
    NoRoomsLeftPopup = 5,
    NotEnoughLotusPopup = 6,
    Tournament = 7,
}
