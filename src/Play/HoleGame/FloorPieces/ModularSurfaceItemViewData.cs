namespace Modules.HoleGame.Runtime.ModularSurface.Data;

/// <summary>Which piece of floor a cell shows, depending on its neighbours. Directions are those of a piece at angle 0.</summary>
public enum ModularSurfaceItemConfigType
{
    Full = 0,

    /// <summary>Open all around.</summary>
    Solo = 1,

    /// <summary>Open above.</summary>
    Side = 2,

    /// <summary>Joined below and to the left.</summary>
    OutCorner = 3,

    /// <summary>Fills the upper right corner of a joined cell.</summary>
    InCorner = 4,

    /// <summary>Joined below only.</summary>
    OutCornerTwo = 5,

    /// <summary>Joined to the right and left.</summary>
    SidesTwo = 6,
    OutCornerRound = 7,
    InCornerRound = 8,

    /// <summary>The plane around the floor, one for each layout.</summary>
    Water = 9,
}

/// <summary>Where one piece of floor stands, and how it is turned.</summary>
public class ModularSurfaceItemViewData
{
    public ModularSurfaceItemConfigType Type;
    public Vector3 LocalPosition;

    /// <summary>Degrees, clockwise seen from above.</summary>
    public int Angle;

    /// <summary>0 for the floor itself.</summary>
    public int GroupId;
    public Coordinates2Int GridPosition;
}

/// <summary>Fills the corner between two neighbours of its cell.</summary>
public sealed class ModularSurfaceInCornerItemViewData : ModularSurfaceItemViewData
{
    public Coordinates2Int GridPositionSideOne, GridPositionSideTwo;
}
