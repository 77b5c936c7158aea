/*
 * Builds the container for the level tests from the installers of the game, with fakes for
 * content, assets and the backend connection. The constructor binds everything and then switches
 * on the named toggles; the tests resolve what they need and drive it with Host. Fakes bound as a
 * single instance under their own type too can be resolved by a test to change or inspect what the
 * services use. Dispose takes things down in the reverse direction, from services to folder.
 */
using Core;
using Core.Analytics;
using Core.BackendEnvironments;
using Core.Data.Runtime;
using FeatureToggles.Runtime;
using Levels;
using Levels.FileSource;
using Modules.HoleGame.Runtime.Interfaces;
using Modules.HoleGame.Runtime.Serialization;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Storage;
using Nelvora.Game.Analytics;
using Nelvora.Game.GameLoop;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.Levels;
using Nelvora.Game.Masters;
using Nelvora.Game.Outside;
using Nelvora.Game.StartUp;
using Nelvora.Game.Tests.Screens;
using Network.Migration;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.Login;
using Quillfen.Nelvora.Network;
using Quillfen.Nelvora.OfflineMode;
using RealtimeNotification.Runtime.Channel;
using RealtimeNotification.Runtime.WebsocketRequests;

namespace Nelvora.Game.Tests.Levels;

/// <summary>The level services as the game binds them, with their own folder.</summary>
internal sealed class LevelsFixture : IDisposable
{
    /// <summary>
    /// Each fixture gets a new folder, so saved data cannot leak from one test into another.
    /// </summary>
    private readonly string _folder = Directory.CreateTempSubdirectory("levels").FullName;

    /// <summary>
    /// Takes the names of the toggles to switch on. A name given twice throws, because the names
    /// become dictionary keys.
    /// </summary>
    public LevelsFixture(params string[] toggles)
    {
        // The folder is set before anything is resolved, so that services reading or writing files
        // find it in place.
        Host.Part<GameFolders>().Use(_folder);
        Container.BindInstance<ILogger>(Logger);
        Container.Bind<ConfigDefaultsService>().As<IConfigDefaultsService>().Single();
        Container.Bind<DefaultTimeProvider>().As<ITimeProvider>().Single();
        Container.Bind<GameShutdownCancellationTokenProvider>().AsInterfaces().Single();
        Container.Bind<FullShelves>().AsInterfaces().Single();
        Container.Bind<NoLevelRecovery>().AsInterfaces().Single();
        Container.Bind<TimeBaseLevelDataController>().AsInterfaces().Single();
        Container.Bind<DataModelDirtyObserver>().AsInterfaces().Single();
        Container.Bind<OutsideServices>().AsInterfaces().AsSelf().Single();
        Container.Bind<OutsideSender>().AsInterfaces();
        Container.Bind<EventMaker>().Single();
        new FoundationInstaller().InstallBindings(Container);
        new AssetManagerInstaller().InstallBindings(Container);
        Container.Bind<RegularLevels>().AsInterfaces().Single();
        new GameStateInstaller().InstallBindings(Container);
        new LevelAnalyticsInstaller().InstallBindings(Container);
        Container.Bind<BackendEnvironmentService>().AsInterfaces().Single();
        Container.BindMethod(static _ => new BackendEnvironmentModel()).Single();
        new NetworkInstaller().InstallBindings(Container);
        new NetworkMigrationInstaller().InstallBindings(Container);
        new OfflineInstaller().InstallBindings(Container);
        Container.BindIdle<IOfflineModeDynamicCurrencyService>();
        Container.Bind<DeviceSecrets>().Single();
        // AsSelf together with Single lets a test read Sent on the same instance that the services
        // send through.
        Container.Bind<FakeLine>().AsInterfaces().AsSelf().Single();
        Container.Bind<NoSuperBooster>().AsInterfaces().Single();
        // Shared in the same way, so that setting IsAlreadyEnteredEGT in a test reaches the
        // services.
        Container.Bind<EndlessLevels>().AsInterfaces().AsSelf().Single();
        new LevelsInstaller().InstallBindings(Container);
        // This resolves a service, so it comes after all bindings are made.
        Container.Resolve<IConfigDefaultsService>().Init(toggles.ToDictionary(static name => name, static _ => true), []);
    }

    public GameHost Host { get; } = new();
    public Container Container { get; } = new();
    public FakeLogger Logger { get; } = new();
    /// <summary>
    /// Resolved at each access instead of in the constructor, so a test can prepare PlayerData and
    /// the cached state before the service is first needed.
    /// </summary>
    public LevelService Levels => Container.Resolve<LevelService>();
    public INelvoMasterProgressService Masters => Container.Resolve<INelvoMasterProgressService>();

    public void Dispose()
    {
        // Services are stopped while the container and the host still work, since Finish needs the
        // host to run. The folder is deleted last, when nothing should be using its files any
        // more.
        Levels.Deinitialize();
        Host.Finish(Container.Resolve<LevelProgressService>().DeinitializeAsync());
        Container.Dispose();
        Host.Dispose();
        TemporaryFolder.Delete(_folder);
    }
}

/// <summary>There are no levels after the regular ones, unless the player is among the masters.</summary>
internal sealed class EndlessLevels : IContentBlockService, IContentPacksDataController
{
    /// <summary>
    /// Follows the flag below, so one assignment in a test both ends the regular content and enters
    /// the masters.
    /// </summary>
    public bool IsEndOfContent => IsAlreadyEnteredEGT;
    public bool IsEligibleToEnterEGT => false;
    public bool IsAlreadyEnteredEGT { get; set; }
    /// <summary>
    /// The largest int keeps every progress a test may choose far from the end of the content.
    /// </summary>
    public int LevelsRemainingUntilEGT => int.MaxValue;
    public CollectionScreenContentPackData? CurrentBlock => null;
    public int MaxContentPackLevel => int.MaxValue;
    public int MaxLevelInVersion => int.MaxValue;
    public bool ThereIsFutureContent => true;
    public List<CollectionScreenContentPackData> ContentPacksConfig => [];
    public List<CollectionScreenContentPackData> AvailableBlocks => [];
    public int GetPackUnlockLevel(string contentName) => 0;
    /// <summary>
    /// Entering and quitting do nothing, so only the test decides about IsAlreadyEnteredEGT.
    /// </summary>
    public void EnterEGT() { }
    public void TryQuitEGT() { }
}

/// <summary>All assets of all levels are available.</summary>
internal sealed class FullShelves : ILevelContent, IHoleGameAssetsPreloadService
{
    public bool IsAssetsValid(string id) => true;
    public bool HasSurfaceMaterial(string? surfaceMaterialId) => true;
    /// <summary>
    /// A fixed answer in place of a random one keeps the results repeatable.
    /// </summary>
    public string? GetRandomSurfaceMaterialId() => "grass";
    /// <summary>
    /// Reports success at once without looking at the layouts, of which some may be null, so a
    /// failed download in a test comes from the levels and not from their assets.
    /// </summary>
    public Task<bool> PreloadLevelsAsync(Dictionary<int, HoleGameBoardLayoutData?> levels, CancellationToken cancellationToken) =>
        Task.FromResult(true);
    public Task<bool> PreloadLevelRecoveryLevel(int levelId, HoleGameBoardLayoutData layout, CancellationToken cancellationToken) =>
        Task.FromResult(true);
    public Task<bool> DownloadLevelsDependencies(Dictionary<int, HoleGameBoardLayoutData?> levels, CancellationToken cancellationToken) =>
        Task.FromResult(true);
    public Task PreLoadStartupItems() => Task.CompletedTask;
    public bool IsAssetLoading(string id) => false;
    public bool IsItemVersionSupported(string itemId) => true;
}

/// <summary>Records the messages to the backend, which never answers.</summary>
internal sealed class FakeLine : IWebSocketChannelService, IWebsocketRequestService
{
    public List<(string Topic, string Action, object? Payload)> Sent { get; } = [];

    /// <summary>
    /// The handler is dropped, so a test that needs a message from the backend calls the handler of
    /// the service directly.
    /// </summary>
    public void Subscribe<T>(string topic, Action<T>? messageReceiverAction) { }
    public void Unsubscribe<T>(string topic, Action<T>? messageReceiverAction) { }
    public List<T?> GetUnhandledMessagesByTopic<T>(string topic) => [];
    public void Send(string topic, string action, object? payload) => Sent.Add((topic, action, payload));
    /// <summary>
    /// Recorded like a plain message; the extra data is not kept.
    /// </summary>
    public void SendWithExtraData(string topic, string action, object? payload, Dictionary<string, string> extraData) => Send(topic, action, payload);

    /// <summary>
    /// Fails immediately with a timeout result instead of waiting or retrying, and adds nothing to
    /// Sent.
    /// </summary>
    public Task<WebsocketRequestResult<T>> Request<T>(string topic, string action, object? payload, float timeout = 5, int retryCount = 3) =>
        Task.FromResult(new WebsocketRequestResult<T>(false, default, "timeout", "timeout"));
}

/// <summary>
/// Gives out level texts from a function of the index, where null means that there is no such
/// level.
/// </summary>
internal sealed class FakeLevels(Func<int, string?> text) : ILevelFileSource
{
    /// <summary>
    /// Keeps the order of the requests and also repeated ones, so tests can count them.
    /// </summary>
    public List<int> Asked { get; } = [];
    public string? GetLevelAssetPath(int index) => index < 0 ? null : $"somewhere/Level_{index}.json";

    public async Task<string?> GetLevel(int index)
    {
        // Recorded before the wait, so the list shows when a level was requested, not when it
        // arrived. The wait of one frame leaves time for requests to overlap.
        Asked.Add(index);
        await Wait.NextFrame();
        return text(index);
    }
}
