using Core.Signal;
using Quillfen.Nelvora.Configuration;

namespace Nelvora.Game.Diagnostics;

/// <summary>Watches for stalls of the game's thread, once the backend has said that it wants to know of them.</summary>
public sealed class AnrWatchdogService(ConfigurationService configurationService, Crashlytics crashes, ILogger logger) : GameService
{
    private const float DefaultTimeout = 3.5f;

    public override Task InitializeAsync()
    {
        Listen<ClientConfigArrivedSignal>(OnClientConfigArrived);
        return Task.CompletedTask;
    }

    private void OnClientConfigArrived()
    {
        try
        {
            SignalBus.Get<ClientConfigArrivedSignal>().Unsubscribe(OnClientConfigArrived);
            if (configurationService.ClientConfigData is not { AnrWatchdogEnabled: true } config)
                return;
            var timeout = config.AnrWatchdogTimeout > 0 ? config.AnrWatchdogTimeout : DefaultTimeout;
            ANRWatchdog.StartWatchdog(timeout, new AnrCrashlyticsListener(crashes));
        }
        catch (Exception error)
        {
            logger.Exception(error, "ANRWatchdog");
        }
    }
}

/// <summary>Reports stalls to the crash reporter. It is called on another thread, so it must not touch anything else.</summary>
public sealed class AnrCrashlyticsListener(Crashlytics crashes) : IANRListener
{
    public void OnAppNotResponding(ANRError error)
    {
        try
        {
            crashes.LogException(error.ToException());
        }
        catch (Exception)
        {
            // Ignore the error: a failed report must not cause further problems.
        }
    }
}
