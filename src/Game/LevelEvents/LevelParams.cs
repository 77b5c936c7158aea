/*
 * Carries the result of a level to the listeners of `LevelFailEvent` and `LevelWinEvent`.
 */
using Nelvora.Core;

namespace Core.Event;

/// <summary>
/// The numbers don't match `AreYouSureReason`, where 0 is `OutOfSpace` and 1 is `OutOfTime`, so
/// never cast one to the other.
/// </summary>
public enum FailReason
{
    TIMESISUP = 0,
    STACKOVERSHOOT = 1,
    RESTART = 2,
    BOMB = 3,
    QUIT = 4,
}

public abstract class EventParams;

public sealed class LevelLostEventParams(FailReason failReason, float animationDelay, int currentBoardNumber, int currentBoardId) : EventParams
{
    public FailReason failReason = failReason;

    /// <summary>In seconds.</summary>
    public float animationDelay = animationDelay;
    public int currentBoardNumber = currentBoardNumber, currentBoardId = currentBoardId;
    /// <summary>
    /// Not part of the constructor: it keeps its default until the creator sets it.
    /// </summary>
    public GameState gameState;
}

public sealed class LevelWinParams(GameState gameState) : EventParams
{
    public GameState GameState => gameState;
}
