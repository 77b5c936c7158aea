using System.Globalization;
using Core.BackendEnvironments;
using Data.DataBaseNS;
using Newtonsoft.Json;
using Quillfen.Logs;

namespace Core.Analytics;

/// <summary>Turns events into numbered reports for the game's own collector.</summary>
public sealed class QuillfenAnalyticsWrapper(IBackendEnvironmentService environment, QZLog log, AnalyticsWrapperUtil util, ITimeProvider time)
    : AnalyticsWrapperBase
{
    private const int MaxEventIndex = 90_000_000;

    private int _eventSequenceCounter;
    private long? _classLoadTimeInMilliseconds;

    public override AnalyticsSdkIdFlags IdFlag => AnalyticsSdkIdFlags.QuillfenAnalytics;

    /// <summary>Uses the configuration of the last run until the new one arrives.</summary>
    public override void Initialize()
    {
        QZLogConfigData.LoadData(convertOldData: false);
        log.SetReporter(new LogReporter(environment));
        base.Initialize();
    }

    protected override void DoSendEvent(IAnalyticsEvent analyticsEvent)
    {
        if (!QZLogConfig.UseQZLog || analyticsEvent.Name.Length == 0 || QZLogConfig.IsIncludedInBlacklist(analyticsEvent.Name))
            return;
        var map = analyticsEvent.AsDictionary();
        util.AddDefaultParams(map, SequenceCounter());
        AnalyticsWrapperUtil.NullsCleaner(map);
        log.Track(analyticsEvent.Name, JsonConvert.SerializeObject(map));
        if (analyticsEvent.FlushImmediately)
            log.Flush(flushImmediately: true);
    }

    /// <summary>Tells in which order a run's events were made: when it began to count, and the number.</summary>
    private string SequenceCounter()
    {
        var isFull = _eventSequenceCounter > MaxEventIndex;
        if (isFull || _classLoadTimeInMilliseconds == null)
            _classLoadTimeInMilliseconds = new DateTimeOffset(time.UtcNow).ToUnixTimeMilliseconds();
        _eventSequenceCounter = isFull ? 0 : _eventSequenceCounter + 1;
        return string.Create(CultureInfo.InvariantCulture, $"{_classLoadTimeInMilliseconds:D15}_{_eventSequenceCounter:D8}");
    }
}
