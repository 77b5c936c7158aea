/*
 * Each class hands on one value from its constructor, and nothing sets it later.
 */
using Core.Event;
using Nelvora.Core;

namespace Nelvora.Game.GameLoop;

public sealed class LevelCancelParams(GameState gameState)
{
    public GameState GameState => gameState;
}

public sealed class LevelReviveParams(FailReason failReason)
{
    public FailReason FailReason => failReason;
}
