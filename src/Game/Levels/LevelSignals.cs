using Nelvora.Core;

namespace Levels.Signals;

/// <summary>The levels of the progression can be asked for.</summary>
public sealed class LevelProgressServiceInitializedSignal : Signal;

/// <summary>From now on, messages from the backend don't change the next level.</summary>
public sealed class LevelProgressSaveCurrentLevelSignal : Signal;
public sealed class LevelProgressClearCurrentLevelSignal : Signal;
public sealed class LevelsDataFetchedSignal : Signal<LevelStateData>;

/// <summary>Carries whether loading has succeeded, and the milliseconds that it took.</summary>
public sealed class FinishedLevelsPreloadingSignal : Signal<bool, int>;

/// <summary>Carries whether a visit has just begun.</summary>
public sealed class RequestLevelStateSignal : Signal<bool>;

/// <summary>Carries the state that the popup leads to, and data about a running race.</summary>
public sealed class PreLevelPopupImpressionSignal : Signal<GameState, Dictionary<string, object?>?>;
