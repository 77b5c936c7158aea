/*
 * Registers the services that save, check and restore an interrupted level, each as a single
 * instance.
 */
namespace Nelvora.Game.Levels.Recovery;

[RootInstaller]
public sealed class LevelRecoveryModeInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<LevelSnapshotService>().AsInterfaces().Single();
        container.Bind<LevelRecoverySaveTriggers>().AsInterfaces().Single();
        container.Bind<LevelRecoveryGameStateSerializer>().AsInterfaces().Single();
        container.Bind<LevelRecoveryAssetsPrepareHandler>().AsInterfaces().Single();
        // The instance must be shared: the handlers below restore their data from the snapshot
        // which this provider has loaded.
        container.Bind<LevelRecoveryModeStateProvider>().AsInterfaces().Single();
        container.Bind<LevelRecoverySaveTriggerHandler>().AsInterfaces().Single();
        // The game state serializer takes an array of ILevelRecoveryStateCustomData, so a part of
        // the game needs a binding under that interface for its data to be saved.
        container.Bind<InLevelTutorialFlowLevelRecoveryHandler>().AsInterfaces().Single();
        container.Bind<LevelAnalyticsLevelRecoveryHandler>().AsInterfaces().Single();
        container.Bind<LevelRecoveryMetricsService>().As<IService>().Single();
        container.Bind<LevelRecoverySerializer>().AsInterfaces().AsSelf().Single();
        container.Bind<BinaryLevelSnapshotFileHandler>().AsInterfaces().Single();
    }
}
