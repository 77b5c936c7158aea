using System.Numerics;
using Nelvora.Engine;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Particles;
using Nelvora.Engine.Scenes;
using SkiaSharp;

namespace Nelvora.Game.Presentation.Theme;

public sealed partial class Present
{
    /// <summary>How high a box is, and how far its opening and its lid reach down.</summary>
    private const float Height = 380, Opening = 72, Lip = 112, Rim = 12;

    /// <summary>Above the lid there is a bow.</summary>
    private const float BowRises = 110;

    /// <summary>How large the lid is when it lies in front of the box, and how it leans there.</summary>
    private const float LidShare = 0.46f, LidLeans = -17;

    private readonly SceneObject _mouth, _open, _closed;
    private readonly Vector2 _lidLies;
    private readonly RectTransform _whole, _shadow, _flash;
    private readonly RectTransform? _lid;
    private RectTransform? _balloons;
    private readonly RectTransform[] _hidden;
    private readonly ParticleSystem _dust = Pieces.Sparkles(900);
    private readonly ParticleSystem[] _paper = [Pieces.Cannon(66), Pieces.Cannon(114)];

    /// <summary>Its lower edge is where it stands.</summary>
    /// <param name="open">Of the box, what stays.</param>
    /// <param name="closed">Its lid, or all of it as long as it is closed.</param>
    /// <param name="hasLid">It is thrown off.</param>
    /// <param name="hidden">Whoever looks out.</param>
    private Present(SceneObject open, SceneObject closed, bool hasLid, params SceneObject[] hidden)
    {
        var width = Placing.RectOf(open).SizeDelta.X;
        (_lidLies, Shine) = (new Vector2(width * 0.34f, -Height * 0.65f), Pieces.Layer(Light, width * 1.4f, 1200));
        SceneObject whole, flash, shadow, mouth = Pieces.Group(0, 0).At(0, Height - Opening), dust = Pieces.Group(0, 0).At(0, 20);
        Pieces.Group(0, 0,
            shadow = Pieces.GroundShadow(width * 1.12f, "2B2350").At(0, 4),
            whole = Pieces.Group(0, 0, [.. hidden, open, closed]),
            flash = Pieces.Layer(Chest.Light, 1500, 1500).At(0, Height - Opening), mouth, dust)
            .With(this);
        foreach (var paper in _paper)
            mouth.Add(paper);
        dust.Add(_dust);
        (_mouth, _open, _closed, _whole, _shadow, _flash) = (mouth, open, closed, OnItsFoot(whole), Placing.RectOf(shadow), Placing.RectOf(flash));
        (_lid, _hidden) = (hasLid ? Placing.RectOf(closed) : null, Array.ConvertAll(hidden, Placing.RectOf));
        Pose();
    }

    /// <summary>The light that comes out of it. It lies behind all who stand around.</summary>
    internal SceneObject Shine { get; }

    /// <summary>Somebody looks out of it, and needs room above.</summary>
    public bool IsHidingPlace => _hidden.Length > 0;

    /// <summary>Of paper, so wide, with a lid and a bow on it.</summary>
    internal static Present Box(float width, GiftPattern pattern, Look paper, Look ribbon, params string[] inside)
    {
        var (boxSize, lidSize) = (new Vector2(width, Height), new Vector2(width, Opening + Lip + BowRises));
        var (box, lid) = (Pieces.Group(width, boxSize.Y), Pieces.Group(width, lidSize.Y));
        box.Add(new Image { Sprite = Pieces.Drawn($"giftBox {width} {pattern} {paper.Name} {ribbon.Name}", boxSize, 20, canvas => DrawBox(canvas, width, pattern, paper, ribbon)) });
        lid.Add(new Image { Sprite = Pieces.Drawn($"giftLid {width} {paper.Name} {ribbon.Name}", lidSize, 20, canvas => DrawLid(canvas, width, paper, ribbon)) });
        OnItsFoot(box);
        return new Present(box, lid.At(0, Height - (Opening + Lip - BowRises) / 2), hasLid: true, [.. inside.Select((animal, place) => LooksOut(animal, (place - (inside.Length - 1) / 2f) * width / 2 - 10))]);
    }

    /// <summary>The same box, carried by its bow, with a passenger.</summary>
    internal static Present OnBalloons(float width, GiftPattern pattern, Look paper, Look ribbon, string passenger)
    {
        const float size = 640, belowStrings = 0.04f;
        var present = Box(width, pattern, paper, ribbon, passenger);
        var balloons = Pieces.Icon("islandBalloons", size).SceneObject;
        present._lid!.SceneObject.Add(balloons);
        present._balloons = OnItsFoot(balloons);
        present._balloons.AnchoredPosition = new Vector2(0, present._lid.SizeDelta.Y / 2 - BowRises - size * belowStrings);
        return present;
    }

    /// <summary>Out of a conjurer's hat instead of a box.</summary>
    internal static Present FromHat(float width)
    {
        var (open, closed) = (Pieces.Layer(Pieces.Picture("treasureHat"), width, width * 0.9f), Pieces.Layer(Pieces.Picture("treasureHatEmpty"), width, width * 0.9f));
        OnItsFoot(open);
        OnItsFoot(closed);
        return new Present(open, closed, hasLid: false);
    }

    private static SceneObject LooksOut(string animal, float x)
    {
        const float size = 390;
        // Above his head there are long ears, and he waves lower than others.
        var seen = animal == "bunny" ? 0.88f : 0.75f;
        return Pieces.Group(size, size, Pieces.Figure($"{animal}Standing", size, 0.5f + x / Pieces.PopupWidth)).At(x, Height - Opening + size * (seen - 0.5f));
    }

    private static RectTransform OnItsFoot(SceneObject part)
    {
        var rect = Placing.RectOf(part.At(0, 0));
        (rect.Pivot, rect.Hold) = (new Vector2(0.5f, 0), new Vector2(0.5f, 0));
        return rect;
    }

    /// <summary>It comes out of the present, and widens.</summary>
    private static Engine.Drawing.Sprite Light => Pieces.Drawn("giftLight", new Vector2(300, 280), 0, static canvas =>
    {
        var light = Color.Hex("FFF3C0");
        foreach (var (low, high, alpha) in ((float, float, float)[])[(82, 148, 0.26f), (74, 118, 0.26f), (60, 84, 0.3f)])
        {
            using var cone = Paints.Path($"M{150 - low} 280 L{150 + low} 280 L{150 + high} 0 L{150 - high} 0Z");
            canvas.Shape(cone, Paints.Down(0, 280, light.Fade(0), light.Fade(alpha * 0.5f), light.Fade(alpha)));
        }
    });

    private static void DrawBox(SKCanvas canvas, float width, GiftPattern pattern, Look paper, Look ribbon)
    {
        const float inset = 28, face = Opening;
        // Seen a little from above, there is light in it.
        using var inside = Paints.Path($"M{inset + 62} {Rim} L{width - inset - 62} {Rim} L{width - inset} {Opening + 30} L{inset} {Opening + 30}Z");
        canvas.Shape(inside, Paints.Down(0, Opening + 10, paper.Depth, Color.Hex("FFE9A0")));
        canvas.Shape(inside, Paints.Line(paper.Rim, Rim));
        canvas.Round(inset, face, width - inset, Height - 6, 26, Paints.Down(face, Height, paper.Bottom, Color.Lerp(paper.Bottom, paper.Depth, 0.8f), paper.Depth));
        DrawPattern(canvas, pattern, new SKRect(inset, face, width - inset, Height - 12));
        canvas.Round(inset, face, inset + 60, Height - 6, 20, Paints.Plain(Color.White.Fade(0.14f)));
        DrawBand(canvas, width / 2, ribbon, face, Height - 8, 74);
        canvas.Round(inset + 12, face + 8, width - inset - 12, face + 24, 8, Paints.Plain(Color.White.Fade(0.45f)));
        canvas.Round(inset, face, width - inset, Height - 6, 26, Paints.Line(paper.Rim, Rim));
    }

    private static void DrawLid(SKCanvas canvas, float width, Look paper, Look ribbon)
    {
        var middle = width / 2;
        canvas.Save();
        canvas.Translate(0, BowRises);
        using var top = Paints.Path($"M92 {Rim} L{width - 92} {Rim} L{width - Rim} {Opening + 24} L{Rim} {Opening + 24}Z");
        canvas.Shape(top, Paints.Down(0, Opening, paper.Top, Color.Lerp(paper.Top, Color.White, 0.25f)));
        using var across = Paints.Path($"M{middle - 62} {Rim} L{middle + 62} {Rim} L{middle + 82} {Opening} L{middle - 82} {Opening}Z");
        canvas.Shape(across, Paints.Plain(ribbon.Top));
        canvas.Shape(top, Paints.Line(paper.Rim, Rim));
        canvas.Round(Rim, Opening, width - Rim, Opening + Lip - 6, 28, Paints.Down(Opening, Opening + Lip, paper.Top, paper.Bottom));
        DrawBand(canvas, width / 2, ribbon, Opening, Opening + Lip - 6, 82);
        canvas.Round(Rim + 12, Opening + 12, width - Rim - 12, Opening + 32, 10, Paints.Plain(Color.White.Fade(0.38f)));
        canvas.Round(Rim, Opening, width - Rim, Opening + Lip - 6, 28, Paints.Line(paper.Rim, Rim));
        canvas.Restore();
        DrawBow(canvas, width / 2, ribbon);
    }

    /// <summary>Its knot sits on the front edge of the lid.</summary>
    private static void DrawBow(SKCanvas canvas, float middle, Look ribbon)
    {
        const float line = Rim * 0.85f;
        foreach (var side in (float[])[-1, 1])
        {
            using var end = Paints.Path(
                $"""
                M{middle + side * 20} 130 C{middle + side * 90} 160 {middle + side * 130} 200 {middle + side * 158} 262
                L{middle + side * 100} 248 L{middle + side * 66} 284 C{middle + side * 54} 230 {middle + side * 20} 190 {middle} 150Z
                """);
            canvas.Shape(end, Paints.Down(130, 284, ribbon.Bottom, ribbon.Depth));
            canvas.Shape(end, Paints.Line(ribbon.Rim, line));
            using var loop = Paints.Path($"M{middle + side * 20} 118 C{middle + side * 70} -6 {middle + side * 240} -24 {middle + side * 250} 92 C{middle + side * 254} 196 {middle + side * 90} 204 {middle + side * 20} 138Z");
            canvas.Shape(loop, Paints.Down(6, 200, ribbon.Top, ribbon.Bottom));
            canvas.Shape(loop, Paints.Line(ribbon.Rim, line));
            canvas.Oval(middle + side * 166, 96, 88, 56, Paints.Plain(ribbon.Depth.Fade(0.75f)));
        }
        canvas.Round(middle - 54, 68, middle + 54, 182, 42, Paints.Down(68, 182, ribbon.Top, ribbon.Bottom));
        canvas.Round(middle - 54, 68, middle + 54, 182, 42, Paints.Line(ribbon.Rim, line));
    }

    private static void DrawBand(SKCanvas canvas, float middle, Look ribbon, float top, float bottom, float half)
    {
        canvas.Round(middle - half, top, middle + half, bottom, 0, Paints.Down(top, bottom, ribbon.Top, ribbon.Bottom));
        canvas.Round(middle - half * 0.6f, top, middle - half * 0.25f, bottom, 0, Paints.Plain(Color.White.Fade(0.25f)));
        foreach (var side in (float[])[-half, half])
            canvas.Round(middle + side - 5, top, middle + side + 5, bottom, 0, Paints.Plain(ribbon.Rim));
    }

    private static void DrawPattern(SKCanvas canvas, GiftPattern pattern, SKRect area)
    {
        // In a tile of 128, from its middle; every other row begins half a tile further.
        using var motif = SKPath.ParseSvgPathData(pattern switch
        {
            GiftPattern.Stars => "M0 -38 L11 -15 L36 -12 L18 6 L22 31 L0 19 L-22 31 L-18 6 L-36 -12 L-11 -15Z",
            GiftPattern.Hearts => "M0 32 C-52 -4 -38 -42 -11 -34 C-4 -32 0 -26 0 -21 C0 -26 4 -32 11 -34 C38 -42 52 -4 0 32Z",
            GiftPattern.Stripes => "M-64 64 L0 -64 H64 L0 64Z",
            GiftPattern.Waves => "M-64 0 Q-32 -44 0 0 T64 0 V26 Q32 70 0 26 T-64 26Z",
            GiftPattern.Cards => "M-30 -28 L10 -40 Q17 -42 19 -35 L34 18 Q36 25 29 27 L-11 39 Q-18 41 -20 34 L-35 -19 Q-37 -26 -30 -28Z",
            _ => "M-27 0 A27 27 0 1 0 27 0 A27 27 0 1 0 -27 0Z",
        });
        const float tile = 128, scale = 0.8f;
        using var paint = Paints.Plain(Color.White.Fade(0.24f));
        canvas.Save();
        canvas.ClipRect(area, antialias: true);
        canvas.Translate(area.Left, area.Top);
        canvas.Scale(scale);
        for (var row = 0; row * tile * scale < area.Height + tile; row++)
        {
            for (var column = 0; column * tile * scale < area.Width + tile; column++)
            {
                canvas.Save();
                canvas.Translate((column + row % 2 * 0.5f) * tile, row * tile);
                canvas.DrawPath(motif, paint);
                canvas.Restore();
            }
        }
        canvas.Restore();
    }
}
