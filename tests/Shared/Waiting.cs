using System.Diagnostics;
using Nelvora.Engine.Hosting;

namespace Nelvora.Tests;

/// <summary>Runs frames while others work: the disk, the network, other threads.</summary>
internal static class Waiting
{
    private const float Frame = 1 / 60f;

    /// <summary>Only reached if something hangs, even on a busy machine.</summary>
    private static readonly TimeSpan Patience = TimeSpan.FromMinutes(5);

    /// <summary>In the game's time. A player wouldn't wait longer, either.</summary>
    private const double LongestWait = 90;

    /// <summary>Some work can't be detected, above all on a busy machine. So frames may pass too quickly for it.</summary>
    private static readonly TimeSpan ShortestWait = TimeSpan.FromSeconds(15);

    /// <summary>Frames run as fast as the machine can, and only wait for work in progress.</summary>
    /// <param name="host">Runs the frames.</param>
    /// <param name="isDone">Checked after each frame.</param>
    /// <param name="news">Added to the message if the condition never becomes true.</param>
    public static void WaitFor(this GameHost host, Func<bool> isDone, Func<string>? news = null)
    {
        var (start, end) = (Stopwatch.GetTimestamp(), host.Clock.UnscaledNow + LongestWait);
        var isTrue = false;
        while (!isTrue && (host.Clock.UnscaledNow < end ? Patience : ShortestWait) > Stopwatch.GetElapsedTime(start))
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
