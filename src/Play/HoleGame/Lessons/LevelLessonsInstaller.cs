/*
 * Binds one instance each of the flow service, under its own type, and of the flow controller and
 * the analytics service, under their interfaces.
 */
using Modules.Analytics.Scripts.Services;
using Modules.HoleGame.Runtime.Tutorials;

namespace NewBoardEngine.Blockers;

/// <summary>Installs the lessons about how levels are played.</summary>
[RootInstaller]
public sealed class LevelLessonsInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<HoleGameLevelTutorialFlowService>().Single();
        container.Bind<HoleGameLevelTutorialFlowController>().AsInterfaces().Single();
        container.Bind<FtueAnalyticsService>().AsInterfaces().Single();
    }
}
