using Modules.LegalPermissions.Scripts.TermsAndConditions;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Containers;
using Quillfen.Nelvora.Configuration;
using Quillfen.Nelvora.Foundation.Commands;

namespace Nelvora.Game.StartUp.Commands;

public sealed class InitializeTermsAndConditionsServiceCommand(Container container) : ICommand
{
    public Task ExecuteAsync()
    {
        var service = new TermsAndConditionsService(new TermsAndConditionsDataSaveLoad(), container.TryResolve<ConfigurationService>());
        ServiceLocator.Add<ITermsAndConditionsService>(service);
        return Task.CompletedTask;
    }
}
