using Nelvora.Engine.Containers;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.OfflineMode;

namespace Modules.OnlineOnlyMode.Service;

/// <summary>The game may always be played offline: only who needs a connection for what comes next asks for it.</summary>
public sealed class ConnectionCheckService(IInternetReachabilityService reachability, IOfflineService offlineService) : IConnectionCheckService
{
    public IConnectionLostView ConnectionLostView { get; set; } = new ConnectionLostView(offlineService);

    public bool IsActive() => false;
    public bool GetConnectionState() => reachability.IsConnected;
    public ConnectionHealthKind GetConnectionHealthKind() => ConnectionHealthKind.None;
}

public sealed class ConnectionLostView(IOfflineService offlineService) : IConnectionLostView
{
    public bool TryShowInternetConnectionLostPopup(string impressionSource, Action? onCompleteAction) => false;

    public void ShowConnectionLostPopup(string impressionSource, Action? onCompleteAction)
    {
        if (offlineService.OfflineModeIsReadyToUse)
            onCompleteAction?.Invoke();
        else if (UIContainer.Instance?.screenManager is { } screens && !screens.IsScreenActive(ConnectionLostPopup.ScreenName))
            screens.OpenScreen(ConnectionLostPopup.ScreenName, new ConnectionLostPopupScreenArguments { OnRetryButtonDown = onCompleteAction });
    }

    public void ResetOpenConnectionLostPopupState() { }
}

[RootInstaller]
public sealed class OnlineOnlyInstaller : IInstaller
{
    public void InstallBindings(Container container) => container.Bind<ConnectionCheckService>().AsInterfaces().Single();
}
