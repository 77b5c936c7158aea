using System.IO.Compression;
using System.Text;
using Nelvora.Engine.Drawing;
using SkiaSharp;
using Svg.Skia;

namespace Nelvora.Backend.Content;

/// <summary>
/// Makes the files that devices load as pictures of events: a short header, then packed pixels that the graphics memory takes as they are.
/// </summary>
internal static class PicturePacker
{
    public const string Ending = ".sprite";

    private const int SvgHeight = 512, Version = 3, Mipmaps = 1, FourBytesAPixel = 4;
    private const float PixelsPerUnit = 100;

    public static byte[] Pack(string file)
    {
        using var picture = Draw(file);
        var (width, height) = (picture.Width, picture.Height);
        using var packed = new MemoryStream();
        using (var header = new BinaryWriter(packed, Encoding.UTF8, leaveOpen: true))
        {
            foreach (var number in (int[])[Version, width, height, Mipmaps, FourBytesAPixel])
                header.Write(number);
            // The picture's middle, and its whole area.
            foreach (var number in (float[])[PixelsPerUnit, width / 2f, height / 2f, 0, 0, width, height])
                header.Write(number);
        }
        using (var pixels = new GZipStream(packed, CompressionLevel.SmallestSize, leaveOpen: true))
        {
            for (var row = height - 1; row >= 0; row--)
                pixels.Write(picture.GetPixelSpan().Slice(row * picture.RowBytes, width * FourBytesAPixel));
        }
        return packed.ToArray();
    }

    public static byte[] ToPng(string file)
    {
        using var picture = Draw(file);
        using var png = picture.Encode(SKEncodedImageFormat.Png, 100);
        return png.ToArray();
    }

    /// <summary>
    /// Returns everything that the pixels depend on. For a drawing, that includes how the game paints it, so
    /// devices fetch it again when that changes.
    /// </summary>
    public static byte[] SourceOf(string file) => IsDrawing(file) ? Encoding.UTF8.GetBytes(Paint(file)) : File.ReadAllBytes(file);

    private static bool IsDrawing(string file) => Path.GetExtension(file) == ".svg";

    private static string Paint(string file) => SoftLight.Paint(File.ReadAllText(file));

    private static SKBitmap Draw(string file)
    {
        if (!IsDrawing(file))
            return Read(file);
        using var reader = new SKSvg();
        var drawing = reader.FromSvg(Paint(file)) ?? throw new IOException($"{file} can't be read");
        var scale = SvgHeight / drawing.CullRect.Height;
        var picture = new SKBitmap(InfoOf((int)MathF.Ceiling(drawing.CullRect.Width * scale), SvgHeight));
        using var canvas = new SKCanvas(picture);
        canvas.Clear(SKColors.Transparent);
        canvas.Scale(scale);
        canvas.Translate(-drawing.CullRect.Left, -drawing.CullRect.Top);
        canvas.DrawPicture(drawing);
        canvas.Flush();
        return picture;
    }

    private static SKBitmap Read(string file)
    {
        using var codec = SKCodec.Create(file) ?? throw new IOException($"{file} can't be read");
        return SKBitmap.Decode(codec, InfoOf(codec.Info.Width, codec.Info.Height));
    }

    private static SKImageInfo InfoOf(int width, int height) => new(width, height, SKColorType.Rgba8888, SKAlphaType.Premul);
}
