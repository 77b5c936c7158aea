using System.Numerics;
using Nelvora.Engine.Drawing;
using Raylib_cs;

namespace Nelvora.Engine.Boards;

/// <summary>Smooths the edges in the board's finished picture. Without a graphics card that costs far less than finer drawing.</summary>
internal sealed class SoftEdges : IDisposable
{
    /// <summary>Where the light changes strongly across a pixel, the pixel takes some from its neighbours along the edge.</summary>
    private const string Fragment = """
        #version 330
        in vec2 fragTexCoord;
        uniform sampler2D texture0;
        uniform vec2 last;
        out vec4 result;
        vec2 size = vec2(textureSize(texture0, 0)), place = fragTexCoord * size;
        vec3 at(vec2 pixel) { return texture(texture0, clamp(pixel, vec2(0.5), last + 0.5) / size).rgb; }
        float light(vec3 color) { return dot(color, vec3(0.299, 0.587, 0.114)); }
        float lightAt(ivec2 pixel) { return light(texelFetch(texture0, min(pixel, ivec2(last)), 0).rgb); }
        void main() {
            ivec2 here = ivec2(place);
            vec3 middle = MIDDLE;
            float a = lightAt(here + ivec2(-1, 1)), b = lightAt(here + ivec2(1, 1)), c = lightAt(here - ivec2(1, 1)), d = lightAt(here + ivec2(1, -1)), m = light(middle);
            float darkest = min(m, min(min(a, b), min(c, d))), brightest = max(m, max(max(a, b), max(c, d)));
            result = vec4(middle, 1.0);
            if (brightest - darkest < max(0.06, brightest * 0.125))
                return;
            vec2 way = vec2(c + d - a - b, a + c - b - d);
            float least = max((a + b + c + d) * 0.03125, 0.0078125);
            way = clamp(way / (min(abs(way.x), abs(way.y)) + least), -8.0, 8.0);
            vec3 along = 0.5 * (at(place - way * 0.25) + at(place + way * 0.25));
            float found = light(along);
            // An edge changes at most by half. A larger change means a dot, which would become a cross.
            if (abs(found - m) > 0.6 * (brightest - darkest))
                result.rgb = mix(middle, along, 0.2);
            else
                result.rgb = found < darkest || found > brightest ? 0.5 * (along + middle) : along;
        }
        """;

    private const string Exact = "texelFetch(texture0, here, 0).rgb";

    /// <summary>A coarser picture isn't blurred by its enlargement: from one of its pixels to the next it passes quickly.</summary>
    private const string Stretched = "at(floor(place - 0.5) + 0.5 + clamp((fract(place - 0.5) - 0.5) * 1.8 + 0.5, 0.0, 1.0))";

    private readonly Filter _exact = new(Exact), _stretched = new(Stretched);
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

    private sealed class Filter(string middle) : IDisposable
    {
        private readonly Shader _shader = Raylib.LoadShaderFromMemory(null, Fragment.Replace("MIDDLE", middle));

        /// <summary>Beyond the last pixel, there is still an older picture.</summary>
        public void Begin(Vector2 last)
        {
            Raylib.SetShaderValue(_shader, Raylib.GetShaderLocation(_shader, "last"), last, ShaderUniformDataType.Vec2);
            Raylib.BeginShaderMode(_shader);
        }

        public void Dispose() => Raylib.UnloadShader(_shader);
    }
}
