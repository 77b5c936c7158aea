/*
 * Binds the dynamic currency state service and the reward level flow, each as a single instance
 * behind its interfaces.
 */
using Modules.Reward.Scripts.LevelFlow;
using Quillfen.Nelvora.States;

namespace Modules.Reward.Scripts;

[RootInstaller]
public sealed class DynamicBalanceInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<DynamicCurrencyStateService>().AsInterfaces().Single();
        container.Bind<GenericRewardLevelFlow>().AsInterfaces().Single();
    }
}
