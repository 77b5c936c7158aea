/*
 * Checks how a gate whose goal is reached opens, and that it stays open in a resumed level. The
 * handlers write the signals about the gate into _news as short texts, so a test can compare what
 * happened and in which order. Group data has to be in place before the floor is laid, and Walls
 * can be asked only afterwards, because it reads the laid pieces.
 */
using System.Numerics;
using Modules.HoleGame.Runtime.Blockers.Data;
using Modules.HoleGame.Runtime.Blockers.Signals;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.ModularSurface.Data;
using Modules.HoleGame.Runtime.View;
using Nelvora.Core.Signals;
using Nelvora.Engine.Drawing;
using Nelvora.Game.HoleGame.Signals;

namespace Nelvora.Game.Tests.HoleGame;

public sealed class GoalBlockerViewTests : IDisposable
{
    /// <summary>
    /// One gate of two cells in group 4, the number that appears in the news.
    /// </summary>
    private readonly CarryingStage _level = new(CarryingStage.Blocker(ModularSurfaceType.Gate, "30,30 31,30", "{}", 4));
    private readonly List<string> _news = [];

    public GoalBlockerViewTests()
    {
        SignalBus.Get<GoalBlockerShowCompletedAnimationSignal>().Subscribe(Shown);
        SignalBus.Get<AddExternalCompassItemSignal>().Subscribe(Point);
        SignalBus.Get<RemoveExternalCompassItemSignal>().Subscribe(Forget);
    }

    /// <summary>
    /// The bus is reached statically and outlives the test, so handlers left subscribed would still
    /// be called by later tests.
    /// </summary>
    public void Dispose()
    {
        SignalBus.Get<GoalBlockerShowCompletedAnimationSignal>().Unsubscribe(Shown);
        SignalBus.Get<AddExternalCompassItemSignal>().Unsubscribe(Point);
        SignalBus.Get<RemoveExternalCompassItemSignal>().Unsubscribe(Forget);
        _level.Floor.ClearSurface();
        _level.Dispose();
    }

    [Fact]
    public void AGateOpensOnlyWhenThePlayerCanSeeItsCounter()
    {
        LayFloorWithCompletedGate();
        var (camera, wall) = (_level.LevelView!.Camera, Walls()[0]);
        // Looking 200 units away keeps the gate out of the picture. Completing the goal then only
        // adds a compass pointer, and the wall stays solid.
        camera.Target = new Vector3(0, 0, 200);
        _level.Floor.InitializeGoalBlockers(camera);
        SignalBus.Get<GoalBlockerProgressCompletedSignal>().Invoke(HoleGameBlockerType.Gate, 4);
        _level.Host.Run(2);
        Assert.Equal(["point 4"], _news);
        Assert.True(wall.Enabled);
        var counter = _level.Floor.BlockerGroupsViews[ModularSurfaceType.Gate][4][0].SceneObject.GetInChildren<HoleGameGoalBlockerIndicatorView>()!;
        (camera.Target, camera.Width) = (Vector3.Zero, 30);
        // The gate is gone before the way is free.
        _level.Host.Run(0.47f);
        // After 0.47 seconds in view the counter is hidden while the wall still blocks. Opening
        // the way has its own, later moment.
        Assert.Equal((false, true), (counter.SceneObject.Active, wall.Enabled));
        _level.Host.Run(2);
        Assert.Equal(["point 4", "shown Gate 4", "forget 4"], _news);
        Assert.DoesNotContain(Walls(), border => border.Enabled);
    }

    [Fact]
    public void OpenedGatesStayOpenInAResumedLevel()
    {
        // AnimationShown marks a gate that was opened earlier, so its pieces are inactive as soon
        // as the floor is laid.
        _level.Blockers.Groups[(HoleGameBlockerType.Gate, 4)] =
            new HoleGameGoalBlockerGroupData { BlockerGoalAmount = 1, GoalProgress = 1, AnimationShown = true };
        _level.LayFloor();
        Assert.All(_level.Floor.BlockerGroupsViews[ModularSurfaceType.Gate][4], piece => Assert.False(piece.SceneObject.Active));
        var world = _level.Host.Part<Engine.Physics.PhysicsWorld>();
        // Asks the physics world itself, on the wall's own layer. A collider that was still
        // registered there would be found even though its piece is hidden.
        Assert.All(
            Walls(),
            wall => Assert.Equal(0, world.OverlapSphere(wall.WorldBounds.Center, 1, new Engine.Physics.Collider[1], 1u << wall.Layer)));
    }

    private void LayFloorWithCompletedGate()
    {
        // The goal of 5 is reached but AnimationShown stays false, so the gate is still closed
        // when it is laid.
        _level.Blockers.Groups[(HoleGameBlockerType.Gate, 4)] = new HoleGameGoalBlockerGroupData
        {
            BlockerType = HoleGameBlockerType.Gate,
            BlockerGroupId = 4,
            BlockerGoalAmount = 5,
            GoalProgress = 5,
        };
        _level.LayFloor();
    }

    /// <summary>
    /// The solid collider of each gate piece. Triggers are skipped because they block nothing.
    /// </summary>
    private List<Engine.Physics.Collider> Walls() =>
    [
        .. _level.Floor.BlockerGroupsViews[ModularSurfaceType.Gate][4]
            .Select(piece => piece.SceneObject.Get<Engine.Physics.BodyView>()!.Body.Colliders.First(collider => !collider.IsTrigger)),
    ];

    private void Shown(HoleGameBlockerType type, int group) => _news.Add($"shown {type} {group}");
    private void Point(Vector3 place, Sprite? picture, (HoleGameBlockerType, int Id) group) => _news.Add($"point {group.Id}");
    private void Forget(Vector3 place, (HoleGameBlockerType, int Id) group) => _news.Add($"forget {group.Id}");
}
