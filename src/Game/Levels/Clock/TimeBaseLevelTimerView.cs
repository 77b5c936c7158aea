/*
 * Plays the clock's scenarios and remembers which alert it is in. The alert methods go through
 * Play, which acts only when the state changes, so they may be called on every tick. The intro,
 * breath, second and win scenarios leave the state alone and run at each call. PlayWin reads the
 * state to choose its ending.
 */
using Quillfen.Nelvora.Common;
using Quillfen.ScenarioEditor;

namespace Nelvora.Game.Levels;

public enum TimeBaseLevelTimerState { Alert, FastAlert, IdleAlert, Infinity, Idle, ZeroAlert, None }

/// <summary>The clock on the play screen; it gets restless towards the end.</summary>
public sealed class TimeBaseLevelTimerView(TimerView timer) : Component
{
    private const int LastMoment = 5;

    public readonly TimerView timer = timer;
    public ScenarioBase? introScenario, stopAlertScenario, alertScenario, idleAlertScenario, fastAlertScenario, zeroAlertScenario;
    public ScenarioBase? breathScenario, secondScenario, winScenario, lastMomentWinScenario;

    public TimeBaseLevelTimerState State { get; private set; } = TimeBaseLevelTimerState.None;

    /// <summary>
    /// After None, the next alert method plays its scenario even if it was the last one played.
    /// </summary>
    public void Initialize() => State = TimeBaseLevelTimerState.None;
    public void PlayIntroScenario() => introScenario.ExecuteSafe();
    public void PlayAlertScenario() => Play(TimeBaseLevelTimerState.Alert, alertScenario);
    public void PlayFastAlertScenario() => Play(TimeBaseLevelTimerState.FastAlert, fastAlertScenario);
    public void PlayIdleAlert() => Play(TimeBaseLevelTimerState.IdleAlert, idleAlertScenario);
    public void StopAlert() => Play(TimeBaseLevelTimerState.Idle, stopAlertScenario);
    public void PlayBreath() => breathScenario.ExecuteSafe();
    public void PlaySecond() => secondScenario.ExecuteSafe();
    public void PlayZeroAlert() => Play(TimeBaseLevelTimerState.ZeroAlert, zeroAlertScenario);

    /// <summary>Levels without a time limit, and bonus levels, have no last moment.</summary>
    public void PlayWin(TimeSpan left)
    {
        // 4 seconds left in the fast alert give the last-moment win, 7 seconds in the alert the
        // usual one. With alerts disabled the state is Idle, so even 3 seconds give the usual one.
        var isCounting = State is TimeBaseLevelTimerState.Alert or TimeBaseLevelTimerState.FastAlert or TimeBaseLevelTimerState.ZeroAlert;
        (isCounting && left.TotalSeconds <= LastMoment ? lastMomentWinScenario : winScenario).ExecuteSafe();
    }

    private void Play(TimeBaseLevelTimerState state, ScenarioBase? scenario)
    {
        // Without this check the scenario would begin again on every tick.
        if (State == state)
            return;
        State = state;
        scenario.ExecuteSafe();
    }
}
