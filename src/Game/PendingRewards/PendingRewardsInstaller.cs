namespace Quillfen.Nelvora.PendingRewards.Runtime;

/// <summary>
/// Binds the services that bring rewards from the backend to the player. An installer of the same name in RewardsInstallers.cs binds those that
/// remember which rewards the player already has.
/// </summary>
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
