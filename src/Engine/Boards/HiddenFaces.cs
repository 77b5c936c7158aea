/*
 * Draws a mesh without perspective from 24 directions into a small depth grid and keeps the
 * triangles that were seen at least once. Remove starts the work through the constructor, which
 * calls LookAlong for each direction. There, Fill enters the triangles into the grid, and then the
 * nearest ones, and those whose middle is not covered, are marked. The grid and the projected
 * corners are reused for each direction, while the marks add up.
 */
using System.Numerics;

namespace Nelvora.Engine.Boards;

/// <summary>Finds the faces of a mesh that are never visible. Bodies are put into each other, so much of each is hidden inside the next.</summary>
internal sealed class HiddenFaces
{
    private const int Directions = 24, Size = 96;

    private readonly MeshData _mesh;
    private readonly Vector3[] _seen;
    private readonly bool[] _isVisible;
    private readonly float[] _depths = new float[Size * Size];
    private readonly int[] _nearest = new int[Size * Size];

    private HiddenFaces(MeshData mesh, float lowest)
    {
        _mesh = mesh;
        _seen = new Vector3[mesh.Vertices.Length];
        _isVisible = new bool[mesh.Indices.Length / 3];
        for (var i = 0; i < Directions; i++)
        {
            // Evenly over a ball, from right above down to the lowest.
            var height = 1 - (i + 0.5f) / Directions * (1 - lowest);
            // The golden angle in radians, about 137.5 degrees, keeps successive directions from
            // lining up above each other.
            var (sin, cos) = MathF.SinCos(i * 2.39996f);
            var side = MathF.Sqrt(1 - height * height);
            LookAlong(new Vector3(cos * side, -height, sin * side));
        }
    }

    /// <param name="lowest">How low players look from, from 1 (right above) to -1 (right below).</param>
    public static MeshData Remove(MeshData mesh, float lowest = -1)
    {
        var faces = new HiddenFaces(mesh, lowest);
        // Three indices make a triangle, so corners 6 to 8 ask for triangle 2. The vertices stay
        // as they are, so the indices remain valid.
        return new MeshData(mesh.Vertices, [.. mesh.Indices.Where((_, corner) => faces._isVisible[corner / 3])]);
    }

    private void LookAlong(Vector3 way)
    {
        var box = _mesh.Bounds;
        // A cross product with a nearly parallel axis would have almost no length, so steep
        // directions use x instead of y.
        var right = Vector3.Normalize(Vector3.Cross(way, MathF.Abs(way.Y) > 0.9f ? Vector3.UnitX : Vector3.UnitY));
        // The box's diagonal is scaled to 94, so around the centre at 48 each point falls between
        // 1 and 95, inside the grid from any direction.
        var (up, scale) = (Vector3.Cross(right, way), (Size - 2) / box.Size.Length());
        for (var i = 0; i < _seen.Length; i++)
        {
            var place = _mesh.Vertices[i].Position - box.Center;
            _seen[i] = new Vector3(
                Vector3.Dot(place, right) * scale + Size / 2f, Vector3.Dot(place, up) * scale + Size / 2f, Vector3.Dot(place, way) * scale);
        }
        Array.Fill(_depths, float.MaxValue);
        Array.Fill(_nearest, -1);
        for (var triangle = 0; triangle < _isVisible.Length; triangle++)
            Fill(triangle);
        foreach (var triangle in _nearest)
        {
            if (triangle >= 0)
                _isVisible[triangle] = true;
        }
        // Needs the finished grid, as a triangle filled later may still cover the middle.
        for (var triangle = 0; triangle < _isVisible.Length; triangle++)
            _isVisible[triangle] |= IsMiddleSeen(triangle);
    }

    private (Vector3 A, Vector3 B, Vector3 C, float Area) Corners(int triangle)
    {
        var (a, b, c) = (_seen[_mesh.Indices[triangle * 3]], _seen[_mesh.Indices[triangle * 3 + 1]], _seen[_mesh.Indices[triangle * 3 + 2]]);
        return (a, b, c, Side(a, b, c));
    }

    /// <summary>Triangles that face away have no area.</summary>
    private static float Side(Vector3 a, Vector3 b, Vector3 c) => (b.X - a.X) * (c.Y - a.Y) - (b.Y - a.Y) * (c.X - a.X);

    private void Fill(int triangle)
    {
        var (a, b, c, area) = Corners(triangle);
        // A negative area means seen from behind. Such a triangle is not marked and does not hide
        // others either.
        if (area <= 1e-6f)
            return;
        var (min, max) = (Vector3.Min(a, Vector3.Min(b, c)), Vector3.Max(a, Vector3.Max(b, c)));
        for (var y = (int)MathF.Ceiling(min.Y); y <= max.Y; y++)
        {
            for (var x = (int)MathF.Ceiling(min.X); x <= max.X; x++)
            {
                var point = new Vector3(x, y, 0);
                var (toA, toB, toC) = (Side(b, c, point), Side(c, a, point), Side(a, b, point));
                if (toA < 0 || toB < 0 || toC < 0)
                    continue;
                // The three partial areas add up to the whole, so they weigh the depths of the
                // corners. Smaller is nearer.
                var depth = (toA * a.Z + toB * b.Z + toC * c.Z) / area;
                if (depth < _depths[y * Size + x])
                {
                    _depths[y * Size + x] = depth;
                    _nearest[y * Size + x] = triangle;
                }
            }
        }
    }

    /// <summary>Checks the middle of a triangle, since small ones may be between the tested points.</summary>
    private bool IsMiddleSeen(int triangle)
    {
        var (a, b, c, area) = Corners(triangle);
        var middle = (a + b + c) / 3;
        // Depth has the same scale as the grid, so 0.5 is half a grid step. It lets a triangle
        // pass despite the rounding of its middle to a grid point.
        return area > 1e-6f && middle.Z < _depths[(int)MathF.Round(middle.Y) * Size + (int)MathF.Round(middle.X)] + 0.5f;
    }
}
