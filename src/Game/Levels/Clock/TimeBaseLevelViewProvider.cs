/*
 * Keeps the clock and the pause pop-up that are on the screen now, so that the level's controllers
 * can find them. Views register and unregister themselves here, and the getters hand them out only
 * while they are alive. A newly registered clock is announced by OnPausePopUpRegisterEvent; the
 * pop-up is not, in spite of the name.
 */
namespace Nelvora.Game.Levels;

/// <summary>The clock's parts of the play screen. Daily levels have the same screen, since the first level of a run may be one.</summary>
public interface ITimeBaseLevelViewProvider
{
    /// <summary>A clock has been registered.</summary>
    Action? OnPausePopUpRegisterEvent { get; set; }
    void RegisterTimer(TimeBaseLevelTimerView? view);
    void RegisterPausePopUp(TimeBaseLevelPausePopUpView? view);
    void UnRegisterTimer(TimeBaseLevelTimerView? view);
    void UnRegisterPausePopUp(TimeBaseLevelPausePopUpView? view);
    TimeBaseLevelTimerView? GetTimerView();
    TimeBaseLevelPausePopUpView? GetPausePopUpView();
}

public sealed class TimeBaseLevelViewProvider : ITimeBaseLevelViewProvider
{
    private TimeBaseLevelTimerView? _timer;
    private TimeBaseLevelPausePopUpView? _pausePopUp;

    public Action? OnPausePopUpRegisterEvent { get; set; }

    public void RegisterTimer(TimeBaseLevelTimerView? view)
    {
        if (!view.Alive())
            return;
        _timer = view;
        // Comes after the assignment, because the timer controller answers by calling
        // GetTimerView.
        OnPausePopUpRegisterEvent?.Invoke();
    }

    public void RegisterPausePopUp(TimeBaseLevelPausePopUpView? view)
    {
        if (view.Alive())
            _pausePopUp = view;
    }

    public void UnRegisterTimer(TimeBaseLevelTimerView? view)
    {
        // Only the current clock is removed: if a new one has registered before the old one
        // leaves, the new one stays.
        if (_timer == view)
            _timer = null;
    }

    public void UnRegisterPausePopUp(TimeBaseLevelPausePopUpView? view)
    {
        if (_pausePopUp == view)
            _pausePopUp = null;
    }

    public TimeBaseLevelTimerView? GetTimerView() => _timer.Alive() ? _timer : null;
    public TimeBaseLevelPausePopUpView? GetPausePopUpView() => _pausePopUp.Alive() ? _pausePopUp : null;
}
