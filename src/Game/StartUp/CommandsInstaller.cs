/*
 * Registers the services for backend environment, reachability, online-only mode, conversion,
 * analytics and remote localization with the root container. Since the lines also set the starting
 * order, moving one changes when its service starts, not only where it is listed.
 */
using Core.BackendEnvironments;
using Core.Bootstrap;
using Modules.OnlineOnlyMode;
using Modules.OnlineOnlyMode.Service;
using Nelvora.Core.StartUp;
using Nelvora.Game.Analytics;
using Nelvora.Game.Presentation.Localization;

namespace Nelvora.Game.StartUp;

/// <summary>The services that the start-up commands and older code rely on. Their order is the order in which they start.</summary>
[RootInstaller]
public sealed class CommandsInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.BindUnderSharedNelvoraRoot<ServiceLocatorBootstrapper>().Single();
        // The model comes from a plain constructor call, so nothing is injected into it.
        container.BindMethod(static _ => new BackendEnvironmentModel()).Single();
        container.Bind<BackendEnvironmentService>().AsInterfaces().AsSelf().Single();
        container.Bind<InternetReachabilityCheckStrategyFactory>().Single();
        // Bound by its interfaces alone: code that asks for the class itself won't find it.
        container.Bind<InternetReachabilityService>().AsInterfaces().Single().Eager();
        container.Bind<OnlineOnlyConfigDataSaveLoad>().AsInterfaces().Single();
        container.Bind<ConnectionCheckService>().AsInterfaces().AsSelf().Single().Eager();
        container.Bind<ConversionService>().As<IConversionService>().Single();
        container.Bind<KVTAnalytics>().AsInterfaces().AsSelf().Single();
        container.Bind<RemoteLocalizationService>().As<IRemoteLocalizationService>().Single();
    }
}
