using System.Diagnostics;
using Core.FirebaseProvider;
using Core.GameLoop;
using Core.MetricsNS;
using Data.DataBaseNS;
using FeatureToggles.Runtime;
using Nelvora.Core.Devices;
using Nelvora.Core.Foundation;
using Nelvora.Game.Ads;
using Nelvora.Game.Outside;
using Nelvora.Game.Reports;
using Nelvora.Game.StartUp.Sdks;
using Quillfen.Nelvora.Configuration;
using Quillfen.Nelvora.OfflineMode;

namespace Quillfen.Nelvora.Startup;

/// <summary>
/// Starts the services of other companies one after another, with pauses between them, so that the game keeps running smoothly. Two start before the
/// player's data is loaded, the rest when the lobby opens. None of them can stop the start.
/// </summary>
public sealed class StaggeredSDKInitializer(
    GameMetricsTrackService metrics, ILogger logger, IConfigDefaultsService configDefaultsService,
    IOfflineService offlineService, ConfigurationService configurationService, ILevelPlayService levelPlayService,
    FirebaseInitializer firebaseInitializer, IFirebaseInstanceProvider firebaseInstanceProvider, KVTAds ads,
    IAppsFlyerService appsFlyerService, FacebookInitializer facebookInitializer, IOneSignalService oneSignalService)
{
    private const string LogTag = "sdk-init";
    private const int Gap = 2, AttributionTimeoutMs = 2500;
    private const double PauseOnWeakDevices = 3, Pause = 0.2;

    private ConfigInitializer? _configInitializer;

    private bool SkipAdQualityToWeakDevices => configDefaultsService.GetToggle("skip-ad-quality-to-weak-devices");

    public Task InitializeCriticalBeforeLoading(ConfigInitializer configInitializer, CancellationToken token) =>
        Critical(configInitializer, "AppsFlyer", () => InitializeAppsFlyer(token), "Initialization of SDKs failed", token);

    public Task InitializeCriticalAfterLoading(ConfigInitializer configInitializer, CancellationToken token) =>
        Critical(configInitializer, "Firebase", InitializeFirebase, "Critical SDK initialization failed", token);

    public void InitializeNonCriticalBackground(CancellationToken token) => Guard("Non-critical SDK initialization failed", async () =>
    {
        await Wait.Frames(Gap, token);
        await Start("OneSignal", InitializeOneSignal);
        await Wait.Frames(Gap, token);
        await Start("Facebook", () => InitializeFacebook(token));
        var isWeakDevice = SystemInfoUtilities.IsWeakDevice();
        await Wait.Seconds(isWeakDevice ? PauseOnWeakDevices : Pause, token);
        await Start("AppLovin", () => InitializeAppLovin(token));
        if (isWeakDevice && SkipAdQualityToWeakDevices)
            return;
        await Wait.Frames(Gap, token);
        await Start("AdQuality", () => InitializeAdQuality(token), "IronSource Ad Quality");
    }).Forget();

    private Task Critical(ConfigInitializer configInitializer, string name, Func<Task> start, string failure, CancellationToken token) =>
        Guard(failure, async () =>
        {
            _configInitializer = configInitializer;
            await Wait.NextFrame(token);
            await Start(name, start);
            await Wait.Frames(Gap, token);
        });

    /// <summary>If one service fails, the next one still starts.</summary>
    private Task Start(string sdkName, Func<Task> start, string? calledInErrors = null) =>
        RunWithTimeTracking(Guard($"{calledInErrors ?? sdkName} initialization failed", start), sdkName);

    private async Task RunWithTimeTracking(Task task, string sdkName)
    {
        var startedAt = Stopwatch.GetTimestamp();
        try
        {
            await task;
        }
        finally
        {
            metrics.TrackSdkInitializedTime((long)Stopwatch.GetElapsedTime(startedAt).TotalMilliseconds, sdkName);
        }
    }

    private async Task Guard(string failure, Func<Task> work)
    {
        try
        {
            await work();
        }
        catch (Exception error)
        {
            // Cancelled starts are logged, too: the game begins anew then, and the log shows what is missing. A player who closes
            // the game this early hasn't met an error.
            if (!GameHost.Current.IsQuitting)
                logger.Error($"{failure}: {error}", LogTag);
        }
    }

    private async Task InitializeAppsFlyer(CancellationToken token)
    {
        appsFlyerService.Initialize(isTrackingAuthorized: true);
        await Wait.NextFrame(token);
        if (configurationService.ClientConfigData?.SendAppsFlyerParametersToBe == true)
            await appsFlyerService.WaitForAttributionDataAsync(AttributionTimeoutMs);
    }

    /// <summary>
    /// The older models learn of the configuration that ships with the game after each update, and of later values whenever there are any.
    /// </summary>
    private async Task InitializeFirebase()
    {
        _configInitializer!.InitializeLocalConfig();
        var isApplied = await firebaseInitializer.InitializeAsync() || offlineService.IsOffline;
        if (isApplied)
            _configInitializer.UpdateConfigDictionaryUsingFetchedRemoteData(firebaseInstanceProvider.FirebaseRemoteConfig);
        if (!isApplied && !LegacyKeyValueStore.GetBool(ConfigInitializer.IsFirstOpenKey, true) && PlayerData.Version == EngineApplication.Version)
            return;
        _configInitializer.UpdateLocalConfigDatasUsingConfigDictionary();
        PlayerData.UpdateClientVersion();
    }

    private Task InitializeOneSignal()
    {
        oneSignalService.Initialize();
        return Task.CompletedTask;
    }

    private Task InitializeFacebook(CancellationToken token) => facebookInitializer.InitAsync(token);
    private Task InitializeAppLovin(CancellationToken token) => ads.InitAsync(token);
    private Task InitializeAdQuality(CancellationToken token) => levelPlayService.InitializeAdQualityAsync(token);
}
