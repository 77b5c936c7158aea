/*
 * Collects the fixed facts of a level, such as its goals, item counts and largest sizes, under the
 * keys of the reports. Of builds the dictionary that HoleLevelReport keeps, while the size methods
 * count what is left on the board at the time of the call. AddStartZoom writes straight into an
 * event.
 */
using Core.Analytics;
using Modules.HoleGame.Runtime.Controllers;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.Interfaces;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Rules;
using Nelvora.Game.HoleGame.Settings;
using Newtonsoft.Json;

namespace Nelvora.Game.HoleGame.Reports;

/// <summary>Describes what a level consists of, with the names that reports use.</summary>
public sealed class HoleLevelDescription(
    IHoleGameController game, IHoleGameConfiguration configuration, IHoleGameSideGoalManager sideGoals, IHoleGameConfigService settings)
{
    /// <summary>
    /// Limits the keys for single goals; further goals still count in the amount and in the
    /// content.
    /// </summary>
    private const int MostGoals = 5;

    public Dictionary<string, object?> Of(HoleGameLevelState state)
    {
        // Missing goals are treated as an empty list, and missing analytics data gives null
        // values. The goal type follows from two counts: 120 items with a goal of 120 means all
        // are collected, with a goal of 45 only certain ones.
        var (goal, goals, known) = (game.GetInitialGoalItemAmount(), state.Goals ?? [], game.CurrentAnalyticsData);
        var described = new Dictionary<string, object?>
        {
            ["initial_tiles_count_1"] = state.Items.Count,
            ["total_golden_tile"] = sideGoals.GetSpecialItemGoal(HoleGameSpecialItemController.GoldenTile),
            ["unique_tile_count_1"] = known?.InitialItemTypesAmount,
            ["goal_type"] = state.Items.Count == goal ? "collect_all_items" : "collect_unique_items",
            ["goal_initial_tile_count"] = goal,
            ["goal_amount"] = goals.Count,
            ["level_goal_content_1"] = JsonConvert.SerializeObject(goals.ToDictionary(static one => one.Key, static one => one.Value.Value)),
            ["initial_bomb_count"] = known?.InitialBombsAmount,
            ["surface_size"] = game.CurrentLevelLayout?.ModularSurfaceData?.SelectedCells?.Count ?? 0,
            ["max_hole_size_in_level"] = HoleGameXpUtility.XpToLevel(HoleGameLevelUtilities.GetLevelMaxXp(state, configuration)),
        };
        // Numbered from 1, so three goals give goal_1_size to goal_3_size. A goal without a
        // configuration gets 0.
        foreach (var (id, i) in goals.Keys.Take(MostGoals).Select(static (id, i) => (id, i)))
            described[$"goal_{i + 1}_size"] = configuration.TryGetConfig(id, out var item) ? item!.MinHoleSize : 0;
        // Both maxima are computed from the layout. Without one their keys are absent, not zero.
        if (game.CurrentLevelLayout is not { } layout)
            return described;
        described["max_goal_size"] = HoleGameLevelUtilities.GetBiggestGoalSize(layout, configuration, state);
        described["max_item_size"] = HoleGameLevelUtilities.GetMaxItemSize(layout, configuration);
        return described;
    }

    /// <summary>Adds the distance from which the camera comes at the start of a level, if it does.</summary>
    public void AddStartZoom(IAnalyticsEvent analyticsEvent)
    {
        if (settings.GeneralLevelConfig is not { StartLevelZoomEnabled: true } general || game.CurrentLevelLayout is not { } layout)
            return;
        // Zero in the layout means that the level sets no distance of its own, and the general
        // setting is used and named as the source.
        var isFromFile = layout.StartLevelZoomDistance != 0;
        analyticsEvent
            .AddParam("zoom_out_distance", isFromFile ? layout.StartLevelZoomDistance : general.StartLevelZoomDistance)
            .AddParam("zoom_out_source", isFromFile ? "level_json" : "admin");
    }

    /// <summary>Returns how many items of each size are left.</summary>
    public string Sizes(HoleGameLevelState state) => Sizes(state, static _ => true);
    /// <summary>
    /// The bomb ids are fetched once, when the delegate is made, and not for each item.
    /// </summary>
    public string BombSizes(HoleGameLevelState state) => Sizes(state, configuration.GetBombs().Contains);

    /// <summary>
    /// Gives JSON such as {"size_1":12,"size_3":4}. Swallowed items are left out, and a size with
    /// no items left has no entry.
    /// </summary>
    private string Sizes(HoleGameLevelState state, Func<string, bool> counts) => JsonConvert.SerializeObject(state.Items.Values
        .Where(item => !item.Consumed && counts(item.Id))
        .GroupBy(item => $"size_{SizeOf(item)}")
        .ToDictionary(static group => group.Key, static group => group.Count()));

    /// <summary>
    /// An item that can be scaled counts with the scale at which it was spawned, so items of the
    /// same id may fall into different groups. Others use the hole size they need, and unknown ones
    /// 0.
    /// </summary>
    private float SizeOf(HoleGameLevelItemState item) =>
        !configuration.TryGetConfig(item.Id, out var known) ? 0 : known!.ScaleCapability?.Enabled == true ? item.SpawnScale : known.MinHoleSize;
}
