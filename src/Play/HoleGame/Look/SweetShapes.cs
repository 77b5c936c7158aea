/*
 * Models the sweets and drinks among the items. The table All pairs a name with the method that
 * draws the shape, and some entries add a plainer second version as Solid. The methods stack
 * simple bodies, mostly outlines turned around an axis, from the ground at height 0 upwards. Paint
 * functions get turn, the fraction of a full circle, and step, the index of the outline's segment,
 * and choose colours from them. Parts are sunk slightly into one another so that no gaps show.
 */
using Nelvora.Engine.Boards;
using static Nelvora.Game.HoleGame.Look.ItemShapes;

namespace Nelvora.Game.HoleGame.Look;

internal static class SweetShapes
{
    private static readonly Paint Cream = new(Engine.Color.Hex("FFF3DC"), 0.3f), Waffle = "E9A954", Red = new(Engine.Color.Hex("E0263F"), 0.8f);
    /// <summary>
    /// White and marked as tinted, unlike the other paints here: parts drawn with it are the ones
    /// whose colour isn't settled in this class.
    /// </summary>
    private static readonly Paint Sugar = new(Engine.Color.White, 0.45f, IsTinted: true);

    /// <summary>
    /// Donut and DonutSolid pick from these with i % 5, so a change in length must be made there
    /// too.
    /// </summary>
    private static readonly string[] Sprinkles = ["FFE04F", "63D471", "4FB7F5", "FFFFFF", "FF6B6B"];

    /// <summary>
    /// The drawing methods are private, so a new item needs an entry here to be reachable. The
    /// array is built once and shared by those who read it.
    /// </summary>
    public static ItemShape[] All { get; } =
    [
        new("candy", 0.95f, Candy),
        new("cupcake", 0.92f, Cupcake),
        new("donut", 0.9f, Donut) { Solid = DonutSolid },
        new("shake", 1, Shake),
        new("mug", 0.9f, Mug),
        new("icecream", 1.05f, IceCream) { Solid = IceCreamSolid },
        new("soda", 0.85f, Soda) { Solid = Can },
        new("burger", 1.1f, Burger),
        new("cake", 1.7f, Cake),
        new("lollipop", 0.95f, Lollipop),
        new("cookie", 0.72f, Cookie),
    ];

    private static void Candy(MeshBuilder m)
    {
        // Eight sectors by turns: 0.1 gives 0 and the tinted paint, 0.2 gives 1 and plain white.
        // Both have the same gloss and base colour, so only the tint tells the stripes apart.
        Paint Stripe(float turn, int _) => (int)(turn * 8) % 2 == 0 ? Sugar : new Paint(Engine.Color.White, 0.45f);
        // Rolled by 90 degrees, the axis lies along x. The centre's height equals the radius, so
        // the sweet rests on the ground.
        m.At(new Vector3(0, 0.27f, 0), new Vector3(0, 0, 90)).Lathe(MeshBuilder.Arc(0, 0, 0.27f, -90, 90, 8), Stripe, 16);
        foreach (var side in (float[])[-1, 1])
        {
            // The wrapper's ends are turned in opposite directions so that both open outwards. The
            // radius swings between 0.88 and 1.12 in eight folds; 16 sides give two per fold, the
            // fewest that can show them.
            m.At(new Vector3(side * 0.23f, 0.27f, 0), new Vector3(0, 0, -90 * side))
                .Lathe(V(0, 0, 0.06f, 0.01f, 0.2f, 0.24f, 0.17f, 0.26f, 0, 0.12f), Stripe, 16, turn => 1 + 0.12f * MathF.Cos(turn * MathF.Tau * 8));
        }
    }

    private static void Cupcake(MeshBuilder m)
    {
        // There are as many stripes as sides, 24, so colours change exactly at the edges and look
        // like pleats.
        m.At(0, 0, 0).Lathe(V(0, 0, 0.29f, 0, 0.42f, 0.38f, 0, 0.38f), (turn, _) => (int)(turn * 24) % 2 == 0 ? "F7A452" : "E88D38", 24);
        m.At(0, 0.34f, 0).Lathe(
            V(0.30f, 0.02f, 0.385f, 0.07f, 0.38f, 0.15f, 0.32f, 0.2f, 0.33f, 0.25f, 0.28f, 0.33f, 0.19f, 0.36f, 0.2f, 0.41f, 0.13f, 0.5f, 0, 0.54f),
            Sugar,
            20);
        // The cream ends at 0.34 + 0.54 = 0.88, so this ball, reaching down to 0.82, sits in it.
        m.At(0, 0.92f, 0).Ball(0.1f, Red, 12);
    }

    /// <summary>
    /// The sprinkles are laid on the icing by calculation, so On repeats the numbers of the icing
    /// in DonutRings: ring radius 0.34, tube radius 0.168, height 0.245. Change them together.
    /// </summary>
    private static void Donut(MeshBuilder m)
    {
        static float Wave(float angle) => 0.008f * MathF.Sin(angle * 7);
        DonutRings(m, Wave);
        for (var i = 0; i < 15; i++)
        {
            // Along the icing: a straight piece would stick out of it.
            var (angle, aside, (sin, cos)) = (i * 2.4f, 0.07f * MathF.Sin(i * 4.1f) - 0.03f, MathF.SinCos(i * 1.34f));
            // Gives a point of the icing's surface at a distance along the sprinkle. Dividing by
            // 0.34 turns a length into an angle around the ring. The root needs outwards below
            // 0.168: at worst it is 0.07 + 0.03 + 0.056 = 0.156.
            Vector3 On(float along)
            {
                var (turn, outwards) = (angle + along * cos / 0.34f, aside + along * sin);
                return new(
                    MathF.Cos(turn) * (0.34f + outwards),
                    0.245f + Wave(turn) + MathF.Sqrt(0.168f * 0.168f - outwards * outwards),
                    MathF.Sin(turn) * (0.34f + outwards));
            }
            m.At(0, 0, 0).Sweep([On(-0.056f), On(-0.036f), On(0.036f), On(0.056f)], [0, 0.021f, 0.021f, 0], Sprinkles[i % 5], 4);
        }
    }

    /// <summary>
    /// The wave takes radians, while Torus hands out a fraction of the circle, hence the factor
    /// Tau. The icing's tube is thinner than the dough's but centred 0.055 higher, so it shows only
    /// on the upper side.
    /// </summary>
    private static void DonutRings(MeshBuilder m, Func<float, float> wave)
    {
        m.At(0, 0.19f, 0).Torus(0.34f, 0.19f, "E8A85A", 26, 12);
        m.At(0, 0.245f, 0).Torus(0.34f, 0.168f, Sugar, 30, 12, turn => wave(turn * MathF.Tau));
    }

    /// <summary>
    /// Like Donut, with stronger waves and plain boxes for sprinkles. The boxes ignore the waves,
    /// but at the ring's crest they still show: centred 0.007 above the mean surface and half 0.035
    /// high, they top a wave of 0.014 by about 0.01.
    /// </summary>
    private static void DonutSolid(MeshBuilder m)
    {
        DonutRings(m, static angle => 0.014f * MathF.Sin(angle * 7));
        for (var i = 0; i < 15; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 2.4f);
            var aside = 0.1f * MathF.Sin(i * 4.1f);
            var height = 0.252f + MathF.Sqrt(0.168f * 0.168f - aside * aside);
            m.At(new Vector3(cos * (0.34f + aside), height, sin * (0.34f + aside)), new Vector3(0, i * 77, 0))
                .RoundedBox(new Vector3(0.1f, 0.035f, 0.035f), 0.016f, Sprinkles[i % 5], 1);
        }
    }

    private static void Shake(MeshBuilder m)
    {
        m.At(0, 0, 0).Lathe(V(0, 0, 0.24f, 0, 0.25f, 0.05f, 0.17f, 0.1f, 0.24f, 0.26f, 0.33f, 0.7f, 0, 0.7f), Sugar, 18);
        // Starts 0.02 below the cup's flat top at 0.7, so that no slit opens between cup and
        // cream.
        m.At(0, 0.68f, 0).Lathe(V(0.33f, 0, 0.36f, 0.07f, 0.29f, 0.15f, 0.29f, 0.2f, 0.18f, 0.29f, 0.1f, 0.36f, 0, 0.4f), Cream, 18);
        m.At(new Vector3(0.12f, 0.7f, -0.03f), new Vector3(-8, 0, -18)).Cylinder(0.035f, 0.62f, "FF5A6E", 8, 0.01f);
        m.At(-0.05f, 1.1f, 0).Ball(0.1f, Red, 10);
    }

    private static void Mug(MeshBuilder m)
    {
        // The outline turns over the rim and stops inside at 0.6 without reaching the axis. The
        // drink below closes the opening: its radius of 0.33 goes slightly into the wall at 0.32.
        m.At(0, 0, 0).Lathe(V(0, 0, 0.32f, 0, 0.37f, 0.05f, 0.38f, 0.66f, 0.36f, 0.7f, 0.32f, 0.69f, 0.32f, 0.6f), Sugar, 22);
        m.At(0, 0.6f, 0).Lathe(V(0.33f, 0, 0, 0.005f), "7A4327", 20);
        foreach (var (x, z, turn) in ((float, float, float)[])[(-0.11f, 0.08f, 20), (0.12f, 0.03f, 65), (-0.03f, -0.14f, -15)])
            m.At(new Vector3(x, 0.61f, z), new Vector3(0, turn, 0)).RoundedBox(new Vector3(0.17f, 0.12f, 0.15f), 0.05f, "FFF6EA", 1);
        // Part of the handle passes through the wall into the mug. It must stay under the drink's
        // surface at 0.6 to be hidden: its top is at 0.36 + 0.17 + 0.055 = 0.585.
        m.At(new Vector3(0.42f, 0.36f, 0), new Vector3(90, 0, 0)).Torus(0.17f, 0.055f, Sugar, 16, 8);
    }

    private static void IceCream(MeshBuilder m)
    {
        // The cone lies almost flat, pointing along z, with the scoops at its wide end. Adding
        // step to the sector shifts the colours by one from band to band and makes a chequered
        // waffle: sector 1 is dark in band 0 and light in band 1.
        m.At(new Vector3(0, 0.3f, -0.72f), new Vector3(82, 0, 0))
            .Lathe(V(0, 0, 0.06f, 0, 0.12f, 0.16f, 0.18f, 0.32f, 0.24f, 0.48f, 0.31f, 0.66f, 0, 0.66f),
                (turn, step) => ((int)(turn * 14) + step) % 2 == 0 ? Waffle : "DB9645", 14);
        m.At(0, 0.4f, 0.05f).Ball(new Vector3(0.41f, 0.39f, 0.35f), Sugar, 20);
        // The ice cream melts over the cone's rim.
        for (var i = -2; i <= 2; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 0.6f);
            m.At(0.3f * sin, 0.38f + 0.29f * cos, i % 2 == 0 ? -0.16f : -0.1f).Ball(new Vector3(0.1f, 0.09f, 0.17f), Sugar, 12);
        }
        m.At(0, 0.47f, 0.43f).Ball(0.3f, Cream, 18);
        m.At(0, 0.64f, 0.65f).Ball(0.12f, Red, 12);
    }

    /// <summary>
    /// Same pose as IceCream, but without drops, with smaller scoops, and with lengthwise stripes
    /// instead of squares, as step isn't used.
    /// </summary>
    private static void IceCreamSolid(MeshBuilder m)
    {
        m.At(new Vector3(0, 0.3f, -0.72f), new Vector3(82, 0, 0)).Lathe(V(0, 0, 0.06f, 0, 0.29f, 0.7f, 0.31f, 0.74f, 0, 0.74f),
            (turn, step) => (int)(turn * 14) % 2 == 0 ? Waffle : "D8923E", 14);
        m.At(0, 0.34f, 0.12f).Ball(0.32f, Sugar, 16);
        m.At(0, 0.42f, 0.45f).Ball(0.25f, Cream, 14);
        m.At(0, 0.58f, 0.62f).Ball(0.1f, Red, 10);
    }

    private static void Soda(MeshBuilder m)
    {
        Can(m);
        // The can's radius is 0.3, so the star sits on its wall, on the side towards negative z,
        // and at the height of the plain white band.
        m.At(new Vector3(0, 0.44f, -0.3f)).Extrude(MeshBuilder.Star(5, 0.13f, 0.06f), 0.03f, 0.008f, Sugar);
    }

    /// <summary>
    /// Three outlines from bottom to top, meeting at 0.3 and 0.56. In the first, steps 0 and 1 are
    /// the metal base; in the last, steps 0 and 1 are still wall and shoulder, and metal begins at
    /// the lid. Inserting a point shifts these numbers.
    /// </summary>
    private static void Can(MeshBuilder m)
    {
        var metal = new Paint(Engine.Color.Hex("B9C4D6"), 0.8f);
        m.At(0, 0, 0).Lathe(V(0, 0.01f, 0.22f, 0, 0.3f, 0.08f, 0.3f, 0.3f), (_, step) => step < 2 ? metal : Sugar, 20);
        m.At(0, 0, 0).Lathe(V(0.3f, 0.3f, 0.302f, 0.31f, 0.302f, 0.55f, 0.3f, 0.56f), new Paint(Engine.Color.White, 0.6f), 20);
        m.At(0, 0, 0).Lathe(
            V(0.3f, 0.56f, 0.3f, 0.76f, 0.2f, 0.87f, 0.2f, 0.9f, 0.17f, 0.9f, 0.17f, 0.87f, 0, 0.87f),
            (_, step) => step < 2 ? Sugar : metal,
            20);
        m.At(new Vector3(0, 0.885f, 0.03f)).RoundedBox(new Vector3(0.09f, 0.02f, 0.14f), 0.01f, "8E99AD", 1);
    }

    private static void Burger(MeshBuilder m)
    {
        Paint bun = new(Engine.Color.Hex("EDA24A"), 0.4f);
        m.At(0, 0, 0).Cylinder(0.47f, 0.17f, bun, 24, 0.06f);
        m.At(0, 0.2f, 0).Torus(0.40f, 0.1f, "6CCB45", 32, 7, turn => 0.035f * MathF.Sin(turn * MathF.Tau * 9));
        m.At(0, 0.2f, 0).Cylinder(0.47f, 0.14f, "7A4327", 22, 0.05f);
        // Turned by 45 degrees so that the corners, 0.54 from the middle, stick out over the
        // patty's 0.47, while the sides stay within it.
        m.At(new Vector3(0, 0.35f, 0), new Vector3(0, 45, 0)).RoundedBox(new Vector3(0.76f, 0.04f, 0.76f), 0.02f, "FFC928", 1);
        m.At(0, 0.36f, 0).Cylinder(0.44f, 0.06f, "F0443C", 22, 0.02f);
        m.At(0, 0.42f, 0).Lathe(V(0.42f, 0, 0.5f, 0.05f, 0.49f, 0.14f, 0.4f, 0.26f, 0.24f, 0.34f, 0, 0.37f), bun, 24);
        foreach (var place in Spread(40))
        {
            // Drops the places that are low on the sphere, where the bun curves in. The factors
            // imitate the bun's dome, up to 0.813 at Y = 1 against its top at 0.42 + 0.37 = 0.79,
            // so reshape both together.
            if (place.Y > 0.45f)
                m.At(new Vector3(place.X * 0.47f, 0.478f + place.Y * 0.335f, place.Z * 0.47f)).Ball(new Vector3(0.042f, 0.022f, 0.03f), "FFF3D0", 6);
        }
    }

    private static void Cake(MeshBuilder m)
    {
        // The plate's underside is flat, yet has points at 0.22, 0.34 and 0.46: they exist only to
        // split it into steps, so that 0 and 2 become a blue disc and a blue ring.
        Paint pink = "FFB3CF", cream = "FFF0D2";
        // When it tips into the hole, the plate is visible from below.
        m.At(0, 0, 0).Lathe(V(0, 0, 0.22f, 0, 0.34f, 0, 0.46f, 0, 0.59f, 0, 0.6f, 0.01f, 0.6f, 0.02f, 0.59f, 0.03f, 0, 0.03f),
            (_, step) => step switch { 0 or 2 => "9FD4F2", _ => "FFFFFF" }, 22);
        m.At(0, 0.03f, 0).Cylinder(0.52f, 0.25f, pink, 24, 0.04f);
        // Nine waves on 27 segments, and seven on 21 for the upper ring: three segments per wave.
        // Keep that ratio when changing either number.
        m.At(0, 0.27f, 0).Torus(0.46f, 0.055f, cream, 27, 5, turn => 0.018f * MathF.Sin(turn * MathF.Tau * 9));
        m.At(0, 0.28f, 0).Cylinder(0.34f, 0.22f, cream, 20, 0.04f);
        m.At(0, 0.5f, 0).Torus(0.29f, 0.045f, pink, 21, 5, turn => 0.015f * MathF.Sin(turn * MathF.Tau * 7));
        foreach (var (x, z, _) in Ring(8, 0.44f))
            m.At(x, 0.37f, z).Ball(0.062f, Red, 8);
        m.At(0, 0.48f, 0).Cylinder(0.04f, 0.2f, "4FB7F5", 10, 0.01f);
        m.At(0, 0.73f, 0).Ball(new Vector3(0.035f, 0.065f, 0.035f), "FFC928", 8);
    }

    /// <summary>Matte, brown and uneven, with large chips, so that it doesn't look like a coin.</summary>
    private static void Cookie(MeshBuilder m)
    {
        Paint crust = new(Engine.Color.Hex("B0682A"), 0.1f),
            edge = new(Engine.Color.Hex("CF8638"), 0.1f),
            crumb = new(Engine.Color.Hex("E9A856"), 0.1f);
        // Steps 0 to 3 are the underside and wall, 4 the bevel, 5 the top. The outline wavers by
        // 1.2 percent, seven times around.
        m.At(0, 0, 0).Lathe(V(0, 0, 0.43f, 0, 0.49f, 0.05f, 0.49f, 0.12f, 0.44f, 0.17f, 0.37f, 0.192f, 0, 0.2f),
            (_, step) => step < 4 ? crust : step == 4 ? edge : crumb, 28, turn => 1 + 0.012f * MathF.Sin(turn * MathF.Tau * 7));
        // The chips' centres stay within 0.33 of the middle, inside the light top, whose radius is
        // 0.37. At height 0.19 they are half sunk.
        foreach (var (x, z, size) in ((float, float, float)[])[
            (0.04f, 0.02f, 0.085f), (0.28f, 0.12f, 0.08f), (0.05f, 0.32f, 0.07f), (-0.24f, 0.18f, 0.085f),
            (-0.25f, -0.14f, 0.07f), (0, -0.29f, 0.085f), (0.27f, -0.17f, 0.07f)])
            m.At(x, 0.19f, z).Ball(new Vector3(size, 0.045f, size), "4A2412", 8);
    }

    private static void Lollipop(MeshBuilder m)
    {
        m.At(new Vector3(0, 0.3f, -0.75f), new Vector3(70, 0, 0)).Cylinder(0.035f, 0.75f, "FFFFFF", 8, 0.01f);
        // A thick disc tipped by 20 degrees. Ten sectors on 20 sides make stripes two sides wide,
        // tinted and white by turns.
        m.At(new Vector3(0, 0.5f, 0.12f), new Vector3(-20, 0, 0)).Lathe(V(0, -0.1f, 0.32f, -0.1f, 0.39f, -0.04f, 0.39f, 0.04f, 0.32f, 0.1f, 0, 0.1f),
            (turn, _) => (int)(turn * 10) % 2 == 0 ? Sugar : new Paint(Engine.Color.White, 0.5f), 20);
    }
}
