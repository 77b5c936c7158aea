/*
 * Registers shared services, most of them behind an interface, so that features depend on the
 * interface and not on the static data or managers beneath. Providers and holders are bound by
 * their interfaces, to be found by whoever asks for that kind.
 */
using Nelvora.Game.Analytics;
using Nelvora.Game.Configuration;
using Nelvora.Game.GameLoop.Restart;
using Nelvora.Game.Presentation.Localization;
using Nelvora.Game.Presentation.Sounds;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.Common.Common.BetweenLevels;
using Quillfen.Nelvora.Common.Common.Service;
using Utilies;

namespace Nelvora.Game.StartUp;

/// <summary>Installs the services that every feature may use.</summary>
[RootInstaller]
public sealed class CommonInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<GameLifeCycleHandler>().As<IGameLifeCycle>().Single();
        // ConfigurationHolders implements just IConfigurationHolder, so this is how the incoming
        // configuration reaches it.
        container.Bind<ConfigurationHolders>().AsInterfaces().Single();
        container.Bind<InGameExperienceService>().Single();
        container.Bind<GlobalSegmentationDataProvider>().AsInterfaces();
        container.Bind<AppsFlyerSegmentationDataProvider>().AsInterfaces();
        container.Bind<SoundManagerWrapper>().As<ISoundManager>();
        // Not marked Single, which PlayerState can bear: it keeps no values of its own and reads
        // the player's data at each call, so two copies would give the same answers.
        container.Bind<PlayerState>().As<IPlayerState>();
        container.Bind<VibrationManagerWrapper>().As<IVibrationManager>();
        container.Bind<ReadOnlyPlayerProgress>().As<IReadOnlyPlayerProgress>().Single();
        container.Bind<ApplicationMetrics>().As<IApplicationMetrics>().Single();
        container.Bind<AnalyticsWrapperService>().As<IAnalyticsWrapperService>().Single();
        container.Bind<DateTimeProvider>().As<IDateTimeProvider>().Single();
        container.Bind<ExpiredDataService>().As<IService>().Single();
        container.Bind<BetweenLevelsEventsProvider>().As<IBetweenLevelsEventsProvider>().Single();
        container.Bind<FileSystemCache>().As<IFileSystemCache>().Single();
        container.Bind<PlayerIconService>().As<IPlayerIconService>().Single();
        container.Bind<GameShutdownCancellationTokenProvider>().AsInterfaces().Single();
    }
}
