using System.Runtime.CompilerServices;
using Nelvora.Engine.Hosting;

namespace Nelvora.Game.Tests;

/// <summary>
/// xUnit waits for all that a test has posted to its thread. What comes from the pool after the test's last frame would wait
/// for ever: here it is let through.
/// </summary>
internal static class LatePosts
{
    private const int Patience = 5, Pause = 1000;

    private static int _frame, _idle;
    private static Timer? _timer;

    [ModuleInitializer]
    internal static void Watch() => _timer = new Timer(static _ => Look(), null, Pause, Timeout.Infinite);

    private static void Look()
    {
        if (GameHost.Latest is { } host)
        {
            _idle = host.Clock.Frame == _frame && !host.Main.IsEmpty ? _idle + 1 : 0;
            _frame = host.Clock.Frame;
            if (_idle >= Patience)
                host.Main.Pump(Log.Exception);
        }
        _timer!.Change(Pause, Timeout.Infinite);
    }
}
