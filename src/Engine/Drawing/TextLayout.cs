using System.Numerics;

namespace Nelvora.Engine.Drawing;

/// <summary>One glyph or inline picture in its place: x from the left edge, y up from the top edge, on the baseline.</summary>
public readonly record struct PlacedGlyph(FontFace Face, ushort Id, int Character, Vector2 Place, float Size, float Advance, MarkupStyle Style);

public readonly record struct TextLine(int Start, int End, float Left, float Width, float Baseline, float Height);

/// <summary>A text at its final size, with the place of each character. It needs no window.</summary>
public sealed class TextLayout
{
    private const float LineHeight = 1.16f, BaselineShare = 0.82f;

    /// <summary>A text with more lines is meant to be read, and there a short last line is no fault.</summary>
    private const int MostFullLines = 4;

    public string Text { get; }
    public Vector2 Size { get; }
    public List<PlacedGlyph> Glyphs { get; }
    public List<TextLine> Lines { get; } = [];

    /// <summary>Some word is wider than the lines.</summary>
    public bool CutsWords { get; }

    public static TextLayout Build(
        string markup, FontChain fonts, float size, float maxWidth = float.PositiveInfinity, TextAlign align = TextAlign.Center) =>
        new(new ShapedText(markup, fonts, size), size, maxWidth, align);

    /// <summary>Aligned within the width, or within the widest line if the width isn't limited.</summary>
    public TextLayout(ShapedText shape, float size, float maxWidth, TextAlign align)
    {
        Text = shape.Source.Text;
        Glyphs = new List<PlacedGlyph>(shape.Glyphs.Count);
        var breaker = new LineBreaker(Text, shape.Advances);
        var broken = breaker.Break(maxWidth / size);
        if (align == TextAlign.Center)
            broken = breaker.Even(breaker.BySentence(broken, maxWidth / size));
        else if (broken.Count <= MostFullLines)
            broken = breaker.Full(breaker.BySentence(broken, maxWidth / size));
        CutsWords = broken.Exists(line => breaker.CutsWordAt(line.End));
        var widest = broken.Max(line => line.Width) * size;
        var room = float.IsFinite(maxWidth) ? Math.Max(maxWidth, widest) : widest;
        var y = 0f;
        foreach (var line in broken)
        {
            var height = size * LineHeight * LargestIn(shape, line);
            var width = line.Width * size;
            var left = (room - width) * LeftShare(align, shape.IsRightToLeft || shape.ReadsFromRight);
            var placed = new TextLine(line.Start, line.End, left, width, y - height * BaselineShare, height);
            Lines.Add(placed);
            Place(shape, placed, size);
            y -= height;
        }
        Size = new Vector2(widest, -y);
    }

    /// <summary>The box of a character: from the baseline's descent to the ascent. Empty for a hidden one.</summary>
    public Rect BoxOf(int character)
    {
        foreach (var glyph in Glyphs)
        {
            if (glyph.Character == character)
                return new Rect(glyph.Place.X, glyph.Place.Y - glyph.Size * 0.25f, glyph.Advance, glyph.Size);
        }
        return default;
    }

    /// <summary>The link under a point that is given like the glyphs' places.</summary>
    public string? LinkAt(Vector2 point)
    {
        foreach (var glyph in Glyphs)
        {
            if (glyph.Style.Link is { } link
                && new Rect(glyph.Place.X, glyph.Place.Y - glyph.Size * 0.3f, glyph.Advance, glyph.Size * 1.15f).Contains(point))
                return link;
        }
        return null;
    }

    // Left means where reading starts.
    private static float LeftShare(TextAlign align, bool rightToLeft) => align switch
    {
        TextAlign.Left => rightToLeft ? 1 : 0,
        TextAlign.Center => 0.5f,
        TextAlign.Right => rightToLeft ? 0 : 1,
    };

    private static float LargestIn(ShapedText shape, LineBreaker.Line line)
    {
        var largest = line.Start == line.End ? 1 : 0f;
        for (var i = line.Start; i < line.End; i++)
            largest = Math.Max(largest, shape.Source.StyleAt(i).Size);
        return largest;
    }

    private void Place(ShapedText shape, TextLine line, float size)
    {
        var x = line.Left;
        foreach (var run in VisualOrder(shape.Runs.FindAll(run => run.Start < line.End && run.End > line.Start)))
        {
            for (var i = run.FirstGlyph; i < run.FirstGlyph + run.GlyphCount; i++)
            {
                var glyph = shape.Glyphs[i];
                if (glyph.Cluster < line.Start || glyph.Cluster >= line.End || Hangs(glyph.Cluster, line))
                    continue;
                var style = shape.Source.StyleAt(glyph.Cluster);
                var glyphSize = size * style.Size;
                var place = new Vector2(x + glyph.OffsetX * glyphSize, line.Baseline + glyph.OffsetY * glyphSize);
                Glyphs.Add(new PlacedGlyph(run.Face, glyph.Id, glyph.Cluster, place, glyphSize, glyph.Advance * glyphSize, style));
                x += glyph.Advance * glyphSize;
            }
        }
    }

    /// <summary>A space at the line's end takes no room and isn't placed.</summary>
    private bool Hangs(int character, TextLine line)
    {
        for (var i = character; i < line.End; i++)
        {
            if (Text[i] is not (' ' or '\n'))
                return false;
        }
        return true;
    }

    /// <summary>Reverses each part of at least that level, beginning with the highest level.</summary>
    private static List<ShapedText.Run> VisualOrder(List<ShapedText.Run> runs)
    {
        for (var level = runs.Count == 0 ? 0 : runs.Max(run => run.Level); level > 0; level--)
        {
            for (int i = 0, end; i < runs.Count; i = end + 1)
            {
                for (end = i; end < runs.Count && runs[end].Level >= level; end++) { }
                runs.Reverse(i, end - i);
            }
        }
        return runs;
    }
}
