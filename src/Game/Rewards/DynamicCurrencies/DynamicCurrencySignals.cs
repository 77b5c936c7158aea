using Modules.Gift.Scripts;
using Modules.Reward.Scripts.DynamicCurrency.Signals;

namespace Modules.Reward.Scripts.DynamicCurrency.Signals
{
    /// <summary>A gift with an amount of a currency.</summary>
    public sealed record DynamicCurrencyGiftPayload(string Name, int Amount, InventoryUpdateReason Reason, bool UseQueue);

    public sealed class DynamicCurrencyGiftSignal : Signal<DynamicCurrencyGiftPayload>;

    public sealed record DynamicCurrencyAddedPayload(string name, int Amount);

    /// <summary>The balance has grown. The game itself has no listener for it.</summary>
    public sealed class DynamicCurrencyAddedSignal : Signal<DynamicCurrencyAddedPayload>;

    public sealed record DynamicCurrencyCollectionPayload(string CurrencyName, int Amount);

    /// <summary>This amount is about to fly to the counter.</summary>
    public sealed class DynamicCurrencyCollectionSignal : Signal<DynamicCurrencyCollectionPayload>;

    public sealed record DynamicCurrencySpentPayload(int Amount, string Currency, Dictionary<string, object?> AdditionalParams);
}

/// <summary>News of currencies for the reports.</summary>
public static class DynamicCurrencyAnalyticsSignals
{
    public sealed class DynamicCurrencySpentSignal : Signal<DynamicCurrencySpentPayload>;
}
