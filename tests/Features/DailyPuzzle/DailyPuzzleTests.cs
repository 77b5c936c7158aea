using Core.Signal;
using Data.DataBaseNS;
using Nelvora.Core;
using Nelvora.Core.Signals;
using Nelvora.Core.StartUp;
using Nelvora.Game.GameLoop;
using Nelvora.Game.HoleGame.Signals;
using Nelvora.Game.Levels;
using Nelvora.Game.Screens;
using Newtonsoft.Json.Linq;
using Modules.Level.Scripts;
using Quillfen.Nelvora.DailyPuzzle.Runtime;

namespace Nelvora.Features.Tests.DailyPuzzle;

/// <summary>The whole game, on the twentieth of a month.</summary>
public sealed class DailyPuzzleTests() : FeatureTests(typeof(DailyPuzzleController).Assembly)
{
    private const int LevelsBehind = 20, Today = 20;

    [Fact]
    public void ADayIsWonOnceAndItsMilestonePaysOnce()
    {
        using var events = new EventGame(LevelsBehind, Today);
        OpenCalendar(events);
        Win(events, 1, 2, 3, 4, 5, 6);
        PlayToday(events);
        var coins = PlayerData.Coin;
        SignalBus.Get<HoleGameGoalsReachedSignal>().Invoke(0);
        events.Until(() => events.Finger.Sees("Day won!"));
        events.Game.Host.Run(2);
        events.Finger.Tap("Continue");
        // The mark flies, the bar fills, and the seventh day's chest opens.
        events.Until(() =>
        {
            events.Finger.TryTap("Not now");
            return events.Finger.Sees("Claim");
        });
        Assert.Equal(coins + 20 + 150, PlayerData.Coin);
    }

    private static void OpenCalendar(EventGame events)
    {
        events.Finger.Tap("Daily");
        events.Until(() => events.Finger.Sees("Play") && events.Finger.Sees($"day {Today}"));
        events.Game.Host.Run(1);
    }

    /// <summary>As if they had been played.</summary>
    private static void Win(EventGame events, params int[] days)
    {
        var attempts = events.Get<ILevelAttemptTrackingService>();
        foreach (var day in days)
        {
            attempts.AttemptStarted(new DailyPuzzleProgressionStrategy());
            attempts.AttemptDailyPuzzleSucceedLevel(new JObject { ["features"] = new JObject() }, day);
        }
        events.Until(() => events.Get<DailyPuzzleController>().CurrentLiveOp?.Data.State?.CurrentAmount == days.Length);
    }

    private static void PlayToday(EventGame events)
    {
        events.Finger.Tap("Play");
        events.Until(static () => LevelManager.Instance?.levelState == LevelState.InLevel);
        events.Game.Host.Run(2);
        Assert.Contains($"Day {Today}", events.Finger.Texts());
    }
}
