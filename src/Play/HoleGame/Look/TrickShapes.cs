/*
 * Builds the models of a frog, vehicles, toys and other trick items out of balls, boxes, extruded
 * outlines and turned profiles. The list All holds the builder methods as delegates, so parts are
 * laid down only when a builder is called with a MeshBuilder. In a builder, At sets place, turn
 * and scale, and the shape call after it uses that placement, which stays in force until the next
 * At. Several entries also set a Solid builder for the collision body: either the same method with
 * plainer arguments or a method of its own.
 */
using Nelvora.Engine.Boards;
using static Nelvora.Game.HoleGame.Look.ItemShapes;

namespace Nelvora.Game.HoleGame.Look;

/// <summary>Things that move, throw, carry or play a trick on the hole. Their faces point at the viewer, against the z axis.</summary>
internal static class TrickShapes
{
    /// <summary>
    /// Bright is white and marked as tinted, so the colour comes from a tint given from outside.
    /// Parts in the other paints keep their own colour.
    /// </summary>
    private static readonly Paint Bright = new(Engine.Color.White, 0.5f, IsTinted: true),
        White = new(Engine.Color.White, 0.5f),
        Dark = new(Engine.Color.Hex("2A2340"), 0.7f);
    private static readonly Paint Gold = new(Engine.Color.Hex("FFC928"), 0.7f), Wood = "C47F45", DarkWood = "9A5F30";

    /// <summary>
    /// Stands after the paints because static initialisers run from top to bottom: a builder called
    /// while this list is being filled would otherwise find the paints unset. The lambdas fix the
    /// extra arguments, so that one method can serve both the visible model and the collision body.
    /// </summary>
    public static ItemShape[] All { get; } =
    [
        new("frog", 1.25f, Frog, Idle.Breathes) { HasFace = true, Solid = FrogSolid },
        new("racer", RacerWheels.Scale, Racer) { PictureTurn = 125 },
        new("ladybird", 1.2f, m => Ladybird(m, Eyes)) { Solid = m => Ladybird(m, FlatEyes) },
        new("mouse", 1.15f, m => Mouse(m, ears: 1.35f, lean: 50), Idle.Breathes) { Solid = m => Mouse(m, ears: 1, lean: 0) },
        new("top", 1.15f, Top),
        new("puffer", 1.3f, m => Puffer(m, Eyes)) { HasFace = true, Solid = m => Puffer(m, FlatEyes) },
        new("firework", 1, Firework),
        new("cannon", 2, Cannon),
        new("cart", 2.6f, Cart),
        new("potion", 1.1f, Potion) { Looming = 1.6f },
        new("magnet", 1.15f, Magnet) { Looming = 1.4f },
        new("gum", 1.15f, m => Gum(m, Eyes)) { Solid = m => Gum(m, FlatEyes), Looming = 1.4f },
    ];

    /// <summary>
    /// Lets a builder take either Eyes or FlatEyes. Body and face are then written once, and the
    /// visible model and its Solid differ in the eyes alone.
    /// </summary>
    private delegate void Gaze(MeshBuilder m, float x, float y, float z, float size);

    /// <summary>Adds eyes that look up to the player.</summary>
    private static void Eyes(MeshBuilder m, float x, float y, float z, float size)
    {
        // Pupil and highlight are placed in parts of the eye's size, so they fit at 0.07 as well
        // as at 0.1. The pupil's x is multiplied by the side, but the highlight's shift of 0.22 is
        // not: both glints sit on the same side of their pupils, as from one lamp.
        foreach (var side in (float[])[-1, 1])
        {
            m.At(x * side, y, z).Ball(size, White, 10);
            m.At(x * side * 0.98f, y + size * 0.5f, z - size * 0.5f).Ball(size * 0.52f, Dark with { Gloss = 0 }, 10);
            m.At(x * side * 0.98f + size * 0.22f, y + size * 0.95f, z - size * 0.58f).Ball(size * 0.18f, White, 7);
        }
    }

    /// <summary>Adds the eyes of collision bodies, which are never seen.</summary>
    private static void FlatEyes(MeshBuilder m, float x, float y, float z, float size)
    {
        // Takes the same arguments as Eyes and puts the white balls in the same places, but makes
        // do with fewer faces on the pupils and no highlights.
        foreach (var side in (float[])[-1, 1])
        {
            m.At(x * side, y, z).Ball(size, White, 10);
            m.At(x * side * 1.02f, y + size * 0.25f, z - size * 0.62f).Ball(size * 0.55f, Dark, 8);
        }
    }

    /// <summary>The frog sits up, so that its face can be seen from above.</summary>
    private static void Frog(MeshBuilder m)
    {
        Paint green = new(Engine.Color.Hex("62CB4C"), 0.4f), dark = new(Engine.Color.Hex("3F9E3A"), 0.3f),
            belly = new(Engine.Color.Hex("E4F6B4"), 0.2f), cheek = new(Engine.Color.Hex("FF9A9A"), 0.05f);
        m.At(0, 0.22f, 0.04f).Ball(new Vector3(0.34f, 0.24f, 0.3f), green, 16);
        m.At(0, 0.18f, -0.14f).Ball(new Vector3(0.24f, 0.18f, 0.2f), belly, 12);
        // The same size goes to Head and to the ball that draws the head. Change both together,
        // since cheeks and mouth are placed by head.On and should stay on the skin.
        var size = new Vector3(0.42f, 0.3f, 0.32f);
        var head = new Head(m, new Vector3(0, 0.47f, 0.06f), size);
        head.In(0, 0, 0).Ball(size, green, 20);
        head.In(0, -0.1f, 0.045f).Ball(size * new Vector3(0.88f, 0.68f, 0.9f), belly, 16);
        foreach (var side in (float[])[-1, 1])
        {
            // In head.In, z grows towards the viewer, against the z axis of the model. Each layer
            // must reach further out than the one before to be seen: the lid ends at 0.04 + 0.165
            // = 0.205, the white at 0.24, the pupil at 0.25 and the highlight at 0.262.
            head.In(0.2f * side, 0.25f, 0.04f).Ball(0.165f, green, 14);
            head.In(0.2f * side, 0.26f, 0.115f).Ball(0.125f, White with { Gloss = 0 }, 14);
            head.In(0.185f * side, 0.26f, 0.19f).Ball(new Vector3(0.072f, 0.085f, 0.06f), Dark with { Gloss = 0 }, 12);
            head.In(0.185f * side + 0.025f, 0.295f, 0.238f).Ball(0.024f, White with { Gloss = 0 }, 8);
            head.On(0.27f * side, -0.05f, 0.012f).Ball(new Vector3(0.065f, 0.042f, 0.02f), cheek, 10);
            m.At(new Vector3(0.36f * side, 0.15f, 0.1f), new Vector3(0, -25 * side, 0)).Ball(new Vector3(0.13f, 0.15f, 0.22f), dark, 10);
            m.At(0.2f * side, 0.05f, -0.34f).Ball(new Vector3(0.12f, 0.05f, 0.13f), dark, 8);
        }
        // Each point of the path has a thickness at the same index, so both lists must keep equal
        // length. The zeros at both ends close the line of the mouth to a point.
        head.On(0, -0.07f, 0.02f).Sweep(
            [
                new(-0.15f, 0.045f, 0), new(-0.14f, 0.04f, 0), new(-0.07f, -0.01f, 0),
                new(0.07f, -0.01f, 0), new(0.14f, 0.04f, 0), new(0.15f, 0.045f, 0)],
            [0, 0.018f, 0.02f, 0.02f, 0.018f, 0], "2F6B34", 6);
    }

    /// <summary>
    /// Modelled apart from Frog, so changes to the visible frog do not reach it. It has no separate
    /// head: one wide ball carries the eyes directly.
    /// </summary>
    private static void FrogSolid(MeshBuilder m)
    {
        Paint green = new(Engine.Color.Hex("5DC34A"), 0.5f), belly = new(Engine.Color.Hex("D6F0A0"), 0.3f);
        m.At(0, 0.27f, 0).Ball(new Vector3(0.4f, 0.26f, 0.4f), green, 18);
        m.At(0, 0.2f, -0.15f).Ball(new Vector3(0.3f, 0.19f, 0.29f), belly, 14);
        foreach (var side in (float[])[-1, 1])
        {
            m.At(0.2f * side, 0.5f, -0.16f).Ball(0.14f, green, 12);
            m.At(new Vector3(0.38f * side, 0.18f, 0.16f), new Vector3(0, -25 * side, 0)).Ball(new Vector3(0.14f, 0.17f, 0.24f), green, 10);
            m.At(0.4f * side, 0.04f, -0.12f).Ball(new Vector3(0.13f, 0.05f, 0.17f), green, 8);
        }
        FlatEyes(m, 0.2f, 0.54f, -0.24f, 0.095f);
    }

    /// <summary>Vehicles drive along z, so it faces away.</summary>
    private static void Racer(MeshBuilder m)
    {
        m.At(0, 0.22f, -0.02f).RoundedBox(new Vector3(0.42f, 0.2f, 0.98f), 0.09f, Bright);
        m.At(new Vector3(0, 0.24f, 0.42f)).Ball(new Vector3(0.2f, 0.11f, 0.24f), Bright, 12);
        m.At(0, 0.34f, -0.08f).Ball(new Vector3(0.15f, 0.13f, 0.2f), White, 12);
        m.At(0, 0.38f, -0.03f).Ball(new Vector3(0.12f, 0.09f, 0.14f), Dark, 10);
        m.At(0, 0.42f, -0.48f).RoundedBox(new Vector3(0.62f, 0.05f, 0.16f), 0.02f, White, 1);
        m.At(0, 0.33f, -0.48f).RoundedBox(new Vector3(0.06f, 0.16f, 0.1f), 0.02f, Dark, 1);
        // The quarter turn about x lays the disc flat. Its thickness of 0.02 around a height of
        // 0.33 starts at 0.32, just where the body box ends.
        m.At(new Vector3(0, 0.33f, 0.28f), new Vector3(90, 0, 0)).Extrude(MeshBuilder.Circle(0.1f, 14), 0.02f, 0.005f, White);
        foreach (var z in (float[])[RacerWheels.Back, RacerWheels.Front])
        {
            foreach (var side in (float[])[-1, 1])
            {
                // A cylinder grows from its base, and the turn of -90 * side points it outwards.
                // Starting half a width further in therefore centres the wheel on
                // RacerWheels.Side, and lifting it by its radius lets it touch the floor.
                var place = new Vector3((RacerWheels.Side - RacerWheels.Width / 2) * side, RacerWheels.Radius, z);
                m.At(place, new Vector3(0, 0, -90 * side)).Cylinder(RacerWheels.Radius, RacerWheels.Width, Dark, 14, 0.03f);
            }
        }
    }

    private static void Ladybird(MeshBuilder m, Gaze eyes)
    {
        m.At(0, 0.16f, 0.06f).Ball(new Vector3(0.42f, 0.34f, 0.46f), Bright, 20);
        m.At(0, 0.18f, -0.34f).Ball(new Vector3(0.25f, 0.2f, 0.2f), Dark, 14);
        // Shares the centre of the body and is 0.01 larger in height and length, but only 0.028
        // wide to each side. All that shows is a thin line along the middle of the back.
        m.At(0, 0.16f, 0.06f).Ball(new Vector3(0.028f, 0.35f, 0.47f), Dark, 20);
        foreach (var (x, z, size) in ((float, float, float)[])[(0.2f, -0.08f, 0.09f), (0.26f, 0.2f, 0.08f), (0.12f, 0.32f, 0.06f)])
        {
            foreach (var side in (float[])[-1, 1])
            {
                // Solves the body's ellipsoid for the height of the surface at x and z; 0.1764 and
                // 0.2116 are the squares of its half axes 0.42 and 0.46. For the first spot, 1 -
                // 0.227 - 0.093 = 0.68, whose root times 0.34 gives 0.28, so y is 0.44. The
                // numbers must follow the body ball, and a spot beyond its outline would give NaN.
                var y = 0.16f + 0.34f * MathF.Sqrt(1 - x * x / 0.1764f - (z - 0.06f) * (z - 0.06f) / 0.2116f);
                m.At(x * side, y - 0.01f, z).Ball(new Vector3(size, size * 0.4f, size), Dark, 9);
            }
        }
        eyes(m, 0.11f, 0.3f, -0.46f, 0.07f);
        foreach (var side in (float[])[-1, 1])
            m.At(0.15f * side, 0.44f, -0.5f).Ball(0.04f, Dark, 7);
    }

    /// <summary>The ears lean back, since a mouse is seen from above.</summary>
    private static void Mouse(MeshBuilder m, float ears, float lean)
    {
        Paint fur = new(Engine.Color.Hex("AFA9D0"), 0.3f), pink = "FF8FB0";
        m.At(0, 0.25f, 0.08f).Ball(new Vector3(0.31f, 0.25f, 0.4f), fur, 16);
        m.At(0, 0.2f, -0.36f).Ball(new Vector3(0.16f, 0.13f, 0.18f), fur, 12);
        m.At(0, 0.21f, -0.53f).Ball(0.05f, pink, 8);
        foreach (var side in (float[])[-1, 1])
        {
            // The scale leaves z at 1, so larger ears get wider and higher but not thicker.
            m.At(new Vector3(0.23f * side, 0.46f, -0.12f), new Vector3(lean, 0, 0), new Vector3(ears, ears, 1))
                .Ball(new Vector3(0.15f, 0.15f, 0.05f), fur, 12);
            // Has no At of its own and so reuses the placement of the ear, which means it must
            // come straight after it. It is narrower than the fur but thicker, 0.08 against 0.05,
            // and so comes through on the flat sides.
            m.Ball(new Vector3(0.11f, 0.11f, 0.08f), pink, 10);
            m.At(0.1f * side, 0.31f, -0.42f).Ball(0.045f, Dark, 8);
        }
        // The key by which it was wound up.
        m.At(0, 0.46f, 0.18f).Cylinder(0.035f, 0.16f, Gold, 8, 0.01f);
        // The rings reach 0.08 + 0.032 = 0.112 from their centres at 0.11, so the two just meet
        // above the stem.
        foreach (var side in (float[])[-1, 1])
            m.At(new Vector3(0.11f * side, 0.67f, 0.18f), new Vector3(90, 0, 0)).Torus(0.08f, 0.032f, Gold, 12, 6);
        m.At(0, 0.1f, 0.56f).Ball(new Vector3(0.035f, 0.035f, 0.18f), pink, 8);
    }

    private static void Top(MeshBuilder m)
    {
        string[] bands = ["F0443C", "FFC928", "FFFFFF", "3F9BF2", "FFFFFF", "63D471"];
        // The numbers are pairs of radius and height, from the tip on the floor up to the handle.
        // Steps count the stretches between the points from 0. Steps 3 and 4, the rim and the
        // slope above it, are split into 12 fields: a turn of 0.1 gives field 1 and white, 0.2
        // gives field 2 and red. With 24 sides, each field takes exactly two.
        m.At(0, 0, 0).Lathe(V(0, 0, 0.05f, 0.08f, 0.3f, 0.3f, 0.46f, 0.42f, 0.46f, 0.5f, 0.3f, 0.62f, 0.08f, 0.7f, 0.06f, 0.9f, 0, 0.9f),
            (turn, step) => step is 3 or 4 ? (int)(turn * 12) % 2 == 0 ? bands[0] : bands[2] : new Paint(Engine.Color.Hex(bands[step % 6]), 0.7f),
            24);
        m.At(0, 0.92f, 0).Ball(0.1f, new Paint(Engine.Color.Hex("F0443C"), 0.8f), 10);
    }

    private static void Puffer(MeshBuilder m, Gaze eyes)
    {
        Paint skin = new(Engine.Color.Hex("FFB23F"), 0.4f), belly = new(Engine.Color.Hex("FFF0CC"), 0.3f);
        m.At(0, 0.42f, 0).Ball(new Vector3(0.42f, 0.4f, 0.42f), skin, 20);
        m.At(0, 0.32f, -0.08f).Ball(new Vector3(0.38f, 0.31f, 0.38f), belly, 16);
        // Directions that point well down or straight at the viewer get no spine, which keeps the
        // belly and the face free. The others turn a cone to look along the direction, and the
        // extra 90 degrees about x tip its point from up to outwards.
        foreach (var place in Spread(26))
        {
            if (place.Y > -0.1f && place.Z > -0.75f)
                m.At(
                    place * 0.42f + new Vector3(0, 0.42f, 0),
                    Engine.Scenes.Angles.Of(Engine.Scenes.Angles.Look(place, Vector3.UnitY)) + new Vector3(90, 0, 0))
                    .Lathe(V(0.05f, 0, 0, 0.13f), "E07A1F", 6);
        }
        eyes(m, 0.19f, 0.56f, -0.34f, 0.1f);
        m.At(0, 0.38f, -0.43f).Torus(0.05f, 0.025f, "E8725A", 10, 6);
        foreach (var side in (float[])[-1, 1])
            m.At(new Vector3(0.45f * side, 0.4f, 0.02f), new Vector3(0, 20 * side, 25 * side)).Ball(new Vector3(0.14f, 0.1f, 0.03f), "FF8A3A", 8);
    }

    private static void Firework(MeshBuilder m)
    {
        m.At(0, 0.32f, 0).Ball(0.32f, new Paint(Engine.Color.Hex("E8352E"), 0.8f), 16);
        // The studs are centred at 0.31 on a ball of 0.32, so a little less than half of each is
        // sunk in.
        foreach (var place in Spread(14))
            m.At(place * 0.31f + new Vector3(0, 0.32f, 0)).Ball(0.065f, Dark, 7);
        m.At(0, 0.62f, 0).Cylinder(0.07f, 0.09f, Dark, 8, 0.02f);
        m.At(new Vector3(0.02f, 0.8f, 0), new Vector3(60, 0, 0)).Extrude(MeshBuilder.Star(8, 0.15f, 0.07f), 0.05f, 0.01f, Gold);
    }

    private static void Cannon(MeshBuilder m)
    {
        Paint iron = new(Engine.Color.Hex("4A4768"), 0.8f);
        // The profile runs up the outside, over the rim and back down inside, from 0.66 to 0.4,
        // which makes a real bore. Steps 4 and 5 are the gilded rim, later ones the dark inside.
        // The turn of -62 degrees aims the muzzle at the viewer and a little upwards.
        m.At(new Vector3(0, 0.5f, 0.24f), new Vector3(-62, 0, 0)).Lathe(
            V(0, -0.12f, 0.2f, -0.08f, 0.25f, 0.06f, 0.21f, 0.5f, 0.26f, 0.54f, 0.26f, 0.66f, 0.17f, 0.66f, 0.16f, 0.4f, 0, 0.4f),
            (_, step) => step is 4 or 5 ? Gold : step > 5 ? Dark : iron,
            20);
        m.At(0, 0.26f, 0.12f).RoundedBox(new Vector3(0.5f, 0.18f, 0.72f), 0.04f, Wood);
        foreach (var side in (float[])[-1, 1])
        {
            // The radius equals the height of the axle, so the wheel stands on the floor. It spans
            // 0.3 to 0.4, and the hub below ends at 0.42 to stand out from it.
            m.At(new Vector3(0.3f * side, 0.26f, 0.08f), new Vector3(0, 0, -90 * side)).Cylinder(0.26f, 0.1f, DarkWood, 18, 0.02f);
            m.At(new Vector3(0.36f * side, 0.26f, 0.08f), new Vector3(0, 0, -90 * side)).Cylinder(0.09f, 0.06f, Gold, 10, 0.02f);
        }
    }

    private static void Cart(MeshBuilder m)
    {
        // Planks 0.15 wide at steps of 0.16 leave gaps of 0.01. Even ones take the darker wood, so
        // both outer planks match.
        for (var i = 0; i < 5; i++)
            m.At(0, 0.2f, -0.32f + i * 0.16f).RoundedBox(new Vector3(1.16f, 0.07f, 0.15f), 0.02f, i % 2 == 0 ? Wood : "D4965A", 1);
        foreach (var x in (float[])[-0.55f, 0.55f])
            m.At(x, 0.26f, 0).RoundedBox(new Vector3(0.06f, 0.08f, 0.84f), 0.02f, Bright, 1);
        foreach (var z in (float[])[-0.41f, 0.41f])
            m.At(0, 0.26f, z).RoundedBox(new Vector3(1.16f, 0.08f, 0.06f), 0.02f, Bright, 1);
        foreach (var x in (float[])[-0.38f, 0.38f])
        {
            foreach (var side in (float[])[-1, 1])
                m.At(new Vector3(x, 0.12f, 0.36f * side), new Vector3(90 * side, 0, 0)).Cylinder(0.12f, 0.08f, Dark, 14, 0.02f);
        }
    }

    private static void Potion(MeshBuilder m)
    {
        var lean = new Vector3(34, 0, 0);
        var turn = Matrix4x4.CreateFromQuaternion(Engine.Scenes.Angles.Turn(lean));
        // Takes a place on the upright bottle, turns it by the lean and then shifts it, so all
        // parts tilt as one piece. The cork at height 0.8 lands at about y 0.82 and z 0.25. The
        // lean must also go to At, or the parts would move without tilting.
        MeshBuilder At(float y, float z) => m.At(Vector3.Transform(new Vector3(0, y, z), turn) + new Vector3(0, 0.16f, -0.2f), lean);
        // Steps above 8 begin at the point 0.13, 0.6, where the neck starts. Adding or removing
        // points below it moves the change of colour.
        At(0, 0).Lathe(
            V(
                0, 0, 0.2f, 0, 0.3f, 0.05f, 0.37f, 0.13f, 0.4f, 0.24f, 0.39f, 0.34f, 0.35f, 0.43f, 0.27f,
                0.51f, 0.18f, 0.56f, 0.13f, 0.6f, 0.12f, 0.74f, 0.17f, 0.76f, 0.17f, 0.82f, 0, 0.82f),
            (_, step) => step > 8 ? White : Bright, 32);
        At(0.8f, 0).Cylinder(0.11f, 0.13f, Wood, 12, 0.03f);
        // An arrow pointing down. At -0.385 with a depth of 0.06 it reaches 0.415, just out of the
        // glass, whose radius is 0.4 at most.
        At(0.3f, -0.385f).Extrude(
            [new(0.1f, 0.16f), new(-0.1f, 0.16f), new(-0.1f, 0.02f), new(-0.2f, 0.02f), new(0, -0.18f), new(0.2f, 0.02f), new(0.1f, 0.02f)],
            0.06f, 0.01f, White);
    }

    private static void Magnet(MeshBuilder m)
    {
        Paint blue = new(Engine.Color.Hex("3F6BF0"), 0.7f);
        var lean = new Vector3(64, 0, 0);
        var turn = Matrix4x4.CreateFromQuaternion(Engine.Scenes.Angles.Turn(lean));
        MeshBuilder At(float x, float y) => m.At(Vector3.Transform(new Vector3(x, y, 0), turn) + new Vector3(0, 0.3f, 0), lean);
        // The outer arc runs one way and the inner arc back, which closes a single outline without
        // crossing. The band from 0.2 to 0.46 has its middle at 0.33 and a width of 0.26, the same
        // as the legs below.
        At(0, -0.08f).Extrude([.. MeshBuilder.Arc(0, 0, 0.46f, 180, 360, 14), .. MeshBuilder.Arc(0, 0, 0.2f, 360, 180, 10)], 0.26f, 0.05f, blue);
        foreach (var side in (float[])[-1, 1])
        {
            At(0.33f * side, 0.06f).RoundedBox(new Vector3(0.26f, 0.3f, 0.26f), 0.04f, blue);
            // The pole caps are 0.01 wider than the legs and overlap them by 0.02, so no faces
            // coincide.
            At(0.33f * side, 0.3f).RoundedBox(new Vector3(0.27f, 0.22f, 0.27f), 0.04f, new Paint(Engine.Color.Hex("E4E9F2"), 0.9f));
        }
    }

    /// <summary>A sticky lump with a sour face.</summary>
    private static void Gum(MeshBuilder m, Gaze eyes)
    {
        Paint pink = new(Engine.Color.Hex("FF6FB5"), 0.8f);
        m.At(0, 0.3f, 0).Ball(new Vector3(0.4f, 0.32f, 0.38f), pink, 18);
        foreach (var (x, z, _) in Ring(7, 0.36f))
            m.At(x, 0.08f, z).Ball(new Vector3(0.17f, 0.1f, 0.17f), pink, 9);
        eyes(m, 0.14f, 0.42f, -0.31f, 0.085f);
        // The tilt changes sign with the side, so both brows slope down towards the middle and
        // look cross.
        foreach (var side in (float[])[-1, 1])
            m.At(new Vector3(0.15f * side, 0.55f, -0.33f), new Vector3(0, 0, 24 * side))
                .RoundedBox(new Vector3(0.17f, 0.04f, 0.05f), 0.015f, Dark, 1);
    }
}
