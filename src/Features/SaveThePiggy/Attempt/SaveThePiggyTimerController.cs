/*
 * Lowers the state's TimeLeft by one physics step at a time and raises
 * SaveThePiggyTimerExpiredSignal when it reaches zero. StartStage only sets up listeners; the
 * attack signal registers Count with the host, and a loss, the end of the stage or expiry disposes
 * it. A _countdown that isn't null means that time is running.
 */
using Quillfen.Nelvora.SaveThePiggy.Runtime.Data;
using Quillfen.Nelvora.SaveThePiggy.Runtime.Signals;

namespace Quillfen.Nelvora.SaveThePiggy.Runtime.Controllers;

/// <summary>Counts down while the attack lasts. It goes with the steps of the world, so that an attempt can be repeated exactly.</summary>
public sealed class SaveThePiggyTimerController : ISaveThePiggyStageController
{
    private readonly Listeners _signals = new();
    private IDisposable? _countdown;
    private SaveThePiggyStageState _stageState = null!;

    public void StartStage(ISaveThePiggyGameController gameController, SaveThePiggyStageState stageState)
    {
        _stageState = stageState;
        _signals.Listen<SaveThePiggyAttackStartedSignal>(StartCountdown);
        _signals.Listen<SaveThePiggyLoseSignal>(OnLose);
    }

    public void DeinitializeStage()
    {
        _signals.End();
        StopTimer();
        Log.Info("[SaveThePiggyTimerController] Stage deinitialized");
    }

    private void StartCountdown()
    {
        Log.Info("[SaveThePiggyTimerController] Countdown started");
        // A second attack signal keeps the running countdown. With no time left, it expires at
        // once, without waiting for a step.
        if (_stageState.TimeLeft.Value > 0)
            _countdown ??= GameHost.Current.On(FramePhase.Physics, Count);
        else
            Expire();
    }

    private void OnLose(LoseReason reason, SaveThePiggyStageState state)
    {
        // StageAttempt takes any expiry as a win, so the countdown must not outlive a loss.
        StopTimer();
        Log.Info($"[SaveThePiggyTimerController] Timer stopped due to lose: {reason}");
    }

    private void StopTimer()
    {
        PauseTimer();
        Log.Info("[SaveThePiggyTimerController] Timer stopped");
    }

    private void PauseTimer()
    {
        if (_countdown == null)
            return;
        EndCountdown();
        Log.Info("[SaveThePiggyTimerController] Timer paused");
        Log.Info("[SaveThePiggyTimerController] Countdown cancelled");
    }

    private void EndCountdown()
    {
        _countdown?.Dispose();
        _countdown = null;
    }

    private void Count()
    {
        // Stopped in this very step, it may still be called.
        if (_countdown == null)
            return;
        // Never goes below zero: with 0.01 left and a step of 0.02, it becomes 0 and expires.
        _stageState.TimeLeft.Value = MathF.Max(_stageState.TimeLeft.Value - GameHost.Current.StepSeconds, 0);
        if (_stageState.TimeLeft.Value <= 0)
            Expire();
    }

    private void Expire()
    {
        // Stopped before the signal, so that listeners find no countdown running and no later step
        // expires again.
        EndCountdown();
        Log.Info("[SaveThePiggyTimerController] Timer expired!");
        SignalBus.Get<SaveThePiggyTimerExpiredSignal>().Invoke();
    }
}
