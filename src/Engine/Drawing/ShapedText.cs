namespace Nelvora.Engine.Drawing;

/// <summary>A text whose characters have become glyphs, for a size of 1: it can be laid out at any size and width.</summary>
public sealed class ShapedText
{
    internal readonly record struct Run(int Start, int End, int FirstGlyph, int GlyphCount, FontFace Face, byte Level);

    private readonly FontChain _fonts;
    private readonly byte[] _levels;

    /// <param name="source">With tags.</param>
    /// <param name="fonts">The fonts of its letters.</param>
    /// <param name="baseSize">The size to which sizes in tags refer.</param>
    /// <param name="readsFromRight">The page around it does.</param>
    public ShapedText(string source, FontChain fonts, float baseSize, bool readsFromRight = false)
    {
        _fonts = fonts;
        ReadsFromRight = readsFromRight;
        Source = Markup.Parse(source, baseSize);
        IsRightToLeft = Bidi.IsRightToLeft(Source.Text, readsFromRight);
        _levels = Bidi.Levels(Source.Text, IsRightToLeft);
        Glyphs = new List<ShapedGlyph>(Source.Text.Length);
        Advances = new float[Source.Text.Length];
        for (int start = 0, end; start < Source.Text.Length; start = end)
            Shape(start, end = EndOfRun(start));
    }

    public Markup Source { get; }
    public bool IsRightToLeft { get; }

    /// <summary>True if its lines begin at the right, including numbers.</summary>
    public bool ReadsFromRight { get; }
    internal List<Run> Runs { get; } = [];
    internal List<ShapedGlyph> Glyphs { get; }

    /// <summary>The width of each character at size 1.</summary>
    internal float[] Advances { get; }

    private void Shape(int start, int end)
    {
        var text = Source.Text;
        var first = Glyphs.Count;
        var isLetter = text[start] is not (Markup.Picture or '\n');
        // Inline pictures aren't in any typeface. Searching for them would open all files.
        var face = isLetter ? FaceAt(start) : _fonts.Face(0);
        if (!isLetter)
            Glyphs.Add(new ShapedGlyph(0, start, text[start] == '\n' ? 0 : 1.1f, 0, 0));
        else
            face.Shape(text, start, end - start, (_levels[start] & 1) == 1, Glyphs);
        Runs.Add(new Run(start, end, first, Glyphs.Count - first, face, _levels[start]));
        for (var i = first; i < Glyphs.Count; i++)
            Advances[Glyphs[i].Cluster] += Glyphs[i].Advance * Source.StyleAt(Glyphs[i].Cluster).Size;
    }

    /// <summary>A run has one face, one direction and one style.</summary>
    private int EndOfRun(int start)
    {
        var text = Source.Text;
        var end = start + LengthAt(start);
        if (text[start] is Markup.Picture or '\n')
            return end;
        var face = FaceAt(start);
        while (end < text.Length && text[end] is not (Markup.Picture or '\n') && _levels[end] == _levels[start]
            && Source.StyleAt(end) == Source.StyleAt(start) && (IsShared(text[end]) ? face.Has(text[end]) : FaceAt(end) == face))
            end += LengthAt(end);
        return end;
    }

    /// <summary>Spaces and marks stay with the letters before them.</summary>
    private static bool IsShared(char character) => character == ' ' || char.IsPunctuation(character);

    private int LengthAt(int index) => index + 1 < Source.Text.Length && char.IsSurrogatePair(Source.Text, index) ? 2 : 1;

    private FontFace FaceAt(int index) =>
        _fonts.Pick(LengthAt(index) == 2 ? char.ConvertToUtf32(Source.Text, index) : Source.Text[index]);
}
