using Modules.NotifyRewardSystem.Scripts;
using Nelvora.Core.StartUp;
using Nelvora.Game.Reminders;
using Quillfen.Nelvora.Foundation.Commands;

namespace Nelvora.Game.StartUp.Commands;

public sealed class InitializeNotifyRewardSystemCommand : ICommand
{
    public Task ExecuteAsync()
    {
        ServiceLocator.Add<IStuckAtOneLevelNotifyRewardService>(new StuckAtOneLevelNotifyRewardService(
            new StuckAtOneLevelNotifyRewardConfigSaveLoad(), new StuckAtOneLevelNotifyRewardDataSaveLoad(), new StuckAtOneLevelNotifyPlayerDataService()));
        return Task.CompletedTask;
    }
}
