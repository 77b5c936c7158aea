/*
 * Lets any code announce changes in coins, hearts and the like, or in the tutorial, through one
 * static method for each event. The events are static too, so they hold on to a subscriber until
 * it unsubscribes. A handler that throws stops those after it.
 */
namespace Core.Event;

/// <summary>Moments of the economy that views follow. Handlers run at once, in the order in which they came.</summary>
public static partial class EventManager
{
    /// <summary>
    /// None of these events carries a value, so a handler must read the new state elsewhere.
    /// </summary>
    public static event Action? OnCoinArrived, OnLotusArrived, OnHeartArrived, OnBlueHeartArrived, CollectibleArrived;
    public static event Action? CoinChanged, PiggyBankCoinChanged, PaidSuperUndoUsed;
    public static event Action? TutorialActivated, TutorialDisabled;

    public static void InvokeCoinArrived() => OnCoinArrived?.Invoke();
    public static void InvokeLotusArrived() => OnLotusArrived?.Invoke();
    public static void InvokeHeartArrived() => OnHeartArrived?.Invoke();
    public static void InvokeBlueHeartArrived() => OnBlueHeartArrived?.Invoke();
    public static void InvokeCollectibleArrived() => CollectibleArrived?.Invoke();
    public static void InvokeCoinChanged() => CoinChanged?.Invoke();
    public static void InvokePiggyBankCoinChanged() => PiggyBankCoinChanged?.Invoke();
    public static void InvokePaidSuperUndoUsed() => PaidSuperUndoUsed?.Invoke();
    public static void InvokeTutorialActivated() => TutorialActivated?.Invoke();
    public static void InvokeTutorialDisabled() => TutorialDisabled?.Invoke();
}
