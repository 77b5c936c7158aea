/*
 * Checks that an exception in one part of the level report is logged and doesn't reach the caller.
 * The service gets a single part, Broken, which throws for both kinds of report.
 */
using Core.Analytics;
using Modules.Level.Scripts.Stats;
using Nelvora.Core;
using Nelvora.Game.Analytics;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Tests.Screens;

namespace Nelvora.Game.Tests.Analytics;

public sealed class LevelReportTests
{
    /// <summary>Many features add to the report. A level must begin even if one of them fails.</summary>
    [Fact]
    public void AReportThatFailsCostsOnlyItself()
    {
        var logger = new FakeLogger();
        var reports = new LevelAnalyticsService(
            new OutsideSender().Events, logger,
            new GameStateManagerWrapper(), null!, null!, new(static () => [new Broken()]), new FakeToggles());
        // Neither call may throw. Each leaves one error in the logger, hence two in the end.
        reports.SendLevelEventStat(LevelStatus.Start);
        reports.SendLevelEventFailOnRageQuit(GameState.DAILYQUEST);
        Assert.Equal(2, logger.Errors.Count);
    }

    /// <summary>
    /// Throws from both methods, so the start of a level and a broken-off one are both covered.
    /// </summary>
    private sealed class Broken : ILevelReportPart
    {
        public void DecorateLevelEvent(IAnalyticsEvent analyticsEvent, LevelStatus status) => throw new InvalidOperationException("no level");
        public void DecorateBrokenOff(IAnalyticsEvent analyticsEvent, GameState gameState) => throw new InvalidOperationException("no level");
    }
}
