/*
 * Turns the remaining time into what the clock shows and plays. TakeView binds the registered
 * clock to the current time. While the level runs, each tick leads either to Pause, if the board
 * is covered, or through Show to Warn, and to Count when the whole second changes.
 */
namespace Nelvora.Game.Levels;

public sealed partial class TimeBaseLevelTimerController
{
    private const float Counted = 15, CountedAloud = 10, Hurry = 5, Last = 1;

    private void TakeView()
    {
        // Deinitialize forgets the view, so the same clock is bound again to the new property of
        // the next level.
        if (views.GetTimerView() is not { } view || view == _timerView)
            return;
        _timerView = view;
        view.timer.BindTimer(_timer);
        Warn(data.GetRemainingTimeView());
    }

    /// <summary>The board is covered, so the time and the clock stop. Added time is still shown.</summary>
    private void Pause()
    {
        // Stands before the early return because time can be added at any moment of the pause. If
        // the clock shows 12 and the time rises to 22.6, it shows 22; a lower time is not shown.
        if (WholeSeconds(data.GetRemainingTimeView()) > WholeSeconds(_timer.Value.TotalSeconds))
            _timer.Value = WholeSeconds(data.GetRemainingTimeView());
        if (_isPaused)
            return;
        _isPaused = true;
        UpdateActive();
        SignalBus.Get<TimeBaseLevelTimeStoppedSignal>().Invoke("pop_up_impression");
        if (data.GetAlertDuration() >= 1 && _timerView?.State is TimeBaseLevelTimerState.Alert or TimeBaseLevelTimerState.FastAlert)
            _timerView.PlayIdleAlert();
    }

    /// <summary>Before the last seconds are counted aloud, the clock only breathes.</summary>
    private void Count(float remaining)
    {
        if (data.GetCurrentLevelConfigData()?.DisableAlert == true)
            return;
        if (remaining < CountedAloud)
            _timerView?.PlaySecond();
        else if (remaining < Counted)
            _timerView?.PlayBreath();
    }

    /// <summary>
    /// With an alert duration of 10, 12 seconds stop the alert, 8 play it, 4 play the fast one and
    /// 0.7 the zero alert. Called on every tick; the view ignores a state it already has.
    /// </summary>
    private void Warn(float remaining)
    {
        if (_timerView == null)
            return;
        var alert = data.GetAlertDuration();
        if (remaining > alert || data.GetCurrentLevelConfigData()?.DisableAlert == true)
            _timerView.StopAlert();
        else if (alert < 1)
            return;
        else if (remaining > Hurry)
            _timerView.PlayAlertScenario();
        else if (remaining > Last)
            _timerView.PlayFastAlertScenario();
        else
            _timerView.PlayZeroAlert();
    }
}
