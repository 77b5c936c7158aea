/*
 * Paints large scenes straight onto a canvas, from back to front, so the order of the drawing
 * calls decides what covers what. Positions are mostly counted from the middle of the given size,
 * and loops add folds, bows, panels or toys outwards until the edges are covered, which is how a
 * wider window gets more of the same scene. Shelves and AllToys share one list of toys and one
 * pitch through PutToys, while Theatre builds its set from the private helpers.
 */
using Nelvora.Engine;
using SkiaSharp;

namespace Nelvora.Game.Presentation.Theme;

/// <summary>Rooms that fill the screen for a great moment. In a wide window they go on at both sides.</summary>
internal static class Stages
{
    private const float Fold = 74, ToyPitch = 226;

    private static readonly string[] Toys = ["gift", "duck", "vase", "ball", "foodBasket", "bell", "bag", "book", "sandcastle", "rocket"];

    /// <summary>
    /// Must stay below Toys: static fields are set in the order in which they are written, and this
    /// one reads the array's length.
    /// </summary>
    public static readonly Vector2 AllToysSize = new(Toys.Length * ToyPitch, 200);

    /// <summary>Two cones of light meet on the boards, between velvet curtains.</summary>
    public static void Theatre(SKCanvas canvas, Vector2 size)
    {
        var (width, height, middle) = (size.X, size.Y, size.X / 2);
        // Y grows downwards, so the back edge of the boards lies 130 above the level that
        // Pieces.TheatreFloor gives, counted up from the middle. All the scenery below hangs on
        // this value.
        var floor = height / 2 - Pieces.TheatreFloor - 130;
        canvas.Round(0, 0, width, height, 0, Paints.Down(0, floor, Hex("2B1A86"), Hex("5B35CF"), Hex("9A6BF2"), Hex("D9A6FF")));
        canvas.Round(
            0, 0, width, height, 0,
            Paints.Around(middle, floor - 560, 900, Hex("FFF3D0").Fade(0.75f), Hex("FFD9F0").Fade(0.28f), Color.White.Fade(0)));
        Backcloth(canvas, middle, floor);
        canvas.Round(0, floor, width, height, 0, Paints.Down(floor, height, Hex("F2B36B"), Hex("C9773C"), Hex("7C3F2A")));
        // The gaps are 92 apart at the back and 190 at the front, and widen from 4 to 10, which
        // gives the depth.
        for (var i = -24; i <= 24; i++)
        {
            // The boards run towards the viewer.
            using var gap = Paints.Path(
                $"M{middle + i * 92 - 2} {floor} L{middle + i * 92 + 2} {floor} L{middle + i * 190 + 5} {height} L{middle + i * 190 - 5} {height}Z");
            canvas.Shape(gap, Paints.Plain(Hex("6B3320").Fade(0.32f)));
        }
        canvas.Round(0, floor, width, floor + 16, 0, Paints.Plain(Hex("FFE0A8")));
        canvas.Round(0, floor + 16, width, floor + 44, 0, Paints.Down(floor + 16, floor + 44, Hex("5A2A1C").Fade(0.35f), Hex("5A2A1C").Fade(0)));
        canvas.Oval(middle, floor + 150, 1120, 250, Paints.Blur(Hex("FFF0C0").Fade(0.6f), 26));
        // Each cone starts on one side and falls across to the other: the left one from -470 to a
        // foot between -240 and 520. The feet overlap from -240 to 240, and both end at the height
        // of the blurred pool's middle, within its width.
        foreach (var side in (float[])[-1, 1])
        {
            using var cone = Paints.Path($"M{middle + side * 470} -40 L{middle - side * 520} {floor + 150} L{middle + side * 240} {floor + 150}Z");
            canvas.Shape(cone, Paints.Down(0, floor + 150, Hex("FFF6CF").Fade(0.5f), Hex("FFF6CF").Fade(0.08f)));
        }
        // The folds start 486 from the middle, which hides the backcloth's ends at 560. Counting i
        // * Fold without those 486 goes on well past the edge: at a width of 1080, eight folds
        // reach 1080 from the middle, where 540 would do. They come after the cones, so no light
        // lies on the velvet.
        for (var i = 0; i * Fold < middle; i++)
            foreach (var side in (float[])[-1, 1])
                Curtain(canvas, middle + side * (486 + i * Fold), side, i, floor);
        Valance(canvas, width);
    }

    /// <summary>Stars and clouds, painted on it: all in its own violet, or they would be taken for prizes.</summary>
    private static void Backcloth(SKCanvas canvas, float middle, float floor)
    {
        foreach (var (x, above, width) in ((float, float, float)[])[
            (-392, 1010, 62), (-250, 870, 40), (-430, 720, 44), (-150, 1080, 34), (130, 960, 44),
            (300, 1060, 56), (410, 860, 42), (236, 760, 32), (-300, 600, 30), (440, 640, 50)])
            Lands.Star(canvas, middle + x, floor - above, width, Paints.Plain(Hex("FFF3D0").Fade(0.34f)));
        foreach (var (rise, bow, top, bottom) in ((float, float, string, string)[])[(250, 210, "B48CF8", "8A5CE8"), (130, 260, "CDA6FF", "9A6CF0")])
        {
            using var clouds = new SKPathBuilder();
            clouds.AddRect(new SKRect(middle - 560, floor - rise, middle + 560, floor));
            for (var i = -3; i <= 3; i++)
            {
                // Wide and narrow ovals take turns. For a bow of 210 they are 168 apart with half
                // widths of 117.6 and 92.4, so neighbours overlap and leave no hole in the cloud's
                // edge.
                var (x, half) = (middle + i * bow * 0.8f, bow * (i % 2 == 0 ? 0.56f : 0.44f));
                clouds.AddOval(new SKRect(x - half, floor - rise - half * 0.8f, x + half, floor - rise + half * 0.8f));
            }
            using var shape = clouds.Detach();
            // The colours start half a bow above the rise, just over the highest oval, which
            // reaches 0.448 of a bow.
            canvas.Shape(shape, Paints.Down(floor - rise - bow / 2, floor, Hex(top), Hex(bottom)));
        }
    }

    /// <summary>A wall full of toys, in the shade. The bought goods are in front of it.</summary>
    public static void Shelves(SKCanvas canvas, Vector2 size, float counter)
    {
        const float pitch = 330, board = 34;
        var (middle, next) = (size.X / 2, 0);
        // Always odd, so that one toy stands exactly in the middle. A width of 1080 gives 2 * 3 +
        // 1 = 7 toys, the first centred at -138, partly or wholly outside.
        var count = 2 * (int)MathF.Ceiling(middle / ToyPitch) + 1;
        canvas.Round(0, 0, size.X, size.Y, 0, Paints.Down(0, counter, Hex("4A2BC4"), Hex("6C48E6"), Hex("8B63F2")));
        for (var shelf = counter - 250; shelf > 0; shelf -= pitch)
        {
            canvas.Round(
                0, shelf + board, size.X, shelf + board + 46, 0,
                Paints.Down(shelf + board, shelf + board + 46, Hex("2A1680").Fade(0.5f), Hex("2A1680").Fade(0)));
            canvas.Round(0, shelf, size.X, shelf + board, 0, Paints.Down(shelf, shelf + board, Hex("F2A95C"), Hex("B8703C")));
            canvas.Round(0, shelf, size.X, shelf + 7, 0, Paints.Plain(Hex("FFD89A")));
            PutToys(canvas, middle - count / 2 * ToyPitch, shelf + 6, next, count);
            // The next shelf goes on in the list where this one ended. As the count is odd and
            // there are ten toys, two neighbouring shelves never start with the same one.
            next += count;
        }
        // This veil is what puts the toys in the shade, so it has to come after all shelves.
        canvas.Round(0, 0, size.X, counter, 0, Paints.Plain(Hex("5A35D0").Fade(0.5f)));
    }

    /// <summary>All toys side by side, as a picture that can be repeated.</summary>
    public static void AllToys(SKCanvas canvas) => PutToys(canvas, ToyPitch / 2, AllToysSize.Y, 0, Toys.Length);

    /// <summary>
    /// Here x is the middle of the first toy, and the list starts again after its end. AllToys
    /// begins half a pitch from the left and so ends half a pitch from the right, which keeps the
    /// distance of 226 across the seam when the picture is repeated.
    /// </summary>
    private static void PutToys(SKCanvas canvas, float x, float foot, int first, int count)
    {
        for (var i = 0; i < count; i++)
            Put(canvas, Toys[(first + i) % Toys.Length], x + i * ToyPitch, foot, height: 190);
    }

    /// <summary>Draws a picture at this place.</summary>
    internal static void Put(SKCanvas canvas, string name, float x, float foot, float height)
    {
        var picture = Pieces.Picture(name);
        var growth = height / picture.Size.Y;
        canvas.Save();
        // Here x is the picture's middle and foot its lower edge. The move comes before the
        // scaling, so it counts in the caller's units. The picture must have a Draw function.
        canvas.Translate(x - picture.Size.X * growth / 2, foot - height);
        canvas.Scale(growth);
        picture.Draw!(canvas);
        canvas.Restore();
    }

    /// <summary>Boards with a bright edge, so far below the upper edge of the screen.</summary>
    public static void Counter(SKCanvas canvas, Vector2 size, float top)
    {
        const float board = 74, panel = 375;
        canvas.Round(0, top + board, size.X, size.Y, 0, Paints.Down(top, size.Y, Hex("B8703C"), Hex("8A4A2A"), Hex("5E2F22")));
        // Starts a whole number of panels left of the one in the middle. For a width of 1080 that
        // is -397.5, and the third panel goes from 352.5 to 727.5, around 540.
        for (var x = size.X / 2 - panel / 2 - panel * MathF.Ceiling(size.X / panel / 2); x < size.X; x += panel)
        {
            // The panels end 60 below the screen, so their lower round corners and frame are not
            // seen.
            canvas.Round(x + 16, top + board + 50, x + panel - 16, size.Y + 60, 34, Paints.Down(top, size.Y, Hex("D68E50"), Hex("A9622F")));
            canvas.Round(x + 16, top + board + 50, x + panel - 16, size.Y + 60, 34, Paints.Line(Hex("6E3A22"), 8));
            canvas.Round(x + 28, top + board + 62, x + panel - 28, top + board + 74, 6, Paints.Plain(Color.White.Fade(0.28f)));
        }
        canvas.Round(
            0, top + board, size.X, top + board + 44, 0,
            Paints.Down(top + board, top + board + 44, Hex("3F1C14").Fade(0.5f), Hex("3F1C14").Fade(0)));
        canvas.Round(-20, top, size.X + 20, top + board, 0, Paints.Down(top, top + board, Hex("FFD89A"), Hex("F2A95C"), Hex("D07F3C")));
        canvas.Round(-20, top, size.X + 20, top + 12, 0, Paints.Plain(Hex("FFF2D0")));
        canvas.Round(-20, top - 8, size.X + 20, top, 0, Paints.Plain(Hex("7A3F22")));
        canvas.Round(-20, top + board - 4, size.X + 20, top + board + 4, 0, Paints.Plain(Hex("7A3F22")));
    }

    private static void Curtain(SKCanvas canvas, float x, float side, int fold, float floor)
    {
        // With side at -1, far lies to the left of near, so the same path serves both curtains.
        // The 2 extra units tuck each fold under the next and leave no slit between them.
        var (near, far) = (x, x + side * (Fold + 2));
        // Odd folds hang 18 lower, in step with their darker colours, so that the cloth looks
        // pleated.
        var hem = floor + 40 + 18 * (fold % 2);
        using var cloth = Paints.Path($"M{near} 0 L{far} 0 L{far} {hem} Q{(near + far) / 2} {hem + 34} {near} {hem}Z");
        canvas.Shape(cloth, fold % 2 == 0
            ? Paints.Down(0, hem, Hex("4A2BC4"), Hex("6C48E6"), Hex("5433C8"))
            : Paints.Down(0, hem, Hex("3A1FA6"), Hex("5433C8"), Hex("4226AE")));
        using var light = Paints.Path($"M{near + side * 14} 0 L{near + side * 26} 0 L{near + side * 26} {hem} L{near + side * 14} {hem}Z");
        canvas.Shape(light, Paints.Plain(Color.White.Fade(0.12f)));
        using var trim = Paints.Path($"M{near} {hem - 26} L{far} {hem - 26} L{far} {hem} Q{(near + far) / 2} {hem + 34} {near} {hem}Z");
        canvas.Shape(trim, Paints.Down(hem - 26, hem + 20, Hex("FFE27A"), Hex("E89A22")));
    }

    private static void Valance(SKCanvas canvas, float width)
    {
        const float bow = 225, height = 190;
        // Puts one bow exactly in the middle, and begins far enough to the left to cover that edge
        // too.
        for (var x = width / 2 - bow / 2 - bow * MathF.Ceiling(width / bow / 2); x < width; x += bow)
        {
            using var cloth = Paints.Path($"M{x} -10 L{x + bow} -10 L{x + bow} {height * 0.6f} Q{x + bow / 2} {height * 1.5f} {x} {height * 0.6f}Z");
            canvas.Shape(cloth, Paints.Down(0, height, Hex("3A1FA6"), Hex("6C48E6"), Hex("7E5BF4")));
            canvas.Shape(cloth, Paints.Line(Hex("2A1680"), 6));
            using var trim = Paints.Path($"M{x} {height * 0.6f} Q{x + bow / 2} {height * 1.5f} {x + bow} {height * 0.6f}");
            canvas.Shape(trim, Paints.Line(Hex("B8650C"), 22));
            // The same curve again, but thinner: of the 22 wide dark line, 4.5 stay visible on
            // each side as a rim for the gold.
            using var gold = Paints.Path($"M{x} {height * 0.6f} Q{x + bow / 2} {height * 1.5f} {x + bow} {height * 0.6f}");
            canvas.Shape(gold, Paints.Line(Hex("FFD65A"), 13));
        }
    }

    private static Color Hex(string color) => Color.Hex(color);
}
