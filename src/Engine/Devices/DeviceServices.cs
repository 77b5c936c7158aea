using System.Diagnostics;
using System.Net.NetworkInformation;
using System.Numerics;
using Nelvora.Engine.Hosting;
using Raylib_cs;

namespace Nelvora.Engine.Devices;

public enum Reachability { None, Cellular, LocalNetwork }

/// <summary>Short pulses that the player feels.</summary>
public interface IHaptics
{
    bool IsSupported { get; }
    void Play(float amplitude, float frequency, float seconds);
}

/// <summary>A desktop can't shake: each pulse is noted, so that it can be seen what a phone would do.</summary>
public sealed class LoggedHaptics : IHaptics
{
    private const int Kept = 200;
    private readonly Queue<(float Amplitude, float Frequency, float Seconds)> _played = new();

    public bool IsSupported => false;
    public IReadOnlyCollection<(float Amplitude, float Frequency, float Seconds)> Played => _played;

    public void Play(float amplitude, float frequency, float seconds)
    {
        if (_played.Count == Kept)
            _played.Dequeue();
        _played.Enqueue((amplitude, frequency, seconds));
    }
}

/// <summary>Everything that the device does for the game besides drawing and sound.</summary>
public sealed class DeviceServices : IRunPart
{
    public const int NeverSleep = -1;

    private string _clipboard = "";
    private bool _hasWindow;

    public IHaptics Haptics { get; set; } = new LoggedHaptics();

    /// <summary>Whether any network is up; whether the backend answers is another question.</summary>
    public Reachability Reachability =>
        ForcedReachability ?? (NetworkInterface.GetIsNetworkAvailable() ? Reachability.LocalNetwork : Reachability.None);
    public Reachability? ForcedReachability { get; set; }

    /// <summary>The part of the screen that no notch covers, in pixels from the lower left corner. A window has no notches.</summary>
    public Rect SafeArea => ForcedSafeArea ?? new Rect(0, 0, ScreenSize.X, ScreenSize.Y);
    public Rect? ForcedSafeArea { get; set; }

    private static Vector2 ScreenSize => GameHost.Current.Part<Canvases.CanvasRenderer>().ScreenSize;

    /// <summary>The last address that was opened.</summary>
    public Uri? Opened { get; private set; }

    /// <summary>Raised if no browser can show the page, so that the player can be told its address.</summary>
    public event Action<Uri>? NotShown;

    /// <summary>The link that brought the player into the game; empty without one.</summary>
    public string EnteredBy { get; set; } = "";

    public string Clipboard
    {
        get => _hasWindow && GameWindow.Stands ? Raylib.GetClipboardText_() : _clipboard;
        set
        {
            _clipboard = value;
            if (_hasWindow && GameWindow.Stands)
                Raylib.SetClipboardText(value);
        }
    }

    /// <summary>The seconds without a touch after which the screen may go dark. A desktop decides this itself.</summary>
    public int SleepTimeout { get; set; }

    /// <summary>How often the system was asked to remove its own splash screen. A desktop has none.</summary>
    public int SplashesHidden { get; private set; }

    public void HideSplashFromEngine() => SplashesHidden++;

    public void Attach(GameHost host) => _hasWindow = host.Window != null;
    public void EndRun() => NotShown = null;

    /// <summary>Other apps with which something can be shared. On a desktop, there are none, and all links open the browser.</summary>
    public HashSet<string> Apps { get; } = [];

    /// <summary>The last thing that was shared with another app.</summary>
    public (string Title, string Text, string Package)? Shared { get; private set; }

    public bool HasApp(string package) => Apps.Contains(package);
    public void ShareViaApp(string title, string text, string package) => Shared = (title, text, package);

    /// <summary>Opens a page in the player's browser. Only http and https are allowed.</summary>
    public bool OpenUrl(string address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var url) || url.Scheme is not ("http" or "https"))
            return false;
        Opened = url;
        return !_hasWindow
            || Start(
                OperatingSystem.IsWindows()
                    ? new ProcessStartInfo(url.AbsoluteUri) { UseShellExecute = true }
                    : new ProcessStartInfo(OperatingSystem.IsMacOS() ? "open" : "xdg-open") { ArgumentList = { url.AbsoluteUri } },
                () => NotShown?.Invoke(url));
    }

    /// <summary>Tells the player something beside the game's window, where the desktop has a way to.</summary>
    public bool Notify(string title, string text) => _hasWindow
        && !OperatingSystem.IsWindows()
        && Start(OperatingSystem.IsMacOS()
            ? new ProcessStartInfo("osascript")
            {
                ArgumentList =
                    { "-e", "on run told", "-e", "display notification (item 2 of told) with title (item 1 of told)", "-e", "end run", title, text },
            }
            : new ProcessStartInfo("notify-send") { ArgumentList = { "--app-name=Nelvora", "--", title, text } });

    private static bool Start(ProcessStartInfo program, Action? failed = null)
    {
        try
        {
            // If a browser is already running, the system may start no new process.
            if (Process.Start(program) is { } started)
                Watch(started, failed).Forget();
            return true;
        }
        catch (System.ComponentModel.Win32Exception)
        {
            failed?.Invoke();
            return false;
        }
    }

    /// <summary>A command that only looks for a browser reports through its exit code whether it found one.</summary>
    private static async Task Watch(Process started, Action? failed)
    {
        using (started)
        {
            await started.WaitForExitAsync();
            if (started.ExitCode != 0)
                failed?.Invoke();
        }
    }
}
