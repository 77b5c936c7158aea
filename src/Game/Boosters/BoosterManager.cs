/*
 * Takes a tap on a booster from the first checks to the payment. TryClickBoosterButton goes
 * through TryStart, which asks the input service, to TryPay, which starts the booster and settles
 * its cost with a free use, one from the stock, or coins. The order matters: whether the player
 * can afford it is checked first, then the effect begins, and the cost is taken last.
 */
using Core.Event;
using Data.DataBaseNS;
using Modules.Booster.Scripts;
using Modules.BoosterInventory.Runtime.Signals;
using Modules.Core.Scripts.Stats;
using Modules.HoleGame.Runtime.Interfaces;
using Nelvora.Game.Analytics;
using Nelvora.Game.Economy;
using Nelvora.Game.Levels;
using Nelvora.Game.Store;
using Quillfen.Nelvora.OfflineMode;

namespace Nelvora.Game.Boosters;

/// <summary>Turns a tap on a booster into its effect, and takes what that costs.</summary>
public sealed partial class BoosterManager(
    IBoosterInventoryService inventory, BoosterInputService input, IHoleGameBoosterController boosters, ITimeBaseLevelTimerController timer,
    BoosterManagerStats stats, IPriceService prices, IOfflineService offline, AppCycleAnalyticsService analytics)
{
    /// <summary>Returns true if the booster was used. One that can't start now costs nothing.</summary>
    public bool TryClickBoosterButton(BoosterType type)
    {
        if (timer.IsTimeUp)
            return false;
        // With the promotion on, a tap on a booster that can only be bought doesn't start it. It
        // raises two signals and returns false, without taking coins.
        if (inventory.IsBoostersPermanentPromotionActive() && inventory.GetBoosterHandler(type).CanPurchaseBooster())
        {
            ((Signal)SignalBus.Get(BoosterSignalMapper.ToSignal(type))).Invoke();
            SignalBus.Get<BoosterClickToPurchaseSignal>().Invoke(type);
            return false;
        }
        return TryStart(type, isCounted: true);
    }

    public int GetPrice(BoosterType type) => prices.GetBoosterPrice(type);

    internal static InventorySpendReason ReasonOf(BoosterType type) => Reasons(type).Spend;

    private bool TryStart(BoosterType type, bool isCounted) =>
        input.CanStartBooster(type) && TryPay(type, isCounted, () => boosters.TryUseBooster(type, 0));

    /// <summary>The player only pays if the booster has really started.</summary>
    private bool TryPay(BoosterType type, bool isCounted, Func<bool> tryBegin)
    {
        var (handler, price) = (inventory.GetBoosterHandler(type), GetPrice(type));
        // Read once before the start, since Use changes the answer. It is also true for a timed or
        // tutorial use, not only for stock.
        var isOwn = handler.CanUse();
        // Equal is enough: a price of 100 goes on with 100 coins, and leads to the store with 99.
        if (!isOwn && price > PlayerData.Coin)
        {
            SendToStore(type, price);
            return false;
        }
        if (!tryBegin())
            return false;
        BaseData.SaveTogether(() =>
        {
            if (isOwn)
                handler.Use();
            else if (PlayerData.TryUseCoin(
                price,
                () => analytics.SendSoftCurrencyStat(
                    InventorySpendType.Booster, InventorySpendSource.Coin, Reasons(type).Spend, 1, price, additionalParams: null)))
                SpentInLevel.Note(price);
        });
        // A use without coins is counted with a price of 0. UseRevive turns the counting off in a
        // lost level.
        if (isCounted)
            stats.IncreaseTotalUsageAmount(type, isOwn ? 0 : price);
        if (!isOwn && type == BoosterType.Compass)
            EventManager.InvokePaidSuperUndoUsed();
        return true;
    }

    private void SendToStore(BoosterType type, int price)
    {
        analytics.SendOutOfCoins(Reasons(type).Spend, price);
        // The store only opens if RefuseOffline returns false; the lack of coins is reported
        // either way.
        if (!offline.RefuseOffline(FloatingMessageType.InsufficientCoins))
            new OutOfCoinsStoreCommand(Reasons(type).Store).Execute();
    }

    /// <summary>
    /// Keeps both reasons for a type together; the analytics service reads the spend reason through
    /// ReasonOf. A type without an arm makes the switch throw.
    /// </summary>
    private static (InventorySpendReason Spend, OpenStoreReason Store) Reasons(BoosterType type) => type switch
    {
        BoosterType.Compass => (InventorySpendReason.Compass, OpenStoreReason.Compass),
        BoosterType.TimeFreeze => (InventorySpendReason.TimeFreeze, OpenStoreReason.Freeze),
        BoosterType.SizeIncrease => (InventorySpendReason.SizeIncrease, OpenStoreReason.Expand),
        BoosterType.Magnet => (InventorySpendReason.Magnet, OpenStoreReason.Magnet),
    };
}
