using System.Numerics;
using Nelvora.Engine.Drawing;
using Raylib_cs;

namespace Nelvora.Engine.Boards;

/// <summary>Smooths the edges in the board's finished picture. Without a graphics card that costs far less than finer drawing.</summary>
internal sealed class SoftEdges : IDisposable
{
    private readonly Filter _exact = new(null), _stretched = new("STRETCHED");
    private RenderPicture? _picture;
    private bool _isWarm;

    /// <summary>With a share below 1, a smaller picture is drawn and enlarged. The share may change from frame to frame.</summary>
    public void Draw(Vector2 size, float share, Action draw)
    {
        if (_picture?.Size != size)
        {
            _picture?.Dispose();
            _picture = new RenderPicture((int)size.X, (int)size.Y);
        }
        var part = Vector2.Round(size * share);
        _picture.DrawInto(() =>
        {
            Raylib.ClearBackground(Raylib_cs.Color.Black);
            Rlgl.Viewport(0, 0, (int)part.X, (int)part.Y);
            draw();
        });
        // The driver compiles each at its first use: behind a curtain, not when the machine is found too slow.
        if (!_isWarm)
            Show(_stretched, part);
        _isWarm = true;
        Show(share < 1 ? _stretched : _exact, part);
    }

    /// <summary>Smooths the picture like a graphics card, for pictures that are saved. Too slow for moving ones.</summary>
    public static void DrawFinely(Vector2 size, Action draw)
    {
        using var picture = new RenderPicture((int)size.X * 2, (int)size.Y * 2);
        picture.DrawInto(() =>
        {
            Raylib.ClearBackground(Raylib_cs.Color.Black);
            draw();
        });
        picture.Show(new Vector2(Raylib.GetScreenWidth(), Raylib.GetScreenHeight()), picture.Size);
        Rlgl.DrawRenderBatchActive();
    }

    private void Show(Filter filter, Vector2 part)
    {
        filter.Begin(part - Vector2.One);
        _picture!.Show(new Vector2(Raylib.GetScreenWidth(), Raylib.GetScreenHeight()), part);
        Raylib.EndShaderMode();
    }

    public void Dispose()
    {
        _picture?.Dispose();
        _exact.Dispose();
        _stretched.Dispose();
    }

    private sealed class Filter(string? defined) : IDisposable
    {
        private readonly Shader _shader = Raylib.LoadShaderFromMemory(null, ShaderFile.Read("softEdges.frag", defined));

        /// <summary>Beyond the last pixel, there is still an older picture.</summary>
        public void Begin(Vector2 last)
        {
            Raylib.SetShaderValue(_shader, Raylib.GetShaderLocation(_shader, "last"), last, ShaderUniformDataType.Vec2);
            Raylib.BeginShaderMode(_shader);
        }

        public void Dispose() => Raylib.UnloadShader(_shader);
    }
}
