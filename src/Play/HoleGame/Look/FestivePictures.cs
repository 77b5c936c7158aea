/*
 * Draws a snowflake, a peppermint and a heart, each as a stack of flat outlines handed to
 * Relief.Cut with rising layer numbers. The outlines are worked out around the origin at a radius
 * of about one and scaled by half the size just before the cut. The snowflake and the peppermint
 * take their radius from size.X alone and so stay round, while the heart stretches with both sides
 * of the size.
 */
using Nelvora.Engine.Boards;

namespace Nelvora.Game.HoleGame.Look;

/// <summary>Pictures for grounds with snow or sweets. They are so large and flat that they don't look like things to swallow.</summary>
public static class FestivePictures
{
    /// <summary>
    /// A heart curve brought to about -1 to 1 on both axes. It starts at the notch, where high is
    /// 13 - 5 - 2 - 1 = 5 and y is 7.5 / 14.5 = 0.52; halfway round high is -17, which puts the tip
    /// at y = -1. The minus before the sine makes the points run counter-clockwise.
    /// </summary>
    private static readonly Vector2[] HeartOutline = [.. Enumerable.Range(0, 48).Select(static i =>
    {
        var (sine, cosine) = MathF.SinCos(MathF.Tau * i / 48);
        var high = 13 * cosine - 5 * MathF.Cos(2 * MathF.Tau * i / 48) - 2 * MathF.Cos(3 * MathF.Tau * i / 48) - MathF.Cos(4 * MathF.Tau * i / 48);
        return new Vector2(-sine * sine * sine, (high + 2.5f) / 14.5f);
    })];

    /// <summary>White with a blue edge, so that it shows on snow and on ice.</summary>
    public static void Snowflake(MeshBuilder m, Vector2 size)
    {
        const int arms = 6;
        (float Root, float Length)[] barbs = [(0.36f, 0.3f), (0.62f, 0.22f)];
        var radius = size.X / 2;
        // The same flake is drawn twice: first in blue, with its bars grown by 0.028, then in
        // white at its true size, which leaves the blue as an edge.
        foreach (var (wider, layer, colour) in ((float, int, string)[])[(0.028f, 0, "93BCEA"), (0, 1, "E6F3FD")])
        {
            List<Vector2[]> parts = [MeshBuilder.Star(arms, 0.24f + wider, 0.16f + wider)];
            for (var i = 0; i < arms; i++)
            {
                var (turn, way) = (i * 360 / arms + 90, Way(i * 360 / arms + 90));
                Bar(default, way, 0.95f, 0.042f);
                foreach (var (root, length) in barbs)
                {
                    // Barbs leave the arm at 52 degrees to either side, and the outer pair is
                    // shorter, so the arm narrows towards its end.
                    Bar(way * root, Way(turn + 52), length, 0.032f);
                    Bar(way * root, Way(turn - 52), length, 0.032f);
                }
            }
            Relief.Cut(m, size, layer, colour, [.. parts.Select(part => part.Select(point => point * radius).ToArray())]);

            void Bar(Vector2 from, Vector2 way, float length, float half)
            {
                var (to, aside) = (from + way * (length + wider), new Vector2(way.Y, -way.X) * (half + wider));
                // Five corners, counter-clockwise, with the fourth pushed out along the bar to
                // give it a pointed end.
                parts.Add([from - aside, from + aside, to + aside, to + way * half, to - aside]);
            }
        }

        static Vector2 Way(float degrees) => new(MathF.Cos(float.DegreesToRadians(degrees)), MathF.Sin(float.DegreesToRadians(degrees)));
    }

    /// <summary>A peppermint: its stripes turn around the middle.</summary>
    public static void Peppermint(MeshBuilder m, Vector2 size)
    {
        const int stripes = 7, steps = 8;
        var radius = size.X / 2;
        Fill(MeshBuilder.Circle(1, 48), 0, "F0A0B0");
        Fill(MeshBuilder.Circle(0.95f, 48), 1, "FFF6F0");
        // Each stripe fills half of its share of 360 / 7 degrees, about 25.7, so stripes and gaps
        // are equally wide. The outline runs from the middle out along one side and back along the
        // other, hence the Reverse.
        for (var i = 0; i < stripes; i++)
            Fill([default, .. Side(i * 360f / stripes), .. Side((i + 0.5f) * 360 / stripes).Reverse()], 2, "F9AEBB");
        // Covers the point where the stripes meet; their first bend, at 0.9 / 8 = 0.11, lies under
        // it too.
        Fill(MeshBuilder.Circle(0.13f, 24), 3, "FFF6F0");

        void Fill(Vector2[] outline, int layer, string colour) => Relief.Cut(m, size, layer, colour, [.. outline.Select(point => point * radius)]);
        static IEnumerable<Vector2> Side(float degrees) => Enumerable.Range(1, steps).Select(step =>
        {
            // The angle grows with the distance, up to 70 degrees at the outer end, which bends
            // the stripe into a swirl.
            var (far, angle) = (0.9f * step / steps, float.DegreesToRadians(degrees + 70f * step / steps));
            return new Vector2(MathF.Cos(angle), MathF.Sin(angle)) * far;
        });
    }

    /// <summary>A heart of icing, with a seam of cream.</summary>
    public static void Heart(MeshBuilder m, Vector2 size)
    {
        (float Share, string Colour)[] layers = [(1, "F27F9C"), (0.94f, "FFF3EA"), (0.83f, "F98FAA"), (0.7f, "FDA5BA")];
        for (var i = 0; i < layers.Length; i++)
        {
            var (share, colour) = layers[i];
            Relief.Cut(m, size, i, colour, [.. HeartOutline.Select(point => point * share * size / 2)]);
        }
        // A gloss on the left lobe: out along the radius 0.32 and back along 0.25, which closes a
        // band 0.07 wide. It takes the layer number after the last of the loop.
        Relief.Cut(m, size, layers.Length, "FFD0DB", [
            .. MeshBuilder.Arc(-0.4f, 0.27f, 0.32f, 100, 190, 8)
                .Concat(MeshBuilder.Arc(-0.4f, 0.27f, 0.25f, 190, 100, 8))
                .Select(point => point * size / 2)]);
    }
}
