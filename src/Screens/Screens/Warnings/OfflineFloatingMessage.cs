namespace Quillfen.Nelvora.OfflineMode;

/// <summary>The reason why something doesn't work without a connection. Each has its own message.</summary>
public enum FloatingMessageType
{
    General = 0,
    EnteringToEGT = 1,
    InsufficientCachedLevels = 2,
    InsufficientCoins = 3,
    PurchaseUnavailable = 4,
    SecondaryOffline = 5,
    SecondaryMaxCapping = 6,
}

public sealed class ShowOfflineFloatingMessageSignal : Signal<FloatingMessageType>;

public static class OfflineRefusal
{
    /// <summary>Returns true if the player's action needs a connection, and there is none. Then a message explains it.</summary>
    public static bool RefuseOffline(this IOfflineService offline, FloatingMessageType message = FloatingMessageType.General)
    {
        if (offline.IsOffline)
            SignalBus.Get<ShowOfflineFloatingMessageSignal>().Invoke(message);
        return offline.IsOffline;
    }
}
