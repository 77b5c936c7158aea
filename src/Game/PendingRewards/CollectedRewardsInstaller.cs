/*
 * Tells the container which classes serve the showing, claiming and tracking of collected rewards.
 * Bindings are only declared here, and consumers reach nearly all of them through their
 * interfaces.
 */
using Quillfen.Nelvora.MassComp.Runtime;

namespace Quillfen.Nelvora.CollectedRewards.Runtime;

[RootInstaller]
public sealed class CollectedRewardsInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<AccumulatedRewardsViewHandler>().AsInterfaces().Single();
        container.Bind<CollectedAccumulatedRewardsService>().AsInterfaces().Single();
        container.Bind<GenericRewardsDataFlowHandler>().AsInterfaces().Single();
        container.Bind<ChestClaimStrategyFactory>().AsInterfaces().Single();
        container.Bind<PostClaimRewardsService>().AsInterfaces().Single();
        // Bound without AsInterfaces, so it has to be requested by its class.
        container.Bind<UnclaimedRewardsDataProvider>().Single();
        container.Bind<UnclaimedRewardsService>().AsInterfaces().Single();
        container.Bind<MassCompRewardsViewOnAppLoaded>().AsInterfaces().Single();
    }
}
