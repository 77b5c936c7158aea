/*
 * Places one extra item on the board of each level that starts while an offer is set, and sends a
 * signal when the hole takes it. InitializeService only stores the item id and the rewards;
 * StartLevel turns them into a level item and begins to listen. DeinitializeLevel stops listening
 * but keeps the offer, so the item returns in the next level, while DeinitializeService ends the
 * offer. The rewards are only attached to the item as tooltip data; nothing here grants them.
 */
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.Data.Layout;
using Modules.HoleGame.Runtime.Interfaces;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Signals;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Modules.HoleGame.Runtime.Controllers;

/// <summary>Puts an item on the board that offers rewards. After swallowing it, the player can watch a video to get them.</summary>
public interface IHoleGameRewardedItemService
{
    /// <summary>Counts from the next level on.</summary>
    void InitializeService(string itemId, GenericRewardsData rewardData);

    /// <summary>Takes the item away at once.</summary>
    void DeinitializeService();
}

/// <summary>The hole has taken the item that offers rewards.</summary>
public sealed class TriggerRvItemConsumedSignal : Signal;

public sealed class HoleGameRewardedItemService(IHoleGameConfiguration configuration) : IHoleGameRewardedItemService, IHoleGameService
{
    /// <summary>A group of its own, which no other item uses.</summary>
    private const int Group = -5;

    private readonly Listeners _signals = new();
    private HoleGameLevelItemState? _levelItem;
    private IHoleGameController? _holeGameController;
    private GenericRewardsData? _rewardData;
    private string? _itemId;
    private bool _enabled;

    public void InitializeService(string itemId, GenericRewardsData rewardData)
    {
        _itemId = itemId;
        _rewardData = rewardData;
        _enabled = true;
    }

    public void DeinitializeService()
    {
        // Must come before the fields are cleared, since it finds the item on the board through
        // _levelItem.
        HideItemInLevel();
        _enabled = false;
        _itemId = null;
        _rewardData = null;
        _levelItem = null;
    }

    public void StartLevel(IHoleGameController holeGameController, HoleGameLevelLayout layout, HoleGameLevelState state)
    {
        // An id that the catalogue doesn't know leaves the level without the item, and nothing is
        // listened to.
        if (!_enabled || !configuration.IsItemExist(_itemId!) || configuration.GetConfig(_itemId!) == null)
            return;
        _holeGameController = holeGameController;
        _levelItem = new HoleGameLevelItemState(
            _itemId!, Vector3.Zero, Vector3.Zero, spawnScale: 1, isGrouped: false, Group,
            blockerDependencyGroupId: -1, shrunkAmount: 0, shouldRandomizePosition: true)
        {
            RewardToolTipData = _rewardData,
        };
        state.AddItem(_levelItem);
        _signals.Listen<HoleGameItemEnteredHoleSignal>(OnItemConsumed);
    }

    public void DeinitializeLevel()
    {
        _signals.End();
        // With both references gone, DeinitializeService can also be called between levels: there
        // is nothing to remove then.
        _levelItem = null;
        _holeGameController = null;
    }

    private void HideItemInLevel()
    {
        if (_levelItem is { Consumed: false } item)
            _holeGameController?.LevelView?.ItemsView.RemoveDynamicItem(item.Index);
    }

    private void OnItemConsumed(int itemIndex, string itemId)
    {
        // If the offer ends while the level runs, the listener is still there, but _itemId is null
        // by then and no item matches.
        if (itemId == _itemId)
            SignalBus.Get<TriggerRvItemConsumedSignal>().Invoke();
    }
}
