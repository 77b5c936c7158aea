using Nelvora.Game.Screens;

namespace Nelvora.Game.Store;

/// <summary>What the player was short of coins for.</summary>
public enum OpenStoreReason
{
    Hint = 0,
    Compass = 1,
    Expand = 2,
    Freeze = 3,
    Restart = 4,
    Revive = 5,
    CoinVisualizer = 6,
    Play = 7,
    Refill = 8,
    Magnet = 14,
    LightningPrebooster = 15,
    HourglassPrebooster = 16,
    XpExtraPrebooster = 17,
    PromotionsOutOfCoins = 18,
    AreYouSure = 19,
    TicketTimer = 20,
    SaveThePiggy = 21,
}

/// <summary>For who wants more. There is no store yet, so he is only told.</summary>
public sealed class OpenStoreCommand(OpenStoreReason reason)
{
    public OpenStoreReason Reason => reason;

    public void Execute() => UIContainer.Instance?.warningNotificationManager.NotifyWarnMessage("Coming soon");
}

/// <summary>For who can't pay. There is no store yet, so he is only told.</summary>
public sealed class OutOfCoinsStoreCommand(OpenStoreReason reason)
{
    public OpenStoreReason Reason => reason;

    public void Execute() => UIContainer.Instance?.warningNotificationManager.NotifyWarnMessage("offline_insufficient_coins");
}
