/*
 * Holds small ground pictures as drawing methods, grouped in one array for each kind of ground. A
 * caller picks a method and hands it a MeshBuilder, on which the method draws around the origin,
 * staying within 0.5 of it along x and z. All shapes go through Spot, which sets their place,
 * height and paint. Shapes of one colour may overlap on the same layer, while a second colour on
 * top takes layer 1.
 */
using Nelvora.Engine.Boards;

namespace Nelvora.Game.HoleGame.Look;

/// <summary>Small flat pictures on the ground, each within a unit. What could be taken for dirt is none of them.</summary>
internal static class FloorMarks
{
    public static Action<MeshBuilder>[] Meadow { get; } = [Daisies, Clover];
    public static Action<MeshBuilder>[] Beach { get; } = [Starfish, Shells, Footprints];
    public static Action<MeshBuilder>[] Town { get; } = [Chalk];
    public static Action<MeshBuilder>[] Winter { get; } = [Snowflakes, Tracks, IceStars];
    public static Action<MeshBuilder>[] Sweets { get; } = [Sprinkles, Hearts];

    /// <summary>
    /// The lowest layer lies at 0.012, just over the floor's shade at 0.01, and layer 1 at 0.016.
    /// Without these gaps, surfaces at one height would flicker through each other.
    /// </summary>
    private static void Spot(MeshBuilder m, float x, float z, Vector2[] outline, string colour, int layer = 0, float turn = 0) =>
        m.At(new Vector3(x, 0.012f + layer * 0.004f, z), new Vector3(0, turn, 0))
            .Flat(outline, Paint.Ground(Engine.Color.Hex(colour), GroundPattern.Ornament));

    private static void Daisies(MeshBuilder m)
    {
        // The yellow middle has a radius of 0.34 of the size, less than the 0.55 at the notches
        // between the petals, so white shows all round it.
        foreach (var (x, z, size) in ((float, float, float)[])[(-0.22f, 0.18f, 0.2f), (0.24f, 0.05f, 0.23f), (-0.05f, -0.27f, 0.17f)])
        {
            Spot(m, x, z, MeshBuilder.Star(6, size, size * 0.55f), "FFFFF4");
            Spot(m, x, z, MeshBuilder.Circle(size * 0.34f, 8), "FFC928", 1);
        }
    }

    private static void Clover(MeshBuilder m)
    {
        foreach (var (x, z) in ((float, float)[])[(-0.2f, 0.15f), (0.2f, 0.2f), (0.05f, -0.2f)])
        {
            // The leaves are as large as their distance from the middle, so all three reach it and
            // leave no hole.
            foreach (var (dx, dz, _) in ItemShapes.Ring(3, 0.09f))
                Spot(m, x + dx, z + dz, MeshBuilder.Circle(0.09f, 9), "5DB548");
        }
    }

    private static void Starfish(MeshBuilder m)
    {
        Spot(m, 0, 0, MeshBuilder.Star(5, 0.4f, 0.17f, 70), "FF8A5C");
        // Has the same turn of 70 as the star below, so that the arms line up.
        Spot(m, 0, 0, MeshBuilder.Star(5, 0.24f, 0.1f, 70), "FFB08A", 1);
    }

    private static void Shells(MeshBuilder m)
    {
        foreach (var (x, z, turn, colour) in ((float, float, float, string)[])[(-0.2f, 0.1f, 20, "FFD3DF"), (0.2f, -0.12f, 200, "FFF4E2")])
        {
            // The arc is half a circle, closed by a straight edge through x, z. The small circle
            // of the hinge sits in the middle of that edge and needs no turn.
            Spot(m, x, z, [.. MeshBuilder.Arc(0, 0, 0.21f, 0, 180, 8)], colour, 0, turn);
            Spot(m, x, z, MeshBuilder.Circle(0.06f, 6), "E8A7B8", 1);
        }
    }

    private static void Footprints(MeshBuilder m)
    {
        foreach (var (x, z) in ((float, float)[])[(-0.13f, -0.25f), (0.13f, 0.2f)])
        {
            Spot(m, x, z, MeshBuilder.RoundedRectangle(0.15f, 0.3f, 0.07f, 3), "DDBE80");
            // The sole ends 0.15 from its middle and the toes begin at 0.2 - 0.035 = 0.165, which
            // leaves a thin gap of ground between them.
            Spot(m, x, z + 0.2f, MeshBuilder.RoundedRectangle(0.16f, 0.07f, 0.03f, 2), "DDBE80");
        }
    }

    private static void Snowflakes(MeshBuilder m)
    {
        foreach (var (x, z, size) in ((float, float, float)[])[(-0.2f, 0.16f, 0.24f), (0.22f, -0.14f, 0.19f)])
        {
            // Three bars through the same middle, turned by 0, 60 and 120 degrees, make six arms.
            for (var i = 0; i < 3; i++)
                Spot(m, x, z, MeshBuilder.RoundedRectangle(size * 2, size * 0.22f, size * 0.1f, 2), "B4D4F4", 0, i * 60);
        }
    }

    private static void Tracks(MeshBuilder m)
    {
        foreach (var (x, z) in ((float, float)[])[(-0.12f, -0.26f), (0.12f, -0.02f), (-0.12f, 0.22f)])
        {
            Spot(m, x, z, MeshBuilder.Circle(0.08f, 9), "C3DBF2");
            foreach (var (dx, dz, _) in ItemShapes.Ring(5, 0.11f, -60))
            {
                // Keeps just the toes on the +z side of the pad, the way the tracks lead. At 0.11
                // from the middle they slightly overlap the pad, as 0.08 + 0.035 is 0.115.
                if (dz > 0)
                    Spot(m, x + dx, z + dz, MeshBuilder.Circle(0.035f, 6), "C3DBF2");
            }
        }
    }

    private static void IceStars(MeshBuilder m)
    {
        Spot(m, -0.12f, 0.1f, MeshBuilder.Star(4, 0.26f, 0.07f), "FFFFFF");
        Spot(m, 0.2f, -0.18f, MeshBuilder.Star(4, 0.17f, 0.05f), "A9D0F5");
    }

    private static void Sprinkles(MeshBuilder m)
    {
        string[] colours = ["FF6B6B", "FFFFFF", "4FB7F5", "FFE04F", "A57BF0"];
        for (var i = 0; i < colours.Length; i++)
        {
            // Steps of 2.6 radians, about 149 degrees, spread the five over the circle at least 62
            // degrees apart. That is some 0.29 between middles, so sprinkles 0.2 long don't touch.
            var (sin, cos) = MathF.SinCos(i * 2.6f);
            Spot(m, sin * 0.28f, cos * 0.28f, MeshBuilder.RoundedRectangle(0.2f, 0.07f, 0.035f, 3), colours[i], 0, i * 50);
        }
    }

    private static void Hearts(MeshBuilder m)
    {
        foreach (var (x, z, size, colour) in ((float, float, float, string)[])[(-0.16f, 0.12f, 0.17f, "FF8FB4"), (0.2f, -0.16f, 0.12f, "FFFFFF")])
        {
            foreach (var side in (float[])[-1, 1])
                Spot(m, x + size * 0.42f * side, z + size * 0.35f, MeshBuilder.Circle(size * 0.58f, 12), colour);
            // The square stands on its corner and forms the tip, 0.78 of the size below its own
            // middle; the two circles above are the lobes.
            Spot(m, x, z - size * 0.1f, MeshBuilder.RoundedRectangle(size * 1.1f, size * 1.1f, 0.01f, 1), colour, 0, 45);
        }
    }

    private static void Chalk(MeshBuilder m)
    {
        Spot(m, 0, 0, MeshBuilder.Star(5, 0.42f, 0.19f), "FFFFFF");
        // The smaller star leaves a white edge, 0.1 wide at the points and 0.05 at the notches.
        Spot(m, 0, 0, MeshBuilder.Star(5, 0.32f, 0.14f), "CBBDE8", 1);
    }
}
