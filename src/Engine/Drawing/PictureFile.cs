using System.Globalization;
using System.Numerics;
using System.Text;
using System.Text.RegularExpressions;
using Nelvora.Engine.Hosting;
using SkiaSharp;
using Svg.Skia;

namespace Nelvora.Engine.Drawing;

/// <summary>Reads pictures from files. Any thread may do it; they are drawn when they are first seen.</summary>
public static partial class PictureFile
{
    private const float SvgHeight = 400;
    private const int LargestSide = 8192, Large = 16_000;

    /// <summary>Marks an .svg that shows a direction, such as an arrow.</summary>
    private const string Points = "class=\"points\"";

    /// <summary>Reads a picture. The ending of the name tells its format: .svg, .png, .jpg or .webp.</summary>
    public static Sprite Read(string name, byte[] file)
    {
        if (Path.GetExtension(name) != ".svg")
            return ReadPixels(name, file);
        var svg = Encoding.UTF8.GetString(file);
        var (size, draw) = Read(name, svg, SvgHeight);
        return new Sprite(name, size, 0, default, draw) { Stays = ShowsThing(svg) };
    }

    /// <summary>Recognises the format by the file's content, not by its name.</summary>
    public static Sprite ReadPixels(string name, byte[] file)
    {
        using var codec = SKCodec.Create(new MemoryStream(file)) ?? throw new BadInputException($"the picture {name} can't be read");
        if (Math.Max(codec.Info.Width, codec.Info.Height) > LargestSide)
            throw new BadInputException($"the picture {name} is too large: {codec.Info.Width} x {codec.Info.Height}");
        using var encoded = SKImage.FromEncodedData(file);
        var image = encoded?.ToRasterImage(ensurePixelData: true) ?? throw new BadInputException($"the picture {name} can't be read");
        var smooth = new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear);
        return new Sprite(name, new Vector2(image.Width, image.Height), 0, default, canvas => canvas.DrawImage(image, 0, 0, smooth)) { Stays = true };
    }

    /// <summary>
    /// Creates a picture whose size is known at once. The rest is only read when it is first drawn, since
    /// many pictures of a screen are never visible.
    /// </summary>
    internal static Sprite ReadWhenSeen(string name, string svg, float height, Vector4 border = default)
    {
        var (size, draw) = Frame().Match(svg) is { Success: true } frame
            ? (new Vector2(height * Number(frame.Groups[1]) / Number(frame.Groups[2]), height), DrawLater(name, svg, height))
            : Read(name, svg, height);
        return new Sprite(name, size, 0, border, draw) { Stays = ShowsThing(svg) };
    }

    private static Action<SKCanvas> DrawLater(string name, string svg, float height)
    {
        var draw = new Lazy<Action<SKCanvas>>(() => Read(name, svg, height).Draw);
        // Read large pictures on another thread, since they would stop the game for some frames.
        if (svg.Length > Large)
            Task.Run(() => draw.Value).Forget();
        return canvas => draw.Value(canvas);
    }

    internal static (Vector2 Size, Action<SKCanvas> Draw) Read(string name, string svg, float height)
    {
        using var reader = new SKSvg();
        var picture = reader.FromSvg(SoftLight.Paint(svg)) ?? throw new BadInputException($"the picture {name} is no SVG");
        var box = picture.CullRect;
        var scale = height / box.Height;
        // The reader disposes its picture with itself.
        var copy = SKPicture.Deserialize(picture.Serialize()) ?? throw new BadInputException($"the picture {name} can't be drawn");
        return (new Vector2(box.Width * scale, height), Draw);

        void Draw(SKCanvas canvas)
        {
            canvas.Scale(scale);
            canvas.Translate(-box.Left, -box.Top);
            canvas.DrawPicture(copy);
        }
    }

    private static bool ShowsThing(string svg) => !svg.Contains(Points, StringComparison.Ordinal);

    private static float Number(Capture text) => float.Parse(text.ValueSpan, CultureInfo.InvariantCulture);

    [GeneratedRegex("""^<svg xmlns="http://www.w3.org/2000/svg" viewBox="[-.\d]+ [-.\d]+ ([.\d]+) ([.\d]+)">""")]
    private static partial Regex Frame();
}
