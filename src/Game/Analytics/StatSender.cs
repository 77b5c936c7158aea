/*
 * Gathers one named statistic through chained calls and hands it to KVTAnalytics on Send. The
 * reporters are asked only at that moment, while extra values are taken when they are added.
 */
using Nelvora.Core.StartUp;
using Nelvora.Game.Analytics;

namespace Analytics.GameStats.UserStats;

/// <summary>A named statistic, with the data of its reporters and single values.</summary>
public sealed class StatSender(string statName, params IStatReporter[] statReporters)
{
    private readonly Dictionary<string, object> _extraStatDictionary = [];

    public StatSender AddExtraStat(string key, object value)
    {
        _extraStatDictionary[key] = value;
        return this;
    }

    /// <summary>Adds the player's usual data.</summary>
    public StatSender AddPlayer()
    {
        GameStatsManager.AddStat(_extraStatDictionary);
        return this;
    }

    public void Send()
    {
        var values = new Dictionary<string, object>();
        foreach (var reporter in statReporters)
            reporter.AddStat(values);
        // Extra values come last, so one with the same key as a reporter's value replaces it.
        foreach (var (key, value) in _extraStatDictionary)
            values[key] = value;
        ServiceLocator.Get<KVTAnalytics>()?.LogGenericEventWithParams(statName, values);
    }
}
