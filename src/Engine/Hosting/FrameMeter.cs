/*
 * Splits each frame the host runs into two spans by taking timestamps from hooks in three of its
 * phases. The Input hook stores the starting values, the AfterFrame hook marks where drawing
 * begins, and the EndOfFrame hook turns them into one stored record. The table sorts those records
 * anew for each figure, and frames that aren't drawn count too.
 */
using System.Diagnostics;

namespace Nelvora.Engine.Hosting;

/// <summary>Measures what frames cost: time of the game's code, time with drawing, bytes allocated.</summary>
public sealed class FrameMeter : IDisposable
{
    private readonly List<Frame> _frames = new(4096);
    private readonly IDisposable[] _hooks;
    private long _start, _bytes, _drawing;
    private TimeSpan _collected = GC.GetTotalPauseDuration(), _longestCollection;

    private readonly record struct Frame(double CodeMs, double DrawMs, long Bytes);

    /// <summary>
    /// Hooks of a phase run in the order they were added, so AfterFrame work hooked in after this
    /// meter counts as drawing, not as game code.
    /// </summary>
    public FrameMeter(GameHost host) =>
        _hooks =
        [
            host.On(FramePhase.Input, Begin),
            host.On(FramePhase.AfterFrame, () => _drawing = Stopwatch.GetTimestamp()),
            host.On(FramePhase.EndOfFrame, End),
        ];

    public int Count => _frames.Count;

    /// <summary>Returns a table with the median and the 99th percentile of each value.</summary>
    public string Table(int drawCalls, int triangles) => $"""
        {"measure",-24}{"median",12}{"99 %",12}
        {"game code, ms",-24}{Middle(f => f.CodeMs),12:F2}{High(f => f.CodeMs),12:F2}
        {"drawing, ms",-24}{Middle(f => f.DrawMs),12:F2}{High(f => f.DrawMs),12:F2}
        {"bytes allocated",-24}{Middle(f => f.Bytes),12:F0}{High(f => f.Bytes),12:F0}
        {"longest collection, ms",-24}{_longestCollection.TotalMilliseconds,12:F2}
        {"draw calls",-24}{drawCalls,12}
        {"triangles",-24}{triangles,12}
        {"frames",-24}{Count,12}
        """;

    public void Dispose()
    {
        foreach (var hook in _hooks)
            hook.Dispose();
    }

    private void Begin()
    {
        // Counts this thread only, so what other threads allocate is left out.
        _bytes = GC.GetAllocatedBytesForCurrentThread();
        _start = Stopwatch.GetTimestamp();
    }

    private void End()
    {
        var code = Stopwatch.GetElapsedTime(_start, _drawing).TotalMilliseconds;
        var draw = Stopwatch.GetElapsedTime(_drawing).TotalMilliseconds;
        _frames.Add(new Frame(code, draw, GC.GetAllocatedBytesForCurrentThread() - _bytes));
        // At most one garbage collection happens in a frame.
        var collected = GC.GetTotalPauseDuration();
        // The runtime's total only grows, so the difference covers all pauses since the previous
        // End, including those between frames.
        _longestCollection = collected - _collected > _longestCollection ? collected - _collected : _longestCollection;
        _collected = collected;
    }

    private double Middle(Func<Frame, double> value) => At(value, 0.5);
    private double High(Func<Frame, double> value) => At(value, 0.99);

    private double At(Func<Frame, double> value, double share)
    {
        if (_frames.Count == 0)
            return 0;
        var sorted = _frames.Select(value).Order().ToList();
        // The cast rounds down: of 150 frames, 0.99 gives 148.5 and so index 148, the second
        // largest; of 4, the median is index 2, the upper middle one.
        return sorted[Math.Min((int)(sorted.Count * share), sorted.Count - 1)];
    }
}
