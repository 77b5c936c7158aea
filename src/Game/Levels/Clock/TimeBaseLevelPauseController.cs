using Core.Signal;
using Levels;
using Modules.Booster.Scripts;
using Modules.HoleGame.Runtime.Interfaces;
using Modules.NelvoMaster.Scripts.Service;
using Nelvora.Game.HoleGame.Signals;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.AreYouSureV2.Runtime.Modules.AreYouSureV2.Runtime.Signals;

namespace Nelvora.Game.Levels;

/// <summary>Opens the settings when the player leaves the game in the middle of a level.</summary>
/// <param name="openSettings">Null if the level has no settings. It then continues when the player returns.</param>
public sealed class TimeBaseLevelPausePopUpView(Action? openSettings) : Component
{
    private bool _isOpen;

    public void Initialize() { }

    public void Activate()
    {
        if (openSettings == null)
            return;
        openSettings();
        _isOpen = true;
        SignalBus.Get<TimeBaseLevelPausePopUpOpenedSignal>().Invoke();
    }

    /// <summary>The settings close by their own buttons. Each level's end asks for this, also if they weren't open.</summary>
    public void Deactivate()
    {
        if (!_isOpen)
            return;
        _isOpen = false;
        SignalBus.Get<TimeBaseLevelPausePopUpClosedSignal>().Invoke();
    }

    /// <summary>The player can also open the settings without leaving the game.</summary>
    public void OnContinueClicked()
    {
        if (_isOpen)
            SignalBus.Get<TimeBaseLevelContinueClickedSignal>().Invoke();
    }
}

public interface ITimeBaseLevelPauseController
{
    void DeactivatePausePopUp();

    /// <summary>If forced, opens even over something else.</summary>
    void ActivatePausePopUp(bool force);
}

/// <summary>Brings added and frozen time to the clock, and holds a level that the player leaves.</summary>
public sealed class TimeBaseLevelPauseController(
    ITimeBaseLevelTimerController timer, ITimeBaseLevelActivationProvider activation, ILevelRaycastDetectorController raycastDetector,
    ITimeBaseLevelViewProvider views, IHoleGameBoosterController boosters, IPlayerProgress playerProgress, IGameMoment game)
    : GameService, ITimeBaseLevelPauseController
{
    private const float AddTimeDuration = 1;
    private const int UsualFreeze = 10;

    public override Task InitializeAsync()
    {
        Listen<HoleGameFreezeTimerSignal>(Freeze);
        Listen<HoleGameStopFreezeSignal>(timer.ReleaseFreeze);
        Listen<TimeBaseLevelOutOfTimeReviveSignal>(Revive);
        Listen<HoleGameAddTimeSignal>(Add);
        Listen<OnApplicationPauseSignal>(OnApplicationPause);
        Listen<AreYouSureV2FlowStartedSignal>(DeactivatePausePopUp);
        Listen<AreYouSureV2PopupClosedSignal>(DeactivatePausePopUp);
        Listen<TimeBaseLevelContinueClickedSignal>(DeactivatePausePopUp);
        return Task.CompletedTask;
    }

    public void ActivatePausePopUp(bool force)
    {
        if (force || !raycastDetector.IsBlocked())
            views.GetPausePopUpView()?.Activate();
    }

    public void DeactivatePausePopUp() => views.GetPausePopUpView()?.Deactivate();

    private void Add(float seconds) => timer.AddTime(seconds, 0).Forget();

    private void Freeze()
    {
        timer.FreezeTimer();
        // While the clock is stopped, no other event saves the level.
        SignalBus.Get<LevelRecoveryModeSaveTriggerSignal>().Invoke(true);
        timer.AddTime(boosters.GetBoosterValue(BoosterType.TimeFreeze, "timeReduce", UsualFreeze), AddTimeDuration).Forget();
    }

    private static void Revive(int seconds) =>
        SignalBus.Get<HoleGameAddTimeSignal>().Invoke(seconds + 1 - TimeBaseLevelConst.TimeBaseLevelTimerTolerance);

    /// <summary>In the first level, nothing should interrupt the player, and a won level has no pause. Each absence opens the popup once.</summary>
    private void OnApplicationPause(bool isPaused)
    {
        if (views.GetPausePopUpView() != null && activation.IsTimeBaseLevelActive && playerProgress.GetProgress != 0
            && game.IsInLevel)
            ActivatePausePopUp(false);
    }
}
