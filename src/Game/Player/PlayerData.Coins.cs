/*
 * Changes the player's balances of coins and lotus along with their queues, which hold amounts
 * already in the balance but not yet shown by the counter. Taking from a queue therefore never
 * changes the balance.
 */
using Core.Event;
using Core.Signal;

namespace Data.DataBaseNS;

/// <summary>Coins and lotus, and those of them that are still on their way to the counter.</summary>
public sealed partial class PlayerData
{
    public static int Coin
    {
        // Listeners are told after the assignment and before the save, so they already read the
        // new amount.
        get => Model.coin;
        set
        {
            Model.coin = value;
            EventManager.InvokeCoinChanged();
            SaveData();
        }
    }

    public static void AddToCoin(int amount) => Coin = Purse.Add(Coin, amount);

    public static void AddToCoinQueue(int amount)
    {
        // Written without Set, because the Coin setter reached through AddToCoin saves the whole
        // model. Listeners also see the queue already raised.
        Model.coinQueue = Purse.Add(Model.coinQueue, amount);
        AddToCoin(amount);
    }

    public static void AddOnlyToCoinQueue(int amount) => Set(ref Model.coinQueue, Purse.Add(Model.coinQueue, amount));

    /// <summary>Pays if the player has enough coins. The given action runs just before the payment, and only then.</summary>
    public static bool TryUseCoin(int amount, Action? prePurchaseAction = null)
    {
        if (Coin < amount)
            return false;
        // The action still sees the full balance. The signal follows once the reduced balance is
        // saved.
        prePurchaseAction?.Invoke();
        Coin -= amount;
        SignalBus.Get<SpentCoinSignal>().Invoke(amount);
        return true;
    }

    /// <summary>
    /// Takes no more than is queued: 8 from a queue of 5 leaves 0.
    /// </summary>
    public static void GetFromCoinQueue(int amount) => Set(ref Model.coinQueue, Model.coinQueue - Math.Min(amount, Model.coinQueue));
    public static void ClaimCoinQue() => GetFromCoinQueue(Model.coinQueue);
    public static void ResetCoinQueue() => Set(ref Model.coinQueue, 0);

    public static void AddToLotus(int amount) => Lotus = Purse.Add(Lotus, amount);

    public static void AddToLotusQueue(int amount)
    {
        Model.lotusQueue = Purse.Add(Model.lotusQueue, amount);
        AddToLotus(amount);
    }

    public static void GetFromLotusQueue(int amount) => Set(ref Model.lotusQueue, Model.lotusQueue - Math.Min(amount, Model.lotusQueue));
    public static void ClaimLotusQue() => GetFromLotusQueue(Model.lotusQueue);
    public static void ResetLotusQueue() => Set(ref Model.lotusQueue, 0);
}
