/*
 * Wakes the physics of items in answer to two signals. StartLevel comes first: it sorts the
 * level's items into lists by group and by blocker group, keeps these in the level state, and then
 * listens. A touched item wakes its whole group, and a completed blocker wakes the items that
 * waited for it. Both handlers work through the level's items view and do nothing while there is
 * none.
 */
using Modules.HoleGame.Runtime.Blockers.Signals;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.Data.Layout;
using Modules.HoleGame.Runtime.Interfaces;
using Modules.HoleGame.Runtime.View;
using Nelvora.Game.HoleGame.Signals;

namespace Modules.HoleGame.Runtime.Controllers;

/// <summary>Wakes whole groups: items that lie on a moved one fall with it, and items that a blocker held are free once it is gone.</summary>
public sealed class HoleGamePhysicsActivatorController : IHoleGameService
{
    private readonly Listeners _signals = new();
    private readonly Dictionary<int, int> _itemIndexToGroupMap = [];
    private IHoleGameController? _controller;
    private HoleGameLevelState? _state;

    private IHoleGameItemsView? Items => _controller?.LevelView?.ItemsView;

    public void StartLevel(IHoleGameController holeGameController, HoleGameLevelLayout layout, HoleGameLevelState state)
    {
        _controller = holeGameController;
        _state = state;
        _itemIndexToGroupMap.Clear();
        state.GroupIdToItemsMap = [];
        state.BlockerDependencyGroupIdToItemsMap = [];
        foreach (var item in state.Items.Values)
        {
            if (item.IsGrouped)
            {
                Add(state.GroupIdToItemsMap, item.GroupId, item.Index);
                // Throws if two items share an index, so an index leads to one group at most.
                _itemIndexToGroupMap.Add(item.Index, item.GroupId);
            }
            // An id below 1 means that no blocker holds the item; a release sets it to -1.
            if (item.BlockerDependencyGroupId >= 1)
                Add(state.BlockerDependencyGroupIdToItemsMap, item.BlockerDependencyGroupId, item.Index);
        }
        _signals.Listen<HoleGameActivateItemPhysicsSignal>(OnItemTouched);
        _signals.Listen<GoalBlockerProgressCompletedSignal>(OnBlockerCompleted);
    }

    public void DeinitializeLevel() => _signals.End();

    private static void Add(Dictionary<int, List<int>> groups, int groupId, int item)
    {
        if (!groups.TryGetValue(groupId, out var members))
            groups.Add(groupId, members = []);
        members.Add(item);
    }

    private void OnItemTouched(int dataIndex)
    {
        if (Items is not { } items)
            return;
        items.ActivatePhysics(dataIndex);
        if (!_itemIndexToGroupMap.TryGetValue(dataIndex, out var groupId))
            return;
        var members = _state!.GroupIdToItemsMap![groupId];
        foreach (var member in members)
            items.ClearItemFromCarrier(member);
        // A separate pass, so that the whole group is off its carriers before the others are
        // woken. The touched item is in the list, too, and is asked twice.
        foreach (var member in members)
            items.ActivatePhysics(member);
    }

    private void OnBlockerCompleted(HoleGameBlockerType blockerType, int blockerGroupId)
    {
        // The blocker's type plays no part: the group id alone selects the items, and an id
        // without items ends here.
        if (Items is not { } items || _state!.BlockerDependencyGroupIdToItemsMap!.GetValueOrDefault(blockerGroupId) is not { } held)
            return;
        foreach (var item in held)
        {
            items.SetItemBlockerDependencyGroupId(item, -1);
            items.ActivatePhysics(item);
        }
    }
}
