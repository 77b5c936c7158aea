/*
 * Plays real levels with a simulated finger and checks when a booster is explained, what stands
 * still meanwhile and what is remembered afterwards. The constructor opens the lobby, Play goes
 * from there into a level, and Drag moves the hole. Most tests then compare the remaining time and
 * the position of the hole before and after a drag: equal values mean that a lesson holds the
 * level, different ones that it goes on. Lessons come either at the start of a level or when
 * something triggers them, which a toggle decides.
 */
using System.Numerics;
using Data.DataBaseNS;
using FeatureToggles.Runtime;
using Modules.Booster.Scripts;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.Interfaces;
using Modules.Level.Scripts;
using Nelvora.Core.Signals;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Inputs;
using Nelvora.Engine.Storage;
using Nelvora.Game.Autoplay;
using Nelvora.Game.Boosters;
using Nelvora.Game.GameLoop;
using Nelvora.Game.HoleGame.Signals;
using Nelvora.Game.Levels;
using Nelvora.Game.Screens;
using Nelvora.Game.Tests.LevelScreens;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.Tutorial;

namespace Nelvora.Game.Tests.Boosters;

/// <summary>Tests the real level that introduces the magnet. It also explains the chest.</summary>
public sealed class BoosterLessonTests : IDisposable
{
    private const string Words = "The magnet pulls things into the hole. Tap it!";

    /// <summary>
    /// One less than the unlock level, because the level played next is the progress plus one. An
    /// unlock level of 8 would need a progress of 7. The number is read from the shipped
    /// configuration, so the tests follow when it changes.
    /// </summary>
    private readonly WholeGame _game = new(
        static () => PlayerData.Progress = (int)Shipped["gameplayDefaults"]!["booster_magnet_unlock_level"]! - 1);

    public BoosterLessonTests() => _game.OpenLobby();

    private static JObject Shipped => GameHost.Current.Part<ContentResources>().Load<JObject>("configuration/toggles")!;
    private static BoosterInventoryHandler Magnet => Get<IBoosterInventoryService>().GetBoosterHandler(BoosterType.Magnet);
    /// <summary>
    /// Can be read only while a level is loaded, as there is no view before that.
    /// </summary>
    private static Vector3 Hole => Get<IHoleGameController>().LevelView!.PlayerView.PlayerPosition;
    private static float TimeLeft => Get<ITimeBaseLevelDataController>().GetRemainingTime();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void ABoosterMayBeExplainedBeforeTheClockRuns_InEachAttempt_AndCostsNothingThen()
    {
        // Has to come before Play, since the level decides at its start how it explains the
        // booster.
        ExplainAtTheStart();
        Play();
        for (var attempt = 0; attempt < 2; attempt++)
        {
            // Taken before the first drag. Until the booster is tapped, neither the clock nor the
            // hole may differ from these values.
            var (owned, left, hole) = (Magnet.BoosterViewData.Amount.Value, TimeLeft, Hole);
            Drag();
            ReadUntil(Words);
            Drag();
            Assert.Equal((left, hole), (TimeLeft, Hole));
            Assert.True(_game.Finger.Sees(Words));
            _game.Finger.Tap("magnet");
            _game.Host.Run(1);
            Assert.False(_game.Finger.Sees(Words));
            Assert.True(Get<IHoleGameBoosterController>().GetActiveBoosters().ContainsKey(BoosterType.Magnet));
            // The booster is active now, yet the stock is the same, so the use in the lesson was
            // free.
            Assert.Equal(owned, Magnet.BoosterViewData.Amount.Value);
            Drag();
            Assert.NotEqual(hole, Hole);
            Assert.True(TimeLeft < left);
            // Restarts the level without the lobby. The second attempt must explain the booster
            // again and give it for free again.
            LevelManager.Instance!.LevelRestart(new LevelEntranceDetails(GameStateManager.Instance!.GetGameState()));
            _game.Host.Run(2);
        }
        Assert.Empty(_game.Errors);
    }

    [Fact]
    public void TheLessonOfAnInterruptedLevelWaitsForItsSettings()
    {
        Play();
        // Without a snapshot on disk the next start would have no level to resume.
        _game.Until(() => File.Exists(_game.PathOf("LevelSnapshot.bin")));
        _game.End();
        _game.Start();
        _game.Until(() => _game.Finger.Sees("Paused"));
        _game.Host.Run(2);
        // The pause settings are in front, so the lesson must hold back until they are closed.
        Assert.False(_game.Finger.Sees(Words));
        _game.Finger.Tap("Continue");
        _game.Host.Run(1);
        Drag(seconds: 10);
        Assert.True(_game.Finger.Sees(Words));
        _game.Finger.Tap("magnet");
        _game.Host.Run(1);
        var hole = Hole;
        // Downwards, because the long drag before has brought the hole to the hedge above. Another
        // drag up might not move it, even if the level runs.
        Drag(up: -100);
        Assert.NotEqual(hole, Hole);
    }

    [Fact]
    public void ATriggeredLessonHoldsTheLevelUntilTheBoosterIsTapped()
    {
        Play();
        _game.ReadLessons();
        Drag(seconds: 10);
        Assert.True(_game.Finger.Sees(Words));
        var (left, hole) = (TimeLeft, Hole);
        Drag();
        // The lesson holds both the clock and the hole, although the finger is dragging.
        Assert.Equal((left, hole), (TimeLeft, Hole));
        _game.Finger.Tap("magnet");
        _game.Host.Run(1);
        Drag(up: -100);
        Assert.NotEqual(hole, Hole);
        Assert.True(Get<TutorialsDataModel>().IsSeenFtue("Magnet"));
    }

    [Theory]
    [InlineData(BoosterType.Compass, "The compass points to what’s still missing. Tap it!")]
    [InlineData(BoosterType.SizeIncrease, "This makes everything one size smaller. Tap it!")]
    [InlineData(BoosterType.TimeFreeze, "This freezes the clock for a while. Tap it!")]
    public void EachTriggeredLessonHasItsMoment(BoosterType type, string words)
    {
        PlayerData.Progress = 33;
        // Marks the lessons of the other boosters as seen, so that none of them can come instead
        // of the one under test. The keys are the names of the enum values.
        foreach (var other in Enum.GetValues<BoosterType>())
            Get<TutorialsDataModel>().SetFtueState($"{other}", other != type);
        Play();
        _game.ReadLessons();
        Drag(seconds: 5);
        // Five seconds of play without the trigger must not be enough.
        Assert.False(_game.Finger.Sees(words));
        // Each lesson has its own trigger. Two are signals that are raised directly, which saves
        // steering the level into that situation; the third is a clock that is nearly out, here
        // with 11 seconds left.
        if (type == BoosterType.Compass)
            SignalBus.Get<HoleGameOnXGoalItemOnScreenOffSignal>().Invoke();
        else if (type == BoosterType.SizeIncrease)
            SignalBus.Get<OnHoleStartCoveredByItemSignal>().Invoke();
        else
            Get<ITimeBaseLevelDataController>().SetRemainingTime(11);
        _game.Host.Run(3.5f);
        Assert.True(_game.Finger.Sees(words));
    }

    /// <summary>The tap that the lesson asks for would do nothing.</summary>
    [Fact]
    public void NoLessonComesWhileItsBoosterWorks()
    {
        const string words = "This makes everything one size smaller. Tap it!";
        PlayerData.Progress = 33;
        foreach (var other in Enum.GetValues<BoosterType>())
            Get<TutorialsDataModel>().SetFtueState($"{other}", other != BoosterType.SizeIncrease);
        Play();
        _game.ReadLessons();
        Drag(seconds: 1);
        // Started through the controller with a duration of 5 seconds. After 4 seconds it still
        // works, after 8 it has ended. The test raises the signal just once, so the lesson has to
        // be put off, not dropped.
        Get<IHoleGameBoosterController>().TryUseBooster(BoosterType.SizeIncrease, 5);
        SignalBus.Get<OnHoleStartCoveredByItemSignal>().Invoke();
        _game.Host.Run(4);
        Assert.False(_game.Finger.Sees(words));
        _game.Host.Run(4);
        Assert.True(_game.Finger.Sees(words));
    }

    /// <summary>The lesson has been begun, so it doesn't come again.</summary>
    [Fact]
    public void ABombThatStillFellEndsTheLesson()
    {
        Play();
        _game.ReadLessons();
        Drag(seconds: 10);
        Assert.True(_game.Finger.Sees(Words));
        SignalBus.Get<HoleGameLostSignal>().Invoke(HoleGameLoseReason.BombExploded);
        _game.Until(() => _game.Finger.Sees("Play on"));
        _game.Host.Run(1);
        Assert.False(_game.Finger.Sees(Words));
        _game.Finger.Tap("Play on");
        _game.Until(LevelHand.SeesTheBoard);
        var hole = Hole;
        // Ten seconds were enough to bring the lesson before. Here the drag must pass without it
        // and the hole must move.
        Drag(seconds: 5, up: -100);
        Assert.False(_game.Finger.Sees(Words));
        Assert.NotEqual(hole, Hole);
    }

    [Fact]
    public void FreeHoursThatCameTooEarlyBeginWhenTheBoosterCanBeUsed()
    {
        var freeze = Get<IBoosterInventoryService>().GetBoosterHandler(BoosterType.TimeFreeze);
        // The booster is still locked at this progress, so the hour is granted but can't begin.
        PlayerData.Progress = 1;
        freeze.AddTimeLimited(TimeSpan.FromHours(1));
        PlayerData.Progress = 20;
        // A negative rest stands for time that was granted and hasn't begun.
        Assert.True(freeze.TimeLeft < TimeSpan.Zero);
        Play();
        // Reads whatever is explained first, at most ten steps. The hand is followed only if there
        // is no text to tap away.
        for (var i = 0; i < 10 && !_game.Finger.Sees("Free for a while!"); i++)
        {
            _ = _game.Finger.TryTap("Tap to go on") || _game.Finger.TryFollow("hand");
            _game.Host.Run(1);
        }
        // Time spent reading doesn't count as play.
        var played = Get<ILevelUpdateRunner>().TimeSinceLevelStart;
        _game.Host.Run(2);
        Assert.Equal(played, Get<ILevelUpdateRunner>().TimeSinceLevelStart);
        // The condition also acts: it taps the button on each check until the free time has begun.
        _game.Until(() =>
        {
            _game.Finger.TryTap("Continue");
            return freeze.State == BoosterStateKind.TimeLimited;
        });
        Assert.Equal(BoosterStateKind.TimeLimited, freeze.State);
        // Nearly the whole hour is left, so it began now and not when it was granted.
        Assert.InRange(freeze.TimeLeft.TotalMinutes, 59, 60);
    }

    /// <summary>A bonus level has no boosters, so a tutorial for one could only confuse, and free hours would be lost.</summary>
    [Fact]
    public void ABonusLevelExplainsNoBooster_WhichIsExplainedLater()
    {
        PlayerData.Progress = 1;
        Get<IBoosterInventoryService>().GetBoosterHandler(BoosterType.TimeFreeze).AddTimeLimited(TimeSpan.FromHours(1));
        PlayerData.Progress = 7;
        // The progress was changed behind the lobby's back, so the game is started again with it.
        _game.End();
        _game.OpenLobby();
        // Play can't be used here, as it waits for the words of a booster. Any popup in front will
        // do.
        _game.Finger.Tap("Play");
        _game.Until(static () => UIContainer.Instance!.PopupInFront != null);
        _game.Host.Run(1);
        _game.Finger.Tap("Play");
        _game.Until(static () => LevelManager.Instance is { levelState: LevelState.InLevel });
        _game.Host.Run(4);
        _game.ReadLessons();
        Assert.True(Get<IHoleGameController>().CurrentLevelState!.IsBonusLevel);
        Drag();
        // Both the clock and the signal below would trigger a lesson in a normal level.
        Get<ITimeBaseLevelDataController>().SetRemainingTime(9);
        SignalBus.Get<HoleGameOnXGoalItemOnScreenOffSignal>().Invoke();
        for (var second = 0; second < 5; second++)
        {
            _game.Host.Run(1);
            Assert.False(_game.Finger.Sees("This freezes the clock for a while. Tap it!") || _game.Finger.Sees("Free for a while!"));
        }
        // 9 seconds minus the 5 that were run leave about 4, so nothing has held the clock.
        Assert.InRange(Get<ITimeBaseLevelDataController>().GetRemainingTime(), 3, 5);
        // Still unseen, which lets both lessons come in a later level.
        Assert.False(Get<TutorialsDataModel>().IsSeenFtue("TimeFreeze"));
        Assert.False(Get<TutorialsDataModel>().IsSeenFtue("Compass"));
    }

    private static T Get<T>() where T : class => NelvoApplication.RootContainer.Resolve<T>();

    /// <summary>Explains boosters at the start of their level, instead of when they would help.</summary>
    private static void ExplainAtTheStart()
    {
        // Changes one toggle and hands the rest back as shipped, since Init receives both sets as
        // a whole.
        var shipped = Shipped;
        var toggles = shipped["featureToggles"]!.ToObject<Dictionary<string, bool>>()!;
        toggles["triggered_booster_ftue"] = false;
        Get<IConfigDefaultsService>().Init(toggles, shipped["gameplayDefaults"]!.ToObject<Dictionary<string, string?>>());
    }

    /// <summary>
    /// Taps away other explanations until the words appear. A tap that finds nothing does no harm,
    /// so its result is ignored.
    /// </summary>
    private void ReadUntil(string words) => _game.Until(() =>
    {
        _game.Finger.TryTap("Tap to go on");
        return _game.Finger.Sees(words);
    });

    /// <summary>A long way up ends at the level's hedge.</summary>
    private void Drag(float seconds = 1, float up = 100)
    {
        // Presses in the middle of the width at 35 % of the height. On a screen of 1000 by 2000
        // that is (500, 700).
        var (touch, board) = (_game.Host.Part<TouchInput>(), _game.Host.Part<CanvasRenderer>().ScreenSize * new Vector2(0.5f, 0.35f));
        touch.Press(board);
        // The press needs a frame of its own, so that the move after it counts as a drag. The
        // release at the end gets one for the same reason.
        _game.Host.RunFrame(0.02f);
        touch.MoveTo(board + new Vector2(0, up));
        _game.Host.Run(seconds);
        touch.Release(board);
        _game.Host.RunFrame(0.02f);
    }

    /// <summary>
    /// Expects the lobby. The first tap opens the popup for the level, the second one starts it.
    /// The run at the end lets the level settle before anything is measured.
    /// </summary>
    private void Play()
    {
        _game.Finger.Tap("Play");
        _game.Until(() => _game.Finger.Sees("Bigger start"));
        _game.Host.Run(1);
        _game.Finger.Tap("Play");
        _game.Until(static () => LevelManager.Instance is { levelState: LevelState.InLevel });
        _game.Host.Run(2);
    }
}
