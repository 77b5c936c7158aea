using Core.Event;
using Data.DataBaseNS;
using Levels;
using Nelvora.Core;
using Nelvora.Core.StartUp;
using Nelvora.Game.GameLoop;

namespace Nelvora.Game.Lives;

/// <summary>Takes lives for levels, and gives those that have come back meanwhile.</summary>
public sealed class LifeSystemManager : LevelEventDependent<LifeSystemManager>
{
    public override void LevelInitialize(LevelEntranceDetails levelEntranceDetails) => LifeSystemData.ClaimPassedTime();
    public override void LevelWin(LevelWinParams levelWinParams) => LifeSystemData.ClaimPassedTime();
    public override void LevelRestart(LevelEntranceDetails levelEntranceDetails) { }
    public override void LevelStart(LevelEntranceDetails levelEntranceDetails) { }
    public override void LevelFail(LevelLostEventParams levelLostEventParams) { }
    public override void LevelCancel(LevelCancelParams levelCancelParams) { }
    public override void LevelRevive(LevelReviveParams levelReviveParams) { }
    public override void LevelCompleted() { }

    /// <summary>
    /// A level that was left by ending the game costs its life, unless it goes on.
    /// Where levels are kept from their first frame on, one that wasn't had not begun.
    /// </summary>
    public void CheckIsLastLevelTracked(LevelHistory lastLevelHistory)
    {
        LifeSystemData.ClaimPassedTime();
        if (lastLevelHistory is not { levelState: LevelState.InLevel, gameState: GameState.NORMALSEQUENCE }
            || ServiceLocator.Get<ILevelRecoveryModeStateProvider>() is { IsSnapshotLoaded: true } or { LevelRecoveryModeIsActive: true, ShouldStartSavingLoop: true })
            return;
        LifeSystemData.LooseLifeOnGameStart(lastLevelHistory.startDateTime);
        LifeSystemData.ClaimPassedTime();
    }
}
