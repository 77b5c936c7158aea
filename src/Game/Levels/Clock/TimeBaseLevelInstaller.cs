/*
 * Binds the clock's services in the container, so that level code gets them by interface.
 */
namespace Nelvora.Game.Levels;

[RootInstaller]
public sealed class TimeBaseLevelInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<TimeBaseLevelService>().AsInterfaces().Single();
        container.Bind<TimeBaseLevelRecoveryStateHandler>().AsInterfaces().Single();
        container.Bind<TimeBaseLevelViewProvider>().AsInterfaces().Single();
        // Single matters here: the remaining time and the loaded limits live in this object's
        // fields, and a second one would have its own.
        container.Bind<TimeBaseLevelDataController>().AsInterfaces().Single();
        container.Bind<TimeBaseLevelTimerController>().AsInterfaces().Single();
        container.Bind<TimeBaseLevelPauseController>().AsInterfaces().Single();
        container.Bind<TimeBaseLevelActivationProvider>().AsInterfaces().Single();
        container.Bind<LevelRaycastDetectorProvider>().AsInterfaces().Single();
    }
}
