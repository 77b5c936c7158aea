/*
 * Runs the start as one chain in Init, which relies on the container, retries, account and
 * configuration that Initialize sets up first. The chain settles whether the game is offline, gets
 * the client configuration, asks for the terms, enters the account and prepares the game, and then
 * hands over to the managers scene. Slow work starts early as tasks that are awaited further down.
 * The offline state can change on the way, so the steps read it anew instead of keeping it. If the
 * player isn't let in, the chain ends without the handover.
 */
using Core.BackendEnvironments;
using Core.Event;
using Core.Signal;
using Data.DataBaseNS;
using Levels;
using Logger.Services;
using Modules.AgeVerification;
using Modules.Core.Scripts.Stats;
using Modules.HoleGame.Runtime.Interfaces;
using Modules.LegalPermissions.Scripts;
using Modules.SuperBooster;
using Nelvora.Engine.Storage;
using Nelvora.Engine.Views;
using Nelvora.Game.Diagnostics;
using Nelvora.Game.GameLoop;
using Nelvora.Game.GameLoop.Restart;
using Nelvora.Game.Persistence;
using Nelvora.Game.Presentation.Localization;
using Nelvora.Game.Reminders;
using Nelvora.Game.Screens.Registry;
using Nelvora.Game.StartUp.Scenes;
using ProfileCheat;
using Quillfen.Nelvora.Configuration.Configuration.Runtime;
using Quillfen.Nelvora.KIdAgeVerification;
using Quillfen.Nelvora.Login;
using Quillfen.Nelvora.OfflineMode;
using Quillfen.Nelvora.PendingRewards.Runtime;
using Quillfen.Nelvora.Startup;
using Quillfen.Nelvora.States;
using Quillfen.Nelvora.StickyConfiguration;
using Quillfen.Nelvora.TriggerResolver.Signals;
using RealtimeNotification.Runtime;
using RealtimeNotification.Runtime.OfflineBuffer;

namespace Nelvora.Game.StartUp.Loading;

public sealed partial class SceneLoader
{
    /// <summary>
    /// In seconds, counted from the moment PrepareGame starts the wait, so the work done before
    /// WaitForAll uses up part of it.
    /// </summary>
    private const double LongestWaitForWebSocket = 5;
    private const int FramesBetweenScreens = 12;

    /// <summary>The backend to which the stored addresses belong. The program may have been started with another one since.</summary>
    private const string AddressesOf = "backend_of_kept_addresses";

    private IOfflineService Offline => _container.Resolve<IOfflineService>();

    /// <summary>
    /// A plain return means that the start is over without a lobby: HandOver is skipped, but the
    /// finally block still runs. Cancellation isn't treated as a failure; it passes the catch and
    /// ends the returned task.
    /// </summary>
    private async Task Init()
    {
        try
        {
            // Must come first, since GetClientConfig chooses its path by the offline state.
            await CheckAndEnterOfflineModeIfNeeded();
            var clientConfig = await GetClientConfig();
            Try(SignalBus.Get<ClientConfigArrivedSignal>().Invoke);
            // The shares rise from 0.05 here to 0.95 in PrepareGame, and OnLoadingFinished sets 1.
            // A new step needs a number between its neighbours, or the bar is told to go back.
            Reach(0.05f);
            var sdks = _container.Resolve<StaggeredSDKInitializer>();
            await sdks.InitializeCriticalBeforeLoading(_configInitializer, Shutdown);
            // Without a client configuration the comparison with true is false, so the check is
            // skipped and the start goes on.
            if (clientConfig?.AgeVerificationClientConfig?.CheckAgeVerification == true
                && !await _container.Resolve<IAgeVerificationService>().CheckVerification())
                return;
            new DownloadAndCacheProfilesForCheatCommand().Execute();
            _container.Resolve<Crashlytics>().TrySetUserProperty();
            new LoadLegacyDataCommand().Execute();
            await sdks.InitializeCriticalAfterLoading(_configInitializer, Shutdown);
            // From here on, writes to the store are held back until SaveDelayedChanges resets this
            // flag and saves. Each way out of the chain has to pass there, which is why the call
            // stands in the finally block.
            BaseData.DeferStoreFlush = true;
            ReportNewPlayer();
            Try(LocalizationUtil.UpdateLocalizationWithId);
            Reach(0.1f);
            await AskForTerms();
            // Both tasks run on while the player answers the permission request and logs in. The
            // configuration is awaited before PrepareGame, the content only just before the
            // handover.
            var (content, configuration) = StartMeanwhile();
            await NotificationManager.SendRequestForPermission(_container.Resolve<AppCycleAnalyticsService>());
            if (!await EnterAccount())
                return;
            Try(SignalBus.Get<ProgressFetchedSignal>().Invoke);
            Reach(0.35f);
            if (!await IsApproved())
                return;
            await configuration;
            Reach(0.4f);
            await PrepareGame();
            await content;
            HandOver();
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            // The player must never be left with a bar that doesn't move. Failures of the connection have been handled before.
            _container.Resolve<ILogger>().Exception(error);
            await connectionManager.DisplayFailurePopup();
            new RestartGameCommand("start_failed").Execute();
        }
        finally
        {
            // After a successful start this is the second call, because HandOver has saved
            // already; the returns and failures above depend on this one.
            SaveDelayedChanges();
        }
    }

    /// <summary>Without any network, the game goes offline without asking.</summary>
    private async Task CheckAndEnterOfflineModeIfNeeded()
    {
        // A game without a known backend counts as cut off too, but it only goes offline if
        // offline mode is enabled and the stored data is valid.
        var isCutOff = !HasBackend || GameHost.Current.Part<BackendAddress>().IsCutOff;
        if (!Offline.IsEnable || !isCutOff || !_container.Resolve<IOfflineStorageService>().IsValidData())
            return;
        (Offline as OfflineService)?.ForceEnterOfflineMode();
        await Wait.NextFrame();
    }

    /// <summary>Asks the last known addresses first. If they don't answer, the backend may have moved.</summary>
    private async Task<ClientConfigData?> GetClientConfig()
    {
        if (!HasBackend && !Offline.IsOffline)
            return null;
        var (environments, preferences) = (_container.Resolve<IBackendEnvironmentLoader>(), _container.Resolve<Preferences>());
        var startedWith = $"{GameHost.Current.Part<BackendAddress>().Url}";
        // Remembers the address this run started with, not the one it may have moved to. If
        // backend A delivered the stored addresses and the next run starts with B, the comparison
        // below fails and A's addresses aren't loaded.
        Listen<OnDomainsUpdatedSignal>((BackendEnvironmentDomainData _) => preferences.Set(AddressesOf, startedWith));
        if (preferences.Get(AddressesOf) == startedWith && environments.CacheConfigFileExists())
            await environments.InitializeCacheAsync();
        // A first attempt that doesn't wait for success. Null leads on to the remote addresses,
        // and then to the attempt that waits or falls back to offline.
        if (await _retries.WaitForCompletion(_configuration.GetClientConfig, wait: false) is { } config)
        {
            environments.SaveFromLocalConfig();
            return config;
        }
        if (!Offline.IsOffline)
            await environments.InitializeRemoteAsync();
        return await _retries.WaitForCompletionWithOfflineFallback(_configuration.GetClientConfig, wait: true);
    }

    /// <summary>While the player reads the terms, the first screens are built once, so that they open faster afterwards.</summary>
    private async Task AskForTerms()
    {
        if (legalPermissionManager == null)
            return;
        // Not awaited yet, so that screens can be built meanwhile. If the answer is there at once,
        // the bar doesn't rest and the loop below builds nothing.
        var answer = _retries.WaitForCompletion(legalPermissionManager.Process, wait: true);
        sceneLoaderProgressBarController.Rest(!answer.IsCompleted);
        var screens = _container.Resolve<UIData>().uiDataModels.Where(static screen => screen.preload || screen.uiState != UIState.NONE);
        foreach (var screen in screens.TakeWhile(_ => !answer.IsCompleted))
        {
            // Let the popup appear first.
            await Wait.Frames(FramesBetweenScreens);
            // Asked again because the answer may have come during the frames just waited; building
            // a screen now would only delay the start.
            if (!answer.IsCompleted)
                Templates.Create(screen.screenName).Destroy();
        }
        // The screens may run out before the player answers, and a failure of the request surfaces
        // here.
        await answer;
        sceneLoaderProgressBarController.Rest(false);
    }

    /// <summary>
    /// The funnel step is reported on each start that gets here, the two statistics only in the
    /// first session after an install.
    /// </summary>
    private void ReportNewPlayer()
    {
        EventManager.InvokeOnStartupFunnelStepOpened(1);
        if (!_container.Resolve<IUserInfo>().IsFirstSessionAfterInstall)
            return;
        var analytics = _container.Resolve<AppCycleAnalyticsService>();
        analytics.SendNewInstallStat();
        analytics.SendDeviceIdCreationStat();
    }

    /// <summary>Starts the work that needs the player's consent, but no account yet.</summary>
    private (Task Content, Task Configuration) StartMeanwhile()
    {
        LegalPermissionsUtil.RequestAndGetAdvertisingIdentifier().Forget();
        Try(SignalBus.Get<LoadingStartedSignal>().Invoke);
        var content = new TaskCompletionSource();
        // The command gets SetResult as its callback and must call it only once, since a second
        // call throws.
        new AddressableInitializeCommand(_container.Resolve<ILogger>(), content.SetResult).Execute();
        // Has to subscribe before EnterAccount logs in, or the first profile could arrive unheard.
        _account.FollowProfile();
        return (content.Task, ParseConfiguration());
    }

    private Task ParseConfiguration() => _retries.WaitForCompletion(_configuration.DownloadAndParseFirebaseAsync, wait: true);

    private async Task<bool> IsApproved()
    {
        if (!await _container.Resolve<IKIdAgeVerificationService>().IsUserApproveToGame(
            _account.Result?.KIdAgeStatus, _account.Result?.KIdUrl, kIdAgeVerificationPopup))
            return false;
        CoreLogger.Log("Proceeding after K-ID to the game", "KIdAgeVerification");
        return true;
    }

    /// <summary>Prepares everything that the lobby and the first level need.</summary>
    private async Task PrepareGame()
    {
        await _configuration.Run();
        // Nobody has logged in, so the level state comes from the cache.
        if (_account.Result == null)
            await _container.Resolve<ILevelStateService>().LoadCachedLevelStateDataAsync();
        Reach(0.45f);
        await _container.Resolve<IHoleGameAssetsPreloadService>().PreLoadStartupItems();
        Reach(0.6f);
        var scenery = await _container.Resolve<IContentBlockBackgroundController>().LoadBackgroundView(CancellationToken.None);
        scenery.SceneObject.SurvivesLoads = true;
        Reach(0.65f);
        var recovery = _container.Resolve<ILevelRecoveryModeStateProvider>();
        await recovery.PrepareSnapshotIfAvailable();
        Try(_container.Create<TakeBackLevelStartCommand>().ExecuteIfNeverShown);
        _container.Resolve<SuperboosterService>().OnAppLoad();
        Try(SignalBus.Get<OnAuthenticationFinishedSignal>().Invoke);
        // It must only be prepared once: preparing a broken level twice would restart the game twice.
        var recovered = recovery.IsSnapshotLoaded ? Task.CompletedTask : recovery.PrepareSnapshotIfAvailable();
        // Both requests start as soon as this array is built. Whether they are awaited is decided
        // later: if the game goes offline in ResolveAgain, WaitForAll leaves them out.
        Task[] online = HasBackend && !Offline.IsOffline ? [_container.Resolve<IRewardsRequestHandler>().GetRewardsAsync(), WaitForWebSocket()] : [];
        Task[] always =
        [
            recovered,
            HasBackend
                ? _container.Resolve<IRemoteLocalizationService>().LoadLanguageData(LocalizationManager.CurrentLanguageCode)
                : Task.CompletedTask,
            _container.Create<StickyGameConfigResolver>().Run(PlayerData.Progress),
        ];
        PlayerData.StartNewSession();
        var localData = _container.Create<LocalDataRefresh>();
        await ResolveAgain(localData);
        LevelServiceBootstrap.Install();
        // Without a result, the login goes on in the background and ends in the same
        // OnLoginSuccessful. Without a backend, neither happens.
        if (_account.Result is { } player)
            _account.OnLoginSuccessful(player);
        else if (HasBackend)
            _account.LogInDuringPlay();
        Reach(0.75f);
        // Runs beside the tasks below but is awaited separately: WaitForAll only logs failures,
        // while one from here reaches the catch in Init.
        var levels = _retries.WaitForCompletion(EnsureLevels, wait: true);
        await WaitForAll([.. always, .. Offline.IsOffline ? [] : online]);
        Reach(0.85f);
        await levels;
        Reach(0.95f);
        Refresh(localData);
    }

    /// <summary>
    /// The stored products must be loaded before the configuration runs again, and they are saved
    /// only after it. The save logs its own failures, so nobody awaits it.
    /// </summary>
    private async Task ResolveAgain(LocalDataRefresh localData)
    {
        if (!_configuration.ParseFirebase())
            await _retries.WaitForCompletionWithOfflineFallback(_configuration.DownloadAndParseFirebaseAsync, wait: true);
        if (Offline.IsOffline)
            await localData.LoadSKUDataFromOfflineStorage();
        await _configuration.Run();
        localData.SaveSKUDataToOfflineStorage().Forget();
    }

    private void Refresh(LocalDataRefresh localData)
    {
        // Reads the interrupted level before Run starts the updates of the local data.
        localData.TrySendAttemptRepair();
        if (_account.Result is { UserId: var userId })
        {
            _container.Resolve<AppCycleAnalyticsService>().SendUserIdConnectedStat();
            _container.Create<UserLoginEventHandler>().ProcessAfterLogin(userId ?? "", PlayerData.Progress);
        }
        localData.Run();
    }

    /// <summary>Waits for all tasks. None of them is important enough to stop the start.</summary>
    private async Task WaitForAll(Task[] tasks)
    {
        // The tasks are running already, so waiting in turn costs only as much as the slowest: 2
        // and 5 seconds take 5, not 7.
        foreach (var task in tasks)
        {
            try
            {
                await task;
            }
            catch (Exception error) when (error is not OperationCanceledException)
            {
                _container.Resolve<ILogger>().Error($"{error}", StartRetries.LogTag);
            }
        }
    }

    /// <summary>
    /// Ends with whichever comes first: the buffer can send, the line is refused, or the time is
    /// up. A line refused after 1 second therefore costs 1 second, not 5.
    /// </summary>
    private Task WaitForWebSocket()
    {
        var (buffer, line) = (_container.Resolve<IOfflineBufferProvider>(), _container.Resolve<IWebSocketService>());
        return Task.WhenAny(Wait.Until(() => buffer.CanSendMessage() || line.IsRefused), Wait.OutsideSeconds(LongestWaitForWebSocket));
    }

    /// <summary>If the backend doesn't answer for too long, a new player still gets to the first level.</summary>
    private async Task<bool> EnsureLevels()
    {
        var (levels, state) = (_container.Resolve<LevelService>(), _container.Resolve<ILevelStateService>());
        if (await levels.EnsureHasLevelsToStartGame())
            return true;
        // The cache is only a substitute for a missing state. If there is one and levels are still
        // lacking, false reports that the step isn't done.
        if (state.LevelStateData != null)
            return false;
        await state.LoadCachedLevelStateDataAsync();
        return await levels.EnsureHasLevelsToStartGame();
    }
}
