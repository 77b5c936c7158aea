using System.Numerics;

namespace Nelvora.Engine.Boards;

/// <summary>
/// Builds meshes from simple bodies. Edges become smooth or hard by themselves: faces that meet at a flat angle share their light.
/// </summary>
public sealed partial class MeshBuilder
{
    private readonly List<(Vector3 A, Vector3 B, Vector3 C, uint ColorA, uint ColorB, uint ColorC, float Crease)> _triangles = [];
    private Matrix4x4 _place = Matrix4x4.Identity;
    private bool _isMirrored;

    /// <summary>Faces that meet at a larger angle, in degrees, keep an edge between them.</summary>
    public float Crease { get; set; } = 42;

    /// <summary>
    /// Below 1 fewer segments all round, to be sooner done; above it more, and outlines as curves, for what is looked at from near.
    /// </summary>
    public float Detail { get; init; } = 1;

    /// <summary>Sets the place of the next bodies: rotated by degrees about x, y and z, and then moved.</summary>
    public MeshBuilder At(Vector3 position, Vector3 degrees = default, Vector3? scale = null)
    {
        _place = Matrix4x4.CreateScale(scale ?? Vector3.One) * Matrix4x4.CreateFromQuaternion(Scenes.Angles.Turn(degrees))
            * Matrix4x4.CreateTranslation(position);
        _isMirrored = _place.GetDeterminant() < 0;
        return this;
    }

    public MeshBuilder At(float x, float y, float z) => At(new Vector3(x, y, z));

    public void Triangle(Vector3 a, Vector3 b, Vector3 c, uint color) => Triangle(a, b, c, color, color, color);

    public void Triangle(Vector3 a, Vector3 b, Vector3 c, uint colorA, uint colorB, uint colorC)
    {
        a = Vector3.Transform(a, _place);
        b = Vector3.Transform(b, _place);
        c = Vector3.Transform(c, _place);
        if (Vector3.Cross(b - a, c - a).LengthSquared() < 1e-14f)
            return;
        if (_isMirrored)
            (b, c, colorB, colorC) = (c, b, colorC, colorB);
        _triangles.Add((a, b, c, colorA, colorB, colorC, MathF.Cos(Crease * MathF.PI / 180)));
    }

    public void Quad(Vector3 a, Vector3 b, Vector3 c, Vector3 d, uint color)
    {
        Triangle(a, b, c, color);
        Triangle(a, c, d, color);
    }

    /// <summary>Everything so far as one mesh.</summary>
    public MeshData Build()
    {
        var corners = new Dictionary<(int, int, int), List<(Vector3 Normal, float Weight)>>();
        foreach (var triangle in _triangles)
        {
            var normal = Vector3.Cross(triangle.B - triangle.A, triangle.C - triangle.A);
            var weight = normal.Length();
            foreach (var corner in (Vector3[])[triangle.A, triangle.B, triangle.C])
            {
                if (!corners.TryGetValue(Key(corner), out var list))
                    corners.Add(Key(corner), list = []);
                list.Add((normal / weight, weight));
            }
        }
        return Weld(corners);
    }

    private MeshData Weld(Dictionary<(int, int, int), List<(Vector3 Normal, float Weight)>> corners)
    {
        var vertices = new List<MeshVertex>();
        var known = new Dictionary<MeshVertex, ushort>();
        var indices = new List<ushort>(_triangles.Count * 3);
        foreach (var (a, b, c, colorA, colorB, colorC, crease) in _triangles)
        {
            var normal = Vector3.Normalize(Vector3.Cross(b - a, c - a));
            foreach (var (corner, color) in ((Vector3, uint)[])[(a, colorA), (b, colorB), (c, colorC)])
            {
                var vertex = new MeshVertex(corner, Rounded(Smooth(corners[Key(corner)], normal, crease)), color);
                if (!known.TryGetValue(vertex, out var index))
                {
                    if (vertices.Count > ushort.MaxValue)
                        throw new InvalidOperationException("a mesh holds 65,536 corners at most: make two of it");
                    known.Add(vertex, index = (ushort)vertices.Count);
                    vertices.Add(vertex);
                }
                indices.Add(index);
            }
        }
        return new MeshData([.. vertices], [.. indices]);
    }

    private static Vector3 Smooth(List<(Vector3 Normal, float Weight)> faces, Vector3 own, float crease)
    {
        var sum = Vector3.Zero;
        foreach (var (normal, weight) in faces)
        {
            if (Vector3.Dot(normal, own) >= crease)
                sum += normal * weight;
        }
        return sum.LengthSquared() > 1e-12f ? Vector3.Normalize(sum) : own;
    }

    private static Vector3 Rounded(Vector3 v) => new(MathF.Round(v.X, 3), MathF.Round(v.Y, 3), MathF.Round(v.Z, 3));
    internal static (int, int, int) Key(Vector3 v) => ((int)MathF.Round(v.X * 2000), (int)MathF.Round(v.Y * 2000), (int)MathF.Round(v.Z * 2000));
    private int Segments(int count) => Math.Max((int)(count * Detail), 3);
}
