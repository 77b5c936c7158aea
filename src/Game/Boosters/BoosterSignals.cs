using Modules.Booster.Scripts;
using Nelvora.Game.Boosters;

namespace Modules.BoosterInventory.Runtime.Signals;

/// <summary>The player has none left, and is offered some to buy.</summary>
public sealed class BoosterClickToPurchaseSignal : Signal<BoosterType>;

/// <summary>A booster that the player owned was used.</summary>
public sealed class BoosterSpentSignal : Signal<BoosterSpentSignal.Payload>
{
    public sealed record Payload(BoosterInventoryHandler BoosterInventoryHandler);
}

public sealed class BoosterUnlockedSignal : Signal<BoosterUnlockedSignal.Payload>
{
    public sealed record Payload(BoosterType BoosterType);
}

/// <summary>A while begins in which one use in each level is free, or it becomes longer. In whole seconds.</summary>
public sealed class LimitedTimeBoosterActivatedSignal : Signal<LimitedTimeBoosterActivatedSignal.Payload>
{
    public sealed record Payload(BoosterInventoryHandler BoosterInventoryHandler, int Duration);
}

public sealed class LimitedTimeBoosterSpentSignal : Signal<LimitedTimeBoosterSpentSignal.Payload>
{
    public sealed record Payload(BoosterInventoryHandler BoosterInventoryHandler);
}

/// <summary>Carries the remaining whole seconds.</summary>
public sealed class LimitedTimeFreeBoosterUsedSignal : Signal<LimitedTimeFreeBoosterUsedSignal.Payload>
{
    public sealed record Payload(BoosterInventoryHandler BoosterInventoryHandler, int Duration);
}

/// <summary>Carries the names of the boosters in the popup, and their number.</summary>
public sealed class LimitedTimeBoosterPopupOpenedSignal : Signal<LimitedTimeBoosterPopupOpenedSignal.Payload>
{
    public sealed record Payload(string RewardItems, int Amount);
}

public sealed class LimitedTimeBoosterPopupClickedSignal : Signal<LimitedTimeBoosterPopupClickedSignal.Payload>
{
    public sealed record Payload(string RewardItems);
}

/// <summary>Carries the text that the player has seen.</summary>
public sealed class LockedBoosterIconClickedSignal : Signal<LockedBoosterIconClickedSignal.Payload>
{
    public sealed record Payload(BoosterType BoosterType, string Message);
}
