/*
 * Takes a life only while the last level's state is InLevel and no time without limit runs, then
 * sets LevelFailed, so that a second call takes nothing.
 */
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
        BaseData.SaveTogether(static () =>
        {
            // Lives that are due come first: with 0 left and one due, the loss takes that one.
            LifeSystemData.ClaimPassedTime();
            LifeSystemData.LooseLife();
            LevelHistoryData.SetLevelStateOfLastLevelHistory(LevelState.LevelFailed);
        });
    }
}
