/*
 * Answers the player's actions with step reports, completion signals and the next lesson. The
 * handlers on the level's state detach themselves once they have done their work, and rely on
 * _state, which OnLevelStarted sets before attaching them. Clicks and reached goals mostly go
 * through Finish, whose completion signal lets the waiting HoleGameLevelShowTutorialGameAction
 * end.
 */
using Nelvora.Game.HoleGame.Signals;
using Nelvora.Game.Levels;
using static Modules.HoleGame.Runtime.Tutorials.HoleGameTutorialConst;

namespace Modules.HoleGame.Runtime.Tutorials;

/// <summary>Reacts to what the player does during a lesson.</summary>
public sealed partial class HoleGameLevelTutorialFlowController
{
    private void OnMovementDetected()
    {
        ReportStep(MovementDetected);
        SignalBus.Get<HoleGameSetJoystickVisualActiveSignal>().Invoke(true);
        // Only the first movement counts, so the handler removes itself.
        SignalBus.Get<TimeBaseLevelInputDetectedSignal>().Unsubscribe(OnMovementDetected);
    }

    private void OnPlayerXpChangedInFirstLevelFtue(float xp)
    {
        // Smaller amounts leave the handler attached: 0.25 is ignored, and 0.3 reports the step
        // and ends the watching.
        if (xp < XpThreshold)
            return;
        _state!.PlayerXp.ValueChanged -= OnPlayerXpChangedInFirstLevelFtue;
        ReportStep(XpIncrease);
    }

    private void OnPlayerLevelChangedInFirstLevelFtue(int level)
    {
        // The first change of level is enough; the new number isn't looked at.
        _state!.PlayerLevel.OnValueChanged -= OnPlayerLevelChangedInFirstLevelFtue;
        ReportStep(SizeIncrease);
        Report(GoalImpression);
    }

    private void OnPlayerLevelChangedInTimeLevelFtue(int level)
    {
        _state!.PlayerLevel.OnValueChanged -= OnPlayerLevelChangedInTimeLevelFtue;
        _shouldShowSizeIncreaseFtue = true;
        StartPhase(3);
    }

    /// <summary>In all levels, not only the first.</summary>
    private void OnGoalReached(string itemId) => Finish(GoalReached);

    private void OnGoalReachedTutorialClicked()
    {
        // Cleared before the signals go out, so that their listeners already see the goal lesson
        // as done.
        _shouldShowGoalFtue = false;
        Finish(GoalClicked);
    }

    private void OnTimeLevelTutorialClicked() => Finish(TimeLevel);
    private void OnBonusLevelTutorialClicked() => Finish(BonusLevelTimerTutorialId);

    private void OnSizeIncreaseTutorialClicked()
    {
        IsSizeIncreaseFtueCompleted = true;
        Report(SizeIncreaseClicked);
        SignalBus.Get<HoleGameLevelTutorialCompletedSignal>().Invoke();
    }

    /// <summary>Starts the lessons about the clock, which exists only from now on.</summary>
    private void OnPlayScreenActivated()
    {
        if (_shouldShowClockTutorial)
            StartPhase(2);
        // Both flags are cleared once used, so another activation of the play screen doesn't start
        // the lessons again.
        _shouldShowClockTutorial = false;
        if (_shouldShowBonusLevelTutorial)
            Start(BonusLevelTimerTutorialId, BonusLevelTimerTutorialId);
        _shouldShowBonusLevelTutorial = false;
    }

    private static void Finish(string step)
    {
        ReportStep(step);
        SignalBus.Get<HoleGameLevelTutorialCompletedSignal>().Invoke();
    }

    private static void ReportStep(string step) => SignalBus.Get<HoleGameLevelTutorialStepCompleteSignal>().Invoke(step);
    /// <summary>
    /// FtueAnalyticsService listens to this signal and needs a name for each step sent with it.
    /// </summary>
    private static void Report(string step) => SignalBus.Get<HoleGameTutorialAnalyticsSignal>().Invoke(step);
}
