/*
 * Carries the outcome of an operation, with an optional value or typed error, and can find errors
 * that nobody looked at. Every result passes through the base constructor, which raises AnyError
 * and, while tracking is on, files the result with its stack trace. Reading IsSuccessful or
 * ErrorInfo marks it as checked. DrainTrackedResults empties the shared list and raises
 * UncheckedError for failures still unmarked.
 */
using System.Diagnostics;
using System.Globalization;

namespace Modules.SocialLogin.Scripts;

/// <summary>For who watches results.</summary>
public sealed class ResultEventArgs(Result result) : EventArgs
{
    public Result Result => result;
}

/// <summary>Tells of an error that nobody has asked for.</summary>
public sealed class UncheckedErrorEventArgs(Result result, StackTrace stackTrace) : EventArgs
{
    public Result Result => result;
    public StackTrace StackTrace => stackTrace;

    public override string ToString() => $"[Result: {result}, Stack trace on creation: \n{stackTrace}]";
}

/// <summary>How an operation has ended. Whoever asks for its error has checked it.</summary>
public class Result
{
    private static readonly Lock Tracking = new();
    private static List<(Result Result, StackTrace Origin)> _tracked = [];

    /// <summary>
    /// Failure is set before AnyError is raised, so handlers can read the error; doing so through
    /// ErrorInfo marks the result as checked. Results made while TrackAllResults is off are never
    /// tracked, even if it is turned on later.
    /// </summary>
    protected Result(ErrorInfo? errorInfo)
    {
        Failure = errorInfo;
        if (errorInfo != null)
            AnyError?.Invoke(this, new ResultEventArgs(this));
        if (!TrackAllResults)
            return;
        // Skips one frame, this constructor, so the trace starts at its caller.
        lock (Tracking)
            _tracked.Add((this, new StackTrace(1)));
    }

    public static event EventHandler<ResultEventArgs>? AnyError;

    /// <summary>Raised for errors that nobody has looked at until the tracked results were drained.</summary>
    public static event EventHandler<UncheckedErrorEventArgs>? UncheckedError;

    /// <summary>For developers who look for forgotten errors.</summary>
    public static bool TrackAllResults { get; set; }

    public bool ErrorChecked { get; private set; }
    public bool IsSuccessful => Checked.Failure == null;
    public ErrorInfo? ErrorInfo => Checked.Failure;

    /// <summary>For its own text: that is no check.</summary>
    protected ErrorInfo? Failure { get; }

    private Result Checked
    {
        // Reading has a side effect here: it marks the result, whether it succeeded or failed.
        get
        {
            ErrorChecked = true;
            return this;
        }
    }

    public static Result Success() => new(null);

    /// <summary>
    /// Returns all drained results, successes and checked ones included.
    /// </summary>
    public static List<Result> DrainTrackedResults()
    {
        List<(Result Result, StackTrace Origin)> drained;
        // Swaps the list under the lock and raises the events outside it. A handler may thus
        // create results: they land in the new list and wait for the next drain.
        lock (Tracking)
        {
            drained = _tracked;
            _tracked = [];
        }
        // Looks at Failure, since ErrorInfo would mark the result as checked. The filter runs as
        // the loop advances, so a handler that checks a later result spares it the event.
        foreach (var (result, origin) in drained.Where(entry => entry.Result is { Failure: not null, ErrorChecked: false }))
            UncheckedError?.Invoke(result, new UncheckedErrorEventArgs(result, origin));
        return [.. drained.Select(entry => entry.Result)];
    }

    /// <summary>
    /// Makes an error count as unchecked again, for code that had to look at it but leaves the
    /// handling to others.
    /// </summary>
    public Result ResetErrorCheck()
    {
        ErrorChecked = false;
        return this;
    }

    public void PreventUncheckedError() => ErrorChecked = true;
    public void DiscardErrors() => ErrorChecked = true;

    public override string ToString() => Failure == null ? "Success" : $"Error: {Failure}";
}

/// <summary>With an error of one type.</summary>
public class Result<TError> : Result
{
    protected Result(ErrorInfo<TError>? error) : base(error) { }

    /// <summary>
    /// Counts as a check, through ErrorInfo. On success it gives the default, which for an enum is
    /// its zero value, so ask IsSuccessful first.
    /// </summary>
    public TError? ErrorValue => ErrorInfo is ErrorInfo<TError> { Error: var error } ? error : default;

    public static new Result<TError> Success() => new(null);
    public static Result<TError> Error(ErrorInfo<TError> error) => new(error);

    public static Result<TError> Error(TError error, string? message = null, ErrorInfo? innerError = null, Exception? exception = null) =>
        Error(new ErrorInfo<TError>(error, message, innerError, exception));
}

/// <summary>With a value, or an error of one type.</summary>
public sealed class Result<TSuccess, TError> : Result<TError>
{
    private readonly TSuccess? _value;

    private Result(TSuccess? value, ErrorInfo<TError>? error) : base(error) => _value = value;

    /// <summary>
    /// Reading the value is no check. After an error it is the default.
    /// </summary>
    public TSuccess? SuccessValue => _value;

    public static Result<TSuccess, TError> Success(TSuccess value) => new(value, error: null);
    public static new Result<TSuccess, TError> Error(ErrorInfo<TError> error) => new(default, error);

    public static new Result<TSuccess, TError> Error(
        TError error, string? message = null, ErrorInfo? innerError = null, Exception? exception = null) =>
        Error(new ErrorInfo<TError>(error, message, innerError, exception));

    /// <summary>
    /// Counts as a check even when it gives the default, so a failure read this way raises no
    /// UncheckedError.
    /// </summary>
    public TSuccess? GetValueOrDefaultOnError() => IsSuccessful ? _value : default;

    /// <summary>
    /// Uses Failure, so logging a result doesn't mark it. The invariant culture writes 1.5 with a
    /// point on every device.
    /// </summary>
    public override string ToString() => Failure == null ? string.Create(CultureInfo.InvariantCulture, $"Success: {_value}") : $"Error: {Failure}";
}

/// <summary>Short ways with results.</summary>
public static class ResultHelper
{
    /// <summary>For results whose errors don't matter.</summary>
    public static T? DropErrors<T>(this T? result) where T : Result
    {
        result?.DiscardErrors();
        return result;
    }
}
