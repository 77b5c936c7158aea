/*
 * Rounds the corners of an outline and tests whether a point lies in one; Soften needs
 * counter-clockwise corners without doubles, since Outwards can't normalise a side of no length.
 */
namespace Nelvora.Game.HoleGame.Look;

internal static class Polygons
{
    /// <summary>Returns a counter-clockwise outline with round corners, wider by so much all round.</summary>
    public static Vector2[] Soften(Vector2[] outline, float radius, float widen = 0) =>
    [
        .. outline.SelectMany((corner, i) =>
        {
            var (last, next) = (outline[(i + outline.Length - 1) % outline.Length], outline[(i + 1) % outline.Length]);
            var (before, after) = (Outwards(last, corner), Outwards(corner, next));
            // Where the outline bends inwards, the negative radius puts the arc's middle outside.
            // Widening shortens that arc, so widen must stay below radius there.
            var bend = before.X * after.Y > before.Y * after.X ? radius : -radius;
            // With radius 0.2, a square's corner (1, 1) gets its middle at (0.8, 0.8) and six
            // points from (1, 0.8) to (0.8, 1).
            var middle = corner - (before + after) * (bend / (1 + Vector2.Dot(before, after)));
            return Enumerable.Range(0, 6).Select(step => middle + Vector2.Normalize(Vector2.Lerp(before, after, step / 5f)) * (bend + widen));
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
