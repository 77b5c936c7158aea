/*
 * Checks that only a daily level gets a running clock and that the clock halts during a pause. The
 * controller lives in the host's world, and the TimerChanged event is the evidence: Runs forgets
 * the last value, runs one frame and looks whether a new one came.
 */
using Core;
using Core.Event;
using Nelvora.Core;
using Nelvora.Core.Signals;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Calendar;
using Nelvora.Game.GameLoop;
using Quillfen.Nelvora.LevelContinuePause.Runtime;

namespace Nelvora.Game.Tests.Calendar;

public sealed class DailyLevelControllerTests : IDisposable
{
    private readonly GameHost _host = new();
    private readonly DailyLevelController _controller = new();
    private double? _left;

    public DailyLevelControllerTests()
    {
        IdleService.Serve(_controller, new DefaultTimeProvider());
        _host.World.Add(new SceneObject("level").With(_controller));
        EventManager.TimerChanged += Hear;
    }

    public void Dispose()
    {
        // The event is static, so without this the test object would be kept and would hear the
        // clocks of later tests.
        EventManager.TimerChanged -= Hear;
        _host.Dispose();
    }

    [Fact]
    public void OnlyADailyLevelHasAClockOfItsOwn()
    {
        Assert.Equal([true, false], new[] { true, false }.Select(IsTimed));
    }

    /// <summary>An offer may open during the level, when a booster has run out.</summary>
    [Fact]
    public void TheClockStopsWhileTheLevelIsPaused()
    {
        Assert.True(IsTimed(isDaily: true));
        SignalBus.Get<LevelPauseSignal>().Invoke();
        Assert.False(Runs());
        SignalBus.Get<LevelContinueSignal>().Invoke();
        Assert.True(Runs());
    }

    private bool IsTimed(bool isDaily)
    {
        _controller.LevelInitialize(new LevelEntranceDetails(isDaily ? GameState.DAILYQUEST : GameState.NORMALSEQUENCE)
        {
            levelProperty = new LevelProperty([], 0, 90, isDaily),
        });
        return Runs();
    }

    private bool Runs()
    {
        _left = null;
        _host.RunFrame(0.02f);
        // The level has 90 seconds and a frame takes 0.02, so a running clock stays well above 80.
        // Without an event the value is null, and the comparison gives false.
        return _left is > 80;
    }

    private void Hear(double left) => _left = left;
}
