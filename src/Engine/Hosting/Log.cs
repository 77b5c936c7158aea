namespace Nelvora.Engine.Hosting;

public enum LogKind { Error, Assert, Warning, Info, Exception }

public sealed record LogEntry(LogKind Kind, string Text, string? Stack, int Thread);

/// <summary>The lowest sink: all lines of the process pass here, from any thread.</summary>
public static class Log
{
    /// <summary>Lives as long as the process; listeners are called on the writer's thread.</summary>
    public static event Action<LogEntry>? Written;

    public static void Write(LogKind kind, string text, string? stack = null) =>
        Written?.Invoke(new LogEntry(kind, text, stack, Environment.CurrentManagedThreadId));

    public static void Info(string text) => Write(LogKind.Info, text);
    public static void Warning(string text) => Write(LogKind.Warning, text);
    public static void Error(string text) => Write(LogKind.Error, text, Environment.StackTrace);
    public static void Exception(Exception error) => Write(LogKind.Exception, $"{error.GetType().Name}: {error.Message}", error.ToString());
}
