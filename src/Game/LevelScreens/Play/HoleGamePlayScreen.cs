/*
 * Runs the play screen over a level: it fills the goals and level number, fades the canvas in, and
 * tells others by signal when it has opened and when it is left. Activate needs
 * HoleGamePlayScreenArguments, which carry the level state and view. OnEnable and OnDisable hand
 * the timer, pause popup and raycast detector to their services and take them back. Both ways of
 * closing end in Leave.
 */
using Core.Event;
using Data.DataBaseNS;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.View;
using Nelvora.Core.Signals;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Motion;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Signals;
using Nelvora.Game.Levels;
using Nelvora.Game.Screens;
using Quillfen.ScenarioEditor;

namespace Nelvora.Game.LevelScreens.Play;

/// <summary>Lies over the board while a level runs: its clock, its goals, the way out.</summary>
public sealed partial class HoleGamePlayScreen : PlayScreenBase, ITimeAddedEffect
{
    private const float OpensAfter = 0.5f;

    private ITimeBaseLevelViewProvider? _timeViews;
    private ILevelRaycastDetectorController? _raycastDetectors;
    /// <summary>
    /// Injected by Construct, which must run before Activate passes it to the goals.
    /// </summary>
    private IHoleGameConfiguration _catalogue = null!;
    private HoleGameLevelView? _levelView;

    [Inject]
    public void Construct(ITimeBaseLevelViewProvider timeViews, ILevelRaycastDetectorController raycastDetectors, IHoleGameConfiguration catalogue) =>
        (_timeViews, _raycastDetectors, _catalogue) = (timeViews, raycastDetectors, catalogue);

    public override string GetName() => "HoleGamePlayScreen";

    public override void Activate(ScreenArguments? screenArguments)
    {
        // Arguments of another type, or null, leave the screen as it was.
        if (screenArguments is not HoleGamePlayScreenArguments level)
            return;
        (_screenArguments, _levelView) = (level, level.LevelView);
        StartNewSequence();
        SetCurrencyPanelVisibility();
        canvas.Enabled = true;
        SetInteractable(true);
        _goals.Show(level.LevelState, _catalogue);
        // Progress counts from zero, so a new player with progress 0 sees level 1.
        _levelText.SetNonLocalizedText($"{PlayerData.Progress + 1}");
        ShowControls(PlayerData.Progress > 0);
        // The completed signal comes half a second after the fade has ended, not when Activate
        // returns.
        sequence!.Append(canvasGroup.FadeTo(1, fadeAnimationOpenDuration)).Delay(OpensAfter)
            .AppendCall(static () => SignalBus.Get<HoleGamePlayScreenActivateCompleted>().Invoke());
    }

    public override void Deactivate(CloseScreenArguments closeScreenArguments)
    {
        base.Deactivate(closeScreenArguments);
        Leave();
    }

    public override void DeactivateNow(CloseScreenArguments closeScreenArguments)
    {
        base.DeactivateNow(closeScreenArguments);
        // The canvas is switched off at once here, whereas Deactivate leaves that to the base
        // class.
        canvas.Enabled = false;
        Leave();
    }

    /// <summary>
    /// Input stays off after a loss until LevelRevive or the next Activate turns it on again.
    /// </summary>
    public override void LevelFail(LevelLostEventParams levelLostEventParams) => SetInteractable(false);
    public override void LevelRevive(FailReason failReason) => SetInteractable(true);

    /// <summary>The clock takes the seconds when they have flown to it.</summary>
    public Task OnTimeAdded(float seconds)
    {
        // Rounds down to whole seconds: 12.7 is shown as +12.
        _timeAddedText.SetNonLocalizedText($"+{MathF.Floor(seconds):0}");
        return _addTimeScenario.ExecuteCommandsSafe();
    }

    protected override void OnEnable()
    {
        // The services are optional; without them the views are still initialized below.
        _timeViews?.RegisterPausePopUp(_pausePopUp);
        _timeViews?.RegisterTimer(_timerView);
        _raycastDetectors?.Register(_raycastDetector);
        _timerView.Initialize();
        _raycastDetector.Initialize();
    }

    protected override void OnDisable()
    {
        // Mirrors OnEnable: whatever is registered there must be taken back here.
        _timeViews?.UnRegisterPausePopUp(_pausePopUp);
        _timeViews?.UnRegisterTimer(_timerView);
        _raycastDetectors?.Unregister(_raycastDetector);
    }

    /// <summary>A new player has nothing to do but play.</summary>
    private void ShowControls(bool isShown)
    {
        // With progress 0 both the settings button and the joystick are hidden; from progress 1 on
        // both are shown.
        _settingsButton.SceneObject.Active = isShown;
        _levelView?.SetJoystickActive(isShown);
    }

    private void Leave()
    {
        // Drops the goal subscription and card before listeners hear that the screen is gone.
        _goals.Clear();
        SignalBus.Get<PlayScreenDeactivatedSignal>().Invoke();
    }
}
