/*
 * Turns the backend's JSON into the game's configuration in two steps. TryParseConfigData makes a
 * token of the text, and Resolve fills a GameConfig from it, key by key. Resolve also leaves
 * results in properties: who controls each section, the level groups, and the sections that
 * GameConfig has no property for. Those properties describe the token only after Resolve has run.
 */
using Core.NewInitializationFlow;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.Configuration.Configuration.Runtime;

namespace Quillfen.Nelvora.Configuration;

public enum SourceKind
{
    /// <summary>
    /// The EnumMember texts are what the JSON holds. Admin is 0, so a control without a "source"
    /// counts as Admin.
    /// </summary>
    [System.Runtime.Serialization.EnumMember(Value = "admin")] Admin = 0,
    [System.Runtime.Serialization.EnumMember(Value = "firebase")] Firebase = 1,
}

/// <summary>Chooses between the two sources of a key.</summary>
public sealed class SectionControl
{
    [JsonProperty("source"), JsonConverter(typeof(Newtonsoft.Json.Converters.StringEnumConverter))] public SourceKind Source { get; set; }
    [JsonProperty("simulate")] public bool Simulate { get; set; }
}

/// <summary>Reads the configuration that the backend has chosen for the player. One broken key leaves the others alone.</summary>
public sealed class AdminParser(ILogger logger, ConfigurationService configurationService)
{
    private static readonly string[] LevelKeys =
        ["FullRandomLevelsV2", "SecondFullRandomLevelsV2", "NelvoMasterLevelOrderGroup_1V2", "NelvoMasterLoopingLevelOrderGroupV2"];

    public Dictionary<string, SectionControl>? SectionControls { get; set; }
    public LevelDataModels? LevelDataModels { get; set; }

    /// <summary>The sections that the record has no property for; their holders take them as they take the shipped ones.</summary>
    public IReadOnlyList<JProperty> OtherSections { get; private set; } = [];

    /// <summary>If the copy on the device is damaged, it is downloaded again, once.</summary>
    public async Task<JToken?> TryParseConfigData(string? profileData)
    {
        try
        {
            // The JSON text "null" parses to null without an error. Throwing a
            // JsonReaderException, which is a JsonException, sends that case to the download below
            // too.
            return JsonConvert.DeserializeObject<JObject>(profileData!) ?? throw new JsonReaderException("The copy is empty.");
        }
        catch (JsonException error)
        {
            logger.Exception(error);
            // The cache has to go before the next request, or the damaged copy could be returned
            // again.
            configurationService.DeleteConfigurationCache();
            var fresh = await configurationService.GetConfiguration();
            // The catch below doesn't cover this block, so an error in the second attempt reaches
            // the caller.
            return string.IsNullOrEmpty(fresh) ? null : await Task.Run(() => JsonConvert.DeserializeObject<JObject>(fresh));
        }
        catch (Exception error)
        {
            logger.Exception(error);
            return null;
        }
    }

    /// <summary>
    /// Null means that there was no token at all. A token without "gameConfig", or with an empty
    /// one, gives a GameConfig with its default values.
    /// </summary>
    public GameConfig? Resolve(JToken? configJsonToken)
    {
        if (configJsonToken == null)
        {
            SectionControls = [];
            LevelDataModels = new() { LevelData = [] };
            return null;
        }
        // This has to be set before OtherSections is built, because IsOther reads it.
        SectionControls = configJsonToken["sectionsControl"]?.ToObject<Dictionary<string, SectionControl>>() ?? [];
        if (configJsonToken["gameConfig"] is not { } told)
            return new GameConfig();
        var config = (JObject)told;
        var read = new GameConfig();
        if (config.Count == 0)
            return read;
        LevelDataModels = ReadLevels(config);
        OtherSections = [.. config.Properties().Where(IsOther)];
        foreach (var (key, property) in GameConfigKeys.All)
        {
            // Each key has its own try, so a value of the wrong form is logged and its property
            // keeps the default from the new GameConfig.
            try
            {
                if (config[key] is { } value)
                    property.SetValue(read, value.ToObject(property.PropertyType));
            }
            catch (Exception error)
            {
                logger.Error($"Failed to read property from game config: {key}. Error: {error}");
            }
        }
        return read;
    }

    /// <summary>
    /// A section without an entry in SectionControls is left out, as is one whose source is
    /// Firebase.
    /// </summary>
    private bool IsOther(JProperty section) =>
        !GameConfigKeys.All.ContainsKey(section.Name) && SectionControls!.GetValueOrDefault(section.Name) is { Source: SourceKind.Admin };

    private LevelDataModels ReadLevels(JObject config)
    {
        var levels = new LevelDataModels { LevelData = [] };
        // Reading stops at the first missing key: without "SecondFullRandomLevelsV2", only the
        // first group is read, even if the later keys exist. A key that is present but broken is
        // merely skipped.
        foreach (var key in LevelKeys.TakeWhile(config.ContainsKey))
        {
            try
            {
                if (config[key]!.ToObject<TileBoardGroupLevel[]>() is not { } groups)
                    continue;
                // Groups are joined in the order of LevelKeys, so that order decides a level's
                // place in LevelData.
                levels.LevelData.AddRange(groups);
                levels.LevelConfig.Add(key, groups);
            }
            catch (Exception error)
            {
                logger.Error($"config for {key} is broken! + {error.Message} + {error.StackTrace}");
            }
        }
        return levels;
    }
}
