using System.Globalization;
using System.Text.RegularExpressions;
using System.Xml.Linq;
using Nelvora.Engine;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Storage;
using SkiaSharp;

namespace Nelvora.Game.Presentation.Theme;

public static partial class Pieces
{
    /// <summary>The game's name; its "o" is the hole.</summary>
    public static SceneObject GameName(float width)
    {
        var picture = Picture("gameName");
        var name = Layer(picture, width, width * picture.Size.Y / picture.Size.X);
        name.Name = "Nelvora";
        return name;
    }

    /// <summary>A living figure that stands or sits. If its picture has a face of its own, it also acts.</summary>
    public static SceneObject Figure(string picture, float size, float phase, bool hops = true, SceneObject? carried = null)
    {
        var figure = WavingFigure(picture, size, phase, carried);
        figure.Add(PartsOf(picture).Contains("face") ? Acting(phase, hops) : new Breathing(phase, hops));
        return figure;
    }

    /// <param name="leaps">If false, the feet stay in place.</param>
    public static Breathing Acting(float phase, bool leaps) => new(phase, leaps) { Seconds = 3.4f, Acts = leaps ? Act.InTheOpen : Act.OnTheSpot };

    /// <summary>A figure that only moves its head and arms.</summary>
    public static SceneObject WavingFigure(string picture, float size, float phase, SceneObject? carried = null)
    {
        var animal = new Animal(size, phase, carried);
        animal.Show(picture);
        return animal.SceneObject.At(0, 0);
    }

    /// <summary>A sprite as an image that fills so much.</summary>
    public static SceneObject Layer(Sprite sprite, float width, float height)
    {
        var layer = Group(width, height).At(0, 0);
        layer.Add(new Image { Sprite = sprite });
        return layer;
    }

    /// <summary>Draws a .webp picture from the content folder. It is read each time, since the finished texture needs no second copy.</summary>
    public static void DrawFile(SKCanvas canvas, Vector2 size, string file)
    {
        using var image = SKImage.FromEncodedData(System.IO.Path.Combine(GameHost.Current.Part<GameFolders>().Content, $"{file}.webp"))
            ?? throw new FileNotFoundException($"there is no picture content/{file}.webp");
        canvas.DrawImage(image, new SKRect(0, 0, size.X, size.Y), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
    }

    /// <summary>Returns only the parts of a picture with these ids, so that they can be moved separately.</summary>
    public static Sprite PartOf(string picture, float size, params string[] ids) =>
        Cut(picture, string.Join('+', ids), size, svg => KeepOnly(svg, ids));

    /// <summary>The same, without the empty room around the part.</summary>
    /// <param name="frame">The area of the picture that is kept, as shares from its upper left corner.</param>
    internal static Sprite LimbOf(string picture, float size, string id, string[] without, Rect frame, Mood mood = Mood.Awake) =>
        Cut(picture, $"limb {id} {mood}", size, svg =>
        {
            KeepOnly(svg, id);
            RemoveAll(svg, without);
            if (mood != Mood.Awake)
                Express(svg, mood);
            var whole = svg.Attribute("viewBox")!
                .Value.Split(' ')
                .Select(static number => float.Parse(number, CultureInfo.InvariantCulture))
                .ToArray();
            svg.SetAttributeValue("viewBox", string.Create(CultureInfo.InvariantCulture,
                $"{whole[0] + frame.X * whole[2]:0.###} {whole[1] + frame.Y * whole[3]:0.###} {frame.Width * whole[2]:0.###} {frame.Height * whole[3]:0.###}"));
        });

    /// <summary>Returns all ids in the file of a picture.</summary>
    internal static HashSet<string> PartsOf(string picture) =>
        [.. Drawing(picture).Descendants().Select(static part => part.Attribute("id")?.Value).OfType<string>()];

    /// <summary>How far an animal's eyes are above the middle of its picture, as a share of the picture's height.</summary>
    public static float EyesOf(string picture)
    {
        var eyes = Drawing(picture).Descendants().First(static part => IsNamed(part, ["eyes"]));
        var depth = Number(eyes.Elements().First().Attribute("cy")!.Value);
        foreach (var part in eyes.Ancestors())
        {
            if (Place().Match(part.Attribute("transform")?.Value ?? "") is { Success: true } place)
                depth = Number(place.Groups["y"].Value) + Number(place.Groups["scale"].Value) * depth;
        }
        return 0.5f - depth / 100;

        static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);
    }

    /// <summary>Draws all but the given parts.</summary>
    public static Sprite Without(string picture, params string[] ids) => Without(picture, 0, ids);

    public static Sprite Without(string picture, float size, params string[] ids) =>
        Cut(picture, '-' + string.Join('-', ids), size, svg => RemoveAll(svg, ids));

    /// <summary>Returns a picture for this size. Its lines aren't thicker than those of the pictures around it.</summary>
    public static Sprite PictureAt(float size, string picture) =>
        Outlines.StepOf(size) == 0 ? Picture(picture) : Cut(picture, "whole", size, static _ => { });

    /// <summary>A closed present, in paper of this colour.</summary>
    public static SceneObject GiftIn(Look paper, float size) => Layer(Cut("gift", paper.Name, size, svg =>
    {
        // All blues of the drawing.
        Dictionary<string, Color> colors = new()
        {
            ["#7AD6FF"] = paper.Top,
            ["#2A8DEB"] = paper.Bottom,
            ["#54BBFA"] = Color.Lerp(paper.Top, paper.Bottom, 0.4f),
            ["#1E78D6"] = Color.Lerp(paper.Bottom, paper.Depth, 0.5f),
            ["#123F8C"] = paper.Rim,
        };
        foreach (var attribute in svg.Descendants().Attributes())
            if (colors.TryGetValue(attribute.Value, out var color))
                attribute.Value = $"#{color.Sk().ToString()[3..]}";
    }), size, size);

    private static void KeepOnly(XElement svg, params string[] ids)
    {
        foreach (var part in svg.Descendants().ToArray())
        {
            if (!part.AncestorsAndSelf().Any(above => IsNamed(above, ids) || above.Name.LocalName == "defs")
                && !part.Descendants().Any(below => IsNamed(below, ids)))
                part.Remove();
        }
    }

    private static void RemoveAll(XElement svg, params string[] ids) =>
        Array.ForEach([.. svg.Descendants().Where(part => IsNamed(part, ids))], static part => part.Remove());

    /// <summary>
    /// Changes the face to show a mood. Round dark parts of the eyes become a line, and white ones disappear; on dark fur, the lines take the "color"
    /// of the eyes. Laughing eyes are arches, and frightened ones stare. Both moods use the other mouth, and so does panting.
    /// </summary>
    private static void Express(XElement svg, Mood mood)
    {
        foreach (var part in svg.Descendants().Where(static part => part.Parent is { } parent && IsNamed(parent, ["eyes"])).ToArray())
        {
            if (part.Attribute("fill")!.Value == "#FFFFFF")
            {
                part.Remove();
                continue;
            }
            if (mood == Mood.Frightened)
            {
                Stare(part);
                continue;
            }
            if (part.Parent!.Attribute("color") is { } line)
                part.SetAttributeValue("fill", line.Value);
            if (mood == Mood.Laughing)
                part.ReplaceWith(Arch(part));
            else
            {
                var radius = part.Attribute("r")!.Value;
                part.Name = part.Name.Namespace + "ellipse";
                part.SetAttributeValue("rx", radius);
                part.SetAttributeValue("ry", "1.4");
            }
        }
        if (mood == Mood.Blinking)
            return;
        RemoveAll(svg, "mouth");
        foreach (var mouth in svg.Descendants().Where(static part => IsNamed(part, ["laugh"])))
            mouth.SetAttributeValue("display", null);
    }

    /// <summary>Wide open, with a small pupil.</summary>
    private static void Stare(XElement eye)
    {
        var radius = ValueOf(eye, "r");
        var white = new XElement(eye);
        white.SetAttributeValue("r", MathF.Max(1.35f * radius, 9.5f));
        white.SetAttributeValue("stroke", eye.Attribute("fill")!.Value);
        white.SetAttributeValue("stroke-width", "3");
        white.SetAttributeValue("fill", "#FFFFFF");
        eye.AddBeforeSelf(white);
        eye.SetAttributeValue("r", "3.4");
    }

    private static XElement Arch(XElement eye)
    {
        var (x, y, radius) = (ValueOf(eye, "cx"), ValueOf(eye, "cy"), ValueOf(eye, "r"));
        return new XElement(eye.Name.Namespace + "path",
            new XAttribute("d", string.Create(
                CultureInfo.InvariantCulture,
                $"M{x - 1.3f * radius:0.##} {y + 0.4f * radius:0.##} Q{x:0.##} {y - 1.7f * radius:0.##} {x + 1.3f * radius:0.##} {y + 0.4f * radius:0.##}")),
            new XAttribute("fill", "none"), new XAttribute("stroke", eye.Attribute("fill")!.Value),
            new XAttribute("stroke-width", "5"), new XAttribute("stroke-linecap", "round"));
    }

    private static float ValueOf(XElement part, string name) => float.Parse(part.Attribute(name)!.Value, CultureInfo.InvariantCulture);

    private static bool IsNamed(XElement part, string[] ids) => part.Attribute("id") is { } id && ids.Contains(id.Value);

    [GeneratedRegex(@"translate\(\S+ (?<y>\S+)\) scale\((?<scale>\S+)\)")]
    private static partial Regex Place();

    private static XElement Drawing(string picture) => Stance.Draw(picture, FileOf);

    private static XElement FileOf(string drawing) =>
        XElement.Load(System.IO.Path.Combine(GameHost.Current.Part<GameFolders>().Content, "sprites", $"{drawing}.svg"));

    private static Sprite Cut(string picture, string name, float size, Action<XElement> cut)
    {
        var step = Outlines.StepOf(size);
        var (atlas, key) = (GameHost.Current.Part<SpriteAtlas>(), $"{picture}/{name} {step}");
        if (atlas.Find(key) is { } known)
            return known;
        var svg = Drawing(picture);
        Outlines.Refine(svg, step);
        Volume.Paint(svg, step);
        cut(svg);
        return atlas.BakeSvg(key, svg.ToString(SaveOptions.DisableFormatting), 100);
    }
}
