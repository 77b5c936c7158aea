using System.Globalization;
using System.Xml.Linq;

namespace Nelvora.Game.Presentation.Theme;

/// <summary>What a large animal shows more of than a small one: round limbs, light along its far edge, and fur.</summary>
internal static class Volume
{
    /// <summary>The first of the steps of <see cref="Outlines.StepOf"/> at which there is room for it.</summary>
    private const int FromStep = 2;

    private const string Shade = "volumeShade";

    /// <summary>All heads with fur have one shape; this is the same with tufts on its crown and cheeks.</summary>
    private const string FurryHead =
        "M44 18.2 Q43.5 15 41 13.2 Q47 13 50.5 16 Q53 13.2 58 13.2 Q55.5 15.5 56 18.2 C79 20 89 37 89 57 C89 61 88.5 64.5 87.6 67.5 Q90 70.5 93.5 71.5 Q89.5 75 84.5 75.5 Q85.5 78.5 88 80.5 Q83 82.5 77.5 82.5"
            + " C70 89 61 92 50 92 C39 92 30 89 22.5 82.5 Q17 82.5 12 80.5 Q14.5 78.5 15.5 75.5 Q10.5 75 6.5 71.5 Q10 70.5 12.4 67.5 C11.5 64.5 11 61 11 57 C11 37 21 20 44 18.2Z";

    public static void Paint(XElement svg, int step)
    {
        if (step < FromStep || !svg.Descendants().Any(static part => IdOf(part) == "head"))
            return;
        foreach (var head in svg.Descendants().Where(static part => part.Attribute("class")?.Value == "fur"))
            head.SetAttributeValue("d", FurryHead);
        var number = 0;
        foreach (var part in svg.Descendants().Where(static part => IsRound(part)).ToArray())
            Round(part, $"volume{number++}");
        svg.AddFirst(new XElement(svg.Name.Namespace + "defs", new XElement(svg.Name.Namespace + "radialGradient",
            new XAttribute("id", Shade), new XAttribute("cx", "0.36"), new XAttribute("cy", "0.26"), new XAttribute("r", "0.85"),
            Stop(svg, "0", "#FFF6D8", "0.34"), Stop(svg, "0.36", "#FFF6D8", "0"),
            Stop(svg, "0.55", "#4A1E6B", "0"), Stop(svg, "1", "#4A1E6B", "0.45"))));
    }

    /// <summary>Limbs have an outline, belly and muzzle have none; eyes stay clear.</summary>
    private static bool IsRound(XElement part)
    {
        if (part.Attribute("fill") is not { Value: not "none" } fill
            || part.Ancestors().Any(static above => IdOf(above) is "eyes" or "laugh" || above.Name.LocalName == "defs"))
            return false;
        return part.Attribute("stroke") is { } line ? line.Value != fill.Value && IdOf(part) != "mouth" : part.Name.LocalName == "ellipse";
    }

    /// <summary>Shade and light lie between a part and its outline, and move with it.</summary>
    private static void Round(XElement part, string clip)
    {
        var space = part.Name.Namespace;
        var shape = new XElement(part);
        shape.Attributes()
            .Where(static one => one.Name.LocalName is "id" or "class" or "fill" || one.Name.LocalName.StartsWith("stroke", StringComparison.Ordinal))
            .Remove();
        var id = part.Attribute("id");
        id?.Remove();
        var whole = new XElement(space + "g", id, part, With(shape, ("fill", $"url(#{Shade})")));
        if (part.Attribute("stroke") != null)
        {
            // Parts of the head are drawn larger.
            var rim = part.Ancestors().Any(static above => IdOf(above) == "head") ? 3.6f : 2.2f;
            var shift = string.Create(
                CultureInfo.InvariantCulture, $"translate({-0.8f * rim:0.##} {-0.6f * rim:0.##}) {part.Attribute("transform")?.Value}");
            whole.Add(new XElement(space + "clipPath", new XAttribute("id", clip), shape),
                new XElement(space + "g", new XAttribute("clip-path", $"url(#{clip})"),
                    With(
                        shape, ("fill", "none"), ("stroke", LitColor(part)), ("stroke-opacity", "0.5"),
                        ("stroke-width", (2 * rim).ToString(CultureInfo.InvariantCulture)), ("transform", shift))),
                With(part, ("fill-opacity", "0")));
        }
        part.ReplaceWith(whole);
    }

    /// <summary>The fill's own colour where it is lightest. A warm light would make blue fur grey.</summary>
    private static string LitColor(XElement part)
    {
        var fill = part.Attribute("fill")!.Value;
        return part.Ancestors().Last().Descendants().FirstOrDefault(paint => fill == $"url(#{IdOf(paint)})")
            ?.Elements().First().Attribute("stop-color")!.Value ?? fill;
    }

    private static XElement With(XElement shape, params (string Name, string Value)[] looks)
    {
        var copy = new XElement(shape);
        foreach (var (name, value) in looks)
            copy.SetAttributeValue(name, value);
        return copy;
    }

    private static string? IdOf(XElement part) => part.Attribute("id")?.Value;

    private static XElement Stop(XElement svg, string offset, string color, string opacity) =>
        new(
            svg.Name.Namespace + "stop", new XAttribute("offset", offset),
            new XAttribute("stop-color", color), new XAttribute("stop-opacity", opacity));
}
