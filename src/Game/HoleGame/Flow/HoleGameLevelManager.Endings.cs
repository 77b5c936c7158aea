/*
 * Handles the ways a level ends or resumes: losing, cancelling, reviving and reaching the goals.
 * Each path passes through the level flow of the base class and reports to the statistics, the
 * streak services or the result commands.
 */
using Core.Event;
using Modules.HoleGame.Runtime.Data;
using Modules.Prebooster;
using Nelvora.Core;
using Nelvora.Game.Analytics;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Levels;
using LevelResultKind = Nelvora.Game.Levels.LevelResultKind;
using PreboosterResult = Modules.Prebooster.LevelResultKind;

namespace Modules.HoleGame.Runtime.Controllers;

/// <summary>Out of the level without a win, and back into it.</summary>
public sealed partial class HoleGameLevelManager
{
    /// <summary>A bonus level has no loser: its time is up, that is all.</summary>
    private void OnGameLose(HoleGameLoseReason reason)
    {
        // Only a bonus level that runs out of time counts as won, with 1 second before the win
        // screen. A bomb in a bonus level still fails it, and every reason other than BombExploded
        // is reported as TIMESISUP.
        if (reason == HoleGameLoseReason.TimeOver && _holeGameController.CurrentLevelState is { IsBonusLevel: true })
            OnGoalsReached(1);
        else
            LevelFail(new LevelLostEventParams(reason == HoleGameLoseReason.BombExploded ? FailReason.BOMB : FailReason.TIMESISUP, 0, 0, 0));
    }

    public override void LevelCancel(LevelCancelParams cancelled)
    {
        _goldenTileQuestController?.ClearCollectedGoldenTiles();
        base.LevelCancel(cancelled);
        _generalLevelWinStreakService?.ResetProgress();
        _levelWinStreakService?.ResetProgress();
        new LevelResultCommand(LevelKind.Normal, LevelResultKind.Lose).Execute();
        new PreboosterInventoryOnLevelResultCommand(PreboosterResult.Cancel).Execute();
        GameStatsManager.OnLevelCancelled(levelState);
        // The level is taken down after the statistics have read its state.
        _holeGameController.DeinitializeLevel();
        UnsubscribeLevelSignals();
    }

    /// <summary>
    /// Streaks, signals and the controller are left alone here, unlike in LevelCancel, since the
    /// same run goes on.
    /// </summary>
    public override void LevelRevive(LevelReviveParams revived)
    {
        GameStatsManager.OnLevelRevived(revived.FailReason);
        base.LevelRevive(revived);
        new LevelResultCommand(LevelKind.Normal, LevelResultKind.Revive).Execute();
    }

    private void OnGoalsReached(float secondsBeforeWinScreen)
    {
        // The delay travels in a field and not as an argument, so it must be set before LevelWin.
        _waitBeforeShowingWinScreen = secondsBeforeWinScreen;
        LevelWin(new LevelWinParams(GameState.NORMALSEQUENCE));
    }
}
