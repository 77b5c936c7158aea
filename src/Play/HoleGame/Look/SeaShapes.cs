/*
 * Builds the scenery in the water as procedures that draw into a MeshBuilder. Callers name a floor
 * to PlantsOf, PlantOf or FloatersOf and get delegates back; nothing is drawn until one of them is
 * run. A null or unknown name falls to the default arm, with cypresses and lilies. Plants stand at
 * height 0, floaters around WaterLine. At sets a place that stays on the builder for the calls
 * after it, so the private methods set it before they draw their own parts.
 */
using Nelvora.Engine.Boards;
using static Nelvora.Game.HoleGame.Look.ItemShapes;

namespace Nelvora.Game.HoleGame.Look;

/// <summary>What stands in the water around a floor. Nothing of it looks like an item: nobody should try to get there.</summary>
internal static class SeaShapes
{
    /// <summary>
    /// Rocks, lily leaves and coral are placed relative to this height, below the 0 at which trunks
    /// start. Changing it moves them, but not the plants.
    /// </summary>
    public const float WaterLine = -1.2f;

    private static readonly Paint Bark = "9A5F30", Snow = GroundPaint.Plain("F2FFFB");
    /// <summary>
    /// Pinks passed where Foliage.Bush takes greens: that is enough to turn its bushes into
    /// blossom.
    /// </summary>
    private static readonly Foliage.Greens Cherry = new("F58DB5", "F996BD", "FFADCB", "FFD3E3");

    /// <summary>Returns groups of plants, drawn around the middle of an islet.</summary>
    public static Action<MeshBuilder>[] PlantsOf(string? floor) => floor switch
    {
        "sand" => [m => Palm(m, -0.35f, 0.2f, 1.6f, 20), m => { Palm(m, 0.6f, 0.6f, 1.5f, -30); Palm(m, -0.7f, -0.3f, 1.15f, 160); }],
        "plaza" => [m => Blossom(m, 0, 0.1f, 1.6f), m => { Blossom(m, 0.75f, 0.5f, 1.4f); Blossom(m, -0.9f, -0.5f, 1); }],
        "snow" =>
            [
                m => { WhitePine(m, 0.45f, 0.5f, 1.4f); WhitePine(m, -0.95f, -0.3f, 0.95f); },
                m => { WhitePine(m, -0.5f, 0.6f, 1.35f); WhitePine(m, 0.95f, -0.2f, 1); },
            ],
        "candy" =>
            [
                m => { SugarPine(m, 0.45f, 0.5f, 1.4f); SugarPine(m, -0.95f, -0.3f, 0.95f); },
                m => { SugarPine(m, -0.5f, 0.6f, 1.35f); SugarPine(m, 0.95f, -0.2f, 1); },
            ],
        _ =>
            [
                m => { Cypress(m, 0.45f, 0.5f, 1.4f); Cypress(m, -0.95f, -0.3f, 0.95f); },
                m => { Cypress(m, -0.6f, 0.8f, 1.35f); Cypress(m, 1.05f, 0.1f, 1.1f); Cypress(m, -0.2f, -1.1f, 0.8f); },
            ],
    };

    /// <summary>Returns a single plant, for a rock that has room for no more.</summary>
    public static Action<MeshBuilder> PlantOf(string? floor) => floor switch
    {
        "sand" => m => Palm(m, -0.4f, 0.1f, 1.35f, 15),
        "plaza" => m => Blossom(m, 0, 0.2f, 1.35f),
        "snow" => m => WhitePine(m, 0, 0.2f, 1.25f),
        "candy" => m => SugarPine(m, 0, 0.2f, 1.25f),
        _ => m => Cypress(m, 0, 0.2f, 1.25f),
    };

    /// <summary>Returns things that swim. Their origin is at the water's height.</summary>
    public static Action<MeshBuilder>[] FloatersOf(string? floor) => floor switch
    {
        "sand" => [m => Rocks(m, "D9B48A", "EBD0A8"), Coral],
        "plaza" => [m => Lilies(m, "FF9CC6", 0), m => Lilies(m, "C7A8F5", 140)],
        "snow" => [m => Rocks(m, "CDE6FA", "F4FBFF"), m => Rocks(m, "B4D4F0", "E3F2FF")],
        "candy" => [m => Rocks(m, "FF9CC0", "FFD0E2"), m => Rocks(m, "8FD8E8", "C9F1F7")],
        _ => [m => Lilies(m, "FF9CC6", 0), m => Lilies(m, "FFF3D6", 140)],
    };

    /// <summary>Leaves like those of the trees on the board, but slender: those are round and bear fruit.</summary>
    private static void Cypress(MeshBuilder m, float x, float z, float size)
    {
        // Only heights and radii grow with size; x and z stay as given, so a larger tree keeps its
        // place in the group. The trunk ends at 0.5, within the lowest bush, which is centred at
        // 0.68 with radius 0.56.
        m.At(x, 0, z).Cylinder(0.13f * size, 0.5f * size, Bark, 10);
        // The centres are 0.52, 0.46 and 0.36 apart, less than the radii of neighbours add up to
        // (1.03, 0.83, 0.59), so the bushes merge into one tapering column.
        foreach (var (height, radius, greens) in ((float, float, Foliage.Greens)[])[
            (0.68f, 0.56f, Foliage.Deep), (1.2f, 0.47f, Foliage.Fresh), (1.66f, 0.36f, Foliage.Fresh), (2.02f, 0.23f, Foliage.Sunny)])
            Foliage.Bush(m, new Vector3(x, height * size, z), radius * size, greens, 11);
    }

    /// <summary>
    /// The same fir as SugarPine in other colours. Both enlarge size by 1.05, so 1.4 becomes 1.47;
    /// change the factor in both to keep the groups alike.
    /// </summary>
    private static void WhitePine(MeshBuilder m, float x, float z, float size) =>
        Foliage.Fir(m, ["2E9E5B", "43B565", "7ED67C"], Snow, x, z, size * 1.05f);
    private static void SugarPine(MeshBuilder m, float x, float z, float size) =>
        Foliage.Fir(m, ["3DBBAB", "69D3C4", "8FE3D6"], "FFE3EF", x, z, size * 1.05f);

    /// <summary>
    /// The trunk bends towards the side given by turn, in degrees around the upright axis, and the
    /// crown is hung on the trunk's last point. Reshaping the trunk therefore moves the leaves
    /// along with it.
    /// </summary>
    private static void Palm(MeshBuilder m, float x, float z, float size, float turn)
    {
        var lean = Engine.Scenes.Angles.Turn(new Vector3(0, turn, 0));
        // The flat outline is turned first, then scaled, then moved to x and z, so size doesn't
        // shift the foot.
        Vector3[] trunk = [.. V(0, 0, 0.06f, 0.6f, 0.2f, 1.2f, 0.45f, 1.8f, 0.47f, 1.85f).Select(point =>
            new Vector3(x, 0, z) + Vector3.Transform(new Vector3(point, 0), lean) * size)];
        // The points already contain the tree's position, hence the zero origin. There is one
        // radius per point, and the last one, 0, closes the top.
        m.At(Vector3.Zero).Sweep(trunk, [0.19f * size, 0.15f * size, 0.12f * size, 0.11f * size, 0], "C08A52", 10);
        // Seven leaves, about 51 degrees apart. As the number is odd, leaves 6 and 0 are
        // neighbours in the same green.
        for (var i = 0; i < 7; i++)
        {
            Paint green = new(Engine.Color.Hex(i % 2 == 0 ? "3FB556" : "62CB62"), 0.1f);
            // Two flat balls make one leaf: the inner one rises by 8 degrees, the outer one sits
            // lower and falls by 38, so the leaf droops.
            foreach (var (away, height, slope, length) in ((float, float, float, float)[])[(0.36f, 0.06f, 8, 0.44f), (0.92f, -0.16f, -38, 0.36f)])
            {
                var way = Engine.Scenes.Angles.Turn(new Vector3(0, i * 360f / 7, 0));
                m.At(trunk[^1] + Vector3.Transform(new Vector3(away, height, 0), way) * size, new Vector3(0, i * 360f / 7, slope))
                    .Ball(new Vector3(length, 0.05f, 0.17f) * size, green, 10);
            }
        }
        // This offset isn't turned with the trunk, so the ball hangs on the same side of the crown
        // whichever way the palm leans.
        m.At(trunk[^1] + new Vector3(0.12f, -0.1f, -0.12f) * size).Ball(0.12f * size, "8A5A3A", 10);
    }

    private static void Blossom(MeshBuilder m, float x, float z, float size)
    {
        // The trunk's top at 1.1 is hidden in the lower bush, which is centred at 1.35 with radius
        // 0.78.
        m.At(x, 0, z).Cylinder(0.16f * size, 1.1f * size, "8B6A8F", 10, topRadius: 0.11f * size);
        Foliage.Bush(m, new Vector3(x, 1.35f * size, z), 0.78f * size, Cherry, 18);
        Foliage.Bush(m, new Vector3(x + 0.08f * size, 1.85f * size, z), 0.5f * size, Cherry, 11, 0);
    }

    /// <summary>The rocks don't touch, since together they looked like an animal with a head and legs.</summary>
    private static void Rocks(MeshBuilder m, string dark, string light)
    {
        // Centres must stay further apart than the radii add up to: the first two are about 1.73
        // apart, against 0.85 + 0.48 = 1.33.
        foreach (var (x, z, radius) in ((float, float, float)[])[(-0.25f, 0.1f, 0.85f), (1.35f, -0.55f, 0.48f), (0.95f, 1.1f, 0.32f)])
        {
            Shore(m, x, z, radius);
            m.At(x, WaterLine - 0.05f, z).Ball(new Vector3(radius, radius * 0.85f, radius * 0.9f), GroundPaint.Plain(dark), 14);
            // The light ball is narrower but reaches higher: for radius 0.85 its top is at 0.74
            // above the water, the dark one's at 0.67. So the dark colour remains as a band around
            // the foot.
            m.At(x - radius * 0.1f, WaterLine + radius * 0.12f, z + radius * 0.12f)
                .Ball(new Vector3(radius * 0.82f, radius * 0.75f, radius * 0.72f), GroundPaint.Plain(light), 14);
        }
    }

    /// <summary>
    /// The argument turned swings the outer leaves around the middle one, so two groups differ in
    /// layout; the notches and the blossom keep their directions.
    /// </summary>
    private static void Lilies(MeshBuilder m, string blossom, float turned)
    {
        // The dark rims overlap a little, but the light parts must stay apart: 0.82 * (0.8 + 0.6)
        // = 1.15 is less than the distance 1.27.
        foreach (var (away, degrees, radius, turn) in ((float, float, float, float)[])[
            (0, 0, 0.8f, 30), (1.31f, 18, 0.56f, 150), (1.27f, 138, 0.6f, 260), (1.23f, 291, 0.5f, 80)])
        {
            var (ahead, aside) = MathF.SinCos(float.DegreesToRadians(degrees + turned));
            var (x, z) = (aside * away, ahead * away);
            // The arc leaves out 28 degrees around turn, and the added centre point makes that gap
            // a notch.
            m.At(x, WaterLine, z).Flat([.. MeshBuilder.Arc(0, 0, radius, turn + 14, turn + 346, 18), Vector2.Zero], GroundPaint.Plain("3DAA5C"));
            // Smaller, with a notch of 38 degrees, so that a dark border shows all round. The lift
            // of 0.012 keeps the two surfaces from lying in one plane.
            m.At(x, WaterLine + 0.012f, z)
                .Flat([.. MeshBuilder.Arc(0, 0, radius * 0.82f, turn + 19, turn + 341, 18), Vector2.Zero], GroundPaint.Plain("58C46C"));
        }
        foreach (var (x, z, degrees) in Ring(6, 0.22f))
            m.At(new Vector3(x, WaterLine + 0.12f, z), new Vector3(0, degrees, 0))
                .Ball(new Vector3(0.12f, 0.12f, 0.22f), GroundPaint.Plain(blossom), 8);
        m.At(0, WaterLine + 0.2f, 0).Ball(0.13f, GroundPaint.Plain("FFE27A"), 8);
    }

    private static void Coral(MeshBuilder m)
    {
        Shore(m, 0, 0, 0.85f);
        m.At(0, WaterLine - 0.05f, 0).Ball(new Vector3(0.72f, 0.3f, 0.72f), GroundPaint.Plain("E3C08E"), 18);
        // An outer ring of seven low branches and an inner one of four taller ones.
        foreach (var (count, radius, height) in ((int, float, float)[])[(7, 0.5f, 0.45f), (4, 0.14f, 0.75f)])
        {
            foreach (var (x, z, degrees) in Ring(count, radius, 15))
            {
                // The colour changes every 50 degrees: 40 gives 0 and pink, 65 gives 1 and orange,
                // 110 gives 2 and pink again.
                var (foot, isPink) = (new Vector3(x * 0.6f, WaterLine - 0.1f, z * 0.6f), (int)(degrees / 50) % 2 == 0);
                // The tip is relative to the foot, so a branch leans outwards from 0.6 to 1.4
                // times the ring's radius: from 0.3 to 0.7 in the outer ring.
                var tip = new Vector3(x * 0.8f, height, z * 0.8f);
                m.At(foot).Sweep([default, tip / 2, tip], [0.2f, 0.14f, 0.17f], GroundPaint.Plain(isPink ? "F2708F" : "F79066"), 10);
                m.At(foot + tip).Ball(0.2f, GroundPaint.Plain(isPink ? "FF9CB4" : "FFBC96"), 12);
            }
        }
    }

    /// <summary>
    /// Lays a closed band of surf around something round. It leaves the builder placed at its
    /// centre at height 0, so a caller has to call At again before drawing.
    /// </summary>
    private static void Shore(MeshBuilder m, float x, float z, float radius)
    {
        m.At(x, 0, z);
        var shore = MeshBuilder.Circle(1, 20);
        for (var i = 0; i < shore.Length; i++)
        {
            var (way, next) = (shore[i], shore[(i + 1) % shore.Length]);
            // The band runs from 0.9 of the radius, where the rock covers its inner edge, to 1
            // beyond it: from 0.765 to 1.85 for radius 0.85. The remainder above joins the last
            // piece to the first.
            FloorMesh.AddSurf(m, way * radius * 0.9f, way * (radius + 1), next * (radius + 1), next * radius * 0.9f, GroundPaint.Grass);
        }
    }
}
