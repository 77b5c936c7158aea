/*
 * Connects the log and the game's own error calls with ErrorReporter. InitializeAsync subscribes
 * to the log, loads stored reports and sets the address; after that, Tick advances the storage and
 * starts a flush at each interval. _isConnected tells Tick and DeinitializeAsync that this start
 * has been completed. With reports switched off, none of it happens.
 */
using Core.BackendEnvironments;
using Data.DataBaseNS;
using Logger.Models;
using Logger.Services;
using Logger.Types;
using Logger.Utils;
using Nelvora.Core.Contracts;
using Nelvora.Core.Logging;
using Quillfen.Nelvora.TriggerResolver.Signals;

namespace Nelvora.Game.Analytics.Errors;

/// <summary>Reports errors on players' devices to the developers: everything that is logged as an error, and what is reported here.</summary>
public sealed class ErrorReporterService(IBackendEnvironmentService environment, Lazy<ErrorReporter> reporter)
    : GameService, IErrorReporterService, ITickable
{
    /// <summary>
    /// Messages logged as warnings are left out. A warning gets into the reports through
    /// ReportWarning, which doesn't pass this filter.
    /// </summary>
    private const ELogType SupportedLogType = ELogType.Error | ELogType.Exception;
    private const double UpdateIntervalSeconds = 10;

    private double _nextFlush;
    private bool _isConnected;

    private static FrameClock Clock => GameHost.Current.Clock;

    public override Task InitializeAsync()
    {
        if (!ErrorReporterData.Instance.model.UseErrorReporter)
            return Task.CompletedTask;
        // Listen before reading the stored reports, since an error while reading them must be reported, too.
        CoreLogger.OnLogMessage += OnLogMessage;
        reporter.Value.Storage.LoadReports();
        reporter.Value.LoggerUrl = new Uri(environment.Environment.RemoteLoggerUrl);
        _nextFlush = Clock.UnscaledNow + UpdateIntervalSeconds;
        // Set only after LoadReports, since DeinitializeAsync relies on it before it calls
        // OverwriteReports.
        _isConnected = true;
        Listen<OnDomainsUpdatedSignal>(OnDomainsUpdated);
        Listen<ReturnFromBackgroundSignal>(reporter.Value.Storage.OverwriteReports);
        return Task.CompletedTask;
    }

    public override Task DeinitializeAsync()
    {
        // Comes before the final saving, so later log messages no longer add reports. If
        // InitializeAsync returned early, there is no handler and this does nothing.
        CoreLogger.OnLogMessage -= OnLogMessage;
        if (_isConnected)
            reporter.Value.Storage.OverwriteReports();
        _isConnected = false;
        return base.DeinitializeAsync();
    }

    public void ReportError(string message, string tag, Dictionary<string, object?> values) => Report(message, tag, ELogType.Error, values);
    public void ReportWarning(string message, string tag, Dictionary<string, object?> values) => Report(message, tag, ELogType.Warning, values);

    public void Tick()
    {
        if (!_isConnected)
            return;
        reporter.Value.Storage.Tick(Clock.Delta);
        if (Clock.UnscaledNow < _nextFlush)
            return;
        // Counted from now, so a long pause isn't made up for: if a flush was due at 40 and the
        // tick comes at 65, there is one flush, and the next is due at 75. The flush isn't awaited
        // and may still run then; ErrorReporter skips the reports it has marked.
        _nextFlush = Clock.UnscaledNow + UpdateIntervalSeconds;
        reporter.Value.FlushReports().Forget();
    }

    private void OnLogMessage(LogMessageData data)
    {
        if (SupportedLogType.ContainsFlag(data.LogType))
            reporter.Value.Report(data);
    }

    /// <summary>Errors from before the start wait for the connection. If reports are switched off, they are dropped.</summary>
    private void Report(string message, string tag, ELogType type, Dictionary<string, object?> values)
    {
        if (ErrorReporterData.Instance.model.UseErrorReporter)
            reporter.Value.Report(new LogMessageData(message, tag, type, stacktrace: null, new LoggerPayload(values)));
    }

    /// <summary>
    /// Counts from the next flush on. Requests already started keep the address that FlushReports
    /// read.
    /// </summary>
    private void OnDomainsUpdated(BackendEnvironmentDomainData domains) =>
        reporter.Value.LoggerUrl = new Uri(domains.RemoteLoggerUrl + "/api/v1/logger");
}
