/*
 * Builds the play screen's object tree once and prepares the scenarios that its other methods run
 * when a level opens, time freezes or time is added. The constructor first makes the parts that
 * others need, such as the layer for flying items, then stacks everything in drawing order, and
 * last composes the scenarios from those objects. Objects that no method needs later stay local
 * and live on only in the tree and the scenarios.
 */
using Modules.HoleGame.Runtime.Tutorials.View;
using Modules.HoleGame.Runtime.View;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Views;
using Nelvora.Game.Boosters;
using Nelvora.Game.HoleGame.Look;
using Nelvora.Game.LevelScreens.SuperBoosters;
using Nelvora.Game.Presentation.Scenarios;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Screens.Widgets;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Localization;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.LevelScreens.Play;

public sealed partial class HoleGamePlayScreen
{
    private const float HeaderHeight = OnCanvas.Header;

    /// <summary>
    /// The level text, the header's goals and the clock share one header, so this label has a fixed
    /// width of 262.
    /// </summary>
    private readonly LocalizedText _levelText = Folding(Label("", Number.On(Violet).At(58), 262, align: -1), 100);
    private readonly LocalizedText _timeAddedText = Label("", Words.At(64).On(Green), 260);
    private readonly HoleGameCompassBoosterView _compassBoosterView = new();
    private readonly HoleGameExtraXPPreBoosterView _extraXPPreBoosterView = new();
    private readonly OverHole _flyingItems = new();
    private readonly SuperBoosterInLevelController _superBoosterInLevelController;
    private readonly SceneObject _trackersHolder = Row(8);
    private readonly TimerView _frozenTimer;
    private readonly CommonProgressBar _frost;

    /// <summary>All that hangs from the upper edge of the screen.</summary>
    private readonly SceneObject[] _top;
    private readonly ScenarioBase _idleScenario, _freezeScenario, _unfreesScenario,
        _addTimeScenario, _timeAddedScenario, _timeOnScenario, _timeOffScenario;

    [Template("HoleGamePlayScreen")]
    public HoleGamePlayScreen() : base(topUI: null)
    {
        SceneObject frost, crystals, breath, flake, clock, stars, goals, hanging, header;
        levelTimer.SceneObject.Add(new TutorialObject(FirstLevelLessons.Clock));
        // The frozen timer lies over the normal one and starts switched off. Its progress bar
        // comes back through _frost, which the freeze handler uses for the countdown.
        _frozenTimer = FrozenTimer(TimerWidth, TimeFormatterKind.LevelDurationFormatter, TimerHeight, out _frost);
        levelTimer.SceneObject.Add(_frozenTimer.At(0, 0).Off());
        // This layer must exist before Build, because the super booster controller and several
        // views take it in their constructors. It has no size of its own.
        var flights = Group(0, 0).Stays().With(_flyingItems);
        _superBoosterInLevelController = new SuperBoosterInLevelController(flights);
        Build(
            crystals = FrostInCorners(HeaderHeight - 20, TrayHeight).Off(),
            frost = Frost(HeaderHeight - 20, TrayHeight).Off(),
            breath = ColdBreath().Off(),
            _compassBoosterView,
            // What is swallowed goes behind the numbers that one reads, and never over them.
            flights.At(0, 0),
            // What events and the board's gates add hangs below the header, and moves none of it.
            hanging = Group(CanvasRenderer.DesignWidth - 36, 0,
                new HoleGameSideGoalsHolderView(flights).Whole.Corner(new Vector2(0, 1), 0, 0),
                Works(_trackersHolder, Row(12, new HoleGameIndicatorsView(), _extraXPPreBoosterView)).Corner(Vector2.One, 0, 0))
                    .Top(HeaderHeight - HoleGameGoalProgressItemView.Hidden),
            header = UpperBar(HeaderHeight,
                _levelText.Top(14, -403),
                goals = new HoleGameGoalHolderView(flights).Whole.Top(140),
                stars = new HoleGameStarsView().Whole.Top(88, 64),
                // In front of the others, since it grows and leaps.
                clock = levelTimer.Top(10),
                _timeAddedText.Top(18, 300).Off()),
            new HoleGameNotificationTextView(flights).Whole.At(0, 0),
            new HoleGameNotificationDisplayer(flights),
            new WinCheer());
        // Added to the timer after Build, so the snowflake lies over the clock's other children.
        levelTimer.SceneObject.Add((flake = Icon("timeFreeze", 130).SceneObject).At(0, 0).Off());

        // SlideTopIn moves these three by the same offset. The settings button is listed by itself
        // because it isn't a child of the header.
        _top = [hanging, header, settingsButton.Whole];
        boosterButtonsHolder.SceneObject.Add(_superBoosterInLevelController.Whole.Off());
        // Runs after the super booster has joined the holder, and includes inactive objects, so
        // plates on buttons that are switched off are treated like the others.
        Alike(boosterButtonsHolder.SceneObject.GetAllInChildren<LockedPlate>(includeInactive: true).Select(static plate => plate.Level));

        // Runs at each opening and removes what an interrupted freeze or time bonus may have left
        // visible.
        _idleScenario = [Hide(frost, crystals, breath, _frozenTimer, _timeAddedText)];
        // The snowflake flies to the clock before sound, vibration and frozen timer mark the hit.
        // Frost and breath are only a burst and are hidden at the end, while the crystals and the
        // frozen timer stay until _unfreesScenario takes them away.
        _freezeScenario =
        [
            SpreadFrom(flake, currentShuffleButton.SceneObject, 0.25f, Ease.InQuad, fromScale: 0.8f), Hide(flake),
            Sound(SoundFxType.IceDamage), Haptic(), Show(_frozenTimer), Meanwhile(Pulse(clock, 1.4f)), Meanwhile(Fade(breath, 0, 0.35f, from: 1)),
            Meanwhile(SpreadFrom(crystals, clock, 0.3f, Ease.OutQuad)), Pause(0.18f), Fade(frost, 1, 0.15f),
            Pause(0.5f), Fade(frost, 0, 0.5f), Hide(frost, breath),
        ];
        _unfreesScenario =
            [Sound(SoundFxType.IceRemoval), Hide(_frozenTimer), Meanwhile(Pulse(clock, 1.25f)), Fade(crystals, 0, 0.4f), Hide(crystals)];
        // Must be assigned before _addTimeScenario, which takes this object's CancelExecution and
        // the scenario itself while it is being built.
        _timeAddedScenario = [Pop(_timeAddedText), Pause(0.6f), Fade(_timeAddedText, 0, 0.15f), Hide(_timeAddedText)];
        // The clock picture flies first, and sound and pulse follow. Cancelling the text's
        // scenario before playing it lets a second bonus start the text afresh instead of
        // competing with the fade of the first.
        _addTimeScenario =
        [
            Call(FlyToClock), Sound(SoundFxType.SuperBoosterChargerIncrease), Meanwhile(Pulse(clock, 1.2f)),
            Call(_timeAddedScenario.CancelExecution), Meanwhile(Steps.Play(_timeAddedScenario)),
        ];
        // Shift without an offset puts the goals back, in case an earlier level used
        // _timeOffScenario. Zero seconds makes both changes immediate.
        _timeOnScenario = [Show(stars), Shift(goals, seconds: 0)];
        // Without the stars below the clock, the goals also use their space.
        _timeOffScenario = [Hide(stars), Shift(goals, y: 24, seconds: 0)];
    }

    /// <summary>Below each other on the right. Without trackers the gauges come up to the header.</summary>
    private static SceneObject Works(SceneObject trackers, SceneObject gauges)
    {
        // The hanging group starts HoleGameGoalProgressItemView.Hidden above the header's lower
        // edge. This minimum height fills just that strip when there are no trackers, so the
        // gauges begin 12 below the header and not behind it.
        trackers.Add(new LayoutElement { MinSize = new Vector2(0, HoleGameGoalProgressItemView.Hidden) });
        var column = Column(12, trackers, gauges);
        // Both rows keep to the right edge although their widths differ.
        column.Get<LayoutGroup>()!.ChildAlign = Vector2.One;
        return column;
    }
}
