using System.Numerics;
using Nelvora.Engine;
using Nelvora.Engine.Scenes;

namespace Nelvora.Game.HoleGame.Cameras;

/// <summary>
/// What the camera looks at instead of the hole itself: a little ahead, since the near half of the screen is the larger one,
/// and never so near the board's edge that mostly water would be seen. All distances grow with the zoom.
/// </summary>
public sealed class CameraTarget(Transform hole, float baseRadius) : Component, IEachFrame
{
    private const float Ahead = 0.285f, FromSides = 0.71f, FromNearEnd = 1.38f, FromFarEnd = 1.5f, SeenRows = 2;

    public CameraFollow? Camera { get; set; }
    public Bounds? Board { get; set; }
    public Shores? Shores { get; set; }

    /// <summary>0 where it keeps to the board, 1 where it has eyes only for the hole.</summary>
    public float Devotion { get; set; }

    public void EachFrame()
    {
        var zoom = Camera?.Zoom ?? 0;
        var place = PlaceFor(hole.Position, zoom);
        Transform.Position = Board is { } board ? Vector3.Lerp(PlaceOn(board, Shores, hole.Position, baseRadius * hole.Scale.X, zoom), place, Devotion) : place;
    }

    public static Vector3 PlaceOn(Bounds board, Shores? shores, Vector3 hole, float radius, float zoom)
    {
        var place = PlaceFor(hole, zoom);
        place.Z = Keep(place.Z, (shores?.Near(hole) ?? board.Min.Z) + FromNearEnd * zoom, board.Max.Z - FromFarEnd * zoom);
        var (left, right) = shores?.Sides(hole, place.Z, SeenRows * zoom) ?? (board.Min.X, board.Max.X);
        place.X = Keep(place.X, left + FromSides * zoom, right - FromSides * zoom);
        // On a spit of land the hole's rim comes as near to the picture's edge as the shore does elsewhere.
        var aside = MathF.Max(FromSides * zoom - radius, 0);
        place.X = Math.Clamp(place.X, hole.X - aside, hole.X + aside);
        return place;
    }

    private static Vector3 PlaceFor(Vector3 hole, float zoom) => hole + new Vector3(0, 0, Ahead * zoom);

    /// <summary>A board that is too small for both margins stands in the middle.</summary>
    private static float Keep(float value, float min, float max) => min < max ? Math.Clamp(value, min, max) : (min + max) / 2;
}
