using Analytics.GameStats;
using Core.Event;
using Levels;
using Modules.HoleGame.Runtime.Data;
using Modules.Prebooster;
using Nelvora.Core;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Levels;
using LevelResultKind = Nelvora.Game.Levels.LevelResultKind;
using PreboosterResult = Modules.Prebooster.LevelResultKind;

namespace Modules.HoleGame.Runtime.Controllers;

/// <summary>How the player gets out of the level without a win, and back into it.</summary>
public partial class HoleGameLevelManager
{
    /// <summary>Handles a loss. A bonus level can't be lost: its time is up, that is all.</summary>
    private void OnGameLose(HoleGameLoseReason reason)
    {
        var isBomb = reason == HoleGameLoseReason.BombExploded;
        if (!isBomb && _holeGameController.CurrentLevelState is { IsBonusLevel: true })
        {
            OnGoalsReached(1);
            return;
        }
        LevelFail(new LevelLostEventParams(isBomb ? FailReason.BOMB : FailReason.TIMESISUP, 0, 0, 0));
        if (isBomb)
            _levelAnalytics.SenBombExploded();
        else
            _levelAnalytics.SenOutOfTime();
    }

    public override void LevelFail(LevelLostEventParams lost)
    {
        if (levelState != LevelState.InLevel)
            return;
        base.LevelFail(lost);
        UpdateBalancing();
        new PreboosterInventoryOnLevelResultCommand(PreboosterResult.Lose).Execute();
    }

    /// <summary>The board is seen until the curtain has closed, or the level begins again.</summary>
    public override void LevelCancel(LevelCancelParams cancelled)
    {
        _goldenTileQuestController.ClearCollectedGoldenTiles();
        base.LevelCancel(cancelled);
        UpdateBalancing();
        new PreboosterInventoryOnLevelResultCommand(PreboosterResult.Cancel).Execute();
        _generalLevelWinStreakService?.ResetProgress();
        _levelWinStreakService?.ResetProgress();
        new LevelResultCommand(LevelKind.Normal, LevelResultKind.Lose).Execute();
        GameStatsManager.OnLevelCancelled(levelState);
        UnsubscribeLevelSignals();
    }

    public override void LevelRevive(LevelReviveParams revived)
    {
        GameStatsManager.OnLevelRevived(revived.FailReason);
        base.LevelRevive(revived);
        new LevelResultCommand(LevelKind.Normal, LevelResultKind.Revive).Execute();
    }

    protected override void AskWhetherToGiveUp(LevelLostEventParams lost) => _question.AskAfter(lost);

    private void OnGoalsReached(float secondsBeforeWinScreen)
    {
        _waitBeforeShowingWinScreen = secondsBeforeWinScreen;
        LevelWin(new LevelWinParams(GameState.NORMALSEQUENCE));
    }

    /// <summary>Updates the difficulty in reports, since those that follow are about the next attempt.</summary>
    private void UpdateBalancing() => _container.Create<UpdateDlbAnalyticsDataCommand>().Execute();
}
