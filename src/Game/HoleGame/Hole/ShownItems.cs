/*
 * Shows every item of a level at once, without culling, for boards small enough to bear it.
 * StartLevel fills the pools, makes a view for each item of the state and subscribes to two
 * signals: one unfreezes an item's body, the other returns a consumed item's view to the pool. The
 * dictionary ties an item's index to its view and is what all lookups use. Members for recovery,
 * carriers, belts and the like do nothing, as such boards go without them.
 */
using System.Numerics;
using Modules.HoleGame.Runtime.Controllers;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.Recovery.Data;
using Modules.HoleGame.Runtime.View;
using Nelvora.Core.Signals;
using Nelvora.Engine;
using Nelvora.Engine.Boards;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Items;
using Nelvora.Game.HoleGame.Signals;

namespace Nelvora.Game.HoleGame.Hole;

/// <summary>All items of a small board at once, which wake when the hole touches them.</summary>
internal sealed class ShownItems(IHoleGameConfiguration configuration) : IHoleGameItemsView
{
    private readonly HoleGameItemsPool _pool = new(configuration);
    /// <summary>
    /// Keyed by the item's index in the level state. An entry lasts until the item is consumed, so
    /// Count is the number of items still shown.
    /// </summary>
    private readonly Dictionary<int, HoleGameItemView> _views = [];

    public int Count => _views.Count;

    public void StartLevel(HoleGameLevelState levelState, IHoleGameConfiguration gameConfiguration, BoardCamera camera)
    {
        // The pools have to be ready before AddDynamicItem takes the first view from them.
        _pool.InitializePools();
        foreach (var item in levelState.Items.Values)
            AddDynamicItem(item);
        SignalBus.Get<HoleGameActivateItemPhysicsSignal>().Subscribe(ActivatePhysics);
        SignalBus.Get<HoleGameItemConsumedSignal>().Subscribe(Remove);
    }

    public void UnloadLevel()
    {
        SignalBus.Get<HoleGameActivateItemPhysicsSignal>().Unsubscribe(ActivatePhysics);
        SignalBus.Get<HoleGameItemConsumedSignal>().Unsubscribe(Remove);
    }

    public HoleGameItemView AddDynamicItem(HoleGameLevelItemState itemState)
    {
        // The view is initialised frozen and inactive, then placed, and only then switched on, so
        // it never shows at the place it had before. Its body stays frozen until ActivatePhysics
        // is called for its index.
        var view = _pool.GetItem();
        view.TryInitialize(
            configuration.GetConfig(itemState.Id)!, itemState, configuration.GetCachedConfig(itemState.Id)!, null, 1,
            new VirtualItemData { DataIndex = itemState.Index, IsPhysicsFrozen = true, GroupId = -1 }, activateImmediately: false);
        (view.Transform.Position, view.Transform.LocalAngles) = (itemState.SpawnPosition, itemState.SpawnRotation);
        view.SceneObject.Active = true;
        view.SetVisible(true, true);
        return _views[itemState.Index] = view;
    }

    /// <summary>
    /// An index without a view is ignored here, as the signal may name an item that has already
    /// gone. GetItemPosition and GetItemBounds instead throw for such an index, so callers must ask
    /// only for items still shown.
    /// </summary>
    public void ActivatePhysics(int dataIndex) => _views.GetValueOrDefault(dataIndex)?.UnfreezeRigidbody();
    public HoleGameItemView? GetSpawnedItem(int dataIndex) => _views.GetValueOrDefault(dataIndex);
    public Vector3 GetItemPosition(int dataIndex) => _views[dataIndex].Transform.Position;
    public Bounds GetItemBounds(int dataIndex) => _views[dataIndex].GetWorldBounds();
    public Vector3 GetItemCenterByIndex(int dataIndex) => GetItemBounds(dataIndex).Center;
    /// <summary>
    /// Nothing is ever culled, since each item has its view from the start.
    /// </summary>
    public bool HasCulledItemInSphere(Vector3 center, float radius) => false;
    public List<HoleGameRecoveryLevelLayoutElement> GetItemsRecoveryData() => [];
    public void SetItemBlockerDependencyGroupId(int dataIndex, int groupId) { }
    public void SetItemOnMovingPlatform(int dataIndex, bool isOn) { }
    public void SetItemOnConveyorBelt(int dataIndex, bool isOn) { }
    public void SetItemOnCarrier(int dataIndex, bool isOn, int carrierDataIndex) { }
    public void ClearItemFromCarrier(int dataIndex) { }
    public void SetItemFlightExempt(int dataIndex, bool exempt) { }
    public void ConsumeItemManually(int dataIndex) { }
    public void RemoveDynamicItem(int dataIndex) { }
    public void ConsumeNearbyItemsAutomatically(string itemId, float radiusMultiplier) { }
    public void ForceUpdateCullingJob() { }

    private void Remove(int index, string itemId)
    {
        // Only the first signal for an index finds an entry, so a view cannot go back to the pool
        // twice.
        if (_views.Remove(index, out var view))
            _pool.ReturnItem(view);
    }
}
