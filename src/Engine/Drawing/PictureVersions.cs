using System.Numerics;

namespace Nelvora.Engine.Drawing;

/// <summary>
/// A picture and all its smaller versions, down to a single pixel, for what is shown much smaller than it is. Any thread may make them:
/// the graphics library would do it on the game's, and takes as long as several frames.
/// </summary>
public sealed class PictureVersions
{
    private readonly byte[] _rgba;

    /// <param name="width">In pixels.</param>
    /// <param name="height">In pixels.</param>
    /// <param name="rgba">Four bytes a pixel, from the lower left corner, row by row upwards.</param>
    public PictureVersions(int width, int height, ReadOnlySpan<byte> rgba)
    {
        Width = width;
        Height = height;
        Count = 1 + BitOperations.Log2((uint)Math.Max(width, height));
        _rgba = new byte[Enumerable.Range(0, Count).Sum(version => 4 * Side(width, version) * Side(height, version))];
        rgba.CopyTo(_rgba);
        var rest = _rgba.AsSpan();
        for (var version = 1; version < Count; version++)
        {
            var (fromWidth, fromHeight) = (Side(width, version - 1), Side(height, version - 1));
            var from = rest[..(4 * fromWidth * fromHeight)];
            rest = rest[from.Length..];
            Halve(from, fromWidth, fromHeight, rest);
        }
    }

    public int Width { get; }
    public int Height { get; }
    public int Count { get; }

    /// <summary>The largest first, each as it was given.</summary>
    public ReadOnlySpan<byte> Rgba => _rgba;

    private static int Side(int side, int version) => Math.Max(side >> version, 1);

    private static void Halve(ReadOnlySpan<byte> from, int width, int height, Span<byte> to)
    {
        var place = 0;
        for (var y = 0; y < Side(height, 1); y++)
        {
            var (lower, upper) = (4 * width * 2 * y, 4 * width * Math.Min(2 * y + 1, height - 1));
            for (var x = 0; x < Side(width, 1); x++)
            {
                var (left, right) = (4 * 2 * x, 4 * Math.Min(2 * x + 1, width - 1));
                for (var colour = 0; colour < 4; colour++)
                    to[place++] = (byte)((from[lower + left + colour] + from[lower + right + colour]
                        + from[upper + left + colour] + from[upper + right + colour] + 2) / 4);
            }
        }
    }
}
