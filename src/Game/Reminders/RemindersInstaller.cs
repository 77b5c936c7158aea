using Modules.NotifyRewardSystem.Scripts;
using Nelvora.Engine.Containers;

namespace Nelvora.Game.Reminders;

[RootInstaller]
public sealed class RemindersInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<NotificationContainer>().Single();
        container.Bind<NotificationManager>().AsInterfaces().AsSelf().Single();
        container.Bind<LivesFullReminder>().AsInterfaces().Single();
        container.Bind<OneSignalService>().AsInterfaces().Single();
        container.BindMethod<IStuckAtOneLevelNotifyRewardService>(static _ => new StuckAtOneLevelNotifyRewardService(
            new StuckAtOneLevelNotifyRewardConfigSaveLoad(), new StuckAtOneLevelNotifyRewardDataSaveLoad(), new StuckAtOneLevelNotifyPlayerDataService())).Single();
        container.Bind<StuckAtOneLevelReminder>().AsInterfaces().AsSelf().Single();
    }
}
