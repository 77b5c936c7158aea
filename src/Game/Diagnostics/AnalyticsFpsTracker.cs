/*
 * Samples frame times, counts them in a histogram for each game phase and sends percentiles,
 * average and maximum at intervals. Tick takes the samples and LogFps files them under the current
 * phase; when the interval is over, CalculateFrameTimesAndSend reports the phases that have data
 * and empties them. The running sum and count span all phases and serve only to choose between the
 * short and the long interval. FrameData does the counting, in steps of one millisecond.
 */
namespace Nelvora.Game.Diagnostics;

/// <summary>Reports from time to time how long frames take: the usual ones, and those that a player notices.</summary>
public sealed class AnalyticsFpsTracker(IMetricsReporter metrics) : IFpsTrackerService, ITickable
{
    private const int FrameToSkip = 3;
    private const double LowFrameRateInMs = 1000 / 15.0;
    private static readonly (string Name, int Percent)[] Told = [("fps_50", 50), ("fps_90", 90), ("fps_95", 95), ("fps_99", 99)];
    private static readonly TimeSpan SendFpsToBackendForHighFrameRatesTimeSpan = TimeSpan.FromSeconds(60);
    private static readonly TimeSpan SendFpsToBackendForLowFrameRatesTimeSpan = TimeSpan.FromSeconds(15);

    private readonly SortedDictionary<GamePhase, FrameData> _totalFrameTimes = [];
    private GamePhase _gamePhase;
    private int _frameCount, _numberOfPerfSamples;
    private double _accumulatedFrameTime;

    /// <summary>Minus infinity, so that the first frame is reported at once.</summary>
    private double _lastTimeSentFps = double.NegativeInfinity;
    private bool _pauseStatus;

    public void SetGamePhase(GamePhase phase) => _gamePhase = phase;
    public void OnApplicationPause(bool pauseStatus) => _pauseStatus = pauseStatus;

    public void Tick()
    {
        // Lets every third frame through. The time logged is that frame's own, not the sum of the
        // three.
        if (++_frameCount < FrameToSkip)
            return;
        _frameCount = 0;
        LogFps(GameHost.Current.Clock.UnscaledDelta * 1000);
    }

    private void LogFps(double milliseconds)
    {
        if (!_totalFrameTimes.TryGetValue(_gamePhase, out var times))
            _totalFrameTimes[_gamePhase] = times = new FrameData();
        times.Add(milliseconds);
        _numberOfPerfSamples++;
        _accumulatedFrameTime += milliseconds;
        // The average covers all samples since the last report. From about 66.7 ms, which is 15
        // frames a second or fewer, the next report is due after 15 seconds instead of 60.
        var (now, isSlow) = (GameHost.Current.Clock.UnscaledNow, _accumulatedFrameTime / _numberOfPerfSamples >= LowFrameRateInMs);
        if (now - _lastTimeSentFps < (isSlow ? SendFpsToBackendForLowFrameRatesTimeSpan : SendFpsToBackendForHighFrameRatesTimeSpan).TotalSeconds)
            return;
        _lastTimeSentFps = now;
        CalculateFrameTimesAndSend();
    }

    private void CalculateFrameTimesAndSend()
    {
        foreach (var (phase, times) in _totalFrameTimes)
        {
            // A phase that was emptied and not played since stays in the dictionary; its average
            // would divide by zero.
            if (times.IsEmpty)
                continue;
            foreach (var (name, percent) in Told)
                Send(phase, name, times.At(percent));
            Send(phase, "fps_average", times.Average);
            // Taken from the exact maximum, not from the buckets, so a frame of 400 ms is reported
            // as 400. Adding 0.5 rounds to the nearest whole number.
            Send(phase, "fps_100", (int)(times.MaxFrameTime + 0.5));
            times.Clear();
        }
        _numberOfPerfSamples = 0;
        _accumulatedFrameTime = 0;
    }

    /// <summary>
    /// The paused flag is the one at the time of sending, not at the time of the samples.
    /// </summary>
    private void Send(GamePhase phase, string name, int milliseconds) =>
        metrics.Send("client_frame_time", milliseconds, new("type", $"{phase} {name}"), new("paused", $"{_pauseStatus}"));
}

/// <summary>How often a frame took how many milliseconds.</summary>
public sealed class FrameData
{
    private const int MaxFrameTimeStored = 250;

    /// <summary>A frame that waits for the screen is never quite exact: it must not count as a longer one.</summary>
    private static readonly (double Exact, int Rounded)[] OfScreens = [(1000 / 60.0, 17), (1000 / 30.0, 34), (1000 / 15.0, 67)];

    private readonly ushort[] _buckets = new ushort[MaxFrameTimeStored];

    public double MaxFrameTime { get; private set; }
    public bool IsEmpty => Count == 0;
    public int Average => (int)(_buckets.Select(static (count, time) => (long)count * time).Sum() / Count);

    private int Count => _buckets.Sum(static count => count);

    public void Add(double milliseconds)
    {
        var time = (int)Math.Ceiling(milliseconds);
        // A frame of 16.4 ms rounds up to 17 but is shorter than a 60 Hz frame, so it goes into
        // bucket 16; one of 16.8 ms stays in 17.
        if (Array.Exists(OfScreens, screen => time == screen.Rounded && milliseconds < screen.Exact))
            time--;
        // The last bucket, 249, also takes all longer frames, which therefore count as 249 in the
        // average and the percentiles.
        time = Math.Min(time, MaxFrameTimeStored - 1);
        // Makes room before a full bucket would wrap round to 0.
        if (_buckets[time] == ushort.MaxValue)
            Halve();
        _buckets[time]++;
        MaxFrameTime = Math.Max(MaxFrameTime, milliseconds);
    }

    /// <summary>The frame time that this percentage of frames doesn't exceed; -1 if there are too few frames.</summary>
    public int At(int percent)
    {
        var (count, before) = (Count, 0);
        // The rank of the wanted frame, counted from 1. With 8 frames in bucket 16 and 2 in bucket
        // 17, 90% gives rank 9, which falls into 17. A single frame needs its own case, as 1 * 50
        // / 100 would give rank 0, which no bucket holds.
        var position = count == 1 ? 1 : count * percent / 100;
        for (var time = 0; time < MaxFrameTimeStored; before += _buckets[time++])
        {
            if (position > before && position <= before + _buckets[time])
                return time;
        }
        return -1;
    }

    public void Clear()
    {
        Array.Clear(_buckets);
        MaxFrameTime = 0;
    }

    private void Halve()
    {
        // Halving all buckets keeps their proportions roughly the same, though a count of 1 drops
        // to 0. The maximum is left alone.
        for (var i = 0; i < _buckets.Length; i++)
            _buckets[i] >>= 1;
    }
}
