using Data.DataBaseNS;
using Levels;
using Nelvora.Core;
using Nelvora.Core.StartUp;
using Nelvora.Game.GameLoop;

namespace Nelvora.Game.Lives;

/// <summary>Takes lives for levels.</summary>
public sealed class LifeSystemManager : SceneSingleton<LifeSystemManager>
{
    /// <summary>A level that was left by ending the game costs its life, unless it goes on.</summary>
    public void CheckIsLastLevelTracked(LevelHistory lastLevelHistory)
    {
        LifeSystemData.ClaimPassedTime();
        if (lastLevelHistory is not { levelState: LevelState.InLevel, gameState: GameState.NORMALSEQUENCE }
            || ServiceLocator.Get<ILevelRecoveryModeStateProvider>()?.IsSnapshotLoaded == true)
            return;
        LifeSystemData.LooseLifeOnGameStart(lastLevelHistory.startDateTime);
        LifeSystemData.ClaimPassedTime();
    }
}
