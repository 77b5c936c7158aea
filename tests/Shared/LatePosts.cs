using System.Runtime.CompilerServices;
using Nelvora.Engine.Hosting;

namespace Nelvora.Tests;

/// <summary>
/// xUnit waits for everything that a test has posted to its thread. After the test's last frame, posts from the thread pool would wait
/// forever, so this runs them.
/// </summary>
internal static class LatePosts
{
    private const int Patience = 5, Pause = 1000;

    /// <summary>
    /// A frame may take long on a busy machine, but it uses processor time. If the process has used less than this, and no frame has passed, the test
    /// is waiting. Only then may this thread run the posts, since two threads at once would break the game.
    /// </summary>
    private static readonly TimeSpan NextToNothing = TimeSpan.FromMilliseconds(50);

    private static TimeSpan _worked;
    private static int? _frame;
    private static int _idle;
    private static Timer? _timer;

    [ModuleInitializer]
    internal static void Watch() => _timer = new Timer(static _ => Look(), null, Pause, Timeout.Infinite);

    private static void Look()
    {
        var (worked, frame) = (Environment.CpuUsage.TotalTime, GameHost.Latest?.Clock.Frame);
        _idle = worked - _worked < NextToNothing && frame == _frame ? _idle + 1 : 0;
        (_worked, _frame) = (worked, frame);
        if (_idle >= Patience)
            GameHost.Latest?.Main.Pump(Log.Exception);
        _timer!.Change(Pause, Timeout.Infinite);
    }
}
