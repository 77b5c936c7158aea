/*
 * Moves an outline outwards and tests whether a point lies in one; Widen relies on Outwards, which
 * needs counter-clockwise corners, while Holds takes either direction.
 */
using System.Numerics;

namespace Nelvora.Game.HoleGame.Look;

internal static class Outlines
{
    /// <summary>Of a counter-clockwise one; sharp tips are cut.</summary>
    public static Vector2[] Widen(Vector2[] outline, float by) =>
    [
        .. outline.Select((corner, i) =>
        {
            var (before, after) = (Outwards(outline[(i + outline.Length - 1) % outline.Length], corner), Outwards(corner, outline[(i + 1) % outline.Length]));
            // As long as 1 / cos of half the bend, so that both edges move by exactly the width:
            // 1.41 at a right angle, which is still under the limit of 1.8.
            var way = (before + after) / (1 + Vector2.Dot(before, after));
            return corner + way * (by * MathF.Min(1, 1.8f / way.Length()));
        }),
    ];

    public static bool Holds(Vector2[] outline, Vector2 place)
    {
        var isInside = false;
        for (var (i, last) = (0, outline.Length - 1); i < outline.Length; last = i++)
        {
            var (a, b) = (outline[i], outline[last]);
            if (a.Y > place.Y != b.Y > place.Y && place.X < (b.X - a.X) * (place.Y - a.Y) / (b.Y - a.Y) + a.X)
                isInside = !isInside;
        }
        return isInside;
    }

    private static Vector2 Outwards(Vector2 from, Vector2 to) => Vector2.Normalize(new Vector2(to.Y - from.Y, from.X - to.X));
}
