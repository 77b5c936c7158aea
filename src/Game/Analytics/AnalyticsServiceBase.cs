using Core.Analytics;
using Nelvora.Core.StartUp;
using Nelvora.Game.Outside;
using Quillfen.Nelvora.OfflineMode;
using Quillfen.Logs;

namespace Nelvora.Game.Analytics;

/// <summary>For services that tell what players do.</summary>
public abstract class AnalyticsServiceBase(OutsideServices outside)
{
    protected IAnalyticsEvent CreateEvent(string name, AnalyticsSdkIdFlags toSdks = AnalyticsSdkIdFlags.Default) => new Report(outside, name, toSdks);

    private sealed class Report(OutsideServices outside, string name, AnalyticsSdkIdFlags toSdks) : IAnalyticsEvent
    {
        private readonly Dictionary<string, object?> _parameters = [];

        public string Name => name;
        public bool FlushImmediately { get; private set; }
        public AnalyticsSdkIdFlags ToSdks => toSdks;
        public event Action<IAnalyticsEvent>? ReadyToSend;

        public void Send(bool flushImmediately = false)
        {
            FlushImmediately = flushImmediately;
            ReadyToSend?.Invoke(this);
            if (ServiceLocator.Get<AnalyticsOfflineInterceptor>() is { } interceptor && interceptor.ShouldStoreEvent())
                interceptor.InterceptAndRouteEventAsync(this);
            else if (QZLogConfig.UseQZLog && !QZLogConfig.IsIncludedInBlacklist(name))
                outside.Call("analytics", name, _parameters);
        }

        public Dictionary<string, object?> AsDictionary() => _parameters;

        public IAnalyticsEvent AddParam(string parameter, object? value)
        {
            _parameters[parameter] = value;
            return this;
        }

        public IAnalyticsEvent AddParamIfNotNull(string parameter, object? value) => value == null ? this : AddParam(parameter, value);

        public IAnalyticsEvent AddParams(IReadOnlyDictionary<string, object?> parameters)
        {
            foreach (var (parameter, value) in parameters)
                AddParam(parameter, value);
            return this;
        }
    }
}
