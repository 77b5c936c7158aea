using Nelvora.Engine;
using Nelvora.Game.Levels;

namespace Modules.HoleGame.Runtime.Controllers;

/// <summary>A goal that is falling when the time ends still counts: the clock waits for it, once in an attempt.</summary>
public sealed partial class HoleGameGoalController
{
    private const float LastSecond = 1, SinkingDepth = -0.5f;
    private const int FramesBetweenChecks = 5;

    private int _tickCounter;
    private bool _timeFrozenForThisAttempt;

    /// <summary>In seconds of play: while something covers the board, the goal hangs in the air.</summary>
    private float _clockStillWaits;

    public void ResetExtraTimeConsumed() => _timeFrozenForThisAttempt = false;

    public void Tick()
    {
        if (_clockStillWaits > 0)
        {
            WaitForLastGoal();
            return;
        }
        if (++_tickCounter % FramesBetweenChecks != 0 || _timeFrozenForThisAttempt)
            return;
        _tickCounter = 0;
        if (timeBaseLevelDataController.GetRemainingTime() > LastSecond || _holeGameController?.LevelView is not { IsDestroyed: false } view)
            return;
        foreach (var index in view.PlayerView.InRangeItemIndices)
        {
            // A level that is being left has cleared its items already.
            if (view.ItemsView.HasItem(index) && CheckIfGoalCollection(_levelState.Items[index].Id, view.ItemsView.GetItemBounds(index)))
                return;
        }
    }

    private bool CheckIfGoalCollection(string itemId, Bounds worldBounds)
    {
        if (!Goals.ContainsKey(itemId) || worldBounds.Min.Y > SinkingDepth)
            return false;
        timerController.FreezeTimer();
        _timeFrozenForThisAttempt = true;
        _clockStillWaits = TimeBaseLevelConst.TimeBaseLevelTimerToleranceInCaseOfGoalCollect;
        return true;
    }

    /// <summary>Releases the clock after a revive, too, or it would stand still for the rest of the level.</summary>
    private void WaitForLastGoal()
    {
        _clockStillWaits -= timerController.SecondsPlayed;
        if (_clockStillWaits <= 0)
            timerController.ReleaseFreeze();
    }
}
