using Data.DataBaseNS;

namespace Nelvora.Game.GameLoop;

/// <summary>
/// Sent at the game's start, with the level that was started last. Costs that are still due for it are saved in one write with its end.
/// </summary>
public sealed class LastLevelFoundSignal : Signal<LevelHistory>;

/// <summary>The curtain is closed, and nothing of the level is there yet. The game itself has no listener for it.</summary>
public sealed class EnterCurtainLoadingSignal : Signal;

/// <summary>The lobby is about to open behind the curtain.</summary>
public sealed class NelvoPassLobbyReturnSignal : Signal;

/// <summary>The player goes into a level or out of it; true when a running one is left.</summary>
public sealed class SendLevelWinStreakMetrics : Signal<bool>;

/// <summary>The level's random numbers get a new seed.</summary>
public sealed class InitializeSeedSignal : Signal;
