/*
 * Binds the super booster's asset, achievement and analytics services as single instances under
 * their interfaces, the last one also under its own class.
 */
namespace Nelvora.Game.LevelScreens.SuperBoosters;

[RootInstaller]
public sealed class SuperBoosterScreensInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<SuperBoosterAssetService>().AsInterfaces().Single();
        container.Bind<SuperBoosterAreYouSureAchievement>().AsInterfaces().Single();
        container.Bind<SuperBoosterAnalyticsService>().AsInterfaces().AsSelf().Single();
    }
}
