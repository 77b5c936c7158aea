using Data.DataBaseNS;
using Data.DataBaseNS.RemoteDataNS;
using Newtonsoft.Json;

namespace Quillfen.Nelvora.StickyConfiguration;

/// <summary>Events that the player has joined. They continue even if the configuration changes.</summary>
public sealed class StickyConfigurationDataModel : DataModel
{
    /// <summary>The level for which the configuration was last requested.</summary>
    [RemoteDataIgnore, JsonProperty("level")] public int Level;
    [JsonProperty("activatedSections")] public ActivatedSections ActivatedSections = new();
}

public sealed class ActivatedSections
{
    [JsonProperty("improvedGae")] public ImprovedGae ImprovedGae { get; set; } = new();
    [JsonProperty("calendricFortunePathEvents")] public CalendricFortunePathEvents CalendricFortunePathEvents { get; set; } = new();
}

/// <summary>The golden tile quest that runs for the player; empty when none does.</summary>
public sealed class ImprovedGae
{
    [JsonProperty("id")] public string Id = "";
}

/// <summary>The win streak event that runs for the player; empty when none does.</summary>
public sealed class CalendricFortunePathEvents
{
    [JsonProperty("id")] public string Id = "";
}

[LoadedAtStart(86)]
public sealed class StickyConfigurationData : BaseData<StickyConfigurationDataModel, StickyConfigurationData>, RemoteDataParser;
