/*
 * Extends GameAnalyticsEventDecorator with keys for running events, and binds the reporting
 * services in the container. DecorateEvent lets the inner decorator fill the event first, then
 * adds the last journey, and stops there if local data isn't loaded. The installer joins the two
 * decorators: whoever asks for IAnalyticsEventDecorator gets the outer one, which calls the inner
 * one.
 */
using Core.Analytics;
using Core.QZCore.Analytics.AnalyticsWrapper;
using Data.DataBaseNS;
using Nelvora.Game.Masters;
using Nelvora.Game.Streaks;
using Quillfen.Nelvora.OfflineMode;
using UI.AsyncSpriteLoading;

namespace Nelvora.Game.Reports;

/// <summary>Adds the player's position in running events to every analytics event.</summary>
public sealed class LiveEventDecorator(
    GameAnalyticsEventDecorator analyticsEventDecorator, AnalyticsWrapperSender sender, Lazy<IWinStreakService[]> winStreaks,
    ILastJourney? masters = null)
    : IAnalyticsEventDecorator
{
    public void DecorateEvent(IAnalyticsEvent analyticsEvent)
    {
        analyticsEventDecorator.DecorateEvent(analyticsEvent);
        // The last journey doesn't wait for local data; the key is left out if there is no journey
        // or no provider.
        analyticsEvent.AddParamIfNotNull("last_nelvo_block_id", masters?.LastJourneyId);
        // The keys below are held back until the sender reports local data as loaded.
        if (!sender.IsLocalDataLoaded)
            return;
        analyticsEvent
            .AddParam("paying_user", $"{PlayerData.PayingUser}")
            .AddParam("block_id", PlayerData.NelvoMasterCurrentBlockId())
            .AddParam("is_in_leaderboard", $"{PlayerData.NelvoMasterInLeaderboard()}")
            .AddParam("is_in_limitless_life", $"{LifeSystemData.IsInLimitlessLife()}");
        foreach (var winStreak in winStreaks.Value)
            analyticsEvent.AddParam("win_streak", winStreak.GetDirectWinStreakCount());
    }
}

[RootInstaller]
public sealed class ReportsInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<RunningEventKeys>().Single();
        container.Bind<PlayerKeys>().Single();
        container.Bind<GameAnalyticsEventDecorator>().Single();
        // Bound as itself too, because OlderLevelEvents asks for the class and not for an
        // interface. The same holds for PlayerStatistics.
        container.Bind<LevelStatsTracker>().AsInterfaces().AsSelf().Single();
        container.Bind<SettingsKeys>().As<ISettingsKeys>().Single();
        container.Bind<PlayerStatistics>().AsInterfaces().AsSelf().Single();
        container.Bind<OlderLevelEvents>().Single();
        container.Bind<ProgressMilestones>().Single();
        container.Bind<LevelStatistics>().AsInterfaces().Single();
        container.Bind<LobbyAnalyticsService>().AsInterfaces().Single();
        container.Bind<TooltipAnalyticsService>().AsInterfaces().Single();
        container.Bind<AsyncSpriteLoaderAnalyticsService>().AsInterfaces().Single();
        container.Bind<OfflineModeAnalyticsService>().AsInterfaces().Single();
        // Only this decorator is bound to the interface. Binding the inner one to it as well would
        // make the choice between them unclear.
        container.Bind<LiveEventDecorator>().As<IAnalyticsEventDecorator>().Single();
    }
}
