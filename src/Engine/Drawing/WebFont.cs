using System.Buffers.Binary;
using System.IO.Compression;
using System.Numerics;
using SkiaSharp;

namespace Nelvora.Engine.Drawing;

/// <summary>A typeface as it is sent to browsers: each table is packed by itself. Windows can't draw with such a file.</summary>
internal static class WebFont
{
    private const int Header = 44, Entry = 20, OpenHeader = 12, OpenEntry = 16;

    /// <summary>Returns the same typeface as a file that every system knows.</summary>
    public static unsafe SKData Unpack(byte[] file)
    {
        ReadOnlySpan<byte> packed = file;
        if (!packed.StartsWith("wOFF"u8))
            throw new InvalidDataException("not a typeface for browsers");
        var count = BinaryPrimitives.ReadUInt16BigEndian(packed[12..]);
        var data = SKData.Create(NumberAt(packed, 16));
        var font = new Span<byte>((void*)data.Data, (int)data.Size);
        font.Clear();
        packed.Slice(4, 4).CopyTo(font);
        WriteCount(font, count);
        var place = OpenHeader + OpenEntry * count;
        for (var i = 0; i < count; i++)
        {
            var from = packed.Slice(Header + Entry * i, Entry);
            var to = font.Slice(OpenHeader + OpenEntry * i, OpenEntry);
            var (start, size, length) = (NumberAt(from, 4), NumberAt(from, 8), NumberAt(from, 12));
            // Its name and its checksum.
            from[..4].CopyTo(to);
            from[16..].CopyTo(to[4..]);
            BinaryPrimitives.WriteInt32BigEndian(to[8..], place);
            BinaryPrimitives.WriteInt32BigEndian(to[12..], length);
            using Stream table = size == length
                ? new MemoryStream(file, start, size)
                : new ZLibStream(new MemoryStream(file, start, size), CompressionMode.Decompress);
            table.ReadExactly(font.Slice(place, length));
            // Each table begins at a multiple of four.
            place += (length + 3) & ~3;
        }
        return data;
    }

    /// <summary>Behind the count stands what a search by halves through that many tables needs.</summary>
    private static void WriteCount(Span<byte> font, ushort count)
    {
        var halves = BitOperations.Log2(count);
        BinaryPrimitives.WriteUInt16BigEndian(font[4..], count);
        BinaryPrimitives.WriteUInt16BigEndian(font[6..], (ushort)(OpenEntry << halves));
        BinaryPrimitives.WriteUInt16BigEndian(font[8..], (ushort)halves);
        BinaryPrimitives.WriteUInt16BigEndian(font[10..], (ushort)(OpenEntry * count - (OpenEntry << halves)));
    }

    private static int NumberAt(ReadOnlySpan<byte> bytes, int place) => BinaryPrimitives.ReadInt32BigEndian(bytes[place..]);
}
