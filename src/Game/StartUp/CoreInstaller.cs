/*
 * Registers the random number handler, the seed configurator, the watchdog and the frame rate
 * tracker; the seed configurator and the watchdog are eager, so they don't wait for a first
 * request.
 */
using Nelvora.Game.Diagnostics;
using Nelvora.Game.GameLoop.Randomness;

namespace Nelvora.Game.StartUp;

[RootInstaller]
public sealed class CoreInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<RandomNumberHandler>().As<IRandomNumberHandler>();
        container.Bind<SeedConfiguratorService>().AsInterfaces().Single().Eager();
        container.Bind<AnrWatchdogService>().As<IService>().Single().Eager();
        container.Bind<AnalyticsFpsTracker>().AsInterfaces().Single();
    }
}
