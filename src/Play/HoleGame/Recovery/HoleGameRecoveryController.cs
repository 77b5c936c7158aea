/*
 * Describes a running level as snapshot data and decides, on each request, whether the last
 * description still holds. InitializeLevel attaches the view and the signal handlers, and
 * DeinitializeLevel undoes this, after which requests get empty data. GetRecoverySnapshotData
 * compares the kept snapshot with the live state and calls Describe when a new one is due.
 * Swallowed items and changes of the lose reason invoke the save trigger, so that progress isn't
 * only saved with the clock.
 */
using Core.Signal;
using Levels;
using Modules.Booster.Scripts;
using Modules.HoleGame.Runtime.Controllers;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.Data.Layout;
using Modules.HoleGame.Runtime.Interfaces;
using Modules.HoleGame.Runtime.Recovery.Data;
using Modules.HoleGame.Runtime.View;
using Modules.HoleGame.SharedData;
using Nelvora.Game.HoleGame.Blockers;
using Nelvora.Game.HoleGame.Prizes;
using Nelvora.Game.HoleGame.Signals;
using Nelvora.Game.HoleGame.Tricks;
using Nelvora.Game.Levels;
using Quillfen.Nelvora.LevelContinuePause.Runtime;

namespace Nelvora.Game.HoleGame.Recovery;

/// <summary>Saves the state of a running level, so that it outlives the game, and sets a new level up from it.</summary>
public sealed partial class HoleGameRecoveryController(
    IHoleGameGoalBlockersController goalBlockersController, ILevelRecoveryModeStateProvider snapshotProvider,
    ILevelStateService levelStateService, ILevelRaycastDetectorController raycastDetectorController,
    Lazy<IHoleGameBoosterController> holeGameBoostersController,
    Lazy<IHoleGamePowersItemsController> powersItemsController, Lazy<IHoleGameProducerController> producerController)
    : IHoleGameRecoveryController
{
    /// <summary>The distance from which the hole counts as moved. It may settle by less without the player.</summary>
    private const float Moved = 0.5f;

    private readonly Listeners _signals = new();
    private HoleGameLevelView? _levelView;
    private HoleGameLoseReason? _loseReason;
    private HoleGameLevelState? _currentLevelState;
    private HoleGameLevelLayout? _currentLevelLayout;
    private HoleGameRecoverySnapshotData? _lastSnapshotData;
    /// <summary>
    /// Null until the first snapshot of a level needs it. After that the same map goes into each
    /// further snapshot, whatever the level service holds by then.
    /// </summary>
    private Dictionary<string, List<HoleGameRecoveryRewardsMapItem>>? _cachedRewardsMap;
    /// <summary>
    /// Counted rather than a flag, since blocks can overlap: after two blocks and one release,
    /// snapshots are still held back.
    /// </summary>
    private int _recoveryBlockCount;
    /// <summary>
    /// Set by a swallowed item and cleared by Describe, so it tells whether the last snapshot lacks
    /// an item.
    /// </summary>
    private bool _hasSwallowed;
    private Lazy<IHoleGamePreBoostersController> _preBoosters = null!;
    private Lazy<IHoleGameMovingPlatformController> _platforms = null!;
    private Lazy<IHoleGameCarrierController> _carriers = null!;
    private Lazy<IHoleGameWinStreakController> _winStreak = null!;
    private Lazy<IDlbAnalyticsProvider> _balancing = null!;
    private Lazy<LevelDataService> _levels = null!;

    public LevelRecoverySnapshot? RecoverySnapshot { get; private set; }

    /// <summary>
    /// The lazy fields are null until this has run, so it has to come before the first snapshot is
    /// described.
    /// </summary>
    [Inject]
    public void Receive(
        Lazy<IHoleGamePreBoostersController> preBoosters, Lazy<IHoleGameMovingPlatformController> platforms,
        Lazy<IHoleGameCarrierController> carriers, Lazy<IHoleGameWinStreakController> winStreak,
        Lazy<IDlbAnalyticsProvider> balancing, Lazy<LevelDataService> levels) =>
        (_preBoosters, _platforms, _carriers, _winStreak, _balancing, _levels) = (preBoosters, platforms, carriers, winStreak, balancing, levels);

    public void InitializeLevel(HoleGameLevelView levelView)
    {
        _levelView = levelView;
        // MapInLevelRewardsConfig fills this only when it is null, so a map left from the level
        // before would end up in the new level's snapshots.
        _cachedRewardsMap = null;
        _signals.Listen<HoleGameItemConsumedSignal>(OnItemConsumed);
        _signals.Listen<HoleGameLostSignal>(OnLevelLost);
        _signals.Listen<LevelAttemptOverSignal>(ResetLoseReason);
        _signals.Listen<LevelReviveSignal>(ResetLoseReason);
    }

    /// <summary>
    /// With the state and the view gone, GetRecoverySnapshotData returns empty data. The block
    /// count starts again at zero, so a block that was never released doesn't reach into the next
    /// level.
    /// </summary>
    public void DeinitializeLevel()
    {
        ForgetProgress();
        _levelView = null;
        RecoverySnapshot = null;
        _currentLevelState = null;
        _currentLevelLayout = null;
        _lastSnapshotData = null;
        _recoveryBlockCount = 0;
        _signals.End();
    }

    /// <summary>
    /// Doesn't fall below zero. A release without a block leaves 0, so the next block still counts
    /// as 1 and takes effect.
    /// </summary>
    public void SetRecoveryBlock(bool isBlock) => _recoveryBlockCount = Math.Max(_recoveryBlockCount + (isBlock ? 1 : -1), 0);

    public HoleGameRecoverySnapshotData GetRecoverySnapshotData()
    {
        // Both are needed: the state has the hole's level and XP, the view has the positions.
        // Without either, the caller gets an empty object, not null.
        if (_currentLevelState is not { } state || _levelView is not { } view)
            return new HoleGameRecoverySnapshotData();
        // While blocked, the board isn't described anew. Only boosters that have gained are
        // carried over into the last snapshot, and if there is none yet, the result is empty.
        if (_recoveryBlockCount > 0)
        {
            // A booster that was used since then has been paid for.
            foreach (var (booster, left) in BoostersSince(_lastSnapshotData))
                _lastSnapshotData?.ActiveBoosters?[booster] = left;
            return _lastSnapshotData ?? new HoleGameRecoverySnapshotData();
        }
        // Nothing changes below a popup, so the last snapshot could be used again. But it may be older than
        // the popup, and a lesson can use a booster.
        if (_lastSnapshotData != null && raycastDetectorController.IsBlocked() && !HasGoneOn(_lastSnapshotData, state, view))
        {
            // The clock may have got its hourglass since, and is kept with it.
            _lastSnapshotData.ActivePreBoosters = _preBoosters.Value.GetActivePreBoosters();
            return _lastSnapshotData;
        }
        // Kept as the base with which HasGoneOn and BoostersSince compare at the next request.
        return _lastSnapshotData = Describe(state, view);
    }

    /// <summary>
    /// Finds boosters that have more left than in the given snapshot. One that went from 10 to 7
    /// has only run down and is left out, while one that went from 0 to 15 was used since. A
    /// missing snapshot or entry counts as 0.
    /// </summary>
    private IEnumerable<KeyValuePair<BoosterType, float>> BoostersSince(HoleGameRecoverySnapshotData? since) =>
        holeGameBoostersController.Value.GetActiveBoosters().Where(
            booster => booster.Value > (since?.ActiveBoosters?.GetValueOrDefault(booster.Key) ?? 0));

    /// <summary>
    /// One difference is enough to make the last snapshot too old. A snapshot without player data
    /// also counts as too old, as there is nothing to compare, and an active size booster forces a
    /// new description each time.
    /// </summary>
    private bool HasGoneOn(HoleGameRecoverySnapshotData since, HoleGameLevelState state, HoleGameLevelView view) =>
        _hasSwallowed
        || BoostersSince(since).Any()
        || state.SizeIncreaseBoosterActive.Value
        || since.HoleGameLayout?.PlayerRecoveryData is not { } hole
        || hole.PlayerLevel != state.PlayerLevel.Value
        || hole.PlayerXp != state.PlayerXp.Value
        || Vector3.Distance(hole.SpawnPosition, view.PlayerView.PlayerPosition) > Moved;

    private HoleGameRecoverySnapshotData Describe(HoleGameLevelState state, HoleGameLevelView view)
    {
        var levelId = _currentLevelLayout?.LevelId ?? 0;
        // The new snapshot includes what was swallowed so far. If the flag stayed set, HasGoneOn
        // would refuse this snapshot at every later request.
        _hasSwallowed = false;
        return new HoleGameRecoverySnapshotData
        {
            HoleGameLayout = DescribeBoard(state, view),
            ActiveBoosters = holeGameBoostersController.Value.GetActiveBoosters(),
            ActivePreBoosters = _preBoosters.Value.GetActivePreBoosters(),
            AssetPath = _levels.Value.GetLevelAssetPath(levelId),
            LevelId = levelId,
            LoseReason = (int?)_loseReason,
            InLevelRewardsMap = MapInLevelRewardsConfig(),
            WinStreakPreboostersCreated = _winStreak.Value.GetWinStreakPreboostersCreated(),
            DlbAnalyticsCache = _balancing.Value.GetAnalyticsCache(),
            ActivePowers = powersItemsController.Value.GetActivePowers,
            ActiveProducers = producerController.Value.ActiveProducers,
        };
    }

    /// <summary>
    /// The level, XP and position stored here are the values that HasGoneOn later checks against
    /// the live ones, so a change to one side needs the same change on the other.
    /// </summary>
    private HoleGameRecoveryLevelLayout DescribeBoard(HoleGameLevelState state, HoleGameLevelView view) => new()
    {
        Elements = view.ItemsView.GetItemsRecoveryData(),
        PlayerRecoveryData = new HoleGamePlayerRecoveryData
        {
            PlayerLevel = state.PlayerLevel.Value,
            PlayerXp = state.PlayerXp.Value,
            SpawnPosition = view.PlayerView.PlayerPosition,
        },
        GoalBlockersRecoveryData = goalBlockersController.GetGoalBlockersRecoveryData(),
        MovingPlatformRecoveryData = _platforms.Value.GetMovingPlatformRecoveryData(),
        CarrierRecoveryData = _carriers.Value.GetCarrierRecoveryData(),
    };

    /// <summary>A level that is interrupted again keeps the rewards with which it began.</summary>
    private Dictionary<string, List<HoleGameRecoveryRewardsMapItem>> MapInLevelRewardsConfig() =>
        _cachedRewardsMap ??= RecoverySnapshot?.HoleGameRecoverySnapshotData?.InLevelRewardsMap
            ?? (levelStateService.LevelStateData?.InLevelRewardsMap ?? [])
                .DistinctBy(static entry => entry.Id)
                .ToDictionary(static entry => entry.Id ?? "", static entry => HoleGameRewardsUtil.ToRecoveryList(entry.Rewards));

    /// <summary>Reminds the game to save the level. The clock's seconds do so, too, but a frozen clock has none.</summary>
    private void OnItemConsumed(int index, string id)
    {
        // Set before the trigger is invoked, so that a snapshot asked for in response is described
        // anew, even when the board is covered.
        _hasSwallowed = true;
        SignalBus.Get<LevelRecoveryModeSaveTriggerSignal>().Invoke(true);
    }

    private void OnLevelLost(HoleGameLoseReason reason) => KeepReason(reason);

    /// <summary>
    /// Clears the reason once an attempt is over or the player is revived. Otherwise a snapshot
    /// would still name the loss, and HoleGameBombController loses a recovered level again if that
    /// loss was a bomb.
    /// </summary>
    private void ResetLoseReason() => KeepReason(null);

    /// <summary>Also written into the last snapshot, because none is taken while the question whether to play on covers the board.</summary>
    private void KeepReason(HoleGameLoseReason? reason)
    {
        // The field serves snapshots that are described later; the one that exists has its own
        // copy of the reason.
        _loseReason = reason;
        _lastSnapshotData?.LoseReason = (int?)reason;
        SignalBus.Get<LevelRecoveryModeSaveTriggerSignal>().Invoke(true);
    }
}
