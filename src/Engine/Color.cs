/*
 * Holds a colour as four floats, reads it from hex text and offers fading, blending and
 * multiplying, each of which returns a new value. Nothing is clamped, so results can leave the
 * range from 0 to 1.
 */
using System.Globalization;

namespace Nelvora.Engine;

/// <summary>A colour in sRGB, each part from 0 to 1, not premultiplied.</summary>
public readonly record struct Color(float R, float G, float B, float A = 1)
{
    public static readonly Color White = new(1, 1, 1);
    public static readonly Color Black = new(0, 0, 0);
    public static readonly Color Clear = new(0, 0, 0, 0);

    /// <summary>Reads "RRGGBB" or "RRGGBBAA", with or without "#".</summary>
    public static Color Hex(string text) =>
        TryHex(text, out var color) ? color : throw new FormatException($"\"{text}\" is no colour; write RRGGBB or RRGGBBAA");

    public static bool TryHex(ReadOnlySpan<char> text, out Color color)
    {
        // On failure the caller gets all parts 0, which equals Clear.
        color = default;
        text = text.TrimStart('#');
        if (text.Length is not (6 or 8) || !uint.TryParse(text, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var bits))
            return false;
        // Six digits get a full alpha: FF8000 becomes FF8000FF, so both lengths are split alike
        // below.
        if (text.Length == 6)
            bits = (bits << 8) | 0xFF;
        color = new Color((bits >> 24) / 255f, ((bits >> 16) & 0xFF) / 255f, ((bits >> 8) & 0xFF) / 255f, (bits & 0xFF) / 255f);
        return true;
    }

    public Color Fade(float alpha) => this with { A = A * alpha };

    /// <summary>
    /// A t outside 0 to 1 extrapolates beyond a or b.
    /// </summary>
    public static Color Lerp(Color a, Color b, float t) =>
        new(a.R + (b.R - a.R) * t, a.G + (b.G - a.G) * t, a.B + (b.B - a.B) * t, a.A + (b.A - a.A) * t);

    public static Color operator *(Color a, Color b) => new(a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A);
}
