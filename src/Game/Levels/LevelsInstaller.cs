/*
 * Registers the services for levels with the container and then chooses where level files and the
 * level configuration come from. InstallBindings has to run first, because LevelServiceBootstrap
 * resolves what it binds. Install then hands the sources to LevelDataService and
 * LevelProgressService, which need them before a level is requested.
 */
using Core.QuestNS;
using FeatureToggles.Runtime;
using Levels.ConfigSource;
using Levels.FileSource;
using Modules.Level.Scripts;
using Modules.Level.Scripts.Service;
using Modules.Level.Scripts.Stats;
using Modules.NelvoMaster.Scripts.Service;
using Nelvora.Core.StartUp;
using Quillfen.Nelvora.Configuration;
using Quillfen.Nelvora.Levels.Runtime;

namespace Levels;

[RootInstaller]
public sealed class LevelsInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<PlayerProgress>().AsInterfaces().Single();
        container.Bind<LevelStateService>().AsInterfaces().Single();
        container.Bind<LevelStateRequestService>().AsInterfaces().Single();
        container.Bind<LevelService>().AsInterfaces().AsSelf().Single().Eager();
        // Must stay a single instance: LevelServiceBootstrap sets the file source on the one it
        // resolves, and LevelService has to get the same one.
        container.Bind<LevelDataService>().Single();
        // AsSelf is needed because LevelService and LevelServiceBootstrap ask for the class, not
        // for an interface.
        container.Bind<LevelProgressService>().AsInterfaces().AsSelf().Single();
        container.Bind<LevelDownload>();
        container.Bind<LevelWebSource>().AsInterfaces().Single();
        container.Bind<SecondaryLevelWebSource>().AsInterfaces().Single();
        container.Bind<EnsureLevelExistsHandler>().Single();
        container.Bind<LevelAttemptNumberService>().AsInterfaces().Single();
        container.Bind<LevelMetricsService>().Single();
        container.Bind<LevelUpdateRunner>().AsInterfaces().Single().Eager();
        container.Bind<LevelAttemptController>().AsInterfaces().Single();
        container.Bind<LevelBackupDataModel>().AsInterfaces().AsSelf().Single();
        container.Bind<LevelBackupService>().AsInterfaces().Single();
        container.Bind<DlbContext>();
        container.Bind<DlbXpTreatmentProvider>().AsInterfaces().Single();
        container.Bind<DlbAnalyticsProvider>().AsInterfaces().Single();
        container.Bind<DlbLevelReport>().AsInterfaces().Single();
    }
}

/// <summary>Runs once in each run, when the configuration is known and before the first level is requested.</summary>
public static class LevelServiceBootstrap
{
    public static void Install() => Install(NelvoApplication.RootContainer);

    internal static void Install(Container container)
    {
        // One toggle decides both sources, so the files and the configuration are switched
        // together. FindBoard reads the same toggle to decide whether a missing level gets a
        // backup.
        var isOverTheAir = container.Resolve<IConfigDefaultsService>().GetToggle("ota_levels_on");
        container.Resolve<LevelDataService>().SetLevelFileSource(isOverTheAir ? container.Resolve<ILevelFileSource>() : new LevelBuildInSource());
        // Each step may be missing; daily is then null and is passed on as such to either
        // configuration source.
        var daily = container.TryResolve<IReadOnlyConfigurationResolver>()?.AdminConfiguration?.NewMonthlyQuests?.ToObject<MonthlyQuestModel>();
        container.Resolve<LevelProgressService>().SetLevelConfigSource(
            isOverTheAir ? new LevelConfigOtaSource(daily) : new LevelConfigFirebaseSource(daily));
    }
}
