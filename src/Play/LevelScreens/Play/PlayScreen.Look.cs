/*
 * Builds the parts of the play screen and the scenarios that the level's clock plays as time runs
 * out. The constructor creates the parts that depend on others, and Build hangs the common ones
 * into the scene around whatever the caller passes in. Create is the plain variant, with a top bar
 * and the clock. While a level runs, the timer view plays the scenarios, which share _alarm and
 * the colour of levelTimer, and secondScenario calls Tick for the sound and the beating rim.
 */
using Modules.Booster.Scripts;
using Modules.UI.Settings.Scripts;
using Nelvora.Engine.Boards;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Particles;
using Nelvora.Engine.Views;
using Nelvora.Game.Boosters;
using Nelvora.Game.Levels;
using Nelvora.Game.Presentation.Sounds;
using Quillfen.Nelvora.Common;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.LevelScreens.Play;

public partial class PlayScreen
{
    // The boosters by their older names: the compass, the freeze and the growing hole.
    protected readonly BoosterButtonController currentHintButton = new(BoosterType.Compass, "compass");
    protected readonly BoosterButtonController currentShuffleButton = new(BoosterType.TimeFreeze, "timeFreeze");
    protected readonly BoosterButtonController currentUndoButton = new(BoosterType.SizeIncrease, "sizeIncrease");
    protected readonly BoosterButtonController magnetButton = new(BoosterType.Magnet, "magnet");
    protected readonly BoosterButtonsHolder boosterButtonsHolder;
    protected readonly SceneObject _boosterTray;
    protected readonly LevelRaycastDetector levelRaycastDetector = new();
    protected readonly TimerView levelTimer = Timer(TimerWidth, TimeFormatterKind.LevelDurationFormatter, TimerHeight);
    protected readonly TimeBaseLevelTimerView timeBaseLevelTimerView;
    protected readonly SettingsScreenOpenButton settingsButton = new(SettingsScreenOpenButton.Location.NormalInGame, 100);
    protected readonly TimeBaseLevelPausePopUpView timeBaseLevelPausePopUp;
    protected readonly PlayOnScreenDarkenerController _playOnScreenDarkenerController = new();
    /// <summary>
    /// Null on screens that are built without a top bar, so uses outside Create go through a null
    /// check.
    /// </summary>
    protected readonly TopUISelectorInLevel? topUISelectorInLevel;

    /// <summary>The edges of the screen glow while time runs out.</summary>
    protected readonly SceneObject _alarm = Alarm().Off();

    /// <summary>Around the clock of a level that was won in its last seconds.</summary>
    private readonly ParticleSystem _sparks = Sparks();

    protected const float buttonShowUpDuration = 0.4f, TrayHeight = 256, AboveEdge = 50, TimerWidth = 290, TimerHeight = 72, Leap = 90;
    /// <summary>
    /// Static initialisers run in the order they are written, so the closing curve must stay behind
    /// the opening one. Both names refer to the same object.
    /// </summary>
    protected static readonly AnimationCurve buttonAnimationCurve = AnimationCurve.EaseInOut(0, 0, 1, 1),
        buttonAnimationCloseCurve = buttonAnimationCurve;

    /// <summary>Only creates the parts. The derived classes arrange them.</summary>
    protected PlayScreen(TopUISelectorInLevel? topUI)
    {
        topUISelectorInLevel = topUI;
        // Field initialisers run before this body, so settingsButton already exists and its method
        // can be handed over here.
        timeBaseLevelPausePopUp = new TimeBaseLevelPausePopUpView(settingsButton.OpenSettings);
        // The sparks hang on the clock itself, so they go along when lastMomentWinScenario makes
        // it leap and wiggle.
        levelTimer.SceneObject.Add(Group(0, 0).At(0, 0).With(_sparks));
        // The order matters from here: the tray below takes its content from this holder, which in
        // turn needs the four button fields.
        boosterButtonsHolder = new BoosterButtonsHolder(currentHintButton, currentShuffleButton, currentUndoButton, magnetButton);
        _boosterTray = LowerBar(TrayHeight, boosterButtonsHolder.Whole.Bottom(AboveEdge));
        // A scenario that doesn't paint leaves the clock in the colour of the one before: idle,
        // breath and win do so. The glow works the same way: fastAlertScenario and breathScenario
        // don't touch _alarm, zeroAlertScenario brings it up to 1, and secondScenario lets it sink
        // from 1 to 0.3. A new scenario therefore has to set or hide whatever it doesn't want to
        // inherit.
        timeBaseLevelTimerView = new TimeBaseLevelTimerView(levelTimer)
        {
            stopAlertScenario = [Call(() => levelTimer.Paint(Dark)), Hide(_alarm)],
            idleAlertScenario = [Hide(_alarm)],
            alertScenario = [Call(() => levelTimer.Paint(Orange)), Hide(_alarm), Pulse(levelTimer, 1.3f)],
            fastAlertScenario = [Call(() => levelTimer.Paint(Red)), Pulse(levelTimer, 1.6f, 0.4f)],
            zeroAlertScenario = [Call(() => levelTimer.Paint(Red)), Meanwhile(Fade(_alarm, 1, 0.2f)), Pulse(levelTimer, 1.6f, 0.4f)],
            breathScenario = [Pulse(levelTimer, 1.12f, 0.6f)],
            secondScenario =
                [Call(() => levelTimer.Paint(Red)), Call(Tick), Meanwhile(Pulse(levelTimer, 1.35f, 0.4f)), Fade(_alarm, 0.3f, 0.7f, from: 1)],
            winScenario = [Hide(_alarm)],
            lastMomentWinScenario =
            [
                Hide(_alarm), Call(() => levelTimer.Paint(Green)), Call(_sparks.Play), Sound(SoundFxType.LuckyTile), Haptic(),
                Meanwhile(ComeFrom(levelTimer, y: -Leap, seconds: 0.8f)), Meanwhile(Pulse(levelTimer, 2, 0.8f)), Wiggle(levelTimer, 9, 0.8f),
            ],
        };
    }

    [Template("PlayScreen")]
    public static SceneObject Create()
    {
        var screen = new PlayScreen(new TopUISelectorInLevel());
        // The null-forgiving mark holds because the line above passes a top bar to the
        // constructor.
        return screen.Build(screen.topUISelectorInLevel!.Whole.Top(30), screen.levelTimer.Top(150));
    }

    /// <summary>Higher when it gets serious. The hole's rim beats along, since that is where players look.</summary>
    private void Tick()
    {
        // The board renderer is expected to be there, as a level is running; music and sound are
        // skipped when their managers don't exist.
        GameHost.Current.Part<BoardRenderer>().HeatRim();
        MusicManager.Instance?.Hurry();
        // The pitch is 1.5 in the states FastAlert and ZeroAlert, and 1 in the others.
        SoundManager.Instance?.PlaySoundFxWithPitch(
            SoundFxType.BoxWiggleCreate,
            timeBaseLevelTimerView.State is TimeBaseLevelTimerState.FastAlert or TimeBaseLevelTimerState.ZeroAlert ? 1.5f : 1);
    }

    /// <summary>
    /// Places neither levelTimer nor the top bar, so a caller must pass them among the parts, as
    /// Create does. The glow becomes the first child, ahead of the caller's parts, the settings
    /// button and the tray. The last line attaches the components that have no place of their own,
    /// and the screen itself.
    /// </summary>
    protected SceneObject Build(params ReadOnlySpan<SceneObject> parts) => Screen([_alarm, .. parts])
        .Add(settingsButton.Whole.Top(14, 484))
        .Add(_boosterTray)
        .Add(Group(0, 0).With(levelRaycastDetector).At(0, 0))
        .With(timeBaseLevelTimerView).With(timeBaseLevelPausePopUp).With(_playOnScreenDarkenerController).With(this);
}
