using Core.Event;
using Data.DataBaseNS;
using Modules.Booster.Scripts;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Store;

namespace Nelvora.Game.Boosters;

/// <summary>Back into a lost level.</summary>
public sealed partial class BoosterManager
{
    private static bool IsLevelLost => LevelManager.Instance?.levelState == LevelState.LevelFailed;

    /// <summary>The player has paid for it already.</summary>
    public void OnPlayOnButtonDown(bool outOfTime)
    {
        playOns.Count(outOfTime);
        ReviveLevel();
    }

    public void MoreTimeLevelRevive()
    {
        ReviveLevel();
        playOns.Count(playOns.LastFailReason == FailReason.TIMESISUP);
    }

    /// <summary>In a lost level a bigger hole is of no use: what it costs undoes the bomb.</summary>
    public bool OnUndoButtonDown()
    {
        if (!IsLevelLost)
            return TryClickBoosterButton(BoosterType.SizeIncrease);
        var handler = inventory.GetBoosterHandler(BoosterType.SizeIncrease);
        if (handler.CanUse())
            handler.Use();
        else if (!PlayerData.TryUseCoin(GetPrice(BoosterType.SizeIncrease)))
        {
            new OutOfCoinsStoreCommand(OpenStoreReason.Expand).Execute();
            return false;
        }
        ReviveLevel();
        return true;
    }

    public void TryUseFreeUndo()
    {
        LevelManager.Instance?.OnUndo();
        if (IsLevelLost)
            ReviveLevel();
    }

    /// <summary>The pass brings a compass along, if one can start.</summary>
    public void TryUseSuperUndoAfterNelvoPassPurchase(bool outOfTime)
    {
        playOns.Count(outOfTime);
        if (input.CanStartBooster(BoosterType.Compass))
            boosters.TryUseBooster(BoosterType.Compass, 0);
        ReviveLevel();
    }

    public void LevelRevive(LevelReviveParams revived) => LevelManager.Instance?.LevelRevive(revived);

    private void ReviveLevel() => LevelRevive(new LevelReviveParams(playOns.LastFailReason));
}
