/*
 * Paints the land behind an island, one public method for each kind of area, from code alone and
 * without pictures. Each scene gives its layers to Draw, farthest first; Draw paints each into a
 * layer of its own and tints it with the colour of the air. Within a layer, Ridge lays down the
 * hills, and helpers such as House, Temple or Cape add what stands on them or behind them, mostly
 * through At, which moves the origin to a thing's foot. WithLamps and Under don't paint a scene
 * themselves: they wrap one and return a new painter. Y grows downwards everywhere, so a smaller
 * height is a higher hill.
 */
using Nelvora.Engine;
using SkiaSharp;

namespace Nelvora.Game.Presentation.Theme;

/// <summary>
/// How an area's land goes on behind its island, up to the horizon: three ridges, the farthest first, each in less of the air's haze. As wide as a
/// phone, and mirrored beside it, so the ridges end level and nothing stands close to an edge.
/// </summary>
internal static partial class Horizons
{
    /// <summary>The land hides its lower end.</summary>
    public const float Height = 1060, Bottom = 634;

    /// <summary>
    /// How much of the air lies over each layer, by the index that Draw counts with. A scene can
    /// have at most three layers, since a fourth would run past the end; the sea uses only the
    /// first two.
    /// </summary>
    private static readonly float[] Haze = [0.7f, 0.54f, 0.42f];

    /// <summary>The garden's houses, the farther ones first.</summary>
    private static readonly (float X, float Y, float Scale)[] Hamlets = [(100, 366, 0.8f), (620, 440, 0.9f), (690, 452, 0.8f)],
        Villages = [(92, 690, 1.15f), (196, 716, 0.95f), (560, 712, 1.1f), (1010, 674, 1.2f)];

    /// <summary>Hills with paths, a windmill and villages.</summary>
    public static void Garden(SKCanvas canvas, Vector2 size) => Draw(canvas, "A9E6FF",
        static canvas =>
        {
            Ridge(canvas, "5FB9B4", "8FE0C0", 70, 190, 120, 214, 96, 172, 60);
            Ridge(canvas, "63C08E", "A6EBB4", 226, 176, 262, 214, 270, 190, 216);
        },
        static canvas =>
        {
            // The ridge comes first here, because the church, houses and trees stand on its front
            // slope.
            Ridge(canvas, "6CCB62", "B8F0A0", 322, 400, 470, 420, 470, 400, 306);
            Church(canvas, 40, 344, 1.1f);
            // WithLamps lights windows at these same places, so the houses have to be taken from
            // Hamlets and Villages and not written here.
            Houses(canvas, ["F0705C", "F59A4A", "5FA8E8"], Hamlets);
            Trees(canvas, (150, 392, 0.34f), (230, 420, 0.3f), (560, 446, 0.36f), (760, 464, 0.3f), (1000, 362, 0.3f), (1112, 320, 0.26f));
        },
        static canvas =>
        {
            Ridge(canvas, "5CC050", "B4F090", 628, 664, 730, 690, 724, 650, 612);
            Way(canvas, "FFE9B0", (1125, 700), (1000, 690), (880, 740), (960, 800), (860, 900));
            Way(canvas, "FFE9B0", (0, 720), (120, 712), (250, 770), (160, 830), (270, 930));
            Houses(canvas, ["F0705C", "5FA8E8", "F59A4A"], Villages);
            Trees(canvas, (28, 672, 0.5f), (300, 746, 0.5f), (470, 730, 0.56f), (650, 726, 0.5f), (880, 700, 0.52f), (1084, 666, 0.5f));
        });

    /// <summary>Pale, calm hills with a windmill and a greenhouse.</summary>
    public static void FlowerGarden(SKCanvas canvas, Vector2 size) => Draw(canvas, "FFE9A090",
        static canvas =>
        {
            Ridge(canvas, "B4E4B0", "D4F4C4", 70, 190, 120, 214, 96, 172, 60);
            Ridge(canvas, "ACE4A0", "D2F4B8", 226, 176, 262, 214, 270, 190, 216);
        },
        static canvas =>
        {
            // Painted before its ridge, so the hill is in front wherever the two overlap.
            Windmill(canvas, 1068, 318, 1.35f);
            Ridge(canvas, "A4E08C", "D4F6B4", 322, 400, 470, 420, 470, 400, 306);
            Greenhouse(canvas, 150, 396, 0.9f);
            Trees(canvas, (40, 350, 0.34f), (250, 434, 0.3f), (850, 440, 0.36f), (1000, 370, 0.3f));
        },
        static canvas =>
        {
            Ridge(canvas, "A0DE84", "DAF8B6", 628, 664, 730, 690, 724, 650, 612);
            Trees(canvas, (28, 672, 0.5f), (360, 746, 0.5f), (780, 726, 0.5f), (1084, 666, 0.5f));
        });

    /// <summary>The sea, with green islands and a lighthouse.</summary>
    public static void Beach(SKCanvas canvas, Vector2 size) => Draw(canvas, "C4F2F4",
        static canvas =>
        {
            // The land dips to 350 and 340 in the middle, below the water line of 330. The water
            // painted next covers that part, and what is left looks like two separate islands.
            Ridge(canvas, "58B6A6", "A8E8C8", 96, 214, 330, 350, 340, 190, 70);
            // Two equal heights give a level line: this ridge is the surface of the sea.
            Ridge(canvas, "2F9FDC", "58CBEA", 330, 330);
        },
        static canvas =>
        {
            Ridge(canvas, "36A8E0", "5CD0EA", 372, 372);
            Glints(canvas, 400, 620);
            // Each island comes before what stands on it, and those things have their feet a
            // little above its middle, on the grass.
            Cape(canvas, 60, 420, 420);
            Palm.Draw(canvas, 124, 396, 1.2f);
            Houses(canvas, ["F47FA6"], (52, 400, 0.95f));
            Lands.Sail(canvas, 420, 480, 0.7f, "FF8FAB");
            Cape(canvas, 660, 500, 260);
            Palm.Draw(canvas, 640, 480, 1.3f);
            Palm.Draw(canvas, 700, 484, 1);
            Cape(canvas, 1075, 396, 380);
            Lighthouse(canvas, 1062, 376, 1.3f);
        },
        static canvas =>
        {
            Ridge(canvas, "2FA6E4", "48BCE8", 600, 600);
            Glints(canvas, 620, 1040);
            Cape(canvas, 110, 720, 400);
            Houses(canvas, ["F47FA6", "5FC4B8"], (150, 690, 1.1f), (980, 726, 1.1f));
            Palm.Draw(canvas, 60, 690, 1.5f);
            Palm.Draw(canvas, 230, 700, 1.1f);
            Lands.Sail(canvas, 540, 740, 1, "FFD84A");
            Cape(canvas, 1015, 756, 360);
            Palm.Draw(canvas, 1060, 730, 1.5f);
            Lands.Sail(canvas, 800, 860, 0.8f, "FF8FAB");
        });

    /// <summary>Open water, as it is where the land begins, with two islands on it.</summary>
    public static void Sea(SKCanvas canvas, Vector2 size)
    {
        const float horizon = 872;
        // The water is painted outside Draw and so gets no haze. It has to come first, for the
        // islands' foam and sand lie on it.
        canvas.Round(0, horizon, Lands.Width, Height, 0, Paints.Down(horizon, 955, Hex("8FD8F0"), Hex("2FA6E4")));
        Draw(canvas, "C4F2F480",
            static canvas =>
            {
                Cape(canvas, 800, 884, 250);
                Lighthouse(canvas, 826, 868, 1.1f);
                Palm.Draw(canvas, 752, 874, 0.9f);
            },
            static canvas =>
            {
                Cape(canvas, 370, 894, 290);
                Houses(canvas, ["F47FA6"], (334, 878, 1));
                Palm.Draw(canvas, 404, 876, 1.3f);
                Palm.Draw(canvas, 450, 884, 0.9f);
            });
    }

    /// <summary>Hills of cloth with rails over them, castles and a big wheel.</summary>
    public static void ToyTown(SKCanvas canvas, Vector2 size) => Draw(canvas, "FFEEDC",
        static canvas =>
        {
            // The legs end at 110 + 92 * 1.5 = 248. The ridge painted afterwards never dips below
            // 226, so it hides their feet.
            Wheel(canvas, 1010, 110, 92);
            Castle(canvas, 56, 200, 52, ["FF9384", "FFD84A", "6FD6FF"]);
            Ridge(canvas, "58C4B0", "A8ECD0", 170, 216, 170, 226, 180, 214, 196);
        },
        static canvas =>
        {
            Castle(canvas, 84, 412, 62, ["6FD6FF", "FFD84A"]);
            Castle(canvas, 520, 446, 66, ["FFD84A", "FF8FAB", "A6F25B"]);
            Castle(canvas, 600, 450, 52, ["6FD6FF", "FF9384"]);
            Castle(canvas, 1076, 392, 58, ["A6F25B", "FF9384"]);
            Ridge(canvas, "F08CC0", "FFC8E0", 386, 430, 470, 440, 470, 420, 376);
            Rails(canvas, (0, 470), (150, 460), (330, 520), (560, 500), (800, 520), (980, 460), (1125, 466));
        },
        static canvas =>
        {
            Castle(canvas, 150, 706, 62, ["FF8FAB", "6FD6FF"]);
            Castle(canvas, 420, 756, 58, ["A6F25B"]);
            Castle(canvas, 700, 756, 66, ["6FD6FF", "FFD84A"]);
            Castle(canvas, 980, 694, 62, ["FFD84A", "FF9384"]);
            Ridge(canvas, "FFC864", "FFE9B4", 664, 690, 740, 760, 740, 686, 652);
            Rails(canvas, (0, 770), (140, 744), (330, 800), (560, 816), (800, 800), (1000, 736), (1125, 760));
        });

    /// <summary>Snowy hills with firs, and light in the huts.</summary>
    public static void Winter(SKCanvas canvas, Vector2 size) => Draw(canvas, "DCEBFF",
        static canvas =>
        {
            foreach (var (x, width, height) in ((float, float, float)[])[
                (330, 420, 170), (820, 460, 190), (70, 460, 300), (1060, 500, 330), (580, 380, 140)])
                Lands.Peak(canvas, x, 340, width, height);
        },
        static canvas =>
        {
            // The firs come before the snow, which covers their feet; the huts come after it and
            // stand on top.
            Firs(
                canvas, (24, 352, 0.6f), (168, 392, 0.44f), (226, 420, 0.36f), (480, 440, 0.5f),
                (530, 444, 0.4f), (760, 452, 0.46f), (930, 400, 0.4f), (984, 384, 0.5f), (1100, 346, 0.56f));
            Ridge(canvas, "FFFFFF", "B4D4F8", 340, 400, 450, 420, 450, 396, 330);
            Huts(canvas, (94, 384, 0.95f), (640, 448, 0.95f), (1050, 368, 0.95f));
        },
        static canvas =>
        {
            Firs(canvas, (30, 650, 0.8f), (280, 716, 0.6f), (420, 736, 0.7f), (700, 740, 0.66f), (900, 690, 0.6f), (1092, 640, 0.84f));
            Ridge(canvas, "FFFFFF", "A4C8F4", 628, 660, 726, 750, 720, 650, 612);
            Way(canvas, "BFDCFA", (0, 736), (120, 728), (250, 784), (160, 850), (270, 950));
            Huts(canvas, (110, 690, 1.15f), (206, 714, 0.95f), (560, 764, 1.1f), (1000, 680, 1.2f));
        });

    /// <summary>A town of temples on terraces, with paths of gold.</summary>
    public static void Masters(SKCanvas canvas, Vector2 size) => Draw(canvas, "C4DCFC",
        static canvas =>
        {
            Temple(canvas, 60, 200, 1.3f);
            Temple(canvas, 940, 220, 1);
            Ridge(canvas, "6F96E8", "BCD4FA", 190, 220, 176, 232, 180, 214, 180);
        },
        static canvas =>
        {
            Temple(canvas, 180, 430, 1.2f);
            Temple(canvas, 560, 456, 1.7f);
            Temple(canvas, 1052, 398, 1.5f);
            Ridge(canvas, "A2BAF4", "E4ECFF", 396, 430, 480, 450, 480, 420, 386);
        },
        static canvas =>
        {
            // The temples come before the ridge, so their steps vanish behind it, while the paths
            // have to come after it to be seen.
            Temple(canvas, 100, 690, 1.6f);
            Temple(canvas, 380, 760, 1.3f);
            Temple(canvas, 760, 760, 1.5f);
            Ridge(canvas, "F4D690", "FFF2D0", 664, 690, 740, 760, 740, 686, 652);
            Way(canvas, "FFE8A8", (0, 770), (140, 744), (260, 800), (180, 880), (300, 1000));
            Way(canvas, "FFE8A8", (1125, 760), (1000, 736), (870, 790), (950, 880), (840, 1000));
        });

    /// <summary>The garden late in the day, with light in all windows.</summary>
    public static Action<SKCanvas, Vector2> WithLamps(Action<SKCanvas, Vector2> garden) => (canvas, size) =>
    {
        // The garden has to be painted first. The lamps then lie over its haze, so even the
        // farthest windows shine in full colour. This only fits a scene with houses at Hamlets and
        // Villages.
        garden(canvas, size);
        foreach (var (x, y, scale) in (ReadOnlySpan<(float, float, float)>)[.. Hamlets, .. Villages])
        {
            At(canvas, x, y, scale, () =>
            {
                // A glow that fades out at its rim, around the middle of the window. The pane
                // below has the same corners as the window in House, so a window moved there has
                // to move here too.
                canvas.Oval(-13, -18, 44, 44, Paints.Around(-13, -18, 22, Hex("FFD070").Fade(0.6f), Hex("FFD070").Fade(0)));
                canvas.Round(-20, -26, -6, -10, 3, Paints.Plain(Hex("FFE68A")));
            });
        }
    };

    /// <summary>The horizon takes the colour of the sky, and keeps its brightness.</summary>
    public static Action<SKCanvas, Vector2> Under(Color sky, Action<SKCanvas, Vector2> horizon) => (canvas, size) =>
    {
        const float share = 0.6f, red = 0.21f, green = 0.72f, blue = 0.07f, own = 1 - share;
        // Divides by the brightness of the sky, so a dark sky tints as strongly as a light one.
        // The sky must not be black, or this divides by zero.
        var hue = share / (red * sky.R + green * sky.G + blue * sky.B);
        // Each colour keeps 40% of itself and gets 60% of the sky's tone at its own brightness.
        // The weights add up to 1, so the brightness stays. With a sky of (0.5, 0.5, 1), whose
        // brightness is 0.535, a grey of 0.5 becomes about (0.48, 0.48, 0.76), and 0.21 * 0.48 +
        // 0.72 * 0.48 + 0.07 * 0.76 is 0.5 again. Only results above 1 are cut off and lose some.
        // The last row leaves the opacity alone.
        using var filter = SKColorFilter.CreateColorMatrix(
        [
            own + hue * sky.R * red, hue * sky.R * green, hue * sky.R * blue, 0, 0,
            hue * sky.G * red, own + hue * sky.G * green, hue * sky.G * blue, 0, 0,
            hue * sky.B * red, hue * sky.B * green, own + hue * sky.B * blue, 0, 0,
            0, 0, 0, 1, 0,
        ]);
        using var far = new SKPaint { ColorFilter = filter };
        // The whole horizon goes into one layer, and the filter tints it once, when Restore puts
        // it on the canvas.
        canvas.SaveLayer(far);
        horizon(canvas, size);
        canvas.Restore();
    };

    /// <param name="air">The colour of the air. It covers everything, and most of all the farthest parts.</param>
    private static void Draw(SKCanvas canvas, string air, params ReadOnlySpan<Action<SKCanvas>> ridges)
    {
        // From back to front: each layer is finished and tinted before the next covers it, so a
        // near hill's air never lies on a far one twice.
        for (var i = 0; i < ridges.Length; i++)
        {
            // SrcATop lays the air only where the layer has something painted, and keeps its
            // opacity. The sky above the ridges stays untouched.
            using var filter = SKColorFilter.CreateBlendMode(Hex(air).Fade(Haze[i]).Sk(), SKBlendMode.SrcATop);
            using var far = new SKPaint { ColorFilter = filter };
            canvas.SaveLayer(far);
            ridges[i](canvas);
            canvas.Restore();
        }
    }

    private static Color Hex(string color) => Color.Hex(color);

    /// <summary>The heights have equal distances.</summary>
    private static void Ridge(SKCanvas canvas, string top, string bottom, params ReadOnlySpan<float> heights)
    {
        // Needs at least two heights, as Crest divides the width by their count less one. The open
        // crest is then led down both sides and closed, to be filled.
        using var outline = Crest(heights);
        outline.LineTo(Lands.Width, Height - Lands.Below);
        outline.LineTo(0, Height - Lands.Below);
        outline.Close();
        using var ridge = outline.Detach();
        // The highest point is the smallest number. The colours run from there over the next 300,
        // so a ridge high up and one low down get the same slope of light.
        var highest = heights[0];
        foreach (var height in heights)
            highest = MathF.Min(highest, height);
        canvas.Shape(ridge, Paints.Down(highest, highest + 300, Hex(top), Hex(bottom)));
    }

    private static SKPathBuilder Crest(ReadOnlySpan<float> heights)
    {
        // Seven heights give six steps, each a sixth of the width. The caller owns the builder: it
        // can add to the line, and has to dispose of it.
        var (step, crest) = (Lands.Width / (heights.Length - 1), new SKPathBuilder());
        crest.MoveTo(0, heights[0]);
        // Both control points lie halfway between two heights, one level with the last height and
        // one with the next. The curve is therefore level at each height and never goes beyond the
        // two it joins. It is level at both ends as well, which lets the mirrored land beside it
        // go on without a kink.
        for (var i = 1; i < heights.Length; i++)
            crest.CubicTo((i - 0.5f) * step, heights[i - 1], (i - 0.5f) * step, heights[i], i * step, heights[i]);
        return crest;
    }

    /// <summary>Wider where it is nearer.</summary>
    private static void Way(SKCanvas canvas, string color, params ReadOnlySpan<(float X, float Y)> points)
    {
        using var way = Curve(points);
        canvas.Shape(way, Paints.Line(Hex(color), 17));
    }

    private static void Rails(SKCanvas canvas, params ReadOnlySpan<(float X, float Y)> points)
    {
        using var way = Curve(points);
        // Sleepers are 6 long with gaps of 12 between them, made by cutting up a line that is 22
        // wide.
        using var sleepers = SKPathEffect.CreateDash([6, 12], 0);
        using (var wood = Paints.Line(Hex("7A4BC0"), 22))
        {
            // With a round or square end each dash would grow at both ends, and the gaps would
            // shrink.
            wood.StrokeCap = SKStrokeCap.Butt;
            wood.PathEffect = sleepers;
            canvas.DrawPath(way, wood);
        }
        canvas.Shape(way, Paints.Line(Hex("FFF3FA"), 12));
        // Covers the middle of the pale line, which is 12 wide, and leaves 3 on each side: the two
        // rails.
        canvas.Shape(way, Paints.Line(Hex("C07CD8"), 6));
    }

    private static SKPath Curve(ReadOnlySpan<(float X, float Y)> points)
    {
        using var curve = new SKPathBuilder();
        curve.MoveTo(points[0].X, points[0].Y);
        // The inner points only pull the line towards them; it passes through the middle between
        // one and the next, which keeps the bends smooth. For (1125, 700), (1000, 690), (880, 740)
        // and so on, the first bend is pulled to (1000, 690) and ends at (940, 715).
        for (var i = 1; i < points.Length - 1; i++)
            curve.QuadTo(points[i].X, points[i].Y, (points[i].X + points[i + 1].X) / 2, (points[i].Y + points[i + 1].Y) / 2);
        // Half a step is still left after the last bend. This straight piece goes on in the bend's
        // own direction, so there is no corner, and the line ends exactly at the last point.
        curve.LineTo(points[^1].X, points[^1].Y);
        return curve.Detach();
    }

    /// <summary>
    /// Makes the given point the origin for draw and sizes all of its shapes by the scale. The
    /// drawing runs at once, and Restore then undoes any moves or turns it made itself, as the
    /// windmill's sails do.
    /// </summary>
    private static void At(SKCanvas canvas, float x, float y, float scale, Action draw)
    {
        canvas.Save();
        canvas.Translate(x, y);
        canvas.Scale(scale);
        draw();
        canvas.Restore();
    }

    private static void Trees(SKCanvas canvas, params ReadOnlySpan<(float X, float Y, float Scale)> trees)
    {
        foreach (var (x, y, scale) in trees)
            Lands.Tree(canvas, x, y, scale, distance: 0);
    }

    private static void Firs(SKCanvas canvas, params ReadOnlySpan<(float X, float Y, float Scale)> firs)
    {
        foreach (var (x, y, scale) in firs)
            Fir.Draw(canvas, x, y, scale);
    }

    private static void Castle(SKCanvas canvas, float x, float y, float side, string[] blocks) =>
        Lands.Tower(canvas, x, y, side, blocks, isFar: false);

    /// <param name="roofs">The colours of the roofs, used in turn.</param>
    private static void Houses(SKCanvas canvas, string[] roofs, params ReadOnlySpan<(float X, float Y, float Scale)> places)
    {
        // The roofs start over when they run out: with three colours, the fourth house has the
        // first one again. There has to be at least one colour.
        for (var i = 0; i < places.Length; i++)
            House(canvas, places[i].X, places[i].Y, places[i].Scale, "FFF6E4", roofs[i % roofs.Length], "6FB4E8");
    }

    private static void Huts(SKCanvas canvas, params ReadOnlySpan<(float X, float Y, float Scale)> places)
    {
        foreach (var (x, y, scale) in places)
            House(canvas, x, y, scale, "B9774E", "FFFFFF", "FFD84A");
    }

    private static void Church(SKCanvas canvas, float x, float y, float scale) => At(canvas, x, y, scale, () =>
    {
        canvas.Round(-16, -84, 16, 2, 2, Paints.Plain(Hex("FFF6E4")));
        // A thin violet shade on the right side. Houses and other buildings have it on the same
        // side, so the light seems to come from the left.
        canvas.Round(5, -84, 16, 2, 2, Paints.Plain(Hex("5A4A9C").Fade(0.16f)));
        using var spire = Paints.Path($"M-21 -82 L0 -140 L21 -82Z");
        canvas.Shape(spire, Paints.Plain(Hex("5FA8E8")));
        canvas.Oval(0, -62, 15, 15, Paints.Plain(Hex("F2B84A")));
        canvas.Round(-7, -24, 7, 2, 7, Paints.Plain(Hex("8A5A4A")));
    });

    /// <summary>70 high, with its gable to the front.</summary>
    private static void House(SKCanvas canvas, float x, float y, float scale, string wall, string roof, string window) =>
        At(canvas, x, y, scale, () =>
        {
            canvas.Round(12, -72, 22, -44, 2, Paints.Plain(Hex("B4705C")));
            canvas.Round(-30, -38, 30, 2, 2, Paints.Plain(Hex(wall)));
            canvas.Round(10, -38, 30, 2, 2, Paints.Plain(Hex("5A4A9C").Fade(0.16f)));
            // The roof is painted over the walls and the lower part of the chimney, which
            // therefore seems to stand behind the ridge of the roof.
            using var gable = Paints.Path($"M-42 -32 L0 -74 L42 -32Z");
            canvas.Shape(gable, Paints.Plain(Hex(roof)));
            using var shade = Paints.Path($"M0 -74 L42 -32 L14 -32Z");
            canvas.Shape(shade, Paints.Plain(Hex("5A4A9C").Fade(0.16f)));
            // WithLamps repeats these corners for its lit window.
            canvas.Round(-20, -26, -6, -10, 3, Paints.Plain(Hex(window)));
            canvas.Round(5, -24, 19, 2, 6, Paints.Plain(Hex("8A5A4A")));
        });

    /// <summary>A glass house, 90 high, with flowers in it.</summary>
    private static void Greenhouse(SKCanvas canvas, float x, float y, float scale) => At(canvas, x, y, scale, () =>
    {
        canvas.Round(-60, -48, 60, 2, 3, Paints.Plain(Hex("CDF4F4")));
        // The plants come before the frame, whose bars then cross them, so that they seem to stand
        // behind the glass.
        foreach (var (left, color) in ((float, string)[])[(-44, "FF6FA4"), (-15, "FFB02E"), (15, "FF6FA4"), (44, "B06CF0")])
        {
            canvas.Oval(left, -8, 28, 26, Paints.Plain(Hex("4CB858")));
            canvas.Oval(left, -20, 14, 13, Paints.Plain(Hex(color)));
        }
        using var roof = Paints.Path($"M-70 -46 L-46 -88 L46 -88 L70 -46Z");
        canvas.Shape(roof, Paints.Down(-88, -46, Color.White, Hex("9CE0EC")));
        // One path for all bars: the edge of the roof, the walls, and three posts. The outer two
        // bend inwards at the eaves, at -46, to follow the slope of the roof.
        using var frame = Paints.Path($"M-70 -46 L-46 -88 L46 -88 L70 -46Z M-60 -46 V2 H60 V-46 M-30 2 V-46 L-20 -88 M0 2 V-88 M30 2 V-46 L20 -88");
        canvas.Shape(frame, Paints.Line(Color.White, 5));
    });

    private static void Windmill(SKCanvas canvas, float x, float y, float scale) => At(canvas, x, y, scale, () =>
    {
        using var body = Paints.Path($"M-26 0 L-16 -92 L16 -92 L26 0Z");
        canvas.Shape(body, Paints.Plain(Hex("FFF6E4")));
        using var shade = Paints.Path($"M8 0 L6 -92 L16 -92 L26 0Z");
        canvas.Shape(shade, Paints.Plain(Hex("5A4A9C").Fade(0.18f)));
        using var cap = Paints.Path($"M-22 -90 Q0 -130 22 -90Z");
        canvas.Shape(cap, Paints.Plain(Hex("F0705C")));
        canvas.Round(-8, -28, 8, 0, 8, Paints.Plain(Hex("8A5A4A")));
        // The origin moves to the hub, so the sails turn around it and not around the foot.
        canvas.Translate(0, -92);
        for (var sail = 0; sail < 4; sail++)
        {
            // Turns add up, so after the first 24 degrees each sail needs only 90 more: they stand
            // at 24, 114, 204 and 294.
            canvas.RotateDegrees(sail == 0 ? 24 : 90);
            canvas.Round(-2.5f, -76, 2.5f, 0, 2, Paints.Plain(Hex("9A6A4A")));
            canvas.Round(2, -76, 20, -20, 3, Paints.Plain(Color.White));
        }
        // The hub comes last, to cover the inner ends of the four arms.
        canvas.Oval(0, 0, 13, 13, Paints.Plain(Hex("9A6A4A")));
    });

    private static void Cape(SKCanvas canvas, float x, float y, float width)
    {
        // Three ovals from the water up: foam that is 40 wider than the island, then sand, then
        // grass at 80% of the width and 16 higher than the sand's middle. The order matters, as
        // each leaves only a rim of the one before.
        canvas.Oval(x, y + 18, width + 40, 74, Paints.Plain(Color.White.Fade(0.7f)));
        canvas.Oval(x, y + 10, width, 70, Paints.Plain(Hex("FFE2A0")));
        canvas.Oval(x, y - 6, width * 0.8f, 66, Paints.Down(y - 40, y + 26, Hex("7CD46A"), Hex("A8E88A")));
    }

    /// <summary>Light on the water; nearer ones are larger.</summary>
    private static void Glints(SKCanvas canvas, float from, float to)
    {
        // Rows are 44 apart and stop before the lower bound: from 400 to 620 there are five, the
        // last at 576.
        for (var (y, i) = (from, 0); y < to; y += 44, i++)
        {
            // Each row starts somewhere else, so the glints don't form columns: the first four
            // begin at 90, 227, 104 and 241. They reach 40 to each side, and stopping 60 before
            // the right edge keeps them at least 20 away from it.
            for (var x = 90 + i * 137 % 260; x < Lands.Width - 60; x += 290)
                canvas.Round(x - 40, y, x + 40, y + 6, 3, Paints.Plain(Color.White.Fade(0.5f)));
        }
    }

    private static void Lighthouse(SKCanvas canvas, float x, float y, float scale) => At(canvas, x, y, scale, () =>
    {
        using var tower = Paints.Path($"M-20 0 L-13 -110 L13 -110 L20 0Z");
        canvas.Save();
        // The bands and the shade are plain rectangles wider than the tower, and the clip gives
        // them its slanted sides. It has to end before the lamp and the cap, which lie outside the
        // tower.
        canvas.ClipPath(tower, antialias: true);
        // Five bands of 22 fill the tower's height of 110 exactly, with white at the top and at
        // the bottom.
        for (var band = 0; band < 5; band++)
            canvas.Round(-30, -110 + band * 22, 30, -88 + band * 22, 0, Paints.Plain(Hex(band % 2 == 0 ? "FFFFFF" : "FF7C8C")));
        canvas.Round(6, -110, 30, 0, 0, Paints.Plain(Hex("5A4A9C").Fade(0.16f)));
        canvas.Restore();
        canvas.Round(-12, -132, 12, -108, 3, Paints.Plain(Hex("FFE27A")));
        using var cap = Paints.Path($"M-18 -130 L0 -154 L18 -130Z");
        canvas.Shape(cap, Paints.Plain(Hex("F0607C")));
    });

    /// <summary>The big wheel of a fair, on two legs.</summary>
    private static void Wheel(SKCanvas canvas, float x, float y, float radius)
    {
        using var legs = Paints.Path($"M{x} {y} L{x - radius * 0.6f} {y + radius * 1.5f} M{x} {y} L{x + radius * 0.6f} {y + radius * 1.5f}");
        canvas.Shape(legs, Paints.Line(Hex("7D57EE"), 9));
        canvas.Oval(x, y, radius * 2, radius * 2, Paints.Line(Hex("FFFFFF"), 9));
        foreach (var (i, color) in ((string[])["FF8FAB", "FFD84A", "6FD6FF", "A6F25B", "FF9384", "FFD84A", "6FD6FF", "FF8FAB"]).Index())
        {
            // Clockwise from the top, in eighths of a turn. The extra half puts the first cabin at
            // 22.5 degrees, so none is right at the top. The 8 has to match the count of colours.
            var (sin, cos) = MathF.SinCos((i + 0.5f) * MathF.Tau / 8);
            using var spoke = Paints.Path($"M{x} {y} L{x + radius * sin} {y - radius * cos}");
            canvas.Shape(spoke, Paints.Line(Hex("FFFFFF"), 4));
            // 8 below the end of its spoke, as if the cabin hung from the rim.
            canvas.Oval(x + radius * sin, y - radius * cos + 8, 30, 30, Paints.Plain(Hex(color)));
        }
    }

    /// <summary>Marble under a roof of gold.</summary>
    private static void Temple(SKCanvas canvas, float x, float y, float scale) => At(canvas, x, y, scale, () =>
    {
        canvas.Round(-46, -58, 46, 0, 0, Paints.Plain(Hex("9C80D8")));
        // Five columns, 12 wide and 20 apart from middle to middle. The violet wall behind them
        // shows through the gaps of 8.
        for (var column = -2; column <= 2; column++)
            canvas.Round(column * 20 - 6, -58, column * 20 + 6, 0, 2, Paints.Plain(Color.White));
        canvas.Round(-52, -66, 52, -56, 2, Paints.Plain(Hex("FFE9A8")));
        using var gable = Paints.Path($"M-56 -66 L0 -96 L56 -66Z");
        canvas.Shape(gable, Paints.Plain(Hex("FFC95A")));
    });
}
