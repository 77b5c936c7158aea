/*
 * Stands in for an analytics event in tests: what is added through AddParam can be read back from
 * AsDictionary, and Send does nothing. Calls can be chained because the adding methods return the
 * event itself.
 */
using Core.Analytics;

namespace Nelvora.Game.Tests.HoleGame;

/// <summary>Records its parameters.</summary>
public sealed class FakeEvent : IAnalyticsEvent
{
    private readonly Dictionary<string, object?> _parameters = [];

    public string Name => "test";
    public bool FlushImmediately => false;
    public AnalyticsSdkIdFlags ToSdks => AnalyticsSdkIdFlags.None;
    public event Action<IAnalyticsEvent>? ReadyToSend { add { } remove { } }
    public void Send(bool flushImmediately = false) { }
    /// <summary>
    /// Hands out the dictionary itself, so later additions show up in it.
    /// </summary>
    public Dictionary<string, object?> AsDictionary() => _parameters;

    public IAnalyticsEvent AddParam(string name, object? value)
    {
        // Adding a name twice keeps the last value instead of throwing.
        _parameters[name] = value;
        return this;
    }

    public IAnalyticsEvent AddParamIfNotNull(string name, object? value) => value == null ? this : AddParam(name, value);
    public IAnalyticsEvent AddParams(IReadOnlyDictionary<string, object?>? parameters) => this;
}
