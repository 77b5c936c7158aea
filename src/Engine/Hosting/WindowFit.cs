using System.Numerics;

namespace Nelvora.Engine.Hosting;

/// <summary>How large a window opens if nobody says it.</summary>
internal static class WindowFit
{
    /// <summary>Room for the window's title and the desktop's own bars, without zoom.</summary>
    private const float Bars = 90;

    private const float PartOfLargeScreen = 0.9f;

    /// <param name="usual">The size where there is room. Its shape stays.</param>
    /// <param name="zoom">The desktop's own, which also enlarges its bars: 1.5 for 150%.</param>
    /// <param name="mayGrow">Takes most of a large screen.</param>
    public static Vector2 On(Vector2 screen, Vector2 usual, float zoom, bool mayGrow)
    {
        // A screen of just this size was made for the game, and has no bars.
        if (screen == usual)
            return usual;
        var height = mayGrow ? MathF.Max(usual.Y, screen.Y * PartOfLargeScreen) : usual.Y;
        var room = new Vector2(screen.X, MathF.Min(height, screen.Y - Bars * zoom)) / usual;
        return Vector2.Round(usual * MathF.Min(room.X, room.Y));
    }
}
