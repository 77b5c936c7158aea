/*
 * Builds a present out of layers and draws the paper box, its lid, its ribbon and its light. Three
 * factories lead to one private constructor: `Box` draws a wall, a front and a lid, `OnBalloons`
 * takes such a box and ties balloons to its lid, and `FromHat` uses two pictures of a hat. The
 * constructor stacks the parts from back to front and keeps them in fields. Parts are placed
 * upwards from the ground, but the drawing methods count downwards from the upper edge of a
 * picture, so `Height - Opening` is the front edge seen from the ground.
 */
using Nelvora.Engine;
using Nelvora.Engine.Particles;
using SkiaSharp;

namespace Nelvora.Game.Presentation.Theme;

public sealed partial class Present
{
    /// <summary>How high a box is, and how far its opening and its lid reach down.</summary>
    private const float Height = 380, Opening = 72, Lip = 112, Rim = 12, Inset = 28;

    /// <summary>The height of the bow above the lid.</summary>
    private const float BowRises = 110;

    /// <summary>How large the lid looks when it rests behind the box, how much higher than before, and how it leans there.</summary>
    private const float LidShare = 0.92f, LidRises = 176, LidLeans = 10;

    private readonly SceneObject _mouth, _open, _closed;
    /// <summary>
    /// These are the parts that can be moved on their own. `_lid` is null if nothing is thrown off,
    /// as with the hat; `_closed` is then the whole closed present. `OnBalloons` sets `_balloons`
    /// after construction, so it can't be read-only.
    /// </summary>
    private readonly RectTransform _whole, _shadow, _flash;
    private readonly RectTransform? _lid;
    private RectTransform? _balloons;
    private readonly RectTransform[] _hidden;
    private readonly ParticleSystem _dust = Pieces.Sparkles(900);
    private readonly ParticleSystem[] _paper = [Pieces.Cannon(66), Pieces.Cannon(114)];

    /// <summary>Builds the present. Its lower edge is where it stands.</summary>
    /// <param name="open">The part of the box that stays.</param>
    /// <param name="closed">The lid, or the whole present as long as it is closed.</param>
    /// <param name="hasLid">Whether a lid is thrown off.</param>
    /// <param name="inside">The far wall of the box.</param>
    /// <param name="hidden">The things and figures that appear between the far wall and the front.</param>
    private Present(SceneObject open, SceneObject closed, bool hasLid, SceneObject inside, params SceneObject[] hidden)
    {
        // The front part gives the width, so `open` must have its size before it comes here.
        // `Shine` is built from the same width but isn't added to the group below, because it has
        // to lie behind the neighbours too.
        var width = Placing.RectOf(open).SizeDelta.X;
        Shine = Pieces.Layer(Light, width * 1.4f, 1200);
        SceneObject whole, flash, shadow, mouth = Pieces.Group(0, 0).At(0, Height - Opening), dust = Pieces.Group(0, 0).At(0, 20);
        // The order is the order of drawing: far wall, hidden things, front, lid. Shadow, flash,
        // mouth and dust are beside `whole` and not in it, so they keep their size and place when
        // `whole` is squeezed or tilted.
        Pieces.Group(0, 0,
            shadow = Pieces.GroundShadow(width * 1.12f, "2B2350").At(0, 4),
            whole = Pieces.Group(0, 0, [inside, .. hidden, open, closed]),
            flash = Pieces.Layer(Chest.Light, 1500, 1500).At(0, Height - Opening), mouth, dust)
            .With(this);
        foreach (var paper in _paper)
            mouth.Add(paper);
        dust.Add(_dust);
        _mouth = mouth;
        _open = open;
        _closed = closed;
        // The pivot moves to the lower middle, so that scaling the whole present leaves its foot
        // on the ground.
        _whole = OnItsFoot(whole);
        _shadow = Placing.RectOf(shadow);
        _flash = Placing.RectOf(flash);
        _lid = hasLid ? Placing.RectOf(closed) : null;
        _hidden = Array.ConvertAll(hidden, Placing.RectOf);
        Pose();
    }

    /// <summary>The light that comes out of the present. It lies behind all figures around it.</summary>
    internal SceneObject Shine { get; }

    /// <summary>True if an animal looks out of it, and needs room above.</summary>
    public bool IsHidingPlace { get; private init; }

    /// <summary>Makes a box of paper, so wide, with a lid and a bow on it.</summary>
    internal static Present Box(float width, GiftPattern pattern, Look paper, Look ribbon, params string[] inside)
    {
        const float heap = 560;
        var (boxSize, lidSize) = (new Vector2(width, Height), new Vector2(width, Opening + Lip + BowRises));
        var (wall, box, lid) = (Pieces.Group(width, Height), Pieces.Group(width, Height), Pieces.Group(width, lidSize.Y));
        // Each name holds all values its drawing depends on: the wall has no ribbon, and the lid
        // has no pattern. A drawing that gets a further input needs it in its name too, or two
        // different pictures would share one.
        wall.Add(new Image { Sprite = Pieces.Drawn($"giftWall {width} {paper.Name}", boxSize, 20, canvas => DrawWall(canvas, width, paper)) });
        box.Add(new Image
        {
            Sprite = Pieces.Drawn($"giftBox {width} {pattern} {paper.Name} {ribbon.Name}", boxSize, 20, canvas =>
                DrawBox(canvas, width, pattern, paper, ribbon)),
        });
        lid.Add(new Image
        {
            Sprite = Pieces.Drawn($"giftLid {width} {paper.Name} {ribbon.Name}", lidSize, 20, canvas => DrawLid(canvas, width, paper, ribbon)),
        });
        OnItsFoot(wall);
        OnItsFoot(box);
        // Guests are half a box apart around the middle, and all are moved 10 to the left: in a
        // box 600 wide, two stand at -160 and 140, and one alone at -10. The query is run once, by
        // the spread below; running it again would build the figures again.
        var guests = inside.Select((animal, place) => LooksOut(animal, (place - (inside.Length - 1) / 2f) * width / 2 - 10));
        // Cards come without gold.
        SceneObject[] gold = pattern == GiftPattern.Cards
            ? []
            : [Pieces.Layer(Pieces.Picture("chestTreasure"), heap, heap * 0.917f).At(0, Height - Opening + 20)];
        // The lid keeps its pivot in the middle, so this is the place of its centre: 380 - (72 +
        // 112 - 110) / 2 = 343. Its picture is 294 high and reaches from 196 to 490, which leaves
        // the 110 of the bow above the box. The gold comes after the guests and so lies in front
        // of them.
        return new Present(box, lid.At(0, Height - (Opening + Lip - BowRises) / 2), hasLid: true, wall, [.. guests, .. gold])
        {
            IsHidingPlace = inside.Length > 0,
        };
    }

    /// <summary>The same box, carried by its bow, with a passenger.</summary>
    internal static Present OnBalloons(float width, GiftPattern pattern, Look paper, Look ribbon, string passenger)
    {
        const float size = 640, belowStrings = 0.04f;
        var present = Box(width, pattern, paper, ribbon, passenger);
        var balloons = Pieces.Icon("islandBalloons", size).SceneObject;
        // A box from `Box` has a lid, so `_lid` isn't null here. As children of the lid, the
        // balloons follow it.
        present._lid!.SceneObject.Add(balloons);
        present._balloons = OnItsFoot(balloons);
        // Must come after `OnItsFoot`, which sets the position to zero. From the centre of the
        // lid, 147 is its upper edge; less 110 for the bow and 25.6 for the strip below the
        // strings, the foot of the picture is at 11.4.
        present._balloons.AnchoredPosition = new Vector2(0, present._lid.SizeDelta.Y / 2 - BowRises - size * belowStrings);
        return present;
    }

    /// <summary>A present that comes out of a conjurer's hat instead of a box.</summary>
    internal static Present FromHat(float width)
    {
        // Both pictures have the same size and stand on the same foot, so one can take the place
        // of the other without a jump.
        var (open, closed) =
            (Pieces.Layer(Pieces.Picture("treasureHat"), width, width * 0.9f), Pieces.Layer(Pieces.Picture("treasureHatEmpty"), width, width * 0.9f));
        OnItsFoot(open);
        OnItsFoot(closed);
        return new Present(open, closed, hasLid: false, Pieces.Group(0, 0));
    }

    /// <summary>
    /// `seen` is the share of the figure above the front edge of the box. With 0.75, the centre is
    /// at 308 + 390 * 0.25 = 405.5, so 292.5 of 390 are above the edge at 308 and the front hides
    /// the rest.
    /// </summary>
    private static SceneObject LooksOut(string animal, float x)
    {
        const float size = 390;
        // The bunny has long ears above its head, and waves lower than the others.
        var seen = animal == "bunny" ? 0.88f : 0.75f;
        return Pieces.Group(size, size, Pieces.Figure($"{animal}Standing", size, 0.5f + x / Pieces.PopupWidth))
            .At(x, Height - Opening + size * (seen - 0.5f));
    }

    /// <summary>
    /// Puts a part with its lower middle on the origin of its parent. A position it had before is
    /// lost, so any other place has to be set afterwards.
    /// </summary>
    private static RectTransform OnItsFoot(SceneObject part)
    {
        var rect = Placing.RectOf(part.At(0, 0));
        rect.Pivot = new Vector2(0.5f, 0);
        rect.Hold = new Vector2(0.5f, 0);
        return rect;
    }

    /// <summary>The light that comes out of the present.</summary>
    private static Engine.Drawing.Sprite Light => Pieces.Drawn("giftLight", new Vector2(300, 280), 0, static canvas =>
    {
        var light = Color.Hex("FFF3C0");
        // Three cones lie on each other, each narrower than the last, so the light is strongest in
        // the middle and soft at the sides. The widest reaches 148 from the centre at 150 and just
        // fits into the 300 of the picture.
        foreach (var (low, high, alpha) in ((float, float, float)[])[(82, 148, 0.26f), (74, 118, 0.26f), (60, 84, 0.3f)])
        {
            using var cone = Paints.Path($"M{150 - low} 280 L{150 + low} 280 L{150 + high} 0 L{150 - high} 0Z");
            canvas.Shape(cone, Paints.Down(0, 280, light.Fade(0), light.Fade(alpha * 0.5f), light.Fade(alpha)));
        }
    });

    /// <summary>Seen a little from above, there is light in it.</summary>
    private static void DrawWall(SKCanvas canvas, float width, Look paper)
    {
        // The far wall is narrower at the top, as if further away. It ends 30 below the opening,
        // where the front covers its lower edge.
        using var wall = Paints.Path($"M{Inset + 62} {Rim} L{width - Inset - 62} {Rim} L{width - Inset} {Opening + 30} L{Inset} {Opening + 30}Z");
        canvas.Shape(wall, Paints.Down(0, Opening + 10, Color.Hex("FFC94A"), Color.Hex("FFF3B0")));
        canvas.Shape(wall, Paints.Line(paper.Rim, Rim));
    }

    private static void DrawBox(SKCanvas canvas, float width, GiftPattern pattern, Look paper, Look ribbon)
    {
        // Painted from back to front: the body, the pattern on both sides of the ribbon, the
        // ribbon, a shadow, and then the folded edge with its own, slightly wider piece of ribbon.
        // The edge comes late because it covers the upper end of the body and its outline.
        const float edge = Inset - 15, edgeBottom = Opening + 58, band = 74;
        var middle = width / 2;
        canvas.Round(
            Inset, Opening, width - Inset, Height - 6, 26,
            Paints.Down(Opening, Height, paper.Bottom, Color.Lerp(paper.Bottom, paper.Depth, 0.8f), paper.Depth));
        DrawPattern(canvas, pattern, new SKRect(Inset, edgeBottom, middle - band, Height - 12));
        DrawPattern(canvas, pattern, new SKRect(middle + band, edgeBottom, width - Inset, Height - 12));
        DrawBand(canvas, middle, ribbon, Opening, Height - 8, band);
        canvas.Round(
            Inset, edgeBottom, width - Inset, edgeBottom + 20, 0,
            Paints.Down(edgeBottom, edgeBottom + 20, paper.Rim.Fade(0.4f), paper.Rim.Fade(0)));
        canvas.Round(Inset, Opening, width - Inset, Height - 6, 26, Paints.Line(paper.Rim, Rim));
        canvas.Round(edge, Opening, width - edge, edgeBottom, 22, Paints.Down(Opening, edgeBottom, paper.Top, paper.Bottom));
        DrawBand(canvas, middle, ribbon, Opening, edgeBottom, band + 6);
        canvas.Round(edge + 16, Opening + 12, width - edge - 16, Opening + 24, 6, Paints.Plain(Color.White.Fade(0.5f)));
        canvas.Round(edge, Opening, width - edge, edgeBottom, 22, Paints.Line(paper.Rim, Rim));
    }

    private static void DrawLid(SKCanvas canvas, float width, Look paper, Look ribbon)
    {
        var middle = width / 2;
        canvas.Save();
        // Below the bow, the lid uses the same measures as the box. The bow is drawn after
        // `Restore`, as its numbers count from the top of the picture.
        canvas.Translate(0, BowRises);
        using var top = Paints.Path($"M92 {Rim} L{width - 92} {Rim} L{width - Rim} {Opening + 24} L{Rim} {Opening + 24}Z");
        canvas.Shape(top, Paints.Down(0, Opening, paper.Top, Color.Lerp(paper.Top, Color.White, 0.25f)));
        // The ribbon widens towards the viewer to 82 on each side, which is the half width of the
        // band on the lip, so the two meet without a step.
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
        // Each side is the mirror image of the other. Tails come first, then loops, and the knot
        // last, since it hides where they begin. The measures are fixed: a loop reaches 250 to the
        // side, however wide the lid is.
        foreach (var side in (float[])[-1, 1])
        {
            using var end = Paints.Path(
                $"""
                M{middle + side * 20} 130 C{middle + side * 90} 160 {middle + side * 130} 200 {middle + side * 158} 262
                L{middle + side * 100} 248 L{middle + side * 66} 284 C{middle + side * 54} 230 {middle + side * 20} 190 {middle} 150Z
                """);
            canvas.Shape(end, Paints.Down(130, 284, ribbon.Bottom, ribbon.Depth));
            canvas.Shape(end, Paints.Line(ribbon.Rim, line));
            using var loop = Paints.Path(
                $"M{middle + side * 20} 118 C{middle + side * 70} -6 {middle + side * 240} -24 {middle + side * 250} 92 C{middle + side * 254} 196 {middle + side * 90} 204 {middle + side * 20} 138Z");
            canvas.Shape(loop, Paints.Down(6, 200, ribbon.Top, ribbon.Bottom));
            canvas.Shape(loop, Paints.Line(ribbon.Rim, line));
            canvas.Oval(middle + side * 166, 96, 88, 56, Paints.Plain(ribbon.Depth.Fade(0.75f)));
        }
        canvas.Round(middle - 54, 68, middle + 54, 182, 42, Paints.Down(68, 182, ribbon.Top, ribbon.Bottom));
        canvas.Round(middle - 54, 68, middle + 54, 182, 42, Paints.Line(ribbon.Rim, line));
    }

    /// <summary>
    /// `half` is half the width of the ribbon. The rims are centred on its edges and reach 5 beyond
    /// them.
    /// </summary>
    private static void DrawBand(SKCanvas canvas, float middle, Look ribbon, float top, float bottom, float half)
    {
        canvas.Round(middle - half, top, middle + half, bottom, 0, Paints.Down(top, bottom, ribbon.Top, ribbon.Bottom));
        canvas.Round(middle - half * 0.6f, top, middle - half * 0.25f, bottom, 0, Paints.Plain(Color.White.Fade(0.25f)));
        foreach (var side in (float[])[-half, half])
            canvas.Round(middle + side - 5, top, middle + side + 5, bottom, 0, Paints.Plain(ribbon.Rim));
    }

    private static void DrawPattern(SKCanvas canvas, GiftPattern pattern, SKRect area)
    {
        // In a tile of 128, from its middle; every other row begins half a tile further. Only what runs on is cut at the edges.
        var runsOn = pattern is GiftPattern.Stripes or GiftPattern.Waves;
        using var motif = SKPath.ParseSvgPathData(pattern switch
        {
            GiftPattern.Stars => "M0 -38 L11 -15 L36 -12 L18 6 L22 31 L0 19 L-22 31 L-18 6 L-36 -12 L-11 -15Z",
            GiftPattern.Hearts => "M0 32 C-52 -4 -38 -42 -11 -34 C-4 -32 0 -26 0 -21 C0 -26 4 -32 11 -34 C38 -42 52 -4 0 32Z",
            GiftPattern.Stripes => "M-64 64 L0 -64 H64 L0 64Z",
            GiftPattern.Waves => "M-64 0 Q-32 -44 0 0 T64 0 V26 Q32 70 0 26 T-64 26Z",
            GiftPattern.Cards => "M-30 -28 L10 -40 Q17 -42 19 -35 L34 18 Q36 25 29 27 L-11 39 Q-18 41 -20 34 L-35 -19 Q-37 -26 -30 -28Z",
            _ => "M-27 0 A27 27 0 1 0 27 0 A27 27 0 1 0 -27 0Z",
        });
        const float tile = 128, usual = 0.8f;
        // Tiles are scaled so that whole columns fill the width. An area 198 wide and 238 high
        // gets 2 columns at a scale of 0.77 and 2.4 rows; separate motifs use 2 rows and share the
        // rest above and below. The area must be wider than 51.2, or the columns round to 0 and
        // the scale has no finite value.
        var columns = MathF.Round(area.Width / (tile * usual));
        var scale = area.Width / (tile * columns);
        var rows = area.Height / (tile * scale);
        var top = runsOn ? 0 : (rows - MathF.Round(rows)) / 2;
        using var paint = Paints.Plain(Color.White.Fade(0.24f));
        canvas.Save();
        // The clip is set before moving and scaling, because `area` is in the measures of the
        // whole picture.
        canvas.ClipRect(area, antialias: true);
        canvas.Translate(area.Left, area.Top);
        canvas.Scale(scale);
        for (var row = 0; row < (runsOn ? rows : MathF.Round(rows)); row++)
        {
            // With 2 columns, separate motifs stand at 0.5 and 1.5, then at 1 alone, so none
            // touches an edge. Stripes and waves stand at 0.5 and 1.5, then at 0, 1 and 2, where
            // the clip halves the outer ones.
            var shift = row % 2 == 0 ? 0.5f : runsOn ? 0 : 1;
            for (var column = shift; column <= columns - (runsOn ? 0 : 0.5f); column++)
            {
                canvas.Save();
                canvas.Translate(column * tile, (top + row + 0.5f) * tile);
                canvas.DrawPath(motif, paint);
                canvas.Restore();
            }
        }
        canvas.Restore();
    }
}
