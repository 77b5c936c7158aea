using System.Buffers;
using System.Buffers.Binary;
using System.IO.Compression;
using Nelvora.Engine;
using Sprites;

namespace RemoteSprites.Scripts.Runtime.Textures;

/// <summary>How the pixels of a file are written. The numbers are stored.</summary>
public static class PixelFormat
{
    /// <summary>Four bytes a pixel, red first, colours multiplied with their alpha; row by row from the lowest.</summary>
    public const int Rgba32 = 4;

    /// <summary>Not every device supports more, and a broken file may contain any number.</summary>
    private const int LargestSide = 8192, MostMipmaps = 14;

    /// <summary>How many bytes a texture has with all its smaller versions.</summary>
    public static int BytesOf(int width, int height, int mipmaps, int format)
    {
        if (width is < 1 or > LargestSide || height is < 1 or > LargestSide || mipmaps is < 1 or > MostMipmaps)
            throw new FormatException($"a texture can't have {width} x {height} pixels and {mipmaps} versions");
        if (format != Rgba32)
            throw new FormatException($"the texture format {format} is not known");
        var bytes = 0;
        for (var i = 0; i < mipmaps; i++)
            bytes += 4 * Math.Max(width >> i, 1) * Math.Max(height >> i, 1);
        return bytes;
    }
}

/// <summary>Reads the fields and the pixels of texture files: a number for the version, a header, and packed pixels to the end.</summary>
public static class ReadWriteBufferUtilities
{
    private const string TooShort = "Texture Allocator - Can't read bytes from stream as there's not enough available bytes for the operation";

    public static int ReadInt32(Stream stream) => BinaryPrimitives.ReadInt32LittleEndian(ReadToBuffer(stream, stackalloc byte[4]));
    public static ushort ReadUInt16(Stream stream) => BinaryPrimitives.ReadUInt16LittleEndian(ReadToBuffer(stream, stackalloc byte[2]));
    public static float ReadSingle(Stream stream) => BinaryPrimitives.ReadSingleLittleEndian(ReadToBuffer(stream, stackalloc byte[4]));
    public static Vector2 ReadVector2(Stream stream) => new(ReadSingle(stream), ReadSingle(stream));

    public static Rect ReadRect(Stream stream)
    {
        var (corner, size) = (ReadVector2(stream), ReadVector2(stream));
        return new Rect(corner.X, corner.Y, size.X, size.Y);
    }

    public static CustomSpriteData ReadCustomSpriteData(Stream stream)
    {
        var (width, height, mipmaps, format) = (ReadInt32(stream), ReadInt32(stream), ReadInt32(stream), ReadInt32(stream));
        return new CustomSpriteData(width, height, mipmaps, ReadSingle(stream), format, ReadVector2(stream), ReadRect(stream));
    }

    /// <summary>Fewer pixels than there is room for leave the rest as it was.</summary>
    public static void ReadGzip(Stream stream, Span<byte> target)
    {
        var buffer = ArrayPool<byte>.Shared.Rent(32768);
        try
        {
            using var pixels = new GZipStream(stream, CompressionMode.Decompress);
            for (int done = 0, read; (read = pixels.Read(buffer)) > 0; done += read)
            {
                if (done + read > target.Length)
                    throw new InvalidOperationException(
                        $"Decompressed data overflow: {done + read} bytes exceeds allocated buffer of {target.Length} bytes.");
                buffer.AsSpan(0, read).CopyTo(target[done..]);
            }
        }
        finally
        {
            ArrayPool<byte>.Shared.Return(buffer);
        }
    }

    private static ReadOnlySpan<byte> ReadToBuffer(Stream stream, Span<byte> target) =>
        stream.ReadAtLeast(target, target.Length, throwOnEndOfStream: false) == target.Length ? target : throw new EndOfStreamException(TooShort);
}
