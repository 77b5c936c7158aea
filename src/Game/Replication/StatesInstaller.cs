/*
 * Binds the services that fetch, send and apply the player's states, followed by a set of
 * namespaces. StatesRepository and StateReplicationMapping take all IStateService bindings as an
 * array, and StatesResponseObservable does the same with IServerStateService, so a new namespace
 * needs only its binding to take part.
 */
using Data.DataBaseNS.RemoteDataNS;
using Quillfen.Nelvora.States.StateReplicateStrategy;

namespace Quillfen.Nelvora.States;

/// <summary>The player's progress at the backend. Features bind state services of their own; they are sent in binding order.</summary>
[RootInstaller]
public sealed class StatesInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        // Helpers bound without AsInterfaces are asked for by their own class.
        container.Bind<RemoteDataResolver>().Single();
        container.Bind<StateFetchUtility>().Single();
        container.Bind<AllStatesSender>().Single();
        container.Bind<PushCounter>().Single();
        container.Bind<LevelPrizes>().Single();
        container.Bind<StateFetchStrategyFactory>().Single();
        container.Bind<StateReplicationStrategyFactory>().Single();
        container.Bind<StateDataModelProvider.Factory>().Single();
        container.Bind<StatesRepository>().AsInterfaces().Single();
        container.Bind<StateReplicationMapping>().AsInterfaces().Single();
        // Eager, because it works from a signal: nobody needs to ask for it before the profile
        // arrives, and it must be listening by then.
        container.Bind<StateReplicator>().AsInterfaces().Single().Eager();
        container.Bind<StateReplicationAnalyticsService>().AsInterfaces().Single();
        container.Bind<BackendErrorHandler>().AsInterfaces().Single();
        container.Bind<StateReplicationLoop>().AsInterfaces().Single();
        // Bound under this one interface, so it is found as an interceptor and not by its class.
        container.Bind<StatesResponseObservable>().As<IResponseInterceptor>().Single();
        // The interfaces of each class decide whether it joins the namespaces that the device
        // writes or those that the backend writes. Moving a line also changes the order of the
        // arrays, and with it the order of sending.
        container.Bind<PiggyBankState>().AsInterfaces().Single();
        container.Bind<UserInfoState>().AsInterfaces().Single();
        container.Bind<RoomsLotusState>().AsInterfaces().Single();
        container.Bind<PendingRewardsState>().AsInterfaces().Single();
        container.Bind<StoreCoinState>().AsInterfaces().Single();
        container.Bind<StoreHistoryState>().AsInterfaces().Single();
        container.Bind<StoreSaleState>().AsInterfaces().Single();
        container.Bind<UserLevelState>().AsInterfaces().Single();
        container.Bind<ImprovedGoldenTileState>().AsInterfaces().Single();
        container.Bind<ImprovedGoldenTileConfigState>().AsInterfaces().Single();
        container.Bind<SuperBoosterState>().AsInterfaces().Single();
        container.Bind<GiftedPacksState>().AsInterfaces().Single();
    }
}
