/*
 * Draws a frame's textured quads from one vertex buffer that is refilled on each draw and one
 * index buffer that is written once. Two shaders share a vertex stage: one for quads that use a
 * mask or grey, the other for plain ones. The constructor fixes the capacity, so a draw may not
 * bring more vertices than that. The public Draw uploads vertices and uniforms, then walks the
 * texture calls, and its private overload splits each call wherever the kind of quad changes.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Nelvora.Engine.Drawing;

/// <summary>The canvas's buffers and shader on the graphics card.</summary>
internal sealed unsafe class GpuBuffers : IDisposable
{
    private readonly Shader _shader, _plain;
    private readonly int _screen, _plainScreen, _turns, _places, _shapes;
    private readonly uint _array, _vertices, _indices;

    public GpuBuffers(int vertexCount)
    {
        _shader = Raylib.LoadShaderFromMemory(ShaderFile.Read("canvas.vert"), ShaderFile.Read("canvas.frag"));
        _plain = Raylib.LoadShaderFromMemory(ShaderFile.Read("canvas.vert"), ShaderFile.Read("canvasPlain.frag"));
        _screen = Raylib.GetShaderLocation(_shader, "screen");
        _plainScreen = Raylib.GetShaderLocation(_plain, "screen");
        _turns = Raylib.GetShaderLocation(_shader, "maskTurns");
        _places = Raylib.GetShaderLocation(_shader, "maskPlaces");
        _shapes = Raylib.GetShaderLocation(_shader, "maskShapes");
        _array = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(_array);
        var stride = Marshal.SizeOf<Vertex>();
        _vertices = Rlgl.LoadVertexBuffer(null, vertexCount * stride, true);
        // The offsets must follow the fields of Vertex: two floats at 0, two at 8, four colour
        // bytes at 16 scaled to 0..1, and four bytes at 20 that reach the shader as 0..255.
        Describe(0, 2, Rlgl.FLOAT, normalized: false, stride, 0);
        Describe(1, 2, Rlgl.FLOAT, normalized: false, stride, 8);
        Describe(2, 4, Rlgl.UNSIGNED_BYTE, normalized: true, stride, 16);
        Describe(3, 4, Rlgl.UNSIGNED_BYTE, normalized: false, stride, 20);
        // The vertex array remembers the index buffer bound while it is enabled, so this has to
        // come before it is disabled.
        var indices = IndicesFor(vertexCount / 4);
        fixed (ushort* data = indices)
            _indices = Rlgl.LoadVertexBufferElement(data, indices.Length * sizeof(ushort), false);
        Rlgl.DisableVertexArray();
    }

    public void Draw(
        Span<Vertex> vertices, List<(uint Texture, int First)> calls, Vector2 screen, Vector4[] turns, Vector4[] places, Vector4[] shapes)
    {
        // Sends out what raylib has collected so far, so that it lands beneath these quads and
        // under its own state.
        Rlgl.DrawRenderBatchActive();
        Rlgl.DisableDepthTest();
        Rlgl.DisableBackfaceCulling();
        Raylib.BeginBlendMode(BlendMode.AlphaPremultiply);
        fixed (Vertex* data = vertices)
            Rlgl.UpdateVertexBuffer(_vertices, data, vertices.Length * sizeof(Vertex), 0);
        // A uniform goes to the shader enabled at that moment, so each one is enabled before its
        // values are set.
        Rlgl.EnableShader(_plain.Id);
        Rlgl.SetUniform(_plainScreen, &screen, (int)ShaderUniformDataType.Vec2, 1);
        Rlgl.EnableShader(_shader.Id);
        Rlgl.SetUniform(_screen, &screen, (int)ShaderUniformDataType.Vec2, 1);
        Set(_turns, turns);
        Set(_places, places);
        Set(_shapes, shapes);
        Rlgl.EnableVertexArray(_array);
        Rlgl.ActiveTextureSlot(0);
        for (var i = 0; i < calls.Count; i++)
        {
            Rlgl.EnableTexture(calls[i].Texture);
            // A call ends where the next begins, the last at the final quad: with 60 vertices and
            // calls from 0 and 10, they cover quads 0 to 9 and 10 to 14.
            Draw(vertices, calls[i].First, i + 1 < calls.Count ? calls[i + 1].First : vertices.Length / 4);
        }
        Rlgl.DisableVertexArray();
        Rlgl.DisableTexture();
        Rlgl.DisableShader();
        Raylib.EndBlendMode();
        Rlgl.EnableBackfaceCulling();
    }

    /// <summary>Draws neighbouring quads of the same kind with one call.</summary>
    private void Draw(Span<Vertex> vertices, int first, int end)
    {
        for (var next = first; first < end; first = next)
        {
            var isPlain = IsPlain(vertices[first * 4]);
            while (++next < end && IsPlain(vertices[next * 4]) == isPlain)
            {
            }
            Rlgl.EnableShader(isPlain ? _plain.Id : _shader.Id);
            Rlgl.DrawVertexArrayElements(first * 6, (next - first) * 6, null);
        }
    }

    /// <summary>
    /// The first corner speaks for its quad, since Brush gives all four the same masks and grey.
    /// </summary>
    private static bool IsPlain(in Vertex vertex) => (vertex.MaskA | vertex.MaskB | vertex.Grey) == 0;

    public void Dispose()
    {
        Rlgl.UnloadVertexBuffer(_vertices);
        Rlgl.UnloadVertexBuffer(_indices);
        Rlgl.UnloadVertexArray(_array);
        Raylib.UnloadShader(_shader);
        Raylib.UnloadShader(_plain);
    }

    private static void Describe(uint slot, int parts, int type, bool normalized, int stride, int offset)
    {
        Rlgl.SetVertexAttribute(slot, parts, type, normalized, stride, offset);
        Rlgl.EnableVertexAttribute(slot);
    }

    private static void Set(int location, Vector4[] values)
    {
        fixed (Vector4* data = values)
            Rlgl.SetUniform(location, data, (int)ShaderUniformDataType.Vec4, values.Length);
    }

    private static ushort[] IndicesFor(int quads)
    {
        var indices = new ushort[quads * 6];
        ReadOnlySpan<int> corners = [0, 1, 2, 0, 2, 3];
        // Index 10 lies in quad 1 at corner 2, giving 4 + 2 = 6. As ushort, indices reach 16384
        // quads at most.
        for (var i = 0; i < indices.Length; i++)
            indices[i] = (ushort)(i / 6 * 4 + corners[i % 6]);
        return indices;
    }
}
