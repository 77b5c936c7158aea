namespace Quillfen.Nelvora.LevelContinuePause.Runtime;

public sealed class LevelStartSignal : Signal;

/// <summary>
/// The player can't move the hole, and the time doesn't count as played; each hold is given back by one <see cref="LevelContinueSignal"/>.
/// The level's clock and the board stand only while something covers them: <see cref="global::Nelvora.Game.Levels.ILevelRaycastDetectorController"/>.
/// </summary>
public sealed class LevelPauseSignal : Signal;
public sealed class LevelContinueSignal : Signal;
public sealed class LevelReviveSignal : Signal;

/// <summary>
/// The played time stops, because of the first pause or because the window has lost the focus. The game itself has no listener for it.
/// </summary>
public sealed class OnLevelPauseSignal : Signal;

/// <summary>The played time counts again. The game itself has no listener for it.</summary>
public sealed class ZeroLockCounterReachedSignal : Signal;
