using System.Numerics;
using System.Xml.Linq;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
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

    /// <summary>Somebody who stands there, blinks, and now and then waves; the raised arm has the id "arm" in the picture's file, and the eyes have "eyes".</summary>
    public static SceneObject WavingFigure(string picture, float size, float phase)
    {
        var (arm, body) = (Layer(PartOf(picture, size, "arm"), size, size), Layer(Without(picture, size, "arm"), size, size));
        arm.Add(new Waving(phase));
        body.Add(new Blinking(phase)).Eyes = (body.Get<Image>()!.Sprite, Cut(picture, "blinking", size, static svg =>
        {
            RemoveAll(svg, "arm");
            CloseEyes(svg);
        }));
        return Group(size, size, arm, body);
    }

    /// <summary>So high, and as wide as it is drawn; an <see cref="Icon"/> has a square around it.</summary>
    public static SceneObject Cutout(string picture, float height)
    {
        var sprite = Picture(picture);
        return Layer(sprite, height * sprite.Size.X / sprite.Size.Y, height);
    }

    /// <summary>A sprite as an image that fills so much.</summary>
    public static SceneObject Layer(Sprite sprite, float width, float height)
    {
        var layer = Group(width, height).At(0, 0);
        layer.Add(new Image { Sprite = sprite });
        return layer;
    }

    /// <summary>A painted picture that lies in content as .webp. It is read anew each time: what lies in a texture needs no second copy.</summary>
    public static void DrawFile(SKCanvas canvas, Vector2 size, string file)
    {
        using var image = SKImage.FromEncodedData(System.IO.Path.Combine(GameHost.Current.Part<GameFolders>().Content, $"{file}.webp"))
            ?? throw new FileNotFoundException($"there is no picture content/{file}.webp");
        canvas.DrawImage(image, new SKRect(0, 0, size.X, size.Y), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
    }

    /// <summary>Only what has these ids in the file of a picture, so that it can move by itself.</summary>
    public static Sprite PartOf(string picture, float size, params string[] ids) => Cut(picture, string.Join('+', ids), size, svg =>
    {
        foreach (var part in svg.Descendants().ToArray())
        {
            if (!part.AncestorsAndSelf().Any(above => IsNamed(above, ids) || above.Name.LocalName == "defs") && !part.Descendants().Any(below => IsNamed(below, ids)))
                part.Remove();
        }
    });

    /// <summary>All but that.</summary>
    public static Sprite Without(string picture, params string[] ids) => Without(picture, 0, ids);

    public static Sprite Without(string picture, float size, params string[] ids) => Cut(picture, '-' + string.Join('-', ids), size, svg => RemoveAll(svg, ids));

    /// <summary>With lines that aren't thicker than those around it, however large it is.</summary>
    public static Sprite PictureAt(float size, string picture) => Outlines.StepOf(size) == 0 ? Picture(picture) : Cut(picture, "whole", size, static _ => { });

    /// <summary>For a moment.</summary>
    public static Sprite WithClosedEyes(string picture, float size) => Cut(picture, "closed", size, CloseEyes);

    private static void RemoveAll(XElement svg, params string[] ids) => Array.ForEach([.. svg.Descendants().Where(part => IsNamed(part, ids))], static part => part.Remove());

    /// <summary>What is round and dark in them becomes a line, and what is white goes.</summary>
    private static void CloseEyes(XElement svg)
    {
        foreach (var part in svg.Descendants().Where(static part => part.Parent is { } parent && IsNamed(parent, ["eyes"])).ToArray())
        {
            if (part.Attribute("fill")!.Value == "#FFFFFF")
                part.Remove();
            else
            {
                var radius = part.Attribute("r")!.Value;
                part.Name = part.Name.Namespace + "ellipse";
                part.SetAttributeValue("rx", radius);
                part.SetAttributeValue("ry", "1.4");
            }
        }
    }

    private static bool IsNamed(XElement part, string[] ids) => part.Attribute("id") is { } id && ids.Contains(id.Value);

    private static Sprite Cut(string picture, string name, float size, Action<XElement> cut)
    {
        var step = Outlines.StepOf(size);
        var (atlas, key) = (GameHost.Current.Part<SpriteAtlas>(), $"{picture}/{name} {step}");
        if (atlas.Find(key) is { } known)
            return known;
        var svg = XElement.Load(System.IO.Path.Combine(GameHost.Current.Part<GameFolders>().Content, "sprites", $"{picture}.svg"));
        Outlines.Refine(svg, step);
        cut(svg);
        return atlas.BakeSvg(key, svg.ToString(SaveOptions.DisableFormatting), 100);
    }
}
