/*
 * Wakes items on request, freezes them again once they settle, and sends a shrinking wave out from
 * the hole. A request waits in _physicsActivationRequests until ProcessActivationRequests has
 * filtered it, then in _itemsToUnfreezeOnPhysicsStep until WakeItems takes it during a physics
 * step. Woken and moving items are kept in _dynamicItemsIndices, which FreezeSettledItems searches
 * for those that are ready to rest. Whoever wakes or freezes a body here also has to tell
 * ChangeActiveCount, because the precision of the physics hangs on that count. A pause is the
 * exception: it freezes bodies for a while and leaves the count and the records alone.
 */
using Nelvora.Engine.Physics;
using Nelvora.Game.HoleGame.Items;

namespace Modules.HoleGame.Runtime.View;

/// <summary>Items rest like rocks until something disturbs them, and rest again once they lie still.</summary>
public sealed partial class HoleGameItemsView
{
    /// <summary>With this many items awake, the physics runs less precisely.</summary>
    public const int ActivePhysicItemsToReduceClockRate = 75;

    private readonly List<ActivatePhysicsPayload> _physicsActivationRequests = new(32);
    private readonly Queue<ActivatePhysicsPayload> _itemsToUnfreezeOnPhysicsStep = new(32);
    /// <summary>
    /// The first list remembers which bodies a pause has frozen, so that resuming doesn't wake
    /// items that were at rest before. The second collects what FreezeSettledItems will freeze, so
    /// that _dynamicItemsIndices isn't changed while it is being walked.
    /// </summary>
    private readonly List<int> _itemsToUnfreezePostUnPause = new(32), _settled = [];
    private readonly HashSet<int> _cachedProcessedGroupIds = new(16);
    private int _activePhysicItemCount, _levelShrinkAmount;
    /// <summary>
    /// Set when the booster starts and read again when each item's turn comes, for both its delay
    /// and its push.
    /// </summary>
    private float _shrinkWaveDistance;
    private bool _isPaused;

    /// <summary>A woken item stays awake for at least this many seconds.</summary>
    public float UnfreezePhysicsEnableTimer { get; init; } = 2;
    public float ShrinkScaleDuration { get; init; } = 0.5f;
    /// <summary>
    /// The wave needs 1 / WaveShrinkSpeed seconds to reach its edge, so a speed of 2 takes half a
    /// second.
    /// </summary>
    public float WaveShrinkSpeed { get; init; } = 1;
    public float WaveForce { get; init; } = 1;
    public float WaveUpForce { get; init; } = 4;

    /// <summary>Measured in radii of the hole.</summary>
    public float ShrinkWaveSize { get; private set; } = 5;
    public int ActivePhysicItemCount => _activePhysicItemCount;

    public void ActivatePhysics(int dataIndex)
    {
        // Callers give the index in the level's state, while requests carry the record's number.
        // An index that isn't registered is ignored.
        if (_itemDataIndexToVirtualIndex.TryGetValue(dataIndex, out var index))
            _physicsActivationRequests.Add(new ActivatePhysicsPayload(index));
    }

    public void OnPhysicsItemUnFrozen() => ChangeActiveCount(1);
    public void OnPhysicsItemFrozen() => ChangeActiveCount(-1);

    /// <summary>
    /// The setting is applied again with each change: 74 awake items keep the precise physics, and
    /// the 75th makes it weak.
    /// </summary>
    private void ChangeActiveCount(int by)
    {
        _activePhysicItemCount += by;
        HoleGamePhysicsPerformanceUtilities.ApplyPhysicsConfiguration(forceWeak: _activePhysicItemCount >= ActivePhysicItemsToReduceClockRate);
    }

    /// <summary>Items that are still awake are woken again, since they may be about to rest.</summary>
    private void ProcessActivationRequests()
    {
        foreach (var request in _physicsActivationRequests)
        {
            // A request for an item that is consumed, belongs to a blocker's group or rides on a
            // carrier is dropped, not put off, since the list is cleared below.
            if (Record(request.VirtualIndex) is { IsConsumed: false, BlockerDependencyGroupId: -1, IsOnCarrier: false })
                _itemsToUnfreezeOnPhysicsStep.Enqueue(request);
        }
        _physicsActivationRequests.Clear();
    }

    private void WakeItems()
    {
        while (_itemsToUnfreezeOnPhysicsStep.TryDequeue(out var payload))
        {
            // The item may have been swallowed between the request and this step, so it is checked
            // again.
            ref var record = ref Record(payload.VirtualIndex);
            if (record.IsConsumed)
                continue;
            // The time and the cleared flag start the rest period anew. With an old
            // IsReadyToFreeze, FreezeSettledItems could freeze the item again at once.
            record.UnFreezeTime = Now;
            record.IsPhysicsFrozen = false;
            record.IsReadyToFreeze = false;
            // This stays set after the item has come to rest, and makes the recovery data include
            // its new place.
            record.WasPhysicsActivated = true;
            _dynamicItemsIndices.Add(payload.VirtualIndex);
            // Without a view yet, it will get one that is awake.
            if (ViewOf(payload.VirtualIndex) is not { Consumed: false } view)
                continue;
            // A rider has to leave its carrier before its own body takes over.
            if (!view.IsPhysicsActive && view.IsOnCarrier)
                ClearItemFromCarrier(view.ItemIndex);
            Wake(view);
            if (payload.ApplyForce)
                view.Body.AddForce(payload.InitialForce, payload.ForceMode);
        }
    }

    /// <summary>
    /// Does nothing without a view or for a body that is already active, so repeated calls don't
    /// count an item twice.
    /// </summary>
    private void Wake(HoleGameItemView? view)
    {
        if (view is not { IsPhysicsActive: false })
            return;
        view.UnfreezeRigidbody();
        view.ResetCollisionExclusions();
        ChangeActiveCount(1);
    }

    private void MoveItems()
    {
        for (var i = 0; i < _movementItem.Count; i++)
        {
            if (ViewOf(_movementItem[i]) is not
                {
                    IsInitialized: true, Consumed: false, HasMovementBehavior: true, IsInFlight: false, SceneObject.ActiveInHierarchy: true
                } view)
                continue;
            Wake(view);
            // An item that swells or waits for its next jump lies still, but must stay awake.
            Record(_movementItem[i]).UnFreezeTime = Now;
            // Otherwise, its record would stay where the item started.
            _dynamicItemsIndices.Add(_movementItem[i]);
            view.UpdateDynamicBehavior(GameHost.Current.StepSeconds);
        }
    }

    private void FreezeSettledItems()
    {
        // Items that a pause holds in the air haven't come to rest.
        if (_isPaused)
            return;
        _cachedProcessedGroupIds.Clear();
        _settled.Clear();
        for (var i = 0; i < _dynamicItemsIndices.Count; i++)
        {
            ref var record = ref Record(_dynamicItemsIndices[i]);
            // A group is judged once per pass, however many of its items are awake: if 4 and 7
            // share group 2, item 4 has the group checked and item 7 is passed over.
            if (record.GroupId == -1)
                AddIfSettled(_dynamicItemsIndices[i]);
            else if (_cachedProcessedGroupIds.Add(record.GroupId))
                AddSettledGroup(record.GroupId);
        }
        foreach (var index in _settled)
        {
            FreezeItem(index);
            _dynamicItemsIndices.Remove(index);
        }
    }

    /// <summary>Items of a group lie on each other, so none may become immovable while another one moves.</summary>
    private void AddSettledGroup(int groupId)
    {
        // The map lists members by their index in the level's state, so each has to be translated
        // into a record's number.
        var members = _levelState!.GroupIdToItemsMap?.GetValueOrDefault(groupId);
        foreach (var member in members ?? [])
        {
            // One awake member that isn't ready keeps the whole group awake. Members that already
            // rest are no obstacle.
            if (_itemDataIndexToVirtualIndex.TryGetValue(member, out var index)
                && _dynamicItemsIndices.Contains(index)
                && !Record(index).IsReadyToFreeze)
                return;
        }
        foreach (var member in members ?? [])
        {
            if (_itemDataIndexToVirtualIndex.TryGetValue(member, out var index) && _dynamicItemsIndices.Contains(index))
                AddIfSettled(index);
        }
    }

    private void AddIfSettled(int index)
    {
        ref var record = ref Record(index);
        // Carriers, their load and items in flight stay in the dynamic set even when they are
        // ready.
        if (record is { IsReadyToFreeze: true, IsCarried: false, IsCarrier: false, IsInFlight: false })
            _settled.Add(index);
    }

    private void FreezeItem(int index)
    {
        ref var record = ref Record(index);
        record.UnFreezeTime = float.MinValue;
        record.IsPhysicsFrozen = true;
        record.IsReadyToFreeze = false;
        // Without an active body only the record changes, and the count must stay as it is.
        if (ViewOf(index) is not { IsPhysicsActive: true } view)
            return;
        NotePlace(index);
        view.FreezeRigidbody();
        ChangeActiveCount(-1);
    }

    /// <summary>Falling items stop in the air, and later fall on at the same speed.</summary>
    private void TogglePauseResumeCurrentAnimation(bool isPaused)
    {
        _isPaused = isPaused;
        if (isPaused)
        {
            _itemsToUnfreezePostUnPause.Clear();
            foreach (var (index, view) in _spawnedItemsMap)
            {
                // Items that are being thrown don't fall: the thrower moves them.
                if (view is not { Consumed: false, IsPhysicsActive: true, Body.Kind: BodyKind.Dynamic })
                    continue;
                // The record isn't marked as frozen, so a save made during the pause still notes
                // that the item was awake.
                view.FreezeRigidbody();
                _itemsToUnfreezePostUnPause.Add(index);
            }
            return;
        }
        foreach (var index in _itemsToUnfreezePostUnPause)
        {
            if (ViewOf(index) is not { } view)
                continue;
            view.UnfreezeRigidbody();
            // The time spent in the pause mustn't count as rest, so the item gets its full waking
            // time again.
            Record(index).UnFreezeTime = Now;
            Record(index).IsReadyToFreeze = false;
        }
        _itemsToUnfreezePostUnPause.Clear();
    }

    /// <summary>The booster makes the hole no larger, but everything around it smaller.</summary>
    private void OnSizeIncreaseBoosterStateChanged(bool isActive)
    {
        if (!isActive)
            return;
        var hole = PlayerView.PlayerPosition;
        _shrinkWaveDistance = ShrinkWaveSize * PlayerView.HoleRadius;
        for (var i = 0; i < _spawnedItems.Count; i++)
        {
            ref var record = ref Record(_spawnedItems[i]);
            if (record.BlockerDependencyGroupId != -1 || record.VisibilityState != ItemVisibility.Visible || record.IsConsumed)
                continue;
            var box = _readonlyTransformItemData[_spawnedItems[i]].Bounds;
            // Measures from the hole to the nearest point of the item's box, ignoring height. If
            // the hole is at x = 0 and the box spans 3 to 5 in line with it, the distance is 3,
            // and above the hole it is 0.
            var way = Vector3.Clamp(hole, box.Min, box.Max) - hole;
            var distance = new Vector2(way.X, way.Z).Length();
            if (distance > _shrinkWaveDistance)
                continue;
            // The coming size is noted before the wave arrives, so that a save in between doesn't
            // lose it.
            _levelState!.Items[record.DataIndex].DueShrunkAmount = record.ShrunkAmount + 1;
            ShrinkLater(record.DataIndex, record.ShrunkAmount + 1, distance).Forget();
        }
    }

    private async Task ShrinkLater(int dataIndex, int amount, float distance)
    {
        var level = _levelNumber;
        // An item halfway to the edge waits half as long as one at the edge.
        await Wait.Seconds(distance / _shrinkWaveDistance / WaveShrinkSpeed, Token);
        // UnloadLevel raises the number, so a wait that outlives its level doesn't shrink an item
        // of the next one.
        if (level != _levelNumber)
            return;
        Ask(ViewCommandType.Shrink, dataIndex, amount, distance);
        _levelState!.Items[dataIndex].ShrunkAmount = amount;
    }

    private void Shrink(int index, int amount, float distance)
    {
        ref var record = ref Record(index);
        // Set before the view is looked up: an item without one gets this size when it is spawned.
        record.ShrunkAmount = amount;
        if (ViewOf(index) is not { } view || _configuration.GetConfig(_itemIdMap[index]) is not { } config)
            return;
        var way = view.Transform.Position - PlayerView.PlayerPosition;
        // The push fades with distance: a quarter of the way out, 0.75 of WaveForce is left. An
        // item right at the hole's position has no direction to be pushed in, and normalizing its
        // zero vector would give no usable numbers.
        var push = way.Length() > 1e-5f ? Vector3.Normalize(way) * WaveForce * (1 - distance / _shrinkWaveDistance) : Vector3.Zero;
        var payload = new ActivatePhysicsPayload(index, ApplyForce: true, push + Vector3.UnitY * WaveUpForce, ForceMode.VelocityChange);
        // A frozen item has to pass the filter in ProcessActivationRequests, while one that is
        // awake goes straight to the next step.
        if (record.IsPhysicsFrozen)
            _physicsActivationRequests.Add(payload);
        else
            _itemsToUnfreezeOnPhysicsStep.Enqueue(payload);
        var state = _levelState!.Items[record.DataIndex];
        view.ShrunkAmount = amount;
        view.ShrinkItem(ShrinkMultiplierOf(config, state, amount), ShrinkScaleDuration);
        if (!record.IsCarrier)
            return;
        // The smaller carrier has less room, so its load falls freely.
        foreach (var load in _levelState.GroupIdToItemsMap?.GetValueOrDefault(record.GroupId) ?? [])
            ClearItemFromCarrier(load);
    }
}
