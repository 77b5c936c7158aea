/*
 * Checks the clock of a timed level: its start, its standstill under a cover, added time, loss and
 * revival, the pause popup and the last seconds. The constructor builds timer, pause and service
 * around the same data and views, has the host call the timer's Tick in its frames and collects
 * each loss in _lost. xUnit then awaits InitializeAsync before the test runs. To get a running
 * clock, a test prepares a level, invokes TimeBaseLevelInputDetectedSignal for the first movement
 * and lets time pass with _host.Run.
 */
using Common.ScenarioEditor;
using Modules.Booster.Scripts;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.Interfaces;
using Modules.NelvoMaster.Scripts.Service;
using Nelvora.Core;
using Nelvora.Core.Signals;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Game.GameLoop;
using Nelvora.Game.HoleGame.Signals;
using Nelvora.Game.Levels;
using Nelvora.Game.LevelScreens;
using Quillfen.Nelvora.Common;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Tests.Levels;

public sealed class LevelClockTests : IAsyncLifetime
{
    private readonly GameHost _host = new();
    private readonly TimeBaseLevelDataController _data = new();
    private readonly TimeBaseLevelActivationProvider _activation = new(new GameStateManagerWrapper());
    private readonly Cover _cover = new();
    private readonly TimeBaseLevelViewProvider _views = new();
    private readonly TimeBaseLevelTimerController _timer;
    private readonly TimeBaseLevelPauseController _pause;
    private readonly TimeBaseLevelService _service;
    /// <summary>
    /// Gets one entry for each lost signal, so a loss that is reported twice shows up as well.
    /// </summary>
    private readonly List<HoleGameLoseReason> _lost = [];

    public LevelClockTests()
    {
        _timer = new(_data, _views, _cover);
        _pause = new(_timer, _activation, _cover, _views, new Boosters(), new PlayerProgress(), new GameStateManagerWrapper());
        _service = new(_timer, _data, _activation, _pause, _views, new NoLevelRecovery());
        // The manager has to exist before the next line, which reaches it through Instance.
        _host.World.Add(new SceneObject().With(IdleService.Serve(new GameStateManager())));
        GameStateManager.Instance!.SetGameState(GameState.NORMALSEQUENCE);
        _host.On(FramePhase.Tick, _timer.Tick);
        SignalBus.Get<HoleGameLostSignal>().Subscribe(_lost.Add);
    }

    public async Task InitializeAsync() => await Task.WhenAll(_service.InitializeAsync(), _pause.InitializeAsync());

    public async Task DisposeAsync()
    {
        // This delegate equals the one given to Subscribe, since target and method are the same,
        // so the subscription is really removed.
        SignalBus.Get<HoleGameLostSignal>().Unsubscribe(_lost.Add);
        await Task.WhenAll(_service.DeinitializeAsync(), _pause.DeinitializeAsync());
        _host.Dispose();
    }

    [Fact]
    public void TheTimeRunsFromTheFirstMovementUnlessSomethingCoversTheBoard()
    {
        _service.PrepareLevel(new TimeBaseLevelConfigData { duration = 20, endTimeIndication = 10 });
        _host.Run(3);
        // Three seconds have passed without a movement, so nothing has been taken off. A duration
        // of 20 is held as 20.999, which still reads as 20 during the first second when cut to
        // whole seconds; the alert of 10 is held as 11.
        Assert.Equal((20.999f, 11), (_data.GetRemainingTimeView(), _data.GetAlertDuration()));
        SignalBus.Get<TimeBaseLevelInputDetectedSignal>().Invoke();
        _host.Run(5);
        Assert.Equal(16, _data.GetRemainingTime(), 0.1f);
        _cover.IsThere = true;
        _host.Run(5);
        // The cover has been there for five seconds, and the time is the same as before.
        Assert.Equal(16, _data.GetRemainingTime(), 0.1f);
        Assert.False(_timer.IsTimerActive.Value);
        _cover.IsThere = false;
        // About 15.999 seconds are left. Fifteen of them leave just under one, so the level still
        // goes on; the next five pass zero and must report a single loss.
        _host.Run(15);
        Assert.Empty(_lost);
        _host.Run(5);
        Assert.Equal([HoleGameLoseReason.TimeOver], _lost);
    }

    /// <summary>Swallowed seconds count even while they still fly to the clock.</summary>
    [Fact]
    public void AnHourglassInTheLastSecondSavesTheLevel()
    {
        _service.PrepareLevel(new TimeBaseLevelConfigData { duration = 1 });
        SignalBus.Get<TimeBaseLevelInputDetectedSignal>().Invoke();
        _host.Run(1.5f);
        // The 1 second is held as 1.999, so about 0.5 is left here and 10.5 after the addition.
        // Five seconds later the level still runs, and six more end it.
        _data.IncreaseRemainingTime(10);
        _host.Run(5);
        Assert.Empty(_lost);
        _host.Run(6);
        Assert.Equal([HoleGameLoseReason.TimeOver], _lost);
    }

    /// <summary>A clock may be swallowed while the seconds of a booster are still being counted up.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void TimeThatIsAddedDuringAnotherAdditionIsShown(float duration)
    {
        _service.PrepareLevel(new TimeBaseLevelConfigData { duration = 12 });
        SignalBus.Get<TimeBaseLevelInputDetectedSignal>().Invoke();
        _host.Finish(_timer.AddTime(10, 1));
        // Half of the first addition's duration, so that the second one arrives while the first is
        // still being counted up.
        _host.Run(0.5f);
        _host.Finish(_timer.AddTime(5, duration));
        _host.Run(2);
        // 12.999 + 10 + 5 = 27.999, less the 2.5 seconds of the two runs, is about 25.5.
        Assert.Equal(25.5f, _data.GetRemainingTimeView(), 0.1f);
        // The shown time may lag behind while it counts up, but in the end it has to meet the real
        // one.
        Assert.Equal(_data.GetRemainingTime(), _data.GetRemainingTimeView(), 0.001f);
    }

    [Fact]
    public void ALostLevelGoesOnWithMoreTimeAndCanBeLostAgain()
    {
        _service.PrepareLevel(new TimeBaseLevelConfigData { duration = 1 });
        SignalBus.Get<TimeBaseLevelInputDetectedSignal>().Invoke();
        _host.Run(3);
        SignalBus.Get<TimeBaseLevelOutOfTimeReviveSignal>().Invoke(15);
        // What ran past zero during the three seconds is not charged: the clock stands at 15.999,
        // just as for a newly prepared level of 15 seconds.
        Assert.Equal(15.999f, _data.GetRemainingTime(), 0.001f);
        // The clock goes on without another movement, so 17 seconds are enough for the second
        // loss.
        _host.Run(17);
        Assert.Equal([HoleGameLoseReason.TimeOver, HoleGameLoseReason.TimeOver], _lost);
        SignalBus.Get<PlayScreenDeactivatedSignal>().Invoke();
        Assert.False(_activation.IsTimeBaseLevelActive);
    }

    /// <summary>The end of the level always ends the pause.</summary>
    [Fact]
    public void APauseIsReportedAsOverOnlyIfThereWasOne()
    {
        var closed = 0;
        void Count() => closed++;
        SignalBus.Get<TimeBaseLevelPausePopUpClosedSignal>().Subscribe(Count);
        var view = new TimeBaseLevelPausePopUpView(() => { });
        _host.World.Add(new SceneObject().With(view));
        _views.RegisterPausePopUp(view);
        // No pause is open yet, so this call must not send the signal. Of the three deactivations
        // only the one right after the activation may do so.
        _pause.DeactivatePausePopUp();
        Assert.Equal(0, closed);
        _pause.ActivatePausePopUp(true);
        _pause.DeactivatePausePopUp();
        _pause.DeactivatePausePopUp();
        Assert.Equal(1, closed);
        SignalBus.Get<TimeBaseLevelPausePopUpClosedSignal>().Unsubscribe(Count);
    }

    [Fact]
    public void TheLastTenSecondsAreCountedAloud()
    {
        var counted = new List<int>();
        // Notes the shown time, cut to a whole number, each time the view plays its scenario for a
        // second.
        Scenario second = [Call(() => counted.Add((int)_data.GetRemainingTimeView()))];
        var view = new TimeBaseLevelTimerView(Timer(250, TimeFormatterKind.LevelDurationFormatter)) { secondScenario = second };
        _views.RegisterTimer(view);
        _service.PrepareLevel(new TimeBaseLevelConfigData { duration = 12, endTimeIndication = 30 });
        SignalBus.Get<TimeBaseLevelInputDetectedSignal>().Invoke();
        _host.Run(14);
        // The indication of 30 is longer than the whole level, yet the count begins at 9, so it
        // doesn't follow the start of the alert. The 14 seconds outlast the 12.999 of the clock,
        // which brings it down to 0.
        Assert.Equal([9, 8, 7, 6, 5, 4, 3, 2, 1, 0], counted);
    }

    [Fact]
    public void ABonusLevelIsCalmEvenAfterOneThatWasWonInTheLastSecond()
    {
        var view = new TimeBaseLevelTimerView(Timer(250, TimeFormatterKind.LevelDurationFormatter));
        _views.RegisterTimer(view);
        // Five seconds lie wholly within the indication of 30, so the view leaves Idle. It is then
        // used again for the next level, which has to bring it back.
        Play(new TimeBaseLevelConfigData { duration = 5, endTimeIndication = 30 });
        Assert.NotEqual(TimeBaseLevelTimerState.Idle, view.State);
        SignalBus.Get<PlayScreenDeactivatedSignal>().Invoke();
        Play(new TimeBaseLevelConfigData { duration = 70, endTimeIndication = 30, DisableAlert = true });
        Assert.Equal(TimeBaseLevelTimerState.Idle, view.State);

        void Play(TimeBaseLevelConfigData level)
        {
            _service.PrepareLevel(level);
            SignalBus.Get<TimeBaseLevelInputDetectedSignal>().Invoke();
            _host.Run(3);
        }
    }

    /// <summary>
    /// Covers the board while IsThere is set; registered detectors play no part.
    /// </summary>
    private sealed class Cover : ILevelRaycastDetectorController
    {
        public bool IsThere { get; set; }
        public bool IsBlocked() => IsThere;
        public void Register(LevelRaycastDetector detector) { }
        public void Unregister(LevelRaycastDetector detector) { }
    }

    /// <summary>
    /// No booster is ever active and no second is frozen, so boosters don't hold up the clock in
    /// these tests.
    /// </summary>
    private sealed class Boosters : IHoleGameBoosterController
    {
        public bool TryUseBooster(BoosterType boosterKind, float duration) => false;
        public T GetBoosterValue<T>(BoosterType type, string key, T defaultValue) => defaultValue;
        public Dictionary<BoosterType, float> GetActiveBoosters() => [];
        public bool IsActive(BoosterType type) => false;
        public float FrozenSeconds => 0;
    }
}
