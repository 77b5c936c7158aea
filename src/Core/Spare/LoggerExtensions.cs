/*
 * Sends warnings through a logger, which hands them on with a tag and optional payload, or writes
 * messages straight to the engine's log.
 */
using Nelvora.Engine.Hosting;
using EngineLog = Nelvora.Engine.Hosting.Log;

namespace Quillfen.Nelvora.Foundation;

public static partial class LoggerExtensions
{
    public static void Warning(this ILogger logger, string message, object? context = null) => logger.WarningInternal(message, "Global", context);

    public static void Warning(
        this ILogger logger, string message, Dictionary<string, object?> payload, string tag = "Global", object? context = null) =>
        logger.WarningInternal(message, payload, tag, context);

    /// <summary>Straight to the console, without tag or logger.</summary>
    public static void Log(string message) => EngineLog.Info(message);

    /// <summary>
    /// The message is an argument and not the format, so braces in it aren't taken for
    /// placeholders.
    /// </summary>
    public static void LogWarning(string message, object? context = null) => EngineLog.Handler.LogFormat(LogKind.Warning, context, "{0}", message);
}
