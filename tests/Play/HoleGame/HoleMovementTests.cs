/*
 * Drives the hole with a simulated finger and checks its speed, its sliding along walls and the
 * effect of mud and ice. The constructor wires a PlayerTouchMovement to a joystick, a kinematic
 * body and a Ground whose state the tests set. Drag presses and moves the finger, the host then
 * runs for some time, and Place tells where the hole has got to. The hole starts at the origin
 * with a radius of 0.5 and a full speed of 5, from which most expected numbers follow.
 */
using System.Numerics;
using Core.Analytics;
using Modules.HoleGame.Runtime.Controllers;
using Modules.HoleGame.Runtime.ModularSurface.Data;
using Nelvora.Core.Signals;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Inputs;
using Nelvora.Engine.Physics;
using Nelvora.Engine.Scenes;
using Nelvora.Game.HoleGame.Floor;
using Nelvora.Game.HoleGame.Hole;
using Nelvora.Game.HoleGame.Items;
using Nelvora.Game.Levels;

namespace Nelvora.Game.Tests.HoleGame;

public sealed class HoleMovementTests : IDisposable
{
    private static readonly Vector2 Middle = new(225, 487);

    private readonly GameHost _host = new();
    private readonly Ground _ground = new();
    private readonly PlayerTouchMovement _hole;
    private readonly TouchInput _touch;
    private readonly Canvas _canvas = Canvas.Create("joystick");
    private int _firstMoves;

    public HoleMovementTests()
    {
        _touch = _host.Part<TouchInput>();
        var (root, inner, joystick) = (new SceneObject("hole"), new BodyView(body => body.Kind = BodyKind.Kinematic), new FloatingJoystick());
        _canvas.SceneObject.Add(joystick.SceneObject);
        _host.World.Add(root);
        _host.World.Add(new SceneObject("inner").With(inner));
        _hole = new PlayerTouchMovement
        {
            Joystick = joystick,
            canvasRectTransform = (RectTransform)_canvas.Transform,
            ContentRoot = root.Transform,
            InnerColliderRigidbody = inner,
            holeRotationHolder = new SceneObject("turn").Transform,
            playerCollider = (0.5f, root.Transform),
        };
        // The movement gets its surface controller before it joins the scene object.
        IdleService.Serve(_hole, _ground);
        root.Add(_hole);
        SignalBus.Get<TimeBaseLevelInputDetectedSignal>().Subscribe(CountFirstMove);
    }

    private Vector3 Place => _hole.ContentRoot!.Position;

    public void Dispose()
    {
        SignalBus.Get<TimeBaseLevelInputDetectedSignal>().Unsubscribe(CountFirstMove);
        _host.Dispose();
    }

    /// <summary>
    /// A quarter of the joystick's reach already gives 0.625 of the speed, 3.125 units a second.
    /// From half the reach on it is the full 5, and dragging further adds nothing.
    /// </summary>
    [Theory]
    [InlineData(0.25f, 0.625f)]
    [InlineData(0.5f, 1)]
    [InlineData(3, 1)]
    public void HalfOfTheKnobsWayIsFullSpeed(float wayOfKnob, float shareOfSpeed)
    {
        Drag(new Vector2(wayOfKnob, 0));
        var from = Place;
        _host.Run(1);
        Assert.Equal(5 * shareOfSpeed, Vector3.Distance(from, Place), 0.05f);
        Assert.Equal(0, Place.Z, 0.001f);
        _touch.Release(Middle);
        // Leaves a moment to stop. After that the place must not change at all, so it is compared
        // without tolerance.
        _host.Run(0.1f);
        var rest = Place;
        _host.Run(0.5f);
        Assert.Equal(rest, Place);
        Assert.Equal(1, _firstMoves);
    }

    [Fact]
    public void AHoleTurnsBackWithTheFingerHoweverFarThatHasGone()
    {
        Drag(new Vector2(3, 0));
        _host.Run(0.5f);
        var from = Place.X;
        // The finger is still 60 to the right of where it came down, yet the hole must turn left.
        // That works only if the joystick's middle has followed the finger on its long way out.
        _touch.MoveTo(Middle + new Vector2(60, 0));
        _host.Run(0.5f);
        Assert.True(Place.X < from - 1, $"{Place.X} after {from}");
    }

    [Fact]
    public void ATouchOnTheInterfaceLeadsNoHole()
    {
        // The button lies where Drag puts the finger down and catches the touch, so the joystick
        // gets none.
        var button = new SceneObject("button", new RectTransform { SizeDelta = new Vector2(200) });
        button.Add(new Image { RaycastTarget = true });
        _canvas.SceneObject.Add(button);
        Drag(Vector2.UnitX);
        _host.Run(0.5f);
        Assert.Equal(Vector3.Zero, Place);
        Assert.Equal(0, _firstMoves);
    }

    [Fact]
    public void AFingerThatCameDownTooEarlyLeadsNoHole()
    {
        // The finger comes down while the movement is disabled. Enabling it later must not take
        // over a touch that has already begun.
        _hole.Enabled = false;
        Drag(Vector2.UnitX);
        _hole.Enabled = true;
        _host.Run(1);
        Assert.Equal(Vector3.Zero, Place);
        Assert.Equal(0, _firstMoves);
    }

    [Fact]
    public void AHoleThatIsPushedAslantAgainstAWallSlidesAlongItAndStopsInTheCorner()
    {
        // The wall's near face is at 2.3 - 0.3 = 2, so the hole stops at 1.5. Its share along Z is
        // kept: 0.6 of speed 5 for 1.5 seconds makes 4.5.
        Wall(new Vector3(2.3f, 0, 0), new Vector3(0.6f, 8, 20));
        Drag(new Vector2(0.8f, 0.6f));
        _host.Run(1.5f);
        Assert.Equal(1.5f, Place.X, 0.1f);
        Assert.Equal(4.5f, Place.Z, 0.3f);
        Assert.Equal(1, _hole.HitCollidersAmount);
        // The second face is at 8.3 - 0.3 = 8 and stops the hole at 7.5. Without it, two more
        // seconds would carry it to about 10.5.
        Wall(new Vector3(0, 0, 8.3f), new Vector3(20, 8, 0.6f));
        _host.Run(2);
        Assert.Equal(7.5f, Place.Z, 0.1f);
        Assert.Equal(2, _hole.HitCollidersAmount);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AHoleSlidesOutOfANarrowHeadlandWhoseWallsHavePieces(bool isShoreBuiltFirst)
    {
        (Vector3, Vector3)[] walls =
        [
            (new Vector3(-3.2f, 0, 0), new Vector3(0.6f, 8, 5.8f)), (new Vector3(3.2f, 0, 0), new Vector3(0.6f, 8, 5.8f)),
            (new Vector3(-5.8f, 0, -2.6f), new Vector3(5.8f, 8, 0.6f)), (new Vector3(-11.6f, 0, -2.6f), new Vector3(5.8f, 8, 0.6f)),
        ];
        // Collisions with several bodies can depend on the order in which these were made, so the
        // walls are built in both orders.
        foreach (var (place, size) in isShoreBuiltFirst ? walls.Reverse() : walls)
            Wall(place, size);
        _hole.SetSpeed(14);
        _hole.ContentRoot!.LocalScale = new Vector3(3, 1, 3);
        // The hole has to slide down the left wall, round its end and then along two wall pieces
        // that meet at -8.7. Getting beyond -8 shows that it is caught neither at the end nor
        // where the first two pieces meet.
        Drag(new Vector2(-1, -0.3f));
        _host.Run(2);
        Assert.True(Place.X < -8, $"{Place}");
    }

    [Fact]
    public void AGrownHoleIsPushedOutOfTheWall()
    {
        Wall(new Vector3(1, 0, 0), new Vector3(0.6f, 8, 20));
        _hole.ContentRoot!.LocalScale = new Vector3(4, 1, 4);
        // No time is run, so the push happens within this call. The face is at 1 - 0.3 = 0.7 and
        // the radius is now 2, which leaves the middle at -1.3.
        _hole.OnSizeChanged();
        Assert.Equal(0.7f - 2, Place.X, 0.01f);
    }

    [Fact]
    public void MudSlowsDownAndIceLetsTheHoleGlideOn()
    {
        Drag(Vector2.UnitX);
        _ground.IsPlayerInMud = true;
        // Lets the speed settle first, so that the next second measures steady movement at half of
        // 5.
        _host.Run(2);
        var from = Place.X;
        _host.Run(1);
        Assert.Equal(2.5f, Place.X - from, 0.05f);

        (_ground.IsPlayerInMud, _ground.IsPlayerOnIce) = (false, true);
        _host.Run(2);
        from = Place.X;
        _touch.Release(Middle);
        // Released on ice, the hole glides on for 1.2 to 1.6 floor units and has then come to a
        // complete rest.
        _host.Run(6);
        Assert.InRange((Place.X - from) / ModularSurfaceConst.UnitSize, 1.2f, 1.6f);
        from = Place.X;
        _host.Run(0.5f);
        Assert.Equal(from, Place.X);
    }

    /// <summary>Puts the finger into the middle and moves it. The unit is the joystick's reach.</summary>
    private void Drag(Vector2 way)
    {
        // The host runs after the press and after the move, so that the two are handled as
        // separate events. The factor at the end converts canvas units into those of the touch.
        _touch.Press(Middle);
        _host.Run(0.05f);
        _touch.MoveTo(Middle + way * (_hole.Joystick!.Rect.Size.X / 2) * 975 / 2436);
        _host.Run(0.05f);
    }

    private void Wall(Vector3 place, Vector3 size)
    {
        var wall = _host.Part<PhysicsWorld>().CreateBody(BodyKind.Static);
        // Only X and Z of the place matter to the tests. With its middle at height 0 and a height
        // of 8, a wall reaches from -4 to 4.
        wall.Add(new Collider(new ColliderShape.Box(size)) { Layer = BoardLayers.HoleGameLevelBounds });
        wall.Position = place;
    }

    private void CountFirstMove() => _firstMoves++;

    /// <summary>
    /// Only mud and ice can be switched. Everything else has a fixed answer that leaves the
    /// movement undisturbed.
    /// </summary>
    private sealed class Ground : IHoleGameSurfaceBlockerController
    {
        public bool IsPlayerInMud { get; set; }
        public bool IsPlayerOnIce { get; set; }
        public bool IsPlayerOnMovingPlatform => false;
        public bool IsPlayerOnSurface => true;
        public bool IsItemOnIce(HoleGameItemView item) => false;
        public bool IsItemInMud(HoleGameItemView item) => false;
        public void DecorateEvent(IAnalyticsEvent analyticsEvent) { }
        public void DecorateInteractions(IAnalyticsEvent analyticsEvent) { }
    }
}
