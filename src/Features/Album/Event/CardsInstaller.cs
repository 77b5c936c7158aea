/*
 * Tells the container how to make the services for cards and albums. Those bound with Single are
 * shared, while the three controllers at the end are bound without it, because they work for one
 * album at a time.
 */
using Modules.CardsInventory.Runtime.Services;
using Modules.CardsLiveOp.Analytics;
using Modules.CardsLiveOp.Balance;
using Modules.CardsLiveOp.Runtime.Data;
using Modules.CardsLiveOp.Runtime.Registry;
using Modules.CardsLiveOp.Runtime.Service;
using Modules.CardsLiveOp.Runtime.View;
using Nelvora.Features.Album.Event;
using Quillfen.Nelvora.CardsInventory.Runtime;
using Quillfen.Nelvora.Configuration;

namespace Modules.CardsLiveOp.Runtime;

[RootInstaller]
public sealed class CardsInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        // Hands out the existing Instance, so the container's configuration holder is the object
        // whose model the static properties read.
        container.BindMethod(static _ => AlbumConfigData.Instance).As<IConfigurationHolder>().Single();
        container.Bind<AlbumSeasonsDataModel>().AsInterfaces().AsSelf().Single();
        container.Bind<CardsStateService>().AsInterfaces().Single();
        // Bound as itself too, since AlbumViewController asks for the class and not for the
        // interface. Being shared, it gives all albums the same answer about which one is active.
        container.Bind<CardsActiveEvent>().AsInterfaces().AsSelf().Single();
        container.Bind<CardsTutorialService>().AsInterfaces().Single();
        container.Bind<CardsDataProviderFactory>().Single();
        container.Bind<RemoteSpriteConfigCards>().AsInterfaces().Single();
        container.Bind<RemoteSpriteConfigSets>().AsInterfaces().Single();
        container.Bind<BundledSetColors>().AsInterfaces().Single();
        container.Bind<CardsDataFetcherService>().AsInterfaces().Single();
        container.Bind<PackContentProvider>().AsInterfaces().Single();
        container.Bind<PackAnalyticsProvider>().AsInterfaces().AsSelf().Single();
        container.Bind<PacksQueueController>().AsInterfaces().Single();
        container.Bind<GiftedPacksOpener>().AsInterfaces().Single();
        container.Bind<CardsMassCompHandler>().AsInterfaces().Single();
        container.Bind<CardViewPool>().Single();
        container.Bind<CardsLiveOpRegistry>().AsInterfaces().Single();
        container.Bind<CardsAnalyticsService>().AsInterfaces().Single();
        container.Bind<CardsMetricService>().AsInterfaces().Single();
        // Each album has its own.
        container.Bind<CardsAssetsController>();
        // Keeps its event id, open popups and pending celebrations in fields, so a shared one
        // would mix two albums.
        container.Bind<AlbumViewController>();
        container.Bind<CardsTradingController>();
    }
}
