using Nelvora.Engine.Scenes;

namespace Nelvora.Engine.Motion;

public enum LoopMode { Restart, BackAndForth, Incremental }

/// <summary>Something that runs over time: a tween or a sequence of them.</summary>
public abstract class Movement
{
    /// <summary>Endless motions run for days; a float would soon be too coarse to add a frame to.</summary>
    private double _elapsed;
    private float _delay;
    private TaskCompletionSource? _done;
    private Action? _completed, _killed;
    private bool _hasStarted;

    /// <summary>Seconds of one pass.</summary>
    public abstract float Duration { get; }

    /// <summary>Passes; -1 never ends.</summary>
    public int Loops { get; private set; } = 1;
    public LoopMode LoopMode { get; private set; }
    public bool IsUnscaled { get; private set; }
    public bool IsPaused { get; set; }
    public float Speed { get; set; } = 1;
    public object? Target { get; private set; }

    /// <summary>Neither completed nor killed.</summary>
    public bool IsActive { get; private set; } = true;
    public bool IsComplete { get; private set; }

    /// <summary>Includes the delay and all repetitions.</summary>
    public float TotalDuration => _delay + (Loops < 0 ? float.PositiveInfinity : Duration * Loops);
    internal bool IsNested { get; set; }

    /// <summary>Completes when the motion ends, even if it was stopped.</summary>
    public Task Done
    {
        get
        {
            if (!IsActive)
                return Task.CompletedTask;
            _done ??= new TaskCompletionSource();
            return _done.Task;
        }
    }

    public System.Runtime.CompilerServices.TaskAwaiter GetAwaiter() => Done.GetAwaiter();

    protected internal abstract void Begin();

    /// <summary>Shows one pass at a time between 0 and its duration.</summary>
    protected internal abstract void Show(float time, int pass);

    internal void SetDelay(float seconds) => _delay = seconds;
    internal void SetLoops(int count, LoopMode mode)
    {
        Loops = count == 0 ? 1 : count;
        LoopMode = mode;
    }
    internal void SetUnscaled() => IsUnscaled = true;
    internal void SetTarget(object target) => Target = target;
    internal void OnComplete(Action call) => _completed += call;
    internal void OnlyOnComplete(Action call) => _completed = call;
    internal void OnKill(Action call) => _killed += call;

    /// <summary>Jumps to the end and reports it. A motion without an end only stops.</summary>
    public void Complete()
    {
        if (!IsActive)
            return;
        if (Loops > 0)
            MoveTo(TotalDuration);
        if (IsActive)
            End(completed: Loops > 0);
    }

    /// <summary>Ends it where it is.</summary>
    public void Kill()
    {
        if (IsActive)
            End(completed: false);
    }

    internal void Step(float seconds)
    {
        if (!IsPaused && IsActive)
            MoveTo(_elapsed + seconds * Speed);
    }

    /// <summary>Moves to a time that counts from the start, with the delay.</summary>
    internal void MoveTo(double time)
    {
        if (Target is IPart { IsDestroyed: true })
        {
            Kill();
            return;
        }
        _elapsed = Math.Max(time, 0);
        var run = _elapsed - _delay;
        if (run < 0 || (IsNested && run == 0 && !_hasStarted && Duration > 0))
            return;
        StartOnce();
        var ends = Loops > 0 && run >= Duration * Loops - 1e-5f;
        var pass = Duration <= 0 ? 0 : ends ? Loops - 1 : (int)(run / Duration);
        ShowPass(ends ? Duration : Duration <= 0 ? 0 : (float)(run - pass * (double)Duration), pass);
        if (ends && IsActive && !IsNested)
            End(completed: true);
        else if (ends && !IsComplete)
            Finish();
    }

    private void ShowPass(float time, int pass) => Show(LoopMode == LoopMode.BackAndForth && (pass & 1) == 1 ? Duration - time : time, pass);

    private void StartOnce()
    {
        if (_hasStarted)
            return;
        _hasStarted = true;
        Begin();
    }

    /// <summary>Within a sequence: done for this pass, but it may be run again.</summary>
    private void Finish()
    {
        IsComplete = true;
        _completed?.Invoke();
    }

    /// <summary>Within a sequence that begins again.</summary>
    internal void Rewind()
    {
        _elapsed = 0;
        IsComplete = false;
        if (_hasStarted)
            ShowStart();
    }

    private protected virtual void ShowStart() => Show(0, 0);

    /// <summary>A callback may throw, and code that awaits the motion must still go on.</summary>
    private void End(bool completed)
    {
        IsActive = false;
        try
        {
            if (completed && !IsComplete)
                Finish();
        }
        finally
        {
            try
            {
                _killed?.Invoke();
            }
            finally
            {
                _done?.TrySetResult();
            }
        }
    }
}

public static class MotionSettings
{
    public static T Delay<T>(this T motion, float seconds) where T : Movement { motion.SetDelay(seconds); return motion; }
    public static T Loop<T>(this T motion, int passes = -1, LoopMode mode = LoopMode.Restart)
        where T : Movement
    { motion.SetLoops(passes, mode); return motion; }

    /// <summary>Follows the device's time, not the game's.</summary>
    public static T Unscaled<T>(this T motion) where T : Movement { motion.SetUnscaled(); return motion; }

    /// <summary>The motion ends with this object, and can be stopped through it.</summary>
    public static T For<T>(this T motion, object target) where T : Movement { motion.SetTarget(target); return motion; }
    public static T Completed<T>(this T motion, Action call) where T : Movement { motion.OnComplete(call); return motion; }

    /// <summary>Replaces all earlier callbacks.</summary>
    public static T CompletedOnly<T>(this T motion, Action call) where T : Movement { motion.OnlyOnComplete(call); return motion; }
    public static T Killed<T>(this T motion, Action call) where T : Movement { motion.OnKill(call); return motion; }

    /// <summary>Kills it when the token is cancelled.</summary>
    public static T CancelWith<T>(this T motion, CancellationToken token) where T : Movement
    {
        var registration = token.Register(static state => ((Movement)state!).Kill(), motion);
        motion.OnKill(() => registration.Dispose());
        return motion;
    }
}
