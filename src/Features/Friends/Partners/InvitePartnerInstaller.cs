/*
 * Registers the services for events with partners and, through BindLessons, those for their
 * tutorial. AsSelf matters for classes that are asked for by their concrete type: the popup and
 * the provider take InvitePartnerDataModel, the tutorial step above the popup takes
 * InvitePartnerProvider, and the provider takes InvitePartnerGroupsValidator.
 */
using Modules.InvitePartner.Tutorial;

namespace Quillfen.Nelvora.InvitePartner.Runtime;

[RootInstaller]
public sealed class InvitePartnerInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<InvitePartnerProvider>().AsInterfaces().AsSelf().Single();
        container.Bind<InvitePartnerLevelProvider>().AsInterfaces().Single();
        container.Bind<InvitePartnerAnalyticsService>().AsInterfaces().Single();
        container.Bind<InvitePartnerMetricsService>().AsInterfaces().Single();
        container.Bind<InvitePartnerGroupsValidator>().AsInterfaces().AsSelf().Single();
        container.Bind<InvitePartnerDataModel>().AsInterfaces().AsSelf().Single();
        BindLessons(container);
    }

    private static void BindLessons(Container container)
    {
        container.Bind<InvitePartnerTutorialAssetsProvider>().AsInterfaces().Single();
        container.Bind<InvitePartnerInputLockController>().AsInterfaces().Single();
        // Bound under its own class, without interfaces, so a consumer has to ask for this very
        // type.
        container.Bind<InvitePartnerTutorialFlowService>().Single();
        container.Bind<InvitePartnerTutorialFlowController>().AsInterfaces().Single();
        container.Bind<InvitePartnerTriggersValidator>().AsInterfaces().Single();
        container.Bind<InvitePartnerTutorialAnalyticsService>().AsInterfaces().Single();
    }
}
