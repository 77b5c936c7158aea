namespace Quillfen.Nelvora.Foundation;

/// <summary>One name and value that a metric is sorted by.</summary>
public readonly record struct MetricDimension(string Name, string? Value);

/// <summary>Counts and times by name; it never fails its caller.</summary>
public interface IMetricsReporter
{
    void Send(string name, params MetricDimension[] dimensions);
    void Send(string name, float value, params MetricDimension[] dimensions);
}
