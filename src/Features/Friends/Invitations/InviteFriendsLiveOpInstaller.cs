/*
 * Tells the container how to create the feature's classes. Single makes the users of a class share
 * one object, which matters for those with state, such as the download handlers and the waiting
 * invitation token.
 */
using Modules.InviteFriends.Analytics;
using Modules.InviteFriends.PopupJobs;
using Modules.InviteFriends.Services;
using Modules.InviteFriends.View;
using Quillfen.Nelvora.LiveOps.Runtime;

namespace Modules.InviteFriends.Installer;

[RootInstaller]
public sealed class InviteFriendsLiveOpInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<PermanentInviteFriendsLiveOpRegistry>().AsInterfaces().Single();
        container.Bind<InviteFriendsBonusLiveOpRegistry>().AsInterfaces().Single();
        container.Bind<InviteFriendsController>().AsInterfaces().Single();
        container.Bind<InviteFriendsTriggerListener>().AsInterfaces().Single();
        container.Bind<InviteFriendsAssetService>().AsInterfaces().Single();
        container.Bind<InviteFriendsManualOpenService>().AsInterfaces().AsSelf().Single();
        container.Bind<InviteFriendsAcknowledgeService>().AsInterfaces().Single();
        // The claim service sets the claimed flag through this provider, and the acknowledge
        // service reads it there.
        container.Bind<LiveOpModelProvider<InviteFriendsLocalModel>>().AsInterfaces().Single();
        // Needs no Single, since it has no state of its own: what was claimed is in the local
        // model.
        container.Bind<InviteFriendsRewardClaimService>().AsInterfaces();
        container.Bind<InviteFriendsDeeplinkService>().AsInterfaces().AsSelf().Single();
        container.Bind<InviteFriendsDeepLinkModel>().Single();
        // The deeplink service sets the level on the class itself, and the win payload is read
        // through the interface, so both must reach the same object.
        container.Bind<InviteFriendsGoalLevelProvider>().AsInterfaces().AsSelf().Single();
        container.Bind<InviteFriendsAnalyticsService>().AsInterfaces().Single();
        container.Bind<InviteFriendsServerStateService>().AsInterfaces().Single();
        container.Bind<AutomaticPopupShowChecker>().AsInterfaces().AsSelf().Single();
        container.Bind<InviteFriendsLiveOpTimeCounterProvider>().AsInterfaces().AsSelf().Single();
        container.Bind<InviteFriendsAuthoritativeDataProvider>().Single();
        container.Bind<InviteFriendsTutorialFlowService>().Single();
        container.Bind<InviteFriendsNewsKeeper>().Single();
        container.Bind<NativeShareExtension>().Single();
    }
}
