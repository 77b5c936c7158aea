using System.Numerics;
using Nelvora.Engine.Canvases;

namespace Nelvora.Core.Maths;

/// <summary>Vectors of which only some parts change.</summary>
public static class VectorExtensions
{
    /// <summary>The same vector but for the parts that are given.</summary>
    public static Vector3 But(this Vector3 vector, float? x = null, float? y = null, float? z = null) =>
        new(x ?? vector.X, y ?? vector.Y, z ?? vector.Z);

    public static Vector2 But(this Vector2 vector, float? x = null, float? y = null) => new(x ?? vector.X, y ?? vector.Y);

    public static Vector3 Add(this Vector3 vector, float x = 0, float y = 0, float z = 0) => vector + new Vector3(x, y, z);
    public static Vector2 Add(this Vector2 vector, float x = 0, float y = 0) => vector + new Vector2(x, y);
    public static Vector3 Subtract(this Vector3 vector, float x = 0, float y = 0, float z = 0) => vector - new Vector3(x, y, z);
    public static Vector3 Divide(this Vector3 a, Vector3 b) => a / b;

    /// <summary>To the nearest point of a grid; from the middle between two, to the even one.</summary>
    public static Vector3 Snap(this Vector3 vector, float snapInterval) =>
        new Vector3(MathF.Round(vector.X / snapInterval), MathF.Round(vector.Y / snapInterval), MathF.Round(vector.Z / snapInterval)) * snapInterval;

    /// <summary>The distance on the ground, whatever the heights.</summary>
    public static float DistanceXZ(this Vector3 a, Vector3 b) => Vector2.Distance(new Vector2(a.X, a.Z), new Vector2(b.X, b.Z));
}

/// <summary>The middle of several places.</summary>
public static class PositionsUtilities
{
    public static Vector2 GetCenter(List<Vector3> positions)
    {
        var sum = Vector3.Zero;
        foreach (var position in positions)
            sum += position;
        return new Vector2(sum.X, sum.Y) / positions.Count;
    }
}

/// <summary>Where a rectangle stands.</summary>
public static class ScreenSpaceUtility
{
    /// <summary>The middle of a rectangle in the world.</summary>
    public static Vector2 GetScreenCoordinates(RectTransform rect)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        rect.GetWorldCorners(corners);
        var middle = (corners[0] + corners[1] + corners[2] + corners[3]) / 4;
        return new Vector2(middle.X, middle.Y);
    }
}
