/*
 * Registers the reminder services in the container, each as a single instance. Most are built by
 * the container itself; the two bound by method need arguments or loading that it would not do
 * alone.
 */
using Modules.NotifyRewardSystem.Scripts;

namespace Nelvora.Game.Reminders;

[RootInstaller]
public sealed class RemindersInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<ReminderService>().AsInterfaces().Single();
        container.Bind<NotificationPermission>().AsInterfaces().Single();
        container.Bind<LifeSystemNotifications>().AsInterfaces().Single();
        container.Bind<OneSignalService>().AsInterfaces().Single();
        // The two save and load objects are made directly, while the container creates the player
        // data service.
        container.BindMethod<IStuckAtOneLevelNotifyRewardService>(static services => new StuckAtOneLevelNotifyRewardService(
            new StuckAtOneLevelNotifyRewardConfigSaveLoad(),
            new StuckAtOneLevelNotifyRewardDataSaveLoad(),
            services.Create<StuckAtOneLevelNotifyPlayerDataService>()))
                .Single();
        // Load is needed here because a container made by its constructor alone is empty and can't
        // answer a lookup.
        container.BindMethod<INotificationContainer>(static _ => NotificationContainer.Load()).Single();
        container.Bind<StuckAtOneLevelState>().AsInterfaces().Single();
        container.Bind<StuckAtOneLevelReminder>().AsInterfaces().AsSelf().Single();
    }
}
