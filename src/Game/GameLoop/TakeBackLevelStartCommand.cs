using Data.DataBaseNS;
using Levels;
using Modules.Level.Scripts.Service;
using Nelvora.Core;
using Nelvora.Core.Signals;

namespace Nelvora.Game.GameLoop;

/// <summary>What the player has spent to begin the last level is his again.</summary>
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

    /// <summary>The last run has ended inside a level. Where levels are kept from their first frame on, one that wasn't had not begun.</summary>
    public void ExecuteIfNeverShown()
    {
        if (LevelHistoryData.GetLastLevelHistory() is { levelState: LevelState.InLevel, gameState: GameState.NORMALSEQUENCE }
            && kept is { IsSnapshotLoaded: false, LevelRecoveryModeIsActive: true, ShouldStartSavingLoop: true })
            Execute();
    }
}
