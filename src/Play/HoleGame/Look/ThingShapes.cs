/*
 * Models the objects that are neither sweets nor toys, from traffic cone to shell. All ties names
 * to drawing methods and, where given, to a plainer Solid or to the Crown that Mast draws.
 * Detailed versions often call a simpler one and add to it, as Cone does with ConeSolid and Shell
 * with Fan. Place and Crease are state on the MeshBuilder that outlasts a call, so Sail relies on
 * its caller's place and Crystal sets Crease back when it is done.
 */
using Nelvora.Engine.Boards;
using static Nelvora.Game.HoleGame.Look.ItemShapes;

namespace Nelvora.Game.HoleGame.Look;

internal static class ThingShapes
{
    private static readonly Paint Gold = new(Engine.Color.Hex("FFC928"), 0.8f), DarkGold = new(Engine.Color.Hex("F29A12"), 0.5f);

    /// <summary>
    /// Solid, Crown and Looming are set only where a shape needs them. The methods are kept as
    /// delegates and run when somebody draws the item.
    /// </summary>
    public static ItemShape[] All { get; } =
    [
        new("cone", 1.1f, Cone) { Solid = ConeSolid },
        new("crate", 1.4f, Crate),
        new("barrel", 1.25f, Barrel) { Solid = BarrelSolid, Crown = Mast },
        new("bomb", 1.3f, Bomb),
        new("crystal", 1.3f, Crystal),
        new("chest", 2, Chest) { Looming = 1.25f },
        new("shell", 0.7f, Shell) { Solid = Fan },
    ];

    /// <summary>Hollow, as one sees when it lies.</summary>
    private static void Cone(MeshBuilder m)
    {
        ConeSolid(m);
        // The base isn't really open: a dark disc, step 0, lies 0.002 below its underside and
        // looks like the inside, with a light ring around it. At the same height as the base, the
        // two surfaces would coincide.
        m.At(0, -0.01f, 0).Lathe(V(0, 0.008f, 0.27f, 0.008f, 0.29f, 0, 0.33f, 0, 0.35f, 0.02f), (_, step) => step == 0 ? "8E3A1C" : "FF9A50", 20);
    }

    private static void ConeSolid(MeshBuilder m)
    {
        Paint orange = new(Engine.Color.Hex("FF7A22"), 0.4f), white = new(Engine.Color.White, 0.4f);
        m.At(0, 0.05f, 0).RoundedBox(new Vector3(0.84f, 0.1f, 0.84f), 0.04f, "F26A1B");
        // Step n runs from point n to point n + 1, so the white bands lie between 0.22 and 0.42
        // and between 0.6 and 0.76 of this outline. A new point before them shifts the stripes.
        m.At(0, 0.1f, 0).Lathe(V(0.3f, 0, 0.245f, 0.22f, 0.195f, 0.42f, 0.15f, 0.6f, 0.11f, 0.76f, 0.07f, 0.9f, 0.04f, 0.93f, 0, 0.93f),
            (_, step) => step is 1 or 3 ? white : orange, 18);
    }

    private static void Crate(MeshBuilder m)
    {
        Paint wood = "B87840", plank = "C98A4B", edge = "DDA062";
        m.At(0, 0.45f, 0).RoundedBox(new Vector3(0.84f), 0.02f, wood, 1);
        // The underside gets no boards. A side is described once, as seen from the front, and
        // place turns it into position around the crate's centre at height 0.45.
        for (var side = 0; side < 5; side++)
        {
            // Four sides, then the lid.
            var turn = side < 4 ? new Vector3(0, side * 90, 0) : new Vector3(90, 0, 0);
            var place = Matrix4x4.CreateFromQuaternion(Engine.Scenes.Angles.Turn(turn));
            // Takes a position in the plane of the side and pushes the board out_ away from the
            // centre. The degrees roll it within that plane.
            void Board(float x, float y, float width, float height, float degrees, Paint paint, float out_ = 0.43f) =>
                m.At(Vector3.Transform(new Vector3(x, y, -out_), place) + new Vector3(0, 0.45f, 0), turn + new Vector3(0, 0, degrees))
                    .RoundedBox(new Vector3(width, height, 0.05f), 0.015f, paint, 1);
            // Planks 0.24 high at a spacing of 0.26 leave gaps of 0.02, through which the darker
            // box shows.
            for (var i = -1; i <= 1; i++)
                Board(0, i * 0.26f, 0.8f, 0.24f, 0, plank, 0.41f);
            // The distances differ slightly, 0.44, 0.445 and 0.447, so that the faces of crossing
            // boards don't share a plane and flicker. The brace is diagonal on the walls and
            // straight on the lid.
            Board(0, 0, 0.95f, 0.13f, side < 4 ? 45 : 0, edge, 0.44f);
            Board(0, 0.385f, 0.9f, 0.13f, 0, edge, 0.445f);
            Board(0, -0.385f, 0.9f, 0.13f, 0, edge, 0.445f);
            Board(0.385f, 0, 0.13f, 0.9f, 0, edge, 0.447f);
            Board(-0.385f, 0, 0.13f, 0.9f, 0, edge, 0.447f);
        }
    }

    /// <summary>Two broad hoops: narrow ones would flicker where many stand.</summary>
    private static void Barrel(MeshBuilder m)
    {
        Paint hoop = new(Engine.Color.Hex("656C86"), 0.3f), rim = "8A5226", lid = "E0A468", light = "D08C4E", dark = "BC7638";
        // The outline doubles points at one height, such as 0.425 and 0.45 at 0.18, to make ledges
        // for the hoops. Steps 4 to 6 and 9 to 11 are a ledge, a hoop's face and a ledge; 13 to 15
        // are the rim and 16 the lid. The remaining steps are staves, 14 around, two sides wide.
        // Moving or adding points means renumbering the cases.
        m.At(0, 0, 0).Lathe(
            V(
                0, 0.02f, 0.35f, 0.02f, 0.36f, 0, 0.39f, 0.02f, 0.425f, 0.18f, 0.45f, 0.18f,
                0.475f, 0.38f, 0.455f, 0.38f, 0.47f, 0.55f, 0.455f, 0.72f, 0.475f, 0.72f,
                0.45f, 0.92f, 0.425f, 0.92f, 0.4f, 1.08f, 0.37f, 1.1f, 0.31f, 1.1f, 0.3f, 1.05f, 0, 1.05f),
            (turn, step) =>
                step switch { >= 16 => lid, >= 13 => rim, >= 4 and <= 6 or >= 9 and <= 11 => hoop, _ => (int)(turn * 14) % 2 == 0 ? light : dark },
            28);
        m.At(0.06f, 1.05f, -0.1f).Ball(new Vector3(0.07f, 0.03f, 0.07f), rim, 10);
    }

    /// <summary>A tower of barrels is a ship's mast: its topmost one bears a sail.</summary>
    private static void Mast(MeshBuilder m)
    {
        Barrel(m);
        // Starts 0.05 below the lid so that no gap shows, and ends at 2.6 under the knob.
        m.At(0, 1, 0).Cylinder(0.06f, 1.6f, "8A5226", 10, 0.01f, 0.045f);
        m.At(0, 2.62f, 0).Ball(0.09f, Gold, 10);
        // At returns the builder, so the sail is drawn in this place; Sail itself doesn't set one.
        Sail(m.At(0, 2.35f, -0.05f), new Paint(Engine.Color.Hex("FF6F7D"), 0.05f), new Paint(Engine.Color.Hex("FFF8EC"), 0.05f));
    }

    /// <summary>The sail hangs from its yard and bulges towards the player; if it hung straight down, it would look like a line from above.</summary>
    private static void Sail(MeshBuilder m, Paint bright, Paint white)
    {
        const int columns = 5, rows = 5;
        m.Sweep([new(-1.2f, 0, 0), new(-1.15f, 0, 0), new(0, 0, 0.03f), new(1.15f, 0, 0), new(1.2f, 0, 0)], [0, 0.035f, 0.055f, 0.035f, 0], "8A5226");
        // Gives a corner of the cloth. Row 0 lies on the yard, since down is 0 there and the swell
        // with it. Further down the cloth comes forward, to about z = -0.68 at the lower corners
        // and -0.97 near the middle, and the terms with x * x lift the corners. The swell is
        // greatest at down = 0.59, a little below half height.
        Vector3 Point(int column, int row)
        {
            var (x, down) = (column * 2f / columns - 1, row / (float)rows);
            var swell = 0.3f * MathF.Sin(down * MathF.PI * 0.85f) * (1 - x * x * 0.8f);
            return new Vector3(
                x * (1.02f + 0.1f * down),
                -0.9f * down + 0.16f * x * x * down + swell * 0.5f,
                -0.85f * down + 0.2f * x * x * down - swell);
        }
        for (var i = 0; i < columns * rows; i++)
        {
            // Counts through the rows of one column before the next; columns take the two colours
            // by turns. The corners at row + 1 and column + 1 reach the last edge, so Point is
            // asked for 0 to 5.
            var (column, row) = (i / rows, i % rows);
            var (a, b, c, d, color) = (
                Point(column, row), Point(column + 1, row), Point(column + 1, row + 1),
                Point(column, row + 1), (column % 2 == 0 ? bright : white).Pack());
            m.Quad(a, b, c, d, color);
            // The same quad in reverse order, so that the cloth is visible from behind too.
            m.Quad(d, c, b, a, color);
        }
    }

    /// <summary>
    /// One tint throughout instead of staves and lid, and four hoops as separate bands.
    /// </summary>
    private static void BarrelSolid(MeshBuilder m)
    {
        m.At(0, 0, 0).Lathe(
            V(
                0, 0.02f, 0.35f, 0.02f, 0.36f, 0, 0.39f, 0.02f, 0.45f, 0.3f, 0.47f,
                0.55f, 0.45f, 0.8f, 0.39f, 1.08f, 0.36f, 1.1f, 0.34f, 1.06f, 0, 1.06f),
            Paint.Tint,
            28);
        // A hoop's edges start 0.02 inside its radius and vanish in the wall. At height 0.16 the
        // wall is at 0.42, so the hoop spans it from 0.415 to 0.435.
        foreach (var (y, radius) in ((float, float)[])[(0.16f, 0.435f), (0.4f, 0.475f), (0.7f, 0.475f), (0.94f, 0.435f)])
            m.At(0, y - 0.04f, 0).Lathe(V(radius - 0.02f, 0, radius, 0.005f, radius, 0.075f, radius - 0.02f, 0.08f), Paint.Tint, 24);
    }

    /// <summary>
    /// Completely black, since a heap of them could look like berries. It stands on a flat foot, so that it doesn't roll after the player.
    /// </summary>
    private static void Bomb(MeshBuilder m)
    {
        Paint black = new(Engine.Color.Hex("2A2740"), 1), metal = new(Engine.Color.Hex("6B678F"), 0.9f);
        // The arc starts at -66 degrees, where it is 0.19 from the axis and 0.42 below the centre;
        // the extra point on the axis closes it as a flat foot. The height of 0.42 equals 0.46 *
        // sin 66, so a new angle or radius needs a new height, or the bomb floats or sinks.
        m.At(0, 0.42f, 0).Lathe([new(0, -0.42f), .. MeshBuilder.Arc(0, 0, 0.46f, -66, 90, 14)], black, 26);
        m.At(new Vector3(0.14f, 0.82f, 0), new Vector3(0, 0, -20)).Cylinder(0.17f, 0.15f, metal, 16, 0.03f);
        m.At(0, 0, 0).Sweep([new(0.19f, 0.94f, 0), new(0.24f, 1.06f, 0), new(0.33f, 1.14f, 0), Fuse.End], [0.05f, 0.05f, 0.05f, 0.045f], "F0D3A0", 8);
        // Star and glow hang on Fuse.End, as does the end of the cord, so they stay together when
        // that point moves.
        m.At(Fuse.End, new Vector3(55, 0, 0)).Extrude(MeshBuilder.Star(8, 0.25f, 0.12f), 0.1f, 0.03f, "FF8A1F");
        m.At(Fuse.End + new Vector3(0, 0.03f, -0.03f)).Ball(0.12f, "FFF0A0", 10);
    }

    private static void Crystal(MeshBuilder m)
    {
        // Low, so that the facets are shaded apart instead of smoothed. The value stays on the
        // builder: without the line that sets 42 at the end, whatever is drawn next would get it
        // too.
        m.Crease = 10;
        string[] colours = ["6FE0FF", "8FA2FF", "58F0DD", "9FD2FF"];
        var places = ((float X, float Z, float Lean, float Turn, float Size)[])[
            (0, 0.02f, 4, 0, 1), (-0.23f, -0.08f, 24, 250, 0.66f), (0.22f, -0.04f, 24, 100, 0.72f), (0.02f, -0.24f, 26, 185, 0.55f)];
        // Runs through colours and places side by side; both need four entries.
        for (var i = 0; i < 4; i++)
        {
            var (x, z, lean, turn, size) = places[i];
            m.At(new Vector3(x, 0.03f, z), new Vector3(lean, turn, 0), new Vector3(size))
                .Lathe(V(0.1f, 0, 0.17f, 0.2f, 0.15f, 0.68f, 0, 0.98f), new Paint(Engine.Color.Hex(colours[i]), 1), 6);
        }
        // A flat mound that covers the feet of the crystals and joins them.
        m.At(0, 0.02f, -0.03f).Ball(new Vector3(0.4f, 0.11f, 0.34f), "8C86B8", 8);
        m.Crease = 42;
    }

    private static void Chest(MeshBuilder m)
    {
        ChestBox(m);
        ChestLid(m);
    }

    /// <summary>
    /// Draws the lower half alone, for callers that need it without the lid. ChestLid uses the same
    /// origin, so the halves fit when both are drawn at one place.
    /// </summary>
    internal static void ChestBox(MeshBuilder m)
    {
        m.At(0, 0.27f, 0).RoundedBox(new Vector3(1.16f, 0.54f, 0.76f), 0.04f, "B3672F");
        // The straps are 0.81 deep against the box's 0.76, so they stand out by 0.025 in front and
        // behind.
        foreach (var x in (float[])[-0.42f, 0.42f])
            m.At(x, 0.28f, 0).RoundedBox(new Vector3(0.13f, 0.56f, 0.81f), 0.02f, Gold, 1);
        m.At(0, 0.54f, 0).RoundedBox(new Vector3(1.2f, 0.08f, 0.8f), 0.02f, DarkGold, 1);
    }

    internal static void ChestLid(MeshBuilder m)
    {
        // A half circle whose radius, 0.38, is half the box's depth, turned so that it runs along
        // x. The straps' radius of 0.405 likewise matches the 0.81 of those on the box.
        m.At(new Vector3(0, 0.54f, 0), new Vector3(0, 90, 0)).Extrude([.. MeshBuilder.Arc(0, 0, 0.38f, 0, 180, 12)], 1.16f, 0.03f, "C57838");
        foreach (var x in (float[])[-0.42f, 0.42f])
            m.At(new Vector3(x, 0.54f, 0), new Vector3(0, 90, 0)).Extrude([.. MeshBuilder.Arc(0, 0, 0.405f, 0, 180, 12)], 0.13f, 0.01f, Gold);
        // The lock belongs to the lid but reaches down to 0.37, in front of the box's upper edge.
        m.At(0, 0.5f, -0.4f).RoundedBox(new Vector3(0.24f, 0.26f, 0.09f), 0.04f, Gold);
        m.At(0, 0.5f, -0.45f).Ball(new Vector3(0.04f, 0.06f, 0.02f), "5A3A18", 8);
    }

    /// <summary>With a pearl.</summary>
    private static void Shell(MeshBuilder m)
    {
        Fan(m);
        m.At(0, 0.3f, -0.18f).Ball(0.15f, new Paint(Engine.Color.Hex("FFFDF6"), 0.9f), 14);
    }

    /// <summary>A fan of ribs, light and dark by turns.</summary>
    private static void Fan(MeshBuilder m)
    {
        Paint light = new(Engine.Color.White, 0.4f, IsTinted: true), dark = new(Engine.Color.Hex("D6C6D0"), 0.4f, IsTinted: true);
        // Seven ribs, 0.3 radians apart. At length 0.6 their centres are about 0.18 apart and they
        // are 0.29 wide, so they close into one surface; only at the tips, where the radius falls
        // to 0, is the edge scalloped. For negative ribs the remainder is -1 or 0, so comparing
        // with 0 still alternates the paints.
        for (var rib = -3; rib <= 3; rib++)
        {
            var (sin, cos) = MathF.SinCos(rib * 0.3f);
            Vector3 At(float length, float height) => new(sin * length, height, cos * length);
            m.At(0, 0, -0.42f).Sweep(
                [At(0.06f, 0.1f), At(0.3f, 0.2f), At(0.6f, 0.22f), At(0.78f, 0.14f), At(0.86f, 0.11f)],
                [0.03f, 0.085f, 0.145f, 0.135f, 0], rib % 2 == 0 ? light : dark, 8);
        }
        m.At(0, 0.1f, -0.38f).RoundedBox(new Vector3(0.42f, 0.18f, 0.17f), 0.07f, "FFF6EA");
    }
}
