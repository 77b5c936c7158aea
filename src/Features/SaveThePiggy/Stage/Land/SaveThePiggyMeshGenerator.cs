namespace Quillfen.Nelvora.SaveThePiggy.Runtime;

/// <param name="Vertices">The corners.</param>
/// <param name="Triangles">Three places in the list of corners for each.</param>
/// <param name="Uvs">The place of each corner in a repeated texture.</param>
public sealed record PolygonMesh(Vector2[] Vertices, int[] Triangles, Vector2[] Uvs);

/// <summary>Cuts an outline into triangles: always the first corner that can be cut off without touching another.</summary>
public static class SaveThePiggyMeshGenerator
{
    private const float Nearly = 0.0001f, SmallestArea = 0.001f;

    /// <param name="vertices">May go around in either direction.</param>
    /// <param name="tileSize">The size of the texture.</param>
    public static PolygonMesh? GeneratePolygonMesh(List<Vector2>? vertices, Vector2 tileSize)
    {
        if (vertices is not { Count: >= 3 })
        {
            Log.Warning("[SaveThePiggyMeshGenerator] Invalid vertices - need at least 3 vertices to create a mesh");
            return null;
        }
        var corners = RemoveDuplicateVertices(vertices).ToArray();
        if (corners.Length != vertices.Count)
            Log.Info(
                $"[SaveThePiggyMeshGenerator] Removed {vertices.Count - corners.Length} duplicate vertices ({vertices.Count} → {corners.Length})");
        if (IsClockwise(corners))
        {
            Array.Reverse(corners);
            Log.Info("[SaveThePiggyMeshGenerator] Reversed CW vertices to CCW for triangulation");
        }
        if (tileSize.LengthSquared() < 1e-10f)
            tileSize = Vector2.One;
        // Seen from the front, triangles run clockwise.
        return new PolygonMesh(corners, [.. TriangulatePolygon(corners).Reverse()], [.. corners.Select(corner => corner / tileSize)]);
    }

    /// <summary>Returns the outline unchanged if too few corners would be left.</summary>
    public static List<Vector2> RemoveDuplicateVertices(List<Vector2> vertices)
    {
        List<Vector2> kept = [.. vertices.Where((vertex, i) => Vector2.Distance(vertex, vertices[(i + 1) % vertices.Count]) > Nearly)];
        if (kept.Count > 2)
            return kept;
        Log.Warning("[SaveThePiggyMeshGenerator] After removing duplicates, polygon has < 3 vertices");
        return vertices;
    }

    public static bool IsClockwise(IReadOnlyList<Vector2> vertices)
    {
        var area = 0f;
        for (var i = 0; i < vertices.Count; i++)
            area += Cross(vertices[i], vertices[(i + 1) % vertices.Count]);
        if (MathF.Abs(area) >= SmallestArea)
            return area < 0;
        Log.Warning("[SaveThePiggyMeshGenerator] Polygon has near-zero area - may be degenerate");
        return false;
    }

    /// <summary>The outline must run counter-clockwise. If it crosses itself, only a part is filled.</summary>
    public static int[] TriangulatePolygon(IReadOnlyList<Vector2> vertices)
    {
        List<int> remaining = [.. Enumerable.Range(0, vertices.Count)], triangles = [];
        while (remaining.Count > 3)
        {
            var ear = Enumerable.Range(0, remaining.Count).FirstOrDefault(place => IsEar(vertices, remaining, place), -1);
            if (ear < 0)
            {
                Log.Warning("[SaveThePiggyMeshGenerator] Failed to triangulate polygon - may be self-intersecting or have invalid geometry");
                return [.. triangles];
            }
            triangles.AddRange(CornerAt(remaining, ear));
            remaining.RemoveAt(ear);
        }
        return [.. triangles, .. remaining];
    }

    private static int[] CornerAt(List<int> remaining, int place) =>
        [remaining[(place - 1 + remaining.Count) % remaining.Count], remaining[place], remaining[(place + 1) % remaining.Count]];

    private static bool IsEar(IReadOnlyList<Vector2> vertices, List<int> remaining, int place)
    {
        var corner = CornerAt(remaining, place);
        var (a, b, c) = (vertices[corner[0]], vertices[corner[1]], vertices[corner[2]]);
        return Cross(b - a, c - a) > 0 && !ContainsAnyVertex(vertices, remaining, corner);
    }

    private static bool ContainsAnyVertex(IReadOnlyList<Vector2> vertices, List<int> remaining, int[] corner) =>
        remaining.Exists(
            other => !corner.Contains(other) && IsPointInTriangle(vertices[other], vertices[corner[0]], vertices[corner[1]], vertices[corner[2]]));

    /// <summary>Points on the edges count as inside.</summary>
    private static bool IsPointInTriangle(Vector2 point, Vector2 a, Vector2 b, Vector2 c)
    {
        var (first, second, third) = (Cross(b - a, point - a), Cross(c - b, point - b), Cross(a - c, point - c));
        return !(MathF.Min(first, MathF.Min(second, third)) < 0 && MathF.Max(first, MathF.Max(second, third)) > 0);
    }

    private static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;
}
