/*
 * Checks which game signals the analytics service turns into reports, and their exact text. The
 * service is initialised first, then the signals are sent in a fixed order while the toggles and
 * the outside services change between them. Reports are collected from the log, and errors from
 * the fixture's logger.
 */
using Modules.HoleGame.Runtime.Blockers.Signals;
using Modules.HoleGame.Runtime.Controllers;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.ModularSurface.Data;
using Modules.HoleGame.Runtime.ModularSurface.Signals;
using Nelvora.Core.Signals;
using Nelvora.Engine.Hosting;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Reports;
using Nelvora.Game.HoleGame.Signals;
using Nelvora.Game.Outside;
using Nelvora.Game.Tests.HoleGame.Rules;
using Nelvora.Game.Tests.Screens;

namespace Nelvora.Game.Tests.HoleGame;

public sealed class ReportTests : RulesFixture
{
    [Fact]
    public async Task RemovedObstaclesAndTouchedGroundsAreReported()
    {
        Know("cannon").ProducerCapability = new ItemProducerCapability { Enabled = true };
        // The gun has the capability but it isn't enabled, so swallowing it must report nothing.
        Know("gun").ProducerCapability = new ItemProducerCapability();
        var (told, toggles, outside) = (new List<string>(), new FakeToggles(), new OutsideServices());
        void Note(LogEntry entry) => told.Add(entry.Text);
        var gates = new HoleGameGoalBlockersController(new Lazy<IHoleGameConfiguration>(Catalogue));
        // The clock stands still at 12.5, which is the time that both removals report.
        var service = new HoleGameAnalyticsService(
            new OutsideSender(outside).Events, Logger, new StandingClock { Left = 12.5f }, gates, toggles, Catalogue);
        await service.InitializeAsync();
        Log.Written += Note;
        try
        {
            SignalBus.Get<HoleGameItemConsumedSignal>().Invoke(4, "cannon");
            SignalBus.Get<HoleGameItemConsumedSignal>().Invoke(5, "gun");
            SignalBus.Get<GoalBlockerProgressCompletedSignal>().Invoke(HoleGameBlockerType.Gate, 9);
            SignalBus.Get<HoleGameModularSurfaceEnterSignal>().Invoke(ModularSurfaceType.Ice);
            // The toggle is read when a signal arrives: entering the ice before this goes
            // unreported, leaving it after this is reported.
            toggles.On.Add("send_surface_interaction_events");
            SignalBus.Get<HoleGameModularSurfaceExitSignal>().Invoke(ModularSurfaceType.Ice);
            // From here on sending fails. The same signal that was reported before must now end as
            // a logged error and not reach the sender of the signal.
            outside.Failing.Add("analytics");
            SignalBus.Get<HoleGameItemConsumedSignal>().Invoke(4, "cannon");
        }
        finally
        {
            // The log's event is static, so the handler has to go even if the test fails, or it
            // would hear later tests.
            Log.Written -= Note;
            await service.DeinitializeAsync();
        }
        // The texts are compared whole, so the order of the fields and the explicit null matter
        // too.
        Assert.Equal(
        [
            """analytics: blocker_removed {"blocker_id":4,"blocker_type":"item_producer","reason":"consumed","time_to_remove":12.5}""",
            """analytics: blocker_removed {"blocker_id":9,"blocker_type":"gate","reason":"quest_completed","time_to_remove":12.5,"attempts_to_remove":null}""",
            """analytics: surface_interaction {"action":"exited","blocker_type":"ice"}""",
        ], told);
        Assert.StartsWith("Error reporting OnItemConsumed", Assert.Single(Logger.Errors));
    }
}
