using System.Numerics;
using Nelvora.Engine;
using Nelvora.Engine.Scenes;

namespace Nelvora.Game.HoleGame.Cameras;

/// <summary>
/// What the camera looks at instead of the hole itself: a little ahead, since the near half of the screen is the larger one,
/// and never so near the board's edge that mostly water would be seen. All distances grow with the zoom.
/// </summary>
public sealed class CameraTarget(Transform hole) : Component, IEachFrame
{
    private const float Ahead = 0.285f, FromSides = 0.71f, FromNearEnd = 1.38f, FromFarEnd = 1.5f;

    public CameraFollow? Camera { get; set; }
    public Bounds? Board { get; set; }
    public NearShore? Shore { get; set; }

    /// <summary>0 where it keeps to the board, 1 where it has eyes only for the hole.</summary>
    public float Devotion { get; set; }

    public void EachFrame()
    {
        var zoom = Camera?.Zoom ?? 0;
        var place = PlaceFor(hole.Position, zoom);
        Transform.Position = Board is { } board ? Vector3.Lerp(PlaceOn(board, Shore, hole.Position, zoom), place, Devotion) : place;
    }

    public static Vector3 PlaceOn(Bounds board, NearShore? shore, Vector3 hole, float zoom)
    {
        var place = PlaceFor(hole, zoom);
        place.X = Keep(place.X, board.Min.X + FromSides * zoom, board.Max.X - FromSides * zoom);
        place.Z = Keep(place.Z, (shore?.From(hole) ?? board.Min.Z) + FromNearEnd * zoom, board.Max.Z - FromFarEnd * zoom);
        return place;
    }

    private static Vector3 PlaceFor(Vector3 hole, float zoom) => hole + new Vector3(0, 0, Ahead * zoom);

    /// <summary>A board that is too small for both margins stands in the middle.</summary>
    private static float Keep(float value, float min, float max) => min < max ? Math.Clamp(value, min, max) : (min + max) / 2;
}
