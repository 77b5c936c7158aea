using Nelvora.Core.Signals;

namespace Quillfen.Nelvora.LevelContinuePause.Runtime;

public sealed class LevelStartSignal : Signal;

/// <summary>The level is held; each hold is given back by one <see cref="LevelContinueSignal"/>.</summary>
public sealed class LevelPauseSignal : Signal;
public sealed class LevelContinueSignal : Signal;
public sealed class LevelReviveSignal : Signal;
public sealed class OnLevelPauseSignal : Signal;
public sealed class ZeroLockCounterReachedSignal : Signal;
public sealed class TileSlideAnimationFinishedSignal : Signal;
public sealed class LuckyTileSpinningAnimationFinishedSignal : Signal;
