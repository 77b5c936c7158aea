/*
 * Translates between the coin chests counted from 0 and their values in ChestType, by shifting the
 * number. A value without a counterpart is logged and becomes the red chest.
 */
using Logger.Services;

namespace Modules.UI.Chest.Scripts;

/// <summary>The chests of coins, counted from 0.</summary>
public enum ColorfulChestType
{
    CoinChestRed = 0,
    CoinChestPurple = 1,
    CoinChestBlue = 2,
}

/// <summary>Finds the chest for a colour.</summary>
public static class ChestUtil
{
    /// <summary>
    /// The shift needs the three coin chests to follow each other in ChestType in the same order:
    /// blue, 2, must be FirstColorful + 2.
    /// </summary>
    private const int FirstColorful = (int)ChestType.CoinChestRed;

    public static ChestType ConvertColorfulChestTypeToChestType(ColorfulChestType colorful)
    {
        // An enum can hold any number, such as a cast 3, so the value is checked first.
        if (Enum.IsDefined(colorful))
            return (ChestType)((int)colorful + FirstColorful);
        CoreLogger.LogError($"ConvertColorfulChestTypeToChestType not converted {colorful}", "Global");
        return ChestType.CoinChestRed;
    }

    public static ColorfulChestType ConvertChestTypeToColorfulChestType(ChestType chestType)
    {
        if (chestType is ChestType.CoinChestRed or ChestType.CoinChestPurple or ChestType.CoinChestBlue)
            return (ColorfulChestType)((int)chestType - FirstColorful);
        CoreLogger.LogError($"ConvertChestTypeToColorfulChestType not converted {chestType}", "Global");
        return ColorfulChestType.CoinChestRed;
    }
}
