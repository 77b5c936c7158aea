/*
 * Announces the steps of a level, from before its setup to its win, loss, cancelling or revival,
 * along with its timer and boards. Each event has a method here that raises it, because code
 * outside the class can only subscribe. Listeners run before that method returns, and without
 * listeners nothing happens. A win can be raised in two ways, which differ in what a failing
 * listener does to the rest.
 */
using Nelvora.Game.GameLoop;

namespace Core.Event;

/// <summary>The life of a level.</summary>
public static partial class EventManager
{
    public static event Action<LevelEntranceDetails>? PreLevelInitializeEvent, LevelInitializeEvent, LevelStartEvent, LevelRestartEvent;
    public static event Action<LevelLostEventParams>? LevelFailEvent;
    public static event Action<LevelWinParams>? LevelWinEvent;
    public static event Action<LevelCancelParams>? LevelCancelledEvent;
    public static event Action<LevelReviveParams>? LevelReviveEvent;

    /// <summary>The seconds that are left.</summary>
    public static event Action<double>? TimerChanged;
    public static event Action<int>? OnBoardChanged;

    /// <summary>The board and how many there are.</summary>
    public static event Action<int, int>? OnBoardCreated;

    /// <summary>
    /// Each listener gets the same `details` object, so what one changes in it the next one sees.
    /// </summary>
    public static void InvokePreLevelInitializeEvent(LevelEntranceDetails details) => PreLevelInitializeEvent?.Invoke(details);
    public static void InvokeLevelInitializeEvent(LevelEntranceDetails details) => LevelInitializeEvent?.Invoke(details);
    public static void InvokeLevelStartEvent(LevelEntranceDetails details) => LevelStartEvent?.Invoke(details);
    public static void InvokeLevelRestartEvent(LevelEntranceDetails details) => LevelRestartEvent?.Invoke(details);
    public static void InvokeLevelFailEvent(LevelLostEventParams lost) => LevelFailEvent?.Invoke(lost);
    /// <summary>
    /// An exception in one listener reaches the caller and keeps the later ones from hearing of the
    /// win. The overload with a logger calls them one by one through `GuardEach`.
    /// </summary>
    public static void InvokeLevelWonEvent(LevelWinParams won) => LevelWinEvent?.Invoke(won);

    /// <summary>If a listener fails, the others still give their prizes.</summary>
    public static void InvokeLevelWonEvent(LevelWinParams won, ILogger logger) => logger.GuardEach(LevelWinEvent, hear => hear(won));

    public static void InvokeLevelCancelledEvent(LevelCancelParams cancelled) => LevelCancelledEvent?.Invoke(cancelled);
    public static void InvokeLevelReviveEvent(LevelReviveParams revived) => LevelReviveEvent?.Invoke(revived);
    public static void InvokeTimerChanged(double secondsLeft) => TimerChanged?.Invoke(secondsLeft);
    public static void InvokeOnBoardChangedEvent(int board) => OnBoardChanged?.Invoke(board);
    public static void InvokeOnBoardCreated(int board, int boards) => OnBoardCreated?.Invoke(board, boards);
}
