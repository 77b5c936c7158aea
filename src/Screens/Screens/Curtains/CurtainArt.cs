/*
 * Draws the curtains' pictures with Skia instead of loading them. Each property describes one
 * picture or a list of them, and all go through Bake, which hands a name, a size, a border and a
 * drawing callback to the sprite atlas. Patterns get their figures as paths from Star, Ring or
 * Crown, while gradients and cloth are made of filled rectangles. Nothing is kept here, so each
 * read of a property asks the atlas again.
 */
using Nelvora.Engine.Drawing;
using SkiaSharp;

namespace Modules.UI.Curtain.Scripts;

/// <summary>The pictures for the curtains.</summary>
public static class CurtainArt
{
    private const float Tile = 420;

    /// <summary>
    /// An alpha of 30 out of 255 lets the cloth behind the pattern show through.
    /// </summary>
    private static readonly SKColor Light = new(255, 255, 255, 30);

    public static Sprite Day => Gradient("curtain/day", "5B3BE0", "8E6BFF");
    public static Sprite Gold => Gradient("curtain/gold", "E0821B", "FFD04A");
    public static List<Sprite> Rows => [Pattern("curtain/stars", 0, Star), Pattern("curtain/holes", 0, Ring)];
    public static List<Sprite> Diagonals => [Pattern("curtain/slantedStars", 0.5f, Star), Pattern("curtain/slantedHoles", 0.5f, Ring)];
    public static Sprite Crowns => Pattern("curtain/crowns", 0.5f, Crown);

    /// <summary>A wing of cloth with a bright seam on both sides.</summary>
    public static Sprite Cloth => Bake("curtain/cloth", new Vector2(120), new Vector4(20, 1, 20, 1), static canvas =>
    {
        // The same colour twice makes a flat fill. The seams are drawn over it, 14 wide and thus
        // inside the border of 20, so slicing keeps their width when the wing is stretched.
        Fill(canvas, new SKRect(0, 0, 120, 120), "7450E6", "7450E6");
        Fill(canvas, new SKRect(0, 0, 14, 120), "FFD23A", "FFD23A");
        Fill(canvas, new SKRect(106, 0, 120, 120), "FFD23A", "FFD23A");
    });

    private static Sprite Gradient(string name, string top, string bottom) =>
        Bake(name, new Vector2(16, 512), default, canvas => Fill(canvas, new SKRect(0, 0, 16, 512), top, bottom));

    /// <summary>Two figures to a tile, the second one lower by a share of it.</summary>
    private static Sprite Pattern(string name, float slant, Func<float, float, float, SKPath> figure) =>
        Bake(name, new Vector2(Tile), default, canvas =>
        {
            using var paint = new SKPaint { Color = Light, IsAntialias = true };
            for (var i = 0; i < 4; i++)
            {
                // The tile is split into four quarters of 210, with centres at 105 and 315.
                // Without a slant all four are filled, with sizes 74, 50, 50 and 74. With one,
                // only (105, 105) and (315, 315) remain, both of size 74. Only whether slant is
                // above zero counts, not its amount. No figure reaches further than 1.1 * 74 =
                // 81.4 from its centre, so none is cut at the tile's edge.
                var (column, row) = (i % 2, i / 2);
                if (slant > 0 && column != row)
                    continue;
                using var path = figure((column + 0.5f) * Tile / 2, (row + 0.5f) * Tile / 2, i % 3 == 0 ? 74 : 50);
                canvas.DrawPath(path, paint);
            }
        });

    private static SKPath Star(float x, float y, float size)
    {
        var points = new SKPoint[10];
        for (var i = 0; i < 10; i++)
        {
            // Ten steps of 36 degrees, starting straight up, since y grows downwards. Even points
            // are tips, odd ones the notches between them.
            var (sin, cos) = MathF.SinCos(i * MathF.PI / 5);
            var reach = i % 2 == 0 ? size : size * 0.52f;
            points[i] = new SKPoint(x + sin * reach, y - cos * reach);
        }
        return Polygon(points);
    }

    private static SKPath Ring(float x, float y, float size)
    {
        // With the even-odd rule, the area inside both circles counts as outside, which leaves the
        // middle open.
        using var builder = new SKPathBuilder { FillType = SKPathFillType.EvenOdd };
        builder.AddCircle(x, y, size);
        builder.AddCircle(x, y, size * 0.6f);
        return builder.Detach();
    }

    private static SKPath Crown(float x, float y, float size) => Polygon(
    [
        new(x - size, y + size * 0.7f), new(x - size * 1.1f, y - size * 0.5f), new(x - size * 0.45f, y), new(x, y - size * 0.8f),
        new(x + size * 0.45f, y), new(x + size * 1.1f, y - size * 0.5f), new(x + size, y + size * 0.7f),
    ]);

    private static SKPath Polygon(SKPoint[] points)
    {
        // Needs at least one point. The loop's first line leads from the start to itself and adds
        // nothing to the shape. Detach hands the path to the caller, who has to dispose of it, as
        // Pattern does.
        using var builder = new SKPathBuilder();
        builder.MoveTo(points[0]);
        foreach (var point in points)
            builder.LineTo(point);
        builder.Close();
        return builder.Detach();
    }

    private static void Fill(SKCanvas canvas, SKRect place, string top, string bottom)
    {
        // Both ends have the same x, so the colours run straight down, from the rectangle's own
        // top to its bottom.
        using var shader = SKShader.CreateLinearGradient(
            new SKPoint(0, place.Top), new SKPoint(0, place.Bottom), [SKColor.Parse(top), SKColor.Parse(bottom)], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = shader };
        canvas.DrawRect(place, paint);
    }

    private static Sprite Bake(string name, Vector2 size, Vector4 border, Action<SKCanvas> draw) =>
        GameHost.Current.Part<SpriteAtlas>().Bake(name, size, 0, border, draw);
}
