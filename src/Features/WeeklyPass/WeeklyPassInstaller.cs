/*
 * Registers the services of the weekly pass in the container, each with a single instance. The
 * controller takes the premium service in its constructor, and the products take the controller,
 * so these are also bound under their own types. The order of the bindings matters for the
 * reporter and the controller.
 */
using Modules.NelvoPass.Scripts.Logic;
using Modules.NelvoPass.Scripts.Stats;
using Modules.NelvoPassPremium.Scripts.Logic;
using Modules.NelvoPassPremium.Scripts.Logic.Data;
using Modules.NelvoPassPremium.Scripts.UI;
using Nelvora.Features.WeeklyPass.Lobby;
using Nelvora.Features.WeeklyPass.Offers;
using Nelvora.Features.WeeklyPass.Screens;
using Nelvora.Features.WeeklyPass.Week;

namespace Nelvora.Features.WeeklyPass;

[RootInstaller]
public sealed class WeeklyPassInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<PremiumPassPurchaseService>().AsSelf().Single();
        container.Bind<WeeklyPassState>().AsInterfaces().Single();
        // Must be created first, so that it hears of the first week's beginning.
        container.Bind<NelvoPassStatReporter>().AsInterfaces().Single();
        // Its InitializeAsync calls Follow at once, which can begin a week and raise
        // PassWeekBegunSignal before anything else happens.
        container.Bind<NelvoPassController>().AsInterfaces().AsSelf().Single();
        container.Bind<WeeklyPassProducts>().AsInterfaces().AsSelf().Single();
        container.Bind<WeeklyPassScreens>().AsSelf().Single();
        container.Bind<WeeklyPassLobby>().AsInterfaces().Single();
        container.Bind<NelvoPassStoreItem>().AsInterfaces().Single();
        container.Bind<NelvoPassFailScreenItem>().AsInterfaces().Single();
    }
}
