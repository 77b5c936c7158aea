/*
 * Builds sweets as meshes out of simple solids, in code. All lists them by name and hands over a
 * method for each, which receives a MeshBuilder and adds its parts to it, with Y as height. Two
 * entries also have a Solid method, which repeats the form with fewer parts and one paint. Apart
 * from the paints and the Drops palette, the methods share no state, so each can be changed alone,
 * except that a Solid has to keep up with its detailed twin.
 */
using Nelvora.Engine.Boards;
using static Nelvora.Game.HoleGame.Look.ItemShapes;

namespace Nelvora.Game.HoleGame.Look;

/// <summary>Plants for levels with icing as ground.</summary>
internal static class CandyShapes
{
    /// <summary>
    /// Parts in these two paints are tinted, while the other paints keep their own colour.
    /// </summary>
    private static readonly Paint Bright = new(Engine.Color.White, 0.5f, IsTinted: true), Jelly = new(Engine.Color.White, 0.95f, IsTinted: true);
    private static readonly Paint Cream = new(Engine.Color.Hex("FFF7E6"), 0.3f), Dark = "2A2340", Cocoa = new(Engine.Color.Hex("7A4427"), 0.5f);
    private static readonly Paint Icing = new(Engine.Color.Hex("FFD9E8"), 0.5f);
    private static readonly string[] Drops = ["FF6B6B", "FFE04F", "63D471", "4FB7F5", "A57BF0", "FF86C0"];

    /// <summary>
    /// Static initialisers run from top to bottom, so the paints and Drops above are set before
    /// this list is made.
    /// </summary>
    public static ItemShape[] All { get; } =
    [
        new("jellybear", 0.92f, Bear, Idle.Breathes),
        new("macaron", 0.92f, Macaron),
        new("popsicle", 1.05f, Popsicle),
        new("pretzel", 1.1f, Pretzel),
        new("pudding", 1.15f, Pudding, Idle.Breathes) { Solid = PuddingSolid },
        new("chocolate", 1.3f, Chocolate),
        new("gumball", 1.85f, Gumball) { Looming = 1.25f },
        new("swirl", 2.2f, Swirl, Idle.Sways) { Looming = 1.2f },
        new("candyhouse", 3.9f, House) { Solid = HouseSolid, Looming = 1.25f },
    ];

    /// <summary>The bear is on its back, so that its face looks up.</summary>
    private static void Bear(MeshBuilder m)
    {
        m.At(0, 0.17f, 0.27f).Ball(new Vector3(0.24f, 0.18f, 0.21f), Jelly, 14);
        m.At(0, 0.17f, -0.1f).Ball(new Vector3(0.25f, 0.18f, 0.28f), Jelly, 14);
        m.At(0, 0.3f, 0.22f).Ball(new Vector3(0.09f, 0.07f, 0.07f), Jelly, 8);
        // Ears, arms, legs and eyes are mirrored by the sign of X.
        foreach (var side in (float[])[-1, 1])
        {
            m.At(0.17f * side, 0.18f, 0.46f).Ball(0.09f, Jelly, 9);
            m.At(0.25f * side, 0.23f, 0.02f).Ball(new Vector3(0.11f, 0.11f, 0.09f), Jelly, 9);
            m.At(0.16f * side, 0.2f, -0.38f).Ball(new Vector3(0.12f, 0.15f, 0.12f), Jelly, 9);
            m.At(0.09f * side, 0.33f, 0.31f).Ball(0.032f, Dark, 7);
        }
    }

    private static void Macaron(MeshBuilder m)
    {
        // It stands on its rim, so that its layers are visible from above.
        var lean = new Vector3(68, 0, 0);
        // The same rotation as the one given to At below. Each layer's offset has to be turned by
        // it too, or the three layers would be tilted one by one but stacked straight up.
        var turn = Matrix4x4.CreateFromQuaternion(Engine.Scenes.Angles.Turn(lean));
        void Part(float height, Vector3 radii, Paint paint) =>
            m.At(Vector3.Transform(new Vector3(0, height, 0), turn) + new Vector3(0, 0.38f, 0), lean).Ball(radii, paint, 18);
        Part(-0.14f, new Vector3(0.4f, 0.15f, 0.4f), Bright);
        Part(0, new Vector3(0.38f, 0.1f, 0.38f), Cream);
        Part(0.14f, new Vector3(0.4f, 0.15f, 0.4f), Bright);
    }

    private static void Popsicle(MeshBuilder m)
    {
        m.At(new Vector3(0, 0.15f, 0.14f), new Vector3(90, 0, 0)).Extrude(MeshBuilder.RoundedRectangle(0.52f, 0.84f, 0.24f), 0.26f, 0.08f, Bright);
        // Slightly wider and thicker than the body, 0.535 to 0.52 and 0.27 to 0.26, so that the
        // cream covers the body's surface and does not coincide with it.
        m.At(new Vector3(0, 0.155f, -0.13f), new Vector3(90, 0, 0)).Extrude(MeshBuilder.RoundedRectangle(0.535f, 0.3f, 0.06f), 0.27f, 0.07f, Cream);
        foreach (var x in (float[])[-0.11f, 0.11f])
            m.At(x, 0.28f, 0.2f).RoundedBox(new Vector3(0.07f, 0.05f, 0.46f), 0.03f, Bright, 1);
        m.At(0, 0.14f, -0.44f).RoundedBox(new Vector3(0.13f, 0.07f, 0.36f), 0.03f, "E8B878");
    }

    private static void Pretzel(MeshBuilder m)
    {
        Paint crust = new(Engine.Color.Hex("B9692E"), 0.5f);
        Vector3[] knot =
        [
            .. Enumerable.Range(0, 41).Select(i =>
            {
                // Two arms that cross, and a wide bow around them.
                var turn = (i / 40f * 1.56f - 0.78f) * MathF.PI;
                // The turn runs from -0.78 to 0.78 of pi, so the bow stays open towards negative
                // Z. Its middle point, 20, has a turn of 0 and lies at Z 0.4; its ends lie at
                // about X -0.28 and 0.28, Z -0.24.
                var (sin, cos) = MathF.SinCos(turn);
                return new Vector3(sin * 0.44f, 0.11f, cos * 0.36f + 0.04f);
            }),
        ];
        m.At(Vector3.Zero).Sweep(knot, [.. knot.Select(static _ => 0.1f)], crust, 9);
        // Each arm starts at an end of the bow with the bow's own thickness, so that the joint
        // does not show, and ends on the opposite side. The second arm passes higher, at 0.22,
        // where they cross.
        m.At(Vector3.Zero)
            .Sweep([knot[0], new(-0.06f, 0.16f, -0.1f), new(0.1f, 0.2f, 0.1f), new(0.26f, 0.14f, 0.3f)], [0.1f, 0.1f, 0.09f, 0.07f], crust, 9);
        m.At(Vector3.Zero)
            .Sweep([knot[^1], new(0.06f, 0.22f, -0.1f), new(-0.1f, 0.22f, 0.1f), new(-0.26f, 0.14f, 0.3f)], [0.1f, 0.1f, 0.09f, 0.07f], crust, 9);
        // Salt on points 3, 8 and so on up to 38, eight grains in all. The offset of 0.1 is the
        // crust's radius, so each grain is half sunk into the top.
        for (var i = 3; i < knot.Length; i += 5)
            m.At(knot[i] + new Vector3(0, 0.1f, 0)).RoundedBox(new Vector3(0.05f), 0.01f, "FFFFFF", 1);
    }

    private static void Pudding(MeshBuilder m)
    {
        m.At(0, 0, 0).Cylinder(0.52f, 0.06f, Bright, 24, 0.02f);
        m.At(0, 0.05f, 0).Lathe(V(0, 0, 0.42f, 0, 0.4f, 0.08f, 0.28f, 0.46f, 0, 0.46f), new Paint(Engine.Color.Hex("FFDC7A"), 0.8f), 24);
        // Caramel runs down from its top.
        Paint caramel = new(Engine.Color.Hex("9C4F1C"), 0.9f);
        m.At(0, 0.4f, 0).Lathe(V(0.3f, -0.03f, 0.335f, 0, 0.32f, 0.07f, 0.25f, 0.12f, 0, 0.14f), caramel, 24);
        // Long and short drips alternate. All are centred at 0.36, so the long ones reach down to
        // 0.23 and the short ones to 0.28.
        foreach (var (i, (x, z, _)) in Ring(9, 0.315f, 180).Index())
            m.At(x, 0.36f, z).Ball(new Vector3(0.075f, i % 2 == 0 ? 0.13f : 0.08f, 0.075f), caramel, 10);
        m.At(0, 0.62f, -0.02f).Ball(0.11f, new Paint(Engine.Color.Hex("E0243F"), 0.9f), 14);
    }

    /// <summary>
    /// Plate, body and cherry repeat the measurements in Pudding, so a change there is needed here
    /// as well.
    /// </summary>
    private static void PuddingSolid(MeshBuilder m)
    {
        m.At(0, 0, 0).Cylinder(0.52f, 0.06f, Bright, 24, 0.02f);
        m.At(0, 0.05f, 0).Lathe(V(0, 0, 0.42f, 0, 0.4f, 0.08f, 0.28f, 0.46f, 0, 0.46f), Bright, 24);
        // Six waves around the edge stand in for the separate drips. The factor goes from 0.91 to
        // 1.09, so the radius of 0.36 varies between about 0.33 and 0.39.
        m.At(0, 0.4f, 0)
            .Lathe(V(0.36f, -0.02f, 0.3f, 0.12f, 0, 0.14f), static (_, _) => Bright, 24, static turn => 1 + 0.09f * MathF.Cos(turn * 6 * MathF.Tau));
        m.At(0, 0.62f, -0.02f).Ball(0.11f, Bright, 12);
    }

    private static void Chocolate(MeshBuilder m)
    {
        m.At(0, 0.1f, 0).RoundedBox(new Vector3(0.72f, 0.18f, 1.06f), 0.04f, Cocoa);
        foreach (var x in (float[])[-0.22f, 0, 0.22f])
        {
            foreach (var z in (float[])[0.38f, 0.15f])
                m.At(x, 0.2f, z).RoundedBox(new Vector3(0.19f, 0.08f, 0.2f), 0.03f, "94562F", 1);
        }
        // The wrapper is larger than the bar on every side and hides its near end, which is why
        // only the far end has raised pieces. The foil below sticks out 0.06 beyond the wrapper's
        // edge.
        m.At(0, 0.12f, -0.27f).RoundedBox(new Vector3(0.78f, 0.24f, 0.56f), 0.05f, Bright);
        m.At(0, 0.25f, -0.27f).RoundedBox(new Vector3(0.5f, 0.02f, 0.24f), 0.01f, Cream, 1);
        m.At(0, 0.12f, 0.03f).RoundedBox(new Vector3(0.77f, 0.22f, 0.08f), 0.03f, "E4E9F2", 1);
    }

    private static void Gumball(MeshBuilder m)
    {
        m.At(0, 0, 0).Lathe(V(0, 0, 0.4f, 0, 0.36f, 0.1f, 0.26f, 0.34f, 0.3f, 0.5f, 0, 0.5f), Bright, 22);
        // Its lowest point is at 0.42, so it sinks 0.08 into the stand, whose top is at 0.5.
        m.At(0, 0.82f, 0).Ball(0.4f, new Paint(Engine.Color.Hex("DDF3FF"), 1));
        foreach (var (i, place) in Spread(44).Index())
        {
            // Leaves out the places near the top, where the lid sits. Places are numbered before
            // this test, so a skipped one uses up its colour too.
            if (place.Y < 0.55f)
                m.At(place * 0.345f + new Vector3(0, 0.82f, 0)).Ball(0.085f, new Paint(Engine.Color.Hex(Drops[i % Drops.Length]), 0.7f), 8);
        }
        m.At(0, 1.14f, 0).Lathe(V(0.24f, 0, 0.2f, 0.1f, 0, 0.12f), Bright, 18);
        m.At(0, 1.28f, 0).Ball(0.07f, Bright, 8);
        m.At(0, 0.26f, -0.28f).RoundedBox(new Vector3(0.2f, 0.18f, 0.08f), 0.03f, Cream, 1);
    }

    private static void Swirl(MeshBuilder m)
    {
        // It is stuck into a gumdrop.
        m.At(0, 0, 0).Lathe(V(0, 0, 0.25f, 0, 0.28f, 0.04f, 0.27f, 0.12f, 0.22f, 0.22f, 0.12f, 0.28f, 0, 0.3f), Jelly, 22);
        m.At(0, 0, 0).Cylinder(0.05f, 1, "FFFFFF", 10, 0.01f);
        const int sides = 32, rings = 4;
        const float radius = 0.46f, thick = 0.1f;
        // Eight stripes around, so each covers four of the 32 sides.
        Paint Stripe(float turn, int _) => (int)(turn * 8) % 2 == 0 ? Bright : Cream;
        m.At(new Vector3(0, 1.2f, 0), new Vector3(-50, 0, 0))
            .Lathe(V(0, -thick, radius, -thick, 0.52f, -0.06f, 0.54f, 0, 0.52f, 0.06f, radius, thick), Stripe, sides);
        // On its face, the stripes bend more and more towards the middle.
        Vector3 Face(int side, int ring)
        {
            // Ring 0 is the outer edge and ring 4 the centre, where the radius is 0. Each ring is
            // turned 0.04 of a circle further, 14.4 degrees, and that bends the stripes.
            var (sin, cos) = MathF.SinCos((side / (float)sides + ring * 0.04f) * MathF.Tau);
            return new Vector3(cos, 0, sin) * (radius * (rings - ring) / rings) + new Vector3(0, thick, 0);
        }
        // Fills the face that the profile above leaves open at radius 0.46. One index covers both
        // directions: 5 means side 1, ring 1. The quads name no place of their own, so they have
        // to follow the disc's At. In the innermost ring two corners meet at the centre.
        for (var i = 0; i < sides * rings; i++)
        {
            var (side, ring) = (i / rings, i % rings);
            m.Quad(
                Face(side, ring), Face(side, ring + 1), Face(side + 1, ring + 1),
                Face(side + 1, ring), Stripe((side + 0.5f) / sides, ring).Pack());
        }
        m.At(new Vector3(0, 0.62f, -0.08f), new Vector3(20, 0, 20)).Ball(new Vector3(0.16f, 0.08f, 0.04f), Bright, 8);
        m.At(new Vector3(0, 0.62f, -0.08f), new Vector3(20, 0, -20)).Ball(new Vector3(0.16f, 0.08f, 0.04f), Bright, 8);
    }

    /// <summary>A gingerbread house, with so much icing that it hangs from the roof on all sides.</summary>
    private static void House(MeshBuilder m)
    {
        const float ridge = 0.86f, slope = 40, length = 0.66f;
        Paint dough = new(Engine.Color.Hex("C98A4E"), 0.15f), crust = new(Engine.Color.Hex("A9652F"), 0.15f),
            snow = new(Engine.Color.Hex("FFF6FA"), 0.4f), roof = new(Engine.Color.Hex("FFABCF"), 0.5f);
        // Sine and cosine of the slope, about 0.64 and 0.77: how far a step along the roof goes
        // down and sideways.
        var (down, aside) = MathF.SinCos(slope * MathF.PI / 180);
        m.At(0, 0.24f, 0).RoundedBox(new Vector3(0.76f, 0.48f, 0.68f), 0.05f, dough);
        m.At(new Vector3(0, 0.56f, -0.3f)).Extrude(V(-0.37f, -0.12f, 0.37f, -0.12f, 0, 0.22f), 0.08f, 0.01f, dough);
        foreach (var side in (float[])[-1, 1])
        {
            Vector3 On(float along, float z, float over = 0) => new(side * (along * aside + over * down), ridge - along * down + over * aside, z);
            // On gives a point on the roof: so far from the ridge down the slope, at this Z, and
            // lifted by the last value at right angles to the surface. At the full length of 0.66
            // it is about 0.51 to the side and 0.44 high.
            m.At(On(length / 2, 0, -0.02f), new Vector3(0, 0, -slope * side)).RoundedBox(new Vector3(length, 0.13f, 0.84f), 0.06f, roof, 3);
            foreach (var (i, (along, z)) in
                (((float, float)[])[(0.22f, -0.27f), (0.22f, 0), (0.22f, 0.27f), (0.46f, -0.14f), (0.46f, 0.14f)]).Index())
                m.At(On(along, z, 0.05f)).Ball(0.078f, new Paint(Engine.Color.Hex(Drops[(i + (side > 0 ? 3 : 0)) % Drops.Length]), 0.8f), 14);
            foreach (var z in (float[])[-0.42f, 0.42f])
                m.At(0, 0, 0).Sweep([On(0, z), On(length, z)], [0.062f, 0.062f], snow, 12);
            m.At(0, 0, 0).Sweep([On(length, -0.42f), On(length, 0.42f)], [0.062f, 0.062f], snow, 12);
            // Icicles along the front edge, long and short in turn, from 0.07 to 0.63 down the
            // slope.
            for (var i = 0; i < 5; i++)
                m.At(On(0.07f + i * 0.14f, -0.43f) - new Vector3(0, 0.05f, 0)).Ball(new Vector3(0.058f, i % 2 == 0 ? 0.12f : 0.08f, 0.05f), snow, 12);
            // Nine rings, 0.05 apart, make a post 0.4 high. Adding the step to the quarter of the
            // turn moves the colours on by a quarter per ring, so the stripes wind upwards.
            m.At(0.39f * side, 0, -0.4f).Lathe(
                [.. Enumerable.Range(0, 9).Select(static step => new Vector2(0.062f, step * 0.05f))],
                static (turn, step) => ((int)(turn * 4) + step) % 4 < 2 ? Bright : Cream,
                16);
            m.At(0.225f * side, 0.25f, -0.345f).RoundedBox(new Vector3(0.19f, 0.2f, 0.05f), 0.025f, snow);
            m.At(0.225f * side, 0.25f, -0.36f).RoundedBox(new Vector3(0.125f, 0.135f, 0.05f), 0.02f, "FFD95A", 1);
        }
        m.At(0, 0, 0).Sweep([new(0, ridge + 0.03f, -0.42f), new(0, ridge + 0.03f, 0.42f)], [0.075f, 0.075f], snow, 14);
        // Rounds off the ends of the ridge's icing.
        foreach (var z in (float[])[-0.42f, 0.42f])
            m.At(0, ridge + 0.03f, z).Ball(0.095f, snow, 14);
        m.At(0, ridge + 0.12f, -0.42f).Ball(0.065f, new Paint(Engine.Color.Hex("E0263F"), 0.8f), 14);
        // The frame's lower corners are 0.15 below its centre, so they touch the ground, as the
        // door's do with 0.14. The door is narrower and lies 0.02 further forward, which leaves
        // the frame visible around it.
        m.At(new Vector3(0, 0.15f, -0.35f))
            .Extrude([.. MeshBuilder.Arc(0, 0.05f, 0.13f, 0, 180, 10), new(-0.13f, -0.15f), new(0.13f, -0.15f)], 0.05f, 0.015f, snow);
        m.At(new Vector3(0, 0.14f, -0.37f))
            .Extrude([.. MeshBuilder.Arc(0, 0.05f, 0.092f, 0, 180, 10), new(-0.092f, -0.14f), new(0.092f, -0.14f)], 0.05f, 0.012f, Cocoa);
        m.At(0.05f, 0.15f, -0.4f).Ball(0.018f, "FFC928", 8);
        // A chimney that is open above, with icing around its mouth.
        m.At(new Vector3(0.27f, 0.76f, 0.14f)).RoundedBox(new Vector3(0.17f, 0.4f, 0.17f), 0.03f, crust);
        m.At(0.27f, 0.95f, 0.14f).Torus(0.085f, 0.045f, snow, 18, 10);
        // The chimney is a solid box; this dark disc inside the icing makes it look open.
        m.At(0.27f, 0.93f, 0.14f).Cylinder(0.07f, 0.04f, "4A2412", 14, 0.01f);
    }

    private static void HouseSolid(MeshBuilder m)
    {
        m.At(0, 0.22f, 0).RoundedBox(new Vector3(0.8f, 0.44f, 0.72f), 0.03f, Icing);
        foreach (var side in (float[])[-1, 1])
        {
            // The 40 degrees repeat the slope in House, which is a local constant there, so both
            // have to change together.
            m.At(new Vector3(0.25f * side, 0.57f, 0), new Vector3(0, 0, -40 * side)).RoundedBox(new Vector3(0.68f, 0.08f, 0.86f), 0.035f, Icing);
            foreach (var far in (float[])[-0.27f, 0.27f])
                m.At(new Vector3(0.16f * side, 0.7156f, far)).Ball(0.065f, Icing, 8);
            m.At(0.42f * side, 0, -0.4f).Cylinder(0.045f, 0.46f, Icing, 10, 0.01f);
        }
        m.At(0.2f, 0.7f, 0.16f).RoundedBox(new Vector3(0.13f, 0.34f, 0.13f), 0.02f, Icing, 1);
        m.At(0, 0.86f, 0).Cylinder(0.06f, 0.06f, Icing, 10, 0.02f);
    }
}
