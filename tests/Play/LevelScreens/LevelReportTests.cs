using Core.Analytics;
using Data.DataBaseNS;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Hosting;
using Nelvora.Game.Analytics;
using Nelvora.Game.GameLoop;
using System.Collections.Concurrent;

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
        Assert.InRange((int)told["time_left"]!, 1, 600);
    }

    [Fact]
    public void WhoLeavesTheWindowEndsASession_AndTheLevelsClockStands()
    {
        OpenLevel();
        var (told, left) = (new ConcurrentQueue<string>(), Report()["time_left"]);
        void Note(LogEntry entry) => told.Enqueue(entry.Text);
        Log.Written += Note;
        _game.Host.SetPaused(true);
        _game.Host.Run(5);
        Assert.Equal(left, Report()["time_left"]);
        _game.Host.SetPaused(false);
        Log.Written -= Note;
        Assert.Equal(["event session_end", "event return_from_background"], told.Where(static text => text is "event session_end" or "event return_from_background"));
    }

    private static Dictionary<string, object?> Report()
    {
        var report = new AnalyticsEvent("any");
        foreach (var part in NelvoApplication.RootContext!.Container.ResolveAll<ILevelReportPart>())
            part.DecorateEvent(report);
        return report.AsDictionary();
    }

    private void OpenLevel()
    {
        _game.Finger.Tap("Play");
        _game.Until(() => _game.Finger.Sees("Take one along?"));
        _game.Host.Run(1);
        _game.Finger.Tap("Play");
        _game.Until(static () => LevelManager.Instance is { levelState: LevelState.InLevel });
    }
}
