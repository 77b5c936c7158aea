/*
 * Packs the entries into lines of _columns and keeps the start and length of each line, so that
 * places are found by binary search. Make must run again whenever the items or measurements
 * change. The search relies on line ends that never decrease.
 */
namespace Nelvora.Engine.Canvases;

/// <summary>Calculates the place of each entry of a list without creating the entries.</summary>
internal sealed class RowPlan
{
    private readonly List<(float Start, float Length)> _lines = [];
    private int _columns = 1;

    public float Length { get; private set; }
    public int Count { get; private set; }

    public void Make(int count, int columns, float gap, float before, float after, Func<int, float> lengthOf)
    {
        _lines.Clear();
        Count = count;
        _columns = Math.Max(columns, 1);
        var start = before;
        for (var first = 0; first < count; first += _columns)
        {
            var length = 0f;
            // The longest entry sets the length of its whole line.
            for (var i = first; i < Math.Min(first + _columns, count); i++)
                length = MathF.Max(length, lengthOf(i));
            _lines.Add((start, length));
            start += length + gap;
        }
        // No gap follows the last line. Lengths 10 and 20, gap 5, before 3 and after 2 give 43 - 5
        // + 2 = 40.
        Length = MathF.Max(start - (_lines.Count > 0 ? gap : 0) + after, 0);
    }

    public float StartOf(int index) => _lines[index / _columns].Start;
    public float LengthOf(int index) => _lines[index / _columns].Length;

    /// <summary>Returns the entries that are at least partly between two places.</summary>
    public (int First, int End) Between(float from, float to)
    {
        if (_lines.Count == 0)
            return (0, 0);
        var first = FirstEndingAfter(from);
        var end = first;
        while (end < _lines.Count && _lines[end].Start < to)
            end++;
        // The last line may be partly filled: 7 entries in 3 columns end at 7, not 9.
        return (first * _columns, Math.Min(end * _columns, Count));
    }

    /// <summary>The entry whose start is nearest.</summary>
    public int Nearest(float place)
    {
        // Past the last line this falls back to it; an empty plan gives -1, which the return
        // raises to 0.
        var line = Math.Min(FirstEndingAfter(place), _lines.Count - 1);
        while (line + 1 < _lines.Count && MathF.Abs(_lines[line + 1].Start - place) < MathF.Abs(_lines[line].Start - place))
            line++;
        return Math.Max(line, 0) * _columns;
    }

    private int FirstEndingAfter(float place)
    {
        var (low, high) = (0, _lines.Count);
        while (low < high)
        {
            var middle = (low + high) / 2;
            // A line that ends exactly at the place counts as passed.
            if (_lines[middle].Start + _lines[middle].Length <= place)
                low = middle + 1;
            else
                high = middle;
        }
        return low;
    }
}
