/*
 * Turns tutorial signals into analytics reports, scenarios and a task that scripts can await. On
 * waking, a view reports its impression, listens for completed steps, or does both; what it does
 * with a step depends on the step's id or on whether it is the first. Taps go the other way: the
 * public click methods only raise a signal, and whoever listens decides whether a step is
 * complete.
 */
using Quillfen.ScenarioEditor;
using static Modules.HoleGame.Runtime.Tutorials.HoleGameTutorialConst;

namespace Modules.HoleGame.Runtime.Tutorials.View;

/// <summary>Reports each step of the first level.</summary>
public sealed class HoleGameFirstLevelTutorialView(Action? onStepComplete = null) : GameView
{
    public void OnGoalTutorialClick() => SignalBus.Get<HoleGameGoalTutorialClickedSignal>().Invoke();

    protected override void OnWake()
    {
        Listen<HoleGameLevelTutorialStepCompleteSignal>(OnStepComplete);
        SignalBus.Get<HoleGameTutorialAnalyticsSignal>().Invoke(MovementImpression);
    }

    private void OnStepComplete(string step)
    {
        // The callback runs before the report, and for each step, whatever its id.
        onStepComplete?.Invoke();
        SignalBus.Get<HoleGameTutorialAnalyticsSignal>().Invoke(step);
    }
}

/// <summary>Shows something from the first movement until the hole grows.</summary>
public sealed class HoleGameFtueBoundariesTutorialView(ScenarioBase? showScenario, ScenarioBase? hideScenario) : GameView
{
    protected override void OnWake() => Listen<HoleGameLevelTutorialStepCompleteSignal>(OnStepComplete);

    private void OnStepComplete(string step)
    {
        // Other steps pass through without effect. The view goes on listening until the hole
        // grows.
        if (step == MovementDetected)
            showScenario.ExecuteSafe();
        if (step != SizeIncrease)
            return;
        // Ends the listening before hiding, so that a later movement step can't show the scenario
        // again.
        SignalBus.Get<HoleGameLevelTutorialStepCompleteSignal>().Unsubscribe(OnStepComplete);
        hideScenario.ExecuteSafe();
    }
}

/// <summary>Lets a script wait until the player has seen that a goal is reached.</summary>
public sealed class HoleGameGoalReachedTutorialView : GameView
{
    /// <summary>
    /// Continuations run asynchronously, so that the waiting script doesn't go on in the middle of
    /// the signal's call to its listeners.
    /// </summary>
    private readonly TaskCompletionSource _clicked = new(TaskCreationOptions.RunContinuationsAsynchronously);

    public Task WaitForGoalStepComplete() => _clicked.Task;

    protected override void OnWake() => Listen<HoleGameLevelTutorialStepCompleteSignal>(OnStepComplete);
    /// <summary>
    /// Releases a script that still waits when the view goes away: its await ends with a
    /// cancellation. After a click this changes nothing, since a task completes only once.
    /// </summary>
    protected override void OnDestroy() => _clicked.TrySetCanceled();

    private void OnStepComplete(string step)
    {
        if (step == GoalClicked)
            _clicked.TrySetResult();
    }
}

/// <summary>Explains the clock. Of all that the player does only the first step is reported.</summary>
public abstract class ClockTutorialView(string impression) : GameView
{
    public abstract void OnTutorialClick();

    protected override void OnWake()
    {
        Listen<HoleGameLevelTutorialStepCompleteSignal>(OnStepComplete);
        SignalBus.Get<HoleGameTutorialAnalyticsSignal>().Invoke(impression);
    }

    private void OnStepComplete(string step)
    {
        // Unsubscribes first, and whatever the step is. That is what limits the report to one
        // step.
        SignalBus.Get<HoleGameLevelTutorialStepCompleteSignal>().Unsubscribe(OnStepComplete);
        SignalBus.Get<HoleGameTutorialAnalyticsSignal>().Invoke(step);
    }
}

public sealed class HoleGameTimeLevelTutorialView() : ClockTutorialView(TimeLevelImpression)
{
    public override void OnTutorialClick() => SignalBus.Get<HoleGameTimeLevelTutorialClickedSignal>().Invoke();
}

public sealed class HoleGameBonusLevelTutorialView() : ClockTutorialView(BonusLevelTimerTutorialId)
{
    public override void OnTutorialClick() => SignalBus.Get<HoleGameBonusLevelTutorialClickedSignal>().Invoke();
}

public sealed class HoleGameSizeIncreaseTutorialView : GameView
{
    public void OnTutorialClick() => SignalBus.Get<HoleGameSizeIncreaseTutorialClickedSignal>().Invoke();

    /// <summary>
    /// Reports only that it was shown; it doesn't listen for steps.
    /// </summary>
    protected override void OnWake() => SignalBus.Get<HoleGameTutorialAnalyticsSignal>().Invoke(SizeIncreaseImpression);
}
