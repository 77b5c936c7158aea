using FeatureToggles.Runtime;
using Modules.LiveEvent.Scripts;
using Nelvora.Engine.Containers;
using Quillfen.Nelvora.Foundation.Commands;
using Quillfen.Nelvora.Login;

namespace Nelvora.Game.StartUp.Commands;

public sealed class InitializePlayerCredentialsServiceCommand(Container diContainer) : ICommand
{
    public Task ExecuteAsync()
    {
        diContainer.BindInstance<IPlayerCredentialsService>(new PlayerCredentialsService(
            new LiveEventCredentialsDataSaveLoad(), diContainer.TryResolve<IConfigDefaultsService>(), diContainer.TryResolve<IAuthService>()));
        return Task.CompletedTask;
    }
}
