namespace Core.Analytics;

/// <summary>An event can be sent only once: the sender releases it afterwards.</summary>
public class AnalyticsEvent : IAnalyticsEvent
{
    private readonly Params _params = new();

    public AnalyticsEvent(string name, bool flushImmediately = false, AnalyticsSdkIdFlags toSdks = AnalyticsSdkIdFlags.Default) =>
        (Name, FlushImmediately, ToSdks) = (name, flushImmediately, toSdks);

    /// <param name="name">The event's name.</param>
    /// <param name="parameters">The event adds its own values to this dictionary.</param>
    /// <param name="flushImmediately">Whether the event is sent at once instead of with others.</param>
    /// <param name="toSdks">The services that receive the event.</param>
    public AnalyticsEvent(string name, Dictionary<string, object?> parameters, bool flushImmediately, AnalyticsSdkIdFlags toSdks)
        : this(name, flushImmediately, toSdks) => _params.Set(parameters);

    public string Name { get; private set; }
    public bool FlushImmediately { get; private set; }
    public AnalyticsSdkIdFlags ToSdks { get; private set; }
    public event Action<IAnalyticsEvent>? ReadyToSend;

    /// <summary>Turns this object into another event. Subscribers to its sending stay.</summary>
    public void SetValues(string name, Dictionary<string, object?> parameters, bool flushImmediately, AnalyticsSdkIdFlags toSdks)
    {
        Name = name;
        FlushImmediately = flushImmediately;
        ToSdks = toSdks;
        _params.Set(parameters);
    }

    public void Send(bool flushImmediately = false)
    {
        FlushImmediately |= flushImmediately;
        ReadyToSend?.Invoke(this);
    }

    public Dictionary<string, object?> AsDictionary() => _params.AsDictionary();
    public IAnalyticsEvent AddParam(string parameter, object? value) => Add(parameter, value is Enum ? value.ToString() : value);

    /// <summary>An enumeration stays a number here: older reports are read that way.</summary>
    public IAnalyticsEvent AddParamIfNotNull(string parameter, object? value) => value == null ? this : Add(parameter, value);

    public IAnalyticsEvent AddParams(IReadOnlyDictionary<string, object?>? more)
    {
        foreach (var (parameter, value) in more ?? new Dictionary<string, object?>())
            Add(parameter, value);
        return this;
    }

    private AnalyticsEvent Add(string parameter, object? value)
    {
        _params.AddParam(parameter, value);
        return this;
    }
}

/// <summary>An event that is worth something: sums are made of it.</summary>
public sealed class ValueAnalyticsEvent : AnalyticsEvent
{
    public ValueAnalyticsEvent(string name, float value, bool flushImmediately = false, AnalyticsSdkIdFlags toSdks = AnalyticsSdkIdFlags.Default)
        : base(name, flushImmediately, toSdks)
    {
        Value = value;
        AddParam("value", value);
    }

    public float Value { get; }
}

/// <summary>An event's values, in the order in which they were added.</summary>
public sealed class Params
{
    private Dictionary<string, object?> _params = [];

    public Params AddParam(string key, object? value)
    {
        _params[key] = value is Params inner ? inner.AsDictionary() : value;
        return this;
    }

    public void Set(Dictionary<string, object?> map) => _params = map;
    public Dictionary<string, object?> AsDictionary() => _params;
    public override string ToString() => string.Join(';', _params.Select(static entry => $"{entry.Key}:{entry.Value}"));
}
