/*
 * Mirrors the JSON of a level file, which HoleGameLayoutDeserializer turns into the playable
 * layout. The attributes fix the JSON names, so renaming a property here leaves the format alone,
 * while changing an attribute's name breaks existing files.
 */
using Modules.HoleGame.Runtime.Blockers.Data;
using Modules.HoleGame.Runtime.ModularSurface.Data;
using Nelvora.Core.Maths;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Modules.HoleGame.Runtime.Data.Layout;

/// <summary>The contents of a level file.</summary>
public sealed class HoleGameLevelData
{
    /// <summary>
    /// Json.NET gives members without an Order the value -1, so -3 puts the version first when
    /// written.
    /// </summary>
    [JsonProperty("format_version", Order = -3)]
    public int FormatVersion { get; set; }

    /// <summary>
    /// Stays an empty list if the key is absent, which makes a level without elements.
    /// </summary>
    [JsonProperty("board")]
    public List<HoleGameLevelDataElement> Board { get; set; } = [];

    [JsonProperty("goals")]
    public List<string> Goals { get; set; } = [];

    [JsonProperty("surface_id")]
    public string? SurfaceId { get; set; }

    [JsonProperty("modular_surface")]
    public ModularSurfaceData? ModularSurfaceData { get; set; }

    [JsonProperty("surface_material_id")]
    public string? SurfaceMaterialId { get; set; }

    [JsonProperty("surface_rotation")]
    public int SurfaceRotation { get; set; }

    [JsonProperty("spawn_point"), JsonConverter(typeof(VectorConverter))]
    public Vector2 SpawnPosition { get; set; }

    [JsonProperty("blockers_configuration_data")]
    public HoleGameBlockersConfigurationData? BlockersConfigurationData { get; set; }

    /// <summary>
    /// Null when the key is absent, unlike Board and Goals, and the layout deserializer then
    /// refuses the level.
    /// </summary>
    [JsonProperty("usedItems")]
    public List<string>? UsedItems { get; set; }

    /// <summary>
    /// The words of the JSON name stand in another order than those of the property.
    /// </summary>
    [JsonProperty("startLevelZoomDistance")]
    public float StartZoomLevelDistance { get; set; }

    [JsonProperty("startLevelZoomDuration")]
    public float StartZoomLevelDuration { get; set; }
}

/// <summary>One thing on the board. Its configurations say what it is.</summary>
public sealed class HoleGameLevelDataElement
{
    [JsonProperty("id", Order = -10)]
    public string? Id { get; set; }

    [JsonProperty("element_type", Order = -9)]
    public string? Type { get; set; }

    [JsonProperty("coordinates", Order = -3), JsonConverter(typeof(VectorConverter))]
    public Vector3 Coordinates { get; set; }

    /// <summary>Degrees about x, y and z.</summary>
    [JsonProperty("eulerRotation", Order = -2), JsonConverter(typeof(VectorConverter))]
    public Vector3 Rotation { get; set; }

    /// <summary>
    /// Left out of the JSON when null. Elements of type BoardItem can't do without it; the floor
    /// types are skipped before it is read.
    /// </summary>
    [JsonProperty("configurations", NullValueHandling = NullValueHandling.Ignore)]
    public List<JToken>? Configurations { get; set; }
}
