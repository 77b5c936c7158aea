/*
 * Drives an item by movement rules in a small physics world and checks where it goes, how it turns
 * and which step is active. Start gives the rules to the mover, then Run alternates a mover update
 * with a physics step, so a velocity set by a command acts in the step that follows. The
 * constructor lays a floor and puts a box-shaped item on it, which most tests use. Services are
 * looked up in a static locator, so it is emptied before and after a test.
 */
using System.Numerics;
using Modules.ContentBlocks.Runtime;
using Modules.HoleGame.Runtime.Commands;
using Modules.HoleGame.Runtime.Interfaces;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Physics;
using Nelvora.Game.HoleGame.Floor;
using Nelvora.Game.HoleGame.Items;
using Nelvora.Game.HoleGame.Settings;
using Nelvora.Game.Tests.Screens;
using Newtonsoft.Json.Linq;

namespace Nelvora.Game.Tests.HoleGame;

public sealed class MovementTests : IDisposable
{
    /// <summary>
    /// Seconds per update. The expected places rely on the mover and the physics advancing by the
    /// same amount.
    /// </summary>
    private const float Step = 0.02f;

    private readonly GameHost _host = new();
    private readonly PhysicsWorld _world;
    private readonly HoleGameItemView _item = new();
    private readonly DynamicItemsHandler _mover = new();

    public MovementTests()
    {
        // The locator is static and outlives a test, so settings or a controller left there would
        // change the speeds and jumps of the next one.
        ServiceLocator.Clear();
        _world = _host.Part<PhysicsWorld>();
        // The box is 1 high and its middle lies at -0.5, so the floor's top is at height 0.
        Wall(new Vector3(60, 1, 60), -Vector3.UnitY / 2, BoardLayers.HoleGameWorld);
        _host.World.Add(_item);
        // The collider's middle is raised by half its height of 0.8, which puts the body's origin
        // at the item's foot. A Place.Y of 0 therefore means that it stands on the floor.
        _item.Body.Add(new Collider(new ColliderShape.Box(new Vector3(0.8f)), Vector3.UnitY * 0.4f) { Layer = BoardLayers.HoleGameProp });
        _item.UnfreezeRigidbody();
    }

    private Vector3 Place => _item.Body.Position;

    public void Dispose()
    {
        ServiceLocator.Clear();
        _host.Dispose();
    }

    /// <summary>
    /// A threshold of 0 ends a step in the first update. A next index of -1 returns to step 0 if
    /// the rule loops, and otherwise ends the rule. A step that names itself as the next one stays
    /// active without being entered again.
    /// </summary>
    [Theory]
    [InlineData("loops", "in 0, out 0, in 0, out 0, in 0")]
    [InlineData("ends", "in 0, out 0, out 0")]
    [InlineData("stays in its second step", "in 0, out 0, in 1, out 1, out 1")]
    public void StepsFollowEachOther(string rule, string expected)
    {
        var log = new List<string>();
        Start(new DynamicItemsRules
        {
            loopRule = rule == "loops",
            steps =
            [
                new() { dynamicCommand = new Noted(log, 0), dynamicItemTriggerEvaluator = At(0), nextStepIndex = rule.StartsWith("stays") ? 1 : -1 },
                new() { dynamicCommand = new Noted(log, 1), dynamicItemTriggerEvaluator = At(0), nextStepIndex = 1 },
            ],
        });
        Run(rule == "stays in its second step" ? 3 * Step : 2 * Step);
        // The last step of an ending rule gets OnExit twice, and a step that stays gets it again
        // in a later update, so a command's OnExit must bear repeated calls without an OnEnter in
        // between.
        Assert.Equal(expected, string.Join(", ", log));
    }

    [Theory]
    [InlineData(true, false, 0, false)]
    [InlineData(false, true, 1, true)]
    [InlineData(false, false, 0, true)]
    public void ACollisionStopsItOrLeadsOn(bool stops, bool leadsOn, int step, bool moves)
    {
        // Both steps would last 9 seconds, far longer than the test, so only the collision can
        // change the step.
        Start(new DynamicItemsRules { stopOnCollision = stops, nextStepOnCollision = leadsOn, steps = [Go(3, 9, next: 1), Go(3, 9, next: 0)] });
        Run(0.1f);
        _mover.OnCollision();
        Run(Step);
        // The rule is over if the mover is no longer initialized, and then the item has to stand
        // still too. A collision without either flag changes nothing.
        Assert.Equal((step, moves, moves), (_mover.CurrentStepIndex, _mover.IsInitialized, _item.Body.Velocity.Length() > 1));
    }

    [Fact]
    public void ALaterStepHasItsSpeedToo()
    {
        // The first step stands still for 0.1 seconds. The remaining second at speed 3 leads to Z
        // -3, because forward is negative Z. A speed taken over from the first step would leave
        // the item at 0.
        Start(new DynamicItemsRules { steps = [Go(0, 0.1f, next: 1), Go(3, 9, next: 0)] });
        Run(1.1f);
        Assert.Equal(-3, Place.Z, 0.2f);
    }

    /// <summary>
    /// The default multiplies the command's own speed of 3, so 2 gives 6. The value under the
    /// override key replaces the result and isn't multiplied: 5 stays 5. If both keys are null, the
    /// speed is 1.
    /// </summary>
    [Theory]
    [InlineData("""{}""", 3)]
    [InlineData("""{"dynamicItemsDefaultSpeed": 2}""", 6)]
    [InlineData("""{"dynamicItemsDefaultSpeed": 2, "own": 5}""", 5)]
    [InlineData("""{"dynamicItemsDefaultSpeed": null, "own": null}""", 1)]
    public void TheSettingsTuneSpeeds(string numbers, float speed)
    {
        var settings = new HoleGameConfigService(new FakeLogger(), new FakeToggles());
        settings.Apply(new HoleGameSettingsConfig
        {
            BlockerSettings = new BlockerSettingsConfig { MovingItem = new MovingItemConfig { Metadata = JObject.Parse(numbers) } },
        });
        // The command finds the settings through the locator, so they are registered before it
        // starts.
        ServiceLocator.Add<IHoleGameConfigService>(settings);
        Start(new MoveItemForwardCommand { _speed = 3, _overrideMovementSpeedKey = "own", _rotateToDirection = false });
        Run(0.5f);
        Assert.Equal(speed, _item.Body.Velocity.Length(), 0.1f);
    }

    [Fact]
    public void AnArcEndsBesideItsBeginning()
    {
        Start(new ArcTurnItemCommand { _useRandomDirection = false });
        // A half circle from X 0 to X 8 is 4π long, which takes 4π / 3 seconds at 3 units a
        // second. The extra 0.1 seconds lets the arc finish.
        Run(MathF.PI * 4 / 3 + 0.1f);
        Assert.Equal(8, Place.X, 0.1f);
        Assert.Equal(0, Place.Z, 0.1f);
        Assert.Equal(1, Vector3.Transform(Vector3.UnitZ, _item.Body.Rotation).Z, 0.02f);
    }

    [Fact]
    public void ACirclingItemStillFalls()
    {
        // The item starts 3 above the floor. If the command overwrote the vertical speed while it
        // circles, the item would stay in the air.
        _item.Body.Position = new Vector3(0, 3, 0);
        Start(new CircleMovementItemCommand { _radius = 2, _centerOffset = new Vector3(-2, 0, 0) });
        Run(1.2f);
        // The centre is the starting point plus the offset, so X is -2, and the radius of 2 must
        // be kept during the fall.
        Assert.Equal(2, Vector3.Distance(Place, new Vector3(-2, 0, 0)), 0.1f);
        Assert.Equal(0, Place.Y, 0.05f);
    }

    [Fact]
    public void AJumpLandsOnFreeGroundWithTheFaceAhead()
    {
        // The direction is random, and in rare cases the item touches the wall.
        GameRandom.Shared.Seed(1);
        // The wall's near side is at X 1.5. With half the item's width of 0.4, its middle can come
        // to about 1.1, hence the limit of 1.2 below.
        Wall(new Vector3(1, 4, 20), new Vector3(2, 0, 0), BoardLayers.HoleGameLevelBounds);
        Start(new JumpItemCommand { _interval = 0.2f, _delayAfterLand = 5, _jumpHeight = 1.5f });
        var highest = 0f;
        // The loop lasts 6 seconds, and the pause of 5 after landing keeps the item on the ground
        // at the end. The height is read after each step because the peak lies somewhere in
        // between.
        for (var i = 0; i < 300; i++)
        {
            Run(Step);
            highest = MathF.Max(highest, Place.Y);
        }
        Assert.Equal(1.5f, highest, 0.1f);
        Assert.Equal(0, Place.Y, 0.05f);
        Assert.InRange(Place.Length(), 0.45f, 2.1f);
        Assert.True(Place.X < 1.2f);
        // The item started at the origin, so its place is also the direction of the jump. The face
        // is the local -Z axis, therefore +Z must point backwards.
        Assert.Equal(-1, Vector3.Dot(Vector3.Normalize(Place with { Y = 0 }), Vector3.Transform(Vector3.UnitZ, _item.Body.Rotation)), 0.05f);
    }

    /// <summary>The island is one cell, which ends 2.87 from its middle.</summary>
    [Theory]
    [InlineData(0, 2)]
    [InlineData(2.5f, 1)]
    public void JumpsKeepTheirDistanceFromTheShore(float distance, float reached)
    {
        // The stage has a host and a physics world of its own, so this test steps that world
        // itself instead of calling Run.
        using var stage = new CarryingStage();
        stage.LayFloor("30,30");
        ServiceLocator.Add<IHoleGameController>(stage);
        var (world, frog) = (stage.Host.Part<PhysicsWorld>(), stage.AddItem(Vector3.Zero, id: "frog"));
        // This ground reaches far beyond the island. The frog could land there, so only the
        // command's check of the floor's cells holds it back.
        world.CreateBody(BodyKind.Static)
            .Add(new Collider(new ColliderShape.Box(new Vector3(60, 1, 60)), -Vector3.UnitY / 2) { Layer = BoardLayers.HoleGameWorld });
        frog.UnfreezeRigidbody();
        // With no deviation allowed, the random direction is just the base direction, and the frog
        // moves along X in jumps of 1.
        var jump = new JumpItemCommand
        {
            _interval = 0.1f,
            _horizontalDistance = 1,
            _constrainRandomDirection = true,
            _baseDirection = Vector3.UnitX,
            _maxAngleDeviation = 0,
            _shoreDistance = distance,
        };
        _mover.Initialize(frog, new DynamicItemsRules { steps = [new MovementStep { dynamicCommand = jump }] }, 0, 0);
        for (var i = 0; i < 1000; i++)
        {
            _mover.UpdateMovement(Step, false);
            world.Step();
        }
        // At distance 0 the frog gets to 2, as a third jump would end at 3, beyond the edge at
        // 2.87. The larger distance permits one jump.
        Assert.Equal(reached, frog.Body.Position.X, 0.2f);
    }

    [Fact]
    public void AVehicleBacksOutOfADeadEnd()
    {
        Wall(new Vector3(8, 4, 1), new Vector3(0, 0, 5), BoardLayers.HoleGameLevelBounds);
        // The mask also contains the layer of the vehicle's own collider, so the vehicle must not
        // take itself for an obstacle.
        Start(new MoveWheeledVehicleItemCommand
        {
            _obstacleLayer = 1u << BoardLayers.HoleGameLevelBounds | 1u << BoardLayers.HoleGameProp,
            _forwardDetectionDistance = 2,
        });
        Run(0.8f);
        var reached = Place.Z;
        // The wall's near side is at Z 4.5, so looking 2 ahead makes the vehicle turn back at
        // about 2.5.
        Assert.InRange(reached, 2, 3);
        Run(1);
        Assert.True(Place.Z < reached - 1);
        // An upright axis close to 1 means that braking and reversing haven't tipped the vehicle
        // over.
        Assert.True(_item.Transform.Up.Y > 0.95f);
    }

    [Fact]
    public void AnItemGrowsAndShrinksWithItsBody()
    {
        Start(new ScaleShiftItemCommand { _targetScale = 3, _cycleMode = true });
        var sizes = new List<float>();
        for (var i = 0; i < 3; i++)
        {
            // From (1, 1, 1) to (3, 3, 3) the distance is √12, which takes √12 seconds at speed 1.
            // Half of that gives size 2, the whole gives 3, and the next half leads back to 2.
            Run(MathF.Sqrt(12) / 2);
            sizes.Add(_item.Transform.LocalScale.X);
        }
        Assert.Equal(2, sizes[0], 0.1f);
        Assert.Equal(3, sizes[1], 0.1f);
        Assert.Equal(2, sizes[2], 0.1f);
    }

    [Fact]
    public void ATurnEndsWithItsStep()
    {
        Start(new DynamicItemsRules
        {
            steps =
            [
                new()
                {
                    dynamicCommand = new RotateItemByAngleCommand { _angle = 90, _rotationSpeed = 90 },
                    dynamicItemTriggerEvaluator = At(0.5f),
                    nextStepIndex = 1,
                },
                new() { dynamicCommand = new Noted([], 0) },
            ],
        });
        // The 2 seconds would be enough for the full 90 degrees. The step ends after 0.5 seconds,
        // at 45 degrees, and the turn must not go on after it. One update turns by 1.8 degrees, so
        // the tolerance is about two updates.
        for (var i = 0; i < 100; i++)
        {
            _mover.UpdateMovement(Step, false);
            _host.RunFrame(Step);
        }
        Assert.Equal(45, Engine.Scenes.Angles.Of(_item.Body.Rotation).Y, 4f);
    }

    private void Start(DynamicItemCommand command) => Start(new DynamicItemsRules { steps = [new MovementStep { dynamicCommand = command }] });
    private void Start(DynamicItemsRules rule) => _mover.Initialize(_item, rule, 0, 0);

    private void Run(float seconds)
    {
        // Rounding matters because a quotient such as 0.1 / 0.02 may come out just below 5, and a
        // truncated count would lose a step.
        for (var steps = MathF.Round(seconds / Step); steps > 0; steps--)
        {
            _mover.UpdateMovement(Step, false);
            _world.Step();
        }
    }

    private void Wall(Vector3 size, Vector3 place, int layer) =>
        _world.CreateBody(BodyKind.Static).Add(new Collider(new ColliderShape.Box(size), place) { Layer = layer });

    private static DynamicItemTriggerEvaluator At(float seconds) => new() { timeThreshold = seconds };

    private static MovementStep Go(float speed, float seconds, int next) => new()
    {
        dynamicCommand = new MoveItemForwardCommand { _speed = speed, _rotateToDirection = false },
        dynamicItemTriggerEvaluator = At(seconds),
        nextStepIndex = next,
    };

    /// <summary>
    /// Moves nothing and only writes down when its step is entered and left, so the log shows the
    /// order of the calls.
    /// </summary>
    private sealed class Noted(List<string> log, int number) : DynamicItemCommand
    {
        public override void Execute(HoleGameItemView itemView, float deltaTime) { }
        public override void OnEnter(HoleGameItemView itemView) => log.Add($"in {number}");
        public override void OnExit(HoleGameItemView itemView) => log.Add($"out {number}");
    }
}
