using System.Diagnostics;
using Nelvora.Engine.Web;

namespace Nelvora.Tests;

/// <summary>Everything that works for the game outside its frames: the disk, the thread pool, a backend in this process.</summary>
internal static class Others
{
    /// <summary>For a moment, a message on its way isn't anybody's work.</summary>
    private const int LooksWithoutWork = 4;

    private static readonly TimeSpan AtFirst = TimeSpan.FromMilliseconds(20);

    /// <summary>The number of threads that are never free. The test runner uses them, or an earlier test has left them waiting.</summary>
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

    /// <summary>A game begins. Work that isn't finished by now doesn't belong to its frames.</summary>
    public static void Meet()
    {
        Finish(AtFirst);
        _taken = int.MaxValue;
    }

    /// <summary>Waits until all work is done. Returns at once if there is none.</summary>
    /// <param name="longest">Longer work continues during the next frame.</param>
    public static void Finish(TimeSpan longest)
    {
        var (start, wait) = (Stopwatch.GetTimestamp(), new SpinWait());
        for (var looks = 0; looks < LooksWithoutWork && Stopwatch.GetElapsedTime(start) < longest; wait.SpinOnce(sleep1Threshold: -1))
            looks = AreAtWork ? 0 : looks + 1;
    }
}
