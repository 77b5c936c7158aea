namespace Modules.OnlineOnlyMode
{
    public enum ConnectionHealthKind { None = 0, Offline = 1, Weak = 2, Online = 3 }
}

namespace Modules.OnlineOnlyMode.Service
{
    /// <summary>Watches the connection for a game that may only be played online.</summary>
    public interface IConnectionCheckService
    {
        bool IsActive();
        bool GetConnectionState();
        ConnectionHealthKind GetConnectionHealthKind();
        IConnectionLostView ConnectionLostView { get; set; }
    }

    /// <summary>Tells the player that there is no connection. The source names who found that out.</summary>
    public interface IConnectionLostView
    {
        /// <summary>False when the player may go on; otherwise the action runs once there is a connection again.</summary>
        bool TryShowInternetConnectionLostPopup(string impressionSource, Action? onCompleteAction);
        void ShowConnectionLostPopup(string impressionSource, Action? onCompleteAction);
        void ResetOpenConnectionLostPopupState();
    }
}
