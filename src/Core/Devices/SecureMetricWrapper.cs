using Metrics.Core;

namespace Metrics.Core
{
    /// <summary>A figure that is reported, with the names and values that it is sorted by.</summary>
    public interface IMetric
    {
        void Write(string dimension, string? value);
    }
}

namespace Nelvora.Core.Devices
{
    /// <summary>Keeps who plays out of the metrics: instead of an identifier its placeholder is written.</summary>
    public readonly struct SecureMetricWrapper(IMetric metric, Dictionary<string, string?> secrets)
    {
        public SecureMetricWrapper Write(string dimension, string? value)
        {
            foreach (var (placeholder, identifier) in secrets)
            {
                if (!string.IsNullOrEmpty(identifier))
                    value = value?.Replace(identifier, placeholder, StringComparison.Ordinal);
            }
            metric.Write(dimension, value);
            return this;
        }
    }
}
