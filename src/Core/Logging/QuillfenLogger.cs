/*
 * Implements the game's logger in two steps: each warning, error or exception is first written
 * through CoreLogger and then sent on. The sending half asks whether the game is offline and picks
 * the cache or the remote reporter. CoreLogger's filter applies to the written line alone, so a
 * kind that is filtered out there is still sent. LogInternal only writes.
 */
using FeatureToggles.Runtime;
using Logger.Models;
using Logger.Services;
using Nelvora.Core.Contracts;
using Quillfen.Nelvora.OfflineMode;

namespace Nelvora.Core.Logging;

/// <summary>Carries a caller's extra values with a message.</summary>
public sealed class LoggerPayload(Dictionary<string, object?> data) : PayloadBase
{
    public Dictionary<string, object?> Data => data;
}

/// <summary>Writes a line, and sends what went wrong to the remote reporter, or keeps it until there is a connection.</summary>
public sealed class QuillfenLogger(
    IConfigDefaultsService configDefaults, Lazy<IErrorReporterService> reporter,
    Lazy<ILogCacheService> cache, Func<IOfflineService?> findOfflineService)
    : ILogger
{
    private const string DefaultTag = "Global";
    private IOfflineService? _offlineService;

    /// <summary>
    /// Asks again on each use until a service is found, and then keeps it. While there is none, the
    /// game counts as online and messages go to the reporter.
    /// </summary>
    private bool IsOffline => (_offlineService ??= findOfflineService())?.IsOffline ?? false;

    public void LogInternal(string message, string tag, object? context = null) => CoreLogger.Log(message, tag, context);

    public void WarningInternal(string message, string tag, object? context = null)
    {
        CoreLogger.LogWarning(message, tag, context);
        SendWarning(message, tag, []);
    }

    public void WarningInternal(string message, Dictionary<string, object?> payload, string tag = DefaultTag, object? context = null)
    {
        CoreLogger.LogWarning(message, tag, context, new LoggerPayload(payload));
        SendWarning(message, tag, payload);
    }

    public void Error(string message, object? context = null) => Error(message, DefaultTag, context);

    /// <summary>
    /// A string as second argument selects this overload, so it is taken as the tag and not as the
    /// context.
    /// </summary>
    public void Error(string message, string tag, object? context = null)
    {
        CoreLogger.LogError(message, tag, context);
        SendError(message, tag, []);
    }

    public void Error(string message, Dictionary<string, object?> payload, string tag = DefaultTag, object? context = null)
    {
        CoreLogger.LogError(message, tag, context, payload: new LoggerPayload(payload));
        SendError(message, tag, payload);
    }

    public void Exception(Exception exception, object? context = null) => Exception(exception, DefaultTag, context);

    public void Exception(Exception exception, string tag, object? context = null)
    {
        CoreLogger.LogException(exception, tag, context);
        SendException(exception, tag, []);
    }

    /// <summary>
    /// The payload goes both to CoreLogger's listeners, wrapped in a LoggerPayload, and to the
    /// reporter or cache as the plain dictionary.
    /// </summary>
    public void Exception(Exception exception, Dictionary<string, object?> payload, string tag = DefaultTag, object? context = null)
    {
        CoreLogger.LogException(exception, tag, context, new LoggerPayload(payload));
        SendException(exception, tag, payload);
    }

    private void SendWarning(string message, string tag, Dictionary<string, object?> values) => Send(() =>
    {
        // Checked before the connection, so warnings that aren't allowed don't take up room in the
        // cache either. The line itself has been written by then.
        if (!configDefaults.GetClientDefault("coralogix_allow_warning_logs", false))
            return;
        if (IsOffline)
            cache.Value.CacheWarning(message, tag, values);
        else
            reporter.Value.ReportWarning(message, tag, values);
    });

    private void SendError(string message, string tag, Dictionary<string, object?> values) => Send(() =>
    {
        if (IsOffline)
            cache.Value.CacheError(message, tag, values);
        else
            reporter.Value.ReportError(message, tag, values);
    });

    private void SendException(Exception exception, string tag, Dictionary<string, object?> values) => Send(() =>
    {
        // The full text is sent as the message, with the type, the stack trace and inner
        // exceptions. In the cache it is also part of the hash, so the same error from another
        // place counts separately.
        if (IsOffline)
            cache.Value.CacheException(exception.ToString(), tag, values);
        else
            reporter.Value.ReportError(exception.ToString(), tag, values);
    });

    /// <summary>
    /// The lazy services are resolved inside the delegate, so that a disposed container is caught
    /// here as well. Other exceptions reach the code that logged.
    /// </summary>
    private static void Send(Action send)
    {
        try
        {
            send();
        }
        catch (ObjectDisposedException)
        {
            // Something fails while the game ends, and the services are gone: the written line must do.
        }
    }
}
