using HarfBuzzSharp;
using SkiaSharp;
using HarfFont = HarfBuzzSharp.Font;

namespace Nelvora.Engine.Drawing;

/// <summary>One typeface file: which characters it has, and how they join.</summary>
public sealed class FontFace : IDisposable
{
    /// <summary>Stands for a character that the typeface doesn't have. Drawn, it would be an empty box.</summary>
    internal const ushort Missing = 0;

    private readonly SKData _data;
    private readonly SKTypeface _typeface;
    private readonly SKFont _probe;
    private readonly Face _face;
    private readonly HarfFont _shaper;

    public FontFace(string file, int index)
    {
        Index = index;
        _data = Unpack(file);
        _typeface = SKTypeface.FromData(_data) ?? throw Broken(file);
        _probe = new SKFont(_typeface, 1000);
        using var tables = new Blob(_data.Data, (int)_data.Size, MemoryMode.ReadOnly);
        _face = new Face(tables, 0);
        _shaper = new HarfFont(_face);
        _shaper.SetScale(_typeface.UnitsPerEm, _typeface.UnitsPerEm);
        _shaper.SetFunctionsOpenType();
    }

    public int Index { get; }

    public bool Has(int codepoint) => _probe.ContainsGlyph(codepoint);

    /// <summary>Whether the character can be seen: spaces and a few others have no outline.</summary>
    public bool Draws(int codepoint)
    {
        using var outline = Has(codepoint) ? _probe.GetGlyphPath(_probe.GetGlyph(codepoint)) : null;
        return outline is { IsEmpty: false };
    }

    /// <summary>Font at a pixel size, for drawing; the caller disposes it.</summary>
    public SKFont At(float pixels) => new(_typeface, pixels) { Edging = SKFontEdging.Antialias, Hinting = SKFontHinting.None, Subpixel = true };

    /// <summary>Joins characters into glyphs, in the order in which they are seen; advances for a size of 1.</summary>
    internal void Shape(string text, int start, int length, bool rightToLeft, List<ShapedGlyph> glyphs)
    {
        using var buffer = new HarfBuzzSharp.Buffer { ContentType = ContentType.Unicode };
        buffer.AddUtf16(text, start, length);
        buffer.GuessSegmentProperties();
        buffer.Direction = rightToLeft ? Direction.RightToLeft : Direction.LeftToRight;
        _shaper.Shape(buffer);
        float em = _typeface.UnitsPerEm;
        var (infos, places) = (buffer.GlyphInfos, buffer.GlyphPositions);
        for (var i = 0; i < infos.Length; i++)
        {
            // Some letters would come so near that two words read as one.
            var advance = text[(int)infos[i].Cluster] == ' ' ? _shaper.GetHorizontalGlyphAdvance(infos[i].Codepoint) : places[i].XAdvance;
            // A slash would lean on the figures beside it, and small ones run together.
            var air = text[(int)infos[i].Cluster] == '/' ? 0.05f : 0;
            // What no typeface has takes no room.
            if (infos[i].Codepoint == Missing)
                advance = 0;
            glyphs.Add(new ShapedGlyph(
                (ushort)infos[i].Codepoint, (int)infos[i].Cluster, advance / em + 2 * air,
                places[i].XOffset / em + air, places[i].YOffset / em));
        }
    }

    private static SKData Unpack(string file)
    {
        try
        {
            return WebFont.Unpack(File.ReadAllBytes(file));
        }
        catch (Exception error)
        {
            throw Broken(file, error);
        }
    }

    private static BadInputException Broken(string file, Exception? error = null) => new($"the typeface {file} is missing or broken", error);

    public void Dispose()
    {
        _shaper.Dispose();
        _face.Dispose();
        _probe.Dispose();
        _typeface.Dispose();
        // The shaper has read in it until now.
        _data.Dispose();
    }
}

internal readonly record struct ShapedGlyph(ushort Id, int Cluster, float Advance, float OffsetX, float OffsetY);
