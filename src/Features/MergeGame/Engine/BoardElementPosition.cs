/*
 * Describes a place on the board by row and column, compares by value and can be added, subtracted
 * and scaled like a vector.
 */
namespace Quillfen.Nelvora.MergeGameEngine.Runtime;

/// <summary>A cell of the board, or a place beside it. Row 0 is the top one.</summary>
public sealed partial record BoardElementPosition(int Row = 0, int Column = 0)
{
    /// <summary>
    /// Static initializers run in the order of the text, so the straight steps must stand before
    /// the diagonals made from them. Up + Left is (-1, 0) + (0, -1) = (-1, -1).
    /// </summary>
    public static readonly BoardElementPosition
        Up = new(-1), Down = new(1), Left = new(0, -1), Right = new(0, 1),
        UpLeft = Up + Left, UpRight = Up + Right, DownLeft = Down + Left, DownRight = Down + Right;

    public static BoardElementPosition operator +(BoardElementPosition a, BoardElementPosition b) => new(a.Row + b.Row, a.Column + b.Column);
    public static BoardElementPosition operator -(BoardElementPosition a, BoardElementPosition b) => new(a.Row - b.Row, a.Column - b.Column);
    /// <summary>
    /// Down * 3 is (3, 0), three rows further down; a negative factor reverses the direction.
    /// </summary>
    public static BoardElementPosition operator *(BoardElementPosition a, int times) => new(a.Row * times, a.Column * times);

    public override string ToString() => $"[Row: {Row}, Column: {Column}]";
}
