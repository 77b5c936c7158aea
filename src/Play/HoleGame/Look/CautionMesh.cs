using Modules.HoleGame.Runtime.ModularSurface.Data;
using Nelvora.Engine;
using Nelvora.Engine.Boards;
using Kind = Modules.HoleGame.Runtime.ModularSurface.Data.ModularSurfaceItemConfigType;

namespace Nelvora.Game.HoleGame.Look;

/// <summary>Moving platforms and the candy canes beside their ways.</summary>
internal static class CautionMesh
{
    private const float Half = ModularSurfaceConst.HalfUnitSize, Width = 0.5f, Rim = 0.12f, ArrowWidth = 2.6f;

    /// <summary>Water between a platform and the land where it waits.</summary>
    private const float Gap = 0.3f;

    /// <summary>The width of a deck's rail, and how far its inner edge is from the edge of the cell.</summary>
    private const float Rail = 0.5f;
    public const float RaftEdge = Gap + Rail;

    /// <summary>The edge of a deck around a hole that is wider.</summary>
    public static readonly Brink RaftBrink = BrinkOf("FFFFFF", "E5484D"), CakeBrink = BrinkOf("FF8FBC", "E0A04E");

    /// <summary>How far the arrows of a boarding mark reach from its middle.</summary>
    public const float BoardingMarkReach = 1.5f;

    /// <summary>The lights of a boarding mark.</summary>
    public const int BoardingLights = 8;

    private static readonly Paint Stripes = Paint.Ground(Color.Hex("F4646E"), GroundPattern.Caution);
    private static readonly Paint CaneEdge = GroundPaint.Plain("D9485A");
    private static readonly Color BeltColour = Color.Hex("8FA6EE");

    /// <summary>From bottom to top: the shade around the lip, its light edge, the gap beside the band, and the band.</summary>
    private static readonly (float Inset, Paint Paint)[] BeltLayers =
        [(0.24f, GroundPaint.Plain("4A57A6")), (0.31f, GroundPaint.Plain("DDE6FF")), (0.46f, GroundPaint.Plain("5666B4")), (
            0.55f, Paint.Ground(BeltColour, GroundPattern.Plain))];

    /// <summary>A line along each side on which a platform passes. Without rotation, the lines begin at the lower side.</summary>
    public static MeshData Lines(Kind type)
    {
        var builder = new MeshBuilder();
        foreach (var (right, far) in Sides(type))
        {
            var middle = new Vector2(right, far) * (Half - 0.62f - Width / 2);
            var size = right == 0 ? new Vector2(2 * Half - 0.5f, Width) : new Vector2(Width, 2 * Half - 0.5f);
            builder.At(middle.X, 0.03f, middle.Y).Flat(MeshBuilder.RoundedRectangle(size.X, size.Y, Width / 2, 4), CaneEdge);
            builder.At(middle.X, 0.036f, middle.Y).Flat(MeshBuilder.RoundedRectangle(size.X - Rim, size.Y - Rim, (Width - Rim) / 2, 4), Stripes);
        }
        return builder.Build();
    }

    /// <summary>A band between two lips.</summary>
    public static MeshData Belt(Kind type)
    {
        var (builder, height) = (new MeshBuilder(), 0.034f);
        foreach (var (inset, paint) in BeltLayers)
        {
            builder.At(0, height, 0).Flat(PieceShapes.Outline(type, inset, 1.5f - inset), paint);
            height += 0.008f;
        }
        return builder.Build();
    }

    /// <summary>A strip of arrows that lead away from the viewer. It reaches this far towards the viewer and away, from the piece's middle.</summary>
    public static MeshData Arrows(float near, float far) =>
        new MeshBuilder()
            .At(0, 0.066f, (far - near) / 2)
            .Flat(MeshBuilder.RoundedRectangle(ArrowWidth, near + far, 0.01f, 1), Paint.Ground(BeltColour, GroundPattern.Belt))
            .Build();

    /// <summary>
    /// The arrows come from the viewer and turn right or left, around the mesh's own middle. That is the corner around which the belt bends.
    /// </summary>
    public static MeshData BentArrows(bool isRight)
    {
        var from = BendStart(isRight);
        Vector2[] outline = [.. MeshBuilder.Arc(0, 0, Half + ArrowWidth / 2, from, from + 90, 10), .. MeshBuilder.Arc(
            0, 0, Half - ArrowWidth / 2, from + 90, from, 10)];
        return new MeshBuilder().At(0, 0.066f, 0).Flat(outline, Paint.Ground(BeltColour, GroundPattern.BeltBend)).Build();
    }

    /// <summary>
    /// The lip around the corner of a bend, with the same middle as its arrows. Each layer ends where the next one begins on the straight part.
    /// </summary>
    public static MeshData BentLip(bool isRight)
    {
        var (builder, from, height) = (new MeshBuilder(), BendStart(isRight), 0.064f);
        for (var layer = BeltLayers.Length - 1; layer > 0; layer--)
            builder.At(0, height += 0.002f, 0)
                .Flat([Vector2.Zero, .. MeshBuilder.Arc(0, 0, BeltLayers[layer].Inset, from, from + 90, 5)], BeltLayers[layer - 1].Paint);
        return builder.Build();
    }

    private static Brink BrinkOf(string top, string side) =>
        new(GroundPaint.Plain(top), GroundPaint.Plain(side), GroundPaint.Plain(side), GroundPaint.Plain(side), GroundPaint.Plain("F2FFFB"));

    private static int BendStart(bool isRight) => isRight ? 90 : 0;

    /// <summary>
    /// A ferry whose deck is level with the floor, and below the shades of its load. Its planks lead away from
    /// the viewer, however the piece is rotated.
    /// </summary>
    /// <param name="isLit">If true, its rim shines, since it is about to leave.</param>
    /// <param name="isCake">Sponge with icing around it and jam between its rows, in place of planks.</param>
    public static MeshData Raft(Kind type, int angle, bool isLit = false, bool isCake = false)
    {
        var builder = new MeshBuilder();
        var (sin, cos) = ((int)MathF.Round(MathF.Sin(angle * MathF.PI / 180)), (int)MathF.Round(MathF.Cos(angle * MathF.PI / 180)));
        bool IsJoined(int right, int far) => PieceShapes.IsJoined(type, right * cos - far * sin, right * sin + far * cos);
        Vector2[] Turned(IEnumerable<Vector2> points) =>
            [.. points.Select(point => new Vector2(point.X * cos + point.Y * sin, point.Y * cos - point.X * sin))];
        Vector2[] Outline(float inset) => Turned(PieceShapes.Outline(type, Gap + inset, 1.7f - inset));
        var (rim, deck, side) = isCake ? ("FF8FBC", "F9D98F", "E0A04E") : ("E5484D", "F4CF98", "E5484D");
        if (type == Kind.InCorner)
        {
            // Round the water's corner, over the straight rims of both neighbours.
            const float shore = Half - Gap, inland = shore - 0.56f, bend = 1.2f, height = 0.066f;
            Vector2[] Curve(float inset) => Turned(MeshBuilder.Arc(shore + bend, shore + bend, bend + inset, 270, 180, 8));
            void Band(float from, float to, string colour) =>
                builder.At(0, height, 0).Flat([.. Curve(from), .. Curve(to).Reverse()], GroundPaint.Plain(colour));
            Band(0, 0.2f, isLit ? "FFE23A" : "FFFFFF");
            Band(0.2f, Rail, isLit ? "FFE23A" : rim);
            builder.At(0, height, 0).Flat(
                [.. Turned([new(inland, shore + bend), new(inland, inland), new(shore + bend, inland)]), .. Curve(Rail)],
                GroundPaint.Plain(isLit ? "FFF1B8" : deck));
            PieceShapes.Wall(builder.At(0, 0, 0), Curve(0), -0.9f, height, GroundPaint.Plain(side));
            return builder.Build();
        }
        PieceShapes.Raise(builder, Outline(0), -0.9f, 0.03f, GroundPaint.Plain("FFFFFF"), GroundPaint.Plain(side));
        builder.At(0, 0.04f, 0).Flat(Outline(isLit ? 0 : 0.2f), GroundPaint.Plain(isLit ? "FFE23A" : rim));
        builder.At(0, 0.05f, 0).Flat(Outline(Rail), GroundPaint.Plain(isLit ? "FFF1B8" : deck));
        if (isCake)
        {
            AddCrumb(builder, IsJoined);
            return builder.Build();
        }
        const int planks = 6;
        for (var i = 1; i < planks; i++)
        {
            float End(int far) =>
                IsJoined(0, far) ? Half : Half - Gap - (i == 1 && !IsJoined(-1, 0) || i == planks - 1 && !IsJoined(1, 0) ? 0.95f : 0.5f);
            var (near, away) = (End(-1), End(1));
            builder.At(-Half + 2 * Half / planks * i, 0.06f, (away - near) / 2)
                .Flat(MeshBuilder.RoundedRectangle(0.07f, near + away, 0.03f, 1), GroundPaint.Plain("D9A866"));
        }
        foreach (var (right, far) in ((int, int)[])[(-1, -1), (1, -1), (-1, 1), (1, 1)])
        {
            if (!IsJoined(right, 0) && !IsJoined(0, far))
                AddLifebelt(builder.At((Half - Gap - 1.05f) * right, 0.07f, (Half - Gap - 1.05f) * far));
        }
        return builder.Build();
    }

    /// <summary>Leads from its hinge away from the viewer. Looks the same from above and below.</summary>
    public static MeshData Gangway(bool isCake)
    {
        const float width = 2, length = 1.5f, thickness = 0.04f;
        var (rim, deck, tread) = isCake ? ("FF8FBC", "FFF3D6", "EDBE6C") : ("FFFFFF", "F4CF98", "C98F50");
        var builder = new MeshBuilder();
        foreach (var (side, turn) in ((float, float)[])[(1, 0), (-1, 180)])
        {
            void Plate(float layer, float far, Vector2 size, string colour) =>
                builder.At(new Vector3(0, (thickness + layer) * side, length / 2 + far), new Vector3(turn, 0, 0))
                    .Flat(MeshBuilder.RoundedRectangle(size.X, size.Y, 0.06f, 2), GroundPaint.Plain(colour));
            Plate(0, 0, new Vector2(width, length), rim);
            Plate(0.01f, 0, new Vector2(width - 0.3f, length - 0.1f), deck);
            foreach (var far in (float[])[-0.45f, 0, 0.45f])
                Plate(0.02f, far, new Vector2(width - 0.45f, 0.1f), tread);
        }
        return builder.Build();
    }

    /// <summary>
    /// A ring of lights with a radius of 1. Like those of a belt, its arrows lead away from the viewer: into the ring, and on.
    /// </summary>
    /// <param name="lit">So many are on; the others have gone out clockwise from the far side.</param>
    public static MeshData BoardingMark(int lit, bool hasArrows, bool isCake)
    {
        const float inner = 0.78f, edge = 0.05f, step = 360f / BoardingLights, gap = 4;
        var (builder, light, dark) = (new MeshBuilder(), GroundPaint.Plain("FFFFFF"), GroundPaint.Plain(isCake ? "E8557F" : "E5484D"));
        void Band(float height, float from, float to, float low, float high, Paint paint) =>
            builder.At(0, height, 0).Flat([.. MeshBuilder.Arc(0, 0, high, from, to, 12), .. MeshBuilder.Arc(0, 0, low, to, from, 12)], paint);
        for (var from = 0; from < 360; from += 90)
            Band(0, from, from + 90, inner - edge, 1 + edge, dark);
        for (var i = BoardingLights - lit; i < BoardingLights; i++)
            Band(0.01f, 90 - step * (i + 1) + gap, 90 - step * i - gap, inner, 1, light);
        if (!hasArrows)
            return builder.Build();
        foreach (var (grown, height, paint) in ((float, float, Paint)[])[(edge, 0, dark), (0, 0.01f, light)])
        {
            foreach (var far in (float[])[edge - BoardingMarkReach, -0.45f, 0.15f, 1.12f])
                builder.At(0, height, far)
                    .Flat([new(-0.32f - 2 * grown, -grown), new(0.32f + 2 * grown, -grown), new(0, 0.3f + 1.4f * grown)], paint);
        }
        return builder.Build();
    }

    /// <summary>Small holes in the sponge, and half of the jam on each side where another row follows.</summary>
    private static void AddCrumb(MeshBuilder builder, Func<int, int, bool> isJoined)
    {
        const float jam = 0.28f;
        foreach (var (x, z, size) in ((float, float, float)[])[
            (-1.6f, 1.1f, 0.22f), (-0.7f, -1.3f, 0.16f), (0.2f, 0.9f, 0.14f), (0.9f, -0.4f, 0.22f),
            (1.7f, 1.3f, 0.16f), (-1.5f, -0.3f, 0.14f), (1.6f, -1.5f, 0.14f)])
            builder.At(x, 0.06f, z).Flat(MeshBuilder.RoundedRectangle(size * 1.5f, size, size / 2, 3), GroundPaint.Plain("EDBE6C"));
        AddTopping(builder);
        var (left, right) = (isJoined(-1, 0) ? Half : Half - Gap - 0.4f, isJoined(1, 0) ? Half : Half - Gap - 0.4f);
        foreach (var far in (int[])[-1, 1])
        {
            if (isJoined(0, far))
                builder.At((right - left) / 2, 0.065f, (Half - jam / 2) * far)
                    .Flat(MeshBuilder.RoundedRectangle(left + right, jam, 0.01f, 1), GroundPaint.Plain("E8557F"));
        }
    }

    /// <summary>Coloured sugar. Anything larger would look as if it could be swallowed.</summary>
    private static void AddTopping(MeshBuilder builder)
    {
        (float X, float Z, string Colour)[] sugar =
            [
                (-1.1f, 0.5f, "FFB3C8"), (0.6f, 1.5f, "FFFFFF"), (1.5f, 0.3f, "C9B4F5"), (0.1f, -0.4f, "A9DECB"),
                (-0.1f, -1.7f, "FFB3C8"), (-1.7f, -1.3f, "FFFFFF"), (1, -1.2f, "FFB3C8"),
            ];
        foreach (var (x, z, colour) in sugar)
            builder.At(new Vector3(x, 0.062f, z), new Vector3(0, 70 * x * z, 0))
                .Flat(MeshBuilder.RoundedRectangle(0.6f, 0.18f, 0.09f, 3), GroundPaint.Plain(colour));
    }

    private static void AddLifebelt(MeshBuilder builder)
    {
        var (red, white) = (GroundPaint.Plain("FF6B5E"), GroundPaint.Plain("FFFFFF"));
        builder.Lathe([new(0.46f, 0), new(0.4f, 0.1f), new(0.24f, 0.1f), new(0.18f, 0)], (turn, _) => (int)(turn * 8) % 2 == 0 ? red : white, 24);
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
