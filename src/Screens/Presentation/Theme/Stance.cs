using System.Globalization;
using System.Text.RegularExpressions;
using System.Xml.Linq;

namespace Nelvora.Game.Presentation.Theme;

/// <summary>How an animal holds its arms when it doesn't wave. All animals are drawn to one measure, so the same two arms fit each of them.</summary>
/// <param name="arms">Outlines over the body, in the picture's units. The first arm lies behind the second.</param>
public sealed partial class Stance(string name, params string[] arms)
{
    private const float Skin = 7.6f, Taper = 1.5f, Rim = 3.8f, Paw = 14.5f, Thumb = 5.6f;
    private const string LeftUp = "M34 64 C20 58 12 42 11 24", RightUp = "M66 64 C80 58 88 42 89 24";

    /// <summary>Stands with the hands on the hips.</summary>
    public static readonly Stance Proud = new(
        "Proud", "M33 63 C23 61 16 67 19 73 C21 78 27 78 32 76", "M67 63 C77 61 84 67 81 73 C79 78 73 78 68 76");

    /// <summary>Holds both paws below the chin, full of impatience.</summary>
    public static readonly Stance Eager = new("Eager", "M29 66 C27 75 37 73 42 61", "M71 66 C73 75 63 73 58 61");

    /// <summary>Stands with crossed arms, and a frown.</summary>
    public static readonly Stance Sulking = new(
        "Sulking", "M70 64 C76 71 68 75 58 74 C52 73 46 71 40 70", "M30 64 C24 71 32 78 43 77 C50 75 56 73 62 71");

    /// <summary>Stands with both arms up.</summary>
    public static readonly Stance Cheering = new("Cheering") { IsMerry = true, Left = LeftUp, Right = RightUp };

    /// <summary>Stands with one arm up, and the other hand on the hip.</summary>
    public static readonly Stance Triumphant = new("Triumphant", "M33 63 C23 61 16 67 19 73 C21 78 27 78 32 76") { IsMerry = true, Right = RightUp };

    /// <summary>Holds both paws together.</summary>
    public static readonly Stance Clapping = new("Clapping", "M28 65 C21 79 38 78 44.5 62", "M72 65 C79 79 62 78 55.5 62") { IsMerry = true };

    /// <summary>Holds up the prize.</summary>
    public static readonly Stance Lifting = new("Lifting", "M27 62 C14 58 10 28 26 9", "M73 62 C86 58 90 28 74 9") { IsMerry = true };

    /// <summary>Carries something wide above the head, and holds it by its edges.</summary>
    public static readonly Stance Carrying = new("Carrying", "M27 62 C17 58 12 38 15 10", "M73 62 C83 58 88 38 85 10") { IsMerry = true };

    /// <summary>Stands with open arms.</summary>
    public static readonly Stance Welcoming =
        new("Welcoming") { IsMerry = true, Left = "M36 66 C24 68 12 60 6 48", Right = "M64 66 C76 68 88 60 94 48" };

    /// <summary>Holds both paws on the cheeks, amazed by the luck.</summary>
    public static readonly Stance Amazed = new("Amazed", "M31 67 C15 65 14 53 29 45", "M69 67 C85 65 86 53 71 45") { IsMerry = true };

    /// <summary>Hugs the animal to the right, with one arm behind it and one in front of it.</summary>
    public static readonly Stance Embracing = new("Embracing") { IsMerry = true, Left = LeftUp, Right = "M64 65 C74 61 84 62 92 66" };

    /// <summary>The second of two hugging animals. Its arm lies behind its friend.</summary>
    public static readonly Stance Embraced = new("Embraced") { IsMerry = true, Right = RightUp };

    /// <summary>Only shows a paw, on the far shoulder of the friend.</summary>
    public static readonly Stance Clasping = new("Clasping", "M71 58 L68 62");

    /// <summary>Only shows the paws, on the edge behind which the animal hides.</summary>
    public static readonly Stance Clinging = new("Clinging", "M18 53 L18 57", "M82 53 L82 57");

    public static readonly IReadOnlyList<Stance> All =
        [Proud, Eager, Sulking, Cheering, Triumphant, Clapping, Lifting, Carrying, Welcoming, Amazed, Embracing, Embraced, Clasping, Clinging];

    /// <summary>An arm behind the body, which waves.</summary>
    private string? Left { get; init; }
    private string? Right { get; init; }

    /// <summary>His mouth is open all the time.</summary>
    private bool IsMerry { get; init; }

    /// <summary>The picture of an animal that stands so.</summary>
    public string Of(string animal) => $"{animal}Standing {name}";

    /// <param name="picture">The name of the picture's file, followed by the stance if the animal doesn't just wave.</param>
    internal static XElement Draw(string picture, Func<string, XElement> read)
    {
        var words = picture.Split(' ');
        var svg = read(words[0]);
        if (words.Length > 1)
            All.First(stance => stance.Name == words[1]).Take(svg);
        return svg;
    }

    private string Name => name;

    private void Take(XElement svg)
    {
        var (resting, raised) = (Find(svg, "restingArm")!, Find(svg, "arm")!);
        if (Left != null)
            resting.AddBeforeSelf(Arms(raised, "leftArm", Left));
        if (Right != null)
            resting.AddBeforeSelf(Arms(raised, "rightArm", Right));
        resting.Remove();
        raised.Remove();
        if (arms.Length > 0)
            svg.Add(Arms(raised, "front", arms));
        if (this == Sulking)
            Frown(svg);
        if (!IsMerry)
            return;
        Find(svg, "mouth")?.Remove();
        Find(svg, "laugh")?.SetAttributeValue("display", null);
    }

    /// <param name="like">Has their colours.</param>
    private static XElement Arms(XElement like, string id, params string[] ways) =>
        new(
            like.Name.Namespace + "g", new XAttribute("id", id), new XAttribute("fill", "none"),
            new XAttribute("stroke-linecap", "round"), new XAttribute("stroke-linejoin", "round"),
            ways.Select(way => Arm(like, way, hasThumb: id != "front").Append(Shoulder(like, way))));

    /// <summary>Draws an arm. First come all outlines and then all fillings, so that no line separates the arm from the paw.</summary>
    private static IEnumerable<XElement?> Arm(XElement like, string way, bool hasThumb)
    {
        var points = Coordinate()
            .Matches(way)
            .Select(static number => float.Parse(number.Value, CultureInfo.InvariantCulture))
            .Chunk(2)
            .Select(static pair => new Vector2(pair[0], pair[1]))
            .ToArray();
        List<(string Way, float Width)> parts = [IsPaw(way) ? (way, Skin) : (Edges(points), Skin - Taper)];
        // A wing ends as it begins.
        if (like.Attribute("class")?.Value != "wing")
        {
            var end = points[^1];
            var ahead = Vector2.Normalize(end - points[^2]);
            if (hasThumb)
                parts.Add((Stroke(end, 3 * ahead + 10 * (end.X < 50 ? new Vector2(-ahead.Y, ahead.X) : new Vector2(ahead.Y, -ahead.X))), Thumb));
            parts.Add((Stroke(end - 1.5f * ahead, -2 * ahead), Paw));
        }
        return [
            .. parts.SelectMany(part => new[] { Line(like, part.Way, "stroke", part.Width + 2 * Rim), Line(like, part.Way, "fill", part.Width) }),
            .. parts.Select(part => Line(like, part.Way, "fill", part.Width))];
    }

    /// <summary>
    /// Goes along one edge of the arm to the wrist and back along the other, so that a stroke of one width is wider at the shoulder.
    /// </summary>
    private static string Edges(Vector2[] points)
    {
        var last = points.Length - 1;
        var edges = Enumerable.Range(0, last + 1)
            .Select(index => Edge(index, Taper))
            .Concat(Enumerable.Range(0, last).Reverse().Select(index => Edge(index, -Taper)))
            .ToArray();
        return $"M{edges[0]} C{string.Join(' ', edges[1..])}Z";

        string Edge(int index, float aside)
        {
            var along = Vector2.Normalize(points[Math.Min(index + 1, last)] - points[Math.Max(index - 1, 0)]);
            var point = points[index] + aside * (last - index) / last * new Vector2(-along.Y, along.X);
            return string.Create(CultureInfo.InvariantCulture, $"{point.X:0.##} {point.Y:0.##}");
        }
    }

    /// <summary>A single paw is straight.</summary>
    private static bool IsPaw(string way) => !way.Contains('C');

    private static string Stroke(Vector2 from, Vector2 way) =>
        string.Create(CultureInfo.InvariantCulture, $"M{from.X:0.##} {from.Y:0.##} l{way.X:0.##} {way.Y:0.##}");

    /// <summary>
    /// The place where the arm's outline opens into the body. With a closed outline, the arm would look stuck on. A single paw has none.
    /// </summary>
    private static XElement? Shoulder(XElement like, string way) =>
        IsPaw(way)
            ? null
            : Line(
                like, $"{way[..way.IndexOf('C')]}l{(float.Parse(way[1..way.IndexOf(' ')], CultureInfo.InvariantCulture) < 50 ? 4 : -4)} -2",
                "fill", Skin + Taper);

    private static XElement Line(XElement arm, string way, string color, float width) =>
        new(
            arm.Name, new XAttribute("d", way), new XAttribute("stroke", arm.Attribute(color)!.Value),
            new XAttribute("stroke-width", width.ToString(CultureInfo.InvariantCulture)));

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
                new XAttribute(
                    "d",
                    string.Create(
                        CultureInfo.InvariantCulture,
                        $"M{x - inwards * (radius + 4)} {y - radius - 0.5f} L{x + inwards * (radius + 3)} {y - radius + 2.5f}")),
                new XAttribute("fill", "none"), new XAttribute("stroke", eyes.Attribute("color")?.Value ?? eye.Attribute("fill")!.Value),
                new XAttribute("stroke-width", "5"), new XAttribute("stroke-linecap", "round")));
        }
        // A beak stays as it is.
        if (Find(svg, "mouth") is { } mouth
            && mouth.Attribute("fill")?.Value == "none"
            && Corner().Match(mouth.Attribute("d")!.Value) is { Success: true } corner)
            mouth.SetAttributeValue(
                "transform",
                string.Create(
                    CultureInfo.InvariantCulture,
                    $"translate(0 {2 * float.Parse(corner.Groups[1].Value, CultureInfo.InvariantCulture) + 7}) scale(1 -1)"));
    }

    private static XElement? Find(XElement svg, string id) => svg.Descendants().FirstOrDefault(part => part.Attribute("id")?.Value == id);
    private static float Value(XElement part, string name) => float.Parse(part.Attribute(name)!.Value, CultureInfo.InvariantCulture);

    [GeneratedRegex(@"^M[\d.]+ ([\d.]+)")]
    private static partial Regex Corner();

    [GeneratedRegex(@"[\d.]+")]
    private static partial Regex Coordinate();
}
