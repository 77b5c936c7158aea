namespace Quillfen.Nelvora.OfflineMode;

public sealed class OfflineModeChangedSignal : Signal<GameplayMode>;

/// <summary>Carries the reason. The game itself has no listener for it.</summary>
public sealed class EnterOfflineFailedSignal : Signal<string>;

/// <summary>Back online: time to catch up.</summary>
public sealed class OfflineModeSyncSignal : Signal;
public sealed class SendStoredAnalyticsSignal : Signal;
public sealed class WebSocketConnectedSignal : Signal;
public sealed class WebSocketDisconnectedSignal : Signal;

/// <summary>The game itself has no listener for it.</summary>
public sealed class InternetConnectivityChangedSignal : Signal<bool>;

/// <summary>Carries the id of a badge and the object that handles its clicks from now on.</summary>
public sealed class RegisterBadgeClickSignal : Signal<string, IBadgeClickHandler>;

/// <summary>Handles taps on a badge of the lobby.</summary>
public interface IBadgeClickHandler
{
    void OnClickOnline();
    void OnClickOffline();
}
