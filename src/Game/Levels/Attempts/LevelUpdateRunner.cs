using Core.Signal;
using Levels;
using Nelvora.Core;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Levels.Recovery;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.LevelContinuePause.Runtime;
using Quillfen.Nelvora.TriggerResolver.Signals;

namespace Modules.Level.Scripts;

/// <summary>Each hold is given back by one release; the level runs while there is none.</summary>
public sealed class LevelLockLogic
{
    private const int UnlockState = 0;

    private int _lockCounter;

    public bool IsLocked() => _lockCounter != UnlockState;
    public void Lock() => _lockCounter++;
    public void Reset() => _lockCounter = UnlockState;

    public void Unlock(bool hasFocus)
    {
        _lockCounter--;
        if (!IsLocked() && hasFocus)
            SignalBus.Get<ZeroLockCounterReachedSignal>().Invoke();
    }
}

/// <summary>The stored time of a level that was broken off.</summary>
public sealed record LevelUpdateRecoveryData(float TimeSinceLevelStart);

public interface ILevelUpdateRunner
{
    float TimeSinceLevelStart { get; }

    /// <summary>Called in each frame that counts. The game itself doesn't set it.</summary>
    Action? TickOneEveryUpdate { get; set; }
}

/// <summary>Measures how long the present level has been played: not while something covers it, nor while the game is away.</summary>
public sealed class LevelUpdateRunner(IGameStateManager gameStateManager, ILevelRecoveryModeStateProvider levelRecoveryModeStateProvider)
    : GameService, ILevelUpdateRunner, ITickable, ILevelRecoveryStateCustomData
{
    private const string LevelDurationDomain = "LevelUpdate";

    private readonly LevelLockLogic _levelLockLogic = new();
    private readonly List<(BaseSignal Signal, Action<ISignal> Handler)> _holds = [];
    private bool _hasFocus = true;

    /// <summary>
    /// The number of holds since the level was built. There can be one before the level starts, because a resumed level first opens the settings.
    /// </summary>
    private int _holdsSinceBuilt;

    public float TimeSinceLevelStart { get; private set; }
    public Action? TickOneEveryUpdate { get; set; }
    public string LevelRecoveryDomain => LevelDurationDomain;

    private bool IsInNormalLevel => gameStateManager.GameState == GameState.NORMALSEQUENCE;

    public override Task InitializeAsync()
    {
        _levelLockLogic.Lock();
        Listen<LevelPreAttemptSignal>(ForgetHolds);
        Listen<LevelStartSignal>(OnLevelStart);
        Listen<OnApplicationFocusSignal>(ApplicationFocus);
        foreach (var (pause, resume) in LevelHolds.All())
        {
            Follow(pause, OnLevelPause);
            Follow(resume, OnLevelContinue);
        }
        return Task.CompletedTask;
    }

    public override Task DeinitializeAsync()
    {
        foreach (var (signal, handler) in _holds)
            signal.Unsubscribe(handler);
        _holds.Clear();
        TickOneEveryUpdate = null;
        return base.DeinitializeAsync();
    }

    public void Tick()
    {
        if (!IsInNormalLevel || _levelLockLogic.IsLocked() || !_hasFocus)
            return;
        TimeSinceLevelStart += GameHost.Current.Clock.Delta;
        TickOneEveryUpdate?.Invoke();
    }

    public JToken Serialize() => JObject.FromObject(new LevelUpdateRecoveryData(TimeSinceLevelStart));
    public void ResetTimers() => TimeSinceLevelStart = 0;

    private void ForgetHolds() => _holdsSinceBuilt = 0;

    /// <summary>Holds from before the level was built don't count: the end of the last level is one that nobody releases.</summary>
    private void OnLevelStart()
    {
        if (!IsInNormalLevel)
            return;
        ResetTimers();
        _levelLockLogic.Reset();
        for (; _holdsSinceBuilt > 0; _holdsSinceBuilt--)
            _levelLockLogic.Lock();
        if (levelRecoveryModeStateProvider.IsSnapshotLoaded
            && levelRecoveryModeStateProvider.TryLoadGameStateData<LevelUpdateRecoveryData>(LevelDurationDomain, out var kept))
            TimeSinceLevelStart = kept.TimeSinceLevelStart;
    }

    private void OnLevelPause(ISignal signal)
    {
        if (!IsInNormalLevel)
            return;
        _levelLockLogic.Lock();
        _holdsSinceBuilt++;
        SignalBus.Get<OnLevelPauseSignal>().Invoke();
    }

    private void OnLevelContinue(ISignal signal)
    {
        if (!IsInNormalLevel)
            return;
        _levelLockLogic.Unlock(_hasFocus);
        _holdsSinceBuilt = Math.Max(_holdsSinceBuilt - 1, 0);
    }

    private void ApplicationFocus(bool hasFocus)
    {
        _hasFocus = hasFocus;
        if (_levelLockLogic.IsLocked() || !hasFocus)
            SignalBus.Get<OnLevelPauseSignal>().Invoke();
        else
            SignalBus.Get<ZeroLockCounterReachedSignal>().Invoke();
    }

    private void Follow(BaseSignal signal, Action<ISignal> handler)
    {
        signal.Subscribe(handler);
        _holds.Add((signal, handler));
    }
}
