/*
 * Puts golden tiles into a level's state when the level starts and counts how many have been
 * swallowed, apart from the level's own goals. StartLevel fills the data kept by item id, hands
 * the goal to the quest controller and then listens for consumed items until DeinitializeLevel. A
 * new level gets its tiles from the golden tile service, a recovered one from the snapshot. The
 * getters read the same dictionary, so an id without data has goal 0 and amount 0.
 */
using Core.BoardNS;
using FeatureToggles.Runtime;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.Data.Layout;
using Modules.HoleGame.Runtime.Interfaces;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Recovery;
using Nelvora.Game.HoleGame.Rules;
using Nelvora.Game.HoleGame.Signals;
using Nelvora.Game.Streaks;
using Quillfen.Nelvora.OfflineMode;

namespace Modules.HoleGame.Runtime.Controllers;

/// <summary>Puts the golden tiles on the board and counts them.</summary>
public sealed class HoleGameSpecialItemController(
    GoldenTileQuestController goldenTileQuestController, IHoleGameConfiguration configuration, ILogger logger,
    IHoleGameRecoveryController recoveryController, IOfflineService offlineService, IConfigDefaultsService configDefaultsService,
    IGoldenTileService? goldenTiles = null)
    : IHoleGameSideGoalController, IHoleGameService
{
    public const string GoldenTile = "GoldenTile";

    private readonly Listeners _signals = new();
    private readonly Dictionary<string, HoleGameSpecialItemData> _specialItemsData = [];

    /// <summary>
    /// Neither StartLevel nor the counting looks at this, so tiles are placed and counted offline,
    /// too.
    /// </summary>
    public bool Enabled => offlineService.IsOnline;
    public List<string> SpecialItemsGoalsIds => [.. _specialItemsData.Keys];

    public void StartLevel(IHoleGameController holeGameController, HoleGameLevelLayout layout, HoleGameLevelState state)
    {
        _specialItemsData.Clear();
        GenerateGoldenTiles(layout, state);
        // Must follow GenerateGoldenTiles: the goal is read from the dictionary, which has just
        // been cleared.
        goldenTileQuestController.SetGoldenTilesInLevel(GetSpecialItemGoal(GoldenTile));
        _signals.Listen<HoleGameItemConsumedSignal>(ItemConsumed);
    }

    public void DeinitializeLevel() => _signals.End();

    public int GetSpecialItemGoal(string itemId) => GetSpecialItemData(itemId)?.Goal ?? 0;
    public HoleGameSpecialItemData? GetSpecialItemData(string itemId) => _specialItemsData.GetValueOrDefault(itemId);
    public int GetSpecialItemCollectedAmount(string itemId) => GetSpecialItemData(itemId)?.CollectedAmount ?? 0;

    private void GenerateGoldenTiles(HoleGameLevelLayout layout, HoleGameLevelState state)
    {
        // Without an active quest no level gets tiles. With one, only bonus levels go without, and
        // only if the toggle is on.
        if (!goldenTileQuestController.IsGoldenTileQuestActive || state.IsBonusLevel && configDefaultsService.GetToggle("exclude_gae_from_bonus"))
            return;
        // Null leaves no entry at all, in a recovered level, too. An empty list still makes an
        // entry, with goal 0 in a new level.
        if (goldenTiles?.GetGoldenItemsDataForLevel() is not { } tiles)
            return;
        _specialItemsData[GoldenTile] = !state.IsRecoveryMode
            ? new HoleGameSpecialItemData { Goal = Scatter(tiles, layout, state) }
            : Restore(
                recoveryController.RecoverySnapshot?.HoleGameRecoverySnapshotData?.HoleGameLayout?.Elements?.FindAll(
                    static element => element.ItemId == GoldenTile)
                    ?? [],
                state);
    }

    private int Scatter(List<GoldenItemInLevel> tiles, HoleGameLevelLayout layout, HoleGameLevelState state)
    {
        // Both are measured before the first tile is added, so all tiles are scaled by the same
        // numbers.
        var (maxXp, maxGoal) =
            (HoleGameLevelUtilities.GetLevelMaxXp(state, configuration), HoleGameLevelUtilities.GetBiggestGoalSize(layout, configuration, state));
        var count = 0;
        foreach (var tile in tiles)
        {
            // The count runs on across the kinds of tiles: amounts of 2 and 3 add five items and
            // give a goal of 5.
            for (var i = 0; i < tile.amount; i++, count++)
                state.AddItem(new HoleGameLevelItemState(
                    GoldenTile, spawnPosition: default, spawnRotation: default, GetGoldenItemSize(tile, maxXp, maxGoal, state.IsBonusLevel),
                    isGrouped: false, groupId: -1, blockerDependencyGroupId: -1, shrunkAmount: 0, shouldRandomizePosition: true));
        }
        return count;
    }

    private static HoleGameSpecialItemData Restore(List<Recovery.Data.HoleGameRecoveryLevelLayoutElement> tiles, HoleGameLevelState state)
    {
        foreach (var tile in tiles)
            state.AddItem(HoleGameItemsUtilities.ConvertRecoveryElement(tile));
        // Tiles that were already consumed belong to the goal as well: five tiles, two of them
        // consumed, resume at 2 of 5.
        return new HoleGameSpecialItemData { Goal = tiles.Count, CollectedAmount = tiles.Count(static tile => tile.Consumed) };
    }

    private float GetGoldenItemSize(GoldenItemInLevel tile, int maxLevelXp, int maxGoalSize, bool isBonusLevel)
    {
        var scales = configuration.ScaleUpMultiplier;
        // A modular size goes before the numbered one. A bonus level replaces it, but leaves
        // numbered sizes as they are.
        if (!string.IsNullOrEmpty(tile.modularSize))
            return HoleGameItemsUtilities.CalculateItemScale(isBonusLevel ? "random_1_3" : tile.modularSize, maxLevelXp, maxGoalSize, scales);
        if (tile.size > scales.Length)
            logger.Error($"GoldenItem size exceeds the maximum allowed size in configuration. {tile.size}", "coregame");
        // Sizes count from 1. With four scales, sizes 0 and 1 take the first, and 7 is logged and
        // takes the fourth. There must be at least one scale, since Math.Clamp throws if its upper
        // limit is below 1.
        return scales[Math.Clamp(tile.size, 1, scales.Length) - 1];
    }

    private void ItemConsumed(int itemIndex, string itemId)
    {
        if (GetSpecialItemData(itemId) is not { } data)
            return;
        // Raised before the signal, so that listeners see the new amount.
        data.CollectedAmount++;
        SignalBus.Get<HoleGameSpecialItemAdvancedSignal>().Invoke(itemId, data);
    }
}
