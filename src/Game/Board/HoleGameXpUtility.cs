using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Settings;

namespace Nelvora.Game.HoleGame.Rules;

/// <summary>How much experience items give, and how much each level of the hole takes.</summary>
public static class HoleGameXpUtility
{
    private static readonly int[] LocalSizeXp = [0, 20, 70, 240, 620, 1100, 1800, 2500, 3200, 3900, 4700, 5500, 6300, 7100, 7900];
    private static readonly PerRun<int[]?> ConfigSizeXp = new(static () => null), TreatedSizeXp = new(static () => null);

    /// <summary>The total experience at which each level of the hole begins.</summary>
    public static int[] SizeXp => ConfigSizeXp.Value ?? LocalSizeXp;

    /// <summary>Ignores a table with too few levels.</summary>
    public static void SetConfig(HoleGameSettingsConfig? settings)
    {
        if (settings?.HoleXp is { } table && table.Length >= LocalSizeXp.Length)
            ConfigSizeXp.Value = table;
    }

    // The balancing of a level can replace the table for that level.
    public static void SetTreatedXpValues(int[] values) => TreatedSizeXp.Value = values;
    public static void ClearTreatedXpValues() => TreatedSizeXp.Value = null;
    public static int[]? GetCurrentTreatedXpValues() => TreatedSizeXp.Value;
    public static int[] GetActiveSizeXp() => TreatedSizeXp.Value ?? SizeXp;

    /// <summary>The size that players see, which is the hole's level plus 1.</summary>
    public static int XpToLevel(int xp)
    {
        var table = GetActiveSizeXp();
        var next = Array.FindIndex(table, start => start > xp);
        return next < 0 ? table.Length : next;
    }

    public static int EnsureValidLevel(int level) => Math.Clamp(level, 0, GetActiveSizeXp().Length - 1);
    public static int LevelToXp(int level) => GetActiveSizeXp()[EnsureValidLevel(level)];
    public static bool IsOnMaxLevel(int level) => level >= GetActiveSizeXp().Length - 1;

    public static int ConvertToXp(XpGrantClass xpClass) => xpClass switch
    {
        XpGrantClass.Xp2 => 2,
        XpGrantClass.Xp4 => 4,
        XpGrantClass.Xp8 => 8,
        XpGrantClass.Xp10 => 10,
        XpGrantClass.Xp20 => 20,
        XpGrantClass.Xp30 => 30,
        XpGrantClass.Xp40 => 40,
        XpGrantClass.Xp50 => 50,
        XpGrantClass.Xp60 => 60,
        XpGrantClass.Xp70 => 70,
        XpGrantClass.Xp100 => 100,
        XpGrantClass.Xp150 => 150,
        XpGrantClass.Xp200 => 200,
        XpGrantClass.Xp300 => 300,
        XpGrantClass.Xp400 => 400,
        XpGrantClass.Xp500 => 500,
        _ => 0,
    };

    public static XpGrantClass ConvertToXpGrantClass(int xp)
    {
        foreach (var xpClass in Enum.GetValues<XpGrantClass>())
        {
            if (ConvertToXp(xpClass) == xp)
                return xpClass;
        }
        throw new ArgumentException($"Invalid XP class value: {xp}");
    }
}
