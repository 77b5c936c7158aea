/*
 * Checks when a level counts as won and when a gate of goals opens. The tests lay out items and
 * goals, start a controller and swallow items by index; the controller answers with signals, which
 * Hear has recorded. Resumed levels are set up through the state and the layout before the start.
 * The last test also drives frames through the host, because there the result depends on time as
 * well as on items.
 */
using System.Numerics;
using Modules.HoleGame.Runtime.Blockers.Data;
using Modules.HoleGame.Runtime.Blockers.Signals;
using Modules.HoleGame.Runtime.Controllers;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.View;
using Nelvora.Core.Signals;
using Nelvora.Engine;
using Nelvora.Engine.Hosting;
using Nelvora.Game.HoleGame.Signals;
using Nelvora.Game.Levels;
using Quillfen.Nelvora.LevelContinuePause.Runtime;

namespace Nelvora.Game.Tests.HoleGame.Rules;

public sealed class GoalTests : RulesFixture
{
    private readonly List<float> _wins;

    /// <summary>
    /// The recorder subscribes before any controller is started, so a win sent during a start would
    /// be recorded too.
    /// </summary>
    public GoalTests() => _wins = Hear<HoleGameGoalsReachedSignal, float>();

    [Fact]
    public void ALevelIsWonWithItsLastGoal_ChestsIncluded()
    {
        Put("apple", 2);
        Put("stone", 3);
        // Apples are counted from the board and the pear from the chest's contents. Nothing
        // supplies the third name, so it gets no goal.
        Layout.Goals = ["apple", "pear", "nothing"];
        Layout.BlockersConfigurationData = Chests(new() { ChestContents = [new("pear", 1), new("stone", 5)] });
        Start(Goals());
        Assert.Equal("apple 2, pear 1", string.Join(", ", State.Goals!.Select(goal => $"{goal.Key} {goal.Value.Value}")));
        // Index 0 is sent twice but counts once. Both apples are gone after index 1, yet the pear
        // is still open, so there is no win.
        Swallow(0, 0, 2, 1);
        Assert.Empty(_wins);
        // These pears get the indices 5 and 6, after two apples and three stones. One pear was
        // asked for, so the second takes the goal to -1.
        Put("pear", 2);
        Swallow(5);
        Assert.Equal([1], _wins);
        Swallow(6);
        Assert.Equal(["Double consume detected. goals below zero: pear=-1"], Logger.Errors);
        SignalBus.Get<LevelReviveSignal>().Invoke();
        // Two more signals have followed the first, so a listener must cope with hearing of a win
        // again.
        Assert.Equal([1, 1, 0], _wins);
    }

    [Fact]
    public void ABonusLevelIsWonWhenItsBoardIsEmpty()
    {
        State.IsBonusLevel = true;
        Put("coin", 3);
        // A hidden item needn't be swallowed: the coins 0 and 2 are enough, though no item is
        // called gold.
        State.Items[1].Hidden = true;
        Start(Goals()).SetExternalGoals(new Dictionary<string, int> { ["gold"] = 2 }, 2);
        Swallow(0);
        Assert.Empty(_wins);
        Swallow(2);
        Assert.Equal([1], _wins);
    }

    [Fact]
    public void AGateOpensOnce_AndItsLevelCanBePlayedAgain()
    {
        Put("key", 4);
        var gate = new HoleGameGoalBlockerGroupData
        {
            BlockerGroupId = 1,
            BlockerGoalAmount = 2,
            BlockerGoalType = "key",
            BlockerType = HoleGameBlockerType.Chest,
        };
        Layout.BlockersConfigurationData = Chests(gate);
        var opened = Hear<GoalBlockerProgressCompletedSignal, HoleGameBlockerType, int>();
        var blockers = Start(new HoleGameGoalBlockersController(new(Catalogue)));
        Swallow(0, 1, 2);
        Assert.Equal([(HoleGameBlockerType.Chest, 1)], opened);
        // The controller counts on its own group and leaves the layout's at 0. If it wrote to the
        // layout, a replay would start with an open gate.
        Assert.Equal((3, 0), (blockers.GetAllChestGroups()![1].GoalProgress, gate.GoalProgress));
        Assert.Equal(3, Assert.Single(blockers.GetGoalBlockersRecoveryData().GoalBlockersData![1]).GoalProgress);
    }

    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 0)]
    public void GatesThatOpenedUnseenOpenAgainAfterAnInterruption(bool wasSeen, int openings)
    {
        State.IsRecoveryMode = true;
        Layout.BlockersConfigurationData = Chests(new()
        {
            BlockerGroupId = 1,
            BlockerType = HoleGameBlockerType.Chest,
            BlockerGoalAmount = 2,
            GoalProgress = 2,
            AnimationShown = wasSeen,
        });
        Start(new HoleGameGoalBlockersController(new(Catalogue)));
        // Recording begins after the start, so the count covers what the input sets off. The
        // second input must add nothing.
        var opened = Hear<GoalBlockerProgressCompletedSignal, HoleGameBlockerType, int>();
        SignalBus.Get<TimeBaseLevelInputDetectedSignal>().Invoke();
        SignalBus.Get<TimeBaseLevelInputDetectedSignal>().Invoke();
        Assert.Equal(openings, opened.Count);
    }

    /// <summary>
    /// The clock waits for a falling goal once, also across a pause, and once more after a revive. By then, the things near the hole may be gone.
    /// </summary>
    [Fact]
    public void AGoalThatFallsInTheLastSecondStillCounts()
    {
        Put("stone");
        Put("apple");
        Layout.Goals = ["apple"];
        var clock = new StandingClock { Left = 0.8f };
        // The apple hangs at a y of -2 and never moves on, so the wait can't end by its being
        // swallowed.
        var sinking = new Bounds(new(0, -2, 0), Vector3.One);
        // Both indices are near the hole, but index 0 is gone from the view. Asking for its bounds
        // throws, so the controller must ask HasItem first.
        var goals = Start(new HoleGameGoalController(clock, clock, Logger), FakeLevel.With(State, new HashSet<int> { 0, 1 }, (question, item) =>
            question == nameof(IHoleGameItemsView.HasItem) ? item[0] is 1 : item[0] is 1 ? sinking : throw new KeyNotFoundException()));
        using var ticks = Host.On(FramePhase.Tick, goals.Tick);
        Host.Run(0.5f);
        // The 2 seconds of pause neither end the wait nor start a second one. One more second with
        // the timer running does end it.
        clock.IsTimerActive.Value = false;
        Host.Run(2);
        Assert.Equal(1, clock.Freezes);
        clock.IsTimerActive.Value = true;
        Host.Run(1);
        Assert.Equal(0, clock.Freezes);
        SignalBus.Get<LevelReviveSignal>().Invoke();
        Host.Run(0.5f);
        Assert.Equal(1, clock.Freezes);
    }

    /// <summary>
    /// Both clocks stand at 50 seconds, far from the last second, so time plays no part in these
    /// tests.
    /// </summary>
    private HoleGameGoalController Goals() => new(new StandingClock(), new StandingClock(), Logger);

    private static HoleGameBlockersConfigurationData Chests(HoleGameGoalBlockerGroupData chest) =>
        new() { GoalBlockerDataByType = new() { [HoleGameBlockerType.Chest] = new() { [1] = chest } } };
}
