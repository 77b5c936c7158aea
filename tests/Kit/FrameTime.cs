using System.Diagnostics;
using System.Runtime.CompilerServices;
using Core;
using Nelvora.Engine.Hosting;
using TimeProvider = System.TimeProvider;

namespace Nelvora.Tests;

/// <summary>
/// What the device, the game and its backend go by in a test: this time passes with the game's frames, however quickly they come. While no game
/// runs it keeps to the real one.
/// </summary>
public sealed class FrameTime : TimeProvider
{
    private static readonly TimeSpan Pulse = TimeSpan.FromMilliseconds(10);

    private readonly DateTimeOffset _start = System.GetUtcNow();
    private readonly long _startStamp = System.GetTimestamp();
    private readonly Lock _lock = new();
    private readonly List<Alarm> _alarms = [];
    private TimeSpan _passed;
    private long? _restingSince;
    private Timer? _pulse;

    private FrameTime() => Rest();

    public static FrameTime Current { get; } = new();

    /// <summary>Frames take as long as a player sees them. Only for a backend that is a program of its own: nobody can see whether it is at work.</summary>
    public bool IsReal { get; set; }

    private TimeSpan Passed
    {
        get
        {
            lock (_lock)
                return _passed + (_restingSince is { } stamp ? System.GetElapsedTime(stamp) : default);
        }
    }

    public override DateTimeOffset GetUtcNow() => _start + Passed;
    public override long GetTimestamp() => _startStamp + (long)(Passed.TotalSeconds * Stopwatch.Frequency);

    public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period)
    {
        var alarm = new Alarm(this, () => callback(state));
        alarm.Change(dueTime, period);
        return alarm;
    }

    /// <summary>From now on the game's frames are what passes. None of them begins before others have done what the last one asked of them.</summary>
    public void Follow(GameHost host)
    {
        lock (_lock)
            (_passed, _restingSince) = (Passed, null);
        _pulse?.Dispose();
        Others.Meet();
        var last = System.GetTimestamp();
        host.On(FramePhase.EndOfFrame, () =>
        {
            var frame = TimeSpan.FromSeconds(host.Clock.UnscaledDelta);
            if (IsReal)
                SpinWait.SpinUntil(() => System.GetElapsedTime(last) >= frame);
            else
                Others.Finish(frame);
            last = System.GetTimestamp();
            Pass(frame);
        });
        host.Quitting += Rest;
    }

    [ModuleInitializer]
    internal static void Begin() => DeviceClock.Source = Current;

    /// <summary>Whoever ends the game may wait for what waits for an alarm.</summary>
    private void Rest()
    {
        lock (_lock)
            _restingSince = System.GetTimestamp();
        _pulse = new Timer(_ => Pass(default), null, Pulse, Pulse);
    }

    private void Pass(TimeSpan time)
    {
        lock (_lock)
        {
            _passed += time;
            _alarms.ForEach(alarm => alarm.RingAt(Passed));
        }
    }

    private sealed class Alarm(FrameTime time, Action ring) : ITimer
    {
        private TimeSpan? _next;
        private TimeSpan _period;

        public bool Change(TimeSpan dueTime, TimeSpan period)
        {
            lock (time._lock)
            {
                (_next, _period) = (dueTime < default(TimeSpan) ? null : time.Passed + dueTime, period);
                if (!time._alarms.Contains(this))
                    time._alarms.Add(this);
            }
            return true;
        }

        /// <summary>Off the game's thread, as any other timer.</summary>
        public void RingAt(TimeSpan now)
        {
            if (_next is not { } due || due > now)
                return;
            ThreadPool.QueueUserWorkItem(_ => ring());
            _next = _period > default(TimeSpan) ? due + _period : null;
        }

        public void Dispose()
        {
            lock (time._lock)
                time._alarms.Remove(this);
        }

        public ValueTask DisposeAsync()
        {
            Dispose();
            return default;
        }
    }
}
