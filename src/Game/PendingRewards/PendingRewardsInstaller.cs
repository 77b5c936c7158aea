using Nelvora.Engine.Containers;

namespace Quillfen.Nelvora.PendingRewards.Runtime;

/// <summary>The way from the backend to the player. What remembers those that he has stands in a namesake, in RewardsInstallers.cs.</summary>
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
