/*
 * Computes points around the origin, with y upwards, that draw a figure when one thing stands on
 * each. Heart, Star and Flower give Along a closed curve of about unit size, which it scales and
 * walks in even gaps. Spiral steps inwards by itself, and Smile joins a ring, two eyes and an arc.
 * Outlines are sized half a step inside the square, to leave room for the things on them.
 */
using Nelvora.Engine.Boards;

namespace Nelvora.Game.HoleGame.Composing;

/// <summary>Lines that are a picture, as places within a square of a half size. A step is the room that one thing needs.</summary>
internal static class Patterns
{
    private const float Wide = 1.04f;

    public static IEnumerable<Vector2> Spiral(float half, float step)
    {
        // Each step covers 1.04 steps of arc, and a full turn costs 1.15 steps of radius, which
        // keeps the windings apart. Nothing comes out unless half is larger than step.
        for (var (turn, radius) = (0f, half - step / 2); radius > step * 0.5f;)
        {
            yield return Turned(turn, radius);
            var angle = step * Wide / radius;
            turn += angle;
            radius -= step * 1.15f * angle / MathF.Tau;
        }
    }

    public static List<Vector2> Heart(float half, float step) => Along(step, half - step / 2, turn =>
    {
        var (sin, cos) = MathF.SinCos(turn);
        return new Vector2(
            sin * sin * sin, 0.81f * cos - 0.31f * MathF.Cos(2 * turn) - 0.125f * MathF.Cos(3 * turn) - 0.06f * MathF.Cos(4 * turn) + 0.1f);
    });

    public static List<Vector2> Star(float half, float step)
    {
        var corners = MeshBuilder.Star(5, 1, 0.46f);
        return Along(step, half - step / 2, turn =>
        {
            var place = turn / MathF.Tau * corners.Length;
            // Along also asks for the full turn, where place equals the number of corners; the
            // remainder leads back to the first.
            var from = (int)place % corners.Length;
            return Vector2.Lerp(corners[from], corners[(from + 1) % corners.Length], place - MathF.Floor(place));
        });
    }

    /// <summary>
    /// The radius swings between 0.44 and 1, five times around.
    /// </summary>
    public static List<Vector2> Flower(float half, float step) =>
        Along(step, half - step / 2, turn => Turned(turn, 0.72f + 0.28f * MathF.Cos(turn * 5)));

    public static List<Vector2> Smile(float half, float step)
    {
        var radius = half - step / 2;
        List<Vector2> points = [.. Ring(radius, (int)(MathF.Tau * radius / (step * Wide)))];
        if (radius < step * 2)
            return points;
        points.AddRange([new Vector2(-0.36f, 0.28f) * radius, new Vector2(0.36f, 0.28f) * radius]);
        // At least two, since the arc below divides by count - 1. It is centred on half a turn,
        // which is straight down.
        var count = Math.Max((int)(1.5f * radius * 0.52f / step), 2);
        points.AddRange(Enumerable.Range(0, count).Select(i => Turned(MathF.PI * (0.68f + 0.64f * i / (count - 1)), radius * 0.55f)));
        return points;
    }

    private static List<Vector2> Ring(float radius, int count) => [.. Enumerable.Range(0, count).Select(i => Turned(i * MathF.Tau / count, radius))];

    /// <summary>Walks a closed line in even steps.</summary>
    private static List<Vector2> Along(float step, float size, Func<float, Vector2> line)
    {
        // The last of the 721 samples repeats the first, which closes the line.
        var walk = Enumerable.Range(0, 721).Select(i => line(i * MathF.Tau / 720) * size).ToArray();
        var length = 0f;
        for (var i = 1; i < walk.Length; i++)
            length += Vector2.Distance(walk[i - 1], walk[i]);
        // Stretches the gap so that a whole number fits: a length of 10 with step 1 gives 9 gaps
        // of 1.11.
        var gap = length / Math.Max((int)(length / (step * Wide)), 1);
        var (points, since) = (new List<Vector2> { walk[0] }, 0f);
        for (var i = 1; i < walk.Length; i++)
        {
            since += Vector2.Distance(walk[i - 1], walk[i]);
            // The second test keeps the end of the walk from putting a point on top of the first.
            if (since < gap || Vector2.Distance(walk[i], walk[0]) < step * 0.8f)
                continue;
            points.Add(walk[i]);
            // Keeping the remainder stops the sampling error from adding up.
            since -= gap;
        }
        return points;
    }

    /// <summary>
    /// A turn of 0 points up and a quarter turn points right.
    /// </summary>
    private static Vector2 Turned(float turn, float radius)
    {
        var (sin, cos) = MathF.SinCos(turn);
        return new Vector2(sin, cos) * radius;
    }
}
