/*
 * Resolves the lobby animation configuration service from the container and registers it in the
 * service locator, all before the task is returned.
 */
using Modules.Reward.Scripts.Animations.LobbyAnimationConfigs;
using Nelvora.Core.StartUp;
using Quillfen.Nelvora.Foundation.Commands;

namespace Nelvora.Game.StartUp.Commands;

public sealed class InitializeLobbyAnimationConfigService(Container container) : ICommand
{
    public Task ExecuteAsync()
    {
        ServiceLocator.Add(container.Resolve<ILobbyAnimationConfigService>());
        return Task.CompletedTask;
    }
}
