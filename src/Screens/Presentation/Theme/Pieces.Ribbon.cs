using Framework.Core.View.Tools;
using Nelvora.Engine;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Motion;
using Quillfen.Nelvora.Localization;
using SkiaSharp;

namespace Nelvora.Game.Presentation.Theme;

public static partial class Pieces
{
    public const float FeastTitleHeight = 176, FeastButton = 180;

    /// <summary>How much higher a ribbon's middle is than its ends, as a share of its height.</summary>
    private const float Rise = 0.07f;

    /// <summary>How far its ends reach beyond the band, as a share of its height.</summary>
    private const float Tails = 0.58f;

    /// <summary>The size of the ornaments, as a share of the ribbon's height. They cover the places where its ends fold.</summary>
    private const float OrnamentSize = 0.96f;

    private static readonly AnimationCurve TitleCurve = new(new CurveKey(0, 0, 4, 4), new CurveKey(0.5f, 1), new CurveKey(1, 0, -4, -4));

    /// <summary>A band with folded ends; higher ones carry larger words, which follow its arch.</summary>
    public static LocalizedText Ribbon(string text, float width, Look? look = null, float height = 150, float tails = Tails)
    {
        look ??= Pink;
        var ribbon = Group(width, height);
        ribbon.Add(new Image { Sprite = RibbonArt(look, width, height, tails) });
        if (look.Ornament is { } ornament)
            ribbon.Add(Ornament(ornament, width, height, side: -1)).Add(Ornament(ornament, width, height, side: 1));
        var style = Title.At(MathF.Min(112, height * 0.64f)) with { Outline = look.Rim };
        var words = LabelFor(ribbon, text, style, width - height * (look.Ornament == null ? tails * 2 + 0.6f : OrnamentSize * 2 + 0.2f));
        Folding(words, height * 0.72f);
        // The curve lifts them as high as the band; its face ends above the shade on its lower edge.
        ribbon.Add(words.SceneObject.At(0, height * (0.04f - Rise)));
        words.SceneObject.Add(
            new BetterCurveText(words.SceneObject.Get<Text>()!) { _vertexCurve = TitleCurve, _curveScale = height * Rise, _useRectBounds = true });
        return words;
    }

    /// <summary>The area's name in the lobby, in the sky above the island.</summary>
    public static LocalizedText AreaRibbon(string name) => Ribbon(name, 480, Orange, 94).Top(384);

    /// <summary>
    /// Over a whole screen that hands over a prize. The button that takes it stands <see cref="FeastButton"/> above the lower edge.
    /// </summary>
    public static LocalizedText FeastTitle(string text, Look? look = null) => Ribbon(text, 980, look, FeastTitleHeight).Top(210);

    private static SceneObject Ornament(string picture, float width, float height, int side)
    {
        var size = height * OrnamentSize;
        var ornament = Icon(picture, size).SceneObject.At(side * (width - size) / 2, 0);
        ornament.Transform.LocalScale = new Vector3(-side, 1, 1);
        return ornament;
    }

    private static Sprite RibbonArt(Look look, float width, float height, float tails) =>
        GameHost.Current.Part<SpriteAtlas>().Bake(
            $"ribbon/{look.Name}/{width}/{height}/{tails}", new Vector2(width, height), height * 0.35f, default, canvas =>
            {
                var (tail, fold, drop, rise, rim) = (height * tails, height * 0.34f, height * 0.16f, height * Rise, height * 0.058f);
                for (var side = 0; side < 2; side++)
                {
                    Tail(canvas, look, tail, fold, drop, height, rim);
                    canvas.Scale(-1, 1, width / 2, 0);
                }
                Band(canvas, look, tail, width - tail, height, rise, rim);
            });

    private static void Tail(SKCanvas canvas, Look look, float tail, float fold, float drop, float height, float rim)
    {
        var (right, bottom) = (tail + fold, height + drop);
        using var end = Paints.Path($"M{rim / 2} {drop} L{right} {drop} L{right} {bottom} L{rim / 2} {bottom} L{tail * 0.5f} {(drop + bottom) / 2}Z");
        canvas.Shape(end, Paints.Plain(look.Depth));
        canvas.Shape(end, Paints.Line(look.Rim, rim * 0.7f));
        using var shade = Paints.Path($"M{tail} {height * 1.02f} L{right} {bottom} L{right} {height}Z");
        canvas.Shape(shade, Paints.Plain(look.Rim));
    }

    private static void Band(SKCanvas canvas, Look look, float left, float right, float height, float rise, float rim)
    {
        var middle = (left + right) / 2;
        using var band = Arch(0, height);
        canvas.Shape(band, Paints.Down(0, height, look.Top, look.Bottom));
        using var light = Arch(rim * 0.9f, height * 0.16f);
        canvas.Shape(light, Paints.Plain(Color.White.Fade(0.4f)));
        using var shade = Arch(height * 0.88f, height);
        canvas.Shape(shade, Paints.Plain(look.Rim.Fade(0.2f)));
        canvas.Shape(band, Paints.Line(look.Rim, rim));

        SKPath Arch(float top, float bottom) => Paints.Path(
            $"M{left} {top + rise} Q{middle} {top - rise} {right} {top + rise} L{right} {bottom + rise} Q{middle} {bottom - rise} {left} {bottom + rise}Z");
    }
}
