namespace Quillfen.Nelvora.MergeGameEngine.Runtime;

/// <summary>A cell of the board, or a place beside it. Row 0 is the top one.</summary>
public sealed record BoardElementPosition(int Row = 0, int Column = 0)
{
    public static readonly BoardElementPosition
        Up = new(-1), Down = new(1), Left = new(0, -1), Right = new(0, 1),
        UpLeft = Up + Left, UpRight = Up + Right, DownLeft = Down + Left, DownRight = Down + Right;

    public static BoardElementPosition operator +(BoardElementPosition a, BoardElementPosition b) => new(a.Row + b.Row, a.Column + b.Column);
    public static BoardElementPosition operator -(BoardElementPosition a, BoardElementPosition b) => new(a.Row - b.Row, a.Column - b.Column);
    public static BoardElementPosition operator *(BoardElementPosition a, int times) => new(a.Row * times, a.Column * times);

    /// <summary>One below the other from the start on, or above it.</summary>
    public static List<BoardElementPosition> VerticalInterval(BoardElementPosition start, int rowsCount, bool reversed) => Interval(start, rowsCount, reversed ? Up : Down);
    public static List<BoardElementPosition> HorizontalInterval(BoardElementPosition start, int columnsCount, bool reversed) => Interval(start, columnsCount, reversed ? Left : Right);

    public override string ToString() => $"[Row: {Row}, Column: {Column}]";

    private static List<BoardElementPosition> Interval(BoardElementPosition start, int count, BoardElementPosition step) =>
        [.. Enumerable.Range(0, Math.Max(count, 0)).Select(i => start + step * i)];
}
