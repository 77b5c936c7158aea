namespace FeatureToggles.Runtime;

/// <summary>Switches and tuning values by key. Reading never fails: a missing value has the caller's default.</summary>
public interface IConfigDefaultsService
{
    void Init(Dictionary<string, bool>? featureToggles, Dictionary<string, string?>? gameplayDefaults);
    bool GetToggle(string key);
    T GetClientDefault<T>(string key, T defaultValue);
    bool GetToggleWithDefaultValueTrue(string key);
    bool IsInitialized { get; }
}
