using System.Numerics;
using Data.DataBaseNS;
using Modules.Booster.Scripts;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.Interfaces;
using Modules.Level.Scripts;
using Nelvora.Core.Signals;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Inputs;
using Nelvora.Game.Boosters;
using Nelvora.Game.GameLoop;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Signals;
using Nelvora.Game.Levels;
using Nelvora.Game.Screens;
using Nelvora.Game.Tests.LevelScreens;
using Quillfen.Nelvora.Tutorial;

namespace Nelvora.Game.Tests.Boosters;

/// <summary>Tests the real level that introduces the magnet.</summary>
public sealed class BoosterLessonTests : IDisposable
{
    private const string Words = "The magnet pulls things into your hole. Tap it!";

    private readonly WholeGame _game = new(static () => PlayerData.Progress = 8);

    public BoosterLessonTests() => _game.OpenLobby();

    private static BoosterInventoryHandler Magnet => Get<IBoosterInventoryService>().GetBoosterHandler(BoosterType.Magnet);
    private static ITimeBaseLevelTimerController Clock => Get<ITimeBaseLevelTimerController>();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void ABoosterIsExplainedOnceWhenNobodyDrags_AndCostsNothingThen()
    {
        var letGo = Drag();
        Assert.False(_game.Finger.Sees(Words));
        letGo();
        _game.Until(() => _game.Finger.Sees(Words));
        var (owned, left) = (Magnet.BoosterViewData.Amount.Value, Get<ITimeBaseLevelDataController>().GetRemainingTime());
        _game.Host.Run(3);
        Assert.Equal(left, Get<ITimeBaseLevelDataController>().GetRemainingTime(), 0.3f);
        _game.Finger.Tap("magnet");
        _game.Host.Run(1);
        Assert.False(_game.Finger.Sees(Words));
        Assert.True(Get<IHoleGameBoosterController>().GetActiveBoosters().ContainsKey(BoosterType.Magnet));
        Assert.Equal(owned, Magnet.BoosterViewData.Amount.Value);
        Assert.True(Get<TutorialsDataModel>().IsSeenFtue("Magnet"));
        _game.Host.Run(3);
        Assert.True(Get<ITimeBaseLevelDataController>().GetRemainingTime() < left - 1);
    }

    [Fact]
    public void AFingerThatWasOnItsWayToTheBoardLeadsTheHoleOn_AndTheLessonComesWhenItRests()
    {
        Drag()();
        _game.Host.Part<Pointer>().Reaction = 0.4f;
        _game.Until(() => _game.Finger.Sees(Words));
        LeadTheHoleOn();
        _game.Until(() => _game.Finger.Sees(Words));
    }

    /// <summary>No other tutorial follows at once, even if time is short.</summary>
    [Fact]
    public void DraggingAfterTheTutorialMovesTheHole_WithoutAnotherTutorial()
    {
        Drag()();
        _game.Until(() => _game.Finger.Sees(Words));
        _game.Host.Run(3);
        LeadTheHoleOn();
        _game.Host.Run(5);
        Assert.False(_game.Finger.Sees(Words));
        Get<ITimeBaseLevelDataController>().SetRemainingTime(9);
        _game.Host.Run(4);
        Assert.False(_game.Finger.Sees("Time is running out. Freeze the clock!"));
        Assert.False(Get<TutorialsDataModel>().IsSeenFtue("Magnet"));
    }

    /// <summary>The last goals are also out of sight, so the compass would help, too.</summary>
    [Fact]
    public void OnlyTheFirstOfTwoTutorialsComes()
    {
        var letGo = Drag();
        SignalBus.Get<HoleGameOnXGoalItemOnScreenOffSignal>().Invoke();
        _game.Host.Run(3);
        letGo();
        _game.Until(() => _game.Finger.Sees(Words));
    }

    /// <summary>There is nothing near that the magnet could pull.</summary>
    [Fact]
    public void AMagnetThatWouldntHelpLeavesItsTurnToTheFreeze()
    {
        Play();
        _game.ReadLessons();
        foreach (var item in Get<IHoleGameController>().CurrentLevelState!.Items.Values)
            item.Consumed = true;
        Clock.StartLevel();
        _game.Host.Run(5);
        Get<ITimeBaseLevelDataController>().SetRemainingTime(9);
        _game.Host.Run(3);
        Assert.True(_game.Finger.Sees("Time is running out. Freeze the clock!"));
    }

    /// <summary>The last goals were out of sight, but are visible when the finger lets go.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void TheCompassIsExplainedOnlyWhileTheLastGoalsAreOutOfSight(bool areFound)
    {
        const string Compass = "The last things are far away. The compass will find them!";
        PlayerData.Progress = 15;
        foreach (var known in (BoosterType[])[BoosterType.Magnet, BoosterType.TimeFreeze, BoosterType.SizeIncrease])
            Get<TutorialsDataModel>().SetFtueState($"{known}", true);
        var letGo = Drag();
        TellFor(3);
        if (areFound)
            _game.Host.Run(1);
        letGo();
        if (areFound)
            _game.Host.Run(2);
        else
            TellFor(2);
        Assert.Equal(!areFound, _game.Finger.Sees(Compass));

        void TellFor(float seconds)
        {
            for (var i = 0; i < seconds * 10; i++)
            {
                SignalBus.Get<HoleGameOnXGoalItemOnScreenOffSignal>().Invoke();
                _game.Host.Run(0.1f);
            }
        }
    }

    /// <summary>Used in front of a larger thing, the booster would be wasted.</summary>
    [Theory]
    [InlineData(1, true)]
    [InlineData(3, false)]
    public void ShrinkingIsExplainedBelowAThingThatFitsAfterIt(int size, bool isExplained)
    {
        PlayerData.Progress = 15;
        foreach (var known in (BoosterType[])[BoosterType.Magnet, BoosterType.TimeFreeze, BoosterType.Compass])
            Get<TutorialsDataModel>().SetFtueState($"{known}", true);
        Play();
        _game.ReadLessons();
        var (level, items) = (Get<IHoleGameController>(), Get<IHoleGameConfiguration>());
        var kind = level.CurrentLevelState!.Items.Values.Select(static item => item.Id).First(id => items.GetConfig(id)!.MinHoleSize == size);
        level.CreateExternalItem(
            kind, level.LevelView!.PlayerView.PlayerPosition + new Vector3(0.3f, 0, 0), Quaternion.Identity, 1, false, false, false);
        Clock.StartLevel();
        _game.Host.Run(5);
        Assert.Equal(isExplained, _game.Finger.Sees("Doesn’t fit? Make it smaller!"));
    }

    [Fact]
    public void NoTutorialOpensOverAWin()
    {
        var letGo = Drag();
        SignalBus.Get<HoleGameGoalsReachedSignal>().Invoke(3);
        letGo();
        for (var frame = 0; frame < 100; frame++)
        {
            _game.Host.RunFrame(0.02f);
            Assert.False(_game.Finger.Sees(Words));
        }
    }

    [Fact]
    public void ABombThatStillFellEndsTheLesson_WhichComesAgainAfterIt()
    {
        Drag()();
        _game.Until(() => _game.Finger.Sees(Words));
        SignalBus.Get<HoleGameLostSignal>().Invoke(HoleGameLoseReason.BombExploded);
        _game.Until(() => _game.Finger.Sees("Play on"));
        _game.Host.Run(1);
        Assert.False(_game.Finger.Sees(Words));
        _game.Finger.Tap("Play on");
        _game.Until(() => _game.Finger.Sees(Words));
    }

    [Fact]
    public void ABoosterThatWasUsedNeedsNoTutorial()
    {
        Play();
        _game.ReadLessons();
        _game.Finger.Tap("magnet");
        _game.Host.Run(1);
        Assert.True(Get<TutorialsDataModel>().IsSeenFtue("Magnet"));
        Assert.False(Get<TutorialsDataModel>().IsSeenFtue("Compass"));
    }

    [Fact]
    public void FreeHoursThatCameTooEarlyBeginWhenTheBoosterCanBeUsed()
    {
        var freeze = Get<IBoosterInventoryService>().GetBoosterHandler(BoosterType.TimeFreeze);
        PlayerData.Progress = 1;
        freeze.AddTimeLimited(TimeSpan.FromHours(1));
        PlayerData.Progress = 8;
        Assert.True(freeze.TimeLeft < TimeSpan.Zero);
        Play();
        for (var i = 0; i < 10 && !_game.Finger.Sees("Free for a while!"); i++)
        {
            _game.Finger.TryTap("Tap to go on");
            _game.Host.Run(1);
        }
        // Time spent reading doesn't count as play.
        var played = Get<ILevelUpdateRunner>().TimeSinceLevelStart;
        _game.Host.Run(2);
        Assert.Equal(played, Get<ILevelUpdateRunner>().TimeSinceLevelStart);
        _game.Until(() =>
        {
            _game.Finger.TryTap("Continue");
            return freeze.State == BoosterStateKind.TimeLimited;
        });
        Assert.Equal(BoosterStateKind.TimeLimited, freeze.State);
        Assert.InRange(freeze.TimeLeft.TotalMinutes, 59, 60);
    }

    /// <summary>A bonus level has no boosters, so a tutorial for one could only confuse, and free hours would be lost.</summary>
    [Fact]
    public void ABonusLevelExplainsNoBooster_WhichIsExplainedLater()
    {
        PlayerData.Progress = 1;
        Get<IBoosterInventoryService>().GetBoosterHandler(BoosterType.TimeFreeze).AddTimeLimited(TimeSpan.FromHours(1));
        PlayerData.Progress = 7;
        _game.End();
        _game.OpenLobby();
        _game.Finger.Tap("Play");
        _game.Until(static () => UIContainer.Instance!.PopupInFront != null);
        _game.Host.Run(1);
        _game.Finger.Tap("Play");
        _game.Until(static () => LevelManager.Instance is { levelState: LevelState.InLevel });
        _game.Host.Run(4);
        _game.ReadLessons();
        Assert.True(Get<IHoleGameController>().CurrentLevelState!.IsBonusLevel);
        LeadTheHoleOn();
        Get<ITimeBaseLevelDataController>().SetRemainingTime(9);
        SignalBus.Get<HoleGameOnXGoalItemOnScreenOffSignal>().Invoke();
        for (var second = 0; second < 5; second++)
        {
            _game.Host.Run(1);
            Assert.False(_game.Finger.Sees("Time is running out. Freeze the clock!") || _game.Finger.Sees("Free for a while!"));
        }
        Assert.InRange(Get<ITimeBaseLevelDataController>().GetRemainingTime(), 3, 5);
        Assert.False(Get<TutorialsDataModel>().IsSeenFtue("TimeFreeze"));
        Assert.False(Get<TutorialsDataModel>().IsSeenFtue("Compass"));
    }

    private static T Get<T>() where T : class => NelvoApplication.RootContainer.Resolve<T>();

    /// <summary>The tutorial closes, and the same finger steers the hole.</summary>
    private void LeadTheHoleOn()
    {
        var (touch, hole) = (_game.Host.Part<TouchInput>(), Get<IHoleGameController>().LevelView!.PlayerView);
        var (board, before) = (_game.Host.Part<CanvasRenderer>().ScreenSize * new Vector2(0.5f, 0.35f), hole.PlayerPosition);
        touch.Press(board);
        touch.MoveTo(board + new Vector2(0, 100));
        _game.Host.Run(1);
        Assert.False(_game.Finger.Sees(Words));
        Assert.NotEqual(before, hole.PlayerPosition);
        touch.Release(board);
    }

    /// <summary>Drags long enough for the tutorial to find its moment.</summary>
    private Action Drag()
    {
        Play();
        _game.ReadLessons();
        var (touch, board) = (_game.Host.Part<TouchInput>(), _game.Host.Part<CanvasRenderer>().ScreenSize * new Vector2(0.5f, 0.35f));
        touch.Press(board);
        Clock.StartLevel();
        _game.Host.Run(8);
        return () => touch.Release(board);
    }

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
