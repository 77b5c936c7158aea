/*
 * Prepares configuration, account and level state, in the order that Run sets. The shipped
 * configuration comes first, then the login, then the downloaded configuration, and last the
 * player's progress, pulled from the backend or taken from the cache. A null from LogIn means that
 * the start goes on without an account while the login is repeated in the background. Both kinds
 * of login hand their answer to OnLoggedIn.
 */
using Core.BackendEnvironments;
using Core.FirebaseProvider;
using Core.GameLoop;
using Core.Signal;
using Data.DataBaseNS;
using FeatureToggles.Runtime;
using Levels;
using Modules.OnlineOnlyMode;
using Nelvora.Core.Signals;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Devices;
using Nelvora.Engine.Hosting;
using Nelvora.Game.Analytics;
using Nelvora.Game.GameLoop.Restart;
using Nelvora.Game.Masters;
using Nelvora.Game.Screens.Popups.Updates;
using Quillfen.Nelvora.Configuration;
using Quillfen.Nelvora.Login;
using Quillfen.Nelvora.OfflineMode;
using Quillfen.Nelvora.PendingRewards.Runtime;
using Quillfen.Nelvora.States;
using RealtimeNotification.Runtime.Connection;

namespace Nelvora.Game.StartUp;

/// <summary>Brings the player's account and progress from the backend. Without one the game is played with what lies on the device.</summary>
public sealed class OnlineStart(
    ILoginService login, IAuthHelpers authHelpers, IWebSocketConnectionService connection, IStateReplicator replicator,
    IOfflineService offlineService, ILogger logger, UpdatePopupModel update, Container container)
{
    /// <summary>A backend on this device needs no network.</summary>
    private static bool IsCutOff => !GameHost.Current.Part<BackendAddress>().Url.IsLoopback && GameHost.Current.Part<DeviceServices>().Reachability == Reachability.None;

    /// <summary>False when the account is being deleted: the game begins anew, and this start has ended.</summary>
    public async Task<bool> Run()
    {
        OnlineOnlyConfigData.InitializeConfig(container.Resolve<IConfigDefaultsService>());
        await TakeShippedConfiguration();
        var result = GameHost.Current.Part<BackendAddress>().IsKnown ? await LogIn() : null;
        if (result is { DeleteUserData: true })
            return false;
        // With neither an answer nor offline mode, this is skipped and the shipped configuration
        // stays in force.
        if (result != null || offlineService.IsOffline)
            await TakeConfiguration();
        update.UpdateUrl = result?.ClientVersionUpdateData?.Url ?? "";
        SignalBus.Get<OnProfileFetchedSignal>().Invoke();
        // The cached state serves in three cases: no login, a login without progress, or a pull
        // that returns false.
        if (result?.ProgressInfo is not { } progress || !await Pull(progress))
            await container.Resolve<ILevelStateService>().LoadCachedLevelStateDataAsync();
        await container.Resolve<ILevelRecoveryModeStateProvider>().PrepareSnapshotIfAvailable();
        if (result != null)
            container.Create<RequestsLevelStateDataCommand>(DlbRequestsType.GameStart).Execute();
        // Sent after a failed login too, so listeners can't take it as proof of an account. The
        // loading panel shows the player's id on it.
        SignalBus.Get<OnAuthenticationFinishedSignal>().Invoke();
        if (result != null)
            await container.Resolve<IRewardsRequestHandler>().GetRewardsAsync();
        return true;
    }

    private Task<bool> Pull(LoginProgressInfo progress)
    {
        connection.OpenConnection();
        // The device's own progress goes along with the backend's, so the replicator gets both.
        return replicator.PullState(progress, PlayerData.Progress);
    }

    private async Task TakeShippedConfiguration()
    {
        var shipped = new ConfigInitializer();
        shipped.InitializeLocalConfig();
        if (await container.Create<FirebaseInitializer>().InitializeAsync())
            shipped.UpdateConfigDictionaryUsingFetchedRemoteData(container.Resolve<IFirebaseInstanceProvider>().FirebaseRemoteConfig);
        // This comes last because it fills the configuration from the dictionary, which the
        // fetched values have changed by then if Firebase could be initialized.
        shipped.UpdateLocalConfigDatasUsingConfigDictionary();
    }

    /// <summary>Without one the game goes on with what it ships with.</summary>
    private async Task TakeConfiguration()
    {
        var resolver = container.Resolve<ConfigurationResolver>();
        try
        {
            // Each step needs the result of the one before. If the download or the parsing yields
            // nothing, only the admin part is left out, and the two steps below still run.
            if (await resolver.DownloadAdminConfiguration() && await resolver.TryParseConfigData() is { } config)
                await resolver.ParseAdminOnlyConfiguration(config);
            resolver.ParseFirebase();
            await resolver.Run();
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            // An error skips the remaining steps here, but Run continues. A cancellation is not
            // caught and ends the start.
            logger.Exception(error, "configuration");
        }
    }

    /// <summary>Without an answer the last one serves, if the game can be played offline. Otherwise it is tried again during play.</summary>
    private async Task<LoginResult?> LogIn()
    {
        // Offline mode is entered before the first attempt, so that the login doesn't have to fail
        // first when there is no network.
        if (IsCutOff && offlineService.OfflineModeIsReadyToUse)
            container.Resolve<OfflineService>().ForceEnterOfflineMode();
        if (await TryLogIn() is { } result)
            return result;
        offlineService.OnLoginFailure();
        // OnLoginFailure can have switched the game to offline mode, and only then is a second
        // attempt made at once.
        if (offlineService.IsOffline && await TryLogIn() is { } last)
            return last;
        // A later answer goes to OnLoggedIn and not back through Run, which has gone on with null
        // by then.
        login.StartAttemptingLoginInBackground(OnLoggedIn, authHelpers.GetSessionId(), authHelpers.GetSessionNumber());
        return null;
    }

    private async Task<LoginResult?> TryLogIn()
    {
        try
        {
            var result = await container.Create<StartLogin>().Run();
            // Being inside the try, an error in OnLoggedIn also makes this attempt count as having
            // no answer.
            if (result != null)
                OnLoggedIn(result);
            return result;
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            logger.Exception(error, "login");
            return null;
        }
    }

    private void OnLoggedIn(LoginResult result)
    {
        // For a deleted account the user's commands below are skipped. Run sees the same flag in
        // the result and returns false.
        if (result.DeleteUserData)
        {
            container.Create<RemoveUserDataCommand>().Execute();
            return;
        }
        container.Create<SetFirebaseUserIdPropertyCommand>().Execute();
        container.Create<TrySendConversionBlockFixCommand>().Execute();
    }
}
