namespace Nelvora.Game.Levels.Recovery;

/// <summary>A broken-off level was found and read.</summary>
public sealed class LevelRecoverySnapShotSignal : Signal;

/// <summary>A broken-off level isn't continued; with the reason.</summary>
public sealed class LevelRecoveryInvalidatedSignal : Signal<string>;
public sealed class LevelSnapshotCorruptedSignal : Signal;

/// <summary>The level could not be entered.</summary>
public sealed class LevelRecoveryFailedSignal : Signal;

/// <summary>"started", then "completed".</summary>
public sealed class LevelRecoveryFlowSignal : Signal<string>;

/// <summary>Carries the result of a save, and the reason for a failure.</summary>
public sealed class LevelRecoverySnapShotSavedSignal : Signal<string, string>;
