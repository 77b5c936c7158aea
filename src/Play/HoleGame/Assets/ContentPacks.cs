using Newtonsoft.Json;
using Quillfen.Nelvora.Configuration;

namespace Nelvora.Game.HoleGame.Catalogue;

/// <summary>A content pack: where its bundle lies, and which items and floors are in it.</summary>
public sealed class HoleAssetThemeConfig
{
    [JsonProperty("andRef")]
    private string? _androidAssetUrl;

    [JsonProperty("items")]
    public List<ItemsData>? ItemWrappers { get; set; }

    [JsonIgnore]
    public string? AssetUrl { get => _androidAssetUrl; init => _androidAssetUrl = value; }
}

/// <summary>The content packs that the backend offers, by name.</summary>
public interface IHoleAssetConfigurationResolver
{
    Dictionary<string, HoleAssetThemeConfig>? ItemsConfiguration();
}

/// <summary>Reads the content packs from the player's configuration. They are few, and read again only when a new configuration has come.</summary>
public sealed class ConfiguredContentPacks(IReadOnlyConfigurationResolver configuration, ILogger logger) : IHoleAssetConfigurationResolver
{
    public Dictionary<string, HoleAssetThemeConfig>? ItemsConfiguration()
    {
        try
        {
            return configuration.AdminConfiguration?.ContentPackAssetsConfig?.ToObject<Dictionary<string, HoleAssetThemeConfig>>();
        }
        catch (JsonException error)
        {
            logger.Error($"The content packs can't be read: {error.Message}", "remoteHoleItemLoading");
            return null;
        }
    }
}
