using System.Diagnostics;
using Nelvora.Engine.Hosting;

namespace Nelvora.Tests;

/// <summary>Frames for what takes real time: the disk, the network, other threads.</summary>
internal static class RealTime
{
    private const float Frame = 1 / 60f;

    /// <summary>Only what hangs takes longer, however busy the machine is.</summary>
    private static readonly TimeSpan Patience = TimeSpan.FromMinutes(5);

    /// <summary>In the game's time. A player wouldn't have the patience either.</summary>
    private const double LongestWait = 90;

    /// <summary>
    /// The same where the frames don't keep to the real time. A millisecond lies between two of them, so this takes half a minute at least;
    /// what comes true needs ten seconds of it at most.
    /// </summary>
    private const double LongestRun = 600;

    /// <param name="host">Runs the frames.</param>
    /// <param name="isDone">Asked after each frame.</param>
    /// <param name="news">Told when it never comes true.</param>
    /// <param name="atItsPace">
    /// The game's time goes no faster than the real one, for what it waits for only so long; and slower where the machine is so busy
    /// that others need longer, too.
    /// </param>
    public static void WaitFor(this GameHost host, Func<bool> isDone, Func<string>? news = null, bool atItsPace = false)
    {
        var (start, end) = (Stopwatch.GetTimestamp(), host.Clock.UnscaledNow + (atItsPace ? LongestWait : LongestRun));
        var isTrue = false;
        while (!isTrue && host.Clock.UnscaledNow < end && Stopwatch.GetElapsedTime(start) < Patience)
        {
            host.RunFrame(Frame);
            Others.Finish(TimeSpan.FromSeconds(Frame));
            isTrue = isDone();
        }
        Assert.True(isTrue, news?.Invoke() ?? "it never comes to an end");
    }

    public static void Finish(this GameHost host, Task work)
    {
        host.WaitFor(() => work.IsCompleted);
        work.GetAwaiter().GetResult();
    }

    public static T Finish<T>(this GameHost host, Task<T> work)
    {
        host.Finish((Task)work);
        return work.GetAwaiter().GetResult();
    }
}
