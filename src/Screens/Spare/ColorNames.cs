using Nelvora.Engine;
using Nelvora.Engine.Storage;

namespace Data;

/// <summary>A colour and its name.</summary>
public sealed class ColorName
{
    public string colorName = "";
    public Color color = Color.White;
}

/// <summary>What players call a colour.</summary>
public sealed class ColorNames
{
    public List<ColorName> colorNames = [];

    public static ColorNames? defaultColorNames => GameHost.Current.Part<ContentResources>().Load<ColorNames>("ColorNames");

    public static string ColorToLocalizationId(string colorName) => $"COLOR_{colorName.ToUpperInvariant()}";

    /// <summary>The name of the nearest colour as the eye sees it; of two at the same distance the first.</summary>
    public static string ColorToName(Color color, List<string>? forbidList = null) =>
        defaultColorNames?.colorNames.Where(entry => forbidList?.Contains(entry.colorName) != true)
            .MinBy(entry => ColorDistance(entry.color, color))?.colorName ?? "";

    public static float ColorDistance(Color color1, Color color2)
    {
        var (a, b) = (LABColor.FromColor(color1), LABColor.FromColor(color2));
        return MathF.Sqrt((a.L - b.L) * (a.L - b.L) + (a.A - b.A) * (a.A - b.A) + (a.B - b.B) * (a.B - b.B));
    }
}

/// <summary>A colour by lightness, and by its place between green and red, blue and yellow.</summary>
public readonly record struct LABColor(float L, float A, float B)
{
    public static LABColor FromColor(Color color)
    {
        var (r, g, b) = (Linear(color.R), Linear(color.G), Linear(color.B));
        var x = Shape(Math.Clamp(0.4124f * r + 0.3576f * g + 0.1805f * b, 0, 0.9505f) / 0.9505f);
        var y = Shape(Math.Clamp(0.2126f * r + 0.7152f * g + 0.0722f * b, 0, 1));
        var z = Shape(Math.Clamp(0.0193f * r + 0.1192f * g + 0.9505f * b, 0, 1.089f) / 1.089f);
        return new LABColor(116 * y - 16, 500 * (x - y), 200 * (y - z));
    }

    private static float Linear(float part) => part > 0.04045f ? MathF.Pow((part + 0.055f) / 1.055f, 2.2f) : part / 12.92f;
    private static float Shape(float part) => part > 0.008856f ? MathF.Cbrt(part) : 7.787f * part + 0.13793103f;
}
