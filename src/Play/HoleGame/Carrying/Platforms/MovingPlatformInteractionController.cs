/*
 * Keeps count of which platforms the hole and the items touch, from the enter and exit signals of
 * the platforms' triggers. A platform has several pieces, so touches are counted and not just
 * noted. Items known to ride from the start come in through RestoreItemParenting and wait there
 * until they are spawned. Initialize begins the listening and Clear ends it.
 */
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.ModularSurface.Data;
using Modules.HoleGame.Runtime.ModularSurface.Signals;
using Modules.HoleGame.Runtime.View;
using Nelvora.Game.HoleGame.Carrying;
using Nelvora.Game.HoleGame.Items;

namespace Modules.HoleGame.Runtime.Controllers;

/// <summary>Knows who stands on which platform.</summary>
public sealed class MovingPlatformInteractionController
{
    private readonly Listeners _signals = new();
    /// <summary>
    /// Holds no zero counts: an entry goes when its last touch ends, so the presence of a key alone
    /// means contact.
    /// </summary>
    private readonly Dictionary<int, int> _platformColliderCounts = [];
    private readonly ItemsOnGroups _itemPlatformColliderCounts = new();
    private readonly List<int> _onPlatform = [];
    /// <summary>
    /// Items still to be placed, by item index, with the id of their platform; null when none are
    /// left.
    /// </summary>
    private Dictionary<int, int>? _recoveryItemToPlatformMapping;
    private IReadOnlyDictionary<int, MovingPlatformGroupData>? _platformGroups;
    private IHoleGameItemsView? _itemsView;

    /// <summary>How many pieces of each platform the hole touches.</summary>
    public IReadOnlyDictionary<int, int> PlayerPlatformColliderCounts => _platformColliderCounts;
    public bool IsPlayerOnPlatform => _platformColliderCounts.Count > 0;

    public void Initialize(IReadOnlyDictionary<int, MovingPlatformGroupData> platformGroups, IHoleGameItemsView? itemsView)
    {
        _platformGroups = platformGroups;
        _itemsView = itemsView;
        // Ends earlier listening first, or a second call would count each touch twice.
        _signals.End();
        _signals.Listen<HoleGameModularSurfaceTriggerEnterSignal>(OnEnter);
        _signals.Listen<HoleGameModularSurfaceTriggerExitSignal>(OnExit);
    }

    /// <summary>
    /// True from the first touched piece on, so also for a hole that is wholly on board.
    /// </summary>
    public bool IsPlayerPartiallyOnPlatform(int groupId) => _platformColliderCounts.ContainsKey(groupId);

    /// <summary>Returns the items on a platform. Each call fills the same list again.</summary>
    public List<int> GetItemsOnPlatform(int groupId)
    {
        // The list is overwritten by the next call, even for another platform, so use or copy the
        // result before that.
        _itemPlatformColliderCounts.Find(groupId, _onPlatform);
        return _onPlatform;
    }

    /// <summary>Lets items ride that stand on a platform from the start. An item out of sight joins when it is seen.</summary>
    public void RestoreItemParenting(Dictionary<int, int>? itemToPlatformMapping)
    {
        if (itemToPlatformMapping is not { Count: > 0 })
            return;
        // A copy, because entries are removed as the items are placed.
        _recoveryItemToPlatformMapping = new(itemToPlatformMapping);
        TryRestorePendingItems();
    }

    public void TryRestorePendingItems()
    {
        // Called in each tick, so it does nothing once the list is empty or before there is an
        // items view.
        if (_recoveryItemToPlatformMapping is not { } pending || _itemsView is not { } itemsView)
            return;
        // Removing entries inside the loop is allowed here: Dictionary.Remove does not invalidate
        // a running enumeration.
        foreach (var (item, groupId) in pending)
        {
            // The item stays pending as long as its platform has no living parent object.
            if (!HasBody(groupId))
                continue;
            // Set even before the item is spawned, so that it already counts as carried when it
            // appears.
            itemsView.SetItemOnMovingPlatform(item, true);
            if (itemsView.GetSpawnedItem(item) == null)
                continue;
            // Enters the item without a touch signal, since it stood there from the start.
            _itemPlatformColliderCounts.Place(item, groupId);
            pending.Remove(item);
        }
        if (pending.Count == 0)
            _recoveryItemToPlatformMapping = null;
    }

    public void Clear()
    {
        _signals.End();
        _platformColliderCounts.Clear();
        _itemPlatformColliderCounts.Clear();
        _platformGroups = null;
        _itemsView = null;
        _recoveryItemToPlatformMapping = null;
    }

    /// <summary>
    /// False for an unknown id, after Clear, and once the parent object is destroyed.
    /// </summary>
    private bool HasBody(int groupId) => _platformGroups?.GetValueOrDefault(groupId)?.ParentObject.Alive() == true;

    private void OnEnter(HoleGameModularSurfaceTriggerPayload touch)
    {
        if (touch.SurfaceType != ModularSurfaceType.MovingPlatform)
            return;
        // Whatever is not an item counts as the hole. Over two pieces of platform 3 the count is
        // 2; leaving one makes it 1, and leaving the other removes the entry.
        if (!touch.IsOfItem())
            _platformColliderCounts[touch.GroupId] = _platformColliderCounts.GetValueOrDefault(touch.GroupId) + 1;
        else if (HoleGameItemView.Of(touch.Collider) is { IsPhysicsActive: true, Consumed: false } item && HasBody(touch.GroupId)
            && _itemPlatformColliderCounts.Enter(item.ItemIndex, touch.GroupId))
            _itemsView?.SetItemOnMovingPlatform(item.ItemIndex, true);
    }

    private void OnExit(HoleGameModularSurfaceTriggerPayload touch)
    {
        if (touch.SurfaceType != ModularSurfaceType.MovingPlatform)
            return;
        if (touch.IsOfItem())
        {
            // An item that passes from one platform straight to another keeps its mark, since it
            // is still on one of them.
            if (HoleGameItemView.Of(touch.Collider) is { } item && _itemPlatformColliderCounts.Leave(item.ItemIndex, touch.GroupId)
                && !_itemPlatformColliderCounts.IsOnAny(item.ItemIndex))
                _itemsView?.SetItemOnMovingPlatform(item.ItemIndex, false);
        }
        else if (_platformColliderCounts.TryGetValue(touch.GroupId, out var count))
        {
            if (count > 1)
                _platformColliderCounts[touch.GroupId] = count - 1;
            else
                _platformColliderCounts.Remove(touch.GroupId);
        }
    }
}
