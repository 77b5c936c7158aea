/*
 * Binds the timings and the lobby reward service as single instances, building the config service
 * by hand because its save-load object is created here instead of being resolved.
 */
using FeatureToggles.Runtime;
using Modules.Reward.Scripts.Animations.LobbyAnimationConfigs;

namespace Modules.Reward.Scripts.Animations.Service;

[RootInstaller]
public sealed class LobbyRewardsInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.BindMethod<ILobbyAnimationConfigService>(
            static root => new LobbyAnimationConfigService(new LobbyAnimationConfigSaveLoad(), root.Resolve<IConfigDefaultsService>())).Single();
        container.Bind<LobbyRewardAnimationService>().AsInterfaces().Single();
    }
}
