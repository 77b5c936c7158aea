/*
 * Binds the analytics services and trackers, each as a single instance, with level analytics in an
 * installer of its own.
 */
using Core.Analytics;
using Modules.Core.Scripts.Stats;
using Modules.Level.Scripts.Stats;

namespace Nelvora.Game.Analytics;

[RootInstaller]
public sealed class AnalyticsInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        // Bound as itself besides its interfaces, because some classes, such as the win screen's
        // video button, ask for the class directly.
        container.Bind<AppCycleAnalyticsService>().AsInterfaces().AsSelf().Single();
        container.Bind<MarketingAnalyticsService>().Single();
        container.Bind<WonLevelKeys>().AsInterfaces().AsSelf().Single();
        container.Bind<GameAnalyticsService>().AsInterfaces().AsSelf().Single();
        container.Bind<CrashlyticsCustomKeySetter>().AsInterfaces().Single();
        container.Bind<SetFirebaseUserIdPropertyCommand>().AsInterfaces().AsSelf().Single();
        container.Bind<SessionTracker>().AsInterfaces().Single();
        // Marked eager, unlike the other bindings here, so its creation isn't left to the first
        // request.
        container.Bind<SessionDurationTracker>().AsInterfaces().Single().Eager();
    }
}

[RootInstaller]
public sealed class LevelAnalyticsInstaller : IInstaller
{
    public void InstallBindings(Container container) => container.Bind<LevelAnalyticsService>().AsInterfaces().AsSelf().Single();
}
