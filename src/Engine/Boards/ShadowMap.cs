using System.Numerics;
using Nelvora.Engine.Drawing;
using Raylib_cs;

namespace Nelvora.Engine.Boards;

/// <summary>Stores how far the light reaches. While a new map is drawn in parts, the last one is used.</summary>
internal sealed class ShadowMap : IDisposable
{
    private Sheet _shown = new(), _next = new();

    public uint Texture => _shown.Texture;

    /// <summary>Leads from the world to the shown map: its width and height are 1, and so is the farthest that the light gets.</summary>
    public Matrix4x4 Lookup { get; private set; } = Matrix4x4.Identity;

    /// <summary>Draws into the next map. If a new one is begun, it is emptied first.</summary>
    public void Draw(int size, bool isBegun, Action draw) => DrawInto(_next, size, isBegun, draw);

    /// <summary>Draws into the map that is shown, or into the finished part of the next one.</summary>
    public void Mend(bool isShown, Action draw)
    {
        var sheet = isShown ? _shown : _next;
        if (sheet.Size == 0)
            return;
        OpenGl.DrawsOverAll = true;
        DrawInto(sheet, sheet.Size, isBegun: false, draw);
        OpenGl.DrawsOverAll = false;
    }

    private static void DrawInto(Sheet sheet, int size, bool isBegun, Action draw)
    {
        sheet.Open(size);
        Rlgl.Viewport(1, 1, size - 2, size * 2 - 2);
        Rlgl.EnableDepthTest();
        Rlgl.EnableDepthMask();
        if (isBegun)
            Rlgl.ClearScreenBuffers();
        Rlgl.EnableBackfaceCulling();
        Rlgl.SetCullFace(0);
        draw();
        Rlgl.SetCullFace(1);
        Rlgl.DisableDepthTest();
        Rlgl.DisableFramebuffer();
        Rlgl.Viewport(0, 0, Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
    }

    /// <summary>Uses the new map from now on, which is completely drawn.</summary>
    public void Show(Matrix4x4 view)
    {
        (_shown, _next) = (_next, _shown);
        var texel = 1f / _shown.Size;
        Lookup = view * Matrix4x4.CreateScale(0.5f - texel, 0.5f - texel / 2, 0.5f) * Matrix4x4.CreateTranslation(0.5f, 0.5f, 0.5f);
    }

    public void Dispose()
    {
        _shown.Dispose();
        _next.Dispose();
    }

    private sealed class Sheet : IDisposable
    {
        private uint _frame;

        public uint Texture { get; private set; }
        public int Size { get; private set; }

        public void Open(int size)
        {
            if (Size != size)
                Resize(size);
            Rlgl.EnableFramebuffer(_frame);
        }

        public void Dispose()
        {
            // Also deletes the texture.
            if (_frame != 0)
                Rlgl.UnloadFramebuffer(_frame);
        }

        private void Resize(int size)
        {
            Dispose();
            Size = size;
            _frame = Rlgl.LoadFramebuffer();
            Rlgl.EnableFramebuffer(_frame);
            Texture = Rlgl.LoadTextureDepth(size, size * 2, false);
            Rlgl.FramebufferAttach(_frame, Texture, FramebufferAttachType.Depth, FramebufferAttachTextureType.Texture2D, 0);
        }
    }
}
