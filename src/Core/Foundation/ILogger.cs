namespace Quillfen.Nelvora.Foundation;

/// <summary>The logger that every module receives. The context is the object that a message is about.</summary>
public interface ILogger
{
    void LogInternal(string message, string tag, object? context = null);
    void WarningInternal(string message, string tag, object? context = null);
    void WarningInternal(string message, Dictionary<string, object?> payload, string tag = "Global", object? context = null);
    void Error(string message, object? context = null);
    void Error(string message, string tag, object? context = null);
    void Error(string message, Dictionary<string, object?> payload, string tag = "Global", object? context = null);
    void Exception(Exception exception, object? context = null);
    void Exception(Exception exception, string tag, object? context = null);
    void Exception(Exception exception, Dictionary<string, object?> payload, string tag = "Global", object? context = null);
}

public static partial class LoggerExtensions
{
    public static void Info(this ILogger logger, string message, object? context = null) => logger.LogInternal(message, "Global", context);
    public static void Info(this ILogger logger, string message, string tag, object? context = null) => logger.LogInternal(message, tag, context);
    public static void Warning(this ILogger logger, string message, string tag, object? context = null) =>
        logger.WarningInternal(message, tag, context);

    /// <summary>Runs a step that may fail. An error is logged, and the caller goes on.</summary>
    public static void Guard(this ILogger logger, Action step, string tag = "Global")
    {
        try
        {
            step();
        }
        catch (Exception error)
        {
            logger.Exception(error, tag);
        }
    }

    /// <summary>Calls each listener, even if others fail.</summary>
    public static void GuardEach<T>(this ILogger logger, T? listeners, Action<T> call) where T : Delegate
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
            logger.Guard(() => call(listener));
    }
}
