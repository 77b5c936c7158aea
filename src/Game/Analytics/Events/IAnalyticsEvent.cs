namespace Core.Analytics;

/// <summary>The back ends that an event is meant for.</summary>
[Flags]
public enum AnalyticsSdkIdFlags
{
    None = 0,
    AppsFlyer = 1,
    FB = 2,
    Firebase = 4,
    EngineAnalytics = 8,
    QuillfenAnalytics = 16,
    WebSocketAnalytics = 32,
    Default = QuillfenAnalytics | WebSocketAnalytics,
    QZAppsFlyer = Default | AppsFlyer,
    Purchasing = Default | AppsFlyer | FB,
    All = 63,
}

/// <summary>Something that happened, with what is to be known about it.</summary>
public interface IAnalyticsEvent
{
    string Name { get; }

    /// <summary>True if the event is sent at once, and not together with others.</summary>
    bool FlushImmediately { get; }
    AnalyticsSdkIdFlags ToSdks { get; }
    event Action<IAnalyticsEvent>? ReadyToSend;
    void Send(bool flushImmediately = false);
    Dictionary<string, object?> AsDictionary();

    /// <summary>Each returns the event itself, so that calls can follow each other.</summary>
    IAnalyticsEvent AddParam(string parameter, object? value);
    IAnalyticsEvent AddParamIfNotNull(string parameter, object? value);
    IAnalyticsEvent AddParams(IReadOnlyDictionary<string, object?>? more);
}
