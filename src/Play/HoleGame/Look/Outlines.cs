using System.Numerics;

namespace Nelvora.Game.HoleGame.Look;

internal static class Outlines
{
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
}
