using static Quillfen.Nelvora.MergeGameEngine.Runtime.BoardElementPosition;

namespace Quillfen.Nelvora.MergeGameEngine.Runtime;

public enum PositionProviderStrategyType
{
    Default,

    /// <summary>The four neighbours that share a side.</summary>
    Orthogonal,

    /// <summary>The whole board, ring by ring.</summary>
    Radial,

    /// <summary>All eight neighbours.</summary>
    Adjacent,
}

/// <summary>Lists the possible cells around one, beginning with the nearest. The order decides where items land.</summary>
public sealed class PositionProvider(int rows, int columns)
{
    private static readonly BoardElementPosition[] Sides = [Up, Down, Left, Right], Corners = [UpLeft, UpRight, DownLeft, DownRight];

    /// <summary>The number of cells.</summary>
    public int Size => rows * columns;

    public List<BoardElementPosition> GetPositions(
        BoardElementPosition start, PositionProviderStrategyType strategy, Func<BoardElementPosition, bool>? condition = null) =>
        [.. Around(start, strategy).Where(position => IsInBounds(position) && condition?.Invoke(position) != false)];

    /// <param name="position">The position that was found, or else the start.</param>
    public bool TryGetFirstPosition(
        BoardElementPosition start, PositionProviderStrategyType strategy,
        out BoardElementPosition position, Func<BoardElementPosition, bool>? condition = null)
    {
        var first = GetPositions(start, strategy, condition).FirstOrDefault();
        position = first ?? start;
        return first != null;
    }

    private bool IsInBounds(BoardElementPosition position) =>
        position is { Row: >= 0, Column: >= 0 } && position.Row < rows && position.Column < columns;

    private IEnumerable<BoardElementPosition> Around(BoardElementPosition start, PositionProviderStrategyType strategy) => strategy switch
    {
        PositionProviderStrategyType.Default => [],
        PositionProviderStrategyType.Orthogonal => Sides.Select(side => start + side),
        PositionProviderStrategyType.Adjacent => Ring(start, 1),
        PositionProviderStrategyType.Radial => Enumerable.Range(1, Farthest(start)).SelectMany(distance => Ring(start, distance)),
    };

    /// <summary>The distance to the farthest cell. It can be greater than the board's length if the start is outside of the board.</summary>
    private int Farthest(BoardElementPosition start) => Math.Max(
        Math.Max(rows, columns), Math.Max(Math.Max(start.Row, rows - start.Row), Math.Max(start.Column, columns - start.Column)));

    private static IEnumerable<BoardElementPosition> Ring(BoardElementPosition start, int distance)
    {
        foreach (var side in Sides)
            yield return start + side * distance;
        for (var aside = 1; aside < distance; aside++)
        {
            foreach (var (down, right) in new[] { (distance, aside), (aside, distance) })
            {
                foreach (var corner in Corners)
                    yield return start + new BoardElementPosition(corner.Row * down, corner.Column * right);
            }
        }
        foreach (var corner in Corners)
            yield return start + corner * distance;
    }
}
