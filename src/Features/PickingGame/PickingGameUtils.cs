/*
 * Counts the tiles that still hide the items on a board, checks board data and fills a dictionary
 * for analytics. An item covers a rectangle that starts at the placed item's X and Y and takes its
 * size from the kind with the same Id in the config. ValidateData names the first fault as a text,
 * while the sums throw for an item without a kind, so data should pass ValidateData first. Nothing
 * is stored between calls.
 */
namespace Quillfen.Nelvora.PickingGame.Runtime;

/// <summary>Calculations about a board and its broken tiles.</summary>
public static class PickingGameUtils
{
    /// <summary>Checks the data. The error names the first thing that is wrong.</summary>
    public static (bool IsValid, string Error) ValidateData(PickingGameConfigData? config, PickingGameStateData state, int stageIndex)
    {
        // The config is checked first because the state check reads its stages. The ?? stops at
        // the first fault, so config! can't be null there.
        var error = FaultIn(config) ?? FaultIn(state, config!, stageIndex) ?? "";
        return (error.Length == 0, error);
    }

    public static bool HasItemRevealed(
        PickingGameStageItemData item, PickingGameItemData itemConfig, List<PickingGameRevealedTileData> brokenTiles) =>
        GetRemainingTileToRevealItem(item, itemConfig, brokenTiles) == 0;

    /// <summary>
    /// Looks up each tile of the item's rectangle among the broken ones. A 2x1 item at (1, 2)
    /// covers (1, 2) and (2, 2), so with (2, 2) broken the result is 1. A null argument gives 0.
    /// </summary>
    public static int GetRemainingTileToRevealItem(
        PickingGameStageItemData? item, PickingGameItemData? itemConfig, List<PickingGameRevealedTileData>? brokenTiles)
    {
        if (item == null || itemConfig == null || brokenTiles == null)
            return 0;
        var covered = 0;
        for (var x = item.X; x < item.X + itemConfig.Width; x++)
        {
            for (var y = item.Y; y < item.Y + itemConfig.Height; y++)
                covered += brokenTiles.Contains(new PickingGameRevealedTileData(x, y)) ? 0 : 1;
        }
        return covered;
    }

    public static int GetRemainingTileToRevealAllItems(
        List<PickingGameStageItemData>? items, PickingGameConfigData? config, List<PickingGameRevealedTileData>? brokenTiles) =>
        items == null || config == null ? 0 : items.Sum(item => GetRemainingTileToRevealItem(item, KindOf(item, config), brokenTiles));

    public static int GetTotalTileToRevealAllItems(List<PickingGameStageItemData>? items, PickingGameConfigData? config) =>
        items == null || config == null ? 0 : items.Select(item => KindOf(item, config)).Sum(static kind => kind.Width * kind.Height);

    public static void AddMiniGameAnalytics(
        Dictionary<string, object?>? dictionary, PickingGameConfigData? config, PickingGameStateData? state, int stageIndex)
    {
        if (dictionary == null || state == null || config?.Stages is not { } stages || stageIndex >= stages.Count)
            return;
        var stage = stages[stageIndex];
        var left = stage.Width * stage.Height - (state.BrokenTiles?.Count ?? 0);
        dictionary["initial_tile_count"] = stage.Width * stage.Height;
        dictionary["tiles_left"] = left;
        // Tiles left here plus the full area of later stages: a 5x5 board with 4 broken tiles and
        // a 6x6 board to come give 21 + 36 = 57. stageIndex is a list position above but is
        // compared with Index here, so the two must agree.
        dictionary["status"] = left + stages.Where(later => later.Index > stageIndex).Sum(static later => later.Width * later.Height);
        dictionary["mission_target"] = stage.StageItemDataList?.Count ?? 0;
        dictionary["amount"] = GetTotalTileToRevealAllItems(stage.StageItemDataList, config);
        dictionary["board_id"] = stage.Seed;
        // An empty list replaces null, because null would give 0 instead of the full amount.
        dictionary["amount_left"] = GetRemainingTileToRevealAllItems(stage.StageItemDataList, config, state.BrokenTiles ?? []);
    }

    private static PickingGameItemData KindOf(PickingGameStageItemData item, PickingGameConfigData config) =>
        config.Items?.Find(kind => kind.Id == item.Id) ?? throw new KeyNotFoundException($"no kind of thing is called {item.Id}");

    private static string? FaultIn(PickingGameConfigData? config)
    {
        if (config == null)
            return "config";
        if (config.Items is not { Count: > 0 } items)
            return "config_items";
        if (config.Stages is not { Count: > 0 } stages)
            return "config_stages";
        for (var i = 0; i < stages.Count; i++)
        {
            if (stages[i].StageItemDataList is not { } placed)
                return $"config_stages_stage_item_data_list_{i}";
            if (placed.Find(item => !items.Exists(kind => kind.Id == item.Id)) is { } strange)
                return $"config_stages_stage_item_data_list_{i}_item_id_{strange.Id}_not_found_in_config_items";
        }
        return null;
    }

    private static string? FaultIn(PickingGameStateData state, PickingGameConfigData config, int stageIndex)
    {
        // Without broken tiles the stage isn't looked up, so stageIndex must be valid only when
        // there are some.
        if (state.BrokenTiles is not { Count: > 0 } tiles)
            return null;
        var stage = config.Stages![stageIndex];
        // Coordinates count from zero: on a 5x4 board, X = 5 or Y = 4 is already outside.
        var outside = tiles.FindIndex(tile => tile.X >= stage.Width || tile.Y >= stage.Height);
        return outside < 0 ? null : $"state_broken_tile_{outside}_out_of_bounds, stage {stageIndex}: {stage.Width}x{stage.Height}";
    }
}
