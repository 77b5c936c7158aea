/*
 * Keeps track of the things at the hole and swallows those that have sunk. Collider events put a
 * thing in range and count its colliders; EachStep then measures all things, swallows, takes out
 * those that leave, checks for a corner and applies forces. Leaving things are first collected in
 * a list and removed after the walk. Whether a thing fits depends on its needed hole size, which
 * is cached by item index.
 */
using Modules.HoleGame.Runtime.View;
using Nelvora.Core.Collections;
using Nelvora.Core.Maths;
using Nelvora.Engine;
using Nelvora.Engine.Physics;
using Nelvora.Game.GameLoop;
using Nelvora.Game.HoleGame.Items;
using Nelvora.Game.HoleGame.Notes;
using Nelvora.Game.HoleGame.Rules;
using Nelvora.Game.HoleGame.Signals;

namespace Nelvora.Game.HoleGame.Hole;

public sealed partial class HoleGamePlayerPropsPullHandler
{
    private const float VibrationAmplitude = 0.2f, VibrationFrequency = 0.01f, VibrationDuration = 0.05f;

    private readonly ItemCounterTimeBased _vibrationsCounter = new(128);
    /// <summary>
    /// The shrunk amount is kept beside the size, so that an entry made before the item shrank is
    /// recognised as outdated.
    /// </summary>
    private readonly Dictionary<int, (int Shrunk, int Size)> _itemMinSizeCache = new(64);

    /// <summary>Whether the hole is large enough for the item. If that can't be found out, the item is let through.</summary>
    public bool CanItemFitThroughHole(HoleGameItemView item)
    {
        try
        {
            // Equal sizes fit: an item that needs size 3 goes through a hole of size 3.
            return _currentHoleSize >= GetActualItemHoleSize(item);
        }
        catch (Exception error)
        {
            Log.Exception(error);
            return true;
        }
    }

    /// <summary>The thing that covers the hole. A magnet also pulls things that are still far away; those don't count.</summary>
    public HoleCover? FindCover(int? preferredIndex)
    {
        var (found, nearest) = ((HoleCover?)null, float.MaxValue);
        foreach (var item in _inRangeItems.Keys)
        {
            if (!item.Alive() || item.Consumed || !item.IsInitialized || CanItemFitThroughHole(item))
                continue;
            var box = item.GetWorldBounds();
            // Measured across the floor to the nearest point of the box, so it is 0 when the
            // hole's middle is under the thing.
            var distance = Flat(Vector3.Clamp(center.Position, box.Min, box.Max) - center.Position).Length();
            if (distance > _holeRadius + RimReach)
                continue;
            var cover = new HoleCover(item.ItemIndex, GetActualItemHoleSize(item), box);
            // The preferred thing wins at once, however large it is, so the answer doesn't jump
            // while that thing still covers the hole.
            if (cover.ItemIndex == preferredIndex)
                return cover;
            // The smallest size wins, and the nearer thing if sizes are equal. Of size 5 at
            // distance 0.2, size 4 at 1 and size 4 at 0.6, the last is found.
            if (found is not { } best || cover.Size < best.Size || cover.Size == best.Size && distance < nearest)
            {
                found = cover;
                nearest = distance;
            }
        }
        return found;
    }

    public void EachStep()
    {
        _cachedCenterPosition = center.Position;
        _leavingItems.Clear();
        _sunkItems.Clear();
        // MeasureItems runs first, as the argument, and fills both lists that the swallowing and
        // the removal below rely on.
        SwallowDeeperThan(MeasureItems());
        foreach (var item in _leavingItems)
        {
            _inRangeItems.Remove(item);
            _inRangeItemIndices.Remove(item.ItemIndex);
            _itemMinSizeCache.Remove(item.ItemIndex);
        }
        CheckCorner();
        foreach (var (item, data) in _inRangeItems)
        {
            // Asked again, since swallowing may have consumed or removed things after they were
            // measured.
            if (item.Alive() && !item.Consumed && data.Body.Kind == BodyKind.Dynamic)
                ApplyForces(item, data);
        }
    }

    private void OnColliderEnter(Collider other)
    {
        if (ItemOf(other) is not { Consumed: false } item)
            return;
        // Only one covering thing is remembered, so its further colliders don't send the signal
        // again.
        if (item != _holeCoveredItem && !CanItemFitThroughHole(item))
        {
            _holeCoveredItem = item;
            SignalBus.Get<OnHoleStartCoveredByItemSignal>().Invoke();
        }
        if (item.HasMovementBehavior && item.GetWorldBounds().Max.Y < 0)
            item.ShouldCheckCloseToConsume = true;
        // An item with three colliders enters three times, but gets one entry with a count of 3,
        // and its physics is activated only the first time.
        if (!_inRangeItems.TryGetValue(item, out var data))
        {
            _inRangeItems.Add(item, data = new PullItemData(item.Body));
            _inRangeItemIndices.Add(item.ItemIndex);
            SignalBus.Get<HoleGameActivateItemPhysicsSignal>().Invoke(item.ItemIndex);
        }
        data.CollidersCount++;
    }

    private void OnColliderExit(Collider other)
    {
        if (ItemOf(other) is not { } item)
            return;
        if (item == _holeCoveredItem)
        {
            SignalBus.Get<OnHoleEndCoveredByItemSignal>().Invoke();
            _holeCoveredItem = null;
        }
        item.ShouldCheckCloseToConsume = false;
        if (item.HasMovementBehavior)
            item.ItemInHole = false;
        // An item that has sunk stays in range until it is swallowed.
        if (item.Consumed || item.GetWorldBounds().Max.Y < 0)
            return;
        // Only counts down here. MeasureItems lets the item go once no collider is left.
        if (_inRangeItems.TryGetValue(item, out var data))
            data.CollidersCount--;
    }

    /// <summary>Updates the items' boxes, and collects those that have sunk. Returns how deep the lowest of the others reaches.</summary>
    private float MeasureItems()
    {
        // Stays at the maximum if nothing else is in range, so that every sunk item may be
        // swallowed.
        var lowest = float.MaxValue;
        foreach (var (item, data) in _inRangeItems)
        {
            if (!item.Alive() || item.Consumed || !item.IsInitialized)
            {
                _leavingItems.Add(item);
                continue;
            }
            // Set anew in each step, because the hole's size and the item's shrinking can change
            // the answer.
            item.StandsFirm = !CanItemFitThroughHole(item);
            var box = data.WorldBounds = itemsView.GetItemBounds(item.ItemIndex);
            data.CachedDistance = Flat(Vector3.Clamp(_cachedCenterPosition, box.Min, box.Max) - _cachedCenterPosition).Length();
            if (box.Max.Y < DisappearHeight)
            {
                // Skips the rest on purpose: a sunk item must not count towards the lowest, and
                // stays in range without colliders until it is swallowed.
                _sunkItems.Add((box.Min.Y, item));
                continue;
            }
            lowest = MathF.Min(lowest, box.Min.Y);
            if (item.HasMovementBehavior && item.ShouldCheckCloseToConsume && IsInCenter(box))
                item.ItemInHole = true;
            if (data.CollidersCount <= 0)
                _leavingItems.Add(item);
        }
        return lowest;
    }

    /// <summary>Swallows the sunk items that are deeper than all others. An item that lies on another one waits until that has sunk, too.</summary>
    private void SwallowDeeperThan(float lowest)
    {
        foreach (var (bottom, item) in _sunkItems)
        {
            // A swallowed bomb may have removed other items.
            if (bottom >= lowest || item.Consumed)
                continue;
            item.OnConsumed();
            Vibrate();
            _leavingItems.Add(item);
        }
    }

    private void Vibrate()
    {
        if (VibrationManager.SupportsDynamicHaptics() && HoleGameNotificationVisualsUtility.ShouldSpawnAndCleanup(_vibrationsCounter, 0.3f))
            VibrationManager.VibratePattern(VibrationAmplitude, VibrationFrequency, VibrationDuration);
    }

    private void CheckCorner()
    {
        var isInCorner = playerMovement.HitCollidersAmount > 1;
        // The angles are taken once, on coming into the corner, and kept until the hole has left
        // it.
        if (isInCorner == _isPlayerInTheCorner)
            return;
        _isPlayerInTheCorner = isInCorner;
        if (isInCorner)
            CacheCornerAngles();
        UpdateDetector();
    }

    private void CacheCornerAngles()
    {
        _cachedCornerAngles.Clear();
        for (var i = 0; i < playerMovement.HitCollidersAmount; i++)
        {
            // The direction to the nearest point of the border, seen from above: along X it is 0
            // degrees, along Z 90.
            var way = playerMovement.OverlapResults[i].ClosestPoint(_cachedCenterPosition) - _cachedCenterPosition;
            _cachedCornerAngles.Add(MathUtility.NormalizeAngle(float.RadiansToDegrees(MathF.Atan2(way.Z, way.X))));
        }
        _cachedCornerAngles.Sort();
    }

    private int GetActualItemHoleSize(HoleGameItemView item)
    {
        // Size 0 means unknown, and lets the item through. It isn't cached, so the next call looks
        // again.
        if (_levelState?.Items.GetValueOrDefault(item.ItemIndex) is not { } state)
            return 0;
        // A size stored at shrunk amount 0 no longer holds at 1; it is then worked out again and
        // overwritten.
        if (_itemMinSizeCache.TryGetValue(item.ItemIndex, out var known) && known.Shrunk == state.ShrunkAmount)
            return known.Size;
        if (item.ItemId == null || !_configuration.TryGetConfig(item.ItemId, out var config))
            return 0;
        var size = state.GetNeededHoleSize(config!, _configuration.ScaleUpMultiplier);
        _itemMinSizeCache[item.ItemIndex] = (state.ShrunkAmount, size);
        return size;
    }

    /// <summary>
    /// Uses the magnet's radius, not the hole's, and counts its edge as inside.
    /// </summary>
    private bool IsInCenter(Bounds box) => Flat(box.Center - _cachedCenterPosition).Length() <= _magnetPullItemsRadius;
    private static Vector3 Flat(Vector3 v) => v with { Y = 0 };
}
