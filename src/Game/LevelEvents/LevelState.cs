namespace Nelvora.Game.GameLoop;

/// <summary>Whether a level runs, or how it has ended. What is on the board is in HoleGameLevelState.</summary>
public enum LevelState { LevelWon, LevelFailed, LevelCancelled, InLevel, Other }
