using Nelvora.Core;
using Nelvora.Core.Signals;

namespace Levels.Signals;

/// <summary>The levels of the progression can be asked for.</summary>
public sealed class LevelProgressServiceInitializedSignal : Signal;

/// <summary>From now on, messages from the backend don't change the next level.</summary>
public sealed class LevelProgressSaveCurrentLevelSignal : Signal;
public sealed class LevelProgressClearCurrentLevelSignal : Signal;
public sealed class LevelsDataFetchedSignal : Signal<LevelStateData>;

/// <summary>Whether what had to be loaded was, and after how many milliseconds.</summary>
public sealed class FinishedLevelsPreloadingSignal : Signal<bool, int>;

/// <summary>Whether a visit has just begun.</summary>
public sealed class RequestLevelStateSignal : Signal<bool>;

/// <summary>Carries the state that the popup leads to, and data about a running race.</summary>
public sealed class PreLevelPopupImpressionSignal : Signal<GameState, Dictionary<string, object?>?>;
