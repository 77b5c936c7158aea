/*
 * Paints the stands on which prizes are shown and bakes them into sprites. PrizeStand fixes the
 * size, and DrawStand hands the canvas to the painter of the chosen kind. The painters share one
 * measure, top, the height of the surface seen from above: its middle lies at top / 2, and the
 * front hangs StandFront below it. The round stands are built from DrawCylinder and OnFront, while
 * the cushion has outlines of its own. Painting goes from back to front, so the order of the calls
 * decides what covers what.
 */
using Nelvora.Engine;
using SkiaSharp;

namespace Nelvora.Game.Presentation.Theme;

/// <summary>The stand on which a prize is presented. Each kind of occasion has its own.</summary>
public enum Stand
{
    /// <summary>A golden stand for winners of a contest.</summary>
    Podium,

    /// <summary>Used for treasures, and for collected things.</summary>
    Cushion,

    /// <summary>Used in gardens and on meadows.</summary>
    Stump,

    /// <summary>Used for a day on which the player has won.</summary>
    Drum,
}

public static partial class Pieces
{
    /// <summary>How high a stand's front is.</summary>
    public const float StandFront = 112;

    /// <summary>
    /// StandRim is also the step for insets: a cylinder drawn at 0 and again at StandRim keeps a
    /// border of 6 around it.
    /// </summary>
    private const float StandRim = 6, TasselLength = 62;

    private static readonly Look Wood = Look.Of("wood", "F6C07C", "C47C3C", "8E4F22", "5A2C12");

    /// <summary>A stand for something precious. Its front has room for a line of text.</summary>
    public static SceneObject PrizeStand(float width, Stand stand = Stand.Podium)
    {
        // A width of 500 gives 112 + 80 = 192. Height follows from width alone, so the sprite's
        // name needs only the kind and the width. Shadows and grass reach past this size, into the
        // bleed of 60.
        var height = StandFront + StandTopOf(width);
        return Group(width, height, Layer(
            Drawn($"prizeStand/{stand}/{width}", new Vector2(width, height), 60, canvas => DrawStand(canvas, stand, width, height)),
            width,
            height));
    }

    /// <summary>The colour of its front.</summary>
    public static Look LookOf(Stand stand) => stand switch
    {
        Stand.Podium => Winner,
        Stand.Cushion => Pink,
        Stand.Stump => Wood,
        Stand.Drum => Red,
    };

    /// <summary>How much of such a stand is seen from above.</summary>
    public static float StandTopOf(float width) => width * 0.16f;

    /// <summary>How much higher its edge lies so far from its middle, since it is round.</summary>
    public static float StandRiseAt(float fromMiddle, float width)
    {
        // The cap at 1 keeps the root real for places beyond the edge, which get the full rise of
        // half the top. With a width of 500, a place 150 from the middle has a share of 0.6 and
        // lies 40 * (1 - 0.8) = 8 higher.
        var share = MathF.Min(MathF.Abs(2 * fromMiddle / width), 1);
        return StandTopOf(width) / 2 * (1 - MathF.Sqrt(1 - share * share));
    }

    private static void DrawStand(SKCanvas canvas, Stand stand, float width, float height)
    {
        // Undoes the sum in PrizeStand, so both must change together.
        var top = height - StandFront;
        // A switch expression throws when no arm matches: a new kind of stand needs an arm here
        // and in LookOf. The cast gives the method names a delegate type.
        var draw = stand switch
        {
            Stand.Podium => DrawGoldenStand,
            Stand.Cushion => DrawCushion,
            Stand.Stump => DrawStump,
            Stand.Drum => (Action<SKCanvas, float, float>)DrawDrum,
        };
        draw(canvas, width, top);
    }

    /// <summary>Draws a low cylinder, the shape of all round stands.</summary>
    private static void DrawCylinder(SKCanvas canvas, float width, float top, float inset, SKPaint side, SKPaint above)
    {
        // The arc runs from left to right through the lowest point, and the path closes straight
        // across at top / 2. The oval has to come second, since it hides that straight edge.
        using var body = Paints.Path(
            $"M{inset} {top / 2} L{inset} {top / 2 + StandFront} A{width / 2 - inset} {top / 2 - inset} 0 0 0 {width - inset} {top / 2 + StandFront} L{width - inset} {top / 2}Z");
        canvas.Shape(body, side);
        canvas.Oval(width / 2, top / 2, width - 2 * inset, top - 2 * inset, above);
    }

    private static void DrawGoldenStand(SKCanvas canvas, float width, float top)
    {
        canvas.Oval(width / 2, StandFront + top / 2 + 8, width, top, Paints.Blur(Surfaces.Shadow, 6));
        DrawCylinder(canvas, width, top, 0, Paints.Plain(Winner.Rim), Paints.Plain(Winner.Rim));
        DrawCylinder(
            canvas, width, top, StandRim, Paints.Down(top / 2, top + StandFront, Winner.Bottom, Winner.Depth),
            Paints.Down(0, top, Cream.Top, Winner.Top));
        // The ring is 54 narrower and 30 lower than the top, so it needs a top above 30, which
        // means a width above 187.5.
        canvas.Oval(width / 2, top / 2, width - 9 * StandRim, top - 5 * StandRim, Paints.Line(Winner.Depth.Fade(0.6f), 4));
    }

    /// <summary>Draws a drum with cords between two golden hoops.</summary>
    private static void DrawDrum(SKCanvas canvas, float width, float top)
    {
        const int cords = 18;
        const float hoop = 11;
        canvas.Oval(width / 2, StandFront + top / 2 + 8, width, top, Paints.Blur(Surfaces.Shadow, 6));
        DrawCylinder(canvas, width, top, 0, Paints.Plain(Red.Rim), Paints.Plain(Red.Rim));
        DrawCylinder(canvas, width, top, StandRim, Paints.Down(top / 2, top + StandFront, Red.Bottom, Red.Depth), Paints.Plain(Gold.Depth));
        using var cord = new SKPathBuilder();
        // Nineteen knots alternate between 22 and 90 below the edge, just where the hoops' inner
        // sides lie. Equal angles crowd them towards the ends, as on a real curve: at a width of
        // 500 the first step is about 4 wide, those in the middle about 41. The even number of
        // cords lets both ends finish at the top.
        cord.AddPoly(
            [
                .. Enumerable.Range(0, cords + 1)
                    .Select(knot => OnFront(MathF.PI * knot / cords, knot % 2 == 0 ? 2 * hoop : StandFront - 2 * hoop, width, top))],
            false);
        using var zigzag = cord.Detach();
        canvas.Shape(zigzag, Paints.Line(Color.White.Fade(0.3f), 6));
        // Hoops come after the cords to cover their ends, and the drumhead after the hoops to
        // cover what reaches over it.
        Hoop(StandFront - hoop);
        Hoop(hoop);
        canvas.Oval(width / 2, top / 2, width - 2 * StandRim, top - 2 * StandRim, Paints.Down(0, top, Gold.Top, Orange.Top));
        canvas.Oval(width / 2, top / 2, width - 7 * StandRim, top - 5 * StandRim, Paints.Down(0, top, Color.White, Cream.Depth));

        void Hoop(float below)
        {
            using var front = Paints.Path(
                $"M{StandRim} {top / 2 + below} A{width / 2 - StandRim} {top / 2 - StandRim} 0 0 0 {width - StandRim} {top / 2 + below}");
            // The narrower second line leaves 4.5 of the darker colour on both sides.
            canvas.Shape(front, Paints.Line(Orange.Rim, 2 * hoop));
            canvas.Shape(front, Paints.Line(Orange.Top, 2 * hoop - 9));
        }
    }

    /// <summary>Draws a cushion of velvet, with a golden seam and a tassel at each end.</summary>
    private static void DrawCushion(SKCanvas canvas, float width, float top)
    {
        var (height, corner, edge) = (top + StandFront, top / 2, 2 * StandRim);
        canvas.Oval(width / 2, height - 6, width * 0.94f, 50, Paints.Blur(Surfaces.Shadow, 8));
        using var body = Paints.Path(
            $"""
            M{edge} {corner} C{width * 0.16f} {top * -0.1f} {width * 0.84f} {top * -0.1f} {width - edge} {corner}
            C{width + 18} {height * 0.82f} {width * 0.92f} {height - 4} {width * 0.76f} {height - 2} Q{width / 2} {height + 4} {width * 0.24f} {height - 2}
            C{width * 0.08f} {height - 4} -18 {height * 0.82f} {edge} {corner}Z
            """);
        // The back edge peaks at 0.05 * top and the seam sinks to about top, so the front below
        // the seam keeps roughly the height of StandFront in the middle.
        using var above = Paints.Path(
            $"M{edge} {corner} C{width * 0.16f} {top * -0.1f} {width * 0.84f} {top * -0.1f} {width - edge} {corner} C{width * 0.8f} {top * 1.17f} {width * 0.2f} {top * 1.17f} {edge} {corner}Z");
        using var seam = Paints.Path($"M{edge} {corner} C{width * 0.2f} {top * 1.17f} {width * 0.8f} {top * 1.17f} {width - edge} {corner}");
        // Drawn before the filling, which hides the inner half of this line and leaves a border as
        // wide as StandRim.
        canvas.Shape(body, Paints.Line(Pink.Rim, 2 * StandRim));
        canvas.Shape(body, Paints.Down(corner, height, Pink.Bottom, Pink.Bottom, Pink.Depth));
        canvas.Shape(above, Paints.Down(0, top, Pink.Top, Pink.Bottom));
        canvas.Oval(width / 2, top * 0.56f, width * 0.6f, top * 0.5f, Paints.Blur(Pink.Rim.Fade(0.4f), 10));
        canvas.Shape(seam, Paints.Line(Orange.Rim, 17));
        canvas.Shape(seam, Paints.Line(Orange.Top, 9));
        // Tassels come last, as their knobs cover the seam's ends and the flat upper ends of the
        // threads.
        Tassel(edge);
        Tassel(width - edge);

        void Tassel(float x)
        {
            using var threads = Paints.Path(
                $"M{x - 8} {corner} L{x - 18} {corner + TasselLength} Q{x} {corner + TasselLength + 10} {x + 18} {corner + TasselLength} L{x + 8} {corner}Z");
            canvas.Shape(threads, Paints.Line(Orange.Rim, 10));
            canvas.Shape(threads, Paints.Down(corner, corner + TasselLength, Orange.Top, Orange.Bottom));
            canvas.Oval(x, corner, 40, 40, Paints.Plain(Orange.Rim));
            canvas.Oval(x, corner, 29, 29, Paints.Plain(Orange.Top));
        }
    }

    /// <summary>A slice of a tree, with grass and flowers at its foot.</summary>
    private static void DrawStump(SKCanvas canvas, float width, float top)
    {
        const int grooves = 26;
        canvas.Oval(width / 2, StandFront + top / 2 + 8, width, top, Paints.Blur(Surfaces.Shadow, 6));
        DrawCylinder(canvas, width, top, 0, Paints.Plain(Wood.Rim), Paints.Plain(Wood.Rim));
        DrawCylinder(
            canvas, width, top, StandRim, Paints.Down(top / 2, top + StandFront, Wood.Bottom, Wood.Depth),
            Paints.Down(0, top, Wood.Top, Color.Lerp(Wood.Top, Wood.Bottom, 0.3f)));
        for (var i = 1; i < grooves; i++)
        {
            // The remainders scatter the grooves without chance, so a stump looks the same
            // whenever it is baked. Groove 1 runs from 12 + 8 = 20 to 98 - 23 = 75. A groove
            // starts at 40 or above and ends at 68 or below, so its ends can't cross.
            var (from, to) = (12 + i * 37 % 29, StandFront - 14 - i * 23 % 31);
            canvas.DrawLine(
                OnFront(MathF.PI * i / grooves, from, width, top),
                OnFront(MathF.PI * i / grooves, to, width, top),
                Paints.Line(Wood.Rim.Fade(0.22f), 7));
        }
        foreach (var ring in (float[])[0.88f, 0.62f, 0.36f, 0.12f])
            canvas.Oval(width / 2, top / 2, (width - 2 * StandRim) * ring, (top - 2 * StandRim) * ring, Paints.Line(Wood.Bottom.Fade(0.55f), 5));
        // The tufts stand near both ends of the front, 8 below its lower edge. They have their
        // drawn size at a width of 900 and half of it at 450.
        foreach (var side in (float[])[0.05f, 0.95f])
            DrawGrass(canvas, OnFront(MathF.PI * side, StandFront + 8, width, top), width / 900);
    }

    private static void DrawGrass(SKCanvas canvas, SKPoint foot, float scale)
    {
        // The blades are drawn around their foot at 0, 0. Without restoring the canvas, the second
        // tuft would be moved and scaled on top of the first one's change.
        canvas.Save();
        canvas.Translate(foot.X, foot.Y);
        canvas.Scale(scale);
        using var blades = Paints.Path($"M-46 0 Q-44 -24 -58 -36 Q-32 -32 -24 -14 Q-20 -44 -4 -58 Q0 -34 10 -16 Q24 -36 50 -36 Q38 -22 42 0Z");
        canvas.Shape(blades, Paints.Line(Green.Rim, 9));
        canvas.Shape(blades, Paints.Down(-58, 0, Green.Top, Green.Bottom));
        canvas.Restore();
    }

    /// <summary>A place on the front of a round stand.</summary>
    /// <param name="around">The way around the front, from its left end, 0, to its right one, π.</param>
    /// <param name="below">The way down from its upper edge.</param>
    private static SKPoint OnFront(float around, float below, float width, float top)
    {
        // Sine leads down and cosine sideways: 0 gives x = 12, π / 2 the middle and lowest point,
        // π gives width - 12. With a width of 500 and a top of 80, the middle of the upper edge is
        // at 250, 74. The sides keep two rims of distance, the depth one, to match the inset
        // cylinder's curve.
        var (down, left) = MathF.SinCos(around);
        return new(width / 2 - left * (width / 2 - 2 * StandRim), top / 2 + down * (top / 2 - StandRim) + below);
    }
}
