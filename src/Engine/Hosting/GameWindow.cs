using System.Numerics;
using Raylib_cs;

namespace Nelvora.Engine.Hosting;

/// <summary>The window on the desktop, with its OpenGL context.</summary>
public sealed partial class GameWindow : IDisposable
{
    private string? _pictureFile;
    private bool _wantsToClose;
    private readonly int _framesPerSecond;
    private Vector2 _size;

    /// <param name="title">Stands above it.</param>
    /// <param name="width">In points of the desktop.</param>
    /// <param name="height">The same.</param>
    /// <param name="framesPerSecond">How many pictures it shows at the most.</param>
    /// <param name="opensMeanwhile">The caller goes on at once, where the system allows it, and the window stands a moment
    /// later: see <see cref="TryTakeOver"/>.</param>
    /// <param name="fitsScreen">Smaller on a low screen, larger on a high one if there is a graphics card.</param>
    public GameWindow(string title, int width, int height, int framesPerSecond = 60, bool opensMeanwhile = false, bool fitsScreen = false)
    {
        _size = new Vector2(width, height);
        _framesPerSecond = framesPerSecond;
        // The library ends the process without a word when there is no screen. The probe stays open until the window
        // does: a virtual screen starts anew when its last guest leaves, and would be gone for a moment.
        var probe = OperatingSystem.IsLinux() ? new ScreenProbe() : null;
        if (!HasGraphicsCard)
            ProcessMemory.KeepRoomForDrawing();
        // A card's own driver is as quick without, and may mind that the window changes hands.
        if (opensMeanwhile && OperatingSystem.IsLinux() && !HasGraphicsCard)
        {
            _opening = new Opening(Open);
            return;
        }
        Open();
        if (OperatingSystem.IsLinux())
            ScreenLoss.Expect(glXGetCurrentDisplay());

        void Open()
        {
            using (probe)
                Show(title, width, height, fitsScreen);
        }
    }

    private void Show(string title, int width, int height, bool fitsScreen)
    {
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        // Otherwise the library waits until a minimised window is restored. The game would never know that it was
        // minimised, or that the player has closed it.
        Raylib.SetConfigFlags(ConfigFlags.ResizableWindow | ConfigFlags.AlwaysRunWindow
            | (HasGraphicsCard ? ConfigFlags.Msaa4xHint : 0) | (fitsScreen ? ConfigFlags.HiddenWindow : 0));
        using (new OpeningErrors())
            Raylib.InitWindow(width, height, title);
        if (!Raylib.IsWindowReady())
            throw new NoDisplayException();
        ShowIcon();
        if (fitsScreen)
            ShowFitting(new Vector2(width, height));
        Raylib.SetExitKey(KeyboardKey.Null);
        Raylib.SetTargetFPS(_framesPerSecond);
    }

    /// <summary>In the desktop's list of windows. A Mac shows that of the program.</summary>
    private static void ShowIcon()
    {
        var file = Path.Combine(AppContext.BaseDirectory, "icon.png");
        if (OperatingSystem.IsMacOS() || !File.Exists(file))
            return;
        var icon = Raylib.LoadImage(file);
        Raylib.SetWindowIcon(icon);
        Raylib.UnloadImage(icon);
    }

    /// <summary>Only an open window knows its screen, so it is hidden until it has its size.</summary>
    private static void ShowFitting(Vector2 usual)
    {
        // Most desktops have their larger bar below.
        const float Above = 0.4f;
        var monitor = Raylib.GetCurrentMonitor();
        var screen = new Vector2(Raylib.GetMonitorWidth(monitor), Raylib.GetMonitorHeight(monitor));
        // Sizes on a Mac are already free of its zoom.
        var zoom = OperatingSystem.IsMacOS() ? 1 : Raylib.GetWindowScaleDPI().Y;
        if (screen is { X: > 0, Y: > 0 })
        {
            var size = WindowFit.On(screen, usual, zoom, HasGraphicsCard);
            var corner = Raylib.GetMonitorPosition(monitor) + (screen - size) * new Vector2(0.5f, Above);
            Raylib.SetWindowSize((int)size.X, (int)size.Y);
            Raylib.SetWindowPosition((int)corner.X, (int)corner.Y);
        }
        // Without these two, the first picture would still have the former size, and miss its upper part.
        Raylib.SwapScreenBuffer();
        Raylib.ClearWindowState(ConfigFlags.HiddenWindow);
        Raylib.PollInputEvents();
    }

    /// <summary>True if there is a graphics card. Otherwise, the processor draws, which takes long for smooth edges.</summary>
    public static bool HasGraphicsCard { get; } = !OperatingSystem.IsLinux() || Directory.Exists("/dev/dri");

    /// <summary>In pixels of the picture, not of the desktop. A minimised window may have no size, and keeps its last one.</summary>
    public Vector2 Size =>
        !IsOpen ? _size : _size = new Vector2(Raylib.GetRenderWidth(), Raylib.GetRenderHeight()) is { X: > 0, Y: > 0 } size ? size : _size;

    /// <summary>The library forgets the wish with the next frame.</summary>
    public bool WantsToClose => _wantsToClose |= Raylib.WindowShouldClose();
    public bool IsMinimised => Raylib.IsWindowMinimized();
    public bool HasFocus => Raylib.IsWindowFocused();
    public float FrameSeconds => Raylib.GetFrameTime();
    public Color Background { get; set; } = Color.Black;

    /// <summary>If true, each picture waits until it is due. Otherwise the caller decides.</summary>
    internal bool IsPaced
    {
        get;
        set
        {
            if (field != value)
                Raylib.SetTargetFPS(value ? _framesPerSecond : 0);
            field = value;
        }
    } = true;

    /// <summary>Starts the next frame at once instead of when it is due, so that its duration shows how long the work really takes.</summary>
    internal bool MeasuresNext { get; set; }

    /// <summary>Saves the picture of the next frame.</summary>
    /// <param name="isForFilm">If true, saves faster, since the picture is only one of a series.</param>
    public void SavePicture(string file, bool isForFilm = false)
    {
        _pictureFile = file;
        SavesFinely = !isForFilm;
    }

    /// <summary>The next frame will be looked at longer than a moment.</summary>
    internal bool SavesFinely { get; private set; }

    /// <summary>Restores the window if the player has minimised it.</summary>
    public void BringBack()
    {
        if (IsMinimised)
            Raylib.RestoreWindow();
    }

    /// <summary>The pixel at a place in the window. The desktop's zoom doesn't tell, since only some systems enlarge the picture by it.</summary>
    /// <param name="place">In points of the desktop, y down.</param>
    internal Vector2 PixelAt(Vector2 place)
    {
        var size = Size;
        var pixel = place * size / new Vector2(Raylib.GetScreenWidth(), Raylib.GetScreenHeight());
        return pixel with { Y = size.Y - pixel.Y };
    }

    /// <summary>Hears what has happened to the window since the last frame. Drawing one does that, too.</summary>
    internal void Listen()
    {
        Raylib.PollInputEvents();
        _ = WantsToClose;
    }

    /// <summary>Keeps the window open, since there is still a question for the player.</summary>
    internal void StayOpen()
    {
        Listen();
        _wantsToClose = false;
    }

    internal void BeginFrame()
    {
        Raylib.BeginDrawing();
        Raylib.ClearBackground(new Raylib_cs.Color(Background.R, Background.G, Background.B, 1f));
    }

    internal void EndFrame()
    {
        if (_pictureFile is { } file)
        {
            _pictureFile = null;
            SavesFinely = false;
            Rlgl.DrawRenderBatchActive();
            SaveTo(file);
        }
        if (MeasuresNext)
            Raylib.SetTargetFPS(0);
        Raylib.EndDrawing();
        if (MeasuresNext && IsPaced)
            Raylib.SetTargetFPS(_framesPerSecond);
        MeasuresNext = false;
    }

    public void Dispose()
    {
        // A window that couldn't be opened, or is gone with its screen, needn't be closed.
        if (Stands)
            Raylib.CloseWindow();
    }

    private static void SaveTo(string file)
    {
        var image = Raylib.LoadImageFromScreen();
        // Blended shadows lower the picture's own alpha.
        Raylib.ImageFormat(ref image, PixelFormat.UncompressedR8G8B8);
        var saved = Raylib.ExportImage(image, file);
        Raylib.UnloadImage(image);
        if (!saved)
            throw new IOException($"the picture can't be written to {file}");
    }
}

public sealed class NoDisplayException(string reason = "is there a display, and OpenGL 3.3?") : Exception($"no window can be opened: {reason}");
