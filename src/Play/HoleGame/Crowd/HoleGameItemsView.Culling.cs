/*
 * Sorts items into visible, shadow only, physics only and culled, and creates or removes their
 * views accordingly. LookAround only measures: it refreshes the boxes of moving items, gathers
 * candidates, and notes state changes and items over gaps in lists. ApplyCulling then acts on
 * these lists, after it has drained the queued commands, so that an item swallowed in between is
 * left alone. ActivatePendingViews switches waiting objects on, a limited number at a time.
 * ForceUpdateCullingJob runs all three in that order and without the limit.
 */
using System.Runtime.InteropServices;
using Modules.HoleGame.Runtime.ModularSurface.Data;
using Nelvora.Engine;
using Nelvora.Engine.Boards;
using Nelvora.Game.HoleGame.Items;
using Nelvora.Game.HoleGame.Signals;

namespace Modules.HoleGame.Runtime.View;

/// <summary>
/// Decides for every item that could matter whether it needs an object, or only its record. For a thousand items, that takes
/// less time than to hand it to other threads.
/// </summary>
public sealed partial class HoleGameItemsView
{
    private const string CompassTutorial = "Compass";

    /// <summary>
    /// The index is a virtual one. IsTrulyVisible means that the box itself is in the camera's
    /// view, without any padding.
    /// </summary>
    private readonly record struct StateChangeCommand(int ItemIndex, ItemVisibility NewState, ItemVisibility OldState, bool IsTrulyVisible);

    /// <summary>
    /// Filled by Cull and emptied by ApplyCulling.
    /// </summary>
    private readonly List<StateChangeCommand> _commands = [];
    private readonly List<int> _autoConsumeIndices = [];
    /// <summary>
    /// Items whose objects may still be switched off. Entries can go stale, so each is checked
    /// again when its turn comes.
    /// </summary>
    private readonly Queue<int> _pendingActivationQueue = new(256);
    private readonly IndexSet _cullTargetsSet = new(), _nearSphere = new();
    /// <summary>
    /// Below 1 the hint about the last goals is off.
    /// </summary>
    private int _goalItemsOffScreenTarget = -1;
    /// <summary>
    /// Null if the floor isn't modular. Null or empty, it turns the search for gaps off.
    /// </summary>
    private HashSet<Coordinates2Int>? _floorCells;
    /// <summary>
    /// Cosine and sine of the floor's turn; the start value stands for no turn.
    /// </summary>
    private Vector2 _floorTurn = Vector2.UnitX;

    /// <summary>Searches for visible items only every few frames; nothing on the board moves fast enough to need more.</summary>
    public int CameraCullingProcessDelayFrames { get; init; } = 3;
    public float GatherCullingBoundsPadding { get; init; } = 6;
    public float ShadowCullingBoundsPadding { get; init; } = 2;

    /// <summary>Enlarges the items' boxes, so that they are already there when the camera arrives.</summary>
    public float ItemsBoundingBoxPadding { get; init; } = 1.5f;
    /// <summary>
    /// Added to the radius of the hole, so that items have a body shortly before the hole reaches
    /// them.
    /// </summary>
    public float PhysicsActivationRadiusPadding { get; init; } = 1;

    /// <summary>Many come into sight together when the camera jumps.</summary>
    public int MaxViewActivationsPerFrame { get; init; } = 50;

    public void ForceUpdateCullingJob()
    {
        LookAround();
        ApplyCulling();
        ActivatePendingViews(int.MaxValue);
    }

    /// <summary>Searches items that aren't visible, and therefore have no body.</summary>
    public bool HasCulledItemInSphere(Vector3 center, float radius)
    {
        _nearSphere.Clear();
        // The map only narrows the choice to a square on the ground. The box of each item is then
        // measured against the sphere.
        _levelInfluenceMap.Collect(GroundArea.Around(center, radius), _nearSphere);
        for (var i = 0; i < _nearSphere.Count; i++)
        {
            var index = _nearSphere[i];
            // Whatever has a view is passed over, as is anything that the level state counts as
            // consumed.
            if (_spawnedItemsMap.ContainsKey(index) || _levelState!.Items[Record(index).DataIndex].Consumed)
                continue;
            var box = _readonlyTransformItemData[index].Bounds;
            if (Vector3.DistanceSquared(Vector3.Clamp(center, box.Min, box.Max), center) <= radius * radius)
                return true;
        }
        return false;
    }

    /// <summary>
    /// Keeps the cells and the turn for ConsumeOutOfBoundsStaticObjects, so it must run again when
    /// the floor or its rotation changes. The rotation is in degrees: 90 gives (0, 1).
    /// </summary>
    private void ReadFloor()
    {
        var floor = SurfaceView.ModularSurfaceView;
        _floorCells = floor.IsModular ? floor.MainSurfaceItemCoordinates : null;
        var (sin, cos) = MathF.SinCos(floor.SurfaceRotation * MathF.PI / 180);
        _floorTurn = new Vector2(cos, sin);
    }

    private void LookAround()
    {
        // Must come first, since the steps below read the positions, boxes and shadows that it
        // stores.
        UpdateDynamicBounds();
        var ground = CullingHelpers.CalculateGroundViewBounds(_worldCamera, ShadowCullingBoundsPadding);
        var (hole, reach) = (PlayerView.PlayerPosition, PlayerView.HoleRadius + PhysicsActivationRadiusPadding);
        GatherCullTargets(ground, hole, reach);
        var frustum = new Frustum(_worldCamera.ViewProjection);
        for (var i = 0; i < _cullTargetsSet.Count; i++)
            Cull(_cullTargetsSet[i], frustum, ground, hole, reach);
        // Skipped while no floor is known, because every item would seem to stand over a gap.
        if (_floorCells is { Count: > 0 } cells)
            ConsumeOutOfBoundsStaticObjects(cells, _movingPlatforms.PlatformCoordinates);
    }

    /// <summary>
    /// Refreshes only dynamic items that have a view. All others keep the values that were stored
    /// last.
    /// </summary>
    private void UpdateDynamicBounds()
    {
        for (var i = 0; i < _dynamicItemsIndices.Count; i++)
        {
            var index = _dynamicItemsIndices[i];
            if (ViewOf(index) is not { } view)
                continue;
            var box = view.HasMovementBehavior ? view.DynamicItemBounds : view.RendererBounds;
            _readonlyTransformItemData[index] = new VirtualReadOnlyTransformData(view.Transform.Position, box);
            ref var record = ref Record(index);
            record.Rotation = view.Transform.Rotation;
            record.ShrunkAmount = view.ShrunkAmount;
            record.ShadowBounds = CullingHelpers.CalculateShadowFootprint(box, _lightDirection);
            // An item that wakes with its view may freeze once it is neither seen nor casts a
            // visible shadow. Any other must have been awake for longer than the timer and be
            // almost still, with a speed below about 0.00003.
            record.IsReadyToFreeze = record.UnFreezeOnAwake
                ? record.VisibilityState == ItemVisibility.PhysicsOnly
                : Now - record.UnFreezeTime > UnfreezePhysicsEnableTimer && view.Velocity.LengthSquared() < 1e-9f;
            // Items that the hole is pulling may still fall, so they stay awake.
            if (!record.IsReadyToFreeze && PlayerView.InRangeItemIndices.Contains(record.DataIndex))
                record.UnFreezeTime = Now;
        }
    }

    /// <summary>
    /// Merges four sources. Spawned items are included so that those which have left the view get
    /// culled, and dynamic ones because the map doesn't follow them.
    /// </summary>
    private void GatherCullTargets(Bounds? ground, Vector3 hole, float reach)
    {
        _cullTargetsSet.Clear();
        for (var i = 0; i < _dynamicItemsIndices.Count; i++)
            _cullTargetsSet.Add(_dynamicItemsIndices[i]);
        for (var i = 0; i < _spawnedItems.Count; i++)
            _cullTargetsSet.Add(_spawnedItems[i]);
        // The padding counts on both sides, so an area 20 wide becomes 32 wide.
        if (ground is { } seen)
            _levelInfluenceMap.Collect(GroundArea.Of(seen with { Size = seen.Size + new Vector3(2 * GatherCullingBoundsPadding) }), _cullTargetsSet);
        // Needed even if the camera sees no ground, because the hole must still find bodies to
        // pull.
        _levelInfluenceMap.Collect(GroundArea.Around(hole, reach), _cullTargetsSet);
    }

    /// <summary>
    /// Only notes a change and leaves the record as it is, because ApplyStateChange needs the old
    /// state to tell whether a view must be created.
    /// </summary>
    private void Cull(int index, in Frustum frustum, Bounds? ground, Vector3 hole, float reach)
    {
        ref var record = ref Record(index);
        if (record.IsConsumed)
            return;
        var (place, box) = _readonlyTransformItemData[index];
        var isSeen = frustum.Sees(box);
        var away = new Vector2(place.X - hole.X, place.Z - hole.Z);
        // The first case that fits wins. Hidden items are culled whatever else holds, and carried
        // or flying ones count as visible even off screen. The padding makes a box 2 wide count as
        // 5 wide. An item that isn't frozen keeps its body at any distance, so that it can come to
        // rest.
        var state = record.ShouldBeHidden ? ItemVisibility.Culled
            : record.IsCarried || record.IsInFlight || isSeen || frustum.Sees(box with { Size = box.Size + new Vector3(2 * ItemsBoundingBoxPadding) })
                ? ItemVisibility.Visible
            : record.ShadowBounds is { } shadow && ground is { } view && shadow.Overlaps(view) ? ItemVisibility.ShadowsOnly
            : !record.IsPhysicsFrozen || away.LengthSquared() <= reach * reach ? ItemVisibility.PhysicsOnly
            : ItemVisibility.Culled;
        // A change of true visibility alone is noted too, since HintAtLastGoals relies on it.
        if (state != record.VisibilityState || isSeen != record.IsTrulyVisible)
            _commands.Add(new StateChangeCommand(index, state, record.VisibilityState, isSeen));
    }

    /// <summary>Swallows items that stand over a gap in the floor. Items outside of the whole grid aren't checked.</summary>
    private void ConsumeOutOfBoundsStaticObjects(HashSet<Coordinates2Int> cells, HashSet<Coordinates2Int>? platforms)
    {
        var layout = SurfaceView.ModularSurfaceView.CurrentSurfaceViewData!;
        // The spans point into the lists themselves, so nothing may be added to these lists during
        // the loop. That is why finds are only noted here.
        var places = CollectionsMarshal.AsSpan(_readonlyTransformItemData);
        foreach (ref readonly var record in CollectionsMarshal.AsSpan(_allItemData))
        {
            if (record.IsConsumed || record.ShouldBeHidden || record.IsOnMovingPlatform || record.IsInFlight || record.AutoConsumeDisable)
                continue;
            var place = places[record.VirtualIndex].Position;
            // Turns the place into the grid's own directions before the cell is looked up. With a
            // turn of 90 degrees, x 3 and z 0 become x 0 and z 3.
            var cell = layout.CellAt(
                new Vector3(place.X * _floorTurn.X - place.Z * _floorTurn.Y, 0, place.Z * _floorTurn.X + place.X * _floorTurn.Y));
            var isInGrid = cell.X >= 0 && cell.Y >= 0 && cell.X < layout.Columns && cell.Y < layout.Rows;
            // A cell that a moving platform covers counts as floor.
            if (isInGrid && !cells.Contains(cell) && platforms?.Contains(cell) != true)
                _autoConsumeIndices.Add(record.VirtualIndex);
        }
    }

    /// <summary>
    /// May run several times between two searches, as the lists are emptied after use.
    /// </summary>
    private void ApplyCulling()
    {
        HintAtLastGoals();
        foreach (var index in _autoConsumeIndices)
            _mainCommandQueue.Enqueue(new ViewCommand(ViewCommandType.ConsumeManual, index));
        _autoConsumeIndices.Clear();
        // Comes before the state changes, so that items swallowed by these commands are already
        // marked and get skipped.
        DrainCommands();
        ProcessActivationRequests();
        FreezeSettledItems();
        for (var i = 0; i < _commands.Count; i++)
            ApplyStateChange(_commands[i]);
        _commands.Clear();
    }

    private void ApplyStateChange(StateChangeCommand change)
    {
        ref var record = ref Record(change.ItemIndex);
        // The item was swallowed since the last check. It must neither reappear nor disappear before it has fallen.
        if (record.IsConsumed)
            return;
        record.VisibilityState = change.NewState;
        record.IsTrulyVisible = change.IsTrulyVisible;
        // Read before Spawn is called, so that nothing below depends on the reference to the
        // record.
        var (unfreezes, group) = (record.UnFreezeOnAwake, record.GroupId);
        var view = ViewOf(change.ItemIndex);
        if (change.OldState == ItemVisibility.Culled && change.NewState != ItemVisibility.Culled)
        {
            // A view that already exists is used again instead of creating a second one.
            view ??= Spawn(change.ItemIndex, activateImmediately: false);
            if (view == null)
            {
                _logger.Error($"ApplyStateChange: Failed to instantiate item view.{group}", Tag);
                return;
            }
            // Requests are processed before state changes in ApplyCulling, so this one waits for a
            // later pass.
            if (unfreezes)
                _physicsActivationRequests.Add(new ActivatePhysicsPayload(change.ItemIndex));
        }
        else if (change.NewState == ItemVisibility.Culled)
        {
            if (view != null)
                Despawn(change.ItemIndex, view);
            // Without a view there is nothing to measure, so the item keeps its last stored
            // position and box.
            _dynamicItemsIndices.Remove(change.ItemIndex);
            return;
        }
        else if (view is { IsPhysicsActive: true })
            _dynamicItemsIndices.Add(change.ItemIndex);
        if (view == null)
            return;
        Show(view, change.NewState);
        view.IsTrulyVisible = change.IsTrulyVisible;
    }

    /// <summary>
    /// Not meant for culled items, which ApplyStateChange handles before it gets here; the first
    /// comparison would count them as something to show.
    /// </summary>
    private static void Show(HoleGameItemView view, ItemVisibility state) =>
        view.SetVisible(state != ItemVisibility.PhysicsOnly, state == ItemVisibility.Visible);

    private void ActivatePendingViews(int most)
    {
        for (var activated = 0; activated < most && _pendingActivationQueue.TryDequeue(out var index);)
        {
            // Entries whose view is gone or already active don't count towards the limit.
            if (ViewOf(index) is not { SceneObject.Active: false } view)
                continue;
            view.SceneObject.Active = true;
            activated++;
        }
    }

    private void UpdateGoalItemsOffScreenTarget(int target) => _goalItemsOffScreenTarget = target;

    /// <summary>Sends a signal again and again while the few goals that are left are all out of sight.</summary>
    private void HintAtLastGoals()
    {
        // Stays silent without goals, with the toggle off, or once the tutorial has been seen.
        if (_goalItemsOffScreenTarget < 1 || _levelState?.Goals is not { Count: > 0 }
            || !_configDefaults.GetToggle("triggered_booster_ftue") || _tutorials.IsSeenFtue(CompassTutorial))
            return;
        var left = 0;
        foreach (ref readonly var record in CollectionsMarshal.AsSpan(_allItemData))
        {
            if (!record.IsGoal || record.IsConsumed)
                continue;
            // One goal in sight is enough to end the search without a signal. A goal that is
            // merely within the padding doesn't count as seen.
            if (record.IsTrulyVisible)
                return;
            left++;
        }
        // With a target of 3, two unseen goals send the signal, while four or none don't.
        if (left >= 1 && left <= _goalItemsOffScreenTarget)
            SignalBus.Get<HoleGameOnXGoalItemOnScreenOffSignal>().Invoke();
    }
}
