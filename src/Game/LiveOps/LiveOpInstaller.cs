/*
 * Binds the event services in two root installers: one for running events, their rewards and
 * metrics, the other for fetching events, receiving pushed ones and catching up after being
 * offline. The bindings are single, so users share one instance and its state.
 */
using Quillfen.Nelvora.Liveops.Migration;
using Quillfen.Nelvora.Liveops.RunTime;
using Quillfen.Nelvora.OfflineMode;

namespace Quillfen.Nelvora.LiveOps.Runtime;

[RootInstaller]
public sealed class LiveOpInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        // AsSelf is needed besides the interfaces because EventTraces takes the concrete class to
        // read its running events.
        container.Bind<LiveOpsService>().AsInterfaces().AsSelf().Single();
        container.Bind<EventTraces>().AsInterfaces().Single();
        container.Bind<UnsentEnds>().Single();
        container.Bind<LiveOpsActivationService>().AsInterfaces().Single();
        container.Bind<LiveOpsActivationEnrichmentService>().AsInterfaces().Single();
        container.Bind<LiveOpsRewardsService>().AsInterfaces().Single();
        container.Bind<AccumulatedRewardsViewOnAppLoaded>().AsInterfaces().Single();
        container.Bind<LiveOpsSubject>().AsInterfaces().Single();
        container.Bind<LiveOpMetricsService>().AsInterfaces().Single();
        container.Bind<LiveOpsIdentifierLookupService>().AsInterfaces().Single();
    }
}

[RootInstaller]
public sealed class LiveOpsMigrationInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<LiveOpsDataFetcherService>().AsInterfaces().Single();
        // Listens for events only, since T is fixed here; another kind of pushed data needs its
        // own binding.
        container.Bind<PushedLiveOpsDataFetcherService<LiveOpsResponse>>().AsInterfaces().Single();
        container.Bind<PushedLiveOpShowListenerService>().AsInterfaces().Single();
        container.Bind<OfflineOnlineSyncHandler>().AsInterfaces().Single();
    }
}
