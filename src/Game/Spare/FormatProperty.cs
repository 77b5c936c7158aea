using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace Data.SharedData.Levels;

/// <summary>All that must be read to know who can read the rest.</summary>
public sealed class FormatProperty
{
    [JsonProperty("format_version")]
    public int FormatVersion { get; set; }
}
