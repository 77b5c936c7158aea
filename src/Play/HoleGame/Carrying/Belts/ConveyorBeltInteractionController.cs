/*
 * Turns the floor's enter and exit signals into two records: the items on each belt, and the cells
 * of each belt that the hole touches. Initialize comes first, as it hands over the belts and
 * starts listening; RestoreItemRegistration then needs those belts. Items are written into the
 * belt groups themselves, which ConveyorBeltPhysicsSyncController reads when it moves things,
 * along with the hole's cells. Clear stops the signals and empties the records.
 */
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.ModularSurface.Data;
using Modules.HoleGame.Runtime.ModularSurface.Signals;
using Modules.HoleGame.Runtime.View;
using Nelvora.Game.HoleGame.Carrying;
using Nelvora.Game.HoleGame.Items;

namespace Modules.HoleGame.Runtime.Controllers;

/// <summary>Knows which items are on which belt, and which of its cells the hole touches.</summary>
public sealed class ConveyorBeltInteractionController
{
    private readonly Listeners _signals = new();
    private readonly ItemsOnGroups _itemBeltColliderCounts = new();
    /// <summary>
    /// An entry exists only while its set holds a cell, since OnExit removes a set that becomes
    /// empty. IsPlayerOnBelt relies on that.
    /// </summary>
    private readonly Dictionary<int, HashSet<Coordinates2Int>> _playerBeltCoordinatesGroups = [];
    private IReadOnlyDictionary<int, ConveyorBeltGroupData>? _beltGroups;
    private IHoleGameItemsView? _itemsView;

    public bool IsPlayerOnBelt => _playerBeltCoordinatesGroups.Count > 0;
    public Dictionary<int, HashSet<Coordinates2Int>> PlayerBeltCoordinatesGroups => _playerBeltCoordinatesGroups;

    public void Initialize(IReadOnlyDictionary<int, ConveyorBeltGroupData> beltGroups, IHoleGameItemsView? itemsView)
    {
        _beltGroups = beltGroups;
        _itemsView = itemsView;
        // Ends earlier subscriptions, so that a second call doesn't make each touch count twice.
        _signals.End();
        _signals.Listen<HoleGameModularSurfaceTriggerEnterSignal>(OnEnter);
        _signals.Listen<HoleGameModularSurfaceTriggerExitSignal>(OnExit);
    }

    /// <summary>Registers the items that are on a belt from the start, since no trigger reports them.</summary>
    public void RestoreItemRegistration(Dictionary<int, int>? itemToBeltMapping)
    {
        foreach (var (item, groupId) in itemToBeltMapping ?? [])
        {
            // A mapping to an unknown belt is skipped, so that no item is marked without a belt to
            // carry it.
            if (_beltGroups?.GetValueOrDefault(groupId) is not { } group)
                continue;
            _itemBeltColliderCounts.Place(item, groupId);
            group.Items.Add(item);
            _itemsView?.SetItemOnConveyorBelt(item, true);
        }
    }

    public void Clear()
    {
        _signals.End();
        _itemBeltColliderCounts.Clear();
        _playerBeltCoordinatesGroups.Clear();
        _beltGroups = null;
        _itemsView = null;
    }

    private void OnEnter(HoleGameModularSurfaceTriggerPayload touch)
    {
        if (touch.SurfaceType != ModularSurfaceType.ConveyorBelt)
            return;
        if (touch.IsOfItem())
        {
            if (HoleGameItemView.Of(touch.Collider) is { IsPhysicsActive: true, Consumed: false } item)
                ItemEnters(item.ItemIndex, touch.GroupId);
        }
        else if (touch.IsOfHole())
        {
            if (!_playerBeltCoordinatesGroups.TryGetValue(touch.GroupId, out var cells))
                _playerBeltCoordinatesGroups.Add(touch.GroupId, cells = []);
            cells.Add(touch.Coordinates);
        }
    }

    private void ItemEnters(int item, int groupId)
    {
        // The belt's list gets the item in any case, but the view is told only if the count
        // reports it as new.
        var isNew = _itemBeltColliderCounts.Enter(item, groupId);
        _beltGroups?.GetValueOrDefault(groupId)?.Items.Add(item);
        if (isNew)
            _itemsView?.SetItemOnConveyorBelt(item, true);
    }

    private void OnExit(HoleGameModularSurfaceTriggerPayload touch)
    {
        if (touch.SurfaceType != ModularSurfaceType.ConveyorBelt)
            return;
        if (touch.IsOfItem())
        {
            // Unlike on entering, a consumed item passes here, so that it can still leave the
            // belt's list.
            if (HoleGameItemView.Of(touch.Collider) is { IsPhysicsActive: true } item)
                ItemLeaves(item.ItemIndex, touch.GroupId);
        }
        else if (touch.IsOfHole() && _playerBeltCoordinatesGroups.TryGetValue(touch.GroupId, out var cells))
        {
            cells.Remove(touch.Coordinates);
            if (cells.Count == 0)
                _playerBeltCoordinatesGroups.Remove(touch.GroupId);
        }
    }

    private void ItemLeaves(int item, int groupId)
    {
        // Until Leave returns true, the item stays in the belt's list and goes on moving.
        if (!_itemBeltColliderCounts.Leave(item, groupId))
            return;
        _beltGroups?.GetValueOrDefault(groupId)?.Items.Remove(item);
        // An item that reaches belt 2 before it leaves belt 1 goes from the list of belt 1, but
        // keeps its mark because belt 2 still holds it.
        if (!_itemBeltColliderCounts.IsOnAny(item))
            _itemsView?.SetItemOnConveyorBelt(item, false);
    }
}
