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

public sealed class OfflineModeChangedSignal : Signal<GameplayMode>;

/// <summary>With the reason.</summary>
public sealed class EnterOfflineFailedSignal : Signal<string>;

/// <summary>Back online: time to catch up.</summary>
public sealed class OfflineModeSyncSignal : Signal;
public sealed class SendStoredAnalyticsSignal : Signal;
public sealed class WebSocketConnectedSignal : Signal;
public sealed class WebSocketDisconnectedSignal : Signal;
public sealed class InternetConnectivityChangedSignal : Signal<bool>;
public sealed class ShowOfflineFloatingMessageSignal : Signal<FloatingMessageType>;

/// <summary>With the id of a badge, and who takes its clicks from now on.</summary>
public sealed class RegisterBadgeClickSignal : Signal<string, IBadgeClickHandler>;

/// <summary>What a badge of the lobby does when it is tapped.</summary>
public interface IBadgeClickHandler
{
    void OnClickOnline();
    void OnClickOffline();
}
