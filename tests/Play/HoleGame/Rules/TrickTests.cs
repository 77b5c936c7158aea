/*
 * Plays short levels with bombs, goals, powers and golden tiles, and checks which signals and
 * state come out. A test first makes items known and puts them on the board, then starts the
 * controllers, and then swallows items by their index. The lists from Hear collect signals from
 * the moment they are made, so they must exist before the signal that a test waits for. The clock
 * and the recovery fake are shared with the bomb controller, and tests set them to choose the
 * situation.
 */
using Core.BoardNS;
using Core.Signal;
using Modules.HoleGame.Runtime.Controllers;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.Recovery.Data;
using Nelvora.Core.Signals;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Recovery;
using Nelvora.Game.HoleGame.Settings;
using Nelvora.Game.HoleGame.Signals;
using Nelvora.Game.HoleGame.Tricks;
using Nelvora.Game.Levels;
using Nelvora.Game.Tests.Network;
using Nelvora.Game.Tests.Screens;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.LevelContinuePause.Runtime;

namespace Nelvora.Game.Tests.HoleGame.Rules;

/// <summary>Tests bombs and items with an effect on the hole.</summary>
public sealed class TrickTests : RulesFixture
{
    private readonly StandingClock _clock = new();
    private readonly Broken _broken = new();

    /// <summary>
    /// Before the clock runs, a swallowed grenade costs nothing. After that it counts as
    /// "consumed_early" if nothing was registered for it, as "timer_expired" if it was registered
    /// within reach, and as harmless if it was registered out of reach.
    /// </summary>
    [Theory]
    [InlineData(false, null, false, null)]
    [InlineData(true, null, true, "consumed_early")]
    [InlineData(true, true, true, "timer_expired")]
    [InlineData(true, false, false, null)]
    public void ABombCostsTheLevelOnceTheClockRuns(bool isClockRunning, bool? wasInReach, bool isLost, string? reason)
    {
        Bomb("grenade").ProducerCapability = new() { IsGrenade = true };
        Put("grenade");
        _clock.IsTimeBaseLevelFlowStarted = isClockRunning;
        var lost = Hear<HoleGameLostSignal, HoleGameLoseReason>();
        var bombs = Start(Bombs());
        // Null stands for a grenade that was never registered. Registering has to come before the
        // swallowing, which decides on the loss.
        if (wasInReach is { } inReach)
            bombs.RegisterGrenadeConsume(0, inReach);
        Swallow(0);
        Assert.Equal((isLost, reason), (lost.Count == 1, bombs.GetGrenadeExplodeReason()));
    }

    [Fact]
    public void ABombTakesItsNeighboursAlong_AndTheLevelIsLostOnce()
    {
        Bomb("bomb");
        Put("bomb", 3);
        var lost = Hear<HoleGameLostSignal, HoleGameLoseReason>();
        // The callback swallows bombs 0 and 2 from inside a call to the level, so they explode
        // while bomb 1 is still being handled. That must neither raise a second loss nor replace
        // bomb 1 as the last exploded one.
        var level = FakeLevel.With(State, new HashSet<int>(), (_, _) =>
        {
            Swallow(0, 2);
            return null;
        });
        Start(Bombs(), level);
        Swallow(1);
        Assert.Equal([HoleGameLoseReason.BombExploded], lost);
        Assert.Equal("bomb1", level.CurrentAnalyticsData!.LastExplodedBombId);
    }

    /// <summary>Both may fall in within the same step. A goal that comes too late counts once the player goes on.</summary>
    [Theory]
    [InlineData(true, 1, 0)]
    [InlineData(false, 0, 1)]
    public void WhatFallsFirstDecides_TheBombOrTheLastGoal(bool isGoalFirst, int won, int lost)
    {
        Bomb("bomb");
        // The order of putting gives the indices: the apple is 0 and the bomb is 1. Swallowing [0,
        // 1] therefore reaches the goal first, and [1, 0] loses first.
        Put("apple");
        Put("bomb");
        Layout.Goals = ["apple"];
        var (wins, losses) = (Hear<HoleGameGoalsReachedSignal, float>(), Hear<HoleGameLostSignal, HoleGameLoseReason>());
        Start(new HoleGameGoalController(_clock, _clock, Logger));
        Start(Bombs());
        Swallow(isGoalFirst ? [0, 1] : [1, 0]);
        Assert.Equal((won, lost), (wins.Count, losses.Count));
        if (lost == 0)
            return;
        // The apple was swallowed after the loss, so no win has been raised yet. Reviving must
        // raise it without another item being swallowed.
        SignalBus.Get<LevelReviveSignal>().Invoke();
        Assert.Single(wins);
    }

    [Fact]
    public void BalancingAlwaysTakesTheSameBombsAway()
    {
        Bomb("bomb");
        Put("bomb", 5);
        Layout.LevelId = 12;
        var bombs = Bombs();
        // Half of five bombs is 2.5, and three are taken away. The amount must be set before the
        // start, which is when the bombs are marked as consumed.
        bombs.SetReduceAmount(0.5f);
        Start(bombs);
        var gone = State.Items.Values.Where(item => item.Consumed).ToList();
        // The bombs are brought back so that the second start meets the same board and has to make
        // its choice anew.
        gone.ForEach(item => item.Consumed = false);
        Start(bombs);
        Assert.Equal(gone, State.Items.Values.Where(item => item.Consumed));
        Assert.Equal((3, 3), (gone.Count, bombs.AnalyticsData["dlb_current_bomb_reduction"]));
    }

    [Fact]
    public void ALevelThatABombHadEndedEndsAgainWhenItIsSeen()
    {
        State.IsRecoveryMode = true;
        // The number 1 in the snapshot must come out as BombExploded.
        _broken.RecoverySnapshot = new() { HoleGameRecoverySnapshotData = new() { LoseReason = 1 } };
        Start(Bombs());
        // Listening begins after the start, so the loss has to come with the shown signal. The
        // second signal must not repeat it.
        var lost = Hear<HoleGameLostSignal, HoleGameLoseReason>();
        SignalBus.Get<OnLevelShownSignal>().Invoke();
        SignalBus.Get<OnLevelShownSignal>().Invoke();
        Assert.Equal([HoleGameLoseReason.BombExploded], lost);
    }

    [Fact]
    public void PowersAddUpAndRunOut()
    {
        // One item carries two powers as combined flags. Two spells therefore give the four
        // started signals expected below.
        Know("spell").powerCapability =
            new() { Enabled = true, PowerType = HoleGameItemPowerType.SizeDecrease | HoleGameItemPowerType.ReverseMagnet };
        Put("spell", 2);
        var settings = new HoleGameConfigService(Logger, new FakeToggles());
        // A size decrease lasts 1 second and other powers 2. Two spells add up to 2 seconds of
        // size decrease and 4 seconds of reverse magnet.
        settings.Apply(new()
        {
            BlockerSettings = new()
            {
                DebuffItem = new() { Metadata = JObject.Parse("""{"debuffItemDefaultDuration":2,"debuffItemSizeDecreaseDefaultDuration":1}""") },
            },
        });
        var powers = Start(new HoleGamePowersItemsController(_broken, new LevelRaycastDetectorProvider(), settings, Catalogue, Logger));
        var (started, ended) = (Hear<PowerItemStartedSignal, HoleGameItemPowerType>(), Hear<PowerItemEndedSignal, HoleGameItemPowerType>());
        // The powers run out through their own Tick, so the host has to call it in its frames.
        // Disposing the subscription ends that with the test.
        using var ticks = Host.On(Engine.Hosting.FramePhase.Tick, powers.Tick);
        Swallow(0, 1);
        Host.Run(1.5f);
        Assert.Equal(4, started.Count);
        // After 1.5 of 4 seconds, 2.5 are left. The tolerance allows for time that passes in whole
        // frames.
        Assert.Equal(2.5f, powers.GetActivePowers[HoleGameItemPowerType.ReverseMagnet], 0.1f);
        // Now 2.5 seconds have passed: the 2 seconds of size decrease are over, while reverse
        // magnet still has about 1.5 left.
        Host.Run(1);
        Assert.Equal([HoleGameItemPowerType.SizeDecrease], ended);
        Assert.False(State.ActivePowers[HoleGameItemPowerType.SizeDecrease].Value);
    }

    /// <summary>
    /// The powers are taken from the enum, so a new one is tested without a change here. None is
    /// left out because it has no effect to show.
    /// </summary>
    [Fact]
    public void PlayersSeeEveryPowerAtWork() => Assert.All(
        Enum.GetValues<HoleGameItemPowerType>().Where(static power => power != HoleGameItemPowerType.None),
        static power => Assert.True(File.Exists(Path.Combine(AppContext.BaseDirectory, "content", "sprites", $"{PowerLook.Signs[power]}.svg"))));

    [Fact]
    public void GoldenTilesOfABrokenLevelLieWhereTheyLay()
    {
        State.IsRecoveryMode = true;
        _broken.RecoverySnapshot = new()
        {
            HoleGameRecoverySnapshotData = new()
            {
                HoleGameLayout = new()
                {
                    Elements = [new() { ItemId = "GoldenTile", Position = new(3, 0, 4), Consumed = true }, new() { ItemId = "GoldenTile" }, new()
                    {
                        ItemId = "apple",
                    }],
                },
            },
        };
        var quest = new GoldenTileQuestController(new AlwaysOnline()) { IsGoldenTileQuestActive = true };
        // The service has no golden items for this level, so the two tiles counted below must come
        // from the snapshot. Other calls are answered with true.
        var quests = FakeLevel.Answering<Streaks.IGoldenTileService>(static (asked, _) =>
            asked == nameof(Streaks.IGoldenTileService.GetGoldenItemsDataForLevel) ? new List<Streaks.GoldenItemInLevel>() : true);
        var tiles = Start(new HoleGameSpecialItemController(quest, Catalogue, Logger, _broken, new AlwaysOnline(), new FakeToggles(), quests));
        Start(new HoleGameGoldenTilesController(Catalogue, _broken, quest));
        // Both tiles belong to the goal, the consumed one counts as collected, and the quest gets
        // that one back as well. The apple counts for nothing.
        Assert.Equal(
            (2, 1, 1),
            (tiles.GetSpecialItemGoal("GoldenTile"), tiles.GetSpecialItemCollectedAmount("GoldenTile"), quest.CollectedGoldenTileCount));
        Assert.Equal(new(3, 0, 4), State.Items[0].SpawnPosition);
    }

    /// <summary>
    /// The controller gets the test's own clock and recovery fake, so a test can still change them
    /// after this call.
    /// </summary>
    private HoleGameBombController Bombs() => new(Catalogue, _clock, _broken, Logger);

    /// <summary>
    /// Makes an item known and turns it into a bomb. The config is returned so that a test can add
    /// to it, as the grenade test does.
    /// </summary>
    private HoleGameItemConfig Bomb(string id)
    {
        var item = Know(id);
        item.BlockerCapability = new() { Enabled = true, BlockerType = HoleGameBlockerType.Bomb };
        return item;
    }

    /// <summary>
    /// Stands for a level that was broken off. It holds just the snapshot that a test sets, null
    /// until then, and its methods do nothing.
    /// </summary>
    private sealed class Broken : IHoleGameRecoveryController
    {
        public LevelRecoverySnapshot? RecoverySnapshot { get; set; }
        public void DeinitializeLevel() { }
        public void InitializeLevel(Modules.HoleGame.Runtime.View.HoleGameLevelView levelView) { }
        public HoleGameRecoverySnapshotData GetRecoverySnapshotData() => new();
        public void InitializeRecovery(HoleGameLevelState levelState, Modules.HoleGame.Runtime.Data.Layout.HoleGameLevelLayout levelLayout) { }
        public void SetRecoveryBlock(bool isBlock) { }
    }
}
