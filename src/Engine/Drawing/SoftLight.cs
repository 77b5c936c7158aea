using System.Globalization;
using System.Xml.Linq;
using SkiaSharp;

namespace Nelvora.Engine.Drawing;

/// <summary>
/// Gives every drawn picture the look of the things on a board: light from the upper left, a warm shade below,
/// and thin outlines, in their own colour but brighter around what is bright.
/// </summary>
public static class SoftLight
{
    /// <summary>The share of an outline's width that remains, around strong and around pale colours.</summary>
    private const float Thin = 0.66f, Pale = 0.82f;

    /// <summary>How strongly the brightness of a shape affects its outline.</summary>
    private const float Tinge = 0.42f;

    /// <summary>A gradient that deviates by more than this from an even way from light to shade already contains light.</summary>
    private const float Gleam = 0.05f;

    /// <summary>The attributes that define the path of a line, a circle or an ellipse.</summary>
    private static readonly string[] Ways = ["d", "cx", "cy", "r", "rx", "ry"];

    private static readonly SKColor Glow = new(0xFF, 0xFC, 0xEC), Dusk = new(0x8A, 0x1E, 0x5A);

    internal static string Paint(string svg)
    {
        var picture = XElement.Parse(svg);
        var gradients = picture.Descendants()
            .Where(static part => part.Name.LocalName.EndsWith("Gradient", StringComparison.Ordinal) && part.Attribute("id") != null)
            .ToLookup(static part => $"url(#{part.Attribute("id")!.Value})");
        var lights = new Dictionary<string, XElement>();
        HandDownOutlines(picture);
        foreach (var part in picture.Descendants().Where(static part => part.Attribute("stroke-width") != null))
        {
            var inner = InnerLine(part);
            var surrounded = inner == null ? FillOf(part) : inner.Attribute("stroke")?.Value ?? "";
            var gradient = gradients[surrounded].FirstOrDefault();
            SKColor?[] colors = gradient == null
                ? [ColorOf(surrounded)]
                : [.. gradient.Elements().Select(static stop => ColorOf(stop.Attribute("stop-color")?.Value))];
            var isOutlined = Refine(part, colors.ElementAtOrDefault(colors.Length / 2), inner == null ? 0 : Number(inner.Attribute("stroke-width")!));
            if (!isOutlined
                || inner != null
                || gradient != null && HasOwnLight(gradient, colors)
                || colors[0] is not { } top
                || colors[^1] is not { } bottom)
                continue;
            if (!lights.TryGetValue(surrounded, out var light))
                lights.Add(surrounded, light = Light(picture.Name.Namespace, $"light{lights.Count}", top, bottom));
            part.SetAttributeValue("fill", $"url(#{light.Attribute("id")!.Value})");
        }
        if (lights.Count > 0)
            picture.AddFirst(new XElement(picture.Name.Namespace + "defs", lights.Values));
        return picture.ToString(SaveOptions.DisableFormatting);
    }

    /// <summary>Turns the outline of a group into one of each shape in it.</summary>
    private static void HandDownOutlines(XElement picture)
    {
        foreach (var group in picture.Descendants().Where(static part => part.Name.LocalName == "g"))
            foreach (var name in (string[])["stroke", "stroke-width"])
                if (group.Attribute(name) is { } look)
                {
                    foreach (var child in group.Elements().Where(child => child.Attribute(name) == null))
                        child.SetAttributeValue(name, look.Value);
                    look.Remove();
                }
    }

    /// <summary>Makes an outline thinner, and adapts its brightness to the shape inside.</summary>
    /// <param name="core">The width of the line inside the outline; 0 if there is an area inside.</param>
    /// <returns>True if it is an outline, which means that it is darker than what it surrounds.</returns>
    private static bool Refine(XElement part, SKColor? surrounded, float core)
    {
        if (ColorOf(part.Attribute("stroke")?.Value) is not { } line || surrounded is not { } within || LightOf(line) > LightOf(within) - 0.08f)
            return false;
        within.ToHsv(out _, out var strength, out var brightness);
        line.ToHsv(out var hue, out var saturation, out var value);
        // A pale thing keeps a strong outline, or it would be lost on a light ground.
        var share = MathF.Min(strength / 50, 1);
        var brighter = value + Tinge * MathF.Max(share, 0.4f) * MathF.Max(brightness - value, 0);
        var width = core + (Number(part.Attribute("stroke-width")!) - core) * (Pale + share * (Thin - Pale));
        part.SetAttributeValue("stroke", Hex(SKColor.FromHsv(hue, saturation, brighter)));
        part.SetAttributeValue("stroke-width", width.ToString("0.##", CultureInfo.InvariantCulture));
        return true;
    }

    /// <summary>
    /// True if a gradient is light that must stay as drawn: a gleam on metal, the depth of a hollow, something
    /// that fades, or light over a whole scene.
    /// </summary>
    private static bool HasOwnLight(XElement gradient, SKColor?[] colors)
    {
        if (gradient.Name.LocalName == "radialGradient"
            || gradient.Attribute("gradientUnits") != null
            || gradient.Elements().Any(static stop => stop.Attribute("stop-opacity") != null))
            return true;
        var lights = colors.OfType<SKColor>().Select(LightOf).ToArray();
        return lights.Max() > lights[0] + Gleam || lights.Min() < lights[^1] - Gleam;
    }

    private static XElement Light(XNamespace space, string id, SKColor top, SKColor bottom) =>
        new(
            space + "radialGradient", new XAttribute("id", id), new XAttribute("cx", "0.34"),
            new XAttribute("cy", "0.2"), new XAttribute("r", "0.98"),
            Stop(space, "0", Mix(top, Glow, 0.24f)), Stop(space, "0.32", Mix(top, bottom, 0.25f)),
            Stop(space, "0.72", bottom), Stop(space, "1", Mix(bottom, Dusk, 0.26f)));

    private static XElement Stop(XNamespace space, string offset, SKColor color) =>
        new(space + "stop", new XAttribute("offset", offset), new XAttribute("stop-color", Hex(color)));

    /// <summary>
    /// Drawings make an outlined line from two lines: a wide one in the outline's colour, and a narrower one on top.
    /// Returns the narrower line for the wide one.
    /// </summary>
    public static XElement? InnerLine(XElement line) =>
        line.ElementsAfterSelf().FirstOrDefault() is { } next
        && next.Attribute("stroke-width") is { } width
        && (next.Attribute("d") ?? next.Attribute("cx")) != null
        && Ways.All(way => next.Attribute(way)?.Value == line.Attribute(way)?.Value)
        && Number(width) < Number(line.Attribute("stroke-width")!)
            ? next : null;

    private static string FillOf(XElement part) =>
        part.AncestorsAndSelf().Select(static one => one.Attribute("fill")?.Value).FirstOrDefault(static fill => fill != null) ?? "none";

    private static SKColor? ColorOf(string? color) => color?.StartsWith('#') == true && SKColor.TryParse(color, out var known) ? known : null;

    private static float LightOf(SKColor color) => (0.3f * color.Red + 0.59f * color.Green + 0.11f * color.Blue) / 255;

    private static SKColor Mix(SKColor from, SKColor to, float share) =>
        new(Between(from.Red, to.Red, share), Between(from.Green, to.Green, share), Between(from.Blue, to.Blue, share));

    private static byte Between(byte from, byte to, float share) => (byte)MathF.Round(from + share * (to - from));

    private static string Hex(SKColor color) => $"#{color.Red:X2}{color.Green:X2}{color.Blue:X2}";

    private static float Number(XAttribute number) => float.Parse(number.Value, CultureInfo.InvariantCulture);
}
