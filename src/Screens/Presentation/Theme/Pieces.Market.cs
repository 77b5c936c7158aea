/*
 * Builds the fittings of a shop screen: the roof, the shelves, the framed goods and the small
 * signs of a sale. Treasure and Ware hand their draw methods to Framed, which puts the finished
 * picture behind the parts; Offer arranges its parts on a Ware. The awning is a Painting instead,
 * because it draws for the size that it gets. Inside the draw methods, y grows downwards from the
 * upper left corner, while pieces in the tree are placed from the middle, with y growing upwards.
 * What is painted first lies lowest, so the order of the canvas calls matters.
 */
using Nelvora.Engine;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Motion;
using Quillfen.Nelvora.Localization;
using SkiaSharp;

namespace Nelvora.Game.Presentation.Theme;

/// <summary>What only a shop has.</summary>
public static partial class Pieces
{
    public const float AwningHeight = 206;

    /// <summary>
    /// Offer centres its button by this width but doesn't size it, so the caller must make the
    /// button this wide.
    /// </summary>
    public const float OfferHeight = 290, OfferButtonWidth = 300, OfferButtonHeight = 128;

    private const float FrameRadius = 62, OfferPictureRoom = 250, OfferMargin = 34, LightBandWidth = 90;

    /// <summary>Faces of goods. None is as bright as a button.</summary>
    public static readonly Look Leaf = Look.Of("leaf", "7FE0A6", "1FA06C", "147A52", "0A4A32"),
        Berry = Look.Of("berry", "FFA3CB", "E2478F", "B02A6C", "6E0F42"),
        Ice = Look.Of("ice", "A4DEFF", "3A8DE8", "2468BC", "103C7C"),
        Lagoon = Look.Of("lagoon", "84E8E4", "139DB0", "0E7688", "07495A");

    public static SceneObject MarketSky() => KeptScene("market", Skies.Market, EnoughForLand);

    /// <summary>Hang below the roof on the day of a sale.</summary>
    public static SceneObject Pennants()
    {
        var pennants = Group(0, 0).Fill();
        // With n neighbours there are 2n + 1 copies, from -n to n design widths, so the garland
        // goes on in a wide window. Its upper edge at 176 overlaps the cloth, which ends at 192.
        foreach (var place in Enumerable.Range(-Painting.Neighbours, 2 * Painting.Neighbours + 1))
            pennants.Add(Layer(Picture("raceBunting"), CanvasRenderer.DesignWidth, 145).Top(AwningHeight - 30, place * CanvasRenderer.DesignWidth));
        return pennants;
    }

    /// <summary>The striped roof along the upper edge, as wide as the window.</summary>
    /// <param name="hasBoard">For counters and buttons to lie on, clear of the stripes.</param>
    public static SceneObject Awning(bool hasBoard = true)
    {
        var awning = Group(0, AwningHeight).Top(0);
        var rect = Placing.RectOf(awning);
        // Anchored to both upper corners with a width of 0, the roof takes on its parent's width.
        // That is why its stripes are worked out from the size given to the painting.
        rect.AnchorMin = new Vector2(0, 1);
        rect.AnchorMax = Vector2.One;
        awning.Add(new Painting((canvas, size) => DrawAwning(canvas, size, hasBoard)) { RaycastTarget = true });
        return awning;
    }

    /// <summary>A shelf from wall to wall, on whose upper edge goods stand. In a wide window there are toys beside them, in the shade.</summary>
    /// <param name="first">Which of the toys comes first.</param>
    public static SceneObject ShopShelf(int first)
    {
        const float height = 74, board = 24, wall = Painting.Neighbours * CanvasRenderer.DesignWidth;
        // The art is the same all along its width, so 40 units can be stretched from wall to wall.
        // Of its height, 60 units hang below the parent's lower edge and 14 rise above it.
        var shelf = Layer(Drawn("shopShelf", new Vector2(40, height), 0, static canvas =>
        {
            canvas.Round(0, board, 40, height, 0, Paints.Down(board, height, Color.Hex("2A0420").Fade(0.4f), Color.Hex("2A0420").Fade(0)));
            canvas.Round(0, 0, 40, board, 0, Paints.Down(0, board, Color.Hex("B4714E"), Color.Hex("85485A")));
            canvas.Round(0, 0, 40, 6, 0, Paints.Plain(Color.Hex("E0A873")));
        }), 2 * wall, height).Bottom(14 - height);
        var toys = Drawn("shopToys", Stages.AllToysSize, 0, Stages.AllToys);
        foreach (var side in (int[])[-1, 1])
        {
            // The inner edge of each row lies at half the design width, since (wall + design
            // width) / 2 - wall / 2 leaves just that. So the toys begin where the goods' own space
            // ends. Their feet at 68 overlap the board's upper edge at 74, so they don't float.
            var row = Group(wall, Stages.AllToysSize.Y).Bottom(height - 6, side * (wall + CanvasRenderer.DesignWidth) / 2);
            row.Add(new Image { Sprite = toys, Mode = ImageMode.Tiled, TileOffset = new Vector2(first * 0.1f, 0), Tint = Color.White.Fade(0.3f) });
            shelf.Add(row);
        }
        return shelf;
    }

    /// <summary>The best thing in the shop: pink and shining, in a golden frame.</summary>
    public static SceneObject Treasure(float width, float height, params ReadOnlySpan<SceneObject> parts) =>
        Framed($"treasure {width} {height}", width, height, canvas => DrawTreasure(canvas, width, height), parts);

    /// <summary>Something for sale: a coloured face, and below it cream for the button.</summary>
    public static SceneObject Ware(Look face, float width, float height, float faceHeight, params ReadOnlySpan<SceneObject> parts) =>
        Framed($"ware {face.Name} {width} {height} {faceHeight}", width, height, canvas => DrawWare(canvas, face, width, height, faceHeight), parts);

    /// <summary>An offer with a row of its own: its picture, and its name above the goods and the price. Offers differ only in colour.</summary>
    /// <param name="brings">The goods, as wide as <see cref="RoomInOffer"/> says.</param>
    public static SceneObject Offer(Look face, float width, string picture, string name, SceneObject brings, Component button)
    {
        const float nameHeight = 72, line = -46;
        // Positions count from the offer's middle. At a width of 980, left is -240 and right is
        // 456: the name gets 696 units around 108, and the goods get 376, from -240 to 136, which
        // leaves 20 before the button at 156. At a width of 604 or less, no room for goods would
        // remain.
        var (left, right) = (OfferPictureRoom - width / 2, width / 2 - OfferMargin);
        var middleOfPicture = OfferPictureRoom / 2 + 6 - width / 2;
        var words = face.IsPale ? LargeInk.At(68) : RibbonWords.At(68).On(face);
        // A face of 260 with an inset of 15 above and below fills the height of 290, so here no
        // cream field is left under the face, only an even edge around it.
        return Ware(face, width, OfferHeight, OfferHeight - 30,
            Glow(300).At(middleOfPicture, 0), Icon(picture, 226).At(middleOfPicture, 0),
            Label(name, words, right - left).At((left + right) / 2, nameHeight),
            brings.At(left + RoomInOffer(width) / 2, line), button.SceneObject.At(right - OfferButtonWidth / 2, line));
    }

    /// <summary>The width between an offer's picture and its price.</summary>
    public static float RoomInOffer(float width) => width - OfferPictureRoom - OfferButtonWidth - OfferMargin - 20;

    /// <summary>A red star that rocks on a corner of what is cheaper now.</summary>
    public static SceneObject SaleStar(LocalizedText words, float size)
    {
        var star = Group(size, size, words.At(0, 0).Turn(-8));
        star.Add(new Image { Sprite = Drawn($"saleStar {size}", new Vector2(size), 16, canvas => DrawStar(canvas, size)) });
        star.Add(new Floating(0, 2.4f, swing: 4));
        return star;
    }

    /// <summary>An amount that a sale has raised shines like the coins that it counts.</summary>
    public static TextStyle Raised => RibbonWords with { Top = Color.Hex("FFFAC8"), Bottom = Color.Hex("FFD02A") };

    /// <summary>An amount that counts no more. A thin, slanting stroke leaves its figures legible.</summary>
    public static SceneObject Former(string amount, Look face, float size, float most)
    {
        const float length = 220, width = 7;
        // The label starts without a width because Hugging lets the row make it as wide as its
        // text, up to the given limit. Label also moves the size to the nearest step: 46 is 4 away
        // from both 50 and 42, and becomes 50, which comes first in the list.
        var words = Hugging(Label(amount, (face.IsPale ? Ink : RibbonWords.On(face)).At(size), 0), most);
        // Anchored to the label's left and right edges, the stroke follows the width of the
        // amount, plus 10.
        var line = new SceneObject("line", new RectTransform { AnchorMin = new(0, 0.5f), AnchorMax = new(1, 0.5f), SizeDelta = new(10, width) })
            .Turn(20);
        line.Add(new Image
        {
            Sprite = Drawn(
                "stroke", new Vector2(length, width), 6,
                static canvas => canvas.Round(0, 0, length, width, width / 2, Paints.Plain(Color.Hex("E8607C")))),
        });
        words.SceneObject.Add(line);
        return Row(0, words);
    }

    /// <summary>A band of light that crosses what lies below now and then.</summary>
    public static SceneObject Gleam(float width, float height)
    {
        const float secondsBetween = 3, crossingShare = 0.25f;
        var band = Group(LightBandWidth, height * 1.3f).Turn(-18).At(0, 0);
        band.Add(new Image
        {
            Sprite = Drawn(
                "gleam", new Vector2(LightBandWidth, 100), 0,
                static canvas => canvas.Round(0, 0, LightBandWidth, 100, 0, Across(LightBandWidth))),
        });
        // The way is longer than the piece by a band's width on either side, 480 for a width of
        // 300, which gives the band room to leave the masked area completely.
        band.Add(new Crossing(width + 2 * LightBandWidth, secondsBetween, crossingShare));
        return Group(width, height, band).Add(new Mask { Radius = 50 });
    }

    private static SKPaint Across(float width)
    {
        // The colour stays white and only its opacity changes, so the edges don't turn grey. The
        // three colours are evenly spaced, which puts the brightest line in the middle, at 45 of
        // 90.
        SKColor[] colors = [Color.White.Fade(0).Sk(), Color.White.Fade(0.55f).Sk(), Color.White.Fade(0).Sk()];
        return new() { IsAntialias = true, Shader = SKShader.CreateLinearGradient(default, new SKPoint(width, 0), colors, SKShaderTileMode.Clamp) };
    }

    private static SceneObject Framed(string name, float width, float height, Action<SKCanvas> draw, ReadOnlySpan<SceneObject> parts)
    {
        var frame = Group(width, height, parts);
        // Callers put the sizes and the face's name into this name, so a new value that changes
        // the drawing belongs there too. The shadows reach below the frame by 16 or 13 plus their
        // blur, which is less than the 36 given here.
        frame.Add(new Image { Sprite = Drawn(name, new Vector2(width, height), 36, draw), RaycastTarget = true });
        return frame;
    }

    private static void DrawAwning(SKCanvas canvas, Vector2 size, bool hasBoard)
    {
        const float board = 152;
        // The lowest bit makes the number odd, so that both outer stripes are pink, and at least
        // 1, so that the width can be divided by it. A width of 1000 gives 8, which becomes 9
        // stripes of about 111; 1080 gives 9 stripes of 120.
        var count = (int)MathF.Round(size.X / 125) | 1;
        var (stripe, bottom) = (size.X / count, size.Y - 14);
        for (var i = 0; i < count; i++)
        {
            var (left, radius) = (i * stripe, stripe * 0.42f);
            using var cloth = Paints.Path(
                $"M{left} -20 L{left + stripe} -20 L{left + stripe} {bottom - radius} Q{left + stripe} {bottom} {left + stripe / 2} {bottom} Q{left} {bottom} {left} {bottom - radius}Z");
            // Each shadow is drawn just before its own cloth, so it falls on the stripe to the
            // left, while the next stripe covers it on the right.
            canvas.Save();
            canvas.Translate(0, 10);
            canvas.Shape(cloth, Paints.Blur(Surfaces.Shadow, 7));
            canvas.Restore();
            canvas.Shape(cloth, i % 2 == 0
                ? Paints.Down(0, bottom, Color.Hex("FF6F96"), Color.Hex("FF7FA0"), Color.Hex("E8416F"))
                : Paints.Down(0, bottom, Color.Hex("F3E3E6"), Color.White, Color.Hex("EBDDE8")));
            canvas.Shape(cloth, Paints.Line(Pink.Rim, 5));
        }
        if (!hasBoard)
            return;
        canvas.Round(0, board, size.X, board + 14, 0, Paints.Down(board, board + 14, Pink.Rim.Fade(0.35f), Pink.Rim.Fade(0)));
        canvas.Round(0, -10, size.X, board, 0, Paints.Down(0, board, Violet.Top, Violet.Bottom));
        canvas.Round(0, board - 6, size.X, board, 0, Paints.Plain(Violet.Rim));
    }

    private static void DrawTreasure(SKCanvas canvas, float width, float height)
    {
        canvas.Round(0, 16, width, height + 16, FrameRadius, Paints.Blur(Surfaces.Shadow, 10));
        canvas.Round(0, 0, width, height, FrameRadius, Paints.Plain(Orange.Rim));
        canvas.Round(
            5, 5, width - 5, height - 5, FrameRadius - 5,
            Paints.Down(0, height, Color.Hex("FFF0A0"), Color.Hex("FFC43A"), Color.Hex("F28A12")));
        canvas.Round(9, 9, width - 9, height - 9, FrameRadius - 9, Paints.DownLine(4, 0, height, Color.White.Fade(0.9f), Color.White.Fade(0.1f)));
        const float inner = 24, radius = FrameRadius - 20;
        canvas.Round(inner - 4, inner - 4, width - inner + 4, height - inner + 4, radius + 4, Paints.Plain(Orange.Rim));
        canvas.Save();
        // Keeps the rays and the glow, which reach far beyond the pink panel, off the golden
        // frame.
        Clip(canvas, new SKRect(inner, inner, width - inner, height - inner), radius);
        canvas.Round(0, 0, width, height, 0, Paints.Down(inner, height - inner, Color.Hex("FF7FB0"), Color.Hex("E2449A"), Color.Hex("A52BB8")));
        Shine(canvas, new Vector2(width * 0.29f, height * 0.56f), width);
        canvas.Restore();
    }

    private static void DrawWare(SKCanvas canvas, Look face, float width, float height, float faceHeight)
    {
        const float rim = 7, inner = 15, radius = 46;
        canvas.Round(0, 13, width, height + 13, radius, Paints.Blur(Surfaces.Shadow, 9));
        canvas.Round(0, 0, width, height, radius, Paints.Down(0, height, Color.Hex("6E4BDB"), Color.Hex("3F25A0")));
        canvas.Round(rim, rim, width - rim, height - rim, radius - rim, Paints.Down(0, height, Color.White, Color.Hex("FFEFD2")));
        canvas.Save();
        // The rectangles below are drawn at full size; only this clip gives the face its height
        // and its round corners.
        Clip(canvas, new SKRect(inner, inner, width - inner, inner + faceHeight), radius - inner + 4);
        // Words are written on the upper edge, so deep colours begin darker there.
        canvas.Round(
            0, 0, width, height, 0,
            Paints.Down(inner, inner + faceHeight, face.IsDeep ? Color.Lerp(face.Top, face.Bottom, 0.7f) : face.Top, face.Bottom));
        canvas.Round(
            0, 0, width, height, 0,
            Paints.Around(
                width / 2, inner + faceHeight * 0.58f, width * 0.5f, Color.White.Fade(face.IsDeep ? 0.26f : 0.55f),
                Color.White.Fade(face.IsDeep ? 0.1f : 0.18f), Color.White.Fade(0)));
        canvas.Restore();
    }

    /// <summary>
    /// A clip can only get smaller until the canvas is restored, so call this between Save and
    /// Restore. Otherwise everything drawn later would be cut too.
    /// </summary>
    private static void Clip(SKCanvas canvas, SKRect room, float radius)
    {
        using var shape = new SKPathBuilder();
        shape.AddRoundRect(new SKRoundRect(room, radius));
        using var path = shape.Detach();
        canvas.ClipPath(path, antialias: true);
    }

    private static void Shine(SKCanvas canvas, Vector2 from, float length)
    {
        const int rays = 14;
        for (var i = 0; i < rays; i++)
        {
            // Each ray takes the first half of its step and leaves the second half empty, so rays
            // and gaps are equally wide, about 12.9 degrees.
            var (a, b) = (i * MathF.Tau / rays, (i + 0.5f) * MathF.Tau / rays);
            using var ray = Paints.Path(
                $"M{from.X} {from.Y} L{from.X + length * MathF.Sin(a)} {from.Y - length * MathF.Cos(a)} L{from.X + length * MathF.Sin(b)} {from.Y - length * MathF.Cos(b)}Z");
            // The light ends at 0.7 of the length, so the straight outer ends of the rays can't be
            // seen.
            canvas.Shape(ray, Paints.Around(from.X, from.Y, length * 0.7f, Color.White.Fade(0.34f), Color.White.Fade(0.16f), Color.White.Fade(0)));
        }
        canvas.Round(from.X - length, from.Y - length, from.X + length, from.Y + length, 0,
            Paints.Around(from.X, from.Y, length * 0.32f, Color.White.Fade(0.75f), Color.White.Fade(0.25f), Color.White.Fade(0)));
    }

    private static void DrawStar(SKCanvas canvas, float size)
    {
        const int points = 16;
        using var star = new SKPathBuilder();
        for (var i = 0; i < points * 2; i++)
        {
            // Tips and notches alternate every 11.25 degrees, clockwise from the top. At a size of
            // 100, the first tip is at (50, 0), and the notch after it, 43 from the middle, is at
            // about (58.4, 7.8).
            var (angle, reach) = (i * MathF.PI / points, size * (i % 2 == 0 ? 0.5f : 0.43f));
            var point = new SKPoint(size / 2 + reach * MathF.Sin(angle), size / 2 - reach * MathF.Cos(angle));
            if (i == 0)
                star.MoveTo(point);
            else
                star.LineTo(point);
        }
        star.Close();
        using var path = star.Detach();
        canvas.Save();
        canvas.Translate(0, 8);
        canvas.Shape(path, Paints.Blur(Surfaces.Shadow, 6));
        canvas.Restore();
        canvas.Shape(path, Paints.Down(0, size, Color.Hex("FF8478"), Color.Hex("E4313F")));
        canvas.Shape(path, Paints.Line(Red.Rim, 5));
        canvas.Oval(size / 2, size * 0.36f, size * 0.6f, size * 0.34f, Paints.Plain(Color.White.Fade(0.14f)));
    }
}
