using System.Runtime.CompilerServices;

namespace Nelvora.Core.Flows;

/// <summary>A line for the log that names the file it comes from.</summary>
public static class StateMachineLog
{
    public static void Log(string? message, [CallerFilePath] string callerFilePath = "")
    {
        if (!string.IsNullOrEmpty(message))
            Engine.Hosting.Log.Info($"[StateMachineLog/{Path.GetFileName(callerFilePath)}] {message}");
    }
}
