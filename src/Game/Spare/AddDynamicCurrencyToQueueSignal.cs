using Modules.Gift.Scripts;

namespace Quillfen.Nelvora.Rewards.Runtime;

/// <summary>Would give an event's currency, to be shown later.</summary>
public sealed class AddDynamicCurrencyToQueueSignal : Signal<IEnumerable<GenericDynamicCurrencyReward>, InventoryUpdatePayload>;
