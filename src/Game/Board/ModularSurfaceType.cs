using Modules.HoleGame.Runtime.Data;

namespace Modules.HoleGame.Runtime.ModularSurface.Data;

/// <summary>What a piece of floor is.</summary>
public enum ModularSurfaceType
{
    Main = 0,
    Mud = 1,
    Ice = 2,
    MovingPlatform = 3,
    Gate = 4,

    /// <summary>Created beside the ways of platforms. Level files never contain it.</summary>
    CautionLines = 5,
    ConveyorBelt = 6,
    Chest = 7,

    /// <summary>Not a floor, but an item on which others ride.</summary>
    Carrier = 8,
}

public static class ModularSurfaceTypeUtils
{
    /// <summary>The name that analytics use.</summary>
    public static string GetSurfaceTypeName(ModularSurfaceType type) => type switch
    {
        ModularSurfaceType.Mud => "mud",
        ModularSurfaceType.Ice => "ice",
        ModularSurfaceType.MovingPlatform => "moving_platform",
        ModularSurfaceType.Gate => "gate",
        ModularSurfaceType.ConveyorBelt => "conveyor_belt",
        ModularSurfaceType.Chest => "chest",
        _ => type.ToString(),
    };
}

/// <summary>The grid on which floors are laid.</summary>
public static class ModularSurfaceConst
{
    public const int Rows = 60, Columns = 60;

    /// <summary>The side of a cell.</summary>
    public const float UnitSize = 5.7373f;
    public const float HalfUnitSize = 2.86865f;

    public static HoleGameBlockerType GetBlockerTypeFromSurfaceType(ModularSurfaceType type) => type switch
    {
        ModularSurfaceType.MovingPlatform => HoleGameBlockerType.MovingPlatform,
        ModularSurfaceType.Gate => HoleGameBlockerType.Gate,
        ModularSurfaceType.Chest => HoleGameBlockerType.Chest,
        _ => HoleGameBlockerType.None,
    };
}
