using System.Diagnostics;
using System.Numerics;
using System.Runtime.InteropServices;

namespace Nelvora.Engine.Drawing;

[StructLayout(LayoutKind.Sequential)]
public struct Vertex
{
    /// <summary>The place in pixels from the lower left corner.</summary>
    public Vector2 Position;
    public Vector2 Texture;

    /// <summary>Premultiplied; alpha 0 adds light.</summary>
    public uint Color;

    /// <summary>Two masks, grey share, unused.</summary>
    public byte MaskA, MaskB, Grey, Unused;
}

/// <summary>Collects quads and draws them with one shader; a new texture starts a new draw call.</summary>
public sealed class QuadBatch(bool hasWindow) : IDisposable
{
    private const int MostQuads = 16383, MostMasks = 64;

    private readonly Vertex[] _vertices = new Vertex[MostQuads * 4];
    private readonly List<(uint Texture, int First)> _calls = new(64);
    private readonly Vector4[] _maskTurns = new Vector4[MostMasks], _maskPlaces = new Vector4[MostMasks], _maskShapes = new Vector4[MostMasks];
    private GpuBuffers? _buffers;
    private int _quads, _masks = 1;
    private Vector2 _screen;

    /// <summary>The number of draw calls in the last frame.</summary>
    public int DrawCalls { get; private set; }
    public int QuadsDrawn { get; private set; }
    internal TimeSpan FlushTime { get; private set; }

    public void Begin(Vector2 screen)
    {
        _screen = screen;
        DrawCalls = 0;
        QuadsDrawn = 0;
        FlushTime = TimeSpan.Zero;
        Reset();
    }

    /// <summary>Continues on a target of another size. Flush the earlier quads first.</summary>
    internal void SetScreen(Vector2 size) => _screen = size;

    public Span<Vertex> Quad(uint texture)
    {
        if (_quads == MostQuads)
            Flush(keepMasks: true);
        if (_calls.Count == 0 || _calls[^1].Texture != texture)
            _calls.Add((texture, _quads));
        return _vertices.AsSpan(_quads++ * 4, 4);
    }

    /// <summary>
    /// A rounded rectangle outside of which nothing is seen; in a window, nothing inside. The matrix leads from its
    /// own space, around its middle, to pixels.
    /// </summary>
    public byte PushMask(Matrix3x2 toScreen, Vector2 halfSize, float radius, bool isWindow = false, float softness = 0)
    {
        if (_masks == MostMasks)
            Flush(keepMasks: false);
        if (!Matrix3x2.Invert(toScreen, out var inverse))
            return 0;
        _maskTurns[_masks] = new Vector4(inverse.M11, inverse.M21, inverse.M12, inverse.M22);
        _maskPlaces[_masks] = new Vector4(toScreen.M31, toScreen.M32, halfSize.X, halfSize.Y);
        // An edge is never sharper than a pixel.
        var steepness = MathF.Min(MathF.Sqrt(MathF.Abs(toScreen.GetDeterminant())), softness > 0 ? 1 / softness : float.MaxValue);
        _maskShapes[_masks] = new Vector4(MathF.Min(radius, MathF.Min(halfSize.X, halfSize.Y)), steepness, isWindow ? 1 : 0, 0);
        return (byte)_masks++;
    }

    /// <summary>Resets the masks, which are no longer needed.</summary>
    internal void EndCanvas()
    {
        if (_masks > MostMasks / 2)
            Flush(keepMasks: false);
    }

    /// <summary>Draws everything collected so far, so that something else can be drawn over it.</summary>
    public void Flush() => Flush(keepMasks: true);

    public void Dispose() => _buffers?.Dispose();

    internal GpuBuffers Prepare() => _buffers ??= new GpuBuffers(_vertices.Length);

    private void Flush(bool keepMasks)
    {
        QuadsDrawn += _quads;
        DrawCalls += _calls.Count;
        var start = Stopwatch.GetTimestamp();
        if (_quads > 0 && hasWindow)
            Prepare().Draw(_vertices.AsSpan(0, _quads * 4), _calls, _screen, _maskTurns, _maskPlaces, _maskShapes);
        FlushTime += Stopwatch.GetElapsedTime(start);
        var masks = _masks;
        Reset();
        if (keepMasks)
            _masks = masks;
    }

    private void Reset()
    {
        _quads = 0;
        _masks = 1;
        _calls.Clear();
    }
}
