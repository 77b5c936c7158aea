/*
 * Checks that the bindings of the screens' installers fit together. What the services need from
 * outside is bound first as ready instances, then six installers add their bindings to the same
 * container, and at last the services are resolved. Resolving is the real test, since a dependency
 * that can't be met shows only when something asks for it.
 */
using FeatureToggles.Runtime;
using Modules.UI.DynamicPopupModule.Scripts.Service;
using Nelvora.Engine.Hosting;
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Registry;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.AssetManagement.Providers;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Tooltip.Runtime;
using Quillfen.Nelvora.UI.Runtime;
using RemoteContent;
using UI.PopUpNs;

namespace Nelvora.Game.Tests.Screens;

public class InstallersTests
{
    [Fact]
    public void TheContainerMakesEveryServiceOfTheScreens()
    {
        using var host = new GameHost();
        // Declared after the host and therefore disposed before it, while the host still exists.
        using var container = new Container();
        container.BindInstance<ILogger>(new FakeLogger());
        container.BindInstance<IMetricsReporter>(new FakeMetrics());
        container.BindInstance<IConfigDefaultsService>(new FakeToggles());
        container.BindInstance<IGameMoment>(new LobbyMoment());
        container.BindInstance<IAssetsBackendConfiguration>(new NoBackend());
        container.BindInstance<IRemoteContentLogger>(new SilentDownloads());
        foreach (var installer in (IInstaller[])[
            new AssetManagerInstaller(), new PopupServiceInstaller(), new LegacyPopUpInstaller(),
            new UIContainerInstaller(), new TooltipInstaller(), new WidgetsInstaller()])
            installer.InstallBindings(container);
        Assert.NotNull(container.Resolve<TimeCountersHandler>());
        Assert.NotNull(container.Resolve<AssetWarmup>());
        Assert.NotNull(container.Resolve<IUIContainerService>());
        // Two requests must give one instance, so that all who ask share the same popups.
        Assert.Same(container.Resolve<IPopupService>(), container.Resolve<IPopupService>());
        // The sequences are compared in order and by exact type. A service that is added, missing,
        // moved or replaced by a subclass fails here, so a new IService binding in these
        // installers needs a place in this list.
        Assert.Equal(
            [typeof(RemoteContentAssetsService), typeof(ResourcesAssetsService), typeof(LegacyPopUpsProvider), typeof(TooltipService)],
            container.ResolveAll<IService>().Select(service => service.GetType()));
        // The result is dropped: it only matters that the loader can be made.
        container.Resolve<UILoader>();
        // The container fills an object here that it didn't create itself, so the dependencies of
        // UIContainer are checked as well.
        container.Inject(new UIContainer());
    }

    /// <summary>
    /// Both URLs are the same and point at the local machine, so a request made by mistake wouldn't
    /// leave it.
    /// </summary>
    private sealed class NoBackend : IAssetsBackendConfiguration
    {
        public string LegacyStaticUrl => StaticContentUrl;
        public string StaticContentUrl => "http://127.0.0.1:1/";
    }

    /// <summary>
    /// Meets the dependency and nothing more: downloads and loads are reported to empty methods,
    /// and the test asserts nothing about them.
    /// </summary>
    private sealed class SilentDownloads : IRemoteContentLogger
    {
        public void OnBundleDownloadStart(string url, string bundleName, long sizeInBytes, int retryCount, bool isLoadedFromCache) { }
        public void OnBundleDownloadFinished(
            string url, string bundleName, long sizeInBytes, int retryCount,
            DateTime startTime, float startTimeInSeconds, bool isLoadedFromCache)
        { }
        public void OnBundleDownloadFailed(
            string url, string bundleName, long sizeInBytes, long bytesDownloaded, int retryCount,
            DateTime startTime, float startTimeInSeconds, string errorMessage, bool isLoadedFromCache)
        { }
        public void OnBundleLoadStarted(string url, string bundleName, long sizeInBytes) { }
        public void OnBundleLoadFinished(string url, string bundleName, long sizeInBytes) { }
        public void OnBundleLoadFailed(string url, string bundleName, long sizeInBytes, string errorMessage) { }
    }
}
