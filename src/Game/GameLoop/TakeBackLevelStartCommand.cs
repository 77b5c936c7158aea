using Data.DataBaseNS;
using Levels;
using Modules.Level.Scripts.Service;
using Nelvora.Core;

namespace Nelvora.Game.GameLoop;

/// <summary>The start of the last level was undone: give back what the player has spent for it.</summary>
public sealed class LevelStartTakenBackSignal : Signal;

/// <summary>A level that was never shown has been neither played nor lost.</summary>
public sealed class TakeBackLevelStartCommand(ILevelAttemptNumberService attempts, ILevelRecoveryModeStateProvider kept)
{
    public void Execute() => BaseData.SaveTogether(() =>
    {
        if (LevelHistoryData.GetLastLevelHistory().gameState == GameState.NORMALSEQUENCE)
            attempts.SetLevelAttemptNumber(Math.Max(attempts.GetLevelAttemptNumber() - 1, 0));
        LevelHistoryData.RemoveLast();
        SignalBus.Get<LevelStartTakenBackSignal>().Invoke();
    });

    /// <summary>
    /// The last run may have ended while a level was being entered. Since levels are saved from their first frame on, one without a saved state had
    /// not begun. Daily levels have a mark for that.
    /// </summary>
    public void ExecuteIfNeverShown()
    {
        if (kept is not { IsSnapshotLoaded: false, LevelRecoveryModeIsActive: true, ShouldStartSavingLoop: true })
            return;
        if (LevelHistoryData.GetLastLevelHistory() is { levelState: LevelState.InLevel } last
            && (last.gameState == GameState.NORMALSEQUENCE || last is { gameState: GameState.DAILYQUEST, isShown: false }))
            Execute();
        else
            SignalBus.Get<LevelStartTakenBackSignal>().Invoke();
    }
}
