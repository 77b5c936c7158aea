/*
 * Tests that LevelUpdateRunner counts only time in which a level is really played. The host calls
 * Tick on its frames, signals start, pause and resume the level, and Played runs the host and
 * checks the total so far.
 */
using Core.Signal;
using Modules.Level.Scripts;
using Nelvora.Core;
using Nelvora.Core.Signals;
using Nelvora.Engine.Hosting;
using Nelvora.Game.GameLoop;
using Quillfen.Nelvora.LevelContinuePause.Runtime;

namespace Nelvora.Game.Tests.Levels;

public sealed class LevelUpdateRunnerTests : IDisposable
{
    private readonly GameHost _host = new();
    private readonly State _state = new();
    private readonly LevelUpdateRunner _runner;

    public LevelUpdateRunnerTests()
    {
        _runner = new LevelUpdateRunner(_state, new NoLevelRecovery());
        _runner.InitializeAsync();
        _host.On(FramePhase.Tick, _runner.Tick);
    }

    /// <summary>
    /// The runner stops listening to the static SignalBus before its host goes away.
    /// </summary>
    public void Dispose()
    {
        _runner.DeinitializeAsync();
        _host.Dispose();
    }

    [Fact]
    public void OnlyTheTimeThatIsPlayedCounts()
    {
        Played(0, 1);
        SignalBus.Get<LevelStartSignal>().Invoke();
        Played(2, 2);
        // Pauses are counted: after two of them, one continue still leaves the level paused.
        SignalBus.Get<LevelPauseSignal>().Invoke();
        SignalBus.Get<LevelPauseSignal>().Invoke();
        SignalBus.Get<LevelContinueSignal>().Invoke();
        Played(2, 1);
        SignalBus.Get<LevelContinueSignal>().Invoke();
        // Lost focus stops the time by itself, without any open pause.
        SignalBus.Get<OnApplicationFocusSignal>().Invoke(false);
        Played(2, 1);
        SignalBus.Get<OnApplicationFocusSignal>().Invoke(true);
        Played(3, 1);
        _state.GameState = GameState.LOBBY;
        // A pause in the lobby must not be remembered, or the time would stand still after the
        // return to the level.
        SignalBus.Get<LevelPauseSignal>().Invoke();
        Played(3, 1);
        _state.GameState = GameState.NORMALSEQUENCE;
        Played(4, 1);
    }

    /// <summary>
    /// The expected value is the total since the start, not the time added by this call.
    /// </summary>
    private void Played(float expected, float seconds)
    {
        _host.Run(seconds);
        Assert.Equal(expected, _runner.TimeSinceLevelStart, 0.1f);
    }

    private sealed class State : IGameStateManager
    {
        public GameState GameState { get; set; } = GameState.NORMALSEQUENCE;
        public string FailReason => "";
    }
}
