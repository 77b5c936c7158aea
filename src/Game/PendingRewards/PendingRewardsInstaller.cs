using Nelvora.Engine.Containers;

namespace Quillfen.Nelvora.PendingRewards.Runtime;

[RootInstaller]
public sealed class PendingRewardsInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<AccumulatedRewardsService>().AsInterfaces().Single();
        container.Bind<RewardsRequestHandler>().AsInterfaces().Single();
        container.Bind<PendingRewardsServerState>().AsInterfaces().Single();
    }
}
