/*
 * Fills _cachedRewards, keyed by the item's index in the level state, in one of three ways.
 * ProcessLevelJsonItems takes over items that the level already contains and notes whether coins
 * or packs were among them. HandleRegularSequence reads those two flags, so it has to run later;
 * it draws sets, swaps items that are too big and adds new items to the level. HandleRecoveryMode
 * instead rebuilds both the offered and the collected rewards from the restored state. All three
 * look up contents through TryGetItemRewards.
 */
using System.Diagnostics.CodeAnalysis;
using Levels;
using Modules.Gift.Scripts;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.SharedData;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Prizes;
using Nelvora.Game.HoleGame.Rules;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Modules.HoleGame.Runtime.Controllers;

/// <summary>
/// Decides which items of a level are rewards: those that the designer has placed, those drawn at random for the
/// player, or those that a broken-off level had.
/// </summary>
public sealed partial class HoleGameInLevelRewardsController
{
    private void ProcessLevelJsonItems()
    {
        foreach (var (index, item) in _levelState.Items)
        {
            // Ordinary items have no reward capability and drop out here.
            if (!TryGetItemConfig(item.Id, out var capability) || !capability.Enabled)
                continue;
            // Marked before the contents are checked, so a hidden item carries the mark too;
            // HandleRecoveryMode therefore tests Hidden as well.
            item.IsInLevelReward = true;
            if (!TryGetItemRewards(item.Id, out var rewards) || MissingCardEvent(item.Id))
            {
                item.Hidden = true;
                continue;
            }
            // Set only for items that have passed the checks, so a pack hidden for want of
            // contents doesn't keep drawn packs out.
            _hasJsonCoins |= capability.GoalGroupId == "coin";
            _hasJsonPacks |= capability.GoalGroupId == "pack";
            _cachedRewards.Add(index, new BoardReward(item.Id, rewards));
        }
    }

    private void HandleRegularSequence()
    {
        var items = GetConfigItems();
        // Coins from the designer shut out drawn coins, and packs shut out packs, each
        // independently. Entries without an id are already gone, as RandomizeConfig drops them.
        items.RemoveAll(
            item => _hasJsonCoins && item.ItemId!.StartsWith(Coins, StringComparison.Ordinal)
                || _hasJsonPacks && item.ItemId!.StartsWith(Packs, StringComparison.Ordinal));
        if (items.Count == 0)
            return;
        // Worked out once, before the loop adds items to the level, so that each drawn reward is
        // measured against the same values.
        var maxXp = HoleGameLevelUtilities.GetLevelMaxXp(_levelState, configuration);
        // One less than the level that the XP leads to: if XpToLevel gives 8, only items with a
        // MinHoleSize of up to 7 fit.
        var (maxHoleLevel, biggestGoal) =
            (HoleGameXpUtility.XpToLevel(maxXp) - 1, HoleGameLevelUtilities.GetBiggestGoalSize(_levelLayout, configuration, _levelState));
        foreach (var item in items)
        {
            if (!configuration.IsItemExist(item.ItemId!))
            {
                // A bad id costs only this reward; the loop goes on with the others.
                logger.Error(
                    $"Failed to create in-level reward for item id: {item.ItemId} reason: item does not exists in config, isRecovery: false",
                    Tag);
                continue;
            }
            var id = ProcessReplaceable(item.ItemId!, maxHoleLevel);
            // Tests the id after replacement, since that is what would be placed. Missing cards
            // are an expected case and aren't logged.
            if (MissingCardEvent(id))
                continue;
            var scale = string.IsNullOrEmpty(item.Size)
                ? 1
                : HoleGameItemsUtilities.CalculateItemScale(item.Size, maxXp, biggestGoal, configuration.ScaleUpMultiplier);
            if (id.Length == 0 || !CreateLevelItemState(id, item.ItemsAmount, scale))
                logger.Error($"Failed to create in-level reward for item id: {id}, isRecovery: false", Tag);
        }
    }

    /// <summary>Returns one set of coins and one of card packs, chosen by the backend for the player's next level.</summary>
    private List<InLevelRewardsItem> GetConfigItems()
    {
        var isInRounds = masters.HasJoined();
        // If the level state or its reward sets are missing, null reaches RandomizeConfig, which
        // returns an empty list, so the level simply gets no drawn rewards.
        var level = levelStateService.LevelStateData?.GetCurrentLevelConfig(
            isInRounds ? playerProgress.GetRound : playerProgress.GetProgress, isInRounds);
        return [.. (IEnumerable<InLevelRewardsItem>)[
            .. RandomizeConfig(level?.InLevelRewardsRef?.Coins), .. RandomizeConfig(level?.InLevelRewardsRef?.Packs)]];
    }

    private static List<InLevelRewardsItem> RandomizeConfig(List<InLevelRewardsConfig>? sets)
    {
        if (sets is not { Count: > 0 })
            return [];
        // A weighted draw: sum grows as Find walks the sets, and the first whose running total
        // exceeds the drawn number wins. With weights 2 and 3, the totals are 2 and 5, so 0 or 1
        // picks the first set and 2 to 4 the second. The last set serves as fallback if no total
        // exceeds it.
        var (drawn, sum) = (GameRandom.Shared.Range(0, sets.Sum(static set => set.Weight)), 0);
        return (sets.Find(set => drawn < (sum += set.Weight)) ?? sets[^1]).Items?.FindAll(static item => item.ItemId != null) ?? [];
    }

    /// <summary>Replaces a reward by smaller ones, until the hole of this level can take it. Returns an empty id if there is none.</summary>
    private string ProcessReplaceable(string itemId, int maxHoleLevel)
    {
        // Follows the chain of replacements: at a maximum of 5, an item that needs 9 gives way to
        // one that needs 6, then to one that needs 4, which is returned. An item that names itself
        // would loop forever, so that ends the search, as does an unknown replacement.
        while (configuration.GetConfig(itemId) is { } item)
        {
            if (maxHoleLevel >= item.MinHoleSize)
                return itemId;
            if (item.InLevelRewardCapability is not { Replaceable: true, ReplaceWithId: { Length: > 0 } smaller }
                || smaller == itemId
                || !configuration.IsItemExist(smaller))
                break;
            itemId = smaller;
        }
        return "";
    }

    private bool CreateLevelItemState(string itemId, int amount, float scale)
    {
        // Looked up before anything is added, so false means that the level is unchanged.
        if (!TryGetItemRewards(itemId, out var rewards))
            return false;
        // The copies share one reward object, but each has its own entry under its own index.
        var reward = new BoardReward(itemId, rewards);
        for (var i = 0; i < amount; i++)
        {
            var item = new HoleGameLevelItemState(
                itemId, Vector3.Zero, Vector3.Zero, scale, isGrouped: false, groupId: -1,
                blockerDependencyGroupId: -1, shrunkAmount: 0, shouldRandomizePosition: true)
            {
                IsInLevelReward = true,
            };
            _levelState.AddItem(item);
            // The index is read only after AddItem, as the key has to match the item's key in the
            // level state.
            _cachedRewards.Add(item.Index, reward);
        }
        return true;
    }

    private void HandleRecoveryMode()
    {
        var kept = recoveryController.RecoverySnapshot?.HoleGameRecoverySnapshotData?.InLevelRewardsMap;
        foreach (var (index, item) in _levelState.Items)
        {
            if (!item.IsInLevelReward || item.Hidden)
                continue;
            // What the snapshot kept goes first, so the player finds the same contents again even
            // if the configured ones have changed. The configuration is asked only if nothing
            // usable was kept.
            var rewards = MapRecoveryRewards(kept?.GetValueOrDefault(item.Id));
            if (rewards == null && !TryGetItemRewards(item.Id, out rewards))
            {
                logger.Error($"In-Level rewards config is missing for itemId: {item.Id}. Both mappedRewards and TryGetItemRewards failed", Tag);
                item.Hidden = true;
                continue;
            }
            var reward = new BoardReward(item.Id, rewards);
            _cachedRewards.Add(index, reward);
            // A swallowed item stays among the offered rewards too, so that goals and shares still
            // count against the full amount.
            if (item.Consumed)
                _consumedRewards.Add(reward);
        }
    }

    private GenericRewardsData? MapRecoveryRewards(List<HoleGameRecoveryRewardsMapItem>? kept)
    {
        try
        {
            // Null stands both for nothing kept and, below, for contents that can't be converted;
            // either way the caller falls back to the configuration.
            return kept == null ? null : HoleGameRewardsUtil.ToGenericRewardsData(kept);
        }
        catch (NotSupportedException error)
        {
            logger.Error(error.Message, Tag);
            return null;
        }
    }

    private bool TryGetItemConfig(string itemId, [NotNullWhen(true)] out ItemInLevelRewardCapability? capability)
    {
        // False has two meanings: an unknown item, which is logged, or a known one without the
        // capability, which isn't, as that is normal for ordinary items.
        capability = null;
        if (!configuration.IsItemExist(itemId))
            logger.Error($"Item not found in Game Configuration {itemId}", Tag);
        else if (configuration.GetConfig(itemId) is not { } item)
            logger.Error($"In-Level Reward config not found for item with ID: {itemId}", Tag);
        else
            capability = item.InLevelRewardCapability;
        return capability != null;
    }

    /// <summary>Returns the rewards that the backend has set for the item, or else the item's own coins.</summary>
    private bool TryGetItemRewards(string itemId, [NotNullWhen(true)] out GenericRewardsData? rewards)
    {
        rewards = levelStateService.LevelStateData?.GetInLevelRewards(itemId);
        // Reached only if the backend has nothing for the item. A default of 0 coins doesn't count
        // as a reward, so the method then logs and returns false.
        if (rewards == null && TryGetItemConfig(itemId, out var capability) && capability.DefaultCoinsAmount is > 0 and var coins)
            rewards = new GenericRewardsData(
                [new GenericRewardConfigData(GenericRewardData.Basic, "coin", rewardType: 0, (int)GiftType.Coin, coins, min: 0, coins)]);
        if (rewards == null)
            logger.Error($"In-level reward config and default coins amount not found for item id: {itemId}", Tag);
        return rewards != null;
    }

    /// <summary>True if the cards couldn't be kept, since there is no album.</summary>
    private bool MissingCardEvent(string itemId) =>
        itemId.StartsWith(Packs, StringComparison.Ordinal) && (cards?.IsActive != true || offlineService.IsOffline);
}
