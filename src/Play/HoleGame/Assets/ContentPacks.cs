using Newtonsoft.Json;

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

/// <summary>The backend offers none.</summary>
public sealed class NoContentPacks : IHoleAssetConfigurationResolver
{
    public Dictionary<string, HoleAssetThemeConfig>? ItemsConfiguration() => null;
}
