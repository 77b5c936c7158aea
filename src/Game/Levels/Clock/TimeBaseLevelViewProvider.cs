using Nelvora.Core;
using Nelvora.Engine.Scenes;
using Nelvora.Game.GameLoop;

namespace Nelvora.Game.Levels;

/// <summary>What the level's clock needs of the play screen, for as long as that is shown.</summary>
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

    private static bool IsDaily => GameStateManager.Instance?.GetGameState() == GameState.DAILYQUEST;

    public void RegisterTimer(TimeBaseLevelTimerView? view)
    {
        if (IsDaily || !view.Alive())
            return;
        _timer = view;
        OnPausePopUpRegisterEvent?.Invoke();
    }

    public void RegisterPausePopUp(TimeBaseLevelPausePopUpView? view)
    {
        if (!IsDaily && view.Alive())
            _pausePopUp = view;
    }

    public void UnRegisterTimer(TimeBaseLevelTimerView? view)
    {
        if (!IsDaily && _timer == view)
            _timer = null;
    }

    public void UnRegisterPausePopUp(TimeBaseLevelPausePopUpView? view)
    {
        if (!IsDaily && _pausePopUp == view)
            _pausePopUp = null;
    }

    public TimeBaseLevelTimerView? GetTimerView() => _timer.Alive() ? _timer : null;
    public TimeBaseLevelPausePopUpView? GetPausePopUpView() => _pausePopUp.Alive() ? _pausePopUp : null;
}
