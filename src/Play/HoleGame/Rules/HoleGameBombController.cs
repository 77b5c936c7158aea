/*
 * Ends the level when the player swallows a bomb. ItemConsumed filters the signal, Explode
 * swallows the bombs nearby and records which one began it, and Lose reports the loss, which in
 * turn clears the guard against chain reactions. StartLevel resets the state and, on a fresh
 * level, removes a share of the bombs, so SetReduceAmount has to be called before it. A level
 * recovered after a bomb is lost again as soon as it is shown.
 */
using Core.Signal;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.Data.Layout;
using Modules.HoleGame.Runtime.Interfaces;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Floor;
using Nelvora.Game.HoleGame.Recovery;
using Nelvora.Game.HoleGame.Signals;
using Nelvora.Game.Levels;

namespace Modules.HoleGame.Runtime.Controllers;

/// <summary>A swallowed bomb takes other bombs with it and loses the level.</summary>
public sealed class HoleGameBombController(
    IHoleGameConfiguration config, ITimeBaseLevelActivationProvider timeBaseLevelActivationProvider,
    IHoleGameRecoveryController recoveryController, ILogger logger)
    : IHoleGameService, IDlbBombTreatmentProvider, IDlbTreatmentProvider, IHoleGameBombExemptionProvider
{
    private const float RadiusMultiplier = 1.3f;

    private readonly Listeners _signals = new();
    /// <summary>
    /// Keyed by item index and used up by ItemConsumed, so a grenade has to be registered before
    /// its consumed signal arrives. An entry with false makes that signal be ignored; one with true
    /// lets it lose the level.
    /// </summary>
    private readonly Dictionary<int, bool> _grenadeConsumeKinds = [];
    private IHoleGameController? _holeGameController;
    private HoleGameLevelState? _level;
    /// <summary>
    /// The first is true from a bomb's explosion until the loss is reported. Bombs that Explode
    /// swallows send the same signal and would otherwise each set off another explosion.
    /// </summary>
    private bool _isInConsumingProcess, _isExplodedByGrenade;
    private string? _grenadeExplodeReason;
    /// <summary>
    /// The share of bombs to remove, with 0 for none. It outlasts a level and is only reset by
    /// Clear.
    /// </summary>
    private float _bombsToReduce;

    public Dictionary<string, object> AnalyticsData { get; private set; } = [];

    private bool HasWon => _level?.HasWon == true;

    public void SetReduceAmount(float amount) => _bombsToReduce = amount;
    public void RegisterGrenadeConsume(int itemIndex, bool isTimerExpiredGrenade) => _grenadeConsumeKinds[itemIndex] = isTimerExpiredGrenade;
    public bool IsExplodedByGrenade() => _isExplodedByGrenade;
    public string? GetGrenadeExplodeReason() => _grenadeExplodeReason;

    public void Clear()
    {
        AnalyticsData.Clear();
        _bombsToReduce = 0;
    }

    public void StartLevel(IHoleGameController holeGameController, HoleGameLevelLayout layout, HoleGameLevelState state)
    {
        _holeGameController = holeGameController;
        _level = state;
        _grenadeExplodeReason = null;
        _isInConsumingProcess = false;
        _isExplodedByGrenade = false;
        _grenadeConsumeKinds.Clear();
        AnalyticsData = [];
        // A recovered level isn't reduced again, since that could take further bombs from a board
        // that was already under way.
        if (_bombsToReduce > 0 && !state.IsRecoveryMode)
            ReduceBombsTreatment(state, layout.LevelId);
        _signals.Listen<HoleGameItemConsumedSignal>(ItemConsumed);
        _signals.Listen<HoleGameLostSignal>(OnLost);
        // The snapshot was taken after the explosion but before the player's decision, so the loss
        // has to be repeated. It waits for the level to be shown.
        if (state.IsRecoveryMode
            && recoveryController.RecoverySnapshot?.HoleGameRecoverySnapshotData?.LoseReason == (int)HoleGameLoseReason.BombExploded)
            _signals.Listen<OnLevelShownSignal>(OnLevelShown);
    }

    public void DeinitializeLevel()
    {
        _level = null;
        _signals.End();
    }

    /// <summary>Removes some of the bombs, to make the level easier. The same level always loses the same ones.</summary>
    private void ReduceBombsTreatment(HoleGameLevelState state, int levelId)
    {
        var bombs = state.Items.Values.Where(item => config.GetBombs().Contains(item.Id)).ToList();
        var random = new SubtractiveRandom(levelId);
        for (var left = bombs.Count; left > 1;)
        {
            // Shuffles from the end: of four bombs, the first pass swaps one of 0 to 3 with 3, the
            // next one of 0 to 2 with 2. The seed is the level id, so the same list gives the same
            // order.
            var i = random.Next(left--);
            (bombs[i], bombs[left]) = (bombs[left], bombs[i]);
        }
        // Rounded up, so any share above zero removes at least one bomb if there are any: 7 bombs
        // at 0.3 give 2.1 and lose 3.
        var removed = (int)MathF.Ceiling(bombs.Count * _bombsToReduce);
        foreach (var bomb in bombs.Take(removed))
            bomb.Consumed = true;
        AnalyticsData = new() { ["dlb_current_bomb_reduction"] = removed };
    }

    private void ItemConsumed(int itemIndex, string itemId)
    {
        // Taken out of the dictionary even if the method returns early. Without an entry the item
        // wasn't registered, and a grenade then counts as consumed early.
        var hasExploded = _grenadeConsumeKinds.Remove(itemIndex, out var wasInReach);
        if (hasExploded && !wasInReach || _isInConsumingProcess)
            return;
        // Bombs do nothing before the level's time flow has started or after it is won.
        if (config.GetConfig(itemId) is not { BlockerCapability: { Enabled: true, BlockerType: HoleGameBlockerType.Bomb } } bomb
            || !timeBaseLevelActivationProvider.IsTimeBaseLevelFlowStarted || HasWon)
            return;
        _isInConsumingProcess = true;
        _isExplodedByGrenade = bomb.ProducerCapability?.IsGrenade == true;
        if (_isExplodedByGrenade)
            _grenadeExplodeReason = hasExploded ? "timer_expired" : "consumed_early";
        // Comes before Lose, because OnLost clears the guard that keeps the nearby bombs from
        // exploding on their own.
        Explode(itemIndex, itemId);
        Lose();
    }

    private void Explode(int itemIndex, string itemId)
    {
        // A failure here is only logged, so that the loss is still reported and the guard is
        // cleared.
        try
        {
            _holeGameController!.LevelView!.ItemsView.ConsumeNearbyItemsAutomatically(itemId, RadiusMultiplier);
        }
        catch (Exception error)
        {
            logger.Error($"Failed to consume all nearby bombs automatically. Exception: {error}", "coregame");
        }
        // HoleLevelReport sends this as the bomb's id when the level fails or the bomb is undone.
        if (_holeGameController is { CurrentAnalyticsData: { } report, CurrentLevelState: { } state })
            report.LastExplodedBombId = state.Items[itemIndex].LayoutId;
    }

    private void OnLevelShown()
    {
        // Once is enough: if the level were shown again, for instance after a revive, it would be
        // lost again.
        SignalBus.Get<OnLevelShownSignal>().Unsubscribe(OnLevelShown);
        Lose();
    }

    private static void Lose() => SignalBus.Get<HoleGameLostSignal>().Invoke(HoleGameLoseReason.BombExploded);

    private void OnLost(HoleGameLoseReason reason) => _isInConsumingProcess = false;
}
