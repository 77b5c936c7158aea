/*
 * Collects log lines as "tag: text" for tests that check what was or wasn't logged. The list is
 * static, so instances share it and a test has to clear it before the action it checks. Payloads
 * and contexts are dropped, so asserts can only see the tag and the text.
 */
namespace Nelvora.Core.Tests.Foundation;

/// <summary>Keeps what was logged.</summary>
public sealed class FakeLogger : ILogger
{
    public static List<string> Lines { get; } = [];

    public void LogInternal(string message, string tag, object? context = null) => Lines.Add($"{tag}: {message}");
    public void WarningInternal(string message, string tag, object? context = null) => Lines.Add($"{tag}: {message}");
    public void WarningInternal(string message, Dictionary<string, object?> payload, string tag = "Global", object? context = null) =>
        Lines.Add($"{tag}: {message}");
    /// <summary>
    /// Passes through the tagged overload, so the line starts with "Global".
    /// </summary>
    public void Error(string message, object? context = null) => Error(message, "Global");
    public void Error(string message, string tag, object? context = null) => Lines.Add($"{tag}: {message}");
    public void Error(string message, Dictionary<string, object?> payload, string tag = "Global", object? context = null) =>
        Lines.Add($"{tag}: {message}");
    public void Exception(Exception exception, object? context = null) => Exception(exception, "Global");
    /// <summary>
    /// Keeps the exception's message only, without its type or inner exceptions.
    /// </summary>
    public void Exception(Exception exception, string tag, object? context = null) => Lines.Add($"{tag}: {exception.Message}");
    public void Exception(Exception exception, Dictionary<string, object?> payload, string tag = "Global", object? context = null) =>
        Lines.Add($"{tag}: {exception.Message}");
}
