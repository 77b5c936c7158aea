using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.Data.Layout;
using Nelvora.Game.HoleGame.Catalogue;

namespace Nelvora.Game.HoleGame.Rules;

/// <summary>Measures a level. Items that the catalogue doesn't know count for nothing.</summary>
public static class HoleGameLevelUtilities
{
    /// <summary>Returns the experience for swallowing everything.</summary>
    public static int GetLevelMaxXp(HoleGameLevelState state, IHoleGameConfiguration gameConfig) =>
        Known(state.Items.Values.Select(static item => item.Id), gameConfig)
            .Sum(static item => item.XpGrantCapability.Enabled ? HoleGameXpUtility.ConvertToXp(item.XpGrantCapability.XpGrantClass) : 0);

    /// <summary>Returns the size of the largest goal. Without goals, the rewards on the board are what the player goes for.</summary>
    public static int GetBiggestGoalSize(HoleGameLevelLayout layout, IHoleGameConfiguration gameConfig, HoleGameLevelState levelState) =>
        Largest(layout.Goals.Count > 0 && !levelState.IsBonusLevel
            ? layout.Goals
            : levelState.Items.Values.Where(static item => item.IsInLevelReward).Select(static item => item.Id), gameConfig);

    public static int GetMaxItemSize(HoleGameLevelLayout layout, IHoleGameConfiguration config) => Largest(layout.UsedItems, config);

    private static int Largest(IEnumerable<string> ids, IHoleGameConfiguration config) =>
        Known(ids, config).Select(static item => item.MinHoleSize).DefaultIfEmpty().Max();

    private static IEnumerable<HoleGameItemConfig> Known(IEnumerable<string> ids, IHoleGameConfiguration config)
    {
        foreach (var id in ids)
        {
            if (config.TryGetConfig(id, out var item))
                yield return item!;
        }
    }
}
