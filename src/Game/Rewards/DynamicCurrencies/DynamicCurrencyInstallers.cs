/*
 * Two root installers, one for the stored balances, under their class as well as their interfaces,
 * and one for the state service, under its interfaces only.
 */
using Nelvora.Engine.Containers;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.Nelvora.States;

namespace Modules.Reward.Scripts;

[RootInstaller]
public sealed class DynamicCurrencyInstaller : IInstaller
{
    public void InstallBindings(Container container) => container.Bind<DynamicCurrencyBalanceData>().AsInterfaces().AsSelf().Single();
}

[RootInstaller]
public sealed class DynamicBalanceInstaller : IInstaller
{
    public void InstallBindings(Container container) => container.Bind<DynamicCurrencyStateService>().AsInterfaces().Single();
}
