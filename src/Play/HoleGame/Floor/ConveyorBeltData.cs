using Modules.HoleGame.Runtime.ModularSurface.Data;
using Modules.HoleGame.Runtime.ModularSurface.View;

namespace Modules.HoleGame.Runtime.Data;

/// <summary>On the floor's grid. Up is away from the viewer if the floor isn't rotated.</summary>
public enum ConveyorBeltDirection { Left = 0, Right = 1, Up = 2, Down = 3 }

/// <summary>The way through one cell of a belt: out of it, and into it where that is known.</summary>
public readonly record struct PathDirectionsData(ConveyorBeltDirection Direction, bool IsCorner)
{
    public ConveyorBeltDirection? PreviousDirection { get; init; }
    public Coordinates2Int NextCoordinates { get; init; }
    public Coordinates2Int PreviousCoordinates { get; init; }
}

/// <summary>One belt of the running level.</summary>
public sealed class ConveyorBeltGroupData
{
    public int GroupId;

    /// <summary>Listed in the order of the level file.</summary>
    public HashSet<Coordinates2Int> BeltCells = [];
    public List<HoleGameModularSurfaceItemView> Views = [];
    public ConveyorBeltDirection Direction;
    public bool IsCircular;

    /// <summary>The direction in the world.</summary>
    public Vector3 DirectionVector;
    public Dictionary<Coordinates2Int, PathDirectionsData> PathDirections = [];

    /// <summary>The indices of the items on the belt.</summary>
    public HashSet<int> Items = [];

    /// <summary>Units per second.</summary>
    public float Speed;
}
