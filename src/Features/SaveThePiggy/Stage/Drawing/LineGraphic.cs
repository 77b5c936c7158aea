using Nelvora.Engine;
using Nelvora.Engine.Drawing;
using Nelvora.Game.Presentation.Theme;

namespace Quillfen.Nelvora.SaveThePiggy.Runtime.View.Drawing;

/// <summary>One layer of a line. A thinner layer in another colour on top makes the line look round.</summary>
/// <param name="Width">In the graphic's own units.</param>
/// <param name="Color">The colour of the whole layer.</param>
/// <param name="Shift">The distance from the line's middle.</param>
internal readonly record struct LineCoat(float Width, Color Color, Vector2 Shift = default);

/// <summary>A line through any points, with round bends and ends.</summary>
internal sealed class LineGraphic(params LineCoat[] coats) : Graphic
{
    public List<Vector2> Points { get; } = [];

    /// <summary>True if its end meets its beginning.</summary>
    public bool IsClosed { get; init; }

    /// <summary>0 for a whole line; otherwise only dots, so far apart.</summary>
    public float DotDistance { get; init; }

    private static Sprite Dot => GameHost.Current.Part<SpriteAtlas>().Bake(
        "lineDot", new Vector2(60), 0, default, static canvas => canvas.Oval(30, 30, 60, 60, Paints.Plain(Color.White)));

    protected override void Draw(Brush brush)
    {
        foreach (var coat in coats)
        {
            if (DotDistance > 0)
                DrawDots(brush, coat);
            else
                DrawWhole(brush, coat);
        }
    }

    private void DrawWhole(Brush brush, LineCoat coat)
    {
        for (var i = 0; i < Points.Count; i++)
        {
            DrawDot(brush, Points[i], coat);
            if (i + 1 < Points.Count || IsClosed)
                DrawPiece(brush, Points[i] + coat.Shift, Points[(i + 1) % Points.Count] + coat.Shift, coat);
        }
    }

    private void DrawDots(Brush brush, LineCoat coat)
    {
        var left = 0f;
        for (var i = 0; i + 1 < Points.Count; i++)
        {
            var length = Vector2.Distance(Points[i], Points[i + 1]);
            for (; left <= length; left += DotDistance)
                DrawDot(brush, Vector2.Lerp(Points[i], Points[i + 1], length > 0 ? left / length : 0), coat);
            left -= length;
        }
    }

    private void DrawDot(Brush brush, Vector2 place, LineCoat coat)
    {
        var half = new Vector2(coat.Width / 2);
        brush.Draw(Dot, Rect.Between(place + coat.Shift - half, place + coat.Shift + half), coat.Color * Tint);
    }

    private void DrawPiece(Brush brush, Vector2 from, Vector2 to, LineCoat coat)
    {
        if (from == to)
            return;
        var way = Vector2.Normalize(to - from);
        // The last pixel on each side fades out, since nothing else smooths a diagonal edge.
        var (half, soft) = (coat.Width / 2, 0.5f / brush.PixelsPerUnit);
        var side = new Vector2(-way.Y, way.X);
        var (inner, outer) = (side * MathF.Max(half - soft, 0), side * (half + soft));
        var part = brush.PartOf(brush.Atlas.White);
        var (middle, color) = ((part.Min + part.Max) / 2, brush.Pack(coat.Color * Tint));
        brush.Draw(part.Texture, (from - inner, middle), (from + inner, middle), (to + inner, middle), (to - inner, middle), color, color);
        foreach (var sign in (ReadOnlySpan<int>)[-1, 1])
            brush.Draw(
                part.Texture, (from + sign * inner, middle, color), (from + sign * outer, middle, 0),
                (to + sign * outer, middle, 0), (to + sign * inner, middle, color));
    }
}
