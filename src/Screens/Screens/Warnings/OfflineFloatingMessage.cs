using Nelvora.Core.Signals;

namespace Quillfen.Nelvora.OfflineMode;

/// <summary>What the player is told when something needs a connection. Each kind has a text of its own.</summary>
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
