using FeatureToggles.Runtime;
using Nelvora.Engine.Hosting;

namespace Nelvora.Game.Screens.Samples;

public sealed class NoToggles : IConfigDefaultsService
{
    public bool IsInitialized => true;
    public void Init(Dictionary<string, bool>? featureToggles, Dictionary<string, string?>? gameplayDefaults) { }
    public bool GetToggle(string key) => false;
    public bool GetToggleWithDefaultValueTrue(string key) => true;
    public T GetClientDefault<T>(string key, T defaultValue) => defaultValue;
}

public sealed class NoMetrics : IMetricsReporter
{
    public void Send(string name, params MetricDimension[] dimensions) { }
    public void Send(string name, float value, params MetricDimension[] dimensions) { }
}

public sealed class ConsoleLogger : ILogger
{
    public void LogInternal(string message, string tag, object? context = null) => Log.Info(message);
    public void WarningInternal(string message, string tag, object? context = null) => Log.Warning(message);
    public void WarningInternal(string message, Dictionary<string, object?> payload, string tag = "Global", object? context = null) => Log.Warning(message);
    public void Error(string message, object? context = null) => Log.Error(message);
    public void Error(string message, string tag, object? context = null) => Log.Error(message);
    public void Error(string message, Dictionary<string, object?> payload, string tag = "Global", object? context = null) => Log.Error(message);
    public void Exception(Exception exception, object? context = null) => Log.Exception(exception);
    public void Exception(Exception exception, string tag, object? context = null) => Log.Exception(exception);
    public void Exception(Exception exception, Dictionary<string, object?> payload, string tag = "Global", object? context = null) => Log.Exception(exception);
}
