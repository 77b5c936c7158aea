using System.Diagnostics;
using Nelvora.Engine.Web;

namespace Nelvora.Tests;

/// <summary>Whoever works for the game outside its frames: the disk, the pool, a backend in this process.</summary>
internal static class Others
{
    /// <summary>A letter on its way is nobody's work for a moment.</summary>
    private const int LooksWithoutWork = 4;

    private static readonly TimeSpan AtFirst = TimeSpan.FromMilliseconds(20);

    /// <summary>Threads that are never free: the test runner has them, or an earlier test has left them waiting.</summary>
    private static int _taken = int.MaxValue;

    private static bool AreAtWork
    {
        get
        {
            ThreadPool.GetMaxThreads(out var all, out _);
            ThreadPool.GetAvailableThreads(out var free, out _);
            var working = all - free - (Thread.CurrentThread.IsThreadPoolThread ? 1 : 0);
            _taken = Math.Min(_taken, working);
            return working > _taken || ThreadPool.PendingWorkItemCount > 0 || WebRequest.AreUnderWay;
        }
    }

    /// <summary>A game begins. Whoever isn't ready by now belongs to none of its frames.</summary>
    public static void Meet()
    {
        Finish(AtFirst);
        _taken = int.MaxValue;
    }

    /// <summary>Returns at once when nothing is under way.</summary>
    /// <param name="longest">Who works for longer does so beside the next frame.</param>
    public static void Finish(TimeSpan longest)
    {
        var (start, wait) = (Stopwatch.GetTimestamp(), new SpinWait());
        for (var looks = 0; looks < LooksWithoutWork && Stopwatch.GetElapsedTime(start) < longest; wait.SpinOnce(sleep1Threshold: -1))
            looks = AreAtWork ? 0 : looks + 1;
    }
}
