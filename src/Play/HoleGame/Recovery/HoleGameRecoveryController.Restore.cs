/*
 * Puts the progress of an interrupted level back into the newly loaded one. InitializeRecovery
 * remembers the state and the layout, and stops there if no usable snapshot was loaded, so the
 * level begins as new. Otherwise it merges the blocker progress into the layout, hands the saved
 * parts to the controllers for platforms, balancing, carriers and producers, and then restores the
 * hole and the items. ForgetProgress takes the blocker progress out of the layout again.
 */
using Modules.HoleGame.Runtime.Blockers.Data;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.Data.Layout;
using Modules.HoleGame.Runtime.Recovery.Data;

namespace Nelvora.Game.HoleGame.Recovery;

public sealed partial class HoleGameRecoveryController
{
    public void InitializeRecovery(HoleGameLevelState levelState, HoleGameLevelLayout levelLayout)
    {
        // Both are stored before the early return, so they are also set for a level without a
        // snapshot.
        _currentLevelState = levelState;
        _currentLevelLayout = levelLayout;
        if (snapshotProvider.LoadedSnapshot is not { HoleGameRecoverySnapshotData: { } data } snapshot)
            return;
        RecoverySnapshot = snapshot;
        _lastSnapshotData = data;
        var board = data.HoleGameLayout;
        if (levelLayout.BlockersConfigurationData?.GoalBlockerDataByType is { } groups)
            Merge(board?.GoalBlockersRecoveryData?.GoalBlockersData, groups);
        if (board?.MovingPlatformRecoveryData is { } platforms)
            _platforms.Value.RestoreMovingPlatformState(platforms);
        if (data.DlbAnalyticsCache is { } cache)
            _balancing.Value.RestoreAnalyticsCache(cache);
        if (board?.CarrierRecoveryData is { } carriers)
            _carriers.Value.RestoreCarrierState(carriers);
        if (data.ActiveProducers is { Count: > 0 } producers)
            producerController.Value.RestoreProducerState(producers);
        // Comes before the check of the board: a snapshot without a layout still counts as a
        // resumed level.
        levelState.IsRecoveryMode = true;
        if (board == null)
            return;
        RestoreHole(levelState, board.PlayerRecoveryData);
        foreach (var element in board.Elements ?? [])
            RestoreItem(levelState, element);
        // Must follow the loop, because the offsets are calculated from the restored positions.
        PutOnCarriers(levelState, board.CarrierRecoveryData);
    }

    private static void RestoreHole(HoleGameLevelState state, HoleGamePlayerRecoveryData? hole)
    {
        // Without a saved hole, the state keeps its own start position, level and experience.
        if (hole == null)
            return;
        state.SpawnPosition = hole.SpawnPosition;
        state.PlayerLevel.Value = hole.PlayerLevel;
        state.PlayerXp.Value = hole.PlayerXp;
    }

    private static void RestoreItem(HoleGameLevelState state, HoleGameRecoveryLevelLayoutElement kept)
    {
        // An item that the level file already has is updated in place, found by its index.
        if (!state.Items.TryGetValue(kept.Index, out var item))
        {
            // Only what came while the level ran is missing in its file.
            if (kept is { IsDynamicItem: false, IsInLevelReward: false } || kept.ItemId == null)
                return;
            // The default values don't last: position, rotation, scale, blocker group and shrunk
            // amount are set below, just as for an item from the level file.
            item = new HoleGameLevelItemState(
                kept.ItemId, spawnPosition: default, spawnRotation: default, spawnScale: default, kept.IsGrouped,
                kept.GroupId, blockerDependencyGroupId: default, shrunkAmount: default, shouldRandomizePosition: false);
            state.AddItem(item);
        }
        item.SpawnPosition = kept.Position;
        item.SpawnRotation = kept.Rotation;
        item.SpawnScale = kept.Scale;
        item.Consumed = kept.Consumed;
        item.Hidden = kept.Hidden;
        item.ActivatePhysicsOnAwake = kept.ActivatePhysicsOnAwake;
        item.ShrunkAmount = kept.ShrunkAmount;
        item.BlockerDependencyGroupId = kept.BlockerDependencyGroupId;
        item.IsInLevelReward = kept.IsInLevelReward;
        item.IsDynamicItem = kept.IsDynamicItem;
        // The saved place is the one to use; a random one would move the item away from where the
        // player left it.
        item.ShouldRandomizePosition = false;
        item.CurrentMovementStep = kept.CurrentDynamicStep;
        item.StepProgress = kept.StepProgress;
        // The level may be interrupted again before the item is touched.
        item.DiffersFromLevelFile = true;
    }

    private static void PutOnCarriers(HoleGameLevelState state, HoleGameCarrierRecoveryData? carriers)
    {
        foreach (var (index, groupId) in carriers?.ItemToCarrierMapping ?? [])
        {
            // A pair is skipped if its item or its group is missing. Inside the loop carriers
            // can't be null, since null gives an empty mapping.
            if (!state.Items.TryGetValue(index, out var item) || carriers!.CarrierGroups?.GetValueOrDefault(groupId) is not { } group)
                continue;
            item.IsOnCarrier = true;
            // The distance from the group's last saved position: an item at x = 5 on a group at x
            // = 3 gets an offset of 2.
            item.CarrierRelativeOffset = item.SpawnPosition - group.LastPosition;
        }
    }

    /// <summary>
    /// The save sorts the groups by id, the layout by type and then by id, so the keys are swapped
    /// here. A record of type 2 under id 7 goes to the entry for type 2, and there to id 7. Missing
    /// entries are created, and groups that the save doesn't mention keep their values.
    /// </summary>
    private static void Merge(
        Dictionary<int, List<HoleGameRecoveryBlockersGroupData>>? kept,
        Dictionary<HoleGameBlockerType, Dictionary<int, HoleGameGoalBlockerGroupData>> groups)
    {
        foreach (var (id, sameId) in kept ?? [])
        {
            foreach (var record in sameId)
            {
                var type = (HoleGameBlockerType)record.BlockerType;
                if (!groups.TryGetValue(type, out var ofType))
                    groups.Add(type, ofType = []);
                if (!ofType.TryGetValue(id, out var group))
                    ofType.Add(id, group = new HoleGameGoalBlockerGroupData { BlockerGroupId = id, BlockerType = type });
                // Writes into the layout's own group objects, which is why ForgetProgress has to
                // reset them before another attempt.
                group.GoalProgress = record.GoalProgress;
                group.BlockerGoalAmount = record.BlockerGoalAmount;
                group.BlockerGoalType = record.BlockerGoalType;
                group.AnimationShown = record.AnimationShown;
            }
        }
    }

    /// <summary>Resets the layout, since it may be played again from the beginning.</summary>
    private void ForgetProgress()
    {
        if (RecoverySnapshot == null || _currentLevelLayout?.BlockersConfigurationData?.GoalBlockerDataByType is not { } groups)
            return;
        foreach (var group in groups.Values.SelectMany(static ofType => ofType.Values))
        {
            // Only the progress and the shown animation are reset; the amount and type of the goal
            // stay, and so do groups that Merge has added.
            group.GoalProgress = 0;
            group.AnimationShown = false;
        }
    }
}
