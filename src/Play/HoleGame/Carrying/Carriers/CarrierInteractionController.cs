/*
 * Keeps track of which grouped items carry the rest of their group, and which items touch a
 * carrier. After Initialize, repeated calls of TrySetupPendingCarrierGroups turn suitable
 * candidates into groups and tell the items view what rides on them. Trigger signals fill and
 * empty the sets that GetGroupItemsOnCarrier hands out. The dictionary of groups is shared with
 * its readers, and the poses in it are updated from outside this class. Clear ends the
 * subscriptions and forgets the level.
 */
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.ModularSurface.Data;
using Modules.HoleGame.Runtime.ModularSurface.Signals;
using Modules.HoleGame.Runtime.View;
using Nelvora.Engine.Physics;
using Nelvora.Game.HoleGame.Carrying;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Items;

namespace Modules.HoleGame.Runtime.Data
{
    /// <summary>An item that carries the others of its group.</summary>
    public sealed class CarrierGroupData
    {
        public int GroupId;
        public int CarrierItemIndex;

        /// <summary>The carrier's place when its load was last moved.</summary>
        public Vector3 LastPosition;
        public Quaternion LastRotation;
    }
}

namespace Modules.HoleGame.Runtime.Controllers
{
    /// <summary>Knows the carriers of the level and what rests on them.</summary>
    public sealed class CarrierInteractionController(IHoleGameConfiguration configuration)
    {
        private readonly Listeners _signals = new();
        private readonly Dictionary<int, CarrierGroupData> _carrierGroups = [];
        /// <summary>
        /// By group id, the items that touch a carrier. Filled by signals alone, so a set can exist
        /// for a group that isn't in _carrierGroups.
        /// </summary>
        private readonly Dictionary<int, HashSet<int>> _groupsItemsOnCarrier = [];

        /// <summary>Items that have fallen off a carrier. They don't ride again.</summary>
        private readonly HashSet<int> _itemsLeftTheCarrier = [];
        private readonly List<HoleGameLevelItemState> _carriers = [];
        private HoleGameLevelState? _levelState;
        private IHoleGameItemsView? _itemsView;
        private int _knownItems;

        public Dictionary<int, CarrierGroupData> CarrierGroups => _carrierGroups;

        public void Initialize(HoleGameLevelState levelState, IHoleGameItemsView itemsView)
        {
            _levelState = levelState;
            _itemsView = itemsView;
            // Ends earlier subscriptions, so that a second Initialize doesn't handle each signal
            // twice.
            _signals.End();
            _signals.Listen<HoleGameModularSurfaceTriggerEnterSignal>(OnEnter);
            _signals.Listen<HoleGameModularSurfaceTriggerExitSignal>(OnExit);
        }

        public HashSet<int>? GetGroupItemsOnCarrier(int groupId) => _groupsItemsOnCarrier.GetValueOrDefault(groupId);
        /// <summary>
        /// Works whether or not the group is registered. The carrier can be in the list, so callers
        /// that want only the load filter it out.
        /// </summary>
        public List<int> GetItemsInCarrierGroup(int groupId) => _levelState?.GroupIdToItemsMap?.GetValueOrDefault(groupId) ?? [];
        public void RemoveCarrierGroup(int groupId) => _carrierGroups.Remove(groupId);

        /// <summary>The first suitable item of a group becomes its carrier. An item that is at rest or out of sight has to wait.</summary>
        public void TrySetupPendingCarrierGroups()
        {
            FindCarriers();
            foreach (var item in _carriers)
            {
                // A group takes one carrier: once its id is a key, further candidates of that
                // group are skipped. A candidate that fails here is tried again on the next call.
                if (item.Consumed || _carrierGroups.ContainsKey(item.GroupId)
                    || _itemsView?.GetSpawnedItem(item.Index) is not { Body: { Kind: not BodyKind.Kinematic } body })
                    continue;
                _carrierGroups.Add(item.GroupId, new CarrierGroupData
                {
                    GroupId = item.GroupId,
                    CarrierItemIndex = item.Index,
                    LastPosition = body.Position,
                    LastRotation = body.Rotation,
                });
                foreach (var load in GetItemsInCarrierGroup(item.GroupId))
                {
                    if (load != item.Index)
                        _itemsView.SetItemOnCarrier(load, true, item.Index);
                }
            }
        }

        public void RestoreItemsOnCarrier(Dictionary<int, int>? itemToCarrierMapping)
        {
            // The values are group ids, not carrier indices. The groups must be registered
            // already, so TrySetupPendingCarrierGroups has to run first; an item whose group is
            // missing is skipped.
            foreach (var (item, groupId) in itemToCarrierMapping ?? [])
            {
                if (_carrierGroups.TryGetValue(groupId, out var group) && _itemsView?.GetSpawnedItem(item) != null)
                    _itemsView.SetItemOnCarrier(item, true, group.CarrierItemIndex);
            }
        }

        public void Clear()
        {
            _signals.End();
            _carrierGroups.Clear();
            _groupsItemsOnCarrier.Clear();
            _itemsLeftTheCarrier.Clear();
            _carriers.Clear();
            _levelState = null;
            _itemsView = null;
            // Back to 0, or a next level with as many items as this one wouldn't be searched.
            _knownItems = 0;
        }

        /// <summary>Finds the items that can carry others. Searches only after new items have come, since there are a thousand of them.</summary>
        private void FindCarriers()
        {
            if (_levelState is not { } state || state.Items.Count == _knownItems)
                return;
            _knownItems = state.Items.Count;
            _carriers.Clear();
            _carriers.AddRange(
                state.Items.Values.Where(item => item.IsGrouped && configuration.TryGetConfig(item.Id, out var config) && config?.IsCarrier == true));
        }

        private void OnEnter(HoleGameModularSurfaceTriggerPayload touch)
        {
            if (touch.SurfaceType != ModularSurfaceType.Carrier || !touch.IsOfItem())
                return;
            if (!_groupsItemsOnCarrier.TryGetValue(touch.GroupId, out var items))
                _groupsItemsOnCarrier.Add(touch.GroupId, items = []);
            // The bar isn't kept by group: an item that has left one carrier isn't counted on
            // another either, until Clear.
            if (HoleGameItemView.Of(touch.Collider) is { Consumed: false } item && !_itemsLeftTheCarrier.Contains(item.ItemIndex))
                items.Add(item.ItemIndex);
        }

        private void OnExit(HoleGameModularSurfaceTriggerPayload touch)
        {
            // Remove comes last, so that only an item that was counted is barred. The set holds an
            // item once, however often it entered, so its first exit ends the ride.
            if (touch.SurfaceType == ModularSurfaceType.Carrier && touch.IsOfItem() && _groupsItemsOnCarrier.TryGetValue(touch.GroupId, out var items)
                && HoleGameItemView.Of(touch.Collider) is { Consumed: false } item && items.Remove(item.ItemIndex))
                _itemsLeftTheCarrier.Add(item.ItemIndex);
        }
    }
}
