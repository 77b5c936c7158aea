using Modules.Reward.Scripts.DynamicCurrency.Signals;
using Quillfen.Nelvora.ActionSequencer;

namespace Modules.Reward.Scripts.DynamicCurrency.GameActions;

/// <summary>Makes the lobby show what has been added to a currency. It completes without waiting for the animation.</summary>
/// <param name="queue">The amount that was waiting to be shown when the action was created.</param>
public sealed class DynamicCurrencyGameAction(string currencyName, int queue, int priority) : GameAction(priority), IBadgeAndPopupActionHandler
{
    public string CurrencyName => currencyName;
    public int Queue => queue;
    public HandlerKind HandlerKind => HandlerKind.Badge;
    public string EventName => "";

    public bool HasNewVisualUpdate() => queue > 0;

    public override void Run()
    {
        base.Run();
        try
        {
            if (queue == 0)
                return;
            SignalBus.Get<DynamicCurrencyCollectionSignal>().Invoke(new DynamicCurrencyCollectionPayload(currencyName, queue));
            SignalBus.Get<DynamicCurrencyCollectedSignal>().Invoke(new DynamicCurrencyCollectedPayload(currencyName, queue));
        }
        finally
        {
            Complete();
        }
    }
}
