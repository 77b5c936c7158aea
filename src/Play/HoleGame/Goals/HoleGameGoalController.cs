/*
 * Keeps a count per goal in the level state and signals when the level is won. In a normal level
 * StartLevel counts what is left to swallow, and each consumed item takes one off through
 * UpdateProgress, which announces the new number and then the win once no count is above zero. A
 * bonus level gets its goals from SetExternalGoals, takes its numbers from reward signals and is
 * won when the board is empty. After a loss the win is held back until a revive. DeinitializeLevel
 * empties the counts and ends the listening.
 */
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.Data.Layout;
using Modules.HoleGame.Runtime.Interfaces;
using Nelvora.Game.HoleGame.Signals;
using Nelvora.Game.Levels;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.LevelContinuePause.Runtime;

namespace Modules.HoleGame.Runtime.Controllers;

public interface IHoleGameGoalController
{
    /// <summary>For bonus levels, which have no goals of their own: the rewards on the board are shown as goals.</summary>
    void SetExternalGoals(IReadOnlyDictionary<string, int> goals, int targetAmount);
    /// <summary>
    /// The targetAmount of the last SetExternalGoals call; Reset puts it back to 0.
    /// </summary>
    int ExternalGoalInitialAmount { get; }
}

/// <summary>Counts swallowed items for the goals, and signals when the level is won.</summary>
public sealed partial class HoleGameGoalController(
    ITimeBaseLevelTimerController timerController, ITimeBaseLevelDataController timeBaseLevelDataController, ILogger logger)
    : IHoleGameGoalController, IHoleGameService, ITickable
{
    /// <summary>
    /// In seconds. It leaves time for the last picture to reach its goal card before the win
    /// screen.
    /// </summary>
    private const float WaitBeforeShowingWinScreen = 1;

    private readonly Listeners _signals = new();
    /// <summary>
    /// Indexes of the items already counted in this level, so that a repeated signal for the same
    /// item doesn't lower a goal twice.
    /// </summary>
    private readonly HashSet<int> _consumedItemsSet = [];
    private IHoleGameController? _holeGameController;
    private HoleGameLevelState _levelState = new();
    private HoleGameLevelLayout _levelLayout = new();

    public int ExternalGoalInitialAmount { get; private set; }
    /// <summary>
    /// Also true when there are no goals, since All holds for an empty collection.
    /// </summary>
    public bool GoalsReached => Goals.Values.All(static left => left.Value < 1);
    public bool IsDoubleConsumed => Goals.Values.Any(static left => left.Value < 0);

    /// <summary>
    /// The counts live in the level state, not here, so the goal cards can hold the very same
    /// properties. Emptying this dictionary empties the state's.
    /// </summary>
    private OrderedDictionary<string, BindableProperty<int>> Goals => _levelState.Goals ??= [];
    private bool IsBoardEmpty => _levelState is { IsBonusLevel: true, IsEmpty: true };

    /// <summary>
    /// Must come before SetExternalGoals, which writes into the state and layout stored here.
    /// </summary>
    public void StartLevel(IHoleGameController holeGameController, HoleGameLevelLayout layout, HoleGameLevelState state)
    {
        _holeGameController = holeGameController;
        _levelLayout = layout;
        _levelState = state;
        _consumedItemsSet.Clear();
        if (!state.IsBonusLevel)
            InitializeNormalLevelGoals(layout);
        ResetExtraTimeConsumed();
        _signals.Listen<HoleGameLostSignal>((HoleGameLoseReason _) => { _levelState.IsLost = true; });
        _signals.Listen<LevelReviveSignal>(OnLevelRevive);
        _signals.Listen<HoleGameItemConsumedSignal>(ItemConsumed);
    }

    public void DeinitializeLevel()
    {
        Reset();
        _signals.End();
    }

    public void Reset()
    {
        ExternalGoalInitialAmount = 0;
        _clockStillWaits = 0;
        ResetExtraTimeConsumed();
        Goals.Clear();
        _consumedItemsSet.Clear();
    }

    /// <summary>
    /// Works on the state and layout of the running level. The ids are also added to the layout's
    /// goals, and the reward listener joins the others, so DeinitializeLevel ends it too.
    /// </summary>
    public void SetExternalGoals(IReadOnlyDictionary<string, int> goals, int targetAmount)
    {
        _levelState.Goals = [];
        foreach (var (id, amount) in goals)
            Goals.Add(id, new BindableProperty<int> { Value = amount });
        _levelLayout.Goals.AddRange(goals.Keys);
        ExternalGoalInitialAmount = targetAmount;
        _signals.Listen<HoleGameInLevelRewardConsumedSignal>(OnInLevelRewardConsumed);
    }

    /// <summary>
    /// Counts what is left, which also suits a level resumed halfway. With 5 apples on the board, 2
    /// of them consumed, and an unopened chest holding 3 more, the apple goal starts at 3 + 3 = 6.
    /// </summary>
    private void InitializeNormalLevelGoals(HoleGameLevelLayout layout)
    {
        var counts = new OrderedDictionary<string, int>();
        // Seeding with 0 fixes the order of the goals and lets Count ignore ids that aren't goals.
        // Ids listed twice collapse into one.
        foreach (var id in layout.Goals)
            counts[id] = 0;
        foreach (var item in _levelState.Items.Values)
            Count(item.Consumed ? 0 : 1, item.Id);
        foreach (var content in UnopenedChestContents(layout))
            Count(content.Amount, content.ItemId);
        _levelState.Goals = [];
        foreach (var (id, count) in counts)
        {
            // A goal with nothing left is dropped here; its card then finds no count, falls back
            // to 0 and starts out ticked.
            if (count != 0)
                Goals.Add(id, new BindableProperty<int> { Value = count });
        }

        void Count(int amount, string id)
        {
            if (counts.ContainsKey(id))
                counts[id] += amount;
        }
    }

    /// <summary>If a level was broken off after a chest's goal was met, but before the chest opened, the chest still has its contents.</summary>
    private static IEnumerable<Blockers.Data.ChestContentItemData> UnopenedChestContents(HoleGameLevelLayout layout) =>
        from chest in layout.BlockersConfigurationData?.GetAllChestGroups()?.Values.ToList() ?? []
        where !(chest.IsCompleted && chest.AnimationShown)
        from content in chest.ChestContents ?? []
        select content;

    /// <summary>
    /// Items that are no goal change nothing in a normal level, because IsBoardEmpty holds only in
    /// bonus levels. There, the item that empties the board wins.
    /// </summary>
    private void ItemConsumed(int itemIndex, string itemId)
    {
        if (!_consumedItemsSet.Add(itemIndex))
            return;
        // In a bonus level the goals are groups of rewards.
        if (!_levelState.IsBonusLevel && Goals.TryGetValue(itemId, out var left))
            UpdateProgress(itemId, left.Value - 1);
        else if (IsBoardEmpty)
            Win(WaitBeforeShowingWinScreen);
    }

    /// <summary>
    /// CollectedAmount becomes the new value as it is and isn't added to the old one, so bonus
    /// goals don't count down.
    /// </summary>
    private void OnInLevelRewardConsumed(HoleGameInLevelRewardConsumedPayload payload)
    {
        if (Goals.ContainsKey(payload.goalGroupId))
            UpdateProgress(payload.goalGroupId, payload.itemData.CollectedAmount);
    }

    /// <summary>
    /// The new number is announced before the win, so the goal row begins the last flight before it
    /// is told to tick.
    /// </summary>
    private void UpdateProgress(string itemId, int newValue)
    {
        Goals[itemId].Value = newValue;
        SignalBus.Get<HoleGameGoalAdvancedSignal>().Invoke(itemId, newValue);
        // A bonus level is won with the last thing on its board, whether or not that thing is a goal.
        if (_levelState.IsBonusLevel || _levelState.IsLost || !GoalsReached)
            return;
        if (IsDoubleConsumed)
        {
            var tooMany = from goal in Goals where goal.Value.Value < 0 select $"{goal.Key}={goal.Value.Value}";
            logger.Error("Double consume detected. goals below zero: " + string.Join(", ", tooMany), "Core");
        }
        Win(WaitBeforeShowingWinScreen);
    }

    /// <summary>
    /// Goals may have been met while the level counted as lost, when UpdateProgress held the win
    /// back. That win is made up for here, without a wait.
    /// </summary>
    private void OnLevelRevive()
    {
        _levelState.IsLost = false;
        ResetExtraTimeConsumed();
        if (GoalsReached)
            Win(0);
    }

    private static void Win(float waitBeforeShowingWinScreen) => SignalBus.Get<HoleGameGoalsReachedSignal>().Invoke(waitBeforeShowingWinScreen);
}
