using Modules.HoleGame.Runtime.Data;
using Nelvora.Game.HoleGame.Catalogue;

namespace Nelvora.Game.HoleGame.Rules;

/// <summary>How large items are, and which hole they need.</summary>
public static partial class HoleGameItemsUtilities
{
    /// <summary>Returns the size of the hole that an item needs. A larger copy needs the first hole that has grown as much.</summary>
    public static int CalculateItemHoleSize(HoleGameItemConfig itemConfig, float[] scaleUpMultiplier, float scale)
    {
        if (scale <= 1 || itemConfig.ScaleCapability is not { Enabled: true } || itemConfig.VisualItemConfig.ShouldIgnoreSrink)
            return itemConfig.MinHoleSize;
        var last = scaleUpMultiplier.Length - 1;
        for (var size = Math.Clamp(itemConfig.MinHoleSize, 0, last); size < last; size++)
        {
            if (scaleUpMultiplier[size] >= scale || IsSame(scaleUpMultiplier[size], scale))
                return size;
        }
        return last;
    }

    /// <summary>The smallest hole that can swallow this copy at its present size.</summary>
    public static int GetNeededHoleSize(this HoleGameLevelItemState item, HoleGameItemConfig config, float[] scaleUpMultiplier)
    {
        var size = CalculateItemHoleSize(config, scaleUpMultiplier, item.SpawnScale);
        return Math.Max(config.VisualItemConfig.ShouldIgnoreSrink ? size : size - item.ShrunkAmount, 0);
    }

    /// <summary>Calculates the scale of an item. The rule names what it is measured by.</summary>
    public static float CalculateItemScale(string? algo, int maxXp, int maxGoalSize, float[] scaleMultipliers)
    {
        return algo switch
        {
            "max_hole_size" => ScaleByLevel(HoleGameXpUtility.XpToLevel(maxXp)),
            "max_goal_item" => ScaleByLevel(maxGoalSize),
            "random_1_3" => ScaleByLevel(OneOrTwo()),
            "max_rand" => ScaleByLevel(Math.Max(OneOrTwo(), HoleGameXpUtility.XpToLevel(maxXp) - 3)),
            _ => 1,
        };

        float ScaleByLevel(int level) => scaleMultipliers[Math.Clamp(level - 1, 0, scaleMultipliers.Length - 1)];
        static int OneOrTwo() => GameRandom.Shared.Range(1, 3);
    }

    private static bool IsSame(float a, float b) =>
        MathF.Abs(a - b) < MathF.Max(1e-6f * MathF.Max(MathF.Abs(a), MathF.Abs(b)), 8 * float.Epsilon);
}
