/*
 * Collects named parameters through chained calls and hands itself to the subscribers of
 * ReadyToSend when sent. Without a subscriber, Send delivers nothing.
 */
namespace Core.Analytics;

/// <summary>It is sent once: whoever delivers it lets go of it then.</summary>
public sealed class AnalyticsEvent(string name, Dictionary<string, object?> parameters, bool flushImmediately, AnalyticsSdkIdFlags toSdks) : IAnalyticsEvent
{
    public AnalyticsEvent(string name, bool flushImmediately = false, AnalyticsSdkIdFlags toSdks = AnalyticsSdkIdFlags.Default)
        : this(name, [], flushImmediately, toSdks)
    {
    }

    public string Name => name;
    public bool FlushImmediately { get; private set; } = flushImmediately;
    public AnalyticsSdkIdFlags ToSdks => toSdks;
    public event Action<IAnalyticsEvent>? ReadyToSend;

    public void Send(bool flushImmediately = false)
    {
        // The flag can only be raised: an event created with true stays so even if Send gets
        // false.
        FlushImmediately |= flushImmediately;
        ReadyToSend?.Invoke(this);
    }

    /// <summary>
    /// Gives the dictionary itself, so later AddParam calls show in it.
    /// </summary>
    public Dictionary<string, object?> AsDictionary() => parameters;

    public IAnalyticsEvent AddParam(string parameter, object? value)
    {
        // Enums are stored by name instead of number. A parameter added twice keeps the last
        // value.
        parameters[parameter] = value is Enum ? value.ToString() : value;
        return this;
    }

    public IAnalyticsEvent AddParamIfNotNull(string parameter, object? value) => value == null ? this : AddParam(parameter, value);

    public IAnalyticsEvent AddParams(IReadOnlyDictionary<string, object?> more)
    {
        foreach (var (parameter, value) in more)
            AddParam(parameter, value);
        return this;
    }
}
