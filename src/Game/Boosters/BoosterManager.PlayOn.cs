using Data.DataBaseNS;
using Modules.Booster.Scripts;
using Nelvora.Game.Analytics;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Store;

namespace Nelvora.Game.Boosters;

/// <summary>How boosters and coins bring the player back into a lost level.</summary>
public sealed partial class BoosterManager
{
    private static bool IsLevelLost => LevelManager.Instance?.levelState == LevelState.LevelFailed;

    /// <summary>The price is shown before the loss has been counted.</summary>
    private static bool IsOutOfTime => LevelManager.Instance?.MoreTimeReason == true;

    /// <summary>The player has paid for it already.</summary>
    public void OnPlayOnButtonDown(bool outOfTime)
    {
        stats.IncreasePlaOnUsage(outOfTime);
        ReviveLevel();
    }

    public void MoreTimeLevelRevive()
    {
        ReviveLevel();
        stats.IncreasePlaOnUsage(IsOutOfTime);
    }

    public int PlayOnPrice => prices.GetContinuePrice(
        IsOutOfTime ? prices.GetOutOfTimeReviveCount() : prices.GetBombReviveCount(), prices.GetDefaultContinuePrice());

    /// <summary>Takes the coins for it; without enough of them it leads to the store.</summary>
    public bool IsCoinEnoughToUsePlayOn()
    {
        var price = PlayOnPrice;
        if (PlayerData.TryUseCoin(price, () => analytics.SendSoftCurrencyStat(
            InventorySpendType.Coin, InventorySpendSource.Coin, InventorySpendReason.PlayOn, price, price, prices.GetPlayOnAnalyticEnrichmentData())))
            return true;
        analytics.SendOutOfCoins(InventorySpendReason.PlayOn, price);
        new OutOfCoinsStoreCommand(OpenStoreReason.Compass).Execute();
        return false;
    }

    /// <summary>A compass, or what one costs, leads back into the level. No screen offers this.</summary>
    public bool UseRevive()
    {
        var isLost = IsLevelLost;
        if (!TryStart(BoosterType.Compass, isCounted: !isLost))
            return false;
        if (isLost)
            ReviveLevel();
        return true;
    }

    /// <summary>In a lost level, shrinking things makes no sense. There, the same price undoes the bomb.</summary>
    public bool OnUndoButtonDown()
    {
        if (!IsLevelLost)
            return TryClickBoosterButton(BoosterType.SizeIncrease);
        if (!TryPay(BoosterType.SizeIncrease, isCounted: true, static () => true))
            return false;
        ReviveLevel();
        return true;
    }

    public bool CanUndoBeUsedForFree() => inventory.GetBoosterHandler(BoosterType.SizeIncrease).CanUse();

    public void TryUseFreeUndo()
    {
        LevelManager.Instance?.OnUndo();
        stats.IncreaseTotalUsageAmount(BoosterType.SizeIncrease, 0);
        if (IsLevelLost)
            ReviveLevel();
    }

    /// <summary>The pass brings a compass along, if one can start.</summary>
    public void TryUseSuperUndoAfterNelvoPassPurchase(bool outOfTime)
    {
        stats.IncreasePlaOnUsage(outOfTime);
        if (input.CanStartBooster(BoosterType.Compass))
            boosters.TryUseBooster(BoosterType.Compass, 0);
        ReviveLevel();
    }

    public void LevelRevive(LevelReviveParams revived) => LevelManager.Instance?.LevelRevive(revived);

    private void ReviveLevel() => LevelRevive(new LevelReviveParams(stats.LastFailReason));
}
