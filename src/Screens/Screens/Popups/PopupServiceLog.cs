/*
 * Writes messages to the info log, marked with the file name of the caller, which the compiler
 * fills in; null or empty messages are dropped.
 */
using System.Runtime.CompilerServices;

namespace Modules.UI.DynamicPopupModule.Scripts;

public static class PopupServiceLog
{
    public static void Log(string message, [CallerFilePath] string callerFilePath = "")
    {
        if (!string.IsNullOrEmpty(message))
            Nelvora.Engine.Hosting.Log.Info($"[PopupServiceLog/{Path.GetFileName(callerFilePath)}] {message}");
    }
}
