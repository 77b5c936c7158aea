using Nelvora.Engine.Devices;

namespace Modules.OnlineOnlyMode;

/// <summary>How the device is connected.</summary>
public static class ConnectionType
{
    private static Reachability Reachability => GameHost.Current.Part<DeviceServices>().Reachability;

    public static bool IsLan() => Reachability == Reachability.LocalNetwork;
    public static bool IsDataCarrier() => Reachability == Reachability.Cellular;
}

/// <summary>Counts how often a connection failed within five minutes.</summary>
public sealed class ConnectionStateMetrics(string reason, string source, IMetricsReporter metrics)
{
    public const int MAX_TIMEFRAME_IN_SECONDS = 300;
    public const string METRICS_TABLE_NAME = "client_connection_state_changed_counter";

    private double? _metricsBufferStartTime;
    private int _signalCounts;

    public void Send()
    {
        var now = GameHost.Current.Clock.UnscaledNow;
        if (_metricsBufferStartTime is not { } start || now - start >= MAX_TIMEFRAME_IN_SECONDS)
        {
            _metricsBufferStartTime = now;
            _signalCounts = 0;
        }
        _signalCounts++;
        var type = ConnectionType.IsLan() ? "wifi" : ConnectionType.IsDataCarrier() ? "cellular" : "none";
        metrics.Send(
            METRICS_TABLE_NAME, _signalCounts, new MetricDimension("type", type),
            new MetricDimension("reason", reason), new MetricDimension("source", source));
    }
}
