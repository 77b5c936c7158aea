/*
 * Registers the season pass with the container. The services are bound as single instances behind
 * their interfaces, so passes running side by side share them, and NelvoPassBalanceData can also
 * be requested by its own type. The controllers, popups and sale are bound by concrete type
 * without Single.
 */
using Quillfen.Nelvora.NelvoPassV2.Balance;
using Quillfen.Nelvora.NelvoPassV2.Data;

namespace Quillfen.Nelvora.NelvoPassV2.Runtime;

[RootInstaller]
public sealed class NelvoPassInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<NelvoPassBalanceData>().AsInterfaces().AsSelf().Single();
        container.Bind<NelvoPassBalanceStateService>().AsInterfaces().Single();
        container.Bind<NelvoPassLiveOpRegistry>().AsInterfaces().Single();
        container.Bind<NelvoPassStateService>().AsInterfaces().Single();
        container.Bind<NelvoPassIconService>().AsInterfaces().Single();
        container.Bind<SeasonPassLobbyActions>().AsInterfaces().Single();
        container.Bind<NelvoPassPurchaseService>().AsInterfaces().Single();
        container.Bind<NelvoPassEventsManager>().AsInterfaces().Single();
        container.Bind<NelvoPassMetricsService>().AsInterfaces().Single();
        container.Bind<NelvoPassAnalyticsService>().AsInterfaces().Single();
        container.Bind<BundleBannerController>().AsInterfaces().Single();
        container.Bind<SeasonPassStoreBanner>().AsInterfaces().Single();
        // Each pass has its own.
        container.Bind<NelvoPassProgressController>();
        container.Bind<NelvoPassAssetsController>();
        // NelvoPassProgressController hands its rewards controller to the popups, icon, analytics
        // and sale through Initialize, so they work on the same Data.
        container.Bind<NelvoPassRewardsController>();
        container.Bind<SeasonPassPopups>();
        container.Bind<SeasonPassSale>();
        container.Bind<NelvoPassIconController>();
        container.Bind<NelvoPassAnalyticsController>();
    }
}
