using Core.Analytics;
using FeatureToggles.Runtime;
using Nelvora.Core;

namespace Nelvora.Game.Analytics;

/// <summary>How reports name where levels come from.</summary>
public static class LevelOrigin
{
    /// <summary>Only levels of the progression can come from the backend.</summary>
    public static string ResolveOtaSource(IConfigDefaultsService toggles, GameState gameState = GameState.NORMALSEQUENCE) =>
        gameState == GameState.NORMALSEQUENCE && toggles.GetToggle("ota_levels_on") ? "ota" : "local";

    /// <summary>The level's own names, as older reports call them.</summary>
    public static IAnalyticsEvent AddBoardIds(this IAnalyticsEvent stat) =>
        stat.AddParam("board_ids", stat.AsDictionary().GetValueOrDefault("level_id"));

    public static string ResolveConfigurationOrigin(string source) => source == "ota" ? "admin" : "firebase";
}
