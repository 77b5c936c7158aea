/*
 * Keeps the progress of all blocker groups in a level and announces it by signals. StartLevel
 * copies the groups from the layout and begins to listen; from then on ItemConsumed raises the
 * counts, and a group that reaches its goal is announced through Complete. When the opening has
 * been shown, a signal comes back and marks the group, so that a resumed level knows which
 * openings are still owed. GetGoalBlockersRecoveryData writes this state out, and
 * DeinitializeLevel clears the counts and stops listening.
 */
using Modules.HoleGame.Runtime.Blockers.Data;
using Modules.HoleGame.Runtime.Blockers.Signals;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.Data.Layout;
using Modules.HoleGame.Runtime.Interfaces;
using Modules.HoleGame.Runtime.Recovery.Data;
using Nelvora.Game.HoleGame.Blockers;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Signals;
using Nelvora.Game.Levels;

namespace Modules.HoleGame.Runtime.Controllers;

/// <summary>Counts what is swallowed against gates, bridges and chests, which give way when they have enough.</summary>
public sealed class HoleGameGoalBlockersController(Lazy<IHoleGameConfiguration> config) : IHoleGameGoalBlockersController, IHoleGameService
{
    private readonly Listeners _signals = new();
    /// <summary>
    /// Blocker type first, then group id. Groups of different types may share an id, so it takes
    /// both to name one.
    /// </summary>
    private Dictionary<HoleGameBlockerType, Dictionary<int, HoleGameGoalBlockerGroupData>> _goalBlockerDataByType = [];

    public HashSet<string> GoalTypesHashSet { get; } = [];

    /// <summary>
    /// Evaluated anew at each use, so it follows the dictionary that StartLevel puts in place.
    /// </summary>
    private IEnumerable<HoleGameGoalBlockerGroupData> Groups => _goalBlockerDataByType.Values.SelectMany(static groups => groups.Values);

    public void StartLevel(IHoleGameController holeGameController, HoleGameLevelLayout layout, HoleGameLevelState state)
    {
        // Cleared before the early return, so a level without blockers doesn't inherit the goal
        // types of the last one.
        GoalTypesHashSet.Clear();
        if (layout.BlockersConfigurationData?.GoalBlockerDataByType is not { } blockers)
        {
            _goalBlockerDataByType = [];
            return;
        }
        // Runs before the copying: the pictures are written to the layout's groups, and the copies
        // are made from these.
        foreach (var group in blockers.Values.SelectMany(static groups => groups.Values))
            Prepare(group);
        _goalBlockerDataByType = CreateDeepCopy(blockers);
        _signals.Listen<HoleGameItemConsumedSignal>(ItemConsumed);
        _signals.Listen<GoalBlockerShowCompletedAnimationSignal>(OnCompletedAnimation);
        // A resumed level waits for the player's first input before it shows the openings that are
        // still owed.
        if (state.IsRecoveryMode)
            _signals.Listen<TimeBaseLevelInputDetectedSignal>(ShowCompletedAnimationAfterRecovery);
    }

    public void DeinitializeLevel()
    {
        // The groups themselves stay until the next StartLevel and can still be looked up, but
        // with a count of 0. Recovery data has to be taken before this.
        foreach (var group in Groups)
            group.GoalProgress = 0;
        _signals.End();
    }

    public HoleGameGoalBlockerGroupData? GetGoalBlockerGroupData(HoleGameBlockerType blockerType, int blockerGroupId) =>
        _goalBlockerDataByType.GetValueOrDefault(blockerType)?.GetValueOrDefault(blockerGroupId);

    public Dictionary<int, HoleGameGoalBlockerGroupData>? GetAllChestGroups() => _goalBlockerDataByType.GetValueOrDefault(HoleGameBlockerType.Chest);

    public HoleGameRecoveryBlockersData GetGoalBlockersRecoveryData()
    {
        // Keyed by group id alone, so groups of several types can meet in one list: a chest 1 and
        // a gate 1 both go under key 1. The type inside each entry tells them apart.
        var kept = new Dictionary<int, List<HoleGameRecoveryBlockersGroupData>>();
        foreach (var (id, group) in _goalBlockerDataByType.Values.SelectMany(static groups => groups))
        {
            if (!kept.TryGetValue(id, out var sameId))
                kept.Add(id, sameId = []);
            sameId.Add(new HoleGameRecoveryBlockersGroupData
            {
                BlockerType = (int)group.BlockerType,
                GoalProgress = group.GoalProgress,
                BlockerGroupId = group.BlockerGroupId,
                BlockerGoalAmount = group.BlockerGoalAmount,
                BlockerGoalType = group.BlockerGoalType,
                AnimationShown = group.AnimationShown,
            });
        }
        return new HoleGameRecoveryBlockersData { GoalBlockersData = kept };
    }

    /// <summary>Copies the groups. The level counts in the copies, since its layout may be played again.</summary>
    private static Dictionary<HoleGameBlockerType, Dictionary<int, HoleGameGoalBlockerGroupData>> CreateDeepCopy(
        Dictionary<HoleGameBlockerType, Dictionary<int, HoleGameGoalBlockerGroupData>> blockers) =>
        blockers.ToDictionary(
            static kind => kind.Key, static kind => kind.Value.ToDictionary(static group => group.Key, static group => group.Value.Copy()));

    private void Prepare(HoleGameGoalBlockerGroupData group)
    {
        // A group without a goal type gets no picture and adds nothing to the set.
        if (string.IsNullOrEmpty(group.BlockerGoalType))
            return;
        GoalTypesHashSet.Add(group.BlockerGoalType);
        // An item that the catalogue doesn't know still counts as a goal type; the group just
        // keeps the picture it had.
        if (config.Value.TryGetConfig(group.BlockerGoalType, out var item))
            group.BlockerTargetSprite = item!.Thumbnail;
    }

    private void ItemConsumed(int itemIndex, string itemId)
    {
        // One item counts for all groups that ask for it. If a chest wants 3 and a gate 5 of the
        // same, the third item completes the chest and leaves the gate at 3.
        foreach (var group in Groups)
        {
            if (group.BlockerGoalType != itemId)
                continue;
            group.GoalProgress++;
            // Must come before Complete: the tracker stops listening for progress when it hears of
            // the completion and would miss the last count.
            SignalBus.Get<GoalBlockerProgressSignal>().Invoke(
                group.BlockerType, new GoalBlockerProgressPayload(group.BlockerGroupId, group.GoalProgress));
            // Tests for equality because the count runs on past the goal. With a goal of 3, the
            // third item announces the completion and the fourth doesn't.
            if (group.GoalProgress == group.BlockerGoalAmount)
                Complete(group);
        }
    }

    private void OnCompletedAnimation(HoleGameBlockerType blockerType, int blockerGroupId)
    {
        if (GetGoalBlockerGroupData(blockerType, blockerGroupId) is { IsCompleted: true } group)
            group.AnimationShown = true;
    }

    /// <summary>Opens groups that were completed before the level was broken off, but that the player hadn't seen opening.</summary>
    private void ShowCompletedAnimationAfterRecovery()
    {
        // Unsubscribes first, so this runs at the first input and not at later ones.
        SignalBus.Get<TimeBaseLevelInputDetectedSignal>().Unsubscribe(ShowCompletedAnimationAfterRecovery);
        foreach (var group in Groups)
        {
            // Sends the same signal as a fresh completion, so listeners need no special case.
            // AnimationShown turns true later, when the opening is reported as shown.
            if (group is { IsCompleted: true, AnimationShown: false })
                Complete(group);
        }
    }

    private static void Complete(HoleGameGoalBlockerGroupData group) =>
        SignalBus.Get<GoalBlockerProgressCompletedSignal>().Invoke(group.BlockerType, group.BlockerGroupId);
}
