/*
 * Places line pieces on the floor cells that border the ways of platforms. The constructor does
 * the whole job: the detection gathers the bordered sides per floor cell, FloorPieces picks a type
 * and angle from these four flags, and a layout built without cells turns grid cells into
 * positions. If either collection is null, Items stays empty.
 */
namespace Modules.HoleGame.Runtime.ModularSurface.Data;

/// <summary>Lines on the floor beside the ways of moving platforms.</summary>
public sealed class ModularSurfaceCautionLinesData
{
    public ModularSurfaceCautionLinesData(
        List<Coordinates2Int>? platformCells, ICollection<Coordinates2Int>? floorCells, ModularSurfaceData modularSurfaceData)
    {
        if (platformCells == null || floorCells == null)
            return;
        var place = new ModularSurfaceViewData(selectedCells: null, modularSurfaceData);
        foreach (var (cell, sides) in DetectCautionLineCells(platformCells, floorCells))
        {
            var (type, angle) = FloorPieces.DetermineCautionLineTypeAndAngle(sides.Up, sides.Down, sides.Right, sides.Left);
            Items.Add(new ModularSurfaceItemViewData { Type = type, Angle = angle, LocalPosition = place.PositionOf(cell), GridPosition = cell });
        }
    }

    public List<ModularSurfaceItemViewData> Items { get; } = [];

    /// <summary>Each floor cell with the sides on which a platform passes, in the order in which they are met.</summary>
    private static OrderedDictionary<Coordinates2Int, (bool Up, bool Down, bool Right, bool Left)> DetectCautionLineCells(
        List<Coordinates2Int> platformCells, ICollection<Coordinates2Int> floorCells)
    {
        var found = new OrderedDictionary<Coordinates2Int, (bool Up, bool Down, bool Right, bool Left)>();
        foreach (var cell in platformCells)
        {
            // The flag names the side as seen from the floor cell, so it is the opposite of the
            // step taken: platform cell (2, 3) sets Down on floor cell (2, 4).
            Mark(new(cell.X, cell.Y + 1), sides => sides with { Down = true });
            Mark(new(cell.X, cell.Y - 1), sides => sides with { Up = true });
            Mark(new(cell.X + 1, cell.Y), sides => sides with { Left = true });
            Mark(new(cell.X - 1, cell.Y), sides => sides with { Right = true });
        }
        return found;
        void Mark(Coordinates2Int side, Func<(bool Up, bool Down, bool Right, bool Left), (bool, bool, bool, bool)> turnOn)
        {
            // Flags add up over several platform cells, starting from all false. If (3, 4) is a
            // platform cell too, (2, 4) ends with Down and Right.
            if (floorCells.Contains(side))
                found[side] = turnOn(found.TryGetValue(side, out var sides) ? sides : default);
        }
    }
}
