/*
 * Leads the player back into a lost level, whether coins, a video, a free undo or an earlier
 * purchase pays for it. Costs and seconds come from ReviveOffer, the counts from the price service
 * and the in-level data. The coin and video routes meet in PlayOn, which calls the boosters, adds
 * time if time had run out, counts the revive and sets the stored level state back to InLevel. A
 * purchase made in a lost level takes another way: OweRevive stores it in the level history, and
 * PerformOwedRevive redeems it later.
 */
using Core.Event;
using Data.DataBaseNS;
using Modules.Core.Scripts.Stats;
using Modules.HoleGame.Runtime.Balance;
using Nelvora.Core;
using Nelvora.Game.Ads;
using Nelvora.Game.Analytics;
using Nelvora.Game.Boosters;
using Nelvora.Game.Economy;
using Nelvora.Game.GameLoop;
using Nelvora.Game.HoleGame.Settings;
using Nelvora.Game.Levels;
using Nelvora.Game.Store;
using Quillfen.Nelvora.OfflineMode;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.AreYouSureV2.Runtime;

/// <summary>Brings the player back into a lost level.</summary>
public sealed class AreYouSureReviveService(
    ReviveOffer offer, IPriceService prices, IRewardedAdsInLevelData inLevel, BoosterManager boosters, IHoleGameDataModel holeGame,
    IHoleGameConfigService holeGameConfig, IOfflineService offline, AppCycleAnalyticsService analytics) : IAreYouSureReviveService
{
    public int AdsReviveSeconds => offer.SecondsForVideo;
    public int TotalReviveCount => inLevel.ReviveCount;
    public List<AreYouSureReviveRewardsData>? GetRevivesRewardsConfig => offer.RewardRules;

    public int PlayOnPrice => boosters.PlayOnPrice;
    /// <summary>
    /// The debt is a counter, so several purchases can be owed at once. PerformOwedRevive takes off
    /// one per call.
    /// </summary>
    public bool IsReviveOwed => LevelHistoryData.Instance.model.owedRevives > 0;

    public int GetReviveCost(AreYouSureReason reason) => offer.CostOf(reason);
    public int GetReviveSeconds() => offer.Seconds;
    public GenericRewardsData? GetRevivesRewards(GameState gameState) => offer.RewardsIn(gameState);
    public int GetReviveCount() => prices.GetReviveCount();
    public int GetBombReviveCount() => prices.GetBombReviveCount();
    public int GetOutOfTimeReviveCount() => prices.GetOutOfTimeReviveCount();
    /// <summary>
    /// With one free bomb configured, this is true at a usage of 0 and false from 1 on.
    /// </summary>
    public bool UseFreeBomb() => holeGame.GetFreeBombUsage < holeGameConfig.GetFreeBomb;

    public bool TryUseRevive(AreYouSureReason reason, InventorySpendReason spendReason)
    {
        // Read once and before PlayOn counts the revive, so that the charge, the statistics and
        // SpentInLevel share the same number.
        var cost = GetReviveCost(reason);
        var details = prices.GetPlayOnAnalyticEnrichmentData() ?? [];
        // The number of this revive, starting at 1: after two earlier time revives it is 3.
        // Reasons other than OutOfTime use the bomb count.
        details["step"] = 1 + (reason == AreYouSureReason.OutOfTime ? GetOutOfTimeReviveCount() : GetBombReviveCount());
        if (PlayerData.Coin >= cost)
        {
            BaseData.SaveOrUndo(() =>
            {
                PlayerData.TryUseCoin(
                    cost,
                    () => analytics.SendSoftCurrencyStat(InventorySpendType.Coin, InventorySpendSource.Coin, spendReason, cost, cost, details));
                SpentInLevel.Note(cost);
                PlayOn(reason, GetReviveSeconds());
            });
            return true;
        }
        analytics.SendOutOfCoins(InventorySpendReason.PlayOn, cost);
        // The store opens only if RefuseOffline returns false. The method returns false in both
        // cases, so a player who then gets coins needs another call to revive.
        if (!offline.RefuseOffline(FloatingMessageType.PurchaseUnavailable))
            new OutOfCoinsStoreCommand(OpenStoreReason.Compass).Execute();
        return false;
    }

    public bool TryPlayOnForCoins(AreYouSureReason reason)
    {
        // The price is taken before the boosters act, and isPaid carries the outcome out of the
        // lambda.
        var (isPaid, price) = (false, PlayOnPrice);
        BaseData.SaveOrUndo(() =>
        {
            isPaid = boosters.IsCoinEnoughToUsePlayOn();
            if (!isPaid)
                return;
            SpentInLevel.Note(price);
            PlayOn(reason, GetReviveSeconds());
        });
        return isPaid;
    }

    /// <summary>
    /// Nothing is noted in SpentInLevel here, as no coins are involved. The video's seconds matter
    /// only if the reason is OutOfTime.
    /// </summary>
    public void PlayOnForVideo(AreYouSureReason reason) => BaseData.SaveTogether(() => PlayOn(reason, AdsReviveSeconds));

    /// <summary>
    /// A refused undo leaves the revive count and the buttons as they were.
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

    public void UseRewardedAdPlayOn()
    {
        boosters.LevelRevive(new LevelReviveParams(FailReason.STACKOVERSHOOT));
        inLevel.IncreaseReviveCount();
        EnsureLevelStateIsInLevel();
    }

    public void PerformFreeNewNelvoPassSuperUndo() => boosters.TryUseSuperUndoAfterNelvoPassPurchase(outOfTime: false);

    /// <summary>
    /// Without a level, or with one that isn't lost, the pattern fails and nothing is owed.
    /// </summary>
    public void OweRevive(bool bringsCompass)
    {
        if (LevelManager.Instance is { levelState: LevelState.LevelFailed })
            ChangeOwed(1, bringsCompass);
    }

    public void PerformOwedRevive()
    {
        if (!IsReviveOwed || LevelManager.Instance is not { levelState: LevelState.LevelFailed } level)
            return;
        BaseData.SaveOrUndo(() =>
        {
            // Must be read before ChangeOwed: with one compass owed, the counter is 0 afterwards
            // and the compass would go unnoticed. Compasses aren't tied to a certain revive, so
            // the first one redeemed gets it.
            var hasCompass = LevelHistoryData.Instance.model.owedCompasses > 0;
            ChangeOwed(-1, hasCompass);
            SpentInLevel.NoteOwedRevive(hasCompass);
            // The order decides: a bomb that went off comes before the compass, and the compass
            // before plain extra time.
            if (level.BombWentOff)
                PerformFreeBombUndo();
            else if (hasCompass)
                PlayOnWithCompass(level.MoreTimeReason);
            else if (level.MoreTimeReason)
                PerformAddTime(playOn: true);
            else
                PerformFreeNewNelvoPassSuperUndo();
        });
    }

    /// <summary>
    /// Only a video is counted here. With playOn set the count stays as it is, which is also how
    /// PerformOwedRevive calls it.
    /// </summary>
    public void PerformAddTime(bool playOn)
    {
        SignalBus.Get<TimeBaseLevelOutOfTimeReviveSignal>().Invoke(playOn ? GetReviveSeconds() : AdsReviveSeconds);
        if (!playOn)
            inLevel.IncreaseReviveCount();
        // Checked after the signal, so the boosters revive the level only if it is still lost by
        // then.
        if (LevelManager.Instance?.levelState == LevelState.LevelFailed)
            boosters.LevelRevive(new LevelReviveParams(FailReason.TIMESISUP));
    }

    public void UpdateBoosterUI() => SignalBus.Get<UpdateBoosterButtonUISignal>().Invoke();

    private void PlayOnWithCompass(bool needsTime)
    {
        if (needsTime)
            SignalBus.Get<TimeBaseLevelOutOfTimeReviveSignal>().Invoke(GetReviveSeconds());
        boosters.TryUseSuperUndoAfterNelvoPassPurchase(outOfTime: true);
    }

    /// <summary>
    /// The amount is 1 when a revive becomes owed and -1 when it is redeemed. Both counters change
    /// before the one save, so they are stored together.
    /// </summary>
    private static void ChangeOwed(int by, bool withCompass)
    {
        LevelHistoryData.Instance.model.owedRevives += by;
        if (withCompass)
            LevelHistoryData.Instance.model.owedCompasses += by;
        LevelHistoryData.SaveData();
    }

    /// <summary>
    /// The seconds are used only for OutOfTime; the other reasons go through the boosters' play-on.
    /// Both ways then count the revive and repair the stored state.
    /// </summary>
    private void PlayOn(AreYouSureReason reason, int seconds)
    {
        if (reason != AreYouSureReason.OutOfTime)
            boosters.OnPlayOnButtonDown(outOfTime: false);
        else
        {
            boosters.MoreTimeLevelRevive();
            SignalBus.Get<TimeBaseLevelOutOfTimeReviveSignal>().Invoke(seconds);
        }
        inLevel.IncreaseReviveCount();
        EnsureLevelStateIsInLevel();
    }

    /// <summary>
    /// The level counts as running again. A lost level costs its life only when it is given up, so usually there is nothing to give back. If it was
    /// already paid for, the configuration decides whether that life stays lost.
    /// </summary>
    private void EnsureLevelStateIsInLevel()
    {
        // This check also keeps a life from being given back twice: after the first call the
        // stored state is InLevel, and a second one ends here.
        if (LevelHistoryData.GetLastLevelHistory().levelState != LevelState.LevelFailed)
            return;
        LevelHistoryData.SetLevelStateOfLastLevelHistory(LevelState.InLevel);
        if (LifeLossBugWhenRestartAndPlayOnConfigData.Instance.model.active)
            return;
        // The new daily puzzle is played with blue hearts, so the life goes back to that counter
        // and not to the usual one.
        if (offer.IsNewDailyPuzzle)
            BlueHeartsSystemData.IncreaseBlueHeartCount();
        else
            LifeSystemData.IncreaseLifeCount();
    }
}
