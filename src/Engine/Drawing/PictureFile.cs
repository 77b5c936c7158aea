using System.Numerics;
using System.Text;
using SkiaSharp;
using Svg.Skia;

namespace Nelvora.Engine.Drawing;

/// <summary>Reads pictures from files. Any thread may do it; they are drawn when they are first seen.</summary>
public static class PictureFile
{
    private const float SvgHeight = 400;
    private const int LargestSide = 8192;

    /// <summary>In an .svg that shows no thing but a direction, such as an arrow.</summary>
    private const string Points = "class=\"points\"";

    /// <summary>By the ending: .svg, .png, .jpg or .webp.</summary>
    public static Sprite Read(string name, byte[] file)
    {
        return Path.GetExtension(name) == ".svg" ? Read(name, Encoding.UTF8.GetString(file), SvgHeight) : ReadPixels(name, file);
    }

    /// <summary>Whatever the name says: what is in the file decides.</summary>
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

    internal static Sprite Read(string name, string svg, float height, float bleed = 0, Vector4 border = default)
    {
        using var reader = new SKSvg();
        var picture = reader.FromSvg(svg) ?? throw new BadInputException($"the picture {name} is no SVG");
        var box = picture.CullRect;
        var scale = height / box.Height;
        // The reader disposes its picture with itself.
        var copy = SKPicture.Deserialize(picture.Serialize()) ?? throw new BadInputException($"the picture {name} can't be drawn");
        return new Sprite(name, new Vector2(box.Width * scale, height), bleed, border, Draw) { Stays = !svg.Contains(Points, StringComparison.Ordinal) };

        void Draw(SKCanvas canvas)
        {
            canvas.Scale(scale);
            canvas.Translate(-box.Left, -box.Top);
            canvas.DrawPicture(copy);
        }
    }
}
