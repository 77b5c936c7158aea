/*
 * Judges the connection by the age of the last socket message on the server's clock. After
 * OnAuthenticationFinishedSignal, each Tick takes in the newest message time, compares its age
 * with the limit and announces the first verdict and each change, by event and by signal. A return
 * from the background restarts the age and opens a grace period without verdicts.
 */
using Core.Signal;
using FeatureToggles.Runtime;
using Quillfen.Nelvora.OfflineMode;
using RealtimeNotification.Runtime;

namespace Modules.OnlineOnlyMode.Service;

/// <summary>Takes silence on the live line for a lost connection. It has no opinion before the player is known.</summary>
public sealed class WsInternetReachabilityCheckStrategy : IInternetReachabilityCheckStrategy
{
    private const double MessageTimeoutMilliseconds = 5000;
    private readonly Listeners _signals = new();
    private readonly IWebSocketService _webSocketService;
    private readonly ITimeProvider _time;
    private readonly IConfigDefaultsService _configDefaults;
    private bool _isLoggedIn;
    /// <summary>
    /// So far in the past that no grace period runs before the first pause.
    /// </summary>
    private double _graceStartTime = double.MinValue;
    /// <summary>
    /// The first is the last value seen on the socket, the second the time from which the silence
    /// counts. They differ after a pause: if the socket says 1000 and the game returns at 90000,
    /// the second becomes 90000. With a single field, the next tick would take 1000 for news and
    /// put it back.
    /// </summary>
    private long _lastRetrievedTimeFromSocket, _lastEvaluatedMessageReceivedTime;

    public WsInternetReachabilityCheckStrategy(IWebSocketService webSocketService, ITimeProvider time, IConfigDefaultsService configDefaults)
    {
        _webSocketService = webSocketService;
        _time = time;
        _configDefaults = configDefaults;
        _signals.Listen<OnAuthenticationFinishedSignal>(OnAuthenticationFinished);
        _signals.Listen<OnApplicationPauseSignal>(OnApplicationPause);
    }

    public event Action<bool>? OnConnectionStateChanged;
    public bool IsConnected { get; private set; }
    public bool IsDetermined { get; private set; }

    private static double Now => GameHost.Current.Clock.UnscaledNow;

    private bool IsInGracePeriod =>
        _configDefaults.GetToggle("connection_lost_grace_period")
        && Now - _graceStartTime <= _configDefaults.GetClientDefault("ws_disconnect_grace_seconds", 5);

    public void Dispose() => _signals.End();

    public void Tick()
    {
        if (!_isLoggedIn)
            return;
        var heard = _webSocketService.LastMessageReceived;
        if (heard != _lastRetrievedTimeFromSocket)
            _lastRetrievedTimeFromSocket = _lastEvaluatedMessageReceivedTime = heard;
        // New messages have been noted above even now; only the verdict waits, and IsConnected
        // keeps its value.
        if (IsInGracePeriod)
            return;
        // With the last message at 20000, a server time of 25000 still counts as connected and
        // 25001 as lost.
        var isConnected = _time.ServerTimeInMilliseconds - _lastEvaluatedMessageReceivedTime <= MessageTimeoutMilliseconds;
        if (IsDetermined && isConnected == IsConnected)
            return;
        IsConnected = isConnected;
        IsDetermined = true;
        Announce(isConnected);
    }

    private void Announce(bool isConnected)
    {
        OnConnectionStateChanged?.Invoke(isConnected);
        if (isConnected)
            SignalBus.Get<WebSocketConnectedSignal>().Invoke();
        else
            SignalBus.Get<WebSocketDisconnectedSignal>().Invoke();
    }

    private void OnAuthenticationFinished() => _isLoggedIn = true;

    /// <summary>The time in the background was no silence.</summary>
    private void OnApplicationPause(bool paused)
    {
        // Only a connection that stood before the pause gets the grace period; a lost one needs a
        // new message first.
        if (!paused && _isLoggedIn && IsConnected)
        {
            _graceStartTime = Now;
            _lastEvaluatedMessageReceivedTime = _time.ServerTimeInMilliseconds;
        }
    }
}
