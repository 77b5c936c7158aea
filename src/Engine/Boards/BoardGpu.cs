using System.Numerics;
using Raylib_cs;

namespace Nelvora.Engine.Boards;

/// <summary>Shaders, common meshes and the shadow map.</summary>
internal sealed class BoardGpu : IDisposable
{
    private uint _frame;
    private int _shadowSize;

    public BoardShader Items { get; } = new(BoardShader.Items);
    public BoardShader Floor { get; } = new(BoardShader.Floor);
    public BoardShader Hole { get; } = new(BoardShader.Hole);
    public BoardShader Rim { get; } = new(BoardShader.Rim);
    public BoardShader Water { get; } = new(BoardShader.Water);
    public BoardShader Blobs { get; } = new(BoardShader.Blobs);
    public BoardShader Puffs { get; } = new(BoardShader.Puffs);
    public BoardShader Trails { get; } = new(BoardShader.Trails);
    public BoardShader Depth { get; } = new(BoardShader.Depth);
    public uint ShadowTexture { get; private set; }

    /// <summary>From -1 to 1 on the ground.</summary>
    public GpuMesh Plane { get; } = new(new MeshBuilder().Flat([new(-1, -1), new(1, -1), new(1, 1), new(-1, 1)], Color.White).Build());

    /// <summary>The inside of the hole, for a radius of 1.</summary>
    public GpuMesh Tube { get; } = new(TubeMesh());

    /// <summary>Wider than the rim, whose edges are soft.</summary>
    public GpuMesh Ring { get; } = new(RingMesh(0.94f, 1.17f));

    public unsafe void DrawIntoShadows(int size, Action draw)
    {
        if (_shadowSize != size)
            Resize(size);
        Rlgl.EnableFramebuffer(_frame);
        Rlgl.Viewport(0, 0, size, size * 2);
        Rlgl.EnableDepthTest();
        Rlgl.EnableDepthMask();
        Rlgl.ClearScreenBuffers();
        Rlgl.EnableBackfaceCulling();
        Rlgl.SetCullFace(0);
        draw();
        Rlgl.SetCullFace(1);
        Rlgl.DisableDepthTest();
        Rlgl.DisableFramebuffer();
        Rlgl.Viewport(0, 0, Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
    }

    public void Dispose()
    {
        foreach (var shader in (BoardShader[])[Items, Floor, Hole, Rim, Water, Blobs, Puffs, Trails, Depth])
            shader.Dispose();
        Plane.Dispose();
        Tube.Dispose();
        Ring.Dispose();
        if (_frame != 0)
            Rlgl.UnloadFramebuffer(_frame);
    }

    private void Resize(int size)
    {
        if (_frame != 0)
            Rlgl.UnloadFramebuffer(_frame);
        _shadowSize = size;
        _frame = Rlgl.LoadFramebuffer();
        Rlgl.EnableFramebuffer(_frame);
        ShadowTexture = Rlgl.LoadTextureDepth(size, size * 2, false);
        Rlgl.FramebufferAttach(_frame, ShadowTexture, FramebufferAttachType.Depth, FramebufferAttachTextureType.Texture2D, 0);
        Rlgl.DisableFramebuffer();
    }

    private static MeshData TubeMesh()
    {
        var builder = new MeshBuilder();
        // From above to below, so that its faces look inwards.
        builder.Lathe([new(1, 0.01f), new(1, -0.8f), new(1, -2.5f), new(0, -2.5f)], Color.White, 48);
        return builder.Build();
    }

    private static MeshData RingMesh(float inner, float outer) =>
        new MeshBuilder().Lathe([new Vector2(outer, 0), new Vector2(inner, 0)], Color.White, 64).Build();
}
