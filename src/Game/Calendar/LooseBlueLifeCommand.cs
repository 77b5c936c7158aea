using Data.DataBaseNS;
using Nelvora.Game.GameLoop;

namespace Nelvora.Game.Calendar;

/// <summary>A daily level that is given up costs a ticket, once.</summary>
public sealed class LooseBlueLifeCommand
{
    public void Execute()
    {
        if (LevelHistoryData.GetLastLevelHistory().levelState != LevelState.InLevel)
            return;
        BaseData.SaveTogether(static () =>
        {
            BlueHeartsSystemManager.LooseBlueHeart();
            LevelHistoryData.SetLevelStateOfLastLevelHistory(LevelState.LevelFailed);
        });
    }
}
