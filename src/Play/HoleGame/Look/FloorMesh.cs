using Modules.HoleGame.Runtime.ModularSurface.Data;
using Nelvora.Engine.Boards;

namespace Nelvora.Game.HoleGame.Look;

/// <summary>The colours of a floor from its top down to the water.</summary>
public sealed record GroundPaint(Paint Top, Paint Rim, Paint RimSide, Paint Soil, Paint Earth, Paint Shallow, Paint Foam)
{
    public static readonly GroundPaint Grass = new(
        Paint.Ground(Engine.Color.Hex("87D15B"), GroundPattern.Grass), Plain("AEE46A"),
        Plain("8CC94E"), Plain("DCA668"), Plain("B9824F"), Surf("3FD0E6"), Surf("F2FFFB"));

    public static Paint Plain(string hex) => Paint.Ground(Engine.Color.Hex(hex), GroundPattern.Plain);
    private static Paint Surf(string hex) => Paint.Ground(Engine.Color.Hex(hex), GroundPattern.Surf);
}

/// <summary>
/// The ground of a board: square cells with a rim of lighter grass, rounded corners and a cliff down to the water.
/// Each quarter of a cell is built for itself; what it looks like depends on three neighbours.
/// Where water cuts into the land, the two cells beside its corner share one bend, which the ground's own corner touches.
/// </summary>
public static class FloorMesh
{
    public const float CellSize = ModularSurfaceConst.UnitSize;

    /// <summary>Neighbours overlap a little, or the water would shine through between them as a thin line.</summary>
    private const float Half = CellSize / 2 + 0.005f;

    private const float RimWidth = 0.5f, RimHeight = 0.13f, RoundCorner = 1.9f, SharpCorner = 0.8f;

    /// <summary>The radius of the water's corners. The inner line of the rim just reaches the corner of the cells.</summary>
    public const float Bend = RimWidth * 2.41421f;

    private const float SurfWidth = 1.9f, SurfHeight = -1.2f, SurfEnd = -1.24f;

    /// <summary>The rim is higher than the ground inside it, and casts a shade.</summary>
    private const float Shade = 0.6f, ShadeHeight = 0.01f;

    /// <summary>Cells by their numbers along x and z; the middle of 0, 0 is the world's origin.</summary>
    public static List<MeshData> Build(IReadOnlySet<(int X, int Z)> cells)
    {
        var meshes = new List<MeshData>();
        // Limits the number of corners in each mesh.
        foreach (var part in cells.Chunk(60))
        {
            var builder = new MeshBuilder();
            foreach (var (x, z) in part)
                AddCell(
                    builder, new Vector3(x * CellSize, 0, z * CellSize),
                    (right, far) => cells.Contains((x + right, z + far)), GroundPaint.Grass, RoundCorner);
            meshes.Add(builder.Build());
        }
        return meshes;
    }

    /// <summary>One piece of a modular floor, unturned.</summary>
    /// <param name="bends">Corners at which its shore turns off round the water.</param>
    public static MeshData Piece(ModularSurfaceItemConfigType type, GroundPaint paint, params IReadOnlyList<(int Right, int Far)> bends)
    {
        var builder = new MeshBuilder();
        AddCell(
            builder, Vector3.Zero, (right, far) => right != 0 && far != 0 ? bends.Contains((right, far)) : PieceShapes.IsJoined(type, right, far),
            paint, type == ModularSurfaceItemConfigType.OutCorner ? SharpCorner : RoundCorner);
        return builder.Build();
    }

    /// <summary>A round piece of land by itself.</summary>
    public static MeshData Islet(float radius, GroundPaint paint)
    {
        var builder = new MeshBuilder();
        Vector2[] Coast(float away) =>
            [.. MeshBuilder.Arc(0, 0, 1, 0, 360, 36).Select((way, i) => way * (radius * (1 + 0.07f * MathF.Sin(i / 36f * 3 * MathF.Tau)) - away))];
        var inner = Coast(RimWidth * 0.8f);
        Fan(builder, paint.Top, inner);
        AddRim(builder, inner, Coast(0), paint);
        return builder.Build();
    }

    private static void AddCell(MeshBuilder builder, Vector3 place, Func<int, int, bool> isJoined, GroundPaint paint, float corner)
    {
        foreach (var right in (int[])[-1, 1])
        {
            foreach (var far in (int[])[-1, 1])
            {
                builder.At(place, default, new Vector3(right, 1, far));
                AddQuarter(builder, isJoined(right, 0), isJoined(0, far), isJoined(right, far), paint, corner);
            }
        }
    }

    /// <summary>Adds a quarter of a cell. Its neighbours are named as seen from the middle of the cell towards x and z.</summary>
    private static void AddQuarter(MeshBuilder builder, bool beside, bool beyond, bool across, GroundPaint paint, float corner)
    {
        Vector2[] outer, inner;
        if (beside && beyond)
        {
            Fan(builder, paint.Top, new(Half, 0), new(Half, Half), new(0, Half));
            return;
        }
        var edge = Half - RimWidth;
        if (beyond)
        {
            Vector2[] Line(float from) =>
                [new(Half - from, 0), .. across ? MeshBuilder.Arc(Half + Bend, Half - Bend, Bend + from, 180, 135, 4) : [new(Half - from, Half)]];
            inner = Line(RimWidth);
            outer = Line(0);
            Fan(builder, paint.Top, [.. inner, new(0, Half)]);
        }
        else if (beside)
        {
            Vector2[] Line(float from) =>
                [.. across ? MeshBuilder.Arc(Half - Bend, Half + Bend, Bend + from, 315, 270, 4) : [new(Half, Half - from)], new(0, Half - from)];
            inner = Line(RimWidth);
            outer = Line(0);
            Fan(builder, paint.Top, [new(Half, 0), .. inner]);
        }
        else
        {
            var middle = Half - corner;
            outer = [new(Half, 0), .. MeshBuilder.Arc(middle, middle, corner, 0, 90, 8), new(0, Half)];
            inner = [new(edge, 0), .. MeshBuilder.Arc(middle, middle, corner - RimWidth, 0, 90, 8), new(0, edge)];
            Fan(builder, paint.Top, inner);
        }
        AddRim(builder, inner, outer, paint);
        if (!across)
            AddEnds(builder, beside, beyond, edge, paint.RimSide);
    }

    private static void Fan(MeshBuilder builder, Paint paint, params Vector2[] border)
    {
        for (var i = 0; i + 1 < border.Length; i++)
            builder.Triangle(Vector3.Zero, At(border[i + 1], 0), At(border[i], 0), paint.Pack());
    }

    /// <summary>Adds the ends of the rim, which are seen only where the neighbour has no rim that goes on.</summary>
    private static void AddEnds(MeshBuilder builder, bool beside, bool beyond, float edge, Paint paint)
    {
        if (beyond && !beside)
            builder.Quad(new(edge, 0, Half), new(Half, 0, Half), new(Half, RimHeight, Half), new(edge, RimHeight, Half), paint.Pack());
        else if (beside && !beyond)
            builder.Quad(new(Half, 0, Half), new(Half, 0, edge), new(Half, RimHeight, edge), new(Half, RimHeight, Half), paint.Pack());
    }

    /// <summary>Both lines have the same direction, with the middle of the cell to their left.</summary>
    private static void AddRim(MeshBuilder builder, Vector2[] inner, Vector2[] outer, GroundPaint paint)
    {
        var (dark, light) = (Paint.Ground(Paint.Shade(0.75f), GroundPattern.Shade).Pack(), Paint.Ground(Paint.Shade(0), GroundPattern.Shade).Pack());
        for (var i = 0; i + 1 < inner.Length; i++)
        {
            void Strip(Vector2 a, float aHeight, Vector2 b, float bHeight, Vector2 c, Vector2 d, Paint paint) =>
                builder.Quad(At(a, aHeight), At(d, aHeight), At(c, bHeight), At(b, bHeight), paint.Pack());
            var (a, b, c, d) = (inner[i], outer[i], outer[i + 1], inner[i + 1]);
            var (bevelA, bevelD) = (Vector2.Lerp(a, b, 0.12f), Vector2.Lerp(d, c, 0.12f));
            Strip(a, 0, bevelA, RimHeight, bevelD, d, paint.Rim);
            Strip(bevelA, RimHeight, b, RimHeight, c, bevelD, paint.Rim);
            var (nearA, nearD) = (Outwards(b, a, Shade), Outwards(c, d, Shade));
            builder.Triangle(At(a, ShadeHeight), At(nearD, ShadeHeight), At(nearA, ShadeHeight), dark, light, light);
            builder.Triangle(At(a, ShadeHeight), At(d, ShadeHeight), At(nearD, ShadeHeight), dark, dark, light);
            if (b == c)
                continue;
            Strip(b, RimHeight, b, -0.28f, c, c, paint.RimSide);
            Strip(b, -0.28f, b, -0.75f, c, c, paint.Soil);
            Strip(b, -0.75f, b, -1.6f, c, c, paint.Earth);
            AddSurf(builder, b, Outwards(a, b, SurfWidth), Outwards(d, c, SurfWidth), c, paint);
        }
    }

    /// <summary>Draws surf from two corners of the land to the open sea. Where two strips meet, the one nearer to the land is higher.</summary>
    public static void AddSurf(MeshBuilder builder, Vector2 land, Vector2 sea, Vector2 nextSea, Vector2 nextLand, GroundPaint paint)
    {
        var (near, far) = (paint.Foam.Pack(), paint.Shallow.Pack());
        builder.Triangle(At(land, SurfHeight), At(nextLand, SurfHeight), At(nextSea, SurfEnd), near, near, far);
        builder.Triangle(At(land, SurfHeight), At(nextSea, SurfEnd), At(sea, SurfEnd), near, far, far);
    }

    private static Vector2 Outwards(Vector2 inner, Vector2 outer, float by) => outer + Vector2.Normalize(outer - inner) * by;
    private static Vector3 At(Vector2 place, float height) => new(place.X, height, place.Y);
}
