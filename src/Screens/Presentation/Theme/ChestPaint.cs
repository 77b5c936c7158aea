using System.Text.RegularExpressions;
using Nelvora.Engine;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Storage;
using SkiaSharp;

namespace Nelvora.Game.Presentation.Theme;

public static partial class Pieces
{
    /// <summary>A closed chest among other prizes.</summary>
    public static SceneObject SmallChest(float size, ChestPaint paint) => new ClosedChest(size, paint).SceneObject;
}

public sealed class ClosedChest : Component
{
    private readonly ChestPaint _paint;
    private readonly Image _wood;
    private readonly Image? _badge;
    private readonly float _size;

    internal ClosedChest(float size, ChestPaint paint)
    {
        _size = size;
        _paint = paint;
        var chest = Pieces.Group(size, size).With(this);
        chest.Name = "chest";
        _wood = chest.Add(new Image { KeepsAspect = true });
        if (paint.Badge is { } badge)
            chest.Add(_badge = Pieces.Icon(badge, 0));
        SeenAt(size);
    }

    /// <summary>Takes the drawing for the height at which it is seen, whatever has enlarged it.</summary>
    public void SeenAt(float height)
    {
        var drawing = Pieces.NameAt(height, "chest");
        _wood.Sprite = _paint.Of(drawing);
        // It covers the shield.
        var (width, drop) = drawing == "chest" ? (0.5f, 0.04f) : (0.33f, 0.08f);
        if (_badge == null)
            return;
        _badge.Sprite = Pieces.Picture(Pieces.NameAt(width * height, _paint.Badge!));
        Placing.RectOf(_badge.At(0, -drop * _size)).SizeDelta = new(width * _size);
    }
}

/// <summary>What distinguishes one chest from another: the colour of its wood, and the badge on its front.</summary>
public sealed partial record ChestPaint(Look? Wood = null, string? Badge = null)
{
    /// <summary>Returns one of the chest's pictures in this colour. Golden parts stay golden.</summary>
    internal Sprite Of(string picture)
    {
        if (Wood is not { } wood)
            return Pieces.Picture(picture);
        var (atlas, name) = (GameHost.Current.Part<SpriteAtlas>(), $"{picture} of {wood.Name}");
        return atlas.Find(name) ?? atlas.BakeSvg(name, ColorCode().Replace(Drawing(picture), code => Repaint(code.Value, wood)), 100);
    }

    private static string Drawing(string picture) =>
        File.ReadAllText(Path.Combine(GameHost.Current.Part<GameFolders>().Content, "sprites", $"{picture}.svg"));

    private static string Repaint(string code, Look wood)
    {
        SKColor.Parse(code).ToHsv(out var hue, out var saturation, out var value);
        // Gold is yellower or stronger than wood.
        if (hue is < 20 or > 30 || saturation is < 40 or > 90)
            return code;
        var painted = ShadeOf(wood, value / 100).Sk();
        return $"#{painted.Red:X2}{painted.Green:X2}{painted.Blue:X2}";
    }

    /// <summary>Returns a shade of the colour, from the outline, which is the darkest, up to the light on an edge.</summary>
    private static Color ShadeOf(Look look, float brightness)
    {
        Color[] shades = [look.Rim, look.Depth, look.Bottom, look.Top, Color.White];
        var place = Math.Clamp((brightness - 0.35f) / 0.18f, 0, 3.9f);
        return Color.Lerp(shades[(int)place], shades[(int)place + 1], place % 1);
    }

    [GeneratedRegex("#[0-9A-Fa-f]{6}")]
    private static partial Regex ColorCode();
}
