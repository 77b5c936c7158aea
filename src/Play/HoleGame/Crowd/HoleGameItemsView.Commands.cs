/*
 * Takes requests to change items and carries them out later, in the order in which they came.
 * Callers name an item by its data index; Ask translates that into a virtual index and queues a
 * command, and DrainCommands, which ApplyCulling calls, hands each one to Do. Until then the
 * records still show the old state. Swallowing takes two commands: ConsumeStart marks the record
 * and ConsumeFinish removes the view. Between the two, a falling item waits in the pending list
 * until FinishConsumptions finds it deep enough, while a removed one shrinks.
 */
using Nelvora.Engine;
using Nelvora.Game.HoleGame.Items;
using Nelvora.Game.HoleGame.Signals;

namespace Modules.HoleGame.Runtime.View;

public sealed partial class HoleGameItemsView
{
    /// <summary>
    /// Falls are checked every 0.1 seconds, so a view can outlast the limit of one second a little.
    /// </summary>
    private const float FallenHeight = -13, LongestFall = 1, FallCheckInterval = 0.1f, RemovalDuration = 0.3f;

    private readonly Queue<ViewCommand> _mainCommandQueue = new(64);
    /// <summary>
    /// Swallowed items whose views are still falling, with the time at which the fall began.
    /// </summary>
    private readonly List<(HoleGameItemView View, float Start)> _itemsPendingConsume = new(128);
    /// <summary>
    /// A copy of the indices in range, so that swallowing items can't change the collection while
    /// it is enumerated.
    /// </summary>
    private readonly List<int> _nearbyItems = [];
    private float _lastPendingConsumeProcessTime;

    /// <summary>
    /// Null means either that there is no such item or that it has no view at present.
    /// </summary>
    public HoleGameItemView? GetSpawnedItem(int dataIndex) =>
        _itemDataIndexToVirtualIndex.TryGetValue(dataIndex, out var index) ? ViewOf(index) : null;
    /// <summary>
    /// Fails for an unknown index, unlike GetSpawnedItem, so ask HasItem first if in doubt. The
    /// same goes for the bounds and the centre.
    /// </summary>
    public Vector3 GetItemPosition(int dataIndex) => _readonlyTransformItemData[_itemDataIndexToVirtualIndex[dataIndex]].Position;
    public bool HasItem(int dataIndex) => _itemDataIndexToVirtualIndex.ContainsKey(dataIndex);
    public Bounds GetItemBounds(int dataIndex) => _readonlyTransformItemData[_itemDataIndexToVirtualIndex[dataIndex]].Bounds;
    /// <summary>
    /// With a view, this is the centre of its present box. Without one it is the stored position,
    /// which need not be the centre.
    /// </summary>
    public Vector3 GetItemCenterByIndex(int dataIndex) =>
        ViewOf(_itemDataIndexToVirtualIndex[dataIndex])?.GetWorldBounds().Center ?? GetItemPosition(dataIndex);

    public void SetItemBlockerDependencyGroupId(int dataIndex, int groupId) => Ask(ViewCommandType.SetBlocker, dataIndex, groupId);
    public void SetItemOnMovingPlatform(int dataIndex, bool isOn) => Ask(ViewCommandType.SetOnPlatform, dataIndex, isOn ? 1 : 0);
    public void SetItemOnCarrier(int dataIndex, bool isOn, int carrierDataIndex) =>
        Ask(ViewCommandType.SetOnCarrier, dataIndex, isOn ? 1 : 0, carrierDataIndex);
    public void ClearItemFromCarrier(int dataIndex) => Ask(ViewCommandType.ClearFromCarrier, dataIndex);
    public void SetItemFlightExempt(int dataIndex, bool exempt) => Ask(ViewCommandType.SetInFlight, dataIndex, exempt ? 1 : 0);
    /// <summary>
    /// Asking twice does no harm, since Do passes over an item that is already consumed.
    /// </summary>
    public void ConsumeItemManually(int dataIndex) => Ask(ViewCommandType.ConsumeManual, dataIndex);

    public void SetItemOnConveyorBelt(int dataIndex, bool isOn)
    {
        // The flag waits for the next drain, while physics is requested at once. Leaving the belt
        // doesn't touch physics here.
        Ask(ViewCommandType.SetOnConveyorBelt, dataIndex, isOn ? 1 : 0);
        if (isOn)
            ActivatePhysics(dataIndex);
    }

    public void RemoveDynamicItem(int dataIndex)
    {
        if (!_itemDataIndexToVirtualIndex.TryGetValue(dataIndex, out var index))
            return;
        // The level state is marked at once, the record only when ConsumeStart is drained.
        // ConsumeStart must be queued before ConsumeFinish, so that culling leaves the item alone
        // while it shrinks.
        _levelState!.Items[dataIndex].Consumed = true;
        Ask(ViewCommandType.ConsumeStart, dataIndex);
        if (ViewOf(index) is not { } view)
            Ask(ViewCommandType.ConsumeFinish, dataIndex);
        else
            view.ScaleToZero(RemovalDuration, () => Ask(ViewCommandType.ConsumeFinish, dataIndex));
    }

    public void ConsumeNearbyItemsAutomatically(string itemId, float radiusMultiplier)
    {
        var (hole, limit) = (PlayerView.PlayerPosition, PlayerView.HoleRadius * radiusMultiplier);
        _nearbyItems.Clear();
        _nearbyItems.AddRange(PlayerView.InRangeItemIndices);
        foreach (var dataIndex in _nearbyItems)
        {
            if (GetSpawnedItem(dataIndex) is not { Consumed: false } view || view.ItemId != itemId)
                continue;
            var box = view.GetWorldBounds();
            // Measures to the nearest point of the box, not to its centre. With a hole radius of 2
            // and a multiplier of 1.5, a box whose edge is 2.5 away is taken even if its centre is
            // 4 away.
            if (Vector3.Distance(Vector3.Clamp(hole, box.Min, box.Max), hole) > limit)
                continue;
            ConsumeItemManually(dataIndex);
            // Drains the request right away, so that the next item is judged by the state after
            // this one was swallowed.
            ApplyCulling();
        }
    }

    /// <summary>
    /// Stores a request for an item. One for an item that doesn't exist is no error: a part of the former level may have asked for it.
    /// </summary>
    private void Ask(ViewCommandType type, int dataIndex, int number = 0, float share = 0)
    {
        if (_itemDataIndexToVirtualIndex.TryGetValue(dataIndex, out var index))
            _mainCommandQueue.Enqueue(new ViewCommand(type, index, number, share));
    }

    private void DrainCommands()
    {
        // Runs until the queue is empty, so commands that are queued by other commands are carried
        // out in the same pass.
        while (_mainCommandQueue.TryDequeue(out var command))
            Do(command);
    }

    private void Do(ViewCommand command)
    {
        var index = command.VirtualIndex;
        // A reference into the stored records, so the assignments below change the record itself
        // and not a copy.
        ref var record = ref Record(index);
        switch (command.Type)
        {
            case ViewCommandType.ConsumeStart:
                // From now on culling skips the item, which keeps its view in place for the fall.
                record.IsConsumed = true;
                _dynamicItemsIndices.Remove(index);
                break;
            // Without a view there is nothing to remove, and the command has no effect.
            case ViewCommandType.ConsumeFinish when ViewOf(index) is { } view:
                Despawn(index, view);
                break;
            // The view may know that it was consumed before the record does, so both are asked.
            case ViewCommandType.ConsumeManual when !record.IsConsumed && ViewOf(index)?.Consumed != true:
                record.IsConsumed = true;
                if (ViewOf(index) is { } swallowed)
                    swallowed.OnConsumed();
                else
                    SignalBus.Get<HoleGameItemEnteredHoleSignal>().Invoke(record.DataIndex, _itemIdMap[index]);
                break;
            case ViewCommandType.Shrink:
                Shrink(index, command.IntPayload, command.FloatPayload);
                break;
            case ViewCommandType.SetBlocker:
                // The group is kept in the record, in the level state and in the view, and all
                // three must agree.
                record.BlockerDependencyGroupId = command.IntPayload;
                _levelState!.Items[record.DataIndex].BlockerDependencyGroupId = command.IntPayload;
                ViewOf(index)?.SetBlockerDependencyGroupId(command.IntPayload);
                break;
            case ViewCommandType.SetOnPlatform:
                SetCarried(index, ref record.IsOnMovingPlatform, command.IsOn);
                break;
            case ViewCommandType.SetOnConveyorBelt:
                SetCarried(index, ref record.IsOnConveyorBelt, command.IsOn);
                break;
            case ViewCommandType.SetOnCarrier:
                SetCarried(index, ref record.IsOnCarrier, command.IsOn);
                if (command.IsOn && ViewOf(index) is { IsPhysicsActive: false } load)
                    load.RideLoosely();
                break;
            case ViewCommandType.ClearFromCarrier:
                Wake(ViewOf(index));
                SignalBus.Get<OnClearCarrierGroupSignal>().Invoke(record.GroupId);
                break;
            case ViewCommandType.SetInFlight:
                record.IsInFlight = command.IsOn;
                // A flight that was paused took long enough for it to count as settled, and it would stay in the air.
                record.UnFreezeTime = Now;
                // With the time restarted, UpdateDynamicBounds can't count the item as settled
                // before the whole timer has passed again.
                record.IsReadyToFreeze = false;
                ViewOf(index)?.SetInFlight(command.IsOn);
                break;
        }
    }

    /// <summary>
    /// Takes the flag by reference, so that one method serves platform, belt and carrier. Switching
    /// it off leaves the item among the dynamic ones, since it may still be moving.
    /// </summary>
    private void SetCarried(int index, ref bool flag, bool isOn)
    {
        flag = isOn;
        if (isOn)
            _dynamicItemsIndices.Add(index);
    }

    private void OnItemConsumeStarted(int dataIndex, string itemId)
    {
        if (!_itemDataIndexToVirtualIndex.TryGetValue(dataIndex, out var index))
            return;
        // Comes before the search for the view, so it happens even if the view is missing.
        LeavePrint(index);
        if (ViewOf(index) is not { } view)
        {
            _logger.Error($"Can't find spawned item view for index {index} which is {itemId}. No user experience.", Tag);
            return;
        }
        Ask(ViewCommandType.ConsumeStart, dataIndex);
        _itemsPendingConsume.Add((view, Now));
    }

    /// <summary>A swallowed item is seen until it has fallen deep enough.</summary>
    private void FinishConsumptions()
    {
        if (Now - _lastPendingConsumeProcessTime < FallCheckInterval)
            return;
        _lastPendingConsumeProcessTime = Now;
        // Runs backwards, because removing an entry shifts those behind it.
        for (var i = _itemsPendingConsume.Count - 1; i >= 0; i--)
        {
            var (view, start) = _itemsPendingConsume[i];
            // Waits only while both hold: less than a second has passed and the top of the item is
            // still above -13.
            if (Now - start < LongestFall && view.GetWorldBounds().Max.Y > FallenHeight)
                continue;
            Ask(ViewCommandType.ConsumeFinish, view.ItemIndex);
            _itemsPendingConsume.RemoveAt(i);
        }
    }
}
