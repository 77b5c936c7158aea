/*
 * Keeps the live line open for as long as it is wanted and gives each opening its session id. Open
 * marks the line as wanted, has the session validated, refreshes the token and then asks
 * IWebSocketService to connect. Tick runs two countdowns, one that ends an attempt that takes too
 * long and one that starts the next attempt. Signals for pause, token change and session reset
 * close the line or open it again. The session travels in the headers of the shared configuration,
 * so it must be set there before an opening.
 */
using Core.Signal;
using Quillfen.Nelvora.Login;
using RealtimeNotification.Runtime.Configuration;
using RealtimeNotification.Runtime.OfflineBuffer;
using RealtimeNotification.Runtime.Signals;

namespace RealtimeNotification.Runtime.Connection;

public interface IWebSocketConnectionService
{
    /// <summary>From now on the line is wanted: it is opened again whenever it breaks.</summary>
    void OpenConnection();
    void CloseConnection();
}

/// <summary>Decides when the live line is opened and closed, and to which session it belongs.</summary>
public sealed class WebSocketConnectionService(
    IWebSocketService webSocketService, IWebSocketEvents webSocketEvents, IWebSocketConfiguration configuration,
    IWebSocketSessionValidatorService validator, IOfflineBufferProvider offlineBuffer, IOfflineBufferSaveLoad offlineBufferSaveLoad, IUserInfo user)
    : GameService, IWebSocketConnectionService, ITickable, IDisposable
{
    private const string SessionHeader = "X-Session-Id", NewSessionHeader = "X-New-Session";
    /// <summary>
    /// True while the line is wanted. Open sets it and CloseConnection clears it; a close made
    /// directly on webSocketService leaves it set, and Tick then opens the line again.
    /// </summary>
    private bool _readyToConnect;
    private float _timeUntilNextConnection = configuration.TimeoutForNextConnection;
    private float _timeUntilConnectionTimeout = configuration.ConnectionTimeout;
    /// <summary>
    /// Counts the attempts begun by Tick since the last success. Calls of OpenConnection from
    /// elsewhere aren't counted, and the limit doesn't stop them.
    /// </summary>
    private int _connectionAttemptsNumber;
    private CancellationTokenSource? _sessionValidationCancellationTokenSource;

    /// <summary>
    /// The player for whom this run opened the connection. When another player signs in, the game restarts, and
    /// until then sends nothing for that player.
    /// </summary>
    private string? _player;

    private bool IsValidatingSession => _sessionValidationCancellationTokenSource != null;
    private bool ReachedMaximumAttemptsNumber => _connectionAttemptsNumber >= configuration.MaxConnectionAttemptsNumber;

    public override Task InitializeAsync()
    {
        webSocketEvents.OnOpen += OnConnectionOpen;
        Listen<OnApplicationPauseSignal>(OnApplicationPauseChanged);
        Listen<WebSocketResetSessionSignal>(OnResetSession);
        Listen<OnProfileFetchedSignal>(OnProfileFetchedFinished);
        Listen<OnAuthenticationTokenChangedSignal>(OnTokenChanged);
        return Task.CompletedTask;
    }

    public override Task DeinitializeAsync()
    {
        webSocketEvents.OnOpen -= OnConnectionOpen;
        CloseConnection();
        return base.DeinitializeAsync();
    }

    public void Dispose() => StopValidation();

    public void OpenConnection() => Open().Forget();

    public void CloseConnection()
    {
        StopValidation();
        _readyToConnect = false;
        webSocketService.CloseConnection();
    }

    public void Tick()
    {
        // Neither countdown moves during a validation, so a slow answer can't set off another
        // attempt, which would void the one under way.
        if (!configuration.Enabled || !_readyToConnect || webSocketService.IsOpen || IsValidatingSession || ReachedMaximumAttemptsNumber)
            return;
        var delta = GameHost.Current.Clock.OutsideDelta;
        if (webSocketService.IsTryingToConnect)
        {
            if ((_timeUntilConnectionTimeout -= delta) > 0)
                return;
            // Closes the line without clearing _readyToConnect, so the following ticks count down
            // to another attempt.
            webSocketService.CloseConnection();
            _timeUntilConnectionTimeout = configuration.ConnectionTimeout;
        }
        else if ((_timeUntilNextConnection -= delta) <= 0)
        {
            OpenConnection();
            // Counted even if the validation then fails, and before the wait is worked out, so the
            // first attempt leads to WaitAfter(1).
            _connectionAttemptsNumber++;
            _timeUntilNextConnection = WaitAfter(_connectionAttemptsNumber);
        }
    }

    /// <summary>Longer after each failure, up to a limit.</summary>
    private float WaitAfter(int attempts)
    {
        var (least, most) = (configuration.TimeoutForNextConnection, configuration.MaxTimeoutForNextConnection);
        // With the settings 2 and 5, attempts 1, 2 and 3 give 2, 4 and 8, and the last is cut to
        // 5. Math.Max is needed because Math.Clamp throws if the lower bound exceeds the upper
        // one.
        return Math.Clamp(MathF.Pow(least, attempts), least, Math.Max(least, most));
    }

    private async Task Open()
    {
        // Until the first opening succeeds _player is null and any user passes; afterwards only
        // that same user does.
        if (!configuration.Enabled || webSocketService.IsOpen || (_player ?? user.UserId) != user.UserId)
            return;
        // Set before the await, so that the line stays wanted after a failed validation and Tick
        // tries again.
        _readyToConnect = true;
        if (!await ValidateSession())
            return;
        configuration.UpdateToken();
        webSocketService.OpenConnection();
    }

    /// <summary>A newer question makes the older one void.</summary>
    private async Task<bool> ValidateSession()
    {
        StopValidation();
        var validation = _sessionValidationCancellationTokenSource = new CancellationTokenSource();
        try
        {
            // The token isn't handed to VerifySession: a voided request runs on and only its
            // answer is ignored. This is also how CloseConnection, called during the wait, keeps
            // the line from opening.
            return await validator.VerifySession() && !validation.IsCancellationRequested;
        }
        finally
        {
            // After a cancellation the field may already hold the source of a newer validation,
            // which must not be stopped from here.
            if (!validation.IsCancellationRequested)
                StopValidation();
        }
    }

    private void StopValidation()
    {
        _sessionValidationCancellationTokenSource?.Cancel();
        _sessionValidationCancellationTokenSource?.Dispose();
        _sessionValidationCancellationTokenSource = null;
    }

    private void OnConnectionOpen()
    {
        _connectionAttemptsNumber = 0;
        _timeUntilNextConnection = configuration.TimeoutForNextConnection;
        _timeUntilConnectionTimeout = configuration.ConnectionTimeout;
        // The session is known to the backend now, so a reconnect with the same id resumes it.
        configuration.AddHeader(NewSessionHeader, "false");
        _player = user.UserId;
        // It may have begun before anybody had logged in.
        offlineBufferSaveLoad.SaveSessionId(configuration.Headers[SessionHeader]);
    }

    private void OnApplicationPauseChanged(bool paused)
    {
        if (paused)
            CloseConnection();
        else
            OpenConnection();
    }

    private void OnTokenChanged()
    {
        // Open returns at once if the line is open, so it has to be closed first. The headers go
        // out only at an opening, hence a new line for a new token.
        CloseConnection();
        OpenConnection();
    }

    /// <summary>The line stays wanted, so it opens again with the new session.</summary>
    private void OnResetSession(string reason)
    {
        CreateSessionId(reason);
        webSocketService.CloseConnection();
    }

    private void OnProfileFetchedFinished()
    {
        // Runs once, so that a later fetch of the profile doesn't touch the session.
        SignalBus.Get<OnProfileFetchedSignal>().Unsubscribe(OnProfileFetchedFinished);
        // A reset may have created a session before the profile came; that one is kept.
        if (configuration.Headers.ContainsKey(SessionHeader))
            return;
        if (!configuration.EnableOfflineBuffer || !offlineBuffer.IsBufferExists())
        {
            CreateSessionId("app_load");
            return;
        }
        // Resumes the stored session, whose messages are still in the buffer. An existing buffer
        // is expected to have an id.
        configuration.AddHeader(SessionHeader, offlineBuffer.SessionId!);
        configuration.AddHeader(NewSessionHeader, "false");
        configuration.ReportVerbose("set_session_id", "offlineBuffer_" + offlineBuffer.SessionId);
    }

    private void CreateSessionId(string reason)
    {
        var id = Guid.NewGuid().ToString();
        configuration.AddHeader(SessionHeader, id);
        configuration.AddHeader(NewSessionHeader, "true");
        configuration.ReportVerbose("set_session_id", $"{reason}_{id}");
        // Deletes the messages of the last session first: if the game were killed in between, they would be sent again in the new one.
        SignalBus.Get<WebSocketNewSessionSignal>().Invoke();
        offlineBufferSaveLoad.SaveSessionId(id);
    }
}
