/*
 * Searches a way with A* on a grid laid over the camera's frame. FindPath sizes the grid, Scan
 * resets the cells and marks the blocked ones, Search spreads from the start, and Trace and
 * Simplify turn the chain of parents into a short list of places. Cells and lists are static and
 * used anew by each search, so only one may run at a time, and a result holds only until the next.
 */
using Nelvora.Features.SaveThePiggy.Flatland;
using Quillfen.Nelvora.SaveThePiggy.Runtime.View;

namespace Quillfen.Nelvora.SaveThePiggy.Runtime.Utilities;

/// <summary>Finds a way on a grid over the frame, with some distance to corners. Each search uses the same memory.</summary>
public static class SaveThePiggyPathfinder
{
    private const int MaxGridDimension = 200;
    /// <summary>
    /// The probe's radius is 0.4 of a cell, less than half, so the circle stays within its cell.
    /// </summary>
    private const float Sqrt2 = 1.4142135f, ProbeShare = 0.4f;

    private static readonly (int Col, int Row)[] Neighbours = [(1, 0), (-1, 0), (0, 1), (0, -1), (1, 1), (1, -1), (-1, 1), (-1, -1)];
    private static readonly Cell[,] Cells = new Cell[MaxGridDimension, MaxGridDimension];
    private static readonly List<(int Col, int Row)> Open = [];
    private static readonly List<Vector2> Raw = [], Simplified = [];

    private struct Cell
    {
        /// <summary>
        /// Cost is the length of the way from the start; Estimate adds the straight distance to the
        /// goal.
        /// </summary>
        public float Cost, Estimate;
        /// <summary>
        /// Null for the start, which is where Trace stops.
        /// </summary>
        public (int Col, int Row)? Parent;
        public bool IsClosed, IsBlocked, IsOpen;
    }

    /// <summary>The area that a search covers.</summary>
    private readonly record struct Grid(FlatWorld World, FlatLayers Obstacles, Vector2 Corner, float Size, int Cols, int Rows)
    {
        public float Probe => ProbeShare * Size;

        /// <summary>
        /// A place outside the frame counts as the nearest cell at the edge.
        /// </summary>
        public (int Col, int Row) CellAt(Vector2 place) => (WorldToCell(place.X, Corner.X, Size, Cols), WorldToCell(place.Y, Corner.Y, Size, Rows));
        public Vector2 MiddleOf((int Col, int Row) cell) => Corner + new Vector2(cell.Col + 0.5f, cell.Row + 0.5f) * Size;
        public bool Holds((int Col, int Row) cell) => cell.Col >= 0 && cell.Col < Cols && cell.Row >= 0 && cell.Row < Rows;
    }

    /// <returns>
    /// Ends beside the goal, or where one comes nearest to it; empty if there is no grid. The next search uses the same list again.
    /// </returns>
    public static List<Vector2> FindPath(
        Vector2 start, Vector2 end, FlatWorld world, FlatLayers obstacles, float cellSize, SaveThePiggyStageCamera? camera)
    {
        Simplified.Clear();
        if (camera == null)
            return Simplified;
        var half = new Vector2(camera.HalfWidth, camera.OrthographicSize);
        // The frame is centred on the origin, so its lower left corner is -half.
        var grid = new Grid(world, obstacles, Corner: -half, cellSize, CountOf(2 * half.X, cellSize), CountOf(2 * half.Y, cellSize));
        if (grid.Cols < 1 || grid.Rows < 1)
            return Simplified;
        var (from, to) = (grid.CellAt(start), grid.CellAt(end));
        // Must come before the goal is freed and before Search, since it overwrites each cell of
        // the grid, old parents included.
        Scan(grid);
        // The piggy itself stands there.
        Cells[to.Col, to.Row].IsBlocked = false;
        return BuildAndSimplifyPath(Search(grid, from, to), grid);
    }

    /// <summary>
    /// With a minimum of -5 and cells of 0.5, 1.3 lies in cell 12, since 6.3 / 0.5 is 12.6. Needs
    /// at least one cell, because Clamp throws if its upper limit is below 0.
    /// </summary>
    public static int WorldToCell(float worldPos, float minPos, float cellSize, int maxCells) =>
        Math.Clamp((int)MathF.Floor((worldPos - minPos) / cellSize), 0, maxCells - 1);

    /// <summary>
    /// Rounds up, so the last cell may reach past the frame: 5.2 / 0.5 gives 11 cells. The upper
    /// limit is the size of the shared array.
    /// </summary>
    private static int CountOf(float length, float cellSize) => Math.Min((int)MathF.Ceiling(length / cellSize), MaxGridDimension);

    /// <summary>
    /// The straight line is not longer than a way in eight directions, apart from rounding. So the
    /// goal, once taken from the open list, has its shortest way, and closed cells need no second
    /// look.
    /// </summary>
    private static float Heuristic((int Col, int Row) from, (int Col, int Row) to, float cellSize) =>
        cellSize * new Vector2(to.Col - from.Col, to.Row - from.Row).Length();

    private static void Scan(Grid grid)
    {
        for (var row = 0; row < grid.Rows; row++)
        {
            for (var col = 0; col < grid.Cols; col++)
            {
                Cells[col, row] = new Cell
                {
                    Cost = float.MaxValue,
                    Estimate = float.MaxValue,
                    IsBlocked = grid.World.OverlapCircle(grid.MiddleOf((col, row)), grid.Probe, grid.Obstacles),
                };
            }
        }
    }

    /// <summary>The goal, or the place that comes nearest to it.</summary>
    private static (int Col, int Row) Search(Grid grid, (int Col, int Row) from, (int Col, int Row) to)
    {
        Open.Clear();
        // The start is not tested for being blocked, so a bee that touches a line can still get
        // away from it.
        Open.Add(from);
        ref var start = ref Cells[from.Col, from.Row];
        start.Cost = 0;
        start.Estimate = Heuristic(from, to, grid.Size);
        start.IsOpen = true;
        var (best, least) = (from, start.Estimate);
        while (Open.Count > 0)
        {
            var current = TakeBest();
            if (current == to)
                return to;
            Cells[current.Col, current.Row].IsClosed = true;
            var left = Heuristic(current, to, grid.Size);
            // Remembers the visited cell nearest to the goal, as the answer if the goal is shut
            // in.
            if (left < least)
            {
                best = current;
                least = left;
            }
            foreach (var step in Neighbours)
                Look(grid, current, step, to);
        }
        return best;
    }

    private static (int Col, int Row) TakeBest()
    {
        var best = 0;
        for (var i = 1; i < Open.Count; i++)
        {
            if (Cells[Open[i].Col, Open[i].Row].Estimate < Cells[Open[best].Col, Open[best].Row].Estimate)
                best = i;
        }
        var taken = Open[best];
        // The last entry fills the gap, so nothing has to move up; the list needs no order, as the
        // loop looks through all of it.
        Open[best] = Open[^1];
        Open.RemoveAt(Open.Count - 1);
        return taken;
    }

    private static void Look(Grid grid, (int Col, int Row) from, (int Col, int Row) step, (int Col, int Row) to)
    {
        var next = (Col: from.Col + step.Col, Row: from.Row + step.Row);
        if (!grid.Holds(next))
            return;
        ref var cell = ref Cells[next.Col, next.Row];
        var isDiagonal = step is { Col: not 0, Row: not 0 };
        // A diagonal step needs both cells beside it free, or the way would cut a corner. From (2,
        // 2) to (3, 3), these are (3, 2) and (2, 3).
        if (cell.IsClosed || cell.IsBlocked || isDiagonal && (Cells[next.Col, from.Row].IsBlocked || Cells[from.Col, next.Row].IsBlocked))
            return;
        var cost = Cells[from.Col, from.Row].Cost + grid.Size * (isDiagonal ? Sqrt2 : 1);
        if (cost >= cell.Cost)
            return;
        cell.Cost = cost;
        cell.Estimate = cost + Heuristic(next, to, grid.Size);
        cell.Parent = from;
        // A cell already in the list needs no second entry: TakeBest reads the lowered estimate
        // from the cell itself.
        if (cell.IsOpen)
            return;
        cell.IsOpen = true;
        Open.Add(next);
    }

    private static List<Vector2> BuildAndSimplifyPath((int Col, int Row) target, Grid grid)
    {
        Trace(target, grid);
        Simplify(grid);
        return Simplified;
    }

    /// <summary>Follows the way back from the target, and leaves out the cell in which the character already is.</summary>
    private static void Trace((int Col, int Row) target, Grid grid)
    {
        Raw.Clear();
        for ((int Col, int Row)? cell = target; cell is { } one; cell = Cells[one.Col, one.Row].Parent)
            Raw.Add(grid.MiddleOf(one));
        Raw.Reverse();
        // The middle of the start cell may lie behind the bee. If it is the only place it stays,
        // so the way is not empty.
        if (Raw.Count > 1)
            Raw.RemoveAt(0);
    }

    /// <summary>Leaves out every second place where one can fly straight on.</summary>
    private static void Simplify(Grid grid)
    {
        for (var i = 0; i < Raw.Count;)
        {
            Simplified.Add(Raw[i]);
            // Tests the direct flight to the next place but one. The last place is never skipped:
            // four places in the open become 0, 2 and 3.
            i += i + 2 < Raw.Count && !grid.World.CircleCast(Raw[i], Raw[i + 2], grid.Probe, grid.Obstacles) ? 2 : 1;
        }
    }
}
