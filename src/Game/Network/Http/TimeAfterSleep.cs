using Core;
using Core.BackendEnvironments;
using Nelvora.Core.Ticking;
using Quillfen.Nelvora.OfflineMode;

namespace Quillfen.Nelvora.Network;

/// <summary>
/// Asks the backend for the time when the device wakes up. Between answers, a stopwatch counts the server's time on, and it may stand still while the
/// device sleeps: until the next answer, the game would still be in yesterday.
/// </summary>
public sealed class TimeAfterSleep(HttpProxyFactory http, IBackendEnvironmentService backend, IOfflineService offline) : GameService
{
    private const float Pause = 5;

    private static readonly TimeSpan LongestHalt = TimeSpan.FromMinutes(1);

    private readonly HttpProxy _http = http.Create(new() { RetryAttempts = 0, VerboseLogging = false });
    private DateTime _lastSeen = DeviceClock.UtcNow;

    public override Task InitializeAsync()
    {
        UpdateRunner.SecondsUpdate += Look;
        return Task.CompletedTask;
    }

    public override Task DeinitializeAsync()
    {
        UpdateRunner.SecondsUpdate -= Look;
        return base.DeinitializeAsync();
    }

    private void Look()
    {
        var before = _lastSeen;
        _lastSeen = DeviceClock.UtcNow;
        if (_lastSeen - before > LongestHalt)
            Ask().Forget();
    }

    /// <summary>
    /// Asks again until the backend answers: after the device's sleep, the network may need a while too. An offline player
    /// gets the time when the connection is back.
    /// </summary>
    private async Task Ask()
    {
        while (!offline.IsOffline && !await HasAnswered())
            await Wait.RealSeconds(Pause);
    }

    private async Task<bool> HasAnswered()
    {
        try
        {
            await _http.Get<string>(new UriBuilder(backend.Environment.StaticUrl) { Path = "client-liveness-probe" }.Uri);
            return true;
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            return false;
        }
    }
}
