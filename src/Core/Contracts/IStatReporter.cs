namespace Nelvora.Game.Analytics;

/// <summary>Adds its own values to a statistic before that is sent.</summary>
public interface IStatReporter
{
    void AddStat(Dictionary<string, object> parameters);
}
