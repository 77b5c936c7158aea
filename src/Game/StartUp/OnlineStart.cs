/*
 * Logs the device in, pulls the player's state and prepares the level recovery. Run leads the way;
 * LogIn turns a refusal or an error into null, and Run then skips the connection and the pull.
 * Both signals are sent either way, so listeners aren't left waiting when the player is offline.
 */
using Core.BackendEnvironments;
using Core.Signal;
using Data.DataBaseNS;
using Levels;
using Nelvora.Core.Foundation;
using Nelvora.Core.Signals;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Hosting;
using Nelvora.Game.Analytics;
using Nelvora.Game.Masters;
using Quillfen.Nelvora.Login;
using Quillfen.Nelvora.OfflineMode;
using Quillfen.Nelvora.States;
using RealtimeNotification.Runtime.Connection;

namespace Nelvora.Game.StartUp;

/// <summary>Brings the player's account and progress from the backend. Without one the game is played with what lies on the device.</summary>
public sealed class OnlineStart(
    ILoginService login, IWebSocketConnectionService connection, IStateReplicator replicator,
    ILevelRecoveryModeStateProvider levelRecovery, IOfflineService offlineService, ILogger logger, KVTAnalytics sessions, Container container)
{
    public async Task Run()
    {
        // Without a known address no login is tried, so the offline service isn't told of a
        // failure either.
        var result = GameHost.Current.Part<BackendAddress>().IsKnown ? await LogIn() : null;
        SignalBus.Get<OnProfileFetchedSignal>().Invoke();
        if (result?.ProgressInfo is { } progress)
        {
            connection.OpenConnection();
            await replicator.PullState(progress, PlayerData.Progress);
        }
        // Comes after the pull, so the snapshot is prepared with the replicated progress in place.
        await levelRecovery.PrepareSnapshotIfAvailable();
        SignalBus.Get<OnAuthenticationFinishedSignal>().Invoke();
    }

    private async Task<LoginResult?> LogIn()
    {
        try
        {
            // A registered device skips the registration, and a failed registration skips the
            // login. A login without a result falls through to the failure below.
            if ((login.IsDeviceRegistered || await login.RegisterDevice(DeviceFacts()))
                && await login.LoginWithDevice(true, $"{sessions.GetSessionId()}", sessions.UserData.AmountSession) is { } result)
            {
                // These commands run inside the try, so an exception from them also counts as a
                // failed login.
                container.Create<SetFirebaseUserIdPropertyCommand>().Execute();
                container.Create<TrySendConversionBlockFixCommand>().Execute();
                return result;
            }
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            logger.Exception(error, "login");
        }
        offlineService.OnLoginFailure();
        return null;
    }

    private static BackendAnalyticsEnrichmentDeviceData DeviceFacts()
    {
        var screen = GameHost.Current.Window?.Size ?? new(450, 975);
        // Height goes before width: without a window the fallback gives 975, then 450.
        return new(
            96, true, (int)screen.Y, (int)screen.X, "", "True", "False", Environment.ProcessorCount,
            SystemLanguageAndRegionProvider.CultureInfo.TwoLetterISOLanguageName, "", EngineApplication.DeviceUniqueIdentifier);
    }
}
