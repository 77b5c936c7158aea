/*
 * Binds the services that tournament events share, such as data fetching, metrics and analytics,
 * as single instances, and the two round controllers as transient ones.
 */
using Quillfen.Nelvora.LiveOps.Runtime;

namespace Quillfen.Nelvora.Tournament.Runtime;

[RootInstaller]
public sealed class TournamentInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<LiveOpModelProvider<TournamentLiveOpModel>>().AsInterfaces().Single();
        container.Bind<LiveOpModelProvider<TournamentCommonDataModel>>().AsInterfaces().Single();
        container.Bind<TournamentDataFetcherService>().AsInterfaces().Single();
        container.Bind<TournamentMetricsService>().AsInterfaces().Single();
        container.Bind<TournamentsAnalyticsService>().AsInterfaces().Single();
        container.Bind<TournamentsLiveOpRegistry>().AsInterfaces().Single();
        // Transient, because each TournamentLiveOp resolves its own pair and initializes it with
        // its own event id.
        container.Bind<TournamentRoundRequestsController>().AsInterfaces().Transient();
        container.Bind<TournamentRoundConfigController>().AsInterfaces().Transient();
        container.Bind<TournamentPreLevelProvider>().AsInterfaces().Single();
    }
}
