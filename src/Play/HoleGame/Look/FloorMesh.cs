using System.Numerics;
using Modules.HoleGame.Runtime.ModularSurface.Data;
using Nelvora.Engine.Boards;

namespace Nelvora.Game.HoleGame.Look;

/// <summary>The colours of a floor from its top down to the water.</summary>
public sealed record GroundPaint(Paint Top, Paint Rim, Paint RimSide, Paint Soil, Paint Earth, Paint Shallow, Paint Foam)
{
    public static readonly GroundPaint Grass = new(
        Paint.Ground(Engine.Color.Hex("87D15B"), GroundPattern.Grass), Plain("AEE46A"), Plain("8CC94E"), Plain("DCA668"), Plain("B9824F"), Surf("3FD0E6"), Surf("F2FFFB"));

    public static Paint Plain(string hex) => Paint.Ground(Engine.Color.Hex(hex), GroundPattern.Plain);
    private static Paint Surf(string hex) => Paint.Ground(Engine.Color.Hex(hex), GroundPattern.Surf);
}

/// <summary>
/// The ground of a board: square cells with a rim of lighter grass, rounded corners and a cliff down to the water.
/// Each quarter of a cell is built for itself; what it looks like depends on three neighbours.
/// </summary>
public static class FloorMesh
{
    public const float CellSize = ModularSurfaceConst.UnitSize;

    /// <summary>Neighbours overlap a little, or the water would shine through between them as a thin line.</summary>
    private const float Half = CellSize / 2 + 0.005f;

    private const float RimWidth = 0.5f, RimHeight = 0.13f, RoundCorner = 1.9f, SharpCorner = 0.8f;

    private const float SurfWidth = 1.9f, SurfHeight = -1.2f, SurfEnd = -1.24f;

    /// <summary>The rim stands higher than the ground within it.</summary>
    private const float Shade = 0.6f, ShadeHeight = 0.01f;

    /// <summary>Cells by their numbers along x and z; the middle of 0, 0 is the world's origin.</summary>
    public static List<MeshData> Build(IReadOnlySet<(int X, int Z)> cells)
    {
        var meshes = new List<MeshData>();
        // So many that a mesh never holds too many corners.
        foreach (var part in cells.Chunk(60))
        {
            var builder = new MeshBuilder();
            foreach (var (x, z) in part)
                AddCell(builder, new Vector3(x * CellSize, 0, z * CellSize), (right, far) => cells.Contains((x + right, z + far)), GroundPaint.Grass, RoundCorner);
            meshes.Add(builder.Build());
        }
        return meshes;
    }

    /// <summary>One piece of a modular floor, unturned.</summary>
    public static MeshData Piece(ModularSurfaceItemConfigType type, GroundPaint paint)
    {
        var builder = new MeshBuilder();
        if (type == ModularSurfaceItemConfigType.InCorner)
            AddBend(builder, new(Half, Half), paint);
        else
            AddCell(builder, Vector3.Zero, (right, far) => PieceShapes.IsJoined(type, right, far), paint, type == ModularSurfaceItemConfigType.OutCorner ? SharpCorner : RoundCorner);
        // No other piece joins the rim of a round corner to one that turns off beside it.
        if (type == ModularSurfaceItemConfigType.OutCornerRound)
        {
            builder.At(0, 0, 0);
            AddBend(builder, new(-Half, Half), paint);
            AddBend(builder, new(Half, -Half), paint);
        }
        return builder.Build();
    }

    /// <summary>The rim round the water's corner, on the cell to the left of it and below.</summary>
    private static void AddBend(MeshBuilder builder, Vector2 corner, GroundPaint paint) =>
        AddRim(builder, [.. MeshBuilder.Arc(corner.X, corner.Y, RimWidth, 270, 180, 5)], [.. Enumerable.Repeat(corner, 6)], paint);

    /// <summary>A round piece of land by itself.</summary>
    public static MeshData Islet(float radius, GroundPaint paint)
    {
        var builder = new MeshBuilder();
        Vector2[] Coast(float away) => [.. MeshBuilder.Arc(0, 0, 1, 0, 360, 36).Select((way, i) => way * (radius * (1 + 0.07f * MathF.Sin(i / 36f * 3 * MathF.Tau)) - away))];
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

    /// <summary>Seen from the middle of the cell towards x and z.</summary>
    private static void AddQuarter(MeshBuilder builder, bool beside, bool beyond, bool across, GroundPaint paint, float corner)
    {
        Vector2[] outer, inner;
        if (beside && beyond && across)
        {
            Fan(builder, paint.Top, new(Half, 0), new(Half, Half), new(0, Half));
            return;
        }
        var edge = Half - RimWidth;
        if (beside && beyond)
        {
            inner = [.. MeshBuilder.Arc(Half, Half, RimWidth, 270, 180, 5)];
            outer = [.. inner.Select(_ => new Vector2(Half, Half))];
            Fan(builder, paint.Top, [new(Half, 0), .. inner, new(0, Half)]);
        }
        else if (beyond)
        {
            (inner, outer) = ([new(edge, 0), new(edge, Half)], [new(Half, 0), new(Half, Half)]);
            Fan(builder, paint.Top, [.. inner, new(0, Half)]);
        }
        else if (beside)
        {
            (inner, outer) = ([new(Half, edge), new(0, edge)], [new(Half, Half), new(0, Half)]);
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
        AddEnds(builder, beside, beyond, edge, paint.RimSide);
    }

    private static void Fan(MeshBuilder builder, Paint paint, params Vector2[] border)
    {
        for (var i = 0; i + 1 < border.Length; i++)
            builder.Triangle(Vector3.Zero, At(border[i + 1], 0), At(border[i], 0), paint.Pack());
    }

    /// <summary>Seen only where the neighbour has no rim that goes on.</summary>
    private static void AddEnds(MeshBuilder builder, bool beside, bool beyond, float edge, Paint paint)
    {
        if (beyond && !beside)
            builder.Quad(new(edge, 0, Half), new(Half, 0, Half), new(Half, RimHeight, Half), new(edge, RimHeight, Half), paint.Pack());
        else if (beside && !beyond)
            builder.Quad(new(Half, 0, Half), new(Half, 0, edge), new(Half, RimHeight, edge), new(Half, RimHeight, Half), paint.Pack());
    }

    /// <summary>Both lines run the same way, with the middle of the cell to their left.</summary>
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

    /// <summary>From the land, of which two corners are given, to where it ends; where two meet, what is nearer to the land is higher.</summary>
    public static void AddSurf(MeshBuilder builder, Vector2 land, Vector2 sea, Vector2 nextSea, Vector2 nextLand, GroundPaint paint)
    {
        var (near, far) = (paint.Foam.Pack(), paint.Shallow.Pack());
        builder.Triangle(At(land, SurfHeight), At(nextLand, SurfHeight), At(nextSea, SurfEnd), near, near, far);
        builder.Triangle(At(land, SurfHeight), At(nextSea, SurfEnd), At(sea, SurfEnd), near, far, far);
    }

    private static Vector2 Outwards(Vector2 inner, Vector2 outer, float by) => outer + Vector2.Normalize(outer - inner) * by;
    private static Vector3 At(Vector2 place, float height) => new(place.X, height, place.Y);
}
