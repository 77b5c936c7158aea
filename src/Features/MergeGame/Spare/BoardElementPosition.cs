

/*
 * Lists straight runs of board positions: the public methods choose a direction, and Interval
 * walks along it.
 */
namespace Quillfen.Nelvora.MergeGameEngine.Runtime;

public partial record BoardElementPosition
{
    /// <summary>Returns positions in one column, beginning with the start: downwards, or upwards if reversed.</summary>
    public static List<BoardElementPosition> VerticalInterval(BoardElementPosition start, int rowsCount, bool reversed) =>
        Interval(start, rowsCount, reversed ? Up : Down);

    public static List<BoardElementPosition> HorizontalInterval(BoardElementPosition start, int columnsCount, bool reversed) =>
        Interval(start, columnsCount, reversed ? Left : Right);

    /// <summary>
    /// A count of 3 gives the start plus 0, 1 and 2 steps. Negative counts become 0 and give an
    /// empty list, because Enumerable.Range throws on them.
    /// </summary>
    private static List<BoardElementPosition> Interval(BoardElementPosition start, int count, BoardElementPosition step) =>
        [.. Enumerable.Range(0, Math.Max(count, 0)).Select(i => start + step * i)];
}
