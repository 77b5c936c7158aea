using System.Runtime.CompilerServices;

namespace Modules.UI.DynamicPopupModule.Scripts;

/// <summary>A line for the log that names the file it comes from.</summary>
public static class PopupServiceLog
{
    public static void Log(string message, [CallerFilePath] string callerFilePath = "")
    {
        if (!string.IsNullOrEmpty(message))
            Nelvora.Engine.Hosting.Log.Info($"[PopupServiceLog/{Path.GetFileName(callerFilePath)}] {message}");
    }
}
