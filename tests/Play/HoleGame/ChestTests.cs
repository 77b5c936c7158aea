/*
 * Checks how an opened chest pours its contents onto the board, with HoleGameChestController run
 * on a small test stage. The constructor fills chest group 1, lays the floor and starts the level;
 * a test then sends the signal that the chest's animation is over and lets the host run for some
 * simulated seconds. Results are read from the level state, the marks on the items and the balance
 * of recovery blocks. Dispose ends the level before the stage it uses goes away.
 */
using System.Numerics;
using Modules.HoleGame.Runtime.Blockers.Data;
using Modules.HoleGame.Runtime.Blockers.Signals;
using Modules.HoleGame.Runtime.Controllers;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.Data.Layout;
using Modules.HoleGame.Runtime.ModularSurface.Data;
using Modules.HoleGame.Runtime.Recovery.Data;
using Modules.HoleGame.Runtime.View;
using Nelvora.Core.Signals;
using Nelvora.Engine.Physics;
using Nelvora.Game.HoleGame.Recovery;
using Nelvora.Game.HoleGame.Signals;

namespace Nelvora.Game.Tests.HoleGame;

public sealed class ChestTests : IDisposable
{
    private readonly CarryingStage _level = new(CarryingStage.Blocker(ModularSurfaceType.Chest, "30,30", "{}"));
    private readonly FakeRecovery _recovery = new();
    private readonly HoleGameChestController _chests;

    public ChestTests()
    {
        _chests = new HoleGameChestController(_level.Blockers, new(_level.Configuration), _recovery, _level.Clock, _level.Logger);
        _level.Items.Learn("apple", "cookie");
        // The 1 is the group that the signals name later. The stage has learned just apple and
        // cookie, so the two dragons don't come: 12 + 3 = 15 items out of 17.
        _level.Blockers.Groups[(HoleGameBlockerType.Chest, 1)] =
            new HoleGameGoalBlockerGroupData { ChestContents = [new("apple", 12), new("dragon", 2), new("cookie", 3)] };
        _level.LayFloor();
        _chests.StartLevel(_level, _level.Layout, _level.State);
        SignalBus.Get<HoleGameLevelStartedSignal>().Invoke(_level.State);
    }

    public void Dispose()
    {
        _chests.DeinitializeLevel();
        _level.Dispose();
    }

    [Fact]
    public void ItsContentsComeTenInAFrameAndNothingIsKeptMeanwhile()
    {
        // A gate with the same group number must not open the chest, so the blocker type has to be
        // compared too.
        SignalBus.Get<GoalBlockerShowCompletedAnimationSignal>().Invoke(HoleGameBlockerType.Gate, 1);
        Assert.Empty(_level.State.Items);
        SignalBus.Get<GoalBlockerShowCompletedAnimationSignal>().Invoke(HoleGameBlockerType.Chest, 1);
        Assert.Equal(10, _level.State.Items.Count);
        _level.Host.Run(0.1f);
        Assert.Equal(["apple 12", "cookie 3"], _level.State.Items.Values.CountBy(item => item.Id).Select(kind => $"{kind.Key} {kind.Value}"));
        Assert.All(_level.State.Items.Values, item => Assert.True(item.SpawnPosition.Y > 2));
        Assert.Equal(1, _recovery.Blocks);
        _level.Host.Run(3.1f);
        Assert.Equal(0, _recovery.Blocks);
    }

    [Fact]
    public void APauseHoldsWhatLeapsInTheAir_AndNothingIsKeptUntilItLies()
    {
        SignalBus.Get<GoalBlockerShowCompletedAnimationSignal>().Invoke(HoleGameBlockerType.Chest, 1);
        // The first one is about to land.
        _level.Host.Run(0.42f);
        _level.Clock.IsTimerActive.Value = false;
        _level.Host.Run(0.04f);
        var places = Places();
        _level.Host.Run(4);
        Assert.Equal(places, Places());
        Assert.Equal((15, 1), (_level.Items.Marks.Count(static mark => mark.Value == "flight"), _recovery.Blocks));
        _level.Clock.IsTimerActive.Value = true;
        _level.Host.Run(1.6f);
        Assert.All(
            _level.State.Items.Keys.Select(index => _level.Items.GetSpawnedItem(index)!),
            static item => Assert.Equal((BodyKind.Dynamic, item.BaseScale), (item.Body.Kind, item.Transform.LocalScale)));
        Assert.Empty(_level.Items.Marks);
        // The items lie by now, yet the block is still held: it lasts longer than the flights, and
        // the first test finds it gone after 3.2 seconds.
        Assert.Equal(1, _recovery.Blocks);

        (Vector3, Vector3)[] Places() =>
            [
                .. _level.State.Items.Keys.Select(index => _level.Items.GetSpawnedItem(index)!.Transform)
                    .Select(static item => (item.Position, item.LocalScale)),
            ];
    }

    [Fact]
    public void ItemsWithoutALookAreSkipped()
    {
        _level.Unshowable = "apple";
        SignalBus.Get<GoalBlockerShowCompletedAnimationSignal>().Invoke(HoleGameBlockerType.Chest, 1);
        _level.Host.Run(0.1f);
        Assert.Equal(["cookie", "cookie", "cookie"], _level.State.Items.Values.Select(static item => item.Id));
    }

    [Fact]
    public void ALeftLevelEndsTheSpawning()
    {
        SignalBus.Get<GoalBlockerShowCompletedAnimationSignal>().Invoke(HoleGameBlockerType.Chest, 1);
        // Ends the level with ten items spawned and five waiting. Those five must not follow, and
        // the block is given back although its time isn't over. Dispose calls this again, so a
        // second call has to be allowed.
        _chests.DeinitializeLevel();
        _level.Host.Run(0.2f);
        Assert.Equal((10, 0), (_level.State.Items.Count, _recovery.Blocks));
        Assert.Empty(_level.Logger.Errors);
    }

    /// <summary>
    /// After half a second a speed of 8 is cut down to 5; after 3.3 seconds the limit is over and
    /// the 8 stays.
    /// </summary>
    [Theory]
    [InlineData(0.5f, 5)]
    [InlineData(3.3f, 8)]
    public void NoItemIsShotAcrossTheBoardInItsFirstSeconds(float seconds, float speed)
    {
        SignalBus.Get<GoalBlockerShowCompletedAnimationSignal>().Invoke(HoleGameBlockerType.Chest, 1);
        _level.Host.Run(seconds);
        // Item 0 is the first out of the chest and has landed by 0.5 seconds. At a height of 50 it
        // has nothing to bump into that would change its speed.
        var body = _level.Items.GetSpawnedItem(0)!.Body;
        (body.Position, body.Velocity) = (new Vector3(0, 50, 0), new Vector3(8, 0, 0));
        _level.Host.Run(0.04f);
        Assert.Equal(speed, body.Velocity.Length(), 0.1f);
    }

    private sealed class FakeRecovery : IHoleGameRecoveryController
    {
        public int Blocks { get; private set; }
        public LevelRecoverySnapshot? RecoverySnapshot => null;
        /// <summary>
        /// Keeps a balance and not a flag, so a block released twice would show as -1 and one taken
        /// twice as 2.
        /// </summary>
        public void SetRecoveryBlock(bool isBlock) => Blocks += isBlock ? 1 : -1;
        public void DeinitializeLevel() { }
        public void InitializeLevel(HoleGameLevelView levelView) { }
        public HoleGameRecoverySnapshotData GetRecoverySnapshotData() => new();
        public void InitializeRecovery(HoleGameLevelState levelState, HoleGameLevelLayout levelLayout) { }
    }
}
