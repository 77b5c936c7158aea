using Nelvora.Engine.Scenes;
using Quillfen.Nelvora.Common;
using Quillfen.ScenarioEditor;

namespace Nelvora.Game.Levels;

public enum TimeBaseLevelTimerState { Alert, FastAlert, IdleAlert, Infinity, Idle, ZeroAlert, None }

/// <summary>The clock on the play screen; it gets restless towards the end.</summary>
public sealed class TimeBaseLevelTimerView(TimerView timer) : Component
{
    public readonly TimerView timer = timer;
    public ScenarioBase? introScenario, stopAlertScenario, alertScenario, idleAlertScenario, fastAlertScenario, zeroAlertScenario, secondScenario;

    public TimeBaseLevelTimerState State { get; private set; } = TimeBaseLevelTimerState.None;

    public void Initialize() => State = TimeBaseLevelTimerState.None;
    public void PlayIntroScenario() => introScenario.ExecuteSafe();
    public void PlayAlertScenario() => Play(TimeBaseLevelTimerState.Alert, alertScenario);
    public void PlayFastAlertScenario() => Play(TimeBaseLevelTimerState.FastAlert, fastAlertScenario);
    public void PlayIdleAlert() => Play(TimeBaseLevelTimerState.IdleAlert, idleAlertScenario);
    public void StopAlert() => Play(TimeBaseLevelTimerState.Idle, stopAlertScenario);
    public void PlaySecond() => secondScenario.ExecuteSafe();
    public void PlayZeroAlert() => Play(TimeBaseLevelTimerState.ZeroAlert, zeroAlertScenario);

    private void Play(TimeBaseLevelTimerState state, ScenarioBase? scenario)
    {
        if (State == state)
            return;
        State = state;
        scenario.ExecuteSafe();
    }
}
