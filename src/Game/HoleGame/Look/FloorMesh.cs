/*
 * Turns a set of grid cells into meshes: flat grass at height 0, and a raised rim, a cliff and
 * bands of water where a neighbour is missing. `Build` splits the cells into parts, `AddCell`
 * draws four mirrored quarters for each cell, and `AddQuarter` picks the outline from the
 * neighbours. `Fan` then fills the grass and `AddRim` builds the border. Neighbours are looked up
 * in the full set and not in the part, so cells of different meshes still join without a rim
 * between them.
 */
using System.Numerics;
using Nelvora.Engine.Boards;

namespace Nelvora.Game.HoleGame.Look;

/// <summary>
/// The ground of a board: square cells with a rim of lighter grass, rounded corners and a cliff down to the water.
/// Each quarter of a cell is built for itself; what it looks like depends on three neighbours.
/// </summary>
public static class FloorMesh
{
    public const float CellSize = 5.7373f;

    /// <summary>
    /// `Half` is about 2.87. `CornerRadius` has to lie between `RimWidth` and `Half`, or the arcs
    /// of a rounded corner would get a negative radius or a centre beyond the middle of the cell.
    /// </summary>
    private const float Half = CellSize / 2, RimWidth = 0.5f, RimHeight = 0.13f, CornerRadius = 1.9f;

    private static readonly Paint Grass = Paint.Ground(Engine.Color.Hex("87D15B"), GroundPattern.Grass), Rim = new(Engine.Color.Hex("AEE46A"), 0.1f), RimSide = new(Engine.Color.Hex("8CC94E"), 0.1f);
    private static readonly Paint Soil = new(Engine.Color.Hex("DCA668"), 0.1f), Earth = new(Engine.Color.Hex("B9824F"), 0.1f);
    private static readonly Paint Shallow = new(Engine.Color.Hex("3FD0E6"), 0.1f), Foam = new(Engine.Color.Hex("F2FFFB"), 0.1f);

    /// <summary>Cells by their numbers along x and z; the middle of 0, 0 is the world's origin.</summary>
    public static List<MeshData> Build(IReadOnlySet<(int X, int Z)> cells)
    {
        var meshes = new List<MeshData>();
        // So many that a mesh never holds too many corners.
        foreach (var part in cells.Chunk(60))
        {
            var builder = new MeshBuilder();
            foreach (var (x, z) in part)
                AddCell(builder, cells, x, z);
            meshes.Add(builder.Build());
        }
        return meshes;
    }

    private static void AddCell(MeshBuilder builder, IReadOnlySet<(int, int)> cells, int x, int z)
    {
        foreach (var right in (int[])[-1, 1])
        {
            foreach (var far in (int[])[-1, 1])
            {
                // The factors of 1 and -1 mirror the quarter, so `AddQuarter` draws only towards
                // positive x and z, and one shape serves all four corners.
                builder.At(new Vector3(x * CellSize, 0, z * CellSize), default, new Vector3(right, 1, far));
                AddQuarter(builder, cells.Contains((x + right, z)), cells.Contains((x, z + far)), cells.Contains((x + right, z + far)));
            }
        }
    }

    /// <summary>Seen from the middle of the cell towards x and z.</summary>
    private static void AddQuarter(MeshBuilder builder, bool beside, bool beyond, bool across)
    {
        Vector2[] outer, inner;
        if (beside && beyond && across)
        {
            Fan(builder, [new(Half, 0), new(Half, Half), new(0, Half)]);
            return;
        }
        // The grass ends here and the rim begins: about 2.87 - 0.5 = 2.37 from the middle.
        var edge = Half - RimWidth;
        if (beside && beyond)
        {
            // Only the diagonal neighbour is missing, so the rim is a small arc around the cell's
            // corner, from (2.87, 2.37) to (2.37, 2.87). Its outer line is that one corner point,
            // repeated to match the inner line, and `AddRim` therefore builds no cliff.
            inner = [.. MeshBuilder.Arc(Half, Half, RimWidth, 270, 180, 5)];
            outer = [.. inner.Select(_ => new Vector2(Half, Half))];
            Fan(builder, [new(Half, 0), .. inner, new(0, Half)]);
        }
        else if (beyond)
        {
            (inner, outer) = ([new(edge, 0), new(edge, Half)], [new(Half, 0), new(Half, Half)]);
            Fan(builder, [.. inner, new(0, Half)]);
        }
        else if (beside)
        {
            (inner, outer) = ([new(Half, edge), new(0, edge)], [new(Half, Half), new(0, Half)]);
            Fan(builder, [new(Half, 0), .. inner]);
        }
        else
        {
            // With both sides open the corner is rounded, even if the diagonal cell exists. Both
            // arcs share the centre at about 0.97, and the inner radius of 1.4 ends at 0.97 + 1.4
            // = 2.37, which is `edge`, so the straight pieces join on and the rim keeps its width.
            var middle = Half - CornerRadius;
            outer = [new(Half, 0), .. MeshBuilder.Arc(middle, middle, CornerRadius, 0, 90, 8), new(0, Half)];
            inner = [new(edge, 0), .. MeshBuilder.Arc(middle, middle, CornerRadius - RimWidth, 0, 90, 8), new(0, edge)];
            Fan(builder, inner);
        }
        AddRim(builder, inner, outer);
    }

    /// <summary>
    /// Each pair of neighbouring points makes a triangle with the middle of the cell, so three
    /// points give two. The border must run from the x side to the z side, and each point must be
    /// in plain view of the middle.
    /// </summary>
    private static void Fan(MeshBuilder builder, Vector2[] border)
    {
        for (var i = 0; i + 1 < border.Length; i++)
            builder.Triangle(Vector3.Zero, At(border[i + 1], 0), At(border[i], 0), Color(Grass));
    }

    /// <summary>Both lines run the same way, with the middle of the cell to their left.</summary>
    private static void AddRim(MeshBuilder builder, Vector2[] inner, Vector2[] outer)
    {
        // Points are paired by index, so both lines need the same number of them.
        for (var i = 0; i + 1 < inner.Length; i++)
        {
            void Strip(Vector2 a, float aHeight, Vector2 b, float bHeight, Vector2 c, Vector2 d, Paint paint) =>
                builder.Quad(At(a, aHeight), At(d, aHeight), At(c, bHeight), At(b, bHeight), Color(paint));
            var (a, b, c, d) = (inner[i], outer[i], outer[i + 1], inner[i + 1]);
            var (bevelA, bevelD) = (Vector2.Lerp(a, b, 0.12f), Vector2.Lerp(d, c, 0.12f));
            Strip(a, 0, bevelA, RimHeight, bevelD, d, Rim);
            Strip(bevelA, RimHeight, b, RimHeight, c, bevelD, Rim);
            // The outer line has shrunk to a point, as at an inner corner, so there is no edge for
            // a cliff or water to hang from.
            if (b == c)
                continue;
            // Passing the same place for the top and the bottom makes a strip upright. Each of the
            // three starts at the height where the one above it ends.
            Strip(b, RimHeight, b, -0.28f, c, c, RimSide);
            Strip(b, -0.28f, b, -0.75f, c, c, Soil);
            Strip(b, -0.75f, b, -1.6f, c, c, Earth);
            var (foamB, foamC) = (Outwards(a, b, 0.22f), Outwards(d, c, 0.22f));
            var (shallowB, shallowC) = (Outwards(a, b, 1.15f), Outwards(d, c, 1.15f));
            // The water lies above the cliff's foot at -1.6, so the cliff reaches below it and no
            // gap shows. The shallow band starts where the foam ends, a hundredth lower.
            Strip(b, -1.22f, foamB, -1.22f, foamC, c, Foam);
            Strip(foamB, -1.23f, shallowB, -1.235f, shallowC, foamC, Shallow);
        }
    }

    /// <summary>
    /// The distance counts from the outer point. The two points must differ, as a zero vector can't
    /// be normalised.
    /// </summary>
    private static Vector2 Outwards(Vector2 inner, Vector2 outer, float by) => outer + Vector2.Normalize(outer - inner) * by;
    private static Vector3 At(Vector2 place, float height) => new(place.X, height, place.Y);
    private static uint Color(Paint paint) => paint.Pack();
}
