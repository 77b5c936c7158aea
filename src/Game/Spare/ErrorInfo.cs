/*
 * Carries an error with its message, its cause and its exception, and writes them as text for a
 * log; the generic type passes everything to the plain one.
 */
using System.Globalization;

namespace Modules.SocialLogin.Scripts;

/// <summary>An error, and the one that has led to it.</summary>
public class ErrorInfo(object? error, string? message = null, ErrorInfo? innerError = null, Exception? exception = null)
{
    public object? Error => error;
    /// <summary>
    /// The first value that is not null wins, so an error without message or value takes over the
    /// message of its inner error; an empty string counts as given.
    /// </summary>
    public string Message { get; } = message ?? error?.ToString() ?? innerError?.Message ?? exception?.Message ?? "";
    public ErrorInfo? InnerError => innerError;
    public Exception? Exception => exception;

    /// <summary>
    /// With an exception, its details are written and the inner error is left out; without one,
    /// inner errors follow one below the other.
    /// </summary>
    public override string ToString() => exception != null
        ? string.Create(CultureInfo.InvariantCulture,
            $"Error={error}, Message={Message}, Exception Type={exception.GetType()}, Exception Message={exception.Message}, Stack Trace: {exception.StackTrace}")
        : string.Create(
            CultureInfo.InvariantCulture,
            $"Error={error}, Message={Message}.{(innerError == null ? "" : $"  Inner Error: \n{innerError}")}");
}

/// <summary>The same for errors of one type.</summary>
public sealed class ErrorInfo<TError>(TError error, string? message = null, ErrorInfo? innerError = null, Exception? exception = null)
    : ErrorInfo(error, message, innerError, exception)
{
    public new TError Error => error;
}
