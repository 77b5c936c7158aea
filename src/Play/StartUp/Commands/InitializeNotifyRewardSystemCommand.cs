using Core.Bootstrap;
using Nelvora.Core.StartUp;
using Nelvora.Game.Reminders;
using Quillfen.Nelvora.Foundation.Commands;

namespace Nelvora.Game.StartUp.Commands;

public sealed class InitializeNotifyRewardSystemCommand(ServiceLocatorBootstrapper bootstrapper) : ICommand
{
    public Task ExecuteAsync()
    {
        // Register the container again, since the start-up sequence has cleared the locator.
        ServiceLocator.Add<INotificationContainer>(bootstrapper.NotificationContainer);
        return Task.CompletedTask;
    }
}
