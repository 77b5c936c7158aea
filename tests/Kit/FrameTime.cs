using System.Diagnostics;
using System.Runtime.CompilerServices;
using Core;
using Nelvora.Engine.Hosting;
using TimeProvider = System.TimeProvider;

namespace Nelvora.Tests;

/// <summary>
/// The clock of the device, the game and its backend in a test. It moves with the game's frames, no matter how fast they run. While no game runs, it
/// moves with the real time.
/// </summary>
public sealed class FrameTime : TimeProvider
{
    private readonly DateTimeOffset _start = System.GetUtcNow();
    private readonly long _startStamp = System.GetTimestamp();
    private readonly Lock _lock = new();
    private readonly List<Alarm> _alarms = [];
    private TimeSpan _passed;
    private readonly Timer _next;
    private long? _restingSince = System.GetTimestamp();

    private FrameTime() => _next = new Timer(_ => Pass(default), null, Timeout.Infinite, Timeout.Infinite);

    public static FrameTime Current { get; } = new();

    /// <summary>
    /// If true, frames take as long as for a player. Needed if the backend is a separate process, since the tests can't see whether it is working.
    /// </summary>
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

    /// <summary>From now on, the time follows the game's frames. Each frame waits for the work that the last one has started elsewhere.</summary>
    public void Follow(GameHost host)
    {
        lock (_lock)
            (_passed, _restingSince) = (Passed, null);
        Others.Meet();
        var last = System.GetTimestamp();
        host.On(FramePhase.EndOfFrame, () =>
        {
            var frame = TimeSpan.FromSeconds(host.Clock.UnscaledDelta);
            if (IsReal)
                SpinWait.SpinUntil(() => System.GetElapsedTime(last) >= frame);
            else
            {
                Echo.Await(frame);
                Others.Finish(frame);
            }
            last = System.GetTimestamp();
            Pass(frame);
        });
        host.Quitting += Rest;
    }

    [ModuleInitializer]
    internal static void Begin() => DeviceClock.Source = Current;

    private void Rest()
    {
        lock (_lock)
            _restingSince ??= System.GetTimestamp();
        Pass(default);
    }

    private void Pass(TimeSpan time)
    {
        lock (_lock)
        {
            _passed += time;
            _alarms.ForEach(alarm => alarm.RingAt(Passed));
            AwaitNext();
        }
    }

    /// <summary>Waits for the next alarm. When a game ends, other threads may still need it.</summary>
    private void AwaitNext()
    {
        if (_restingSince != null && _alarms.Min(static alarm => alarm.Next) is { } next)
            _next.Change(next > Passed ? next - Passed : default, Timeout.InfiniteTimeSpan);
    }

    private sealed class Alarm(FrameTime time, Action ring) : ITimer
    {
        private TimeSpan _period;

        public TimeSpan? Next { get; private set; }

        public bool Change(TimeSpan dueTime, TimeSpan period)
        {
            lock (time._lock)
            {
                (Next, _period) = (dueTime < default(TimeSpan) ? null : time.Passed + dueTime, period);
                if (!time._alarms.Contains(this))
                    time._alarms.Add(this);
                time.AwaitNext();
            }
            return true;
        }

        /// <summary>Runs on another thread, like any other timer.</summary>
        public void RingAt(TimeSpan now)
        {
            if (Next is not { } due || due > now)
                return;
            ThreadPool.QueueUserWorkItem(_ => ring());
            Next = _period > default(TimeSpan) ? due + _period : null;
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
