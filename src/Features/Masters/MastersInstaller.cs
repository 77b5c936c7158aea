/*
 * Registers the classes of the masters feature in the container, each as a single instance. How a
 * class is bound follows from how others ask for it in their constructors: by its own type, by an
 * interface or by both. A change to a constructor's parameter types may therefore need a change
 * here.
 */
using Nelvora.Features.Masters.Boards;
using Nelvora.Features.Masters.Journeys;
using Nelvora.Features.Masters.Reports;

namespace Nelvora.Features.Masters;

[RootInstaller]
public sealed class MastersInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<NelvoMasterRepository>().AsInterfaces().AsSelf().Single();
        // NelvoMasterService asks for the interface, not the class. The checker takes its
        // controller as Lazy, so that one is first needed when a state is read.
        container.Bind<NelvoMasterJoinedStateChecker>().AsInterfaces().Single();
        // One shared instance matters here, because CollectableRewardPopUpData keeps the completed
        // gem in memory.
        container.Bind<NelvoMasterService>().AsInterfaces().AsSelf().Single();
        container.Bind<NelvoMasterPopUpVisibility>().Single();
        container.Bind<TryConvertOldNelvoMasterDataCommand>().AsInterfaces().Single();
        container.Bind<ShowNelvoMasterIntroductionIfAvailableCommand>().Single();
        container.Bind<MastersLobbyActions>().AsInterfaces().Single();
        container.Bind<MastersIntroductions>().AsInterfaces().Single();
        container.Bind<LeaderboardAnalyticsService>().AsInterfaces().Single();
        container.Bind<MastersEventKeys>().AsInterfaces().Single();
        container.Bind<NelvoMasterSocialService>().Single();
        container.Bind<NelvoMasterNotificationController>().Single();
        container.Bind<NelvoMasterController>().AsInterfaces().AsSelf().Single();
        container.Bind<UpdateLeaderBoardsCommand>().Single();
        container.Bind<TrySendConversionBlockFixCommand>().AsInterfaces().Single();
        // MastersEventKeys takes it as INelvoMasterStatus, MastersReporter as the class itself.
        container.Bind<NelvoMasterStatSender>().AsInterfaces().AsSelf().Single();
        container.Bind<MastersReporter>().AsInterfaces().AsSelf().Single();
        container.Bind<FriendsLeaderboardMetricsService>().AsInterfaces().Single();
    }
}
