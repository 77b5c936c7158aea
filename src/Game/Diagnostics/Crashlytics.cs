using Nelvora.Engine.Hosting;

namespace Nelvora.Game.Diagnostics;

/// <summary>Stands for the service that collects crashes: it writes them into the log. Any thread may call it.</summary>
public static class Crashlytics
{
    public static void LogException(Exception exception) => Log.Warning($"[Crashlytics] {exception.Message}\n{exception.StackTrace}");
}
