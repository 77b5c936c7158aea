/*
 * Draws the largest items as code, from the sand castle to the carousel. All names the method for
 * each, which adds its parts to the MeshBuilder it receives; helpers such as Tower, Flag, Hull and
 * Roof build the parts that repeat or need some reckoning. Y points up and the front, which the
 * player sees, is at negative Z, so doors and windows are there. Many numbers depend on each other
 * across calls, since a part must start where another ends, and must be changed together. Entries
 * with a Solid have a second drawing, mostly with fewer parts.
 */
using Nelvora.Engine.Boards;
using static Nelvora.Game.HoleGame.Look.ItemShapes;

namespace Nelvora.Game.HoleGame.Look;

/// <summary>Things that only a large hole can swallow.</summary>
internal static class GrandShapes
{
    /// <summary>
    /// Bright is white marked as tinted, and is used for what should show the item's changing
    /// colour; White is a fixed cream beside it.
    /// </summary>
    private static readonly Paint Bright = new(Engine.Color.White, 0.45f, IsTinted: true), White = new(Engine.Color.Hex("FFFAF0"), 0.3f);
    private static readonly Paint Glass = new(Engine.Color.Hex("7FD4F7"), 0.9f), Dark = "2A2340", Gold = new(Engine.Color.Hex("FFC928"), 0.7f);
    private static readonly Paint Sand = "EBAF57", DrySand = "FBD48A", WetSand = "C98840";

    /// <summary>A boat's hull from above, its bow to the right.</summary>
    private static readonly Vector2[] Angular = V(-0.55f, -0.2f, 0.35f, -0.22f, 0.68f, 0, 0.35f, 0.22f, -0.55f, 0.2f);
    /// <summary>
    /// Has the same stern and bow as the angular outline, at -0.55 and 0.68, and nearly the same
    /// width, so both hulls take the same room.
    /// </summary>
    private static readonly Vector2[] Round =
        V(
            -0.55f, -0.1f, -0.5f, -0.17f, -0.2f, -0.22f, 0.12f, -0.225f, 0.36f, -0.19f, 0.55f, -0.1f, 0.68f,
            0, 0.55f, 0.1f, 0.36f, 0.19f, 0.12f, 0.225f, -0.2f, 0.22f, -0.5f, 0.17f, -0.55f, 0.1f);

    /// <summary>
    /// The van has one method for both drawings, and only the rounding of its body differs. Castle
    /// and fountain set no Solid.
    /// </summary>
    public static ItemShape[] All { get; } =
    [
        new("castle", 2.3f, SandCastle),
        new("boat", 2.6f, Boat, Idle.Floats) { Solid = BoatSolid },
        new("tent", 3.7f, Tent) { Solid = TentSolid, Looming = 1.15f },
        new("van", 2.5f, m => Van(m, corner: 0.2f)) { Solid = m => Van(m, corner: 0.1f) },
        new("house", 4.3f, House) { Solid = HouseSolid, Looming = 1.2f },
        new("fountain", 5.2f, Fountain),
        new("carousel", 6.4f, Carousel) { Solid = CarouselSolid },
    ];

    /// <summary>
    /// Splits a circle, with turn from 0 to 1, into stripes that alternate. With 12 stripes, turn
    /// 0.1 gives 1.2, so stripe 1, which is White. The count has to be even, or the first and last
    /// stripe would have the same colour. A turn somewhat above 1 simply goes on counting.
    /// </summary>
    private static Paint Sector(float turn, int count) => (int)(turn * count) % 2 == 0 ? Bright : White;

    /// <summary>Known by its battlements from above. The flags lie back, so that one sees whose it is.</summary>
    private static void SandCastle(MeshBuilder m)
    {
        m.At(0, 0.18f, 0).RoundedBox(new Vector3(0.78f, 0.36f, 0.78f), 0.03f, Sand, 1);
        m.At(0, 0.36f, 0).RoundedBox(new Vector3(0.66f, 0.02f, 0.66f), 0, WetSand, 1);
        // Three places along a wall and two sides give twelve teeth. The second call swaps X and
        // Z, in the place as well as in the size, to serve the other two walls.
        foreach (var along in (float[])[-0.16f, 0, 0.16f])
        {
            foreach (var side in (float[])[-0.36f, 0.36f])
            {
                m.At(along, 0.4f, side).RoundedBox(new Vector3(0.09f, 0.1f, 0.07f), 0, DrySand, 1);
                m.At(side, 0.4f, along).RoundedBox(new Vector3(0.07f, 0.1f, 0.09f), 0, DrySand, 1);
            }
        }
        foreach (var (x, z) in ((float, float)[])[(-0.4f, -0.4f), (0.4f, -0.4f), (-0.4f, 0.4f), (0.4f, 0.4f)])
        {
            // The corner towers are 0.46 high and their platform is 0.04 higher, so the flags
            // start at 0.5. The middle tower follows the same rule with 0.7 and 0.74.
            Tower(m, x, z, 0.17f, 0.46f, teeth: 5);
            Flag(m, x, 0.5f, z, 0.26f);
        }
        Tower(m, 0, 0.04f, 0.23f, 0.7f, teeth: 6);
        Flag(m, 0, 0.74f, 0.04f, 0.42f);
        // The gate is half a circle closed by two corners below it. The outline reaches 0.1 below
        // its middle, which is 0.1 high, so the gate stands on the ground, at the front wall's
        // -0.39.
        m.At(new Vector3(0, 0.1f, -0.39f))
            .Extrude([.. MeshBuilder.Arc(0, 0.08f, 0.11f, 0, 180, 8), new(-0.11f, -0.1f), new(0.11f, -0.1f)], 0.04f, 0.01f, "7A4426");
    }

    /// <summary>Wider at its upper end, with a ring of teeth around a platform.</summary>
    private static void Tower(MeshBuilder m, float x, float z, float radius, float height, int teeth)
    {
        // Narrows to 0.84 of the radius on its way up and widens to 1.06 at the top.
        m.At(x, 0, z).Lathe(V(radius, 0, radius * 0.84f, height - 0.08f, radius * 1.06f, height, radius * 1.06f, height + 0.04f), Sand, 12);
        // Runs from the rim inwards: the first step is the light ring under the teeth, the second
        // the darker platform.
        m.At(x, height + 0.04f, z).Lathe(V(radius * 1.06f, 0, radius * 0.7f, 0, 0, 0.002f), (_, step) => step == 0 ? DrySand : WetSand, 12);
        // Each tooth is turned by its own angle so that it faces outwards. Its height of 0.1 is
        // fixed, and it is sunk 0.005 into the platform, so that no gap shows.
        foreach (var (aside, ahead, degrees) in Ring(teeth, radius * 0.79f))
            m.At(new Vector3(x + aside, height + 0.085f, z + ahead), new Vector3(0, degrees, 0))
                .RoundedBox(new Vector3(radius * 0.38f, 0.1f, radius * 0.56f), 0, DrySand, 1);
    }

    private static void Flag(MeshBuilder m, float x, float y, float z, float length)
    {
        m.At(x, y, z).Cylinder(0.016f, length * 1.15f, White, 6, 0.004f);
        // The cloth's middle is at 0.84 of the length. Leaning back by 38 degrees lowers its upper
        // corner to about 1.11, which stays under the end of the pole at 1.15. With much less lean
        // it would stick out above.
        m.At(new Vector3(x, y + length * 0.84f, z), new Vector3(38, 0, 0))
            .Extrude([new(0, -length * 0.34f), new(length, 0), new(0, length * 0.34f)], 0.024f, 0.004f, Bright);
    }

    /// <summary>The sails lie back, so that their triangles can also be seen from above.</summary>
    private static void Boat(MeshBuilder m)
    {
        Vector3 top = new(0, 1.3f, 0.12f);
        Hull(m, Round);
        m.At(0, 0.3f, 0.06f).Cylinder(0.035f, 1.02f, "9A5F30", 8, 0.01f);
        m.At(top).Ball(0.055f, Gold, 10);
        // The sails' corners are given in the boat's own space, so the builder must first go back
        // from the masthead to 0. The second sail relies on that place still being set.
        Triangle(m.At(0, 0, 0), top, new(-0.56f, 0.46f, -0.2f), new(-0.03f, 0.44f, -0.24f), Bright with { Gloss = 0 });
        // Starts lower on the mast than the other sail, at 1.16 instead of 1.3.
        Triangle(m, top with { Y = 1.16f }, new(0.05f, 0.44f, -0.24f), new(0.6f, 0.44f, -0.08f), White with { Gloss = 0 });
    }

    /// <summary>A sail between three corners, full of wind.</summary>
    private static void Triangle(MeshBuilder m, Vector3 top, Vector3 left, Vector3 right, Paint paint)
    {
        const int steps = 6;
        // Row 0 lies entirely at the top corner, and later rows widen down to the lower edge. The
        // bulge points forwards and a little up. It is zero along both side edges, so those stay
        // straight, while the lower edge still has 0.59 of it, as the sine there runs only to 0.8
        // of a half turn.
        Vector3 Point(int column, int row)
        {
            var (along, down) = (column / (float)steps, row / (float)steps);
            return Vector3.Lerp(top, Vector3.Lerp(left, right, along), down)
                + new Vector3(0, 0.05f, -0.13f) * (MathF.Sin(along * MathF.PI) * MathF.Sin(down * MathF.PI * 0.8f));
        }
        for (var i = 0; i < steps * steps; i++)
        {
            var (column, row) = (i / steps, i % steps);
            var (a, b, c, d) = (Point(column, row), Point(column + 1, row), Point(column + 1, row + 1), Point(column, row + 1));
            // The cell is added twice with its corners in opposite order, as the sail has no
            // thickness and would otherwise face one way only.
            m.Quad(a, b, c, d, paint.Pack());
            m.Quad(d, c, b, a, paint.Pack());
        }
    }

    private static void BoatSolid(MeshBuilder m)
    {
        Hull(m, Angular);
        m.At(0.02f, 0.38f, 0).Cylinder(0.025f, 0.95f, White, 8, 0.01f);
        // Flat cut-outs take the place of the curved sails, leaning back by 24 degrees on either
        // side of the mast.
        m.At(new Vector3(0.05f, 0.48f, -0.03f), new Vector3(24, 0, 0)).Extrude([new(0, 0), new(0.46f, 0.02f), new(0, 0.78f)], 0.03f, 0.008f, White);
        m.At(new Vector3(-0.02f, 0.48f, -0.03f), new Vector3(24, 0, 0)).Extrude([new(0, 0), new(0, 0.62f), new(-0.38f, 0.02f)], 0.03f, 0.008f, White);
    }

    private static void Hull(MeshBuilder m, Vector2[] outline)
    {
        // The outline is drawn upright and laid flat by the 90 degrees, so its Y becomes the
        // boat's width and the extrusion its height. Any closed outline of about this size will
        // do.
        m.At(new Vector3(0, 0.2f, 0), new Vector3(90, 0, 0)).Extrude(outline, 0.36f, 0.07f, Bright);
        // Rim and deck use the hull's outline again, made smaller by the scale. Their tops lie at
        // 0.395 and 0.405, above the hull's 0.38, so each shows inside the one below it and a
        // white edge stays around the wood.
        m.At(new Vector3(0, 0.365f, 0), new Vector3(90, 0, 0), new Vector3(0.93f, 0.9f, 1)).Extrude(outline, 0.06f, 0.015f, White);
        m.At(new Vector3(0, 0.375f, 0), new Vector3(90, 0, 0), new Vector3(0.82f, 0.7f, 1)).Extrude(outline, 0.06f, 0.01f, "DE9350");
    }

    /// <summary>Has two roofs, the upper one steep, and an entrance as high as the lower one. So it doesn't look like a parasol from above.</summary>
    private static void Tent(MeshBuilder m)
    {
        // Four segments for each stripe, so that the colours change exactly at the edges between
        // segments.
        const int stripes = 12, segments = 48;
        // The lean of the lower roof from upright. Its outline goes 0.33 inwards over a rise of
        // 0.52, which is about 32.4 degrees. The entrance uses the angle to lie flat on the roof,
        // so it must follow when that outline changes.
        const float slope = 32.6f;
        m.At(0, 0, 0).Lathe(V(0, 0, 0.53f, 0, 0.53f, 0.1f), "DCD6EA", segments);
        m.At(0, 0, 0).Lathe(V(0.5f, 0.07f, 0.57f, 0.06f, 0.57f, 0.1f, 0.24f, 0.62f), (turn, _) => Sector(turn, stripes), segments);
        // Moved on by one stripe, so that a bright stripe of the upper roof stands over a white
        // one of the lower.
        m.At(0, 0.6f, 0).Lathe(
            V(0.26f, 0, 0.26f, 0.05f, 0.15f, 0.2f, 0.08f, 0.36f, 0.03f, 0.58f, 0, 0.59f),
            (turn, _) => Sector(turn + 1f / stripes, stripes),
            segments);
        // A gold band over the seam, where the lower roof ends at 0.62 and the upper one begins at
        // 0.6.
        m.At(0, 0.6f, 0).Lathe(V(0.29f, -0.06f, 0.31f, -0.05f, 0.3f, 0.02f, 0.25f, 0.06f), Gold, segments);
        m.At(new Vector3(0, 0.34f, -0.425f), new Vector3(slope, 0, 0))
            .Extrude(V(-0.2f, -0.28f, 0.2f, -0.28f, 0.03f, 0.26f, -0.03f, 0.26f), 0.05f, 0.01f, Gold);
        // The dark opening is smaller than its gold frame and 0.02 further forward, so the frame
        // remains visible around it.
        m.At(new Vector3(0, 0.33f, -0.445f), new Vector3(slope, 0, 0)).Extrude(V(-0.145f, -0.27f, 0.145f, -0.27f, 0, 0.18f), 0.05f, 0.005f, "4A2568");
        // Begins at 1.16, inside the peak, which ends at 1.19.
        m.At(0, 1.16f, 0).Cylinder(0.014f, 0.2f, White, 6, 0.003f);
        m.At(new Vector3(0.08f, 1.3f, 0)).Extrude(V(-0.08f, -0.06f, 0.12f, 0, -0.08f, 0.06f), 0.015f, 0.003f, Gold);
    }

    private static void TentSolid(MeshBuilder m)
    {
        // The outline starts at a ceiling 0.3 high, goes down the inside and up again outside.
        // That leaves a thin wall which is hollow from below.
        m.At(0, 0, 0).Lathe(V(0, 0.3f, 0.44f, 0.3f, 0.47f, 0, 0.5f, 0, 0.47f, 0.3f), White, 24);
        // A single roof with its peak at 0.84, so this drawing is clearly lower than the full
        // tent.
        m.At(0, 0.28f, 0).Lathe(V(0.46f, 0, 0.55f, -0.05f, 0.56f, 0, 0.4f, 0.13f, 0.22f, 0.3f, 0.04f, 0.55f, 0, 0.56f), White, 24);
        m.At(new Vector3(0, 0.12f, -0.485f)).Extrude([new(-0.13f, -0.12f), new(0.13f, -0.12f), new(0, 0.17f)], 0.04f, 0.01f, White);
        m.At(0, 0.82f, 0).Cylinder(0.012f, 0.2f, White, 6, 0.003f);
        m.At(new Vector3(0.07f, 0.98f, 0)).Extrude([new(-0.06f, -0.05f), new(0.1f, 0), new(-0.06f, 0.05f)], 0.015f, 0.003f, White);
    }

    private static void Van(MeshBuilder m, float corner)
    {
        // Only this box uses the given corner; the other parts keep their shape in both drawings.
        m.At(0.05f, 0.5f, 0).RoundedBox(new Vector3(1.5f, 0.66f, 0.78f), corner, White, 3);
        foreach (var x in (float[])[-0.42f, -0.1f, 0.22f, 0.54f])
            m.At(x, 0.82f, 0).RoundedBox(new Vector3(0.16f, 0.024f, 0.56f), 0.012f, Bright, 1);
        m.At(0.05f, 0.3f, 0).RoundedBox(new Vector3(1.53f, 0.24f, 0.81f), 0.06f, Bright);
        m.At(-0.83f, 0.36f, 0).RoundedBox(new Vector3(0.4f, 0.36f, 0.76f), 0.1f, Bright);
        m.At(new Vector3(-0.71f, 0.66f, 0), new Vector3(0, 0, 24)).RoundedBox(new Vector3(0.08f, 0.3f, 0.66f), 0.03f, Glass, 1);
        m.At(0.1f, 0.6f, -0.39f).RoundedBox(new Vector3(0.62f, 0.26f, 0.05f), 0.02f, Glass, 1);
        // Six strips, 0.12 wide and just as far apart, form an awning without gaps. They run from
        // -0.26 to 0.46, centred over the window at 0.1 and a little wider than it.
        for (var i = 0; i < 6; i++)
            m.At(new Vector3(-0.2f + i * 0.12f, 0.78f, -0.47f), new Vector3(-24, 0, 0))
                .RoundedBox(new Vector3(0.12f, 0.03f, 0.22f), 0.01f, i % 2 == 0 ? Bright : White, 1);
        foreach (var x in (float[])[-0.6f, 0.5f])
        {
            foreach (var side in (float[])[-1, 1])
            {
                // The sign of side turns the cylinder's axis outwards on both sides of the van.
                // Height and radius are both 0.19, so the wheels touch the ground.
                m.At(new Vector3(x, 0.19f, 0.3f * side), new Vector3(90 * side, 0, 0)).Cylinder(0.19f, 0.13f, Dark, 16, 0.03f);
                // The hub begins inside the wheel, which ends at 0.43, and stands out by 0.01.
                m.At(new Vector3(x, 0.19f, 0.42f * side), new Vector3(90 * side, 0, 0)).Cylinder(0.09f, 0.02f, "E4E9F2", 12, 0.005f);
            }
        }
        // The cone lies on the roof with its tip towards the player, and the two scoops below
        // follow at its wide end.
        m.At(new Vector3(0.25f, 0.86f, -0.1f), new Vector3(62, 0, 0)).Lathe(V(0, -0.34f, 0.13f, 0, 0, 0), "E9A954", 12);
        m.At(0.25f, 0.95f, 0).Ball(0.16f, Bright, 12);
        m.At(0.25f, 1.02f, 0.17f).Ball(0.13f, "FFF3DC", 12);
    }

    /// <summary>The gable faces the player, so that both slopes of the roof can be seen from above.</summary>
    private static void House(MeshBuilder m)
    {
        Paint wall = "FFF3DC", wood = "B3672F";
        m.At(0, 0.3f, 0).RoundedBox(new Vector3(0.74f, 0.6f, 0.64f), 0.02f, wall, 1);
        // Five boards, 0.126 wide at steps of 0.138, leave narrow gaps. They reach 0.01 below the
        // walls and so form the underside of the house.
        for (var board = -2; board <= 2; board++)
            m.At(board * 0.138f, 0.005f, 0).RoundedBox(new Vector3(0.126f, 0.03f, 0.58f), 0.01f, wood, 1);
        // The gable begins a little below the top of the walls at 0.6, so no seam opens, and ends
        // at 0.9, just under the ridge.
        m.At(new Vector3(0, 0.6f, -0.3f)).Extrude([new(-0.37f, -0.02f), new(0.37f, -0.02f), new(0, 0.3f)], 0.04f, 0.005f, wall);
        Roof(m);
        // Frame first, then a smaller pane 0.015 further forward; the square windows below are
        // layered in the same way.
        m.At(new Vector3(0, 0.69f, -0.33f)).Extrude(MeshBuilder.Circle(0.075f, 16), 0.03f, 0.01f, White);
        m.At(new Vector3(0, 0.69f, -0.345f)).Extrude(MeshBuilder.Circle(0.05f, 14), 0.02f, 0.005f, Glass);
        m.At(0.24f, 0.82f, 0.16f).RoundedBox(new Vector3(0.13f, 0.3f, 0.13f), 0.02f, "D9735A", 1);
        m.At(0.24f, 0.97f, 0.16f).RoundedBox(new Vector3(0.17f, 0.06f, 0.17f), 0.02f, "E98E70", 1);
        m.At(0.24f, 1, 0.16f).RoundedBox(new Vector3(0.09f, 0.012f, 0.09f), 0.005f, "6B3A40", 1);
        m.At(0, 0.2f, -0.33f).RoundedBox(new Vector3(0.2f, 0.4f, 0.04f), 0.02f, wood, 1);
        m.At(0.06f, 0.2f, -0.36f).Ball(0.018f, Gold, 6);
        foreach (var x in (float[])[-0.235f, 0.235f])
        {
            m.At(x, 0.34f, -0.33f).RoundedBox(new Vector3(0.19f, 0.24f, 0.03f), 0.02f, White, 1);
            m.At(x, 0.34f, -0.345f).RoundedBox(new Vector3(0.14f, 0.19f, 0.02f), 0.01f, Glass, 1);
            m.At(x, 0.17f, -0.37f).RoundedBox(new Vector3(0.21f, 0.06f, 0.08f), 0.02f, wood, 1);
            // Three flowers for each window box, the middle one in another colour.
            for (var i = -1; i <= 1; i++)
                m.At(x + i * 0.06f, 0.21f, -0.38f).Ball(0.036f, i == 0 ? "FFE04F" : "FF6FAE", 7);
        }
        m.At(0, 0.015f, -0.4f).RoundedBox(new Vector3(0.3f, 0.03f, 0.14f), 0.01f, "C9C2D8", 1);
    }

    /// <summary>Rows of round tiles, each over the one below it.</summary>
    private static void Roof(MeshBuilder m)
    {
        const float ridge = 0.92f, slope = 38, length = 0.6f, depth = 0.74f;
        const int rows = 4, tiles = 5;
        // For one step down the slope, the first is the drop in height and the second the way
        // outwards.
        var (down, aside) = MathF.SinCos(slope * MathF.PI / 180);
        Paint dark = new(Engine.Color.Hex("D9C8DC"), 0.45f, IsTinted: true);
        // Half the width of a tile: 0.74 / 5 / 2 = 0.074. It is also the radius of the tile's
        // round end.
        var tile = depth / tiles / 2;
        // The outline of a row: a straight upper edge and five half circles below. A row is 0.03
        // higher than the 0.15 between rows, which is what hides its edge under the next one. The
        // arcs stop at 184 and 356 degrees, so that neighbours don't end on the same point.
        Vector2[] row = [new(depth / 2, length / rows + 0.03f), new(-depth / 2, length / rows + 0.03f), .. Enumerable.Range(0, tiles).SelectMany(i =>
            MeshBuilder.Arc((2 * i + 1) * tile - depth / 2, tile, tile, 184, 356, 5))];
        foreach (var side in (float[])[-1, 1])
        {
            for (var i = 0; i < rows; i++)
            {
                // Rows go from the eaves up. Their lower edges lie 0.6, 0.45, 0.3 and 0.15 from
                // the ridge, and each row is lifted by another 0.012 so that it lies on the one
                // below.
                var (along, over) = (length * (rows - i) / rows, 0.012f * i);
                // Goes down the slope by along and away from its surface by over. The first row's
                // edge lands at 0.47 to the side and 0.55 high.
                m.At(
                    new Vector3(side * (along * aside + over * down), ridge - along * down + over * aside, 0),
                    new Vector3(90 - slope, -90 * side, 0))
                    .Extrude(row, 0.04f, 0.012f, i % 2 == 0 ? Bright : dark);
            }
            // The boards along the gable are centred halfway down the slope: 0.3 * 0.788 gives
            // 0.235 to the side, and 0.92 - 0.3 * 0.616 gives 0.735. These two are written out, so
            // a new ridge, slope or length needs them worked out again.
            m.At(new Vector3(side * 0.235f, 0.735f, -0.375f), new Vector3(0, 0, -slope * side))
                .RoundedBox(new Vector3(length, 0.08f, 0.035f), 0.015f, White, 1);
        }
        // Covers the line where the two slopes meet.
        m.At(new Vector3(0, ridge + 0.02f, -0.4f), new Vector3(90, 0, 0)).Cylinder(0.05f, 0.8f, dark, 12, 0.02f);
    }

    /// <summary>The body of the house, which takes as much room.</summary>
    private static void HouseSolid(MeshBuilder m) => m.At(0, 0.5025f, -0.05f).RoundedBox(new Vector3(0.955f, 1.005f, 0.84f), 0.01f, White, 1);

    private static void Fountain(MeshBuilder m)
    {
        Paint stone = new(Engine.Color.Hex("E6E0F2"), 0.2f), water = new(Engine.Color.Hex("5FD0F2"), 0.9f);
        m.At(0, 0, 0).Lathe(V(0, 0, 0.46f, 0, 0.5f, 0.03f, 0.5f, 0.14f, 0.47f, 0.16f, 0.43f, 0.16f, 0.42f, 0.1f), stone, 32);
        // A shallow disc from the edge to the middle. Its radius of 0.43 passes the basin's inner
        // wall at 0.42, so the water's edge is hidden in the stone. The upper bowl does the same
        // with 0.22 and 0.21.
        m.At(0, 0.11f, 0).Lathe(V(0.43f, 0, 0, 0.004f), water, 28);
        m.At(0, 0.08f, 0).Lathe(V(0.1f, 0, 0.055f, 0.12f, 0.06f, 0.2f, 0.25f, 0.26f, 0.25f, 0.3f, 0.22f, 0.3f, 0.21f, 0.28f), stone, 24);
        m.At(0, 0.365f, 0).Lathe(V(0.22f, 0, 0, 0.004f), water, 20);
        m.At(0, 0.34f, 0).Lathe(V(0.05f, 0, 0.03f, 0.1f, 0.1f, 0.15f, 0.1f, 0.17f, 0, 0.18f), stone, 16);
        // Water falling over the edge of the upper bowl, whose radius is also 0.25. The long balls
        // reach from 0.4 down to 0.12, just above the water of the basin.
        foreach (var (x, z, degrees) in Ring(8, 0.25f))
            m.At(new Vector3(x, 0.26f, z), new Vector3(0, degrees, 0))
                .Ball(new Vector3(0.025f, 0.14f, 0.03f), new Paint(Engine.Color.Hex("BFF0FF"), 0.9f), 8);
        m.At(0, 0.56f, 0).Ball(new Vector3(0.05f, 0.09f, 0.05f), new Paint(Engine.Color.Hex("BFF0FF"), 0.9f), 10);
        // Starts about half a step of 45 degrees further round, so the knobs stand between the
        // falling streams.
        foreach (var (x, z, _) in Ring(8, 0.47f, 22))
            m.At(x, 0.17f, z).Ball(0.035f, Bright, 8);
    }

    /// <summary>A striped roof that is known from afar, and high enough that one sees the horses in front of it.</summary>
    private static void Carousel(MeshBuilder m)
    {
        // Enlarges the horses, both their parts and the distances between these; the platform and
        // the roof don't depend on it.
        const float size = 1.28f;
        const int stripes = 8, segments = 48;
        m.At(0, 0, 0).Cylinder(0.535f, 0.08f, Gold, 40, 0.03f);
        m.At(0, 0.06f, 0).Cylinder(0.49f, 0.04f, "FFE6B8", 36, 0.01f);
        m.At(0, 0.08f, 0).Cylinder(0.13f, 0.64f, White, 18, 0.01f);
        foreach (var (x, z, degrees) in Ring(4, 0.38f, 180))
        {
            // A quarter turn from the direction outwards, so the horses run around the ring and
            // don't face away from it.
            var (sin, cos) = MathF.SinCos((degrees + 90) * MathF.PI / 180);
            // Places a part relative to the horse's body, with ahead along its run and up from a
            // height of 0.25. The ball gets the same turn, so the Z of its radii is its length.
            // The head, 0.16 ahead and 0.15 up, ends up 0.2 ahead and 0.44 high.
            void Part(float ahead, float up, Vector3 radii, Paint paint) =>
                m.At(new Vector3(x + sin * ahead * size, 0.25f + up * size, z + cos * ahead * size), new Vector3(0, degrees + 90, 0))
                    .Ball(radii * size, paint, 16);
            // The poles stand at 0.32, further in than the horses at 0.38, so they reach the roof
            // within its radius of 0.34 and still pass through the bodies.
            m.At(x * 0.85f, 0.08f, z * 0.85f).Cylinder(0.018f, 0.62f, Gold, 8, 0.002f);
            Part(0, 0, new Vector3(0.075f, 0.08f, 0.13f), Bright);
            Part(-0.01f, 0.03f, new Vector3(0.08f, 0.06f, 0.05f), White);
            // One flat ball stands for a pair of legs, here the hind ones and next the front ones.
            Part(-0.09f, -0.08f, new Vector3(0.06f, 0.08f, 0.03f), Bright);
            Part(0.09f, -0.08f, new Vector3(0.06f, 0.08f, 0.03f), Bright);
            Part(0.11f, 0.08f, new Vector3(0.045f, 0.1f, 0.05f), Bright);
            Part(0.16f, 0.15f, new Vector3(0.042f, 0.045f, 0.068f), Bright);
            Part(0.085f, 0.14f, new Vector3(0.028f, 0.085f, 0.036f), White);
            Part(-0.14f, 0.01f, new Vector3(0.03f, 0.07f, 0.036f), White);
        }
        // Six segments for each of the eight stripes, so colours change at segment edges.
        m.At(0, 0.7f, 0).Lathe(V(0, 0, 0.34f, 0, 0.355f, 0.04f, 0.21f, 0.15f, 0.09f, 0.27f, 0, 0.34f), (turn, _) => Sector(turn, stripes), segments);
        // Two balls for each stripe hide the edge of the roof.
        foreach (var (x, z, _) in Ring(stripes * 2, 0.345f))
            m.At(x, 0.7f, z).Ball(0.045f, Gold, 10);
        m.At(0, 1.06f, 0).Ball(0.055f, Gold, 14);
    }

    /// <summary>
    /// One closed outline from the ground to a peak at 0.93 replaces platform, horses and roof. It
    /// keeps the platform's radius of 0.535, so it takes the same room on the ground.
    /// </summary>
    private static void CarouselSolid(MeshBuilder m) =>
        m.At(0, 0, 0).Lathe(V(0, 0, 0.515f, 0, 0.535f, 0.02f, 0.535f, 0.04f, 0.46f, 0.36f, 0.25f, 0.62f, 0, 0.93f), White, 36);
}
