/*
 * Records for each configuration key which source supplied its value, and turns that record into
 * the text "admin" or "firebase". Loaders call AddKeySource or AddAllKeysFromDict first; the two
 * lookup methods then read the same dictionary, so a lookup made earlier returns null. Creating a
 * ConfigurationSourceCreator also publishes it through the static Instance, which code without
 * injection reads.
 */
using Core.NewInitializationFlow;
using Modules.NewLiveEvents.Scripts.LiveOpsFeatureFlag;

namespace Quillfen.Nelvora.Configuration;

/// <summary>The source of a key's value.</summary>
public enum ConfigurationSource
{
    Local = 0,
    Firebase = 1,
    FirebaseCached = 2,
    Admin = 3,
    AdminCached = 4,
}

public interface IConfigurationSourceCreator
{
    void AddKeySource(string key, ConfigurationSource source);
    void AddAllKeysFromDict<T>(Dictionary<string, T>? keysSource, ConfigurationSource source);

    /// <summary>The source for golden tiles.</summary>
    string? GetGAEConfigSource();

    /// <summary>"admin", "firebase", or nothing when the key isn't known.</summary>
    string? GetConfigSourceStringByConfigName(string? configName);

    /// <summary>Remembers the list from which a level's board was chosen.</summary>
    void AddKeyConfigurationName(int key, string configName);
}

public sealed class ConfigurationSourceCreator : IConfigurationSourceCreator
{
    /// <summary>
    /// The instance created last replaces the one before it, along with what that one had recorded.
    /// </summary>
    public ConfigurationSourceCreator() => GlobalConfigurationSourceCreator.Instance = this;

    public Dictionary<string, ConfigurationSource> ConfigurationSourceDict { get; } = [];
    public Dictionary<int, string> LevelConfigurationDict { get; } = [];

    /// <summary>
    /// A later call for the same key overwrites the earlier source, so load order decides which one
    /// is reported.
    /// </summary>
    public void AddKeySource(string key, ConfigurationSource source) => ConfigurationSourceDict[key] = source;
    public void AddKeyConfigurationName(int key, string configName) => LevelConfigurationDict[key] = configName;

    public void AddAllKeysFromDict<T>(Dictionary<string, T>? keysSource, ConfigurationSource source)
    {
        // A null dictionary counts as empty and leaves the recorded sources untouched.
        foreach (var key in keysSource?.Keys.ToArray() ?? [])
            AddKeySource(key, source);
    }

    /// <summary>
    /// Only the first two kinds depend on recorded keys and can give null; the others are fixed
    /// texts.
    /// </summary>
    public string? GetGAEConfigSource() => LiveOpsFeatureFlagConfigDataSaveLoad.Load().gaeKind switch
    {
        GaeKind.UserTriggeredGae => GetConfigSourceStringByConfigName("GoldenTileQuestConfigData"),
        GaeKind.CalendricGae => GetConfigSourceStringByConfigName("CalendricGoldenTileConfigData"),
        GaeKind.ImprovedCalendricGae => "admin",
        GaeKind.Disabled or _ => "firebase",
    };

    /// <summary>
    /// Cached values count as their origin, so AdminCached gives "admin". Local gives "firebase"
    /// too. The null test comes first because TryGetValue throws on a null key.
    /// </summary>
    public string? GetConfigSourceStringByConfigName(string? configName) =>
        configName == null || !ConfigurationSourceDict.TryGetValue(configName, out var source) ? null
        : source is ConfigurationSource.Admin or ConfigurationSource.AdminCached ? "admin" : "firebase";
}

/// <summary>For code that can't use injection.</summary>
public static class GlobalConfigurationSourceCreator
{
    /// <summary>
    /// Starts as null, so readers must expect null until a creator is constructed.
    /// </summary>
    private static readonly PerRun<IConfigurationSourceCreator?> Current = new(static () => null);

    public static IConfigurationSourceCreator? Instance
    {
        get => Current.Value;
        set => Current.Value = value;
    }
}
