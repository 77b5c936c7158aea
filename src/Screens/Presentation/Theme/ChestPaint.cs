using System.Text.RegularExpressions;
using Nelvora.Engine;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Storage;
using SkiaSharp;

namespace Nelvora.Game.Presentation.Theme;

public static partial class Pieces
{
    /// <summary>A closed chest among other prizes.</summary>
    public static SceneObject SmallChest(float size, ChestPaint paint)
    {
        var chest = Group(size, size);
        chest.Name = "chest";
        chest.Add(new Image { Sprite = paint.Of("chest"), KeepsAspect = true });
        if (paint.Badge is { } badge)
            chest.Add(Icon(badge, size * 0.5f).At(0, size * -0.2f));
        return chest;
    }
}

/// <summary>What makes one chest differ from another: the colour of its wood, and what hangs on its front.</summary>
public sealed partial record ChestPaint(Look? Wood = null, string? Badge = null)
{
    /// <summary>One of the chest's pictures in this colour. Its gold stays gold.</summary>
    internal Sprite Of(string picture)
    {
        if (Wood is not { } wood)
            return Pieces.Picture(picture);
        var (atlas, name) = (GameHost.Current.Part<SpriteAtlas>(), $"{picture} of {wood.Name}");
        return atlas.Find(name) ?? atlas.BakeSvg(name, ColorCode().Replace(Drawing(picture), code => Repaint(code.Value, wood)), 100);
    }

    private static string Drawing(string picture) => File.ReadAllText(Path.Combine(GameHost.Current.Part<GameFolders>().Content, "sprites", $"{picture}.svg"));

    private static string Repaint(string code, Look wood)
    {
        SKColor.Parse(code).ToHsv(out var hue, out var saturation, out var value);
        // Gold is yellower or stronger than wood.
        if (hue is < 20 or > 30 || saturation is < 40 or > 90)
            return code;
        var painted = ShadeOf(wood, value / 100).Sk();
        return $"#{painted.Red:X2}{painted.Green:X2}{painted.Blue:X2}";
    }

    /// <summary>From the rim, which is the darkest, up to the light on an edge.</summary>
    private static Color ShadeOf(Look look, float brightness)
    {
        Color[] shades = [look.Rim, look.Depth, look.Bottom, look.Top, Color.White];
        var place = Math.Clamp((brightness - 0.35f) / 0.16f, 0, 3.9f);
        return Color.Lerp(shades[(int)place], shades[(int)place + 1], place % 1);
    }

    [GeneratedRegex("#[0-9A-Fa-f]{6}")]
    private static partial Regex ColorCode();
}
