/*
 * Prices the ways to go on with a level and carries them out: for coins, after a rewarded ad, by
 * undoing a bomb or with more time. TryUseRevive is the paid path; it takes the coins first, and
 * only then does PlayOn call the boosters, raise the revive count and set the level history back
 * to running. The ad and undo methods take no coins here. The count in inLevel also picks the
 * seconds of a time revive, so those are read before it goes up.
 */
using Core.Event;
using Data.DataBaseNS;
using FeatureToggles.Runtime;
using Modules.Booster.Scripts;
using Modules.HoleGame.Runtime.Balance;
using Modules.NelvoMaster.Scripts.Service;
using Nelvora.Core;
using Nelvora.Core.Signals;
using Nelvora.Game.Ads;
using Nelvora.Game.Analytics;
using Nelvora.Game.Boosters;
using Nelvora.Game.Economy;
using Nelvora.Game.GameLoop;
using Nelvora.Game.HoleGame.Settings;
using Nelvora.Game.Levels;
using Nelvora.Game.Masters;
using Nelvora.Game.Store;
using Quillfen.Nelvora.OfflineMode;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.AreYouSureV2.Runtime;

public sealed class AreYouSureReviveService(
    ITimeBaseLevelDataController timeData, INelvoMasterProgressService masters, IPriceService prices, IRewardedAdsService rewardedAds,
    IConfigDefaultsService toggles, IRewardedAdsInLevelData inLevel, IHoleGameDataModel holeGame, IHoleGameConfigService holeGameConfig,
    IOfflineService offline, IGameStateManager gameStates, IPlayerProgress playerProgress, ISaveLoadData<LevelBasedEconomyDataModel> economy,
    BoosterManager boosters, AppCycleAnalyticsService analytics) : IAreYouSureReviveService
{
    private const int UsualReviveSeconds = 60;

    private bool IsNormalLevel => gameStates.GameState == GameState.NORMALSEQUENCE;
    /// <summary>
    /// The mode alone isn't enough: with the toggle off, a daily level takes the usual 60 seconds
    /// and the usual prices.
    /// </summary>
    private bool IsNewDailyPuzzle => gameStates.GameState == GameState.DAILYQUEST && toggles.GetToggle("new_daily_puzzle");

    public int TotalReviveCount => inLevel.ReviveCount;
    public int GetReviveCount() => prices.GetReviveCount();
    public int GetBombReviveCount() => prices.GetBombReviveCount();
    public int GetOutOfTimeReviveCount() => prices.GetOutOfTimeReviveCount();
    /// <summary>
    /// Only tells whether a free bomb is left and uses none up: with 1 allowed and 1 used it is
    /// false.
    /// </summary>
    public bool UseFreeBomb() => holeGame.GetFreeBombUsage < holeGameConfig.GetFreeBomb;

    /// <summary>
    /// In a normal level the ad has its own seconds, or 60 without a fitting config. In other modes
    /// an ad gives as much as a paid revive.
    /// </summary>
    public int AdsReviveSeconds => IsNormalLevel
        ? (rewardedAds.GetConfig("outOfTime") as OutOfTimeRewardedAdsPlacementData)?.TimeInSeconds ?? UsualReviveSeconds
        : GetReviveSeconds();

    /// <summary>
    /// A normal level looks up the entry for the current revive count and falls back to 60. The new
    /// daily puzzle uses its own value only above 0: 30 gives 30, 0 gives 60.
    /// </summary>
    public int GetReviveSeconds() =>
        IsNormalLevel ? timeData.GetOutOfTimeData(TotalReviveCount)?.timeInSeconds ?? UsualReviveSeconds
        : IsNewDailyPuzzle && BlueHeartsSystemData.Instance.model.OnLevelFailAddXSeconds is > 0 and var seconds ? seconds
        : UsualReviveSeconds;

    /// <summary>The masters mode has no economy of its own yet.</summary>
    public List<AreYouSureReviveRewardsData>? GetRevivesRewardsConfig => masters.HasJoined() ? null : economy.Load().RevivesRewardsConfig;

    /// <summary>
    /// Progress counts finished levels, hence the + 1. The rule with the highest PlayOnUsage not
    /// above the revive count wins, then the highest MinLevel. At progress 9 with 2 revives, of
    /// rules (usage 0, level 1), (1, 5), (1, 10) and (3, 1), the third is taken. Null when no rule
    /// fits or the player has joined the masters.
    /// </summary>
    public GenericRewardsData? GetRevivesRewards(GameState gameState) => GetRevivesRewardsConfig?
        .Where(rule => rule.MinLevel <= playerProgress.GetProgress + 1 && rule.GameState == gameState && rule.PlayOnUsage <= GetReviveCount())
        .OrderByDescending(static rule => rule.PlayOnUsage).ThenByDescending(static rule => rule.MinLevel)
        .FirstOrDefault()?.Rewards;

    public int GetReviveCost(AreYouSureReason reason)
    {
        // Two flat prices that don't depend on the revive count; Bomb and Quit pay PlayOnCost too.
        if (IsNewDailyPuzzle)
            return reason == AreYouSureReason.OutOfTime ? BlueHeartsSystemData.Instance.model.MoreTimeCost : BlueHeartsSystemData.Instance.model.PlayOnCost;
        // More time and play on each follow their own count, so buying one needn't raise the price
        // of the other. Quit costs the same as OutOfSpace.
        return reason switch
        {
            AreYouSureReason.OutOfTime => prices.GetMoreTimeContinuePrice(GetOutOfTimeReviveCount(), prices.GetDefaultContinuePrice()),
            AreYouSureReason.Bomb => prices.GetBoosterPrice(BoosterType.SizeIncrease),
            AreYouSureReason.OutOfSpace or AreYouSureReason.Quit => prices.GetContinuePrice(GetBombReviveCount(), prices.GetDefaultContinuePrice()),
        };
    }

    public bool TryUseRevive(AreYouSureReason reason, InventorySpendReason spendReason)
    {
        var cost = GetReviveCost(reason);
        var details = prices.GetPlayOnAnalyticEnrichmentData() ?? [];
        // Counts from 1: after two earlier revives of this kind the step is 3.
        details["step"] = 1 + (reason == AreYouSureReason.OutOfTime ? GetOutOfTimeReviveCount() : GetBombReviveCount());
        if (PlayerData.TryUseCoin(cost, () => analytics.SendSoftCurrencyStat(InventorySpendType.Coin, InventorySpendSource.Coin, spendReason, cost, cost, details)))
        {
            PlayOn(reason);
            return true;
        }
        // Nothing has been taken or revived at this point. Offline the player just gets a message
        // instead of the store; either way the caller sees false.
        analytics.SendOutOfCoins(InventorySpendReason.PlayOn, cost);
        if (offline.IsOffline)
            SignalBus.Get<ShowOfflineFloatingMessageSignal>().Invoke(FloatingMessageType.PurchaseUnavailable);
        else
            new OutOfCoinsStoreCommand(OpenStoreReason.Compass).Execute();
        return false;
    }

    /// <summary>
    /// When the boosters have nothing to undo, the revive count stays as it is.
    /// </summary>
    public bool PerformBombUndo()
    {
        if (!boosters.OnUndoButtonDown())
            return false;
        inLevel.IncreaseReviveCount();
        UpdateBoosterUI();
        return true;
    }

    public void PerformFreeBombUndo()
    {
        inLevel.IncreaseReviveCount();
        boosters.TryUseFreeUndo();
    }

    /// <summary>
    /// The ad stands in for the coins, so this ends as PlayOn does: count first, then the level
    /// history.
    /// </summary>
    public void UseRewardedAdPlayOn()
    {
        boosters.LevelRevive(new LevelReviveParams(FailReason.STACKOVERSHOOT));
        inLevel.IncreaseReviveCount();
        EnsureLevelStateIsInLevel();
    }

    public void PerformFreeNewNelvoPassSuperUndo() => boosters.TryUseSuperUndoAfterNelvoPassPurchase(outOfTime: false);

    /// <summary>
    /// True for a paid revive, where PlayOn raises the count itself; false for an ad, where it is
    /// raised here. Raising it in both places would skip an entry of the time data.
    /// </summary>
    public void PerformAddTime(bool playOn)
    {
        SignalBus.Get<TimeBaseLevelOutOfTimeReviveSignal>().Invoke(playOn ? GetReviveSeconds() : AdsReviveSeconds);
        if (!playOn)
            inLevel.IncreaseReviveCount();
        // A level that hasn't been marked as failed only needs the seconds.
        if (LevelManager.Instance?.levelState == LevelState.LevelFailed)
            boosters.LevelRevive(new LevelReviveParams(FailReason.TIMESISUP));
    }

    public void UpdateBoosterUI() => SignalBus.Get<UpdateBoosterButtonUISignal>().Invoke();

    private void PlayOn(AreYouSureReason reason)
    {
        // The new seconds are added here only in a normal level; in other modes
        // MoreTimeLevelRevive is the whole time revive.
        if (reason != AreYouSureReason.OutOfTime)
            boosters.OnPlayOnButtonDown(outOfTime: false);
        else
        {
            boosters.MoreTimeLevelRevive();
            if (IsNormalLevel)
                PerformAddTime(playOn: true);
        }
        inLevel.IncreaseReviveCount();
        EnsureLevelStateIsInLevel();
    }

    private static void EnsureLevelStateIsInLevel()
    {
        if (LevelHistoryData.GetLastLevelHistory().levelState != LevelState.LevelFailed)
            return;
        // Set before the life is given back, so another call for the same failure returns above
        // and no second life is added.
        LevelHistoryData.SetLevelStateOfLastLevelHistory(LevelState.InLevel);
        // A daily level takes no ticket yet, so that there is none to give back.
        if (!LifeLossBugWhenRestartAndPlayOnConfigData.Instance.model.active && LevelManager.Instance?.levelGameState != GameState.DAILYQUEST)
            LifeSystemData.IncreaseLifeCount();
    }
}
