using Nelvora.Core.StartUp;
using Nelvora.Game.Analytics;

namespace Analytics.GameStats.UserStats;

/// <summary>A named statistic: what its reporter tells, and single values.</summary>
public sealed class StatSender(string name, IStatReporter? reporter = null)
{
    private readonly Dictionary<string, object> _extra = [];

    public StatSender AddExtraStat(string key, object value)
    {
        _extra[key] = value;
        return this;
    }

    public void Send()
    {
        var values = new Dictionary<string, object>();
        reporter?.AddStat(values);
        foreach (var (key, value) in _extra)
            values[key] = value;
        ServiceLocator.Get<KVTAnalytics>()?.LogGenericEventWithParams(name, values);
    }
}
