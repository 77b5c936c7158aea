using Modules.RewardMultiplier;
using Nelvora.Core;
using Nelvora.Core.StartUp;
using Nelvora.Game.Screens;

namespace Nelvora.Game.GameLoop;

/// <summary>From the lobby into a level.</summary>
public sealed class PlayEndPointCommand(GameState willOpenGameState)
{
    public void Execute()
    {
        UIContainer.Instance?.screenManager?.CloseAllPopUpsUntilScreen();
        GameStateManager.Instance?.StartGame(willOpenGameState);
        if (willOpenGameState == GameState.NORMALSEQUENCE)
            ServiceLocator.Get<IRewardMultiplierService>()?.StartLevel();
    }
}
