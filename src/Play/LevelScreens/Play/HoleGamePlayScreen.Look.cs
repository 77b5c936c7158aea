using System.Numerics;
using Modules.HoleGame.Runtime.Tutorials.View;
using Modules.HoleGame.Runtime.View;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.LevelScreens.SuperBoosters;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Screens.Widgets;
using Quillfen.Nelvora.Localization;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.LevelScreens.Play;

public sealed partial class HoleGamePlayScreen
{
    private readonly LocalizedText _levelText = Tag("", 210, Violet, 70);
    private readonly LocalizedText _timeAddedText = Label("", Words.At(64).On(Green), 260);
    private readonly HoleGameCompassBoosterView _compassBoosterView = new();
    private readonly HoleGameExtraXPPreBoosterView _extraXPPreBoosterView = new();
    private readonly OverHole _flyingItems = new();
    private readonly SuperBoosterInLevelController _superBoosterInLevelController;
    private readonly SceneObject _trackersHolder = Column(8);
    private readonly ScenarioBase _idleScenario, _freezeScenario, _unfreesScenario, _addTimeScenario, _timeOnScenario, _timeOffScenario;

    [Template("HoleGamePlayScreen")]
    public HoleGamePlayScreen() : base(topUI: null)
    {
        SceneObject frost, clock, stars;
        levelTimer.SceneObject.Add(new TutorialObject(FirstLevelLessons.Clock));
        var (flights, sky) = (Group(0, 0).With(_flyingItems), Group(0, 0).At(0, 0));
        _superBoosterInLevelController = new SuperBoosterInLevelController(sky);
        Build(
            frost = Frost().Off(),
            _compassBoosterView,
            clock = Group(400, 152, levelTimer.Top(0), stars = new HoleGameStarsView().Whole.Top(80)).Top(16),
            _levelText.Top(34, -430),
            _timeAddedText.Top(40, 250).Off(),
            new HoleGameGoalHolderView(flights).Top(160),
            Sides(
                new HoleGameSideGoalsHolderView(flights).Whole.Corner(new Vector2(0, 1), 18, 108),
                _trackersHolder.Corner(Vector2.One, 12, 156),
                Column(12, _extraXPPreBoosterView, new HoleGameIndicatorsView()).Corner(Vector2.One, 34, 400)),
            sky,
            new HoleGameNotificationTextView(flights).Whole.At(0, 0),
            new HoleGameNotificationDisplayer(flights),
            new WinCheer(),
            flights.At(0, 0));

        _boosterTray.Add(_superBoosterInLevelController.Whole.Bottom(90, -450).Off());

        _idleScenario = [Hide(frost, _timeAddedText)];
        _freezeScenario = [Sound(SoundFxType.IceDamage), Fade(frost, 1, 0.4f), Meanwhile(Pulse(clock, 1.25f))];
        _unfreesScenario = [Sound(SoundFxType.IceRemoval), Fade(frost, 0, 0.4f), Hide(frost)];
        _addTimeScenario = [Pop(_timeAddedText), Sound(SoundFxType.SuperBoosterChargerIncrease), Wait(0.4f), Move(_timeAddedText, x: -200, seconds: 0.25f), Hide(_timeAddedText), Pulse(clock, 1.2f)];
        _timeOnScenario = [Show(stars)];
        _timeOffScenario = [Hide(stars)];
    }
}
