using Nelvora.Engine;

namespace Quillfen.Nelvora.SaveThePiggy.Runtime;

/// <summary>Calculations about the outline of a piece of land.</summary>
public static class SaveThePiggyViewUtils
{
    public static Vector2 CalculateCenter(List<Vector2> vertices) =>
        vertices.Aggregate(Vector2.Zero, static (sum, vertex) => sum + vertex) / vertices.Count;

    /// <summary>The first edge of four.</summary>
    public static float GetWidth(List<Vector2>? vertices)
    {
        if (vertices is { Count: > 3 })
            return Vector2.Distance(vertices[0], vertices[1]);
        Log.Warning("Invalid vertex list. Cannot calculate width.");
        return 0;
    }

    /// <summary>The angle of the first edge, in degrees.</summary>
    public static float CalculateRotation(List<Vector2>? vertices) =>
        vertices is not { Count: > 1 } ? 0 : MathF.Atan2(vertices[1].Y - vertices[0].Y, vertices[1].X - vertices[0].X) * 180 / MathF.PI;

    public static Rect CalculateBounds(List<Vector2> vertices) =>
        Rect.Between(vertices.Aggregate(Vector2.Min), vertices.Aggregate(Vector2.Max));
}
