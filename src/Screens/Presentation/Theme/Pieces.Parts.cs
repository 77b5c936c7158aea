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

    /// <summary>Somebody who stands there and now and then waves; the raised arm has the id "arm" in the picture's file.</summary>
    public static SceneObject WavingFigure(string picture, float size, float phase)
    {
        var arm = Layer(PartOf(picture, "arm"), size, size);
        arm.Add(new Waving(phase));
        return Group(size, size, arm, Layer(Without(picture, "arm"), size, size));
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
    private static Sprite PartOf(string picture, params string[] ids) => Cut(picture, string.Join('+', ids), svg =>
    {
        foreach (var part in svg.Descendants().ToArray())
        {
            if (!part.AncestorsAndSelf().Any(above => IsNamed(above, ids) || above.Name.LocalName == "defs") && !part.Descendants().Any(below => IsNamed(below, ids)))
                part.Remove();
        }
    });

    /// <summary>All but that.</summary>
    public static Sprite Without(string picture, params string[] ids) =>
        Cut(picture, '-' + string.Join('-', ids), svg => Array.ForEach([.. svg.Descendants().Where(part => IsNamed(part, ids))], static part => part.Remove()));

    private static bool IsNamed(XElement part, string[] ids) => part.Attribute("id") is { } id && ids.Contains(id.Value);

    private static Sprite Cut(string picture, string name, Action<XElement> cut)
    {
        var (atlas, key) = (GameHost.Current.Part<SpriteAtlas>(), $"{picture}/{name}");
        if (atlas.Find(key) is { } known)
            return known;
        var svg = XElement.Load(System.IO.Path.Combine(GameHost.Current.Part<GameFolders>().Content, "sprites", $"{picture}.svg"));
        cut(svg);
        return atlas.BakeSvg(key, svg.ToString(SaveOptions.DisableFormatting), 100);
    }
}
