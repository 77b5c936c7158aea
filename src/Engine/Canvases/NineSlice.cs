/*
 * Draws a sprite as a grid of three by three cells, so that its corners aren't stretched with the
 * rectangle. Draw grows the place by the sprite's bleed and works out matching cuts for the
 * rectangle and the texture. It hands each cell to DrawCell, which trims it to Visible and picks
 * the matching piece of texture.
 */
using System.Numerics;
using Nelvora.Engine.Drawing;

namespace Nelvora.Engine.Canvases;

/// <summary>A sprite whose borders keep their size in any rectangle. It can be cut off without squashing them.</summary>
public readonly record struct NineSlice(Sprite Sprite, Rect Place)
{
    /// <summary>How large the borders are drawn.</summary>
    public float BorderScale { get; init; } = 1;
    public bool HasCenter { get; init; } = true;

    /// <summary>If set, only this part is drawn.</summary>
    public Rect? Visible { get; init; }

    public void Draw(Brush brush, Color tint, bool additive = false)
    {
        var (sprite, bleed, part) = (Sprite, Sprite.Bleed, brush.PartOf(Sprite));
        var outer = Place.Grow(bleed);
        var full = sprite.Size + new Vector2(2 * bleed);
        var border = sprite.Border * BorderScale;
        // If there isn't enough room for the borders, they shrink instead of overlapping.
        var (left, right) = Shrink(border.X + bleed, border.Z + bleed, outer.Width);
        var (top, bottom) = Shrink(border.Y + bleed, border.W + bleed, outer.Height);
        Span<float> xs = [outer.X, outer.X + left, outer.Max.X - right, outer.Max.X];
        // Runs from top to bottom, against the y axis, so that row 0 meets the top of the texture
        // in vs.
        Span<float> ys = [outer.Max.Y, outer.Max.Y - top, outer.Y + bottom, outer.Y];
        // BorderScale is left out here: it changes how large a border is drawn, not which part of
        // the texture it shows.
        Span<float> us = [0, (sprite.Border.X + bleed) / full.X, 1 - (sprite.Border.Z + bleed) / full.X, 1];
        Span<float> vs = [0, (sprite.Border.Y + bleed) / full.Y, 1 - (sprite.Border.W + bleed) / full.Y, 1];
        for (var i = 0; i < 9; i++)
        {
            var (x, y) = (i % 3, i / 3);
            if (i == 4 && !HasCenter)
                continue;
            var cell = Rect.Between(new Vector2(xs[x], ys[y + 1]), new Vector2(xs[x + 1], ys[y]));
            DrawCell(brush, part, cell, new Vector2(us[x], vs[y]), new Vector2(us[x + 1], vs[y + 1]), tint, additive);
        }
    }

    private void DrawCell(Brush brush, TexturePart part, Rect cell, Vector2 from, Vector2 to, Color tint, bool additive)
    {
        var (min, max) = Visible is { } visible
            ? (Vector2.Max(cell.Min, visible.Min), Vector2.Min(cell.Max, visible.Max))
            : (cell.Min, cell.Max);
        // Also skips cells without width or height, which would otherwise divide by zero below.
        if (min.X >= max.X || min.Y >= max.Y)
            return;
        // The texture's rows run down.
        var start = new Vector2(min.X - cell.X, cell.Max.Y - max.Y) / cell.Size;
        // If a cell from y 0 to 10 is cut to 0 to 4, start.Y is 0.6 and end.Y is 1: the lowest 40%
        // of its texture is drawn, unsquashed.
        var end = new Vector2(max.X - cell.X, cell.Max.Y - min.Y) / cell.Size;
        var span = part.Max - part.Min;
        var (first, last) = (part.Min + span * (from + (to - from) * start), part.Min + span * (from + (to - from) * end));
        brush.Draw(new TexturePart(part.Texture, first, last), Rect.Between(min, max), tint, tint, additive);
    }

    /// <summary>
    /// Both shrink by the same factor: 40 and 20 in a room of 30 become 20 and 10.
    /// </summary>
    private static (float, float) Shrink(float first, float second, float room) =>
        first + second <= room ? (first, second) : (room * first / (first + second), room * second / (first + second));
}
