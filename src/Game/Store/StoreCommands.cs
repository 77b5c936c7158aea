using Nelvora.Game.Screens;

namespace Nelvora.Game.Store;

/// <summary>The purpose for which the player lacked coins.</summary>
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

public enum CloseStoreReason
{
    Purchase = 0,
    UserClose = 1,
}

/// <summary>The arguments that every store screen is opened with.</summary>
public sealed class StoreScreenArguments(OpenStoreReason reason, Action? onCompleteAction = null) : ScreenArguments(onCompleteAction)
{
    public OpenStoreReason openStoreReason => reason;
}

/// <summary>For the code that opens and closes the store. Carries the reason, and whether the player lacks coins for something.</summary>
public sealed class StoreWantedSignal : Signal<OpenStoreReason, bool>;
public sealed class StoreDoneSignal : Signal<CloseStoreReason>;

/// <summary>Opens the store for players who want more.</summary>
public sealed class OpenStoreCommand(OpenStoreReason reason)
{
    public OpenStoreReason Reason => reason;

    public void Execute() => SignalBus.Get<StoreWantedSignal>().Invoke(reason, false);
}

/// <summary>Opens the store for players who can't pay.</summary>
public sealed class OutOfCoinsStoreCommand(OpenStoreReason reason)
{
    public OpenStoreReason Reason => reason;

    public void Execute() => SignalBus.Get<StoreWantedSignal>().Invoke(reason, true);
}

public sealed class CloseStoreCommand(CloseStoreReason reason)
{
    public void Execute() => SignalBus.Get<StoreDoneSignal>().Invoke(reason);
}
