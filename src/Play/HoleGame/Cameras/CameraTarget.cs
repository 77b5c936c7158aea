using Nelvora.Engine;

namespace Nelvora.Game.HoleGame.Cameras;

/// <summary>
/// The point at which the camera looks. It lies a little ahead of the hole, since the near half of the screen is the larger one, keeps away from the
/// board's edge, beyond which there is only water. All distances grow with the zoom.
/// </summary>
public sealed class CameraTarget(Transform hole, float baseRadius) : Component, IEachFrame
{
    private const float Ahead = 0.285f, FromSides = 0.71f, FromNearEnd = 1.38f, FromFarEnd = 1.25f, SeenRows = 2;

    /// <summary>The hole's near rim, in its radii, comes no nearer than this, or its size would lie behind the boosters.</summary>
    private const float Rim = 1.16f, FromBoosters = 1.27f;

    public CameraFollow? Camera { get; set; }
    public Bounds? Board { get; set; }
    public Shores? Shores { get; set; }

    /// <summary>How closely the point follows the hole: 0 if it keeps to the board, 1 if nothing but the hole counts.</summary>
    public float Devotion { get; set; }

    public void EachFrame()
    {
        var zoom = Camera?.Zoom ?? 0;
        var place = PlaceFor(hole.Position, zoom);
        Transform.Position = Board is { } board
            ? Vector3.Lerp(PlaceOn(board, Shores, hole.Position, baseRadius * hole.Scale.X, zoom), place, Devotion)
            : place;
    }

    public static Vector3 PlaceOn(Bounds board, Shores? shores, Vector3 hole, float radius, float zoom)
    {
        var place = PlaceFor(hole, zoom);
        var (near, far) = shores?.Ends(hole) ?? (board.Min.Z, board.Max.Z);
        place.Z = MathF.Min(Keep(place.Z, near + FromNearEnd * zoom, far - FromFarEnd * zoom), hole.Z - Rim * radius + FromBoosters * zoom);
        var (left, right) = shores?.Sides(hole, place.Z, SeenRows * zoom) ?? (board.Min.X, board.Max.X);
        place.X = Keep(place.X, left + FromSides * zoom, right - FromSides * zoom);
        // On a narrow strip of land, the hole's rim may come as near to the edge of the picture as the shore does elsewhere.
        var aside = MathF.Max(FromSides * zoom - radius, 0);
        place.X = Math.Clamp(place.X, hole.X - aside, hole.X + aside);
        return place;
    }

    private static Vector3 PlaceFor(Vector3 hole, float zoom) => hole + new Vector3(0, 0, Ahead * zoom);

    /// <summary>Keeps a value between two limits. On a board that is too small for both margins, it is in the middle.</summary>
    private static float Keep(float value, float min, float max) => min < max ? Math.Clamp(value, min, max) : (min + max) / 2;
}
