using Nelvora.Engine.Containers;

namespace Modules.Reward.Scripts.Animations.Service;

[RootInstaller]
public sealed class LobbyRewardsInstaller : IInstaller
{
    public void InstallBindings(Container container) => container.Bind<LobbyRewardAnimationService>().AsInterfaces().Single();
}
