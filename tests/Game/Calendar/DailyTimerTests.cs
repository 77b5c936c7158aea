/*
 * Follows the timer of a daily level through pauses, losses and revivals. Pass moves a clock that
 * otherwise stands still and then runs a frame, in which the timer notices the change. The results
 * are the seconds shown through the TimerChanged event and the total and remaining time told to
 * the daily puzzle.
 */
using Core.Event;
using Modules.HoleGame.Runtime.Interfaces;
using Nelvora.Core;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Tests.Levels;
using Nelvora.Game.Tests.Persistence;
using Nelvora.Game.Tests.Screens;
using Timer = Nelvora.Game.Calendar.Timer;

namespace Nelvora.Game.Tests.Calendar;

public sealed class DailyTimerTests : IDisposable
{
    private readonly GameHost _host = new();
    private readonly StandingTime _clock = new();
    private readonly FakeToggles _toggles = new();
    private readonly Timer _timer;
    private double _shown;
    private (float Total, float Remaining) _told;

    public DailyTimerTests()
    {
        EventManager.TimerChanged += Show;
        _timer = new Timer(new GameStateManagerWrapper(), _toggles, new Told(this), _clock, IdleService.Of<IRunningLevel>());
        _host.World.Add(new SceneObject("level").With(_timer));
        // The 120 seconds are set before the level begins, and the tests count down from them.
        _timer.Initialize(120);
        _timer.LevelInitialize(new LevelEntranceDetails(GameState.DAILYQUEST));
    }

    public void Dispose()
    {
        EventManager.TimerChanged -= Show;
        _host.Dispose();
    }

    [Fact]
    public void APopupStopsTheClockAndAFailScreenCostsNothing()
    {
        Pass(30);
        _timer.StopTimer();
        Pass(20);
        _timer.ResumeTimer();
        // No time passes, but the frame brings a fresh value: 120 - 30 = 90, without the 20
        // seconds of the popup.
        Pass(0);
        Assert.Equal(90, _shown, 0.01);
        _timer.LevelFail(new LevelLostEventParams(FailReason.BOMB, 0, 0, 0));
        Assert.Equal((120, 90), _told);
        // These 40 seconds fall between loss and revival and aren't charged, so one more second
        // after it gives 89.
        Pass(40);
        _timer.LevelRevive(new LevelReviveParams(FailReason.BOMB));
        Pass(1);
        Assert.Equal(89, _shown, 0.01);
        Assert.Equal((120, 90), _told);
    }

    [Theory]
    [InlineData(true, 60)]
    [InlineData(false, 180)]
    public void EachReviveAfterTheEndGivesMinutes(bool isPuzzle, int seconds)
    {
        if (isPuzzle)
            _toggles.On.Add("new_daily_puzzle");
        var manager = IdleService.Serve(new GameStateManager());
        _host.World.Add(new SceneObject().With(manager));
        manager.SetGameState(GameState.DAILYQUEST);
        for (var revive = 1; revive <= 2; revive++)
        {
            // 200 seconds are more than any round has (120 at first, then 60 or 180), so the clock
            // runs out and stops at 0.
            Pass(200);
            Assert.Equal(0, _shown);
            _timer.LevelFail(new LevelLostEventParams(FailReason.TIMESISUP, 0, 0, 0));
            _timer.LevelRevive(new LevelReviveParams(FailReason.TIMESISUP));
            // The total grows with each revival, while the remaining time is only what was just
            // added. For a puzzle the second one gives 120 + 60 * 2 = 240 in total and 60 left.
            Assert.Equal((120 + seconds * revive, seconds), _told);
        }
    }

    private void Show(double seconds) => _shown = seconds;

    private void Pass(int seconds)
    {
        // The clock moves first, because the frame is what makes the timer read it.
        _clock.Time += TimeSpan.FromSeconds(seconds);
        _host.RunFrame(0.02f);
    }

    private sealed class Told(DailyTimerTests test) : NoDailyPuzzle
    {
        public override void SetTimeValues(float duration, float timeLeft) => test._told = (duration, timeLeft);
    }
}
