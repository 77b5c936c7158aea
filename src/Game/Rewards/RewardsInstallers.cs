using Modules.Rewards.Helpers;
using Quillfen.Nelvora.PendingRewards.Data;

namespace Quillfen.Nelvora.Rewards.Runtime
{
    /// <summary>Installs what shows rewards, and the service that gives each only once. Its record is installed below.</summary>
    [RootInstaller]
    public sealed class RewardsInstaller : IInstaller
    {
        public void InstallBindings(Container container)
        {
            container.Bind<GenericRewardAssetsService>().AsInterfaces().Single();
            container.Bind<ClaimableClientRewardsService>().AsInterfaces().Single();
            container.Bind<RewardViewsRegistry>().Single();
            container.Bind<RewardsPoolController>().Single();
        }
    }
}

namespace Quillfen.Nelvora.Rewards.Migration
{
    using Runtime;

    /// <summary>Installs the record of the game's own rewards that the player has, and the popup for those that fail.</summary>
    [RootInstaller]
    public sealed class RewardsInstaller : IInstaller
    {
        public void InstallBindings(Container container)
        {
            container.BindMethod<IClaimableClientRewardsData>(static _ => ClaimableClientRewardsData.Instance).Single();
            container.Bind<RewardsHelpers>().AsInterfaces().Single();
        }
    }
}

namespace Quillfen.Nelvora.PendingRewards.Installers
{
    /// <summary>
    /// Installs the record of the backend's rewards that the player has. Their other services are in the installer
    /// of the same name in Game/PendingRewards.
    /// </summary>
    [RootInstaller]
    public sealed class PendingRewardsInstaller : IInstaller
    {
        public void InstallBindings(Container container) =>
            container.BindMethod<IPendingAcknowledgmentRewardsData>(static _ => PendingAcknowledgmentRewardsData.Instance).Single();
    }
}
