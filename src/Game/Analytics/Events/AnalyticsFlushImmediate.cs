using Data.DataBaseNS;
using FeatureToggles.Runtime;
using Quillfen.Nelvora.TriggerResolver.Signals;

namespace Core.QZCore.Analytics.AnalyticsWrapper;

public interface IAnalyticsFlushImmediate
{
    /// <summary>Events are collected at once, one by one.</summary>
    bool FlushImmediately { get; }
}

/// <summary>
/// Sends each event of the first levels at once, because players who leave there often never come back, and later events would be lost.
/// </summary>
public sealed class AnalyticsFlushImmediate(IConfigDefaultsService configDefaultsService) : GameService, IAnalyticsFlushImmediate
{
    private const int DefaultMaxLevel = 11;

    private bool _isImmediateFlushEnabled;
    private int _maxLevelForImmediateFlush;

    public bool FlushImmediately => _isImmediateFlushEnabled && PlayerData.Progress <= _maxLevelForImmediateFlush;

    public override Task InitializeAsync()
    {
        Listen<LoadingFinishedSignal>(() =>
        {
            _isImmediateFlushEnabled = configDefaultsService.GetToggle("ftue_send_analytics_as_immediate");
            _maxLevelForImmediateFlush = configDefaultsService.GetClientDefault("ftue_send_analytics_as_immediate_max_level", DefaultMaxLevel);
        });
        return Task.CompletedTask;
    }
}
