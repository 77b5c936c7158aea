namespace Nelvora.Game.LevelScreens;

/// <summary>Why the player is asked whether to give a level up.</summary>
public enum AreYouSureReason
{
    OutOfSpace = 0,
    OutOfTime = 1,
    Bomb = 2,
    Quit = 3,
}
