/*
 * Labels for what was spent, where it was taken from and why. The numbers are explicit and have
 * gaps, so a new member needs an unused number of its own.
 */
namespace Nelvora.Game.Analytics;

public enum InventorySpendType
{
    Coin = 0,
    Booster = 2,
    PreBooster = 3,
    LimitedBooster = 4,
    LimitedTimePreBooster = 5,
    VanityTokenCurrency = 6,
    Ticket = 7,
    MiniGameCurrency = 8,
    DynamicCurrency = 9,
}

public enum InventorySpendSource { Coin = 0, Inventory = 1 }

/// <summary>The reason why the player has spent something. Reports contain the name of the value.</summary>
public enum InventorySpendReason
{
    None = 0,
    Compass = 1,
    TimeFreeze = 2,
    SizeIncrease = 3,
    Revive = 4,
    PlayOn = 5,
    Refill = 8,
    InAppPurchaseSoftCurrency = 12,
    LimitedCompass = 13,
    LimitedTimeFreeze = 14,
    LimitedSizeIncrease = 15,
    Magnet = 16,
    LimitedTimeMagnet = 17,
    VanityItemBuild = 24,
    MoreTime = 25,
    TicketCooldownSkip = 28,
    DailyPuzzleLevelFail = 29,
    XpExtra = 31,
    /// <summary>
    /// Stands after 31 with the number 30, so the last line isn't a reliable guide to the highest
    /// number in use.
    /// </summary>
    Hammer = 30,
    Lightning = 32,
    Hourglass = 33,
    DynamicCurrency = 34,
    SkipCooldown = 36,
}
