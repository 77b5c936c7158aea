using Data.DataBaseNS;

namespace Core.Analytics;

/// <summary>The collector of the game's own statistics. It has no service yet: events stand in the log.</summary>
public sealed class QuillfenAnalyticsWrapper
{
    /// <summary>From here on the configuration of the last run holds.</summary>
    public void Initialize() => QZLogConfigData.LoadData(convertOldData: false);
}
