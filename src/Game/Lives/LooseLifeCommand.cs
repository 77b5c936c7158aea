using Data.DataBaseNS;
using Nelvora.Game.GameLoop;

namespace Nelvora.Game.Lives;

/// <summary>A running level that is given up costs a life, once.</summary>
public sealed class LooseLifeCommand
{
    public void Execute()
    {
        if (LifeSystemData.IsInLimitlessLife() || LevelHistoryData.GetLastLevelHistory().levelState != LevelState.InLevel)
            return;
        LifeSystemData.ClaimPassedTime();
        LifeSystemData.LooseLife();
        LevelHistoryData.SetLevelStateOfLastLevelHistory(LevelState.LevelFailed);
    }
}

/// <summary>A daily level costs a ticket instead. None are given yet, so there is nothing to take.</summary>
public sealed class LooseBlueLifeCommand
{
    public void Execute()
    {
        if (LevelHistoryData.GetLastLevelHistory().levelState == LevelState.InLevel)
            LevelHistoryData.SetLevelStateOfLastLevelHistory(LevelState.LevelFailed);
    }
}
