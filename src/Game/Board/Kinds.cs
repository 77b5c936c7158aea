using Modules.HoleGame.Runtime.Data;

namespace Modules.HoleGame.Runtime.Data
{
    /// <summary>The kinds of obstacles.</summary>
    public enum HoleGameBlockerType
    {
        None = 0,
        Bomb = 1,
        Gate = 2,
        MovingPlatform = 3,
        ConveyorBelt = 4,
        Bridge = 5,
        Chest = 6,
    }
}

namespace Nelvora.Game.HoleGame.Catalogue
{
    public static class HoleGameBlockerTypeUtils
    {
        /// <summary>Returns the name used in analytics.</summary>
        public static string GetSurfaceTypeName(HoleGameBlockerType type) => type switch
        {
            HoleGameBlockerType.Gate => "gate",
            HoleGameBlockerType.MovingPlatform => "moving_platform",
            HoleGameBlockerType.ConveyorBelt => "conveyor_belt",
            HoleGameBlockerType.Chest => "chest",
            _ => type.ToString(),
        };
    }

    [Flags]
    public enum RigidbodyFreezeAxes
    {
        None = 0,
        PositionX = 1,
        PositionY = 2,
        PositionZ = 4,
        RotationX = 8,
        RotationY = 16,
        RotationZ = 32,
    }

    /// <summary>
    /// How much experience an item gives, by its name. HoleGameXpUtility knows the numbers. The values are in the order in which they were added.
    /// </summary>
    public enum XpGrantClass
    {
        Xp2 = 0,
        Xp8 = 1,
        Xp20 = 2,
        Xp30 = 3,
        Xp40 = 4,
        Xp50 = 5,
        Xp4 = 6,
        Xp70 = 7,
        Xp100 = 8,
        Xp10 = 9,
        Xp60 = 10,
        Xp150 = 11,
        Xp500 = 12,
        Xp200 = 13,
        Xp300 = 14,
        Xp400 = 15,
    }

    /// <summary>What a swallowed power item does to the hole for a while.</summary>
    [Flags]
    public enum HoleGameItemPowerType
    {
        None = 0,
        SizeDecrease = 2,
        ReverseMagnet = 4,
        HoleBlocker = 8,
    }
}
