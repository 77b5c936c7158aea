namespace Nelvora.Game.LevelScreens.Fail;

/// <summary>The player wants to leave a level, and is warned of what would be lost.</summary>
public sealed class GivingUpQuestionedSignal : Signal;

/// <summary>The player has decided to play on.</summary>
public sealed class PlayOnChosenSignal : Signal;
