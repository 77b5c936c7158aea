/*
 * Probes the backend's static host over HTTP and reports the first result and each change after
 * it. Tick counts down and starts Probe, which freezes the countdown until Answers has turned the
 * outcome into true or false, so there is one request at a time.
 */
using Core.BackendEnvironments;
using Quillfen.Nelvora.Network;

namespace Modules.OnlineOnlyMode.Service;

/// <summary>Calls the backend every few seconds. Any answer will do, as long as the host itself gives it.</summary>
public sealed class HttpInternetReachabilityCheckStrategy(HttpProxyFactory http, IBackendEnvironmentService backend, ILogger logger)
    : IInternetReachabilityCheckStrategy
{
    private const float TimeInterval = 5;
    private const int RequestTimeout = 408;
    private readonly HttpProxy _http = http.Create(new() { RetryAttempts = 0, Timeout = 2, VerboseLogging = false });
    private readonly Uri _probe = new UriBuilder(backend.Environment.StaticUrl) { Path = "client-liveness-probe" }.Uri;
    private float _timer;
    private bool _freezeTimer, _isDisposed;

    public event Action<bool>? OnConnectionStateChanged;
    public bool IsConnected { get; private set; }
    public bool IsDetermined { get; private set; }

    public void Tick()
    {
        // The timer starts at 0, so the first tick probes at once. It stands still during a probe,
        // so the 5 seconds count from the end of one probe to the start of the next.
        if (_freezeTimer || (_timer -= GameHost.Current.Clock.UnscaledDelta) > 0)
            return;
        _timer = TimeInterval;
        Probe().Forget();
    }

    public void Dispose() => _isDisposed = true;

    private async Task Probe()
    {
        _freezeTimer = true;
        // When the run's token is cancelled, the exception leaves Answers and this method; the
        // timer stays frozen and no more probes start.
        var isConnected = await Answers();
        _freezeTimer = false;
        // Dispose doesn't stop a running request, so a late result is dropped here.
        if (_isDisposed || (IsDetermined && isConnected == IsConnected))
            return;
        IsConnected = isConnected;
        IsDetermined = true;
        OnConnectionStateChanged?.Invoke(isConnected);
    }

    private async Task<bool> Answers()
    {
        try
        {
            await _http.Get<string>(_probe);
            return true;
        }
        catch (BackendCommunicationException error)
        {
            // A 404 counts as connected, because the host answered. Status 0, 408 and anything
            // above it, such as 503, don't.
            return error.StatusCode is not 0 and < RequestTimeout;
        }
        catch (OperationCanceledException) when (!GameHost.Current.RunToken.IsCancellationRequested)
        {
            logger.Error("This should never happen");
            _timer = 0;
            return false;
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            return false;
        }
    }
}
