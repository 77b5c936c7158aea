using Nelvora.Core.Signals;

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
    /// <summary>Whether there is no connection for what the player wants. Then he hears why.</summary>
    public static bool RefuseOffline(this IOfflineService offline, FloatingMessageType message = FloatingMessageType.General)
    {
        if (offline.IsOffline)
            SignalBus.Get<ShowOfflineFloatingMessageSignal>().Invoke(message);
        return offline.IsOffline;
    }
}
