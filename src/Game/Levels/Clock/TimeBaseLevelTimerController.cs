/*
 * Counts a level's time down. Initialize sets the time, StartLevel lets Tick run it, and
 * Deinitialize stops it and lets go of the view. The data controller keeps two times: the
 * remaining time, which grows as soon as seconds are added, and the one for the view, which Tick
 * decreases and AddTime brings up to date later. Time is up only when both have run out and
 * nothing freezes the clock.
 */
using Levels;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.Common.Common;

namespace Nelvora.Game.Levels;

/// <summary>Shows what an addition of time looks like, and ends when it has been seen.</summary>
public interface ITimeAddedEffect
{
    Task OnTimeAdded(float seconds);
}

public sealed partial class TimeBaseLevelTimerController(
    ITimeBaseLevelDataController data, ITimeBaseLevelViewProvider views, ILevelRaycastDetectorController raycastDetector)
    : ITimeBaseLevelTimerController, ITickable, IDisposable
{
    private const float Tolerance = TimeBaseLevelConst.TimeBaseLevelTimerTolerance;

    /// <summary>
    /// Replaced by each Initialize, so a view has to be bound anew.
    /// </summary>
    private BindableProperty<TimeSpan> _timer = new();
    private TimeBaseLevelTimerView? _timerView;
    private CancellationTokenSource? _addTimeCts;
    private bool _levelStarted, _isPaused;
    /// <summary>
    /// A count, since reasons can overlap: after two freezes and one release the time still stands.
    /// </summary>
    private int _freezingReasonCounter;

    public BindableProperty<bool> IsTimerActive { get; } = new();
    public bool IsTimeUp { get; private set; }

    public void Initialize(float totalSeconds)
    {
        _timer = new BindableProperty<TimeSpan> { Value = WholeSeconds(totalSeconds) };
        // The first level is prepared before its screen has ever been shown.
        views.OnPausePopUpRegisterEvent -= TakeView;
        views.OnPausePopUpRegisterEvent += TakeView;
        // Must come before TakeView, which chooses the alert by this time.
        data.SetRemainingTime(totalSeconds);
        TakeView();
        _freezingReasonCounter = 0;
    }

    /// <summary>
    /// Also used after a revival: clearing IsTimeUp allows the end of time to be reported again.
    /// </summary>
    public void StartLevel()
    {
        _levelStarted = true;
        IsTimeUp = false;
        UpdateActive();
    }

    public void Deinitialize()
    {
        views.OnPausePopUpRegisterEvent -= TakeView;
        _levelStarted = false;
        IsTimeUp = false;
        _timerView = null;
        UpdateActive();
    }

    public void FreezeTimer() => _freezingReasonCounter++;
    public void ReleaseFreeze() => _freezingReasonCounter--;
    public void Dispose() => _addTimeCts?.Dispose();

    public void Tick()
    {
        if (!_levelStarted)
            return;
        if (raycastDetector.IsBlocked())
        {
            Pause();
            return;
        }
        _isPaused = false;
        UpdateActive();
        // A freeze stops only the countdown. The clock is still shown and IsTimerActive stays
        // true.
        if (_freezingReasonCounter < 1)
            data.DecreaseRemainingTimeView(GameHost.Current.Clock.Delta);
        Show(data.GetRemainingTimeView());
    }

    /// <summary>The seconds count at once; they are seen when their effect has arrived. A later addition takes that over.</summary>
    public async Task AddTime(float seconds, float duration)
    {
        if (seconds == 0)
            return;
        // If 5 seconds follow while the effect of 10 is still under way, the first call ends
        // without showing anything, and the second brings all 15 into view.
        _addTimeCts?.Cancel();
        _addTimeCts?.Dispose();
        var token = (_addTimeCts = new CancellationTokenSource()).Token;
        data.IncreaseRemainingTime(seconds);
        // Saved before the effect, so an interruption during it doesn't cost the added seconds.
        SignalBus.Get<LevelRecoveryModeSaveTriggerSignal>().Invoke(true);
        if (UIContainer.Instance?.screenManager?.GetScreen("HoleGamePlayScreen") is ITimeAddedEffect effect)
            await effect.OnTimeAdded(seconds);
        if (token.IsCancellationRequested)
            return;
        data.ApplyRemainingTimeToView(duration);
        _timer.Value = TimeSpan.FromSeconds(data.GetRemainingTimeView());
        IsTimeUp = false;
    }

    private void Show(float remaining)
    {
        // At 59.99 a clock that shows 60 changes to 59, so counting and saving happen once a
        // second and not on every tick. Both sides are cut because AddTime may leave a fraction.
        if (WholeSeconds(_timer.Value.TotalSeconds) != WholeSeconds(remaining))
        {
            _timer.Value = WholeSeconds(remaining);
            Count(remaining);
            SignalBus.Get<LevelRecoveryModeSaveTriggerSignal>().Invoke(true);
        }
        Warn(remaining);
        // Time that was added in the last moment counts, even if it isn't visible yet.
        if (remaining > Tolerance || data.GetRemainingTime() > Tolerance || _freezingReasonCounter >= 1 || IsTimeUp)
            return;
        // Set before the signal, so that the loss is reported once and a listener that clears it
        // isn't overruled.
        IsTimeUp = true;
        SignalBus.Get<TimeBaseLevelTimeIsUpSignal>().Invoke();
    }

    private void UpdateActive() => IsTimerActive.Value = _levelStarted && !_isPaused;
    private static TimeSpan WholeSeconds(double seconds) => TimeSpan.FromSeconds(Math.Truncate(seconds));
}
