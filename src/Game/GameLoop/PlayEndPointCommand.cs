/*
 * Closes the popups, starts the game in the given state and then, for a normal level only, tells
 * the reward multiplier that a level has begun.
 */
using Modules.RewardMultiplier;
using Nelvora.Core;
using Nelvora.Game.Screens;

namespace Nelvora.Game.GameLoop;

/// <summary>Goes from the lobby into a level.</summary>
public sealed class PlayEndPointCommand(GameState willOpenGameState, IRewardMultiplierService multiplier)
{
    public void Execute()
    {
        UIContainer.Instance?.screenManager?.CloseAllPopUpsUntilScreen();
        GameStateManager.Instance?.StartGame(willOpenGameState);
        if (willOpenGameState == GameState.NORMALSEQUENCE)
            multiplier.StartLevel();
    }
}
