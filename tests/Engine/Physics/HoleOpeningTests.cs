/*
 * Plays a moving hole in a floor against a PhysicsWorld and checks that things that fit drop
 * through while larger ones stay. Item registers each thing in _nearest, and Step does what a game
 * would do per physics step: move the hole, step the world, then pull, judge and remove the
 * things. Sweep leads the hole over the floor in lanes by calling Step. The hole and the tests
 * share Fits as the rule of what may fall.
 */
using System.Numerics;
using Nelvora.Engine.Physics;

namespace Nelvora.Engine.Tests.Physics;

public sealed class HoleOpeningTests : IDisposable
{
    private const int Items = 1, Floor = 2;
    private const float Radius = 1;

    private readonly PhysicsWorld _world = new();
    private readonly HoleOpening _hole;
    /// <summary>
    /// The smallest horizontal distance that each thing ever had from the hole's centre. Removed
    /// things stay in it, so it also serves as the list of all items.
    /// </summary>
    private readonly Dictionary<Body, float> _nearest = [];
    /// <summary>
    /// Counts things that got below the floor far from the hole, which means that they slipped
    /// through the solid part.
    /// </summary>
    private int _underFloor;

    public HoleOpeningTests()
    {
        // The slab is 1 thick and centred at -0.5, so its top is at height 0.
        _world.CreateBody(BodyKind.Static)
            .Add(new Collider(new ColliderShape.Box(new Vector3(80, 1, 80)), new Vector3(0, -0.5f, 0)) { Layer = Floor });
        _hole = new HoleOpening(_world, Fits, Items, Floor) { Radius = Radius };
    }

    public void Dispose() => _world.Dispose();

    [Fact]
    public void ThingsThatFitFallAndLargerOnesStay()
    {
        var random = new Random(7);
        for (var x = -7; x <= 7; x++)
        {
            for (var z = -7; z <= 7; z++)
                Put(new Vector3(x * 1.1f, 0.5f, z * 1.1f), random);
        }
        // Half the diagonal of its base is about 1.84, well over the limit of 1.1. It stands at z
        // = 11, and the last lane at 11.2 passes right under it.
        var large = Item(new ColliderShape.Box(new Vector3(2.6f)), new Vector3(0, 1.3f, 11));
        Sweep();

        // Only things whose middle came well inside the hole have to fall; those it merely grazed
        // aren't judged. One in a hundred may stay.
        var passed = _nearest.Where(entry => entry.Value < 0.7f * Radius).ToList();
        var lost = passed.Count(entry => !entry.Key.IsRemoved);
        Assert.True(passed.Count > 60, $"{passed.Count} passed");
        Assert.True(lost <= passed.Count / 100f, $"{lost} of {passed.Count} stayed");
        Assert.Equal(0, _underFloor);
        Assert.False(large.IsRemoved);
        Assert.Equal(1.3f, large.Position.Y, 0.05f);
    }

    /// <summary>The hole turns back as soon as the cone leans.</summary>
    [Theory]
    [InlineData(0.4f, 0, -1)]
    [InlineData(0.7f, 0.4f, -0.6f)]
    [InlineData(1, 0.4f, -0.8f)]
    public void ALeaningThingFallsEvenIfTheHoleMovesOn(float width, float aside, float turn)
    {
        var height = 1.3f * width;
        var rim = Enumerable.Range(0, 12)
            .Select(static i => MathF.SinCos(i * MathF.Tau / 12))
            .Select(way => new Vector3(way.Cos * width / 2, -height / 4, way.Sin * width / 2));
        // The tip lies at 3/4 of the height and the rim at -1/4, which puts a cone's centre of
        // mass at the origin. Placed at height / 4, its base rests on the floor.
        var cone = Item(new ColliderShape.Hull([new Vector3(0, 0.75f * height, 0), .. rim]), new Vector3(0, height / 4, aside));
        for (var x = -3f; x < turn; x += 0.06f)
            Step(new Vector3(x, 0, 0));
        for (var i = 0; i < 10; i++)
            Step(new Vector3(turn, 0, 0));
        for (var x = turn; x > -4; x -= 0.06f)
            Step(new Vector3(x, 0, 0));
        Assert.True(cone.IsRemoved);
    }

    [Theory]
    [InlineData(0.9f, 0)] // catches on the rim
    [InlineData(0.5f, -0.5f)] // two that hold each other
    public void AThingWithItsMiddleOverTheHoleDoesntGetStuck(float x, float other)
    {
        // Half the diagonal of its base is 0.71, so it fits. At 0.5 and -0.5, two of them touch
        // face to face over the middle.
        var tall = new ColliderShape.Box(new Vector3(1, 1.6f, 1));
        var item = Item(tall, new Vector3(x, 0.8f, 0));
        if (other != 0)
            Item(tall, new Vector3(other, 0.8f, 0));
        for (var i = 0; i < 25; i++)
            Step(Vector3.Zero);
        Assert.True(item.IsRemoved || item.Position.Y < 0);
    }

    [Fact]
    public void AThingPressedIntoTheFloorComesUpAgain()
    {
        // A resting unit box has its middle at 0.5, so this one begins 0.2 deep in the floor.
        var pressed = Item(new ColliderShape.Box(Vector3.One), new Vector3(8, 0.3f, 0));
        for (var i = 0; i < 100; i++)
            Step(Vector3.Zero);
        Assert.Equal(0.5f, pressed.Position.Y, 0.05f);
    }

    [Fact]
    public void TheSameStepsGiveTheSameResult()
    {
        string Run()
        {
            // Each run gets a world of its own, so nothing carries over from the first to the
            // second.
            using var run = new HoleOpeningTests();
            var random = new Random(3);
            // Five layers of six, so that the things fall onto each other and contacts matter to
            // the result.
            for (var i = 0; i < 30; i++)
                run.Put(new Vector3(i % 6 - 3, 1 + i / 6, 0), random);
            for (var i = 0; i < 200; i++)
                run.Step(new Vector3(i * 0.02f - 2, 0, 0));
            return string.Join(";", run._nearest.Keys.Where(body => !body.IsRemoved).Select(body => body.Position));
        }
        Assert.Equal(Run(), Run());
    }

    private void Put(Vector3 place, Random random)
    {
        var size = 0.4f + random.NextSingle() * 0.4f;
        Item((random.Next(3)) switch
        {
            0 => new ColliderShape.Box(new Vector3(size)),
            1 => new ColliderShape.Sphere(size / 2),
            _ => new ColliderShape.Capsule(size / 3, size / 2),
        }, place);
    }

    private Body Item(ColliderShape shape, Vector3 place)
    {
        var body = _world.CreateBody();
        body.Add(new Collider(shape) { Layer = Items });
        body.Position = place;
        _nearest.Add(body, float.MaxValue);
        return body;
    }

    private void Sweep()
    {
        var place = new Vector3(-9, 0, -8);
        // Lanes are 1.6 apart and the hole is 2 wide, so they overlap and leave no strip
        // untouched.
        for (var lane = -8f; lane <= 12; lane += 1.6f)
        {
            // The hole stops at the end of each lane until everything has fallen.
            for (var step = 0; step < 230; step++)
            {
                // The way from -9 to 9.5 takes 185 steps, which leaves 45 at the end of the lane.
                place = new Vector3(MathF.Min(place.X + 0.1f, 9.5f), 0, lane);
                Step(place);
            }
            place.X = -9;
            // The world isn't stepped during this jump, so the hole doesn't pass under things on
            // its way back.
            _hole.MoveTo(place with { Z = lane + 1.6f }, 0);
        }
    }

    private void Step(Vector3 center)
    {
        _hole.MoveTo(center, _world.FixedStep);
        _world.Step();
        // Overwriting the value of an existing key is allowed during this enumeration; adding a
        // key wouldn't be.
        foreach (var body in _nearest.Keys)
        {
            if (body.IsRemoved)
                continue;
            var away = new Vector2(body.Position.X - center.X, body.Position.Z - center.Z).Length();
            _nearest[body] = MathF.Min(_nearest[body], away);
            // The extra pull is strongest in the centre, 30, and fades to 0 at the rim. It acts in
            // the next step, since this one is over.
            if (away < Radius && Fits(body))
                body.AddForce(new Vector3(0, -30 * (1 - away), 0), ForceMode.Acceleration);
            // A thing has fallen only when even its top is below the middle of the slab.
            if (body.WorldBounds.Max.Y > -0.5f)
                continue;
            _underFloor += away > 1.6f * Radius ? 1 : 0;
            body.Remove();
        }
    }

    private static bool Fits(Body body)
    {
        // Uses the bounds as they are now, so a leaning thing can stop fitting or begin to fit. A
        // box 0.8 wide has 0.57 and fits.
        var size = body.WorldBounds.Size;
        return new Vector2(size.X, size.Z).Length() / 2 < 1.1f * Radius;
    }
}
