/*
 * Collects what a saved level needs to be continued: the swallowed items, and those whose place or
 * state may differ from the level file. An item that is left out can be laid again from that file.
 * GetItemsRecoveryData picks the items, Describe copies what belongs to the state, and
 * DescribePlace adds where the item is now.
 */
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.Recovery.Data;
using Nelvora.Game.HoleGame.Items;

namespace Modules.HoleGame.Runtime.View;

public sealed partial class HoleGameItemsView
{
    private readonly List<HoleGameRecoveryLevelLayoutElement> _reusableRecoveryDataList = new(1024);

    /// <summary>
    /// Returns the same list each time, so a caller must be done with it before the next call.
    /// Without a level it is empty.
    /// </summary>
    public List<HoleGameRecoveryLevelLayoutElement> GetItemsRecoveryData()
    {
        _reusableRecoveryDataList.Clear();
        foreach (var state in _levelState?.Items.Values ?? [])
        {
            if (!_itemDataIndexToVirtualIndex.TryGetValue(state.Index, out var index))
                continue;
            ref readonly var record = ref Record(index);
            // A swallowed item needs no place.
            if (state.Consumed)
                _reusableRecoveryDataList.Add(Describe(state));
            // Items in flight aren't saved, because their producer will throw again.
            else if (!record.IsInFlight && (state.Hidden || IsElsewhere(state, record)))
                _reusableRecoveryDataList.Add(DescribePlace(Describe(state), state, record));
        }
        return _reusableRecoveryDataList;
    }

    /// <summary>Most items are still where the level file has placed them.</summary>
    private bool IsElsewhere(HoleGameLevelItemState state, in VirtualItemData record) =>
        state.IsInLevelReward || state.IsDynamicItem || state.DiffersFromLevelFile || state.DueShrunkAmount > 0
        || _movementItem.Contains(record.VirtualIndex)
        || record.UnFreezeOnAwake || record.WasPhysicsActivated || record.IsOnMovingPlatform || record.IsOnCarrier;

    /// <summary>
    /// Takes the larger amount, since the wave may not have reached the item yet: with 1 done and 2
    /// due, 2 is saved.
    /// </summary>
    private static HoleGameRecoveryLevelLayoutElement Describe(HoleGameLevelItemState state) => new()
    {
        Consumed = state.Consumed,
        ItemId = state.Id,
        Index = state.Index,
        Scale = state.SpawnScale,
        IsGrouped = state.IsGrouped,
        GroupId = state.GroupId,
        ShrunkAmount = Math.Max(state.ShrunkAmount, state.DueShrunkAmount),
        IsInLevelReward = state.IsInLevelReward,
        IsDlbTreatment = state.IsDlbTreatment,
        Hidden = state.Hidden,
        IsDynamicItem = state.IsDynamicItem,
    };

    private HoleGameRecoveryLevelLayoutElement DescribePlace(
        HoleGameRecoveryLevelLayoutElement element, HoleGameLevelItemState state, in VirtualItemData record)
    {
        var view = ViewOf(record.VirtualIndex);
        // Has to come first, since it updates the stored position, the record's rotation and the
        // steps that are read below.
        var isMoving = view != null && TryNoteMovement(view, record.VirtualIndex);
        // Raining coins are shown high above their places, so the stored place is saved for them.
        element.Position = (IsRaining || isMoving ? null : view)?.Transform.Position ?? _readonlyTransformItemData[record.VirtualIndex].Position;
        element.Rotation = Angles.Of(record.Rotation);
        // Register reads this when the level is recovered, and wakes the item again.
        element.ActivatePhysicsOnAwake = !record.IsPhysicsFrozen;
        element.BlockerDependencyGroupId = record.BlockerDependencyGroupId;
        element.CurrentDynamicStep = state.CurrentMovementStep;
        element.StepProgress = state.StepProgress;
        return element;
    }
}
