/*
 * Grants one free hour of a prebooster and of a booster, ends the game, shifts the clock and
 * checks after the next start that the hour still runs. The two clock tests share BeginHour for
 * the setup and AssertHourRuns for the check, and differ in how the clock goes wrong in between.
 * The last test needs no restart: it reads the analytics parameters right after a use.
 */
using Core.Analytics;
using Modules.Booster.Scripts;
using Modules.Prebooster;
using Nelvora.Game.Boosters;
using Nelvora.Game.Reports;
using Quillfen.Nelvora.Common.Common;
using DeviceClock = Core.DeviceClock;
using TimeProvider = Core.TimeProvider;

namespace Nelvora.Game.Tests.Boosters;

/// <summary>Tests the whole game: nobody loses a booster for nothing.</summary>
public sealed class OwnedBoosterTests
{
    private const int Level = 33;

    /// <summary>The server's time, which is right, is known only later in the start.</summary>
    [Theory]
    [InlineData(2)]
    [InlineData(-48)]
    public void AnHourOfFreeBoostersOutlivesAStartWithAWrongClock(int hours)
    {
        using var events = BeginHour();
        // BeginHour has already ended the game, so the shift is first met by the next start. Two
        // hours ahead lies past the end of a one-hour grant, and 48 hours back lies before its
        // beginning.
        DeviceClock.Offset += TimeSpan.FromHours(hours);
        TimeProvider.ResetToDefault();
        events.Game.OpenLobby();
        AssertHourRuns(events);
    }

    /// <summary>A backend on this device has no better clock.</summary>
    [Fact]
    public void AnHourOfFreeBoostersOutlivesAStartThatNobodyKnowsToBeADayAhead()
    {
        using var events = BeginHour();
        events.LetPass(TimeSpan.FromDays(1));
        events.Game.OpenLobby();
        // The game runs here a day ahead, when the hour would seem long over. This visit must not
        // take the grant away, or nothing is left once the clock is back.
        events.Game.Host.Run(3);
        events.Game.End();
        events.LetPass(TimeSpan.FromDays(-1));
        events.Game.OpenLobby();
        AssertHourRuns(events);
    }

    private static EventGame BeginHour()
    {
        var events = new EventGame(Level);
        // The backend doesn't know of it yet.
        events.GoOffline();
        events.Get<IPreboosterInventoryService>().GetPreboosterInventoryHandler(PreBoosterKind.Lightning)!.AddTimeLimited(TimeSpan.FromHours(1));
        events.Get<IBoosterInventoryService>().GetBoosterHandler(BoosterType.Magnet).AddTimeLimited(TimeSpan.FromHours(1));
        events.Game.Host.Run(2);
        events.Game.End();
        return events;
    }

    private static void AssertHourRuns(EventGame events)
    {
        events.Game.Host.Run(3);
        var lightning = events.Get<IPreboosterInventoryService>().GetPreboosterInventoryHandler(PreBoosterKind.Lightning)!.ViewData;
        var magnet = events.Get<IBoosterInventoryService>().GetBoosterHandler(BoosterType.Magnet);
        // More than 50 of the 60 minutes must be left, which leaves room for the seconds played.
        Assert.Equal(("TimeLimited", true), (lightning.CurrentState.Value!.StateName, magnet.TimeLeft > TimeSpan.FromMinutes(50)));
    }

    [Fact]
    public void ReportsTellThatBoostersAreFreeThoughTheLevelsOwnUseIsSpent()
    {
        using var events = new EventGame(Level);
        var magnet = events.Get<IBoosterInventoryService>().GetBoosterHandler(BoosterType.Magnet);
        magnet.AddTimeLimited(TimeSpan.FromHours(1));
        magnet.Use();
        var told = new AnalyticsEvent("level_event");
        events.Get<PlayerKeys>().AddTo(told);
        Assert.Equal(1, told.AsDictionary()["limited_time_magnet_active_ind"]);
    }
}
