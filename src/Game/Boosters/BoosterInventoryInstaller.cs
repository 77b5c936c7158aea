/*
 * Registers the booster services as single instances, bound to their interfaces and, where a
 * constructor such as BoosterManager's asks for the class, to themselves.
 */
using Data.DataBaseNS;

namespace Nelvora.Game.Boosters;

[RootInstaller]
public sealed class BoosterInventoryInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<BoosterDataModelSaveLoad>().AsInterfaces().Single();
        // The handlers aren't bound here, as this service creates one for each booster type
        // itself.
        container.Bind<BoosterInventoryService>().AsInterfaces().Single();
        container.Bind<BoosterTutorialTriggerService>().AsInterfaces().Single();
        container.Bind<BoosterButtonPositionService>().AsInterfaces().Single();
        container.Bind<BoosterInputService>().AsInterfaces().AsSelf().Single();
        container.Bind<BoosterLevelRecoveryHandler>().AsInterfaces().Single();
        container.Bind<SpentInLevel>().AsInterfaces().Single();
        container.Bind<BoosterManagerStats>().AsInterfaces().AsSelf().Single();
        container.Bind<BoosterManager>().Single();
        container.Bind<BoosterInventoryAnalyticsService>().AsInterfaces().Single();
    }
}
