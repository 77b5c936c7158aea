using System.Globalization;

namespace Nelvora.Engine.Hosting;

/// <summary>The numbers are those of the game's log types.</summary>
public enum LogKind { Error, Assert, Warning, Info, Exception }

public sealed record LogEntry(LogKind Kind, string Text, string? Stack, int Thread);

/// <summary>Takes every line that is written; one can be wrapped around another.</summary>
public interface ILogHandler
{
    void LogFormat(LogKind kind, object? context, string format, params object?[] arguments);
    void LogException(Exception exception, object? context);
}

/// <summary>The lowest sink: all lines of the process pass here, from any thread.</summary>
public static class Log
{
    /// <summary>Lives as long as the process; listeners are called on the writer's thread.</summary>
    public static event Action<LogEntry>? Written;

    public static ILogHandler Handler { get; set; } = new Sink();

    public static void Info(string text) => Handler.LogFormat(LogKind.Info, context: null, "{0}", text);
    public static void Warning(string text) => Handler.LogFormat(LogKind.Warning, context: null, "{0}", text);
    public static void Error(string text) => Handler.LogFormat(LogKind.Error, context: null, "{0}", text);
    public static void Exception(Exception error) => Handler.LogException(error, context: null);

    private sealed class Sink : ILogHandler
    {
        public void LogFormat(LogKind kind, object? context, string format, params object?[] arguments) =>
            Written?.Invoke(new LogEntry(kind, string.Format(CultureInfo.InvariantCulture, format, arguments),
                kind == LogKind.Error ? Environment.StackTrace : null, Environment.CurrentManagedThreadId));

        public void LogException(Exception exception, object? context) =>
            Written?.Invoke(new LogEntry(
                LogKind.Exception, $"{exception.GetType().Name}: {exception.Message}",
                exception.ToString(), Environment.CurrentManagedThreadId));
    }
}
