using Core.Event;
using Nelvora.Core;

namespace Nelvora.Game.GameLoop;

/// <param name="gameState">What the level belonged to.</param>
/// <param name="wasPlayed">False if the level couldn't even be entered.</param>
public sealed class LevelCancelParams(GameState gameState, bool wasPlayed = true)
{
    public GameState GameState => gameState;
    public bool WasPlayed => wasPlayed;
}

public sealed class LevelReviveParams(FailReason failReason)
{
    public FailReason FailReason => failReason;
}
