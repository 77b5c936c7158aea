/*
 * Builds a root container on its own game host, then loads the data models and initializes the
 * services, all within the constructor, so a test can resolve them with Get at once. Complete and
 * Until run the host's frames while they wait, so tests hand their tasks to these instead of
 * blocking. Dispose ends the services while container and host still exist.
 */
using Core.BackendEnvironments;
using Core.Data.Runtime;
using Core.QZCore.Analytics.AnalyticsWrapper;
using FeatureToggles.Runtime;
using Nelvora.Core.Files;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Storage;
using Nelvora.Game.Analytics;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Settings.Consent;
using Nelvora.Game.StartUp;
using Quillfen.Nelvora.Login;
using Quillfen.Nelvora.Network;
using Quillfen.Nelvora.OfflineMode;
using RealtimeNotification.Runtime;

namespace Nelvora.Tests;

/// <summary>The game's network services with their own data folder, as in one run of the game.</summary>
public sealed class NetworkFixture : IDisposable
{
    private readonly RootContext _root;

    public NetworkFixture(
        Uri backend, string folder, Dictionary<string, bool>? toggles = null,
        Dictionary<string, string?>? defaults = null, params IInstaller[] more)
    {
        FrameTime.Current.Follow(Host);
        Host.Failed += Log.Exception;
        // Folder and address are set before the installers run and the models load, so that both
        // are in place for them.
        Host.Part<GameFolders>().Use(folder);
        Host.Part<BackendAddress>().Url = backend;
        _root = new RootContext(Host);
        IInstaller[] always =
        [
            new FoundationInstaller(), new FeatureTogglesInstaller(), new MainInstaller(), new CommandsInstaller(), new NetworkInstaller(),
            new global::Network.Migration.NetworkMigrationInstaller(), new OfflineInstaller(), new LoginInstaller(), new WebSocketInstaller(),
            new OfflineModeAnalyticsInstaller(), new EventsInstaller(), new DataModelInstaller(), new OneTrustServiceInstaller(),
        ];
        // DistinctBy keeps the first installer of each type, and the caller's come first. A
        // MainInstaller in "more" therefore replaces the one above, while its other types are
        // simply added.
        _root.AddInstallers(more.Concat(always).DistinctBy(static installer => installer.GetType()).Append(new Rest()));
        _root.Run(Host.World);
        Get<IConfigDefaultsService>().Init(toggles, defaults);
        // The models finish loading before any service starts to initialize.
        Complete(Task.WhenAll(_root.Container.ResolveAll<IDataModel>().Select(static model => model.Load())));
        Complete(Task.WhenAll(_root.Container.ResolveAll<IService>().Select(service => service.InitializeAsync())));
        Get<IWritableUserInfo>().NelvoId = "nelvo";
    }

    public GameHost Host { get; } = new();

    public T Get<T>() where T : class => _root.Container.Resolve<T>();

    /// <summary>Runs frames until the task has ended.</summary>
    public T Complete<T>(Task<T> work)
    {
        Complete((Task)work);
        return work.GetAwaiter().GetResult();
    }

    public void Complete(Task work)
    {
        Until(() => work.IsCompleted);
        // The task has ended, so this doesn't block. It throws the task's own exception, so a
        // failed task fails the test.
        work.GetAwaiter().GetResult();
    }

    public void Until(Func<bool> condition) => Host.WaitFor(condition);

    public void Dispose()
    {
        // Needs running frames and a live container, so it comes before both are disposed.
        Complete(Task.WhenAll(_root.Container.ResolveAll<IService>().Select(service => service.DeinitializeAsync())));
        _root.Dispose();
        Host.Dispose();
        FileSystemUtility.Settle().GetAwaiter().GetResult();
    }

    /// <summary>What the rest of the game would bind.</summary>
    private sealed class Rest : IInstaller
    {
        public void InstallBindings(Container container)
        {
            container.BindIdle<IOfflineModeDynamicCurrencyService>();
            container.BindIdle<IAnalyticsEventDecorator>();
            container.BindIdle<IGameStateManager>();
            container.BindIdle<IAppsFlyerAttributionProvider>();
        }
    }
}
