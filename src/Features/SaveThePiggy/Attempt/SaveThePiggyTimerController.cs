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
        Tell("Stage deinitialized");
    }

    private void StartCountdown()
    {
        Tell("Countdown started");
        if (_stageState.TimeLeft.Value > 0)
            _countdown ??= GameHost.Current.On(FramePhase.Physics, Count);
        else
            Expire();
    }

    private void OnLose(LoseReason reason, SaveThePiggyStageState state)
    {
        StopTimer();
        Tell($"Timer stopped due to lose: {reason}");
    }

    private void StopTimer()
    {
        PauseTimer();
        Tell("Timer stopped");
    }

    private void PauseTimer()
    {
        if (_countdown == null)
            return;
        EndCountdown();
        Tell("Timer paused");
        Tell("Countdown cancelled");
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
        _stageState.TimeLeft.Value = MathF.Max(_stageState.TimeLeft.Value - GameHost.Current.StepSeconds, 0);
        if (_stageState.TimeLeft.Value <= 0)
            Expire();
    }

    private void Expire()
    {
        EndCountdown();
        Tell("Timer expired!");
        SignalBus.Get<SaveThePiggyTimerExpiredSignal>().Invoke();
    }

    private static void Tell(string what) => Log.Info($"[SaveThePiggyTimerController] {what}");
}
