using System.Numerics;
using Nelvora.Engine.Boards;

namespace Nelvora.Game.HoleGame.Composing;

/// <summary>Where things stand within a square, so that they make a picture. A step is the room that one of them needs.</summary>
internal static class Patterns
{
    private const float Wide = 1.04f;

    public static readonly Func<float, float, List<Vector2>>[] Free = [Heart, Star, Spiral, Triangle, Diamond, Smile, Flower];
    public static readonly Func<float, float, List<Vector2>>[] Round = [Rings, Spiral, Flower];
    public static readonly Func<float, float, List<Vector2>>[] Square = [Grid, Frame, Grid, Checks];

    /// <summary>Lines that fit into each other.</summary>
    public static readonly Func<float, float, List<Vector2>>[] Lines = [Heart, Star, Flower, Circle];

    public static List<Vector2> Grid(float half, float step)
    {
        var count = Math.Max((int)(2 * half / step), 1);
        var gap = count == 1 ? 0 : MathF.Min((2 * half - step) / (count - 1), step * 1.25f);
        return [.. from row in Enumerable.Range(0, count) from column in Enumerable.Range(0, count) select new Vector2(column - (count - 1) / 2f, row - (count - 1) / 2f) * gap];
    }

    public static List<Vector2> Checks(float half, float step) => [.. Grid(half, step * 0.82f).Where((_, i) => i % 2 == 0)];

    public static List<Vector2> Frame(float half, float step)
    {
        var all = Grid(half, step);
        var edge = all.Max(point => point.X);
        return [.. all.Where(point => MathF.Max(MathF.Abs(point.X), MathF.Abs(point.Y)) > edge - 0.01f)];
    }

    public static List<Vector2> Rings(float half, float step)
    {
        var points = new List<Vector2>();
        for (var radius = half - step / 2; radius > step * 0.45f; radius -= step * Wide)
            points.AddRange(Ring(radius, (int)(MathF.Tau * radius / (step * Wide))));
        return points;
    }

    public static List<Vector2> Ring(float radius, int count) =>
        [.. Enumerable.Range(0, Math.Max(count, 1)).Select(i => Turned(i * MathF.Tau / Math.Max(count, 1), radius))];

    public static List<Vector2> Circle(float half, float step) => Ring(half - step / 2, (int)(MathF.Tau * (half - step / 2) / (step * Wide)));

    public static List<Vector2> Spiral(float half, float step)
    {
        var points = new List<Vector2>();
        for (var (turn, radius) = (0f, half - step / 2); radius > step * 0.5f;)
        {
            points.Add(Turned(turn, radius));
            var angle = step * Wide / radius;
            turn += angle;
            radius -= step * 1.15f * angle / MathF.Tau;
        }
        return points;
    }

    public static List<Vector2> Heart(float half, float step) => Along(step, half - step / 2, turn =>
    {
        var (sin, cos) = MathF.SinCos(turn);
        return new Vector2(sin * sin * sin, 0.81f * cos - 0.31f * MathF.Cos(2 * turn) - 0.125f * MathF.Cos(3 * turn) - 0.06f * MathF.Cos(4 * turn) + 0.1f);
    });

    public static List<Vector2> Star(float half, float step)
    {
        var corners = MeshBuilder.Star(5, 1, 0.46f);
        return Along(step, half - step / 2, turn =>
        {
            var place = turn / MathF.Tau * corners.Length;
            var from = (int)place % corners.Length;
            return Vector2.Lerp(corners[from], corners[(from + 1) % corners.Length], place - MathF.Floor(place));
        });
    }

    public static List<Vector2> Flower(float half, float step) => Along(step, half - step / 2, turn => Turned(turn, 0.72f + 0.28f * MathF.Cos(turn * 5)));

    public static List<Vector2> Smile(float half, float step)
    {
        var radius = half - step / 2;
        List<Vector2> points = [.. Ring(radius, (int)(MathF.Tau * radius / (step * Wide)))];
        if (radius < step * 2)
            return points;
        points.AddRange([new Vector2(-0.36f, 0.28f) * radius, new Vector2(0.36f, 0.28f) * radius]);
        var count = Math.Max((int)(1.5f * radius * 0.52f / step), 2);
        points.AddRange(Enumerable.Range(0, count).Select(i => Turned(MathF.PI * (0.68f + 0.64f * i / (count - 1)), radius * 0.55f)));
        return points;
    }

    public static List<Vector2> Triangle(float half, float step)
    {
        var rows = Math.Max((int)(2 * half / step), 1);
        return [.. from row in Enumerable.Range(0, rows) from i in Enumerable.Range(0, row + 1) select new Vector2(i - row / 2f, row - (rows - 1) / 2f) * step];
    }

    public static List<Vector2> Diamond(float half, float step)
    {
        var reach = (int)((half - step / 2) / (step * 0.74f));
        return [.. from x in Enumerable.Range(-reach, 2 * reach + 1) from y in Enumerable.Range(-reach, 2 * reach + 1)
                   where Math.Abs(x) + Math.Abs(y) <= reach && (x + y + reach) % 2 == 0
                   select new Vector2(x, y) * (step * 0.74f)];
    }

    /// <summary>Walks a closed line in even steps.</summary>
    private static List<Vector2> Along(float step, float size, Func<float, Vector2> line)
    {
        var walk = Enumerable.Range(0, 721).Select(i => line(i * MathF.Tau / 720) * size).ToArray();
        var length = 0f;
        for (var i = 1; i < walk.Length; i++)
            length += Vector2.Distance(walk[i - 1], walk[i]);
        var gap = length / Math.Max((int)(length / (step * Wide)), 1);
        var (points, since) = (new List<Vector2> { walk[0] }, 0f);
        for (var i = 1; i < walk.Length; i++)
        {
            since += Vector2.Distance(walk[i - 1], walk[i]);
            if (since < gap || Vector2.Distance(walk[i], walk[0]) < step * 0.8f)
                continue;
            points.Add(walk[i]);
            since -= gap;
        }
        return points;
    }

    private static Vector2 Turned(float turn, float radius)
    {
        var (sin, cos) = MathF.SinCos(turn);
        return new Vector2(sin, cos) * radius;
    }
}
