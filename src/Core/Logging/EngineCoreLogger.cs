/*
 * Puts a wrapper around the engine's log handler, so that listeners hear what other code logs.
 * Lines sent to Log.Handler go through LogHandler to the engine and then to the listeners, while
 * EngineCoreLogger writes directly to the handler it found at its creation.
 */
using Nelvora.Engine.Hosting;

namespace Logger.Services;

/// <summary>Passes everything on, and then informs the listeners.</summary>
public sealed class LogHandler(ILogHandler inner) : ILogHandler
{
    public Action<LogKind, object?, string, object?[]>? LogMessageReceived { get; set; }
    public Action<Exception, object?>? LogExceptionReceived { get; set; }

    public void LogFormat(LogKind kind, object? context, string format, params object?[] arguments)
    {
        // The line is written first: if the inner handler throws, the listeners aren't called.
        inner.LogFormat(kind, context, format, arguments);
        LogMessageReceived?.Invoke(kind, context, format, arguments);
    }

    public void LogException(Exception exception, object? context)
    {
        inner.LogException(exception, context);
        LogExceptionReceived?.Invoke(exception, context);
    }
}

/// <summary>Writes past the wrapper that it puts around the engine's console, so that its own lines aren't heard twice.</summary>
public sealed partial class EngineCoreLogger
{
    private readonly ILogHandler _engineLogHandler;

    public EngineCoreLogger()
    {
        // Must be read before the wrapper is installed, or this logger would write into its own
        // wrapper.
        _engineLogHandler = Log.Handler;
        CoreLogHandler = new LogHandler(_engineLogHandler);
        Log.Handler = CoreLogHandler;
    }

    public LogHandler CoreLogHandler { get; }
    public bool LogEnabled { get; set; } = true;
    public void LogFormat(LogKind kind, object? context, string format, params object?[] arguments) =>
        _engineLogHandler.LogFormat(kind, context, format, arguments);
    public void LogException(Exception exception, object? context = null) => _engineLogHandler.LogException(exception, context);
}
