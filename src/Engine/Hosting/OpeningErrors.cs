using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Nelvora.Engine.Hosting;

/// <summary>While the window opens: without a fitting OpenGL, the library would name the reason and crash. This ends the game instead.</summary>
internal sealed unsafe class OpeningErrors : IDisposable
{
    /// <summary>There is no OpenGL, it is too old, or it has no fitting format.</summary>
    private static readonly string[] Fatal = ["65542", "65543", "65545"];

    public OpeningErrors() => Raylib.SetTraceLogCallback(&OnMessage);

    public void Dispose() => Raylib.SetTraceLogCallback(null);

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void OnMessage(int level, sbyte* text, sbyte* arguments)
    {
        var message = Logging.GetLogMessage((nint)text, (nint)arguments);
        if (!Fatal.Any(message.Contains))
        {
            Log.Warning(message);
            return;
        }
        Terminal.Complain(new NoDisplayException($"{message.Split("Description: ")[^1]}; the game needs OpenGL 3.3").Message);
        Environment.Exit(2);
    }
}
