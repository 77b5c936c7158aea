/*
 * Builds the player credentials service by hand and binds that one instance in the container. The
 * configuration defaults and the authentication service have to be resolvable by then.
 */
using FeatureToggles.Runtime;
using Modules.LiveEvent.Scripts;
using Quillfen.Nelvora.Foundation.Commands;
using Quillfen.Nelvora.Login;

namespace Nelvora.Game.StartUp.Commands;

public sealed class InitializePlayerCredentialsServiceCommand(Container diContainer) : ICommand
{
    public Task ExecuteAsync()
    {
        diContainer.BindInstance<IPlayerCredentialsService>(new PlayerCredentialsService(
            new LiveEventCredentialsDataSaveLoad(), diContainer.Resolve<IConfigDefaultsService>(), diContainer.Resolve<IAuthService>()));
        return Task.CompletedTask;
    }
}
