/*
 * Binds the services of the daily puzzle in the container, each with a single shared instance.
 * Most are reached by their interfaces, while the controller and the reward service can also be
 * asked for by their own type.
 */
using Quillfen.Nelvora.Configuration;

namespace Quillfen.Nelvora.DailyPuzzle.Runtime;

[RootInstaller]
public sealed class DailyPuzzleInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.BindInstance(new DailyPuzzleVisualConfig());
        container.Bind<DailyPuzzleLiveOpRegistry>().AsInterfaces().Single();
        container.Bind<DailyPuzzleStateService>().AsInterfaces().Single();
        container.Bind<DailyPuzzleController>().AsInterfaces().AsSelf().Single();
        container.Bind<DailyPuzzleRewardService>().AsInterfaces().AsSelf().Single();
        container.Bind<DailyPuzzleMetricsService>().AsInterfaces().Single();
        container.Bind<DailyPuzzleAnalyticsService>().AsInterfaces().Single();
        // Uses the existing static Instance, so injected users and static callers work on the same
        // data.
        container.BindMethod(static _ => DailyPuzzleFtueData.Instance)
            .As<IDailyPuzzleFtueDataProvider>()
            .As<IConfigurationHolder>()
            .AsSelf()
            .Single();
    }
}
