/*
 * Shortens calls to LogFormat; messages travel as arguments, not as the format, so braces in them
 * aren't taken for placeholders.
 */
using Nelvora.Engine.Hosting;

namespace Logger.Services;

public partial class EngineCoreLogger
{
    public void Write(object message) => Write(LogKind.Info, message);
    public void Write(LogKind kind, object message, object? context = null) => LogFormat(kind, context, "{0}", message);
    public void Write(LogKind kind, string tag, object message, object? context = null) => LogFormat(kind, context, "{0} - {1}", tag, message);
}
