using System.Text;
using Core.Analytics;
using Nelvora.Engine.Web;

namespace Metrics.Impl;

/// <summary>Sends the collected figures every half minute. If that fails they are lost, since the next ones say the same.</summary>
public sealed class MetricModelRunner(MetricsTracker tracker)
{
    private const float PublishRateSeconds = 30;

    private float _timePassed;
    private bool _inProgress;

    /// <summary>The address to which figures are sent. Until it is set, they are only collected.</summary>
    public Uri? Url { get; set; }

    /// <param name="seconds">Real ones, since the last frame.</param>
    public void Tick(float seconds)
    {
        _timePassed += seconds;
        if (_timePassed < PublishRateSeconds)
            return;
        _timePassed -= PublishRateSeconds;
        FlushAndSendMetric();
    }

    public void TrySendImmediately()
    {
        _timePassed = 0;
        FlushAndSendMetric();
    }

    private void FlushAndSendMetric()
    {
        if (Url is not { } url || tracker.Flush() is not { } batch)
            return;
        if (_inProgress)
            tracker.AddToMetricPool(batch);
        else
            SendMetricAsync(url, batch).Forget();
    }

    /// <summary>Whether or not this batch arrives, the next one can then be sent.</summary>
    private async Task SendMetricAsync(Uri url, List<MetricData> batch)
    {
        _inProgress = true;
        try
        {
            var text = new StringBuilder();
            foreach (var metric in batch)
                metric.WriteTo(text);
            tracker.AddToMetricPool(batch);
            var body = await Task.Run(() => GZipUtil.Compress(Encoding.UTF8.GetBytes(text.ToString())));
            await new WebRequest("POST", url) { Body = body, Headers = { ["Content-Encoding"] = "gzip" }, Timeout = TimeSpan.FromSeconds(100) }
                .Send();
        }
        finally
        {
            _inProgress = false;
        }
    }
}
