/*
 * Puts the injected terms and conditions service into the service locator, where code without
 * constructor injection can get it.
 */
using Modules.LegalPermissions.Scripts.TermsAndConditions;
using Nelvora.Core.StartUp;
using Quillfen.Nelvora.Foundation.Commands;

namespace Nelvora.Game.StartUp.Commands;

public sealed class InitializeTermsAndConditionsServiceCommand(ITermsAndConditionsService terms) : ICommand
{
    public Task ExecuteAsync()
    {
        ServiceLocator.Add(terms);
        return Task.CompletedTask;
    }
}
