using Nelvora.Engine;
using Nelvora.Game.Presentation.Theme;
using SkiaSharp;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>The five lanes, seen from the finish. The runners come from the starting line, and the player's lane is golden.</summary>
internal static class RaceTrack
{
    private const int Lanes = 5;

    /// <summary>In a wide window, the whole near end is visible.</summary>
    private const float Width = 4200, Length = 1500, FarWidth = 620, Line = 44;

    /// <param name="start">The height of the starting line.</param>
    public static SceneObject From(float start)
    {
        var track = Group(Width, Length).At(0, start - Length / 2);
        track.Add(new Painting(Draw) { RaycastTarget = false, Finest = 0.8f });
        return track;
    }

    private static void Draw(SKCanvas canvas, Vector2 size)
    {
        Band(canvas, -0.04f, Lanes + 0.04f, 0, Length, Paints.Plain(Color.Hex("FFF3E0")));
        for (var lane = 0; lane < Lanes; lane++)
        {
            var (far, near) = lane == Lanes / 2 ? ("FFDF9A", "F6BE5A") : lane % 2 == 0 ? ("A6D67C", "62B04C") : ("94CA6E", "54A244");
            Band(canvas, lane + 0.025f, lane + 0.975f, 0, Length, Paints.Down(0, 620, Color.Hex(far), Color.Hex(near)));
        }
        const int squares = 4 * Lanes;
        for (var i = 0; i < 2 * squares; i++)
        {
            var (column, row) = (i / 2, i % 2);
            Band(
                canvas, column * Lanes / (float)squares, (column + 1) * Lanes / (float)squares, row * Line / 2,
                (row + 1) * Line / 2, Paints.Plain(Color.Hex((column + row) % 2 == 0 ? "FFFFFF" : "3A2E86")));
        }
    }

    /// <summary>Between two places across the track, in lanes.</summary>
    private static void Band(SKCanvas canvas, float left, float right, float top, float bottom, SKPaint paint)
    {
        using var band = Paints.Path(
            $"M{Across(left, top)} {top} L{Across(right, top)} {top} L{Across(right, bottom)} {bottom} L{Across(left, bottom)} {bottom}Z");
        canvas.Shape(band, paint);
    }

    private static float Across(float lane, float y) => Width / 2 + (lane / Lanes - 0.5f) * (FarWidth + 2.1f * y);
}
