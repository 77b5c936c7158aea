using System.Globalization;
using System.Text.RegularExpressions;
using System.Xml.Linq;

namespace Nelvora.Game.Presentation.Theme;

/// <summary>How somebody holds his arms who doesn't wave. All animals are drawn to one measure: the same two arms fit each of them.</summary>
/// <param name="arms">Over the body, in the picture's units; the first one lies behind the other.</param>
public sealed partial class Stance(string name, params string[] arms)
{
    private const string Skin = "7.6", Rimmed = "15.2";

    /// <summary>With his hands on his hips.</summary>
    public static readonly Stance Proud = new("Proud", "M33 63 C23 61 16 67 19 73 C21 78 27 78 32 76", "M67 63 C77 61 84 67 81 73 C79 78 73 78 68 76");

    /// <summary>With both paws below his chin: he can hardly wait.</summary>
    public static readonly Stance Eager = new("Eager", "M29 66 C27 75 37 73 42 61", "M71 66 C73 75 63 73 58 61");

    /// <summary>Presses something to his belly.</summary>
    public static readonly Stance Hugging = new("Hugging", "M29 64 C25 75 34 80 44 78", "M71 64 C75 75 66 80 56 78");

    /// <summary>With crossed arms, and a frown.</summary>
    public static readonly Stance Sulking = new("Sulking", "M70 64 C76 71 68 75 58 74 L40 70", "M30 64 C24 71 32 78 43 77 L62 71");

    private static readonly Stance[] All = [Proud, Eager, Hugging, Sulking];

    /// <summary>The picture of an animal that stands so.</summary>
    public string Of(string animal) => $"{animal}Standing {name}";

    /// <param name="picture">Its file, and after that how he stands, if he doesn't just wave.</param>
    internal static XElement Draw(string picture, Func<string, XElement> read)
    {
        var words = picture.Split(' ');
        var svg = read(words[0]);
        if (words.Length > 1)
            Array.Find(All, stance => stance.Name == words[1])!.Take(svg);
        return svg;
    }

    private string Name => name;

    private void Take(XElement svg)
    {
        var (resting, raised) = (Find(svg, "restingArm")!, Find(svg, "arm")!);
        var front = new XElement(svg.Name.Namespace + "g", new XAttribute("id", "front"), new XAttribute("fill", "none"), new XAttribute("stroke-linecap", "round"));
        foreach (var arm in arms)
            front.Add(Line(raised, arm, "stroke", Rimmed), Line(raised, arm, "fill", Skin));
        resting.Remove();
        raised.Remove();
        svg.Add(front);
        if (this == Sulking)
            Frown(svg);
    }

    private static XElement Line(XElement arm, string way, string color, string width) =>
        new(arm.Name, new XAttribute("d", way), new XAttribute("stroke", arm.Attribute(color)!.Value), new XAttribute("stroke-width", width));

    /// <summary>A lid lies on each eye, lower towards the nose, and the mouth hangs.</summary>
    private static void Frown(XElement svg)
    {
        if (Find(svg, "eyes") is not { } eyes)
            return;
        var round = eyes.Elements().Where(static eye => eye.Attribute("fill")!.Value != "#FFFFFF").ToArray();
        foreach (var eye in round)
        {
            var (x, y, radius) = (Value(eye, "cx"), Value(eye, "cy"), Value(eye, "r"));
            var inwards = x < 50 ? 1 : -1;
            eyes.AddAfterSelf(new XElement(eye.Name.Namespace + "path",
                new XAttribute("d", string.Create(CultureInfo.InvariantCulture, $"M{x - inwards * (radius + 4)} {y - radius - 0.5f} L{x + inwards * (radius + 3)} {y - radius + 2.5f}")),
                new XAttribute("fill", "none"), new XAttribute("stroke", eyes.Attribute("color")?.Value ?? eye.Attribute("fill")!.Value), new XAttribute("stroke-width", "5"), new XAttribute("stroke-linecap", "round")));
        }
        // A beak stays as it is.
        if (Find(svg, "mouth") is { } mouth && mouth.Attribute("fill")?.Value == "none" && Corner().Match(mouth.Attribute("d")!.Value) is { Success: true } corner)
            mouth.SetAttributeValue("transform", string.Create(CultureInfo.InvariantCulture, $"translate(0 {2 * float.Parse(corner.Groups[1].Value, CultureInfo.InvariantCulture) + 7}) scale(1 -1)"));
    }

    private static XElement? Find(XElement svg, string id) => svg.Descendants().FirstOrDefault(part => part.Attribute("id")?.Value == id);
    private static float Value(XElement part, string name) => float.Parse(part.Attribute(name)!.Value, CultureInfo.InvariantCulture);

    [GeneratedRegex(@"^M[\d.]+ ([\d.]+)")]
    private static partial Regex Corner();
}
