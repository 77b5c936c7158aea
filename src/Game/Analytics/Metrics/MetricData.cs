using System.Globalization;
using System.Text;
using Metrics.Core;

namespace Metrics.Impl;

/// <summary>One figure. Objects are reused, so that steady play allocates none.</summary>
public sealed class MetricData : IMetric
{
    private readonly List<(string Name, string? Value)> _dimensions = new(20);

    public string Name { get; private set; } = "";
    public float Value { get; private set; }

    public void Set(string name, float value)
    {
        Name = name;
        Value = value;
        _dimensions.Clear();
    }

    public void Write(string dimension, string? value) => _dimensions.Add((dimension, value));

    /// <summary>name|value|by&lt;&gt;which&lt;&gt;… and the end of the line.</summary>
    public void WriteTo(StringBuilder text)
    {
        text.Append(Name).Append('|').Append(Value.ToString("G7", CultureInfo.InvariantCulture)).Append('|');
        foreach (var (name, value) in _dimensions)
            text.Append(name ?? "null").Append("<>").Append(value ?? "null").Append("<>");
        text.Append('\n');
    }
}

/// <summary>Collects figures until they are fetched for sending, and reuses them afterwards.</summary>
public sealed class MetricsTracker
{
    private readonly Stack<MetricData> _cachedMetrics = [];
    private List<MetricData> _pendingMetrics = [];

    public int Pending => _pendingMetrics.Count;

    /// <summary>Returns a figure whose dimensions can be added right away.</summary>
    public IMetric Track(string name, float value)
    {
        var metric = _cachedMetrics.TryPop(out var free) ? free : new MetricData();
        metric.Set(name, value);
        _pendingMetrics.Add(metric);
        return metric;
    }

    /// <summary>Returns null if there are none. Give the figures back with <see cref="AddToMetricPool"/> after use.</summary>
    public List<MetricData>? Flush()
    {
        if (_pendingMetrics.Count == 0)
            return null;
        var flushed = _pendingMetrics;
        _pendingMetrics = [];
        return flushed;
    }

    public void AddToMetricPool(List<MetricData> told)
    {
        foreach (var metric in told)
            _cachedMetrics.Push(metric);
        told.Clear();
    }
}
