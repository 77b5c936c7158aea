using System.Diagnostics;
using Nelvora.Engine.Hosting;

namespace Nelvora.Tests;

/// <summary>Frames for what others do meanwhile: the disk, the network, other threads.</summary>
internal static class Waiting
{
    private const float Frame = 1 / 60f;

    /// <summary>Only what hangs takes longer, however busy the machine is.</summary>
    private static readonly TimeSpan Patience = TimeSpan.FromMinutes(5);

    /// <summary>In the game's time. A player wouldn't have the patience either.</summary>
    private const double LongestWait = 90;

    /// <summary>Frames may fly past somebody at work whom nobody sees, above all on a busy machine.</summary>
    private static readonly TimeSpan ShortestWait = TimeSpan.FromSeconds(15);

    /// <summary>The frames come as quickly as the machine can, and stop only for what is really under way.</summary>
    /// <param name="host">Runs the frames.</param>
    /// <param name="isDone">Asked after each frame.</param>
    /// <param name="news">Told when it never comes true.</param>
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
