/*
 * Plays the tutorials of a level in the whole game, without a window. Enter sets the progress,
 * starts the game and taps until a level runs; the tests then wait for a lesson's text and answer
 * it with signals, taps or a drag. The names of the tutorial steps told to analytics are gathered
 * in a list on the way. Whether the board can be seen tells whether a lesson covers the level.
 */
using Core.Signal;
using Data.DataBaseNS;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.Interfaces;
using Modules.HoleGame.Runtime.Tutorials;
using Nelvora.Core.Signals;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Inputs;
using Nelvora.Game.Autoplay;
using Nelvora.Game.GameLoop;
using Nelvora.Game.HoleGame.Hole;
using Nelvora.Game.HoleGame.Signals;
using Nelvora.Game.Levels;
using Quillfen.Nelvora.Tutorial;

namespace Nelvora.Game.Tests.LevelScreens;

public sealed class LevelLessonTests : IDisposable
{
    private const string GoOn = "Tap to go on", Mud = "Mud makes your hole slow.", Clock = "Keep an eye on the clock: win before the time is up!";

    private readonly WholeGame _game;
    private readonly List<string> _steps = [];
    private readonly Listeners _signals = new();
    private int _progress;

    public LevelLessonTests()
    {
        // The lambda reads the field when it is run, not here, so Enter has to set _progress
        // before it starts the game.
        _game = new WholeGame(() => PlayerData.Progress = _progress);
        _signals.Listen<HoleGameTutorialAnalyticsSignal>(_steps.Add);
    }

    /// <summary>
    /// Looked up anew at each use, because the current level state belongs to the level that is
    /// running.
    /// </summary>
    private static HoleGameLevelState Level => ServiceLocator.Get<IHoleGameController>()!.CurrentLevelState!;
    private static TutorialsDataModel Seen => NelvoApplication.RootContainer.Resolve<TutorialsDataModel>();

    public void Dispose()
    {
        _signals.End();
        _game.Dispose();
    }

    [Fact]
    public void SomebodyNewIsTaughtToMoveToGrowAndToWin()
    {
        Enter(progress: 0);
        _game.Until(() => _game.Finger.Sees("Drag to move the hole!"));
        // Unlike the lesson about the clock, this one leaves the board in view.
        Assert.True(LevelHand.SeesTheBoard());
        SignalBus.Get<TimeBaseLevelInputDetectedSignal>().Invoke();
        _game.Host.Run(0.5f);
        Assert.True(_game.Finger.Sees("Swallow things to grow!"));
        Assert.False(_game.Finger.Sees("hand"));
        // The points rise three times, to 0.29, 0.3 and 0.4, but the list of steps below holds
        // xpIncrease just once.
        Level.PlayerXp.Value = 0.29f;
        Level.PlayerXp.Value = 0.3f;
        Level.PlayerXp.Value = 0.4f;
        Level.PlayerLevel.Value = 1;
        _game.Host.Run(0.5f);
        Assert.True(_game.Finger.Sees("Swallow everything that is asked for!"));
        _game.Host.Run(4);
        Assert.False(_game.Finger.Sees("Swallow everything that is asked for!"));
        SignalBus.Get<HoleGameGoalReachedShownSignal>().Invoke("donut");
        Assert.Equal(["movementImpression", "movementDetected", "xpIncrease", "sizeIncrease", "GoalImpression", "GoalReached"], _steps);
        // An interrupted level begins in this state.
        Level.Items.Values.First().Consumed = true;
        // The joystick is hidden before the level starts again, so that the last check shows that
        // the first drag brings it back.
        SignalBus.Get<HoleGameSetJoystickVisualActiveSignal>().Invoke(false);
        SignalBus.Get<HoleGameLevelStartedSignal>().Invoke(Level);
        _game.Host.Run(1);
        Assert.True(_game.Finger.Sees("Drag to move the hole!"));
        SignalBus.Get<TimeBaseLevelInputDetectedSignal>().Invoke();
        Assert.True(_game.Host.World.FindAll<PlayerTouchMovement>()[0].Joystick!.SceneObject.Active);
        Assert.Empty(_game.Errors);
    }

    [Fact]
    public void TheSecondLevelExplainsTheClock_AndTheDragThatEndsItMovesTheHole()
    {
        Enter(progress: 1);
        _game.Until(() => _game.Finger.Sees(Clock));
        _game.Host.Run(1);
        Assert.False(LevelHand.SeesTheBoard());
        var hole = _game.Host.World.FindAll<PlayerTouchMovement>()[0].ContentRoot!;
        var (start, touch, middle) = (hole.Position, _game.Host.Part<TouchInput>(), _game.Host.Part<CanvasRenderer>().ScreenSize / 2);
        // Press, move and release form a single gesture. With a screen 1000 wide the finger goes
        // from 500 to 700, and that one drag must both close the lesson and move the hole.
        touch.Press(middle);
        _game.Host.Run(0.1f);
        touch.MoveTo(middle with { X = middle.X * 1.4f });
        _game.Host.Run(1);
        touch.Release(middle);
        Assert.NotEqual(start, hole.Position);
        Assert.False(_game.Finger.Sees(Clock));
        Assert.True(LevelHand.SeesTheBoard());
        Assert.Empty(_game.Errors);
    }

    [Fact]
    public void NoLessonCoversTheSettingsThatABrokenOffLevelWaitsUnder()
    {
        Enter(progress: 1);
        _game.Until(() => _game.Finger.Sees(Clock));
        // The snapshot is what the next start resumes from, so the game may not be ended before it
        // has been written.
        _game.Until(() => File.Exists(_game.PathOf("LevelSnapshot.bin")));
        _game.End();

        _game.Start();
        _game.Until(() => _game.Finger.Sees("Paused"));
        // Gives a lesson two seconds in which it could wrongly appear over the paused screen.
        _game.Host.Run(2);
        Assert.False(_game.Finger.Sees(Clock));
        _game.Finger.Tap("Continue");
        _game.Until(LevelHand.SeesTheBoard);
    }

    [Fact]
    public void NewThingsInALevelAreExplainedUntilItIsWon()
    {
        Enter(progress: 9);
        _game.Until(() => _game.Finger.Sees(Mud));
        // The prompt to go on is not there yet when the text appears, so an early tap can't skip
        // it.
        Assert.False(_game.Finger.TryTap(GoOn));
        _game.ReadLessons();
        // Reading the lesson is not enough to mark it as seen: after a restart it comes again, and
        // only the signal of the win marks it.
        LevelManager.Instance!.LevelRestart(new LevelEntranceDetails(GameStateManager.Instance!.GetGameState()));
        _game.Until(() => _game.Finger.Sees(Mud));
        Assert.False(Seen.IsSeenFtue("mud"));
        SignalBus.Get<LevelWinStepSignal>().Invoke(0, "start");
        Assert.True(Seen.IsSeenFtue("mud"));
        Assert.Empty(_game.Errors);
    }

    private void Enter(int progress)
    {
        _progress = progress;
        _game.Start();
        // A new player starts in the first level.
        _game.Until(() =>
        {
            // The result is ignored on purpose: Play is tapped whenever it is there, however many
            // screens ask for it, and a new player never needs it.
            _game.Finger.TryTap("Play");
            return LevelManager.Instance is { levelState: LevelState.InLevel };
        });
    }
}
