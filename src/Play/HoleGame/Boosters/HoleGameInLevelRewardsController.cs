/*
 * Keeps a tally of coins for each goal group of the level. StartLevel builds the tallies from the
 * items on the board, hands them to the goal controller in a bonus level and then subscribes. Each
 * swallowed coin item adds to its group and is announced by a signal. DeinitializeLevel stops the
 * counting but leaves the tallies, so GetCoinsAmount still answers until the next StartLevel.
 */
using Modules.Gift.Scripts;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.Data.Layout;
using Modules.HoleGame.Runtime.Interfaces;
using Nelvora.Core.Signals;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Signals;

namespace Modules.HoleGame.Runtime.Controllers;

/// <summary>Coins that lie on the board: who wins the level keeps those that were swallowed. In a bonus level they are the goal.</summary>
public sealed class HoleGameInLevelRewardsController(IHoleGameConfiguration configuration, IHoleGameGoalController goalController)
    : IHoleGameInLevelRewardsController, IHoleGameService
{
    private readonly Listeners _signals = new();
    private readonly Dictionary<string, HoleGameSpecialItemData> _groups = [];

    public void StartLevel(IHoleGameController holeGameController, HoleGameLevelLayout layout, HoleGameLevelState state)
    {
        _groups.Clear();
        foreach (var item in state.Items.Values)
        {
            if (RewardOf(item.Id) is not { GoalGroupId: { Length: > 0 } group } reward)
                continue;
            item.IsInLevelReward = true;
            // Nobody keeps card packs yet.
            item.Hidden |= reward.DefaultCoinsAmount <= 0;
            // Hidden items count neither towards the goal nor as collected, whether they were
            // hidden before or just now.
            if (item.Hidden)
                continue;
            var data = GroupOf(group);
            data.Goal++;
            // Goal counts items, CollectedAmount counts coins. Two items of 5 coins, one of them
            // already swallowed, give a Goal of 2 and a CollectedAmount of 5.
            data.CollectedAmount += item.Consumed ? reward.DefaultCoinsAmount : 0;
        }
        if (state.IsBonusLevel)
            goalController.SetExternalGoals(_groups.ToDictionary(static group => group.Key, static group => group.Value.CollectedAmount), _groups.Values.Sum(static group => group.Goal));
        _signals.Listen<HoleGameItemConsumedSignal>(OnItemConsumed);
    }

    public void DeinitializeLevel() => _signals.End();

    public int GetCoinsAmount() => _groups.Values.Sum(static group => group.CollectedAmount);
    public int GetPackAmount() => 0;

    /// <summary>The coins are granted with those of the win.</summary>
    public void OnLevelWin(InventoryUpdatePayload? payload) { }

    private ItemInLevelRewardCapability? RewardOf(string itemId) =>
        configuration.GetConfig(itemId)?.InLevelRewardCapability is { Enabled: true } reward ? reward : null;

    /// <summary>
    /// Hands out the stored tally itself, so callers change it in place. A group that is new gets
    /// an empty one.
    /// </summary>
    private HoleGameSpecialItemData GroupOf(string group)
    {
        if (!_groups.TryGetValue(group, out var data))
            _groups.Add(group, data = new HoleGameSpecialItemData());
        return data;
    }

    private void OnItemConsumed(int itemIndex, string itemId)
    {
        if (RewardOf(itemId) is not { DefaultCoinsAmount: > 0 and var coins, GoalGroupId: { Length: > 0 } group })
            return;
        var data = GroupOf(group);
        data.CollectedAmount += coins;
        // Sent after the addition, so that listeners read the new total from the tally.
        SignalBus.Get<HoleGameInLevelRewardConsumedSignal>().Invoke(new HoleGameInLevelRewardConsumedPayload(itemId, group, coins, data));
    }
}
