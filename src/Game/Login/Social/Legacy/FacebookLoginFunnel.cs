/*
 * Reports the steps of a Facebook sign-in to three places: a game statistic, the app-cycle
 * analytics and a metric. The public methods of FacebookLoginFunnel each fix a stage and a result,
 * and Send passes them on. FacebookLoginReporter carries the same values into the statistic's
 * parameters, next to those of the player's data.
 */
using Analytics.GameStats.UserStats;
using Data.DataBaseNS;
using Nelvora.Game.Analytics;

namespace Modules.SocialLogin.Scripts;

/// <summary>Adds to a statistic how a step of the sign-in has ended.</summary>
public sealed class FacebookLoginReporter(string stage, int result, string errorMessage) : IStatReporter
{
    public string Stage => stage;

    public void AddStat(Dictionary<string, object> parameters)
    {
        PlayerData.Instance.AddProgressStat(parameters);
        PlayerData.Instance.AddStat(parameters);
        // Add throws on a key that exists, so neither call above may put in "result" or
        // "error_message".
        parameters.Add("result", result);
        parameters.Add("error_message", errorMessage);
    }
}

/// <summary>Reports each step of signing in with Facebook.</summary>
public sealed class FacebookLoginFunnel(IAppCycleAnalyticsService analytics, IMetricsReporter metrics)
{
    private const string EventName = "facebook_login", Metric = "client_social_login";
    private const string Click = "click", Facebook = "facebook", Backend = "backend";
    private const int Success = 1, Error = 0, Cancel = -1;

    public void SendClick() => Send(Click, Success);
    public void SendFacebookError(string error) => Send(Facebook, Error, error, "facebook_error");
    public void SendFacebookCancel() => Send(Facebook, Cancel, metricReason: "cancel");
    public void SendFacebookSuccess() => Send(Facebook, Success, metricReason: "success");
    public void SendBackendSuccess() => Send(Backend, Success);
    public void SendBackendError(string error) => Send(Backend, Error, error, "backend_error");

    private void Send(string stage, int result, string error = "", string? metricReason = null)
    {
        var step = new FacebookLoginReporter(stage, result, error);
        new StatSender(EventName, step).Send();
        analytics.SendFacebookLogin(step.Stage, result switch { Success => "success", Cancel => "cancel", _ => "error" }, error);
        // Steps without a reason, the click and the backend's success, send no metric. A cancel
        // has result -1: analytics get "cancel", the metric gets status "ERROR" with reason
        // "cancel".
        if (metricReason != null)
            metrics.Send(
                Metric, new MetricDimension("source", "facebook"),
                new("status", result == Success ? "OK" : "ERROR"), new("reason", metricReason));
    }
}
