using System.Globalization;
using System.Text.RegularExpressions;
using System.Xml.Linq;
using Nelvora.Engine.Drawing;

namespace Nelvora.Game.Presentation.Theme;

/// <summary>
/// Every picture has about the same outline on the screen, however large it is shown: only enlarged, a small one
/// would have a thicker line than all around it.
/// </summary>
internal static partial class Outlines
{
    /// <summary>The width of an outline on the canvas, before <see cref="SoftLight"/> makes it thinner.</summary>
    private const float Line = 11;

    /// <summary>If a stroke is wider than the outline by this factor, it is a part of the drawing, such as a handle.</summary>
    private const float Limb = 1.7f;

    /// <summary>A large picture is drawn anew for each of these steps, two of which double it. At 0 it is shown as it is.</summary>
    public static int StepOf(float size) => size < Pieces.FromHereOnLarge ? 0 : 1 + (int)MathF.Round(2 * MathF.Log2(size / Pieces.FromHereOnLarge));

    /// <summary>Takes from each line what its size on the screen has added; the thin ones of a drawing, which are its details, lose less.</summary>
    public static void Refine(XElement svg, int step)
    {
        if (step == 0)
            return;
        var frame = svg.Attribute("viewBox")!.Value.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(Number).ToArray();
        var shown = Pieces.FromHereOnLarge * MathF.Pow(2, (step - 1) / 2f) / MathF.Max(frame[2], frame[3]);
        var lines = svg.Descendants()
            .Where(static part => part.Attribute("stroke-width") != null)
            .Select(static part => (Part: part, Width: WidthOf(part), Growth: GrowthOf(part), IsClosed: IsClosed(part), Core: CoreOf(part)))
            .ToArray();
        var outlines = lines.Where(static line => line.IsClosed || line.Core > 0)
            .Select(static line => line.Growth * (line.IsClosed ? line.Width : (line.Width - line.Core) / 2))
            .Order()
            .ToArray();
        if (outlines.Length == 0)
            return;
        var usual = outlines[outlines.Length / 2];
        var share = Line / (usual * shown);
        if (share > 0.9f)
            return;
        foreach (var (part, width, growth, isClosed, core) in lines)
        {
            var relative = width * growth / usual;
            if (core > 0 || isClosed || relative < Limb)
                part.SetAttributeValue(
                    "stroke-width",
                    (core + (width - core) * MathF.Pow(share, core > 0 ? 1 : MathF.Min(relative, 1))).ToString("0.##", CultureInfo.InvariantCulture));
        }
    }

    /// <summary>If this line is the outline of another one, returns the width of that one, and otherwise 0.</summary>
    private static float CoreOf(XElement part) => !IsClosed(part) && SoftLight.InnerLine(part) is { } inner ? WidthOf(inner) : 0;

    private static bool IsClosed(XElement part) =>
        part.AncestorsAndSelf().Select(static one => one.Attribute("fill")?.Value).FirstOrDefault(static fill => fill != null) != "none";

    private static float WidthOf(XElement part) => Number(part.Attribute("stroke-width")!.Value);

    private static float GrowthOf(XElement part) =>
        part.AncestorsAndSelf()
            .Select(static one => Scale().Match(one.Attribute("transform")?.Value ?? ""))
            .Where(static scale => scale.Success)
            .Aggregate(1f, static (all, scale) => all * MathF.Abs(Number(scale.Groups[1].Value)));

    private static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);

    [GeneratedRegex(@"scale\((-?[\d.]+)")]
    private static partial Regex Scale();
}
