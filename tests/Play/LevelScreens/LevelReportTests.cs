/*
 * Checks what analytics events say about a level. Each test starts from the lobby with progress 10
 * and opens a level through the game's own buttons. Report then lets the registered report parts
 * fill an empty event and returns its values by name. Some tests change the running game between
 * two reports, by pausing it or by starting another level, and look at what has changed.
 */
using Core.Analytics;
using Data.DataBaseNS;
using Modules.HoleGame.Runtime.Blockers.Data;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.Interfaces;
using Modules.Level.Scripts.Stats;
using Modules.Prebooster;
using Nelvora.Core.StartUp;
using Nelvora.Game.Analytics;
using Nelvora.Game.GameLoop;
using Quillfen.Nelvora.Common.Common;

namespace Nelvora.Game.Tests.LevelScreens;

public sealed class LevelReportTests : IDisposable
{
    private readonly WholeGame _game = new(static () => PlayerData.Progress = 10);

    public LevelReportTests() => _game.OpenLobby();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void ReportsOfALevelTellItsClockAndHowItWasEased()
    {
        OpenLevel();
        var told = Report();
        Assert.Equal((1, false), (told["is_time_based_level"], told["dlb_activated"]));
        // The cast unboxes, so it also fails when the value is missing or is not an int.
        Assert.InRange((int)told["time_left"]!, 1, 600);
    }

    [Fact]
    public void LeavingTheWindowEndsASession_AndStopsTheLevelsClock()
    {
        OpenLevel();
        var left = Report()["time_left"];
        // Five seconds pass while the game is paused, and the time left must be the same before
        // and after. Both session events are looked for at the end, in the order in which they
        // were told.
        _game.Host.SetPaused(true);
        _game.Host.Run(5);
        Assert.Equal(left, Report()["time_left"]);
        _game.Host.SetPaused(false);
        Assert.Equal(["session_end", "return_from_background"], _game.Told.Where(static name => name is "session_end" or "return_from_background"));
    }

    [Fact]
    public void TheStartOfALevelTellsWhatWasTakenAlong()
    {
        OpenLevel();
        var container = NelvoApplication.RootContext!.Container;
        // Added by hand, since OpenLevel taps nothing but Play. Lightning must show up as the
        // first prebooster and leave the second at 0.
        container.Resolve<IPreBoosterProviderContainer>().Add(PreBoosterKind.Lightning, PreBoosterSource.Inventory);
        var report = new AnalyticsEvent("any");
        // Report can't be used here, because it describes a restart and this is about the start.
        foreach (var part in container.ResolveAll<ILevelReportPart>())
            part.DecorateLevelEvent(report, LevelStatus.Start);
        Assert.Equal(
            (1, 0),
            (report.AsDictionary()["total_active_prebooster_1_in_level"], report.AsDictionary()["total_active_prebooster_2_in_level"]));
    }

    /// <summary>The level before may have more goals than this one.</summary>
    [Fact]
    public void ALevelIsNotDescribedByTheOneBefore()
    {
        OpenLevel();
        // Shows that there is a value to lose; without it the last check would pass even if the
        // goal's size were never reported.
        Assert.Contains("goal_1_size", Report().Keys);
        var game = NelvoApplication.RootContainer.Resolve<IHoleGameController>();
        game.StartLevel(game.CurrentLevelLayout!, levelDuration: 60, endTimeIndication: 10, levelId: 1, isBonusLevel: false);
        Assert.DoesNotContain("goal_1_size", Report().Keys);
    }

    [Fact]
    public void GoalsThatAreStillInAChestDontCountAsCollected()
    {
        OpenLevel();
        var game = NelvoApplication.RootContainer.Resolve<IHoleGameController>();
        var layout = game.CurrentLevelLayout!;
        var chest = new HoleGameGoalBlockerGroupData { ChestContents = [new(layout.Goals[0], 8)] };
        // The layout has to be changed before StartLevel, which builds the level from it. The
        // chest holds 8 of the first goal, and none of them may count.
        layout.BlockersConfigurationData = new() { GoalBlockerDataByType = new() { [HoleGameBlockerType.Chest] = new() { [1] = chest } } };
        game.StartLevel(layout, levelDuration: 60, endTimeIndication: 10, levelId: 1, isBonusLevel: false);
        Assert.Equal((0, 0f), (Report()["collectable_count"], Report()["complete_ratio"]));
    }

    /// <summary>
    /// Parts are resolved anew for each report and run in the container's order, each adding to the
    /// same event, first its general values and then those of the level.
    /// </summary>
    private static Dictionary<string, object?> Report()
    {
        var report = new AnalyticsEvent("any");
        foreach (var part in NelvoApplication.RootContext!.Container.ResolveAll<ILevelReportPart>())
        {
            part.DecorateEvent(report);
            part.DecorateLevelEvent(report, LevelStatus.Restart);
        }
        return report.AsDictionary();
    }

    private void OpenLevel()
    {
        // Play is tapped twice: the first tap leads to the screen that offers "Bigger start", the
        // second one there begins the level.
        _game.Finger.Tap("Play");
        _game.Until(() => _game.Finger.Sees("Bigger start"));
        _game.Host.Run(1);
        _game.Finger.Tap("Play");
        _game.Until(static () => LevelManager.Instance is { levelState: LevelState.InLevel });
    }
}
