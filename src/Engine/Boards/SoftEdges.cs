using System.Numerics;
using Nelvora.Engine.Drawing;
using Raylib_cs;

namespace Nelvora.Engine.Boards;

/// <summary>Smooths the edges in the board's finished picture. Without a graphics card that costs far less than finer drawing.</summary>
internal sealed class SoftEdges : IDisposable
{
    /// <summary>Where the light changes much from one corner of a pixel to the other, it takes from its neighbours along the edge.</summary>
    private const string Fragment = """
        #version 330
        in vec2 fragTexCoord;
        uniform sampler2D texture0;
        out vec4 result;
        vec3 at(vec2 place) { return texture(texture0, place).rgb; }
        float light(vec3 color) { return dot(color, vec3(0.299, 0.587, 0.114)); }
        float lightAt(ivec2 pixel) { return light(texelFetch(texture0, pixel, 0).rgb); }
        void main() {
            vec2 size = vec2(textureSize(texture0, 0));
            ivec2 here = ivec2(fragTexCoord * size);
            vec3 middle = MIDDLE;
            float a = lightAt(here + ivec2(-1, 1)), b = lightAt(here + ivec2(1, 1)), c = lightAt(here - ivec2(1, 1)), d = lightAt(here + ivec2(1, -1)), m = light(middle);
            float darkest = min(m, min(min(a, b), min(c, d))), brightest = max(m, max(max(a, b), max(c, d)));
            result = vec4(middle, 1.0);
            if (brightest - darkest < max(0.06, brightest * 0.125))
                return;
            vec2 way = vec2(c + d - a - b, a + c - b - d);
            float least = max((a + b + c + d) * 0.03125, 0.0078125);
            way = clamp(way / (min(abs(way.x), abs(way.y)) + least), -8.0, 8.0) / size;
            vec3 near = 0.5 * (at(fragTexCoord - way / 6.0) + at(fragTexCoord + way / 6.0));
            vec3 far = 0.5 * near + 0.25 * (at(fragTexCoord - way * 0.5) + at(fragTexCoord + way * 0.5));
            float found = light(far);
            result.rgb = found < darkest || found > brightest ? near : far;
        }
        """;

    private readonly Shader _exact = Load("texelFetch(texture0, here, 0).rgb");

    /// <summary>For a coarser picture: its pixels would be seen.</summary>
    private Shader? _stretched;
    private RenderPicture? _picture;

    public void Draw(Vector2 size, Action draw)
    {
        size = Vector2.Round(size);
        if (_picture?.Size != size)
        {
            _picture?.Dispose();
            _picture = new RenderPicture((int)size.X, (int)size.Y);
        }
        _picture.DrawInto(() =>
        {
            Raylib.ClearBackground(Raylib_cs.Color.Black);
            draw();
        });
        var screen = new Vector2(Raylib.GetScreenWidth(), Raylib.GetScreenHeight());
        Raylib.BeginShaderMode(size.X >= screen.X ? _exact : _stretched ??= Load("at(fragTexCoord)"));
        _picture.Show(screen);
        Raylib.EndShaderMode();
    }

    public void Dispose()
    {
        _picture?.Dispose();
        Raylib.UnloadShader(_exact);
        if (_stretched is { } stretched)
            Raylib.UnloadShader(stretched);
    }

    private static Shader Load(string middle) => Raylib.LoadShaderFromMemory(null, Fragment.Replace("MIDDLE", middle));
}
