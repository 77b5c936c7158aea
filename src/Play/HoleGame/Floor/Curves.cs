using Nelvora.Engine.Boards;

namespace Nelvora.Game.HoleGame.Floor;

/// <summary>Smooth curves through a few points. If the first and last point are the same, the curve is a ring.</summary>
internal static class Curves
{
    private const int Steps = 16;

    /// <summary>A line that leaves a straight one by less looks straight.</summary>
    private const float Unseen = 0.005f;

    /// <summary>The cosine of an angle that nobody sees.</summary>
    private const float SameWay = 0.995f;

    public static List<Vector2> Smooth(IReadOnlyList<Vector2> places)
    {
        if (places.Count < 3)
            return [.. places];
        var (found, before, after) = (new List<Vector2>(), places[0], places[^1]);
        if (IsRing(places))
        {
            before = places[^2];
            after = places[1];
        }
        for (var i = 0; i < places.Count - 1; i++)
        {
            var (a, b, c, d) = (i > 0 ? places[i - 1] : before, places[i], places[i + 1], i + 2 < places.Count ? places[i + 2] : after);
            // A Catmull-Rom curve from b to c.
            var (slope, bend, turn) = (c - a, 2 * a - 5 * b + 4 * c - d, 3 * b - a - 3 * c + d);
            for (var step = 0; step < Steps; step++)
            {
                var t = step / (float)Steps;
                found.Add(0.5f * (2 * b + slope * t + bend * t * t + turn * t * t * t));
            }
        }
        return [.. found, places[^1]];
    }

    public static float LengthOf(IReadOnlyList<Vector2> places) => Smooth(places) is var line ? line.Zip(line.Skip(1), Vector2.Distance).Sum() : 0;

    /// <summary>Places at equal distances along the curve, including both ends, each with the curve's direction there.</summary>
    public static IEnumerable<(Vector2 Place, Vector2 Way)> Along(IReadOnlyList<Vector2> places, int count)
    {
        var line = Smooth(places);
        var length = line.Zip(line.Skip(1), Vector2.Distance).Sum();
        var (part, before) = (0, 0f);
        for (var i = 0; i < count; i++)
        {
            var goal = count == 1 ? length / 2 : length * i / (count - 1);
            while (part < line.Count - 2 && before + Vector2.Distance(line[part], line[part + 1]) < goal)
                before += Vector2.Distance(line[part], line[++part]);
            var way = Vector2.Normalize(line[part + 1] - line[part]);
            yield return (line[part] + way * (goal - before), way);
        }
    }

    private static bool IsRing(IReadOnlyList<Vector2> line) => line.Count > 3 && line[0] == line[^1];

    /// <summary>The outline of a band along a line, with round ends.</summary>
    public static Vector2[] Band(IReadOnlyList<Vector2> places, float width)
    {
        var (line, isRing) = (Smooth(places), IsRing(places));
        // The first and the last place of a ring are the same.
        var (before, after) = isRing ? (line[^2], line[1]) : (line[0], line[^1]);
        List<Vector2> ways =
            [.. line.Select((_, i) => Vector2.Normalize((i < line.Count - 1 ? line[i + 1] : after) - (i > 0 ? line[i - 1] : before)))];
        List<Vector2> left = [], right = [];
        foreach (var i in Bends(line, ways))
        {
            var aside = new Vector2(-ways[i].Y, ways[i].X) * width / 2;
            left.Add(line[i] + aside);
            right.Add(line[i] - aside);
        }
        Untie(left);
        Untie(right);
        right.Reverse();
        if (isRing)
            return [.. left.Concat(right).Reverse()];
        var end = Vector2.Normalize(line[^1] - line[^2]) * width / 2;
        var start = Vector2.Normalize(line[0] - line[1]) * width / 2;
        return [.. ((Vector2[])[.. left, .. Cap(line[^1], end), .. right, .. Cap(line[0], start)]).Reverse()];
    }

    /// <summary>Returns the numbers of the points without which a band along the line would look different, however wide it is.</summary>
    private static List<int> Bends(List<Vector2> line, List<Vector2> ways)
    {
        List<int> found = [0];
        for (var i = 1; i < line.Count - 1; i++)
        {
            var (last, from) = (found[^1], line[found[^1]]);
            var way = Vector2.Normalize(line[i + 1] - from);
            if (Vector2.Dot(ways[last], ways[i + 1]) < SameWay
                || line[(last + 1)..(i + 1)].Exists(point => MathF.Abs(Cross(way, point - from)) > Unseen))
                found.Add(i);
        }
        return [.. found, line.Count - 1];
    }

    /// <summary>
    /// Where a band is wider than its bend, the inner side runs back for a while. All points of such a loop move to the place where it ends.
    /// </summary>
    private static void Untie(List<Vector2> side)
    {
        for (var i = 0; i < side.Count - 3; i++)
        {
            for (var j = side.Count - 2; j > i + 1; j--)
            {
                if (Crossing(side[i], side[i + 1], side[j], side[j + 1]) is not { } knot)
                    continue;
                while (i < j)
                    side[++i] = knot;
                break;
            }
        }
    }

    private static Vector2? Crossing(Vector2 a, Vector2 b, Vector2 c, Vector2 d)
    {
        var (first, second) = (b - a, d - c);
        var (along, ahead) = (Cross(c - a, second) / Cross(first, second), Cross(c - a, first) / Cross(first, second));
        return along is > 0 and < 1 && ahead is > 0 and < 1 ? a + first * along : null;
    }

    private static float Cross(Vector2 one, Vector2 other) => one.X * other.Y - one.Y * other.X;

    /// <summary>Begins with a shore, given from left to right, and ends with a straight far edge with round corners.</summary>
    public static Vector2[] Sea(IReadOnlyList<Vector2> shore, float far, float inland)
    {
        const float round = 1.5f;
        var line = Smooth(shore).ConvertAll(place => place + new Vector2(0, inland));
        return [.. line, .. Corner(new Vector2(line[^1].X - round, far - round), 0), .. Corner(new Vector2(line[0].X + round, far - round), 90)];

        static IEnumerable<Vector2> Corner(Vector2 middle, float from) => MeshBuilder.Arc(middle.X, middle.Y, round, from, from + 90, 6);
    }

    private static IEnumerable<Vector2> Cap(Vector2 middle, Vector2 ahead)
    {
        const int steps = 24;
        for (var i = 1; i < steps; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.PI / 2 - MathF.PI * i / steps);
            yield return middle + ahead * cos + new Vector2(-ahead.Y, ahead.X) * sin;
        }
    }
}
