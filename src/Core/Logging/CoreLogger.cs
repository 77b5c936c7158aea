using Logger.Models;
using Logger.Types;
using Logger.Utils;
using Nelvora.Engine.Hosting;

namespace Logger.Services;

/// <summary>
/// The static logger behind all others: filters by kind, writes a tagged line, and passes the message to its listeners on the main thread. Its
/// listeners also get messages that other code writes straight to the console.
/// </summary>
public static class CoreLogger
{
    private static readonly EngineCoreLogger EngineLogger = new();
    private static SynchronizationContext? _mainThreadDispatcher;
    private static int _mainThreadId;

    [ThreadStatic] private static bool _blockApplicationMessageReceivedCallback;

    static CoreLogger() => Nelvora.Engine.Hosting.Log.Written += ApplicationOnLogMessageReceived;

    public static ELogType LogType { get; set; } = (ELogType)31;

    /// <summary>True if the program was started with --log.</summary>
    public static bool IsVerbose { get; set; }

    public static event Action<LogMessageData>? OnLogMessage;

    /// <summary>Called once on the main thread, before the first scene. After a new main loop, it may be called again.</summary>
    public static void Init()
    {
        _mainThreadDispatcher = SynchronizationContext.Current;
        _mainThreadId = Environment.CurrentManagedThreadId;
    }

    /// <summary>From now on, only these types are logged, unless everything was requested.</summary>
    public static void Restrict(ELogType types) => LogType = IsVerbose ? LogType : types;

    public static void Log(string message, string? tag, object? context = null, PayloadBase? payload = null) =>
        Write(ELogType.Log, LogKind.Info, message, tag, context, () => new LogMessageData(message, tag, ELogType.Log, stacktrace: null, payload));

    public static void LogWarning(string message, string? tag, object? context = null, PayloadBase? payload = null) =>
        Write(
            ELogType.Warning, LogKind.Warning, message, tag, context,
            () => new LogMessageData(message, tag, ELogType.Warning, stacktrace: null, payload));

    public static void LogError(
        string message, string? tag, object? context = null, string? callerFilePath = null,
        string? callerMemberName = null, PayloadBase? payload = null) =>
        Write(ELogType.Error, LogKind.Error, message, tag, context,
            () => new LogMessageData(message, tag, ELogType.Error, callerFilePath, callerMemberName, payload));

    public static void LogException(string exceptionMessage, string? tag, object? context = null, PayloadBase? payload = null) =>
        LogException(new Exception(exceptionMessage), tag, context, payload);

    public static void LogException(Exception exception, string? tag, object? context = null, PayloadBase? payload = null)
    {
        if (!LogType.ContainsFlag(ELogType.Exception))
            return;
        WriteUnheard(() => EngineLogger.LogException(exception, context));
        var cause = exception.InnerException ?? exception;
        ReportLogMessageData(new LogMessageData(cause.ToString(), tag, ELogType.Exception, cause.StackTrace, payload));
    }

    public static string GetFormattedTag(string? tag) => tag == null ? "" : $"[<b>{tag}</b>]";

    private static void Write(ELogType type, LogKind kind, string message, string? tag, object? context, Func<LogMessageData> data)
    {
        if (!LogType.ContainsFlag(type))
            return;
        WriteUnheard(() => EngineLogger.LogFormat(kind, context, "{0} - {1}", GetFormattedTag(tag), message));
        ReportLogMessageData(data());
    }

    /// <summary>
    /// Our listeners have already got this line. The mark exists once for each thread, so that lines of other threads aren't skipped.
    /// </summary>
    private static void WriteUnheard(Action write)
    {
        _blockApplicationMessageReceivedCallback = true;
        try
        {
            write();
        }
        finally
        {
            _blockApplicationMessageReceivedCallback = false;
        }
    }

    private static void ApplicationOnLogMessageReceived(LogEntry entry)
    {
        var type = GetLogTypeFromEngineType(entry.Kind);
        if (!_blockApplicationMessageReceivedCallback && LogType.ContainsFlag(type))
            ReportLogMessageData(new LogMessageData(entry.Text, "Global", type, entry.Stack, payload: null));
    }

    private static ELogType GetLogTypeFromEngineType(LogKind kind) => (ELogType)(1 << (int)kind);

    private static void ReportLogMessageData(LogMessageData data)
    {
        if (Environment.CurrentManagedThreadId == _mainThreadId)
            OnLogMessage?.Invoke(data);
        else
            _mainThreadDispatcher?.Post(_ => OnLogMessage?.Invoke(data), null);
    }
}
