/*
 * Turns swallowed items and lightning boosts into experience and raises the hole's level when a
 * threshold is passed. ItemConsumed and AddLightning both end in AddXp, which adds to TotalXp,
 * calls LevelUp as often as needed and writes the progress as a share to the level state.
 * StartLevel has to run first, because it sets the thresholds and the state that AddXp works with.
 */
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.Data.Layout;
using Modules.HoleGame.Runtime.Interfaces;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Rules;
using Nelvora.Game.HoleGame.Signals;

namespace Modules.HoleGame.Runtime.Controllers;

public interface IHoleGamePlayerXpController
{
    int TotalXp { get; }
    void AddXp(int xpToAdd, bool includeBonus, string? itemId, bool disableAnimation);
}

/// <summary>Counts the experience of a level and lets the hole grow with it.</summary>
public sealed class HoleGamePlayerXpController(IHoleGameConfiguration config, ILogger logger) : IHoleGamePlayerXpController, IHoleGameService
{
    private const string Coins = "coin";

    private readonly Listeners _signals = new();
    private HoleGameLevelState _levelState = new();
    /// <summary>
    /// Both are totals, not amounts per level: TotalXp lies between them until the last level is
    /// reached.
    /// </summary>
    private int _currentLevelBaseXp, _nextLevelXp;
    private float _extraXPBonus;

    public int TotalXp { get; private set; }

    public void StartLevel(IHoleGameController holeGameController, HoleGameLevelLayout layout, HoleGameLevelState state)
    {
        _levelState = state;
        var level = state.PlayerLevel.Value;
        _currentLevelBaseXp = HoleGameXpUtility.LevelToXp(level);
        _nextLevelXp = HoleGameXpUtility.LevelToXp(level + 1);
        // PlayerXp is a share of the current level, so a recovered level turns it back into
        // points. With thresholds of 100 and 300 and a share of 0.25, the total is 100 + 50 = 150;
        // a fresh level starts at 100.
        TotalXp = _currentLevelBaseXp + (state.IsRecoveryMode ? (int)MathF.Round(state.PlayerXp.Value * (_nextLevelXp - _currentLevelBaseXp)) : 0);
        _extraXPBonus = 0;
        _signals.Listen<HoleGameExtraXPPreBoosterActivatedSignal>(SetBonus);
        _signals.Listen<HoleGameExtraXPPreBoosterDeactivatedSignal>(ClearBonus);
        _signals.Listen<HoleGameLightningPreBoosterActivatedSignal>(AddLightning);
        _signals.Listen<HoleGameItemConsumedSignal>(ItemConsumed);
    }

    public void DeinitializeLevel() => _signals.End();

    public void AddXp(int xpToAdd, bool includeBonus, string? itemId, bool disableAnimation)
    {
        TotalXp += xpToAdd;
        // One gain can pass several thresholds. With thresholds at 100, 300 and 600, a total of 90
        // and a gain of 250 give 340, so LevelUp runs twice and the share becomes 40 / 300.
        while (TotalXp >= _nextLevelXp && !HoleGameXpUtility.IsOnMaxLevel(_levelState.PlayerLevel.Value))
            LevelUp();
        // The hole has reached its last level, so swallowed items needn't be counted any more.
        if (TotalXp >= _nextLevelXp)
        {
            SignalBus.Get<HoleGameItemConsumedSignal>().Unsubscribe(ItemConsumed);
            Announce();
            // A full bar; the division below would exceed 1 as the total grows past the threshold.
            _levelState.PlayerXp.Value = 1;
            return;
        }
        // The cast comes before the division, as whole numbers would give 0 here.
        _levelState.PlayerXp.Value = (float)(TotalXp - _currentLevelBaseXp) / (_nextLevelXp - _currentLevelBaseXp);
        Announce();

        void Announce()
        {
            if (!disableAnimation)
                SignalBus.Get<HoleGamePlayerXpAddedSignal>().Invoke(new HoleGamePlayerXpAddedPayload(itemId, xpToAdd, includeBonus));
        }
    }

    private void LevelUp()
    {
        logger.Guard(() => _levelState.PlayerLevel.Value++, "PlayerXp");
        // The old upper threshold becomes the lower one, and the next is read with the level
        // already raised.
        _currentLevelBaseXp = _nextLevelXp;
        _nextLevelXp = HoleGameXpUtility.LevelToXp(_levelState.PlayerLevel.Value + 1);
        SignalBus.Get<HoleGamePlayerLevelUpSignal>().Invoke(_levelState.PlayerLevel.Value);
    }

    private void ItemConsumed(int itemIndex, string itemId)
    {
        if (config.GetConfig(itemId) is not { } item)
            return;
        // In a bonus level it rains coins. Each one counts, but without a note of its own.
        var isBonusCoin = _levelState.IsBonusLevel && item.InLevelRewardCapability is { Enabled: true, GoalGroupId: Coins };
        var grant = item.XpGrantCapability;
        if (!grant.Enabled && !isBonusCoin)
            return;
        // The cast drops the fraction of the bonus: 2.9 adds 2.
        var xp = HoleGameXpUtility.ConvertToXp(grant.XpGrantClass) + (grant.applyExtraXpBonus ? (int)_extraXPBonus : 0);
        AddXp(xp, _extraXPBonus > 0 && grant.applyExtraXpBonus, itemId, isBonusCoin);
    }

    private void SetBonus(float extraXp) => _extraXPBonus = extraXp;
    private void ClearBonus() => _extraXPBonus = 0;
    private void AddLightning(int xp) => AddXp(xp, includeBonus: false, itemId: null, disableAnimation: false);
}
