/*
 * Holds a mesh in buffers on the graphics card and draws copies of it in one call, with a place
 * and tint for each copy. The constructor uploads vertices and indices and records their layout in
 * a vertex array, which Draw then only has to enable. A mesh made for a number of quads keeps its
 * indices, while Fill replaces its corners before a Draw.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Nelvora.Engine.Boards;

/// <summary>The place and tint of one copy of a mesh: three rows of its matrix, and then the tint.</summary>
[StructLayout(LayoutKind.Sequential)]
internal readonly struct Instance(in Matrix4x4 m, Color tint)
{
    /// <summary>
    /// Each vector takes a column of the matrix, because System.Numerics keeps the translation in
    /// the fourth row. The move along each axis so ends up in W, which is where Height reads it.
    /// </summary>
    private readonly Vector4 _x = new(m.M11, m.M21, m.M31, m.M41);
    private readonly Vector4 _y = new(m.M12, m.M22, m.M32, m.M42);
    private readonly Vector4 _z = new(m.M13, m.M23, m.M33, m.M43);
    private readonly Vector4 _tint = new(tint.R, tint.G, tint.B, tint.A);

    public float Height => _y.W;
}

/// <summary>A mesh on the graphics card, drawn many times at once.</summary>
internal sealed unsafe class GpuMesh : IDisposable
{
    private readonly uint _array, _vertices, _indices;
    private int _count;
    private uint _instances;
    /// <summary>
    /// Stays 0 for a mesh made from MeshData, so only the constructor for quads leaves room for
    /// Fill.
    /// </summary>
    private readonly int _quads;
    private int _room;

    public int Triangles => _count / 3;

    public GpuMesh(MeshData mesh)
    {
        _count = mesh.Indices.Length;
        _array = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(_array);
        fixed (MeshVertex* data = mesh.Vertices)
            _vertices = Rlgl.LoadVertexBuffer(data, mesh.Vertices.Length * sizeof(MeshVertex), false);
        Describe(0, 3, Rlgl.FLOAT, normalized: false, sizeof(MeshVertex), 0);
        Describe(1, 3, Rlgl.FLOAT, normalized: false, sizeof(MeshVertex), 12);
        // Normalized, so a byte of 255 reaches the shader as 1.
        Describe(2, 4, Rlgl.UNSIGNED_BYTE, normalized: true, sizeof(MeshVertex), 24);
        fixed (ushort* data = mesh.Indices)
            _indices = Rlgl.LoadVertexBufferElement(data, mesh.Indices.Length * sizeof(ushort), false);
        Grow(8);
        Rlgl.DisableVertexArray();
    }

    /// <summary>A mesh for up to this many four-cornered pieces, which are filled in again in each frame.</summary>
    public GpuMesh(int quads) : this(new MeshData(new MeshVertex[quads * 4], [.. Enumerable.Range(0, quads).SelectMany(TrianglesOf)])) =>
        _quads = quads;

    /// <summary>The two triangles of a piece, by the numbers of its corners.</summary>
    private static IEnumerable<ushort> TrianglesOf(int quad) => ((int[])[0, 1, 2, 0, 2, 3]).Select(corner => (ushort)(quad * 4 + corner));

    public GpuMesh Fill(ReadOnlySpan<MeshVertex> corners)
    {
        corners = corners[..Math.Min(corners.Length, _quads * 4)];
        // Counts whole pieces only: 10 corners make 2 pieces, thus 12 indices.
        _count = corners.Length / 4 * 6;
        fixed (MeshVertex* data = corners)
            Rlgl.UpdateVertexBuffer(_vertices, data, corners.Length * sizeof(MeshVertex), 0);
        return this;
    }

    public void Draw(ReadOnlySpan<Instance> instances)
    {
        if (_count == 0)
            return;
        Rlgl.EnableVertexArray(_array);
        // Takes half as much again, so that slowly rising numbers do not need a new buffer each
        // time: 20 copies make room for 30.
        if (instances.Length > _room)
            Grow(instances.Length * 3 / 2);
        fixed (Instance* data = instances)
            Rlgl.UpdateVertexBuffer(_instances, data, instances.Length * sizeof(Instance), 0);
        Rlgl.DrawVertexArrayElementsInstanced(0, _count, null, instances.Length);
        Rlgl.DisableVertexArray();
    }

    public void Dispose()
    {
        Rlgl.UnloadVertexBuffer(_vertices);
        Rlgl.UnloadVertexBuffer(_indices);
        Rlgl.UnloadVertexBuffer(_instances);
        Rlgl.UnloadVertexArray(_array);
    }

    /// <summary>
    /// The vertex array must be enabled here, since it records the new buffer for slots 3 to 6. Old
    /// contents are lost, so Draw uploads after growing.
    /// </summary>
    private void Grow(int room)
    {
        if (_instances != 0)
            Rlgl.UnloadVertexBuffer(_instances);
        _room = room;
        _instances = Rlgl.LoadVertexBuffer(null, room * sizeof(Instance), true);
        for (uint i = 0; i < 4; i++)
        {
            Describe(3 + i, 4, Rlgl.FLOAT, normalized: false, sizeof(Instance), (int)i * 16);
            // Moves on once per copy instead of once per vertex.
            Rlgl.SetVertexAttributeDivisor(3 + i, 1);
        }
    }

    private static void Describe(uint slot, int parts, int type, bool normalized, int stride, int offset)
    {
        Rlgl.SetVertexAttribute(slot, parts, type, normalized, stride, offset);
        Rlgl.EnableVertexAttribute(slot);
    }
}
