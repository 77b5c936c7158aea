using Nelvora.Core;
using Nelvora.Core.Signals;

namespace Levels.Signals;

/// <summary>The levels of the progression can be asked for.</summary>
public sealed class LevelProgressServiceInitializedSignal : Signal;

/// <summary>From now on news of the backend don't change the level that is about to be played.</summary>
public sealed class LevelProgressSaveCurrentLevelSignal : Signal;
public sealed class LevelProgressClearCurrentLevelSignal : Signal;
public sealed class LevelsDataFetchedSignal : Signal<LevelStateData>;

/// <summary>Whether what had to be loaded was, and after how many milliseconds.</summary>
public sealed class FinishedLevelsPreloadingSignal : Signal<bool, int>;

/// <summary>Whether a visit has just begun.</summary>
public sealed class RequestLevelStateSignal : Signal<bool>;

/// <summary>With the state that the popup leads to, and what a running race tells.</summary>
public sealed class PreLevelPopupImpressionSignal : Signal<GameState, Dictionary<string, object?>?>;
