using FeatureToggles.Runtime;
using Modules.UI.DynamicPopupModule.Scripts.Service;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Hosting;
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Registry;
using Quillfen.Nelvora.AssetManagement.Providers;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Tooltip.Runtime;
using Quillfen.Nelvora.UI.Runtime;
using UI.PopUpNs;

namespace Nelvora.Game.Tests.Screens;

public class InstallersTests
{
    [Fact]
    public void TheContainerMakesEveryServiceOfTheScreens()
    {
        using var host = new GameHost();
        using var container = new Container();
        container.BindInstance<ILogger>(new FakeLogger());
        container.BindInstance<IMetricsReporter>(new FakeMetrics());
        container.BindInstance<IConfigDefaultsService>(new FakeToggles());
        foreach (var installer in (IInstaller[])[new AssetManagerInstaller(), new PopupServiceInstaller(), new LegacyPopUpInstaller(), new UIContainerInstaller(), new TooltipInstaller(), new WidgetsInstaller()])
            installer.InstallBindings(container);
        Assert.NotNull(container.Resolve<TimeCountersHandler>());
        Assert.NotNull(container.Resolve<AssetWarmup>());
        Assert.NotNull(container.Resolve<IUIContainerService>());
        Assert.Same(container.Resolve<IPopupService>(), container.Resolve<IPopupService>());
        Assert.Equal([typeof(ResourcesAssetsService), typeof(LegacyPopUpsProvider), typeof(TooltipService)], container.ResolveAll<IService>().Select(service => service.GetType()));
        container.Resolve<UILoader>();
        container.Inject(new UIContainer());
    }
}
