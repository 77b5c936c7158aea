using Modules.Booster.Scripts;
using Quillfen.Nelvora.LevelContinuePause.Runtime;

namespace Nelvora.Game.Boosters;

/// <summary>The player's actions that may still be running.</summary>
public enum InputActionType { Hint, Shuffle, Undo, SuperUndo, Magnet, Placement, Plane, Spring, Tutorial, SuperBooster }

/// <summary>Knows whether a booster may start now.</summary>
public sealed partial class BoosterInputService : GameService
{
    private readonly List<string> _lockersForBoosters = [];
    private readonly HashSet<BoosterType> _disabled = [];
    private readonly Dictionary<BoosterType, List<Func<bool>>> _conditionsDict = [];
    private readonly Dictionary<InputActionType, int> _runningInputActions = [];

    /// <summary>Something is just being taken from the board.</summary>
    public bool TakingTileFromBoardEnabled { get; private set; }

    public override Task InitializeAsync()
    {
        Listen<LevelStartSignal>(ResetLocks);
        return Task.CompletedTask;
    }

    /// <summary>Removes all locks, so that those of the last level don't affect the next one.</summary>
    public void ResetLocks()
    {
        _lockersForBoosters.Clear();
        _runningInputActions.Clear();
    }

    public bool IsLocked(out string? reason)
    {
        reason = _lockersForBoosters.FirstOrDefault();
        return reason != null;
    }

    public void SetEnabledAll(bool isEnabled)
    {
        _disabled.Clear();
        if (!isEnabled)
            _disabled.UnionWith(Enum.GetValues<BoosterType>());
    }

    /// <summary>Adds a condition for using the booster. It only applies to the running level.</summary>
    public void AddCondition(BoosterType type, Func<bool> condition)
    {
        if (!_conditionsDict.TryGetValue(type, out var conditions))
            _conditionsDict.Add(type, conditions = []);
        conditions.Add(condition);
    }

    public void ClearConditions() => _conditionsDict.Clear();
    public bool IsAnyBoosterRunning() => _runningInputActions.Values.Any(static count => count > 0);

    /// <summary>
    /// The game only switches all boosters on and off at once, and sets conditions for the running level. Locks, running actions and tiles that are
    /// being taken come from code in "Spare", so they never stop a booster here.
    /// </summary>
    public bool CanStartBooster(BoosterType type) => !TakingTileFromBoardEnabled && !IsLocked(out _) && !_disabled.Contains(type)
        && _conditionsDict.GetValueOrDefault(type)?.TrueForAll(static holds => holds()) != false && !IsAnyBoosterRunning();
}
