/*
 * Computes which floor piece, angle and position belongs to each selected cell, and converts
 * between grid cells and places on the floor. The constructor marks all cells in a grid, chooses
 * pieces by their neighbours, then appends inner corners and one water item. Built with null
 * cells, a layout has no items but still converts positions, which is how several callers use it.
 * The chest variant lets this constructor run first and then replaces the items with a single
 * piece.
 */
namespace Modules.HoleGame.Runtime.ModularSurface.Data;

/// <summary>Chooses the pieces for a set of cells. It is pure data: nothing is shown by it.</summary>
public class ModularSurfaceViewData
{
    private static readonly (int X, int Y) Up = (0, 1), Down = (0, -1), Right = (1, 0), Left = (-1, 0);

    /// <summary>Each corner with the sides between which it lies.</summary>
    private static readonly ((int X, int Y) One, (int X, int Y) Two, int Angle)[] Corners =
        [(Up, Left, 270), (Up, Right, 0), (Down, Left, 180), (Down, Right, 90)];

    private readonly HashSet<Coordinates2Int> _itemsPositions = [];
    private readonly bool _isRounded;

    public ModularSurfaceViewData(List<Coordinates2Int>? selectedCells, ModularSurfaceData data)
        : this(selectedCells, data.Rows, data.Columns, data.IsRounded)
    {
    }

    public ModularSurfaceViewData(List<Coordinates2Int>? selectedCells, int rows, int columns, bool isRounded)
    {
        Rows = rows;
        Columns = columns;
        _isRounded = isRounded;
        RowOffset = rows * 0.5f * CellSize;
        ColumnOffset = columns * 0.5f * CellSize;
        if (selectedCells == null)
            return;
        // The grid must be complete before the first piece is chosen, since a piece depends on its
        // neighbours. Selected cells have to lie within columns and rows, or the indexing throws.
        var grid = new bool[columns, rows];
        foreach (var cell in selectedCells)
            grid[cell.X, cell.Y] = true;
        var gridTypes = new ModularSurfaceItemConfigType[columns, rows];
        // Corners wait here until the loop is over, because the filter below needs the types of
        // both side cells, and one of them may come later in the list.
        var inCornerItems = new List<ModularSurfaceInCornerItemViewData>();
        foreach (var cell in selectedCells)
        {
            var piece = PieceOf(cell, side => HasFloor(grid, cell, side));
            gridTypes[cell.X, cell.Y] = piece.Type;
            Items.Add(piece);
            _itemsPositions.Add(cell);
            inCornerItems.AddRange(CornersOf(cell, grid));
        }
        // Beside a rounded corner the filling would stick out.
        Items.AddRange(inCornerItems.Where(corner => !isRounded || !(IsRound(corner.GridPositionSideOne) || IsRound(corner.GridPositionSideTwo))));
        // Water is added even for an empty list, so Items is empty after this constructor only
        // when the cells were null.
        Items.Add(new ModularSurfaceItemViewData { Type = ModularSurfaceItemConfigType.Water });
        bool IsRound(Coordinates2Int cell) => gridTypes[cell.X, cell.Y] == ModularSurfaceItemConfigType.OutCornerRound;
    }

    public List<ModularSurfaceItemViewData> Items { get; protected set; } = [];
    public int GroupId { get; private set; }
    public float Rows { get; }
    public float Columns { get; }
    public float RowOffset { get; }
    public float ColumnOffset { get; }
    public float CellSize => ModularSurfaceConst.UnitSize;

    public void SetGroupId(int groupId)
    {
        // Stamps the items present now; the number is also kept in GroupId.
        GroupId = groupId;
        foreach (var item in Items)
            item.GroupId = groupId;
    }

    /// <summary>True when the place lies on a cell of this layout.</summary>
    public bool TryGetItemByLocalPosition(Vector3 localPosition, out Coordinates2Int gridPosition)
    {
        // Outside the grid the result is reset to default. On an empty cell inside it, the method
        // also returns false, but gridPosition still holds that cell.
        gridPosition = CellAt(localPosition);
        if (gridPosition.X >= 0 && gridPosition.Y >= 0 && gridPosition.X < Columns && gridPosition.Y < Rows)
            return _itemsPositions.Contains(gridPosition);
        gridPosition = default;
        return false;
    }

    /// <summary>
    /// Returns the corners of a piece with land diagonally across, and on only one of the two sides next to them. The piece counts as not turned.
    /// </summary>
    public List<(int Right, int Far)> BendsOf(ModularSurfaceItemViewData piece)
    {
        // Sine and cosine turn layout directions into those of the unturned piece. At 90 degrees,
        // the way (1, 1) becomes (-1, 1). Rounding removes the float error, so that the results
        // are whole steps.
        var (sin, cos) = MathF.SinCos(piece.Angle * MathF.PI / 180);
        bool HasFloor(int x, int y) => _itemsPositions.Contains(piece.GridPosition + new Coordinates2Int(x, y));
        return
        [
            .. from corner in Corners
               let way = (X: corner.One.X + corner.Two.X, Y: corner.One.Y + corner.Two.Y)
               where HasFloor(way.X, way.Y) && HasFloor(way.X, 0) != HasFloor(0, way.Y)
               select ((int)MathF.Round(way.X * cos - way.Y * sin), (int)MathF.Round(way.X * sin + way.Y * cos)),
        ];
    }

    /// <summary>Also works outside the grid. A place halfway between two cells belongs to the even one.</summary>
    public Coordinates2Int CellAt(Vector3 localPosition) =>
        new((int)MathF.Round((localPosition.X + RowOffset) / CellSize), (int)MathF.Round((localPosition.Z + ColumnOffset) / CellSize));

    /// <summary>
    /// The exact reverse of CellAt, so both must use the same offsets. In a layout of 4 by 4, cell
    /// (2, 2) lies at the origin and cell (0, 0) two cell sizes before it on both axes.
    /// </summary>
    public Vector3 PositionOf(Coordinates2Int cell) => new(cell.X * CellSize - RowOffset, 0, cell.Y * CellSize - ColumnOffset);

    private ModularSurfaceItemViewData PieceOf(Coordinates2Int cell, Func<(int, int), bool> has)
    {
        // The order of the four sides must match the parameters of Choose: up, down, right, left.
        var (type, angle) = FloorPieces.Choose(has(Up), has(Down), has(Right), has(Left), _isRounded);
        return new ModularSurfaceItemViewData { Type = type, Angle = angle, LocalPosition = PositionOf(cell), GridPosition = cell };
    }

    private IEnumerable<ModularSurfaceInCornerItemViewData> CornersOf(Coordinates2Int cell, bool[,] grid)
    {
        foreach (var (one, two, angle) in Corners)
        {
            // An inner corner needs floor on both sides and none diagonally between them. With
            // floor at (1, 1), (1, 2) and (2, 1) but not at (2, 2), cell (1, 1) gets one with
            // angle 0.
            if (!HasFloor(grid, cell, one) || !HasFloor(grid, cell, two) || HasFloor(grid, cell, (one.X + two.X, one.Y + two.Y)))
                continue;
            yield return new ModularSurfaceInCornerItemViewData
            {
                Type = ModularSurfaceItemConfigType.InCorner,
                Angle = angle,
                LocalPosition = PositionOf(cell),
                GridPosition = cell,
                GridPositionSideOne = Next(cell, one),
                GridPositionSideTwo = Next(cell, two),
            };
        }
    }

    private static bool HasFloor(bool[,] grid, Coordinates2Int cell, (int X, int Y) side)
    {
        var (x, y) = (cell.X + side.X, cell.Y + side.Y);
        // The bounds are tested before the read, so cells beyond the border count as having no
        // floor.
        return x >= 0 && y >= 0 && x < grid.GetLength(0) && y < grid.GetLength(1) && grid[x, y];
    }

    private static Coordinates2Int Next(Coordinates2Int cell, (int X, int Y) side) => new(cell.X + side.X, cell.Y + side.Y);
}

/// <summary>A chest is one piece in the middle of its cells.</summary>
public sealed class ModularSurfaceChestViewData : ModularSurfaceViewData
{
    public ModularSurfaceChestViewData(List<Coordinates2Int>? selectedCells, ModularSurfaceData data, string? direction) : base(selectedCells, data)
    {
        if (Items.Count == 0)
            return;
        // Water has no place among the cells and would pull the average away from the middle.
        var ground = Items.Where(item => item.Type != ModularSurfaceItemConfigType.Water).ToList();
        // For an empty selection, the divisor of 1 avoids a division by zero, and the chest lies
        // at the origin.
        var middle = ground.Aggregate(Vector3.Zero, (sum, item) => sum + item.LocalPosition) / Math.Max(ground.Count, 1);
        Items = [new ModularSurfaceItemViewData
        {
            Type = ModularSurfaceItemConfigType.Full, LocalPosition = middle, Angle = GetAngelFromDirection(direction),
        }];
    }

    /// <summary>
    /// The match is case-sensitive; null, "Up" and unknown words give 0.
    /// </summary>
    public static int GetAngelFromDirection(string? direction) => direction switch
    {
        "Right" => 90,
        "Down" => 180,
        "Left" => 270,
        _ => 0,
    };
}
