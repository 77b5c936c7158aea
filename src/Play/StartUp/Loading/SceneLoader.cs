using Core.BackendEnvironments;
using Core.GameLoop;
using Core.MetricsNS;
using Core.Signal;
using Data.DataBaseNS;
using Logger.Services;
using Logger.Types;
using Modules.Core.Scripts.Stats;
using Modules.LegalPermissions.Scripts.AllowToTrack;
using Modules.OnlineOnlyMode;
using Modules.SceneManagement.Models;
using Modules.SceneManagement.Services;
using Nelvora.Core;
using Nelvora.Core.StartUp;
using Nelvora.Game.HoleGame.Items;
using Nelvora.Game.Presentation.Localization;
using Nelvora.Game.Presentation.Sounds;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.Configuration;
using Quillfen.Nelvora.KIdAgeVerification;
using Quillfen.Nelvora.Startup;

namespace Nelvora.Game.StartUp.Loading;

/// <summary>
/// Leads from the program's start to the lobby. Steps that need the network are repeated until they succeed. Without a connection, the game starts
/// with the data on the device; without any backend, with the data that ships with the game.
/// </summary>
public sealed partial class SceneLoader(
    SceneLoaderProgressBarController sceneLoaderProgressBarController, ConnectionManager connectionManager, UpdateManager updateManager,
    LegalPermissionManager? legalPermissionManager, IKIdAgeVerificationPopup kIdAgeVerificationPopup) : SceneSingleton<SceneLoader>
{
    private readonly ConfigInitializer _configInitializer = new();

    private Container _container = null!;
    private StartRetries _retries = null!;
    private StartAccount _account = null!;
    private ConfigurationResolver _configuration = null!;
    private SceneLoad? _managersSceneLoadOp;

    /// <summary>Headless games and most tests have none: they never wait for it.</summary>
    private static bool HasBackend => GameHost.Current.Part<BackendAddress>().IsKnown;

    private CancellationToken Shutdown => _container.Resolve<IGameShutdownCancellationTokenProvider>().Token;

    /// <summary>Completes when the lobby may open, or when the start has ended without it.</summary>
    public Task Initialize()
    {
        _container = NelvoApplication.RootContainer;
        _container.Resolve<GameMetricsTrackService>().TrackClientLoadingStartedMetric();
        CoreLogger.Restrict(ELogType.Error | ELogType.Exception);
        SetNecessaryVariables();
        HoleGamePhysicsPerformanceUtilities.ApplyPhysicsConfiguration(forceWeak: false);
        AddSounds();
        // Popups may come before the rest of the player's data.
        Try(LocalizationUtil.UpdateLocalizationWithId);
        Listen<OnApplicationPauseSignal>(_account.OnApplicationPause);
        return Init();
    }

    protected override void OnDestroy() => _configuration?.Deinitialize();

    private void SetNecessaryVariables()
    {
        SceneObject.SurvivesLoads = true;
        _retries = _container.Create<StartRetries>(connectionManager);
        _account = _container.Create<StartAccount>(_retries, updateManager);
        _configuration = _container.Resolve<ConfigurationResolver>();
    }

    /// <summary>Both managers outlive this scene. They are created here so that the music hears when the player is known.</summary>
    private static void AddSounds()
    {
        var (sounds, music) = (new SoundManager(), new MusicManager());
        GameHost.Current.World.Add(sounds.SceneObject);
        GameHost.Current.World.Add(music.SceneObject);
        sounds.Initialize();
    }

    /// <summary>Tells the bar how much of the way to the lobby is done.</summary>
    private void Reach(float share) => sceneLoaderProgressBarController.SetProgress(share);

    /// <summary>For news and for steps that nobody needs to play: a listener that fails must not keep the player out of the game.</summary>
    private void Try(Action step) => _container.Resolve<ILogger>().Guard(step, StartRetries.LogTag);

    private void HandOver()
    {
        StartManagersSceneLoad();
        SaveDelayedChanges();
        StartProgressBar();
        _container.Resolve<StaggeredSDKInitializer>().InitializeNonCriticalBackground(Shutdown);
    }

    /// <summary>The managers come when the bar is full; until then they are only prepared.</summary>
    private void StartManagersSceneLoad()
    {
        _managersSceneLoadOp = _container.Resolve<ISceneNavigationService>().LoadSceneAsyncOp(SceneMap.ManagersScene);
        _managersSceneLoadOp.HoldsActivation = true;
    }

    private void StartProgressBar()
    {
        _container.Resolve<AppCycleAnalyticsService>().SendLoadingStartedStat();
        sceneLoaderProgressBarController.StartProgress(OnLoadingFinished);
    }

    private void OnLoadingFinished()
    {
        Reach(1);
        var seconds = _container.Resolve<ITimeProvider>().AppRunTime;
        _container.Resolve<AppCycleAnalyticsService>().SendLoadingFinishedStat(seconds);
        _container.Resolve<GameMetricsTrackService>().TrackClientLoadingFinishedMetric(seconds);
        _managersSceneLoadOp!.HoldsActivation = false;
    }

    private static void SaveDelayedChanges()
    {
        BaseData.DeferStoreFlush = false;
        LegacyKeyValueStore.Save();
    }
}
