namespace Nelvora.Game.GameLoop;

public enum LevelState { LevelWon, LevelFailed, LevelCancelled, InLevel, Other }
