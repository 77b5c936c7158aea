/*
 * Finds the pieces connected to the start by a flood fill with a stack, run once in the
 * constructor. Steps go to the four direct neighbours, never diagonally. Without main items,
 * ReachablePoints stays empty.
 */
using Modules.HoleGame.Runtime.ModularSurface.Data;
using Modules.HoleGame.Runtime.ModularSurface.View;

namespace Nelvora.Game.HoleGame.Floor;

/// <summary>The cells that the hole can reach from where it starts; the ways of platforms join them.</summary>
public sealed class ModularSurfaceConnectedData
{
    private static readonly Coordinates2Int[] Neighbors = [new(0, 1), new(0, -1), new(1, 0), new(-1, 0)];

    private readonly int _rows, _columns;

    public ModularSurfaceConnectedData(
        IReadOnlyDictionary<Coordinates2Int, HoleGameModularSurfaceItemView>? mainItems, IEnumerable<Coordinates2Int>? bridgeCoordinates,
        Coordinates2Int startPoint, int rows, int columns)
    {
        _rows = rows;
        _columns = columns;
        if (mainItems == null)
            return;
        // Bridge cells carry the search across gaps, but yield no piece unless they are main items
        // as well.
        var walkable = mainItems.Keys.Concat(bridgeCoordinates ?? []).ToHashSet();
        var visited = new HashSet<Coordinates2Int>();
        var open = new Stack<Coordinates2Int>([startPoint]);
        while (open.TryPop(out var cell))
        {
            // Cells are checked when popped, so one may be on the stack several times. Adding to
            // visited comes last and fails on a repeat, which ends the loop.
            if (!IsInRange(cell) || !walkable.Contains(cell) || !visited.Add(cell))
                continue;
            // A water piece is left out of the result, yet the search still goes on through it.
            if (mainItems.TryGetValue(cell, out var piece) && IsSupportedType(piece.Type))
                ReachablePoints.Add(piece);
            foreach (var step in Neighbors)
                open.Push(cell + step);
        }
    }

    public List<HoleGameModularSurfaceItemView> ReachablePoints { get; } = [];

    public bool IsInRange(Coordinates2Int point) => point.X >= 0 && point.X < _columns && point.Y >= 0 && point.Y < _rows;
    public static bool IsSupportedType(ModularSurfaceItemConfigType type) => type != ModularSurfaceItemConfigType.Water;
}
