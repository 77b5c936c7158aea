using System.Buffers.Binary;
using System.IO.Compression;
using System.Numerics;

namespace Nelvora.Engine.Drawing;

/// <summary>A typeface as it is sent to browsers: each table is packed by itself. Windows can't draw with such a file.</summary>
internal static class WebFont
{
    private const int Header = 44, Entry = 20, OpenHeader = 12, OpenEntry = 16;

    /// <summary>Returns the file as other programs know it; one that isn't packed stays as it is.</summary>
    public static byte[] Unpack(byte[] file)
    {
        ReadOnlySpan<byte> packed = file;
        if (!packed.StartsWith("wOFF"u8))
            return file;
        var count = BinaryPrimitives.ReadUInt16BigEndian(packed[12..]);
        var font = new byte[NumberAt(packed, 16)];
        var log = BitOperations.Log2(count);
        packed.Slice(4, 4).CopyTo(font);
        BinaryPrimitives.WriteUInt16BigEndian(font.AsSpan(4), count);
        BinaryPrimitives.WriteUInt16BigEndian(font.AsSpan(6), (ushort)(OpenEntry << log));
        BinaryPrimitives.WriteUInt16BigEndian(font.AsSpan(8), (ushort)log);
        BinaryPrimitives.WriteUInt16BigEndian(font.AsSpan(10), (ushort)(OpenEntry * count - (OpenEntry << log)));
        var place = OpenHeader + OpenEntry * count;
        for (var i = 0; i < count; i++)
        {
            var from = packed.Slice(Header + Entry * i, Entry);
            var (start, size, length) = (NumberAt(from, 4), NumberAt(from, 8), NumberAt(from, 12));
            var to = font.AsSpan(OpenHeader + OpenEntry * i);
            from[..4].CopyTo(to);
            from[16..].CopyTo(to[4..]);
            BinaryPrimitives.WriteInt32BigEndian(to[8..], place);
            BinaryPrimitives.WriteInt32BigEndian(to[12..], length);
            using Stream table = size == length
                ? new MemoryStream(file, start, size)
                : new ZLibStream(new MemoryStream(file, start, size), CompressionMode.Decompress);
            table.ReadExactly(font, place, length);
            // Each table begins at a multiple of four.
            place += (length + 3) & ~3;
        }
        return font;
    }

    private static int NumberAt(ReadOnlySpan<byte> bytes, int place) => BinaryPrimitives.ReadInt32BigEndian(bytes[place..]);
}
