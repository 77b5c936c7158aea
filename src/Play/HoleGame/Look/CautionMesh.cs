using System.Numerics;
using Modules.HoleGame.Runtime.ModularSurface.Data;
using Nelvora.Engine;
using Nelvora.Engine.Boards;
using Kind = Modules.HoleGame.Runtime.ModularSurface.Data.ModularSurfaceItemConfigType;

namespace Nelvora.Game.HoleGame.Look;

/// <summary>Moving platforms and the striped lines beside their ways.</summary>
internal static class CautionMesh
{
    private const float Half = ModularSurfaceConst.HalfUnitSize, Width = 0.42f;

    private static readonly Paint Stripes = Paint.Ground(Color.Hex("FFD23A"), GroundPattern.Caution);

    /// <summary>A line runs along each side on which a platform passes; unturned these lie below first.</summary>
    public static MeshData Lines(Kind type)
    {
        var builder = new MeshBuilder();
        foreach (var (right, far) in Sides(type))
        {
            var middle = new Vector2(right, far) * (Half - 0.62f - Width / 2);
            var size = right == 0 ? new Vector2(2 * Half - 0.5f, Width) : new Vector2(Width, 2 * Half - 0.5f);
            builder.At(middle.X, 0.03f, middle.Y).Flat(MeshBuilder.RoundedRectangle(size.X, size.Y, 0.1f, 2), Stripes);
        }
        return builder.Build();
    }

    /// <summary>A strip of them, which lead away from the viewer, so long on either side of the piece's middle.</summary>
    public static MeshData Arrows(float near, float far) =>
        new MeshBuilder().At(0, 0.066f, (far - near) / 2).Flat(MeshBuilder.RoundedRectangle(2.6f, near + far, 0.01f, 1), Paint.Ground(Color.Hex("55587A"), GroundPattern.Belt)).Build();

    /// <summary>Planks on a frame that floats level with the floor. They lead away from the viewer however the piece is turned.</summary>
    public static MeshData Raft(Kind type, int angle)
    {
        var builder = new MeshBuilder();
        var (sin, cos) = ((int)MathF.Round(MathF.Sin(angle * MathF.PI / 180)), (int)MathF.Round(MathF.Cos(angle * MathF.PI / 180)));
        bool IsJoined(int right, int far) => PieceShapes.IsJoined(type, right * cos - far * sin, right * sin + far * cos);
        Vector2[] outline = [.. PieceShapes.Outline(type, 0.1f, 0.7f).Select(point => new Vector2(point.X * cos + point.Y * sin, point.Y * cos - point.X * sin))];
        PieceShapes.Raise(builder, outline, -0.9f, 0.1f, GroundPaint.Plain("8F5B33"), GroundPaint.Plain("7A4A28"));
        const int planks = 6;
        const float width = 2 * Half / planks;
        var (near, far) = (IsJoined(0, -1) ? Half : Half - 0.34f, IsJoined(0, 1) ? Half : Half - 0.34f);
        for (var i = 0; i < planks; i++)
        {
            var isOuter = i == 0 && !IsJoined(-1, 0) || i == planks - 1 && !IsJoined(1, 0);
            var cut = isOuter ? 0.3f : 0;
            builder.At(-Half + width * (i + 0.5f) + (i == 0 ? cut : -cut) / 2, 0.112f, (far - near) / 2)
                .Flat(MeshBuilder.RoundedRectangle(width - 0.07f - cut, near + far - 0.02f, 0.08f, 2), GroundPaint.Plain(i % 2 == 0 ? "E0A463" : "D4965A"));
        }
        return builder.Build();
    }

    private static IEnumerable<(int Right, int Far)> Sides(Kind type) => type switch
    {
        Kind.Side => [(0, -1)],
        Kind.SidesTwo => [(1, 0), (-1, 0)],
        Kind.OutCorner => [(0, -1), (-1, 0)],
        Kind.OutCornerTwo => [(0, -1), (1, 0), (-1, 0)],
        Kind.Full => [(0, 1), (0, -1), (1, 0), (-1, 0)],
        _ => [],
    };
}
