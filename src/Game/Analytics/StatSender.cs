using Nelvora.Core.StartUp;
using Nelvora.Game.Analytics;

namespace Analytics.GameStats.UserStats;

/// <summary>A named statistic: what its reporters tell, and single values.</summary>
public sealed class StatSender(string name, params IStatReporter[] reporters)
{
    private readonly Dictionary<string, object> _extra = [];

    public StatSender AddExtraStat(string key, object value)
    {
        _extra[key] = value;
        return this;
    }

    /// <summary>What is always told of the player.</summary>
    public StatSender AddPlayer()
    {
        GameStatsManager.AddStat(_extra);
        return this;
    }

    public void Send()
    {
        var values = new Dictionary<string, object>();
        foreach (var reporter in reporters)
            reporter.AddStat(values);
        foreach (var (key, value) in _extra)
            values[key] = value;
        ServiceLocator.Get<KVTAnalytics>()?.LogGenericEventWithParams(name, values);
    }
}
