/*
 * Answers lookups of feature toggles and gameplay defaults from two dictionaries that Init takes
 * over. Until Init has run both are empty, so lookups give their default. Init lets the registered
 * partial features switch off their toggles and drop their gameplay defaults before IsInitialized
 * turns true.
 */
using Logger.Services;

namespace FeatureToggles.Runtime;

public sealed class ConfigDefaultsService(Container container) : IConfigDefaultsService
{
    private Dictionary<string, bool> _featureToggles = [];
    private Dictionary<string, string?> _gameplayDefaults = [];

    public bool IsInitialized { get; private set; }

    /// <summary>Uses the given dictionaries themselves, so the caller also sees the values that partial features switch off.</summary>
    public void Init(Dictionary<string, bool>? featureToggles, Dictionary<string, string?>? gameplayDefaults)
    {
        _featureToggles = featureToggles ?? [];
        _gameplayDefaults = gameplayDefaults ?? [];
        OverridePartialFeatures();
        IsInitialized = true;
    }

    public bool GetToggle(string key) => GetToggle(key, false);
    public bool GetToggleWithDefaultValueTrue(string key) => GetToggle(key, true);

    public T GetClientDefault<T>(string key, T defaultValue)
    {
        if (!_gameplayDefaults.TryGetValue(key, out var text))
            return defaultValue;
        try
        {
            // For T int, "12" gives 12, while "abc" throws and ends in the catch below with
            // defaultValue. Enum names match in any case. A null text for T string stays null
            // instead of becoming defaultValue.
            return (T)(typeof(T).IsEnum ? Enum.Parse(typeof(T), text!, ignoreCase: true) : Convert.ChangeType(text, typeof(T)))!;
        }
        catch (Exception error)
        {
            CoreLogger.LogError(
                $"gameplay default value with name \"{key}\" could not convert to type {typeof(T).Name}, got bad value \"{text}\", msg: {error.Message}",
                nameof(ConfigDefaultsService));
            return defaultValue;
        }
    }

    private bool GetToggle(string key, bool defaultValue) => _featureToggles.GetValueOrDefault(key, defaultValue);

    private void OverridePartialFeatures()
    {
        var features = container.ResolveAll<IPartialFeature>();
        foreach (var name in features.SelectMany(feature => feature.GetFeatureToggleNames() ?? []))
        {
            // Only a name that is present is set to false. An absent one stays absent, so
            // GetToggleWithDefaultValueTrue still answers true for it.
            if (_featureToggles.ContainsKey(name))
                _featureToggles[name] = false;
        }
        // With the entry gone, GetClientDefault falls back to the default that its caller passes.
        foreach (var name in features.SelectMany(feature => feature.GetClientDefaults() ?? []))
            _gameplayDefaults.Remove(name);
    }
}

[RootInstaller]
public sealed class FeatureTogglesInstaller : IInstaller
{
    public void InstallBindings(Container container) => container.Bind<ConfigDefaultsService>().As<IConfigDefaultsService>().Single();
}
