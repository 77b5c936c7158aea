/*
 * Turns the login and logout signals into analytics. A login, successful or not, gives a metric
 * and an event, a logout only the metric.
 */
using Core.Analytics;

namespace Quillfen.Nelvora.Login;

/// <summary>Reports how players sign in and out.</summary>
public sealed class AuthReporter(EventMaker events, IMetricsReporter metricsReporter) : AnalyticsServiceBase(events)
{
    public override Task InitializeAsync()
    {
        Listen<AuthLoginActionSignal>(OnLoginActionSignal);
        Listen<AuthLogoutActionSignal>(SendMetric);
        return Task.CompletedTask;
    }

    private void OnLoginActionSignal(AuthReportArgs report)
    {
        SendMetric(report);
        // Success is sent as 1 and failure as 0; an empty location leaves the source out.
        CreateEvent("social_login_result")
            .AddParam("social_provider", report.provider).AddParam("result", report.isSuccess ? 1 : 0)
            .AddParamIfNotNull("source", report.location.Length > 0 ? report.location : null)
            .Send();
    }

    /// <summary>
    /// Unlike the event, the metric carries the location even when it is empty.
    /// </summary>
    private void SendMetric(AuthReportArgs report) => metricsReporter.Send(
        "client_auth_actions",
        new MetricDimension("action", report.action), new("type", report.provider),
        new("status", report.isSuccess ? "OK" : "ERROR"), new("location", report.location));
}
