namespace Modules.BoosterInventory.Runtime.Signals;

/// <summary>The player's finger moves the hole, or doesn't.</summary>
public sealed class EnableUserInputSignal : Signal<bool>;
