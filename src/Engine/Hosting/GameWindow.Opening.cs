using System.Runtime.InteropServices;
using Raylib_cs;

namespace Nelvora.Engine.Hosting;

/// <summary>A window takes a third of a second to open. Meanwhile the game starts, and only its pictures wait.</summary>
public sealed partial class GameWindow
{
    private static Opening? _opening;

    /// <summary>Whether it stands, and can be drawn into.</summary>
    public bool IsOpen => _opening == null && !ScreenLoss.HasHappened;

    /// <summary>Whether pictures can be made at all; waits for a window that still opens.</summary>
    internal static bool Stands
    {
        get
        {
            if (ScreenLoss.HasHappened)
                return false;
            if (_opening is { IsOwn: false } opening)
                opening.Finish();
            return Raylib.IsWindowReady();
        }
    }

    /// <summary>Makes it the caller's as soon as it stands.</summary>
    internal bool TryTakeOver()
    {
        if (_opening is { IsDone: true } opening)
            opening.Finish();
        return IsOpen;
    }

    [LibraryImport("libGL.so.1")]
    private static partial nint glXGetCurrentDisplay();

    /// <summary>A graphics context belongs to one thread at a time, so the thread that opens the window hands it over.</summary>
    private sealed partial class Opening
    {
        private readonly Task _work;
        private int _thread;
        private nint _display, _surface, _context;

        public Opening(Action open) => _work = Task.Factory.StartNew(() =>
        {
            _thread = Environment.CurrentManagedThreadId;
            open();
            GameHost.Latest?.PreparePicture();
            _display = glXGetCurrentDisplay();
            _surface = glXGetCurrentDrawable();
            _context = glXGetCurrentContext();
            glXMakeCurrent(_display, 0, 0);
        }, CancellationToken.None, TaskCreationOptions.LongRunning, TaskScheduler.Default);

        public bool IsDone => _work.IsCompleted;

        /// <summary>The caller is the one that opens it.</summary>
        public bool IsOwn => Environment.CurrentManagedThreadId == _thread;

        public void Finish()
        {
            _opening = null;
            _work.GetAwaiter().GetResult();
            glXMakeCurrent(_display, _surface, _context);
            ScreenLoss.Expect(_display);
        }

        [LibraryImport("libGL.so.1")]
        private static partial nint glXGetCurrentDrawable();

        [LibraryImport("libGL.so.1")]
        private static partial nint glXGetCurrentContext();

        [LibraryImport("libGL.so.1")]
        private static partial int glXMakeCurrent(nint display, nint surface, nint context);
    }
}
