/*
 * Turns an SVG figure into a softly lit one when its name carries a suffix. Of adds that suffix;
 * Draw takes it off again, lets the given function build the plain SVG and then changes this tree
 * in place. It lays a shaded copy over each part that has volume, softens the outlines and adds
 * the one gradient to which the copies refer by id.
 */
using System.Xml.Linq;

namespace Nelvora.Game.Presentation.Theme;

/// <summary>Draws figures among softly painted houses: with thin lines in their own colours, and light from the upper left.</summary>
public static class SoftPaint
{
    private const string Mark = " Soft", Light = "softLight";

    /// <summary>The same picture, painted so.</summary>
    public static string Of(string picture) => picture + Mark;

    internal static bool IsIn(string picture) => picture.EndsWith(Mark, StringComparison.Ordinal);

    internal static XElement Draw(string picture, Func<string, XElement> draw)
    {
        if (!IsIn(picture))
            return draw(picture);
        var svg = draw(picture[..^Mark.Length]);
        // The list is complete before the first change, because Shade replaces parts in the very
        // tree that Descendants walks through.
        foreach (var part in svg.Descendants().Where(static part => HasVolume(part)).ToArray())
            Shade(part);
        Outlines.Soften(svg, share: 0.55f, opacity: 0.85f);
        // The gradient is measured by each part's own box, so one definition lights them all at
        // their upper left. Both middle stops are clear, which hides the change from white to
        // violet.
        svg.AddFirst(new XElement(svg.Name.Namespace + "defs", new XElement(svg.Name.Namespace + "radialGradient",
            new XAttribute("id", Light), new XAttribute("cx", "0.32"), new XAttribute("cy", "0.22"), new XAttribute("r", "0.95"),
            Stop(svg, "0", "#FFFFFF", "0.5"), Stop(svg, "0.38", "#FFFFFF", "0"), Stop(svg, "0.55", "#4A1E6B", "0"), Stop(svg, "1", "#4A1E6B", "0.5"))));
        return svg;
    }

    /// <summary>Stripes are flat, and so are parts on the face.</summary>
    private static bool HasVolume(XElement part) =>
        part.Attribute("stroke") is { } line && part.Attribute("fill") is { } fill && fill.Value != "none" && fill.Value != line.Value
        && !part.Ancestors().Any(static above => above.Attribute("id")?.Value == "face");

    /// <summary>Light and shade move with their part.</summary>
    private static void Shade(XElement part)
    {
        var shade = new XElement(part);
        shade.Attributes().Where(static one => one.Name.LocalName == "id" || one.Name.LocalName.StartsWith("stroke", StringComparison.Ordinal)).Remove();
        shade.SetAttributeValue("fill", $"url(#{Light})");
        var id = part.Attribute("id");
        id?.Remove();
        // The id moves to the group, so a search for it finds the part together with its shade.
        part.ReplaceWith(new XElement(part.Name.Namespace + "g", id, part, shade));
    }

    internal static XElement Stop(XElement svg, string offset, string color, string opacity) =>
        new(svg.Name.Namespace + "stop", new XAttribute("offset", offset), new XAttribute("stop-color", color), new XAttribute("stop-opacity", opacity));
}
