using System.Runtime.InteropServices;
using System.Text;

namespace Nelvora.Engine.Hosting;

/// <summary>Where the game tells what is wrong. Windows gives a game no terminal of its own.</summary>
public static partial class Terminal
{
    private const int Errors = -12, OfParent = -1;

    private static bool IsMissing => OperatingSystem.IsWindows() && GetStdHandle(Errors) == 0;

    /// <summary>Uses the terminal from which the game was started, if there is one.</summary>
    public static void Join()
    {
        if (IsMissing)
            AttachConsole(OfParent);
        if (OperatingSystem.IsWindows())
            Console.OutputEncoding = Encoding.UTF8;
    }

    public static void Complain(string message)
    {
        Console.Error.WriteLine($"nelvora: {message}");
        if (IsMissing)
            _ = MessageBoxW(0, message, "Nelvora", 0);
    }

    [LibraryImport("kernel32.dll")]
    private static partial nint GetStdHandle(int which);

    [LibraryImport("kernel32.dll")]
    [return: MarshalAs(UnmanagedType.Bool)]
    private static partial bool AttachConsole(int process);

    [LibraryImport("user32.dll", StringMarshalling = StringMarshalling.Utf16)]
    private static partial int MessageBoxW(nint owner, string text, string title, uint kind);
}
