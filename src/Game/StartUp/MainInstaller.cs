/*
 * Registers the main thread dispatcher, logging, time, error reporting, metrics and the update
 * runner. Services bound as IService can be gathered under that one interface, and those marked
 * Eager are built without waiting for a request. The logger is the exception to plain binding:
 * CreateLogger assembles it by hand.
 */
using Core;
using Core.MetricsNS;
using FeatureToggles.Runtime;
using Nelvora.Core.Contracts;
using Nelvora.Core.Logging;
using Nelvora.Core.Threading;
using Nelvora.Core.Ticking;
using Nelvora.Game.Analytics;
using Nelvora.Game.Analytics.Errors;
using Nelvora.Game.Diagnostics;
using Nelvora.Game.Outside;
using Quillfen.Nelvora.Network;
using Quillfen.Nelvora.OfflineMode;
using Quillfen.Nelvora.Promotions.Runtime;

namespace Nelvora.Game.StartUp;

/// <summary>Time, logging and the main thread.</summary>
[RootInstaller]
public sealed class MainInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<TickableMainThreadDispatcher>().AsInterfaces().AsSelf().Single().Eager();
        container.Bind<LogCacheService>().AsInterfaces().AsSelf().Single();
        container.Bind<LogCacheFlushHandler>().As<IService>().Single().Eager();
        container.BindMethod(CreateLogger).As<ILogger>().Single();
        container.Bind<DefaultTimeProvider>().As<ITimeProvider>().As<IService>().Single().Eager();
        // Bound by the handler interface, so code that works through response headers finds it
        // without knowing the class.
        container.Bind<TimeHeaderHandler>().As<IResponseHeaderHandler>();
        container.Bind<UpdateRunner>().AsInterfaces().AsSelf().Single().Eager();
        container.Bind<PromotionPopupOrderController>().AsInterfaces().AsSelf().Single();
        container.Bind<RemoteContentLogListener>().AsInterfaces().Single();
        container.Bind<OutsideServices>().As<IService>().AsSelf().Single();
        container.Bind<Crashlytics>().Single();
        container.Bind<ErrorReporter>().Single();
        container.Bind<ErrorReporterService>().AsInterfaces().Single();
        container.Bind<MetricsTrackerManager>().AsInterfaces().AsSelf().Single();
        container.Bind<MetricsReporter>().As<IMetricsReporter>().Single();
        container.Bind<GameMetricsTrackService>().Single();
    }

    /// <summary>
    /// Only the configuration defaults are resolved at once. The error reporter and the log cache
    /// are wrapped in delegates, so they may depend on the logger themselves without a circle while
    /// it is being built. The offline service is fetched with TryResolve, so a missing binding
    /// gives null and not an exception.
    /// </summary>
    private static QuillfenLogger CreateLogger(Container container) => new(
        container.Resolve<IConfigDefaultsService>(),
        new(() => container.Resolve<IErrorReporterService>()),
        new(() => container.Resolve<ILogCacheService>()),
        () => container.TryResolve<IOfflineService>());
}
