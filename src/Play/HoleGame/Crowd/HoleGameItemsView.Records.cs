/*
 * Turns the items of the level's state into records, and creates and removes the objects that show
 * them. RegisterAll runs once at the start of a level and calls Register for each item;
 * AddDynamicItem does the same for one that comes later. Register appends to several lists in
 * step, so a record's number is its position in each of them and stays valid until the level is
 * unloaded. Spawn builds a view from the record and the state, and Despawn writes the progress of
 * a moving item back before the view returns to the pool, so that the next Spawn can go on from
 * there.
 */
using Modules.HoleGame.Runtime.Data;
using Nelvora.Engine;
using Nelvora.Engine.Boards;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Floor;
using Nelvora.Game.HoleGame.Items;
using Nelvora.Game.HoleGame.Rules;
using Nelvora.Game.HoleGame.Signals;

namespace Modules.HoleGame.Runtime.View;

public sealed partial class HoleGameItemsView
{
    /// <summary>
    /// StartLevel sets this before any item is registered, since the shadows' footprints depend on
    /// it.
    /// </summary>
    private Vector3 _lightDirection;

    /// <summary>
    /// Puts an item on the board, awake and with a view. The state must already be among the
    /// level's items, since Spawn looks it up there.
    /// </summary>
    public HoleGameItemView AddDynamicItem(HoleGameLevelItemState itemState)
    {
        if (!_itemDataIndexToVirtualIndex.TryGetValue(itemState.Index, out var index))
            index = Register(itemState);
        // Runs the request through both stages at once instead of waiting for the next physics
        // step, so the record is already awake when Spawn passes it to the new view. Other waiting
        // requests are handled along with it.
        _physicsActivationRequests.Add(new ActivatePhysicsPayload(index));
        ProcessActivationRequests();
        WakeItems();
        if (ViewOf(index) == null)
        {
            Record(index).VisibilityState = ItemVisibility.ShadowsOnly;
            if (Spawn(index, activateImmediately: true) is { } spawned)
                Show(spawned, ItemVisibility.ShadowsOnly);
        }
        // Spawn gives no view if the item's configuration or look is missing, or if the view can't
        // be initialized. Callers therefore get a view or an exception, but not null.
        return ViewOf(index)
            ?? throw new InvalidOperationException($"item {itemState.Id} has no look: load its assets before it is put on the board");
    }

    /// <summary>Items without a fixed place are registered last, since they need to know where there is room.</summary>
    private void RegisterAll(HoleGameLevelState levelState, Bounds ground)
    {
        // The grounds and the prints have to exist before the first Register, which asks the one
        // whether an item is afloat and may leave a mark in the other.
        _grounds = new LaidGrounds(levelState.ModularSurfaceData);
        var laid = levelState.Items.Values.Where(static item => item.LayoutPosition != null)
            .Select(static item => (item.Id, item.LayoutPosition!.Value));
        _prints = new Prints(GameHost.Current.Part<BoardRenderer>().Prints, _grounds, levelState.ModularSurfaceData, [.. laid]);
        var homeless = new List<HoleGameLevelItemState>();
        foreach (var item in levelState.Items.Values)
        {
            if (item.ShouldRandomizePosition || item.ShouldRandomizeAroundPlayer)
                homeless.Add(item);
            else
                Register(item);
        }
        var min = _configDefaults.GetClientDefault("qv_min_dlb_radius_batteries", 1.5f);
        var max = _configDefaults.GetClientDefault("qv_max_dlb_radius_batteries", 5f);
        // Built after the items with a fixed place are registered, so that their boxes are already
        // in the lists it is given.
        var board = new ItemSurroundings(
            _configuration, levelState, _dynamicItemsIndices, _readonlyTransformItemData, _levelInfluenceMap,
            SurfaceView.ModularSurfaceView.SurfaceConnectedData);
        foreach (var item in homeless)
        {
            // The position must be set before Register reads it. Registering each item inside the
            // loop enters its box before the next one looks for room. If both flags are set, the
            // place around the player wins.
            item.SpawnPosition = item.ShouldRandomizeAroundPlayer
                ? HoleGameItemsUtilities.RandomizeItemPositionAroundPoint(item, board, PlayerView.PlayerPosition, min, max)
                : HoleGameItemsUtilities.RandomizeItemPosition(
                    item, board, PlayerView.PlayerPosition, max, HoleGameItemsUtilities.CalculateLevelBounds(ground));
            Register(item);
        }
    }

    private int Register(HoleGameLevelItemState state)
    {
        // The new record's number is the current count, so the three lists filled below must each
        // grow by exactly one entry per call.
        var index = _allItemData.Count;
        var config = _configuration.GetConfig(state.Id);
        var rotation = Angles.Turn(state.SpawnRotation);
        var look = _configuration.GetCachedConfig(state.Id);
        // Without a look the box starts from empty bounds, and the item is still registered.
        var box = CullingHelpers.CalculateBounds(look?.Bounds ?? default, state.SpawnPosition, rotation, state.SpawnScale);
        var shadow = CullingHelpers.CalculateShadowFootprint(box, _lightDirection);
        // Golden tiles are worth something only with a connection. Without one they are hidden, so that nobody
        // searches for them or has to swallow them.
        state.Hidden |= config?.GoldenTileCapability?.Enabled == true && _offlineService.IsOffline;
        // Here -1 stands for no group, no blocker and no carrier. A blocker's group below 1 counts
        // as none: 0 becomes -1, while 3 stays 3. Each record starts frozen, and waking it is left
        // to a request.
        _allItemData.Add(new VirtualItemData
        {
            DataIndex = state.Index,
            VirtualIndex = index,
            IsConsumed = state.Consumed,
            IsInFlight = state.IsInFlight,
            GroupId = state.IsGrouped ? state.GroupId : -1,
            BlockerDependencyGroupId = state.BlockerDependencyGroupId >= 1 ? state.BlockerDependencyGroupId : -1,
            IsGoal = _levelState!.Goals?.ContainsKey(state.Id) == true,
            Rotation = rotation,
            ShadowBounds = shadow,
            UnFreezeTime = float.MinValue,
            UnFreezeOnAwake = config?.VisualItemConfig.UnfreezeOnAwake == true && !_levelState!.IsBonusLevel,
            IsPhysicsFrozen = true,
            ShrunkAmount = state.ShrunkAmount,
            ShouldBeHidden = state.Hidden,
            IsOnMovingPlatform = state.IsOnMovingPlatform,
            IsOnCarrier = state.IsOnCarrier,
            IsCarrier = config?.IsCarrier == true,
            CarrierItemIndex = state.IsOnCarrier ? CarrierOf(state.GroupId) : -1,
            IsCrown = look?.IsCrown(
                state.SpawnPosition,
                _levelState!.Items.Values.Where(other => other.Id == state.Id).Select(static other => other.SpawnPosition)) == true,
            IsAfloat = _grounds.IsAfloat(look, state.SpawnPosition),
            AutoConsumeDisable = config?.BlockerCapability is { Enabled: true, BlockerType: HoleGameBlockerType.Bomb },
        });
        _readonlyTransformItemData.Add(new VirtualReadOnlyTransformData(state.SpawnPosition, box));
        // Throws if the index is already registered, which is why AddDynamicItem looks it up
        // first.
        _itemDataIndexToVirtualIndex.Add(state.Index, index);
        _itemIdMap.Add(state.Id);
        // The area covers the shadow as well as the box, so an item can be found while only its
        // shadow is in view.
        _levelInfluenceMap.Insert(index, CullingHelpers.GetInfluenceRect(box, shadow));
        // An item that was awake when the level was saved is woken again, so that it can finish
        // its fall.
        if (_levelState!.IsRecoveryMode && state.ActivatePhysicsOnAwake)
            _physicsActivationRequests.Add(new ActivatePhysicsPayload(index));
        // A producer has rules, too, but stands still.
        if (config?.MovementCapability is { Enabled: true, Rules.steps.Length: > 0 })
            _movementItem.Add(index);
        // Comes last, since LeavePrint reads the new record and checks whether the item moves.
        if (state.Consumed)
            LeavePrint(index);
        return index;
    }

    /// <summary>
    /// Leaves a print where an item first lay. Items that ride, move or come later leave none, and neither do bombs: an easier version of a level
    /// has lost some of them before anybody plays.
    /// </summary>
    private void LeavePrint(int index)
    {
        ref readonly var record = ref Record(index);
        var state = _levelState!.Items[record.DataIndex];
        if (state.LayoutPosition is { } place
            && !record.ShouldBeHidden
            && !_movementItem.Contains(index)
            && !_configuration.GetBombs().Contains(state.Id)
            && _configuration.GetCachedConfig(state.Id) is { } look)
            _prints.Leave(state.Id, place, look.Bounds.Size * state.SpawnScale, index);
    }

    /// <summary>
    /// Returns the carrier's index in the level's state, not its record's number, or -1 if the
    /// group has no carrier.
    /// </summary>
    private int CarrierOf(int groupId)
    {
        foreach (var member in _levelState!.GroupIdToItemsMap?.GetValueOrDefault(groupId) ?? [])
        {
            if (_configuration.GetConfig(_levelState.Items[member].Id)?.IsCarrier == true)
                return member;
        }
        return -1;
    }

    /// <summary>Creates the item's object, or returns null if the item can't be shown.</summary>
    private HoleGameItemView? Spawn(int index, bool activateImmediately)
    {
        ref var record = ref Record(index);
        // Both the rules and the look are needed. Nothing has been taken from the pool yet, so
        // nothing has to be given back here.
        if (!_levelState!.Items.TryGetValue(record.DataIndex, out var state)
            || _configuration.GetConfig(state.Id) is not { } config || _configuration.GetCachedConfig(state.Id) is not { } look)
            return null;
        var view = _itemsPool.GetItem();
        view.Transform.Position = PlaceOf(record, state);
        view.Transform.Rotation = record.Rotation;
        if (!view.TryInitialize(
            config, state, look, _objectPool, ShrinkMultiplierOf(config, state, record.ShrunkAmount), record, activateImmediately))
        {
            // The view isn't in the map yet, so returning it to the pool undoes everything.
            _itemsPool.ReturnItem(view);
            return null;
        }
        // A view can start with an active body if its record is awake, and then it counts from the
        // beginning.
        if (view.IsPhysicsActive)
            ChangeActiveCount(1);
        // The map and the set must hold the same items: one finds a view by number, the other is
        // walked by position.
        _spawnedItemsMap.Add(index, view);
        _spawnedItems.Add(index);
        SignalBus.Get<HoleGameItemSpawnedSignal>().Invoke(view);
        // The view is switched on later by ActivatePendingViews, which spreads the work over
        // several frames.
        if (!activateImmediately)
            _pendingActivationQueue.Enqueue(index);
        return view;
    }

    private Vector3 PlaceOf(in VirtualItemData record, HoleGameLevelItemState state)
    {
        // A rider is placed relative to its carrier's current position: with the carrier at (4, 0,
        // 2) and an offset of (0, 1, 0), it appears at (4, 1, 2). If the carrier isn't registered,
        // the item's own stored place is used.
        if (!record.IsOnCarrier || !_itemDataIndexToVirtualIndex.TryGetValue(record.CarrierItemIndex, out var carrier))
            return _readonlyTransformItemData[record.VirtualIndex].Position;
        return (ViewOf(carrier)?.Transform.Position ?? _readonlyTransformItemData[carrier].Position) + state.CarrierRelativeOffset;
    }

    /// <summary>
    /// An item that hasn't shrunk keeps its size. Otherwise the first use counts as
    /// _levelShrinkAmount steps and each further one adds a step: with 2, the amounts 1 and 2
    /// become 2 and 3.
    /// </summary>
    private float ShrinkMultiplierOf(HoleGameItemConfig config, HoleGameLevelItemState state, int shrunkAmount) => shrunkAmount < 1 ? 1
        : _configuration.ShrinkItemMultiplier(
            HoleGameItemsUtilities.CalculateItemHoleSize(config, _configuration.ScaleUpMultiplier, state.SpawnScale),
            shrunkAmount + _levelShrinkAmount - 1);

    private void Despawn(int index, HoleGameItemView view)
    {
        // Progress and the active body have to be read before the view goes back to the pool.
        if (TryNoteMovement(view, index))
            NotePlace(index);
        if (view.IsPhysicsActive)
            ChangeActiveCount(-1);
        _itemsPool.ReturnItem(view);
        _spawnedItemsMap.Remove(index);
        _spawnedItems.Remove(index);
    }

    /// <summary>Lets an item be found where it is now.</summary>
    private void NotePlace(int index) => _levelInfluenceMap.Insert(
        index, CullingHelpers.GetInfluenceRect(_readonlyTransformItemData[index].Bounds, Record(index).ShadowBounds));

    /// <summary>
    /// Keeps how far an item that moves by itself has come, so that it can go on from there. Its object is shown up to a step behind its body: that
    /// would lead it a little astray each time.
    /// </summary>
    private bool TryNoteMovement(HoleGameItemView view, int index)
    {
        // False means that nothing was written, and the caller has to take the item's place from
        // elsewhere.
        if (!view.HasMovementBehavior || !_levelState!.Items.TryGetValue(view.ItemIndex, out var state))
            return false;
        state.CurrentMovementStep = view.CurrentMovementStep;
        state.StepProgress = view.MovementStepProgress;
        // The body's position replaces the starting place, so a later Spawn puts the item where it
        // had got to.
        _readonlyTransformItemData[index] = _readonlyTransformItemData[index] with { Position = view.Body.Position };
        Record(index).Rotation = view.Body.Rotation;
        return true;
    }
}
