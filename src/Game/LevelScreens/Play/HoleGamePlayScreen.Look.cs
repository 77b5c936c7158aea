/*
 * Builds the parts of the play screen and lays them out: goals, clock, level number, added-time
 * text, settings button and raycast detector. The constructor only creates and places them; the
 * other half of the class fills them in Activate and registers the timer, pause popup and detector
 * in OnEnable. Both halves share these readonly fields, so the parts live as long as the screen
 * does.
 */
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Views;
using Nelvora.Game.Levels;
using Nelvora.Game.Settings;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Localization;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.LevelScreens.Play;

public sealed partial class HoleGamePlayScreen
{
    private readonly GoalRow _goals = new();
    private readonly LocalizedText _levelText = Tag("", 130, Violet), _timeAddedText = Label("", Words.On(Green), 260);
    private readonly TimeBaseLevelTimerView _timerView;
    private readonly TimeBaseLevelPausePopUpView _pausePopUp;
    private readonly LevelRaycastDetector _raycastDetector = new();
    private readonly SettingsScreenOpenButton _settingsButton;
    private readonly ScenarioBase _addTimeScenario;

    [Template("HoleGamePlayScreen")]
    public HoleGamePlayScreen()
    {
        var timer = Timer(250, TimeFormatterKind.LevelDurationFormatter);
        _timerView = new TimeBaseLevelTimerView(timer) { fastAlertScenario = [Pop(timer.SceneObject)], zeroAlertScenario = [Pop(timer.SceneObject)] };
        _settingsButton = new SettingsScreenOpenButton(SettingsScreenOpenButton.Location.NormalInGame, 110);
        // Takes OpenSettings from the button, so the button must be created first.
        _pausePopUp = new TimeBaseLevelPausePopUpView(_settingsButton.OpenSettings);
        _addTimeScenario = [Pop(_timeAddedText.SceneObject)];
        // Starts hidden. OnTimeAdded sets only the text and leaves the showing to
        // _addTimeScenario.
        _timeAddedText.SceneObject.Active = false;
        Screen(
            _goals.SceneObject.Top(150),
            timer.Top(44),
            _timeAddedText.Top(40, 240),
            _levelText.Top(44, -330),
            _settingsButton.Top(30, 440),
            Group(0, 0).Add(_raycastDetector).At(0, 0))
            .With(_timerView).With(_pausePopUp).With(this);
    }
}
