/*
 * Sorts areas on the ground into a grid of square cells, so that a search reads only the cells
 * near it. Insert files an item's whole area in each cell that it touches, and Collect picks its
 * cells through the same CellsOf, so that both agree. Nothing is taken out again: an item that has
 * moved is simply inserted once more.
 */
using Nelvora.Engine;

namespace Nelvora.Game.HoleGame.Items;

/// <summary>A rectangle on the ground; its edges belong to it.</summary>
public readonly record struct GroundArea(float MinX, float MinZ, float MaxX, float MaxZ)
{
    public static GroundArea Of(Bounds box) => new(box.Min.X, box.Min.Z, box.Max.X, box.Max.Z);
    public static GroundArea Around(Vector3 center, float half) => new(center.X - half, center.Z - half, center.X + half, center.Z + half);

    public bool Overlaps(GroundArea other) => MinX <= other.MaxX && other.MinX <= MaxX && MinZ <= other.MaxZ && other.MinZ <= MaxZ;
}

/// <summary>Finds items by the places where they and their shadows lie. An item that has moved is found at its old places, too.</summary>
public sealed class InfluenceMap
{
    private const float CellSize = 4;

    private readonly List<(int Index, GroundArea Area)>[,] _cells;
    private readonly GroundArea _ground;

    public InfluenceMap(GroundArea ground)
    {
        _ground = ground;
        // The extra cell takes the far edge: a ground 8 wide has the cells 0 to 2, and a place at
        // exactly 8 falls into cell 2.
        _cells = new List<(int, GroundArea)>[1 + (int)((ground.MaxX - ground.MinX) / CellSize), 1 + (int)((ground.MaxZ - ground.MinZ) / CellSize)];
        for (var x = 0; x < _cells.GetLength(0); x++)
        {
            for (var z = 0; z < _cells.GetLength(1); z++)
                _cells[x, z] = [];
        }
    }

    public void Insert(int index, GroundArea area)
    {
        var (left, near, right, far) = CellsOf(area);
        for (var x = left; x <= right; x++)
        {
            for (var z = near; z <= far; z++)
                _cells[x, z].Add((index, area));
        }
    }

    /// <summary>
    /// Doesn't clear the set, so the results of several searches add up.
    /// </summary>
    public void Collect(GroundArea area, IndexSet found)
    {
        var (left, near, right, far) = CellsOf(area);
        for (var x = left; x <= right; x++)
        {
            for (var z = near; z <= far; z++)
            {
                foreach (var (index, place) in _cells[x, z])
                {
                    // Cells are coarse, so the exact areas decide. An item filed in several cells
                    // turns up repeatedly, which the set absorbs.
                    if (place.Overlaps(area))
                        found.Add(index);
                }
            }
        }
    }

    /// <summary>Areas beyond the ground count for the cells at its edge.</summary>
    private (int Left, int Near, int Right, int Far) CellsOf(GroundArea area) =>
        (Cell(area.MinX - _ground.MinX, 0), Cell(area.MinZ - _ground.MinZ, 1), Cell(area.MaxX - _ground.MinX, 0), Cell(area.MaxZ - _ground.MinZ, 1));

    private int Cell(float way, int dimension) => (int)Math.Clamp(way / CellSize, 0, _cells.GetLength(dimension) - 1);
}
